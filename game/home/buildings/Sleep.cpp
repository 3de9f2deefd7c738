#include "game/home/buildings/Sleep.h"

#include "engine/base/Texts.h"
#include "game/items/boxes/BoxDropModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/device_def.h"
#include "tables/role_attribute_relation.h"
#include "tables/survive_role_attribute_relation.h"

#include <algorithm>
#include <array>

namespace {

constexpr int64_t Hour = 3600;
constexpr int WokeUp = 202;      ///< an event of the tasks
constexpr int SoundSleeper = 15; ///< a role

HeroState &State() { return PlayerData::GetHero()->heroState; }
int64_t Now() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
int64_t TimeOf(const std::string &text) { return std::max<int64_t>(0, ReadInt64(text).value_or(0)); }

float BedFactor(int bedID) {
	auto *bed = bedID ? CSV::device_def::Get(bedID) : nullptr;
	return 1 + (bed ? bed->device_para() : 0) + Sleep::BoughtBonus() + (PlayerData::GetHero()->ID == SoundSleeper ? 0.5f : 0);
}

} // namespace

float Sleep::BoughtBonus() {
	const FunctionAccess &rights = FileSaveData::Me->GProperty.functionAccess;
	return float(rights.SleepPara + rights.CrystalPara);
}

void Sleep::Begin(int bedID, int hours) {
	HeroState &state = State();
	state.IsSleep = true;
	state.bedID = bedID;
	state.SleepCDTime = state.SleepContinueTime = hours;
	state.SleepStartTime = AsText(Now());
}

float Sleep::Progress() {
	if (State().SleepContinueTime < 1) return 1;
	return float(Now() - TimeOf(State().SleepStartTime)) / float(State().SleepContinueTime * Hour);
}

void Sleep::End() {
	State().IsSleep = false;
	State().SleepEndTime = AsText(Now());
	TaskbarModule::UpdateTaskbarState_Type202_232(WokeUp);
	BoxDropModule::EventHappen(GameEventType::睡眠);
}

int64_t Sleep::CoolDownLeft() { return TimeOf(State().SleepEndTime) - Now() + State().SleepCDTime * Hour; }

void Sleep::CorrectTimes() {
	for (std::string *time : {&State().SleepStartTime, &State().SleepEndTime})
		if (TimeOf(*time) > Now()) *time = AsText(Now());
	for (int *hours : {&State().SleepContinueTime, &State().SleepCDTime})
		*hours = std::min(*hours, std::ranges::max(HourChoices));
}

template<class Relations> static std::vector<Sleep::Gain> GainsBy(float factor, int hours) {
	using namespace Attributes;
	constexpr std::array Changed{Hp, Vigour, Food, InnerInjury, OuterInjury, MoveSpeed}; // by attri_id, from 1
	constexpr int Hourly = 1;
	std::array<int, Changed.size()> perHour{};
	for (const auto &row : Relations::ms_table)
		if (row.attri_rela_id() == PlayerData::GetHero()->ID && row.attri_id() >= 1 &&
		    row.attri_id() <= int(Changed.size()))
			perHour[row.attri_id() - 1] = Truncate(row.sleep()[Hourly]);

	std::vector<Sleep::Gain> gains;
	for (size_t i = 0; i < Changed.size(); i++)
		if (perHour[i] != 0)
			gains.push_back({Changed[i], Truncate(factor * (float(hours) * float(perHour[i])))});
	return gains;
}

std::vector<Sleep::Gain> Sleep::Gains(int bedID) {
	return GainsBy<CSV::role_attribute_relation>(BedFactor(bedID) * Hero::HourlyShare(), State().SleepContinueTime);
}

std::vector<Sleep::Gain> Sleep::GainsOutside(int bedID, int hours) {
	return GainsBy<CSV::survive_role_attribute_relation>(BedFactor(bedID), hours);
}
