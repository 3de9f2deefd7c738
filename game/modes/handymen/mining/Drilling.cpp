/*
 * Keeps the suit's work in the shared Mining() record and brings it up to date on demand.
 * StartDrilling and StartSurvey check, take oil and set the clocks; UpdateMiningState then replays
 * tick after tick from MiningUpdateTime up to now, until nothing is due or the suit stops.
 * MiningBag gets the finds, and Pit says which layer the suit is in and whether it is open. Repair
 * runs on a clock of its own from ArmorBadTime, and takes effect when FinishRepair is called.
 */
#include "game/modes/handymen/mining/Drilling.h"

#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/modes/handymen/ArmorMiningPanel.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/mining/MiningBag.h"
#include "game/modes/handymen/mining/MiningEventListPanel.h"
#include "game/modes/handymen/mining/Pit.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/Aids.h"
#include "game/tasks/TaskbarModule.h"
#include "tables/science_city_def.h"
#include "tables/tar_pits_event.h"
#include "tables/tar_pits_layer.h"

#include <algorithm>

namespace {

enum TaskEvents { OilUsed = 229, Repaired };
enum {
	Surveying = 2079,
	Short = 2090,
	FilledAndOff,
	AlreadyDrilling = 2096,
	Bottom = 2142,
	DealFirst = 2147,
	Filled = 2156
};

int Suit(ArmorModule::Attribute attribute) { return ArmorModule::GetArmorAttrib(ArmorModule::Suit, attribute); }

void Rest() {
	Mining().IsWorking = false;
	Mining().ModuleType = MiningSystem::Rests;
}

void BeginFromNow(MiningSystem::Mode mode) {
	// Both clocks must start now, or the time spent at rest would be worked off as ticks and count
	// towards the next find.
	Mining().MiningUpdateTime = Mining().MiningGetRewordTime = TimeFormat::GetNowSecondsTime();
	Mining().ModuleType = mode;
	Mining().IsWorking = true;
}

/// Takes oil items, and tells so. False, and nothing taken, when there are too few.
bool TakeOil(int items) {
	// The whole amount is paid in one go. The task is then told once for each item, so that it
	// counts items and not purchases.
	if (!Costs{{Drilling::OilItem().type, Drilling::OilItem().id, items}}.Pay()) return false;
	for (int i = 0; i < items; i++) TaskbarModule::UpdateTaskbarState_Type202_232(OilUsed);
	return true;
}
// Comes on top of what is in the tank: 30 units, a tank of 100 and 3 fillings make 330. The
// product is taken in 64 bits so that it can't overflow before Sum gets it.
int OilWith(int fillings) { return NumFormat::Sum(Mining().Oil, int64_t(Mining().MaxOil) * fillings); }
std::string OilName() { return PropModule::GetPropName(Drilling::OilItem().type, Drilling::OilItem().id); }

/// One tick: deeper if it drills, then what that costs and brings.
void Tick(float power, bool isWatched) {
	MiningSystem &mining = Mining();
	// A survey leaves the layer null here and so goes no deeper. Otherwise a tick brings power /
	// layer_hp: with power 50 and 200 hp that is 0.25, so four ticks make one unit of depth.
	if (auto *layer = mining.ModuleType != MiningSystem::Surveys ? Pit::Layer() : nullptr)
		mining.depth = std::min(mining.depth + double(power / float(layer->layer_hp())), double(Pit::GetMaxDepth()));
	// Asked for again because the depth has just changed; the heat below is that of the layer now
	// reached.
	auto *layer = Pit::Layer();
	// Taking the larger of the value and 1 first keeps the result from falling below 0.
	mining.Oil = std::max(mining.Oil, 1) - 1;
	// LookOil is the survey's own count of what is left to burn, and drilling doesn't touch it.
	// The survey ends when it reaches 0.
	if (mining.ModuleType == MiningSystem::Surveys && (mining.LookOil = std::max(mining.LookOil, 1) - 1) == 0) Rest();
	// Heat and finds come with a new whole unit of depth, not with each tick: going from 12.9 to
	// 13.1 costs hull once, and going on to 13.4 costs nothing. depthInt remembers the last one
	// paid for.
	if (int whole = Truncate(mining.depth); whole > mining.depthInt) {
		mining.depthInt = whole;
		mining.Hp = std::max(mining.Hp, 0) - Truncate(layer->temperature_para() * float(layer->temperature()));
		MiningBag::GetDropReward(isWatched);
	}
	if (mining.Oil < 1 || mining.Hp < 1) Rest();
}

/// During a survey nothing changes but the oil, so all ticks but the last ones are over at once.
void HurrySurvey(double due, double tick) {
	MiningSystem &mining = Mining();
	// A closed layer stops the suit at its next tick, so nothing may be skipped there.
	if (mining.ModuleType != MiningSystem::Surveys || !Pit::IsCanIntoNextLayer()) return;
	// Two ticks are held back from each limit, so that the normal loop still handles the search
	// and the end of the survey. With 1000 seconds due, ticks of 5, 150 oil and 100 LookOil, the
	// smallest of 198, 148 and 98 is taken: 98 ticks pass, and the clock moves on by 490 seconds.
	int ticks = Truncate(std::min({due / tick - 2, double(mining.Oil) - 2, double(mining.LookOil) - 2}));
	if (ticks <= 0) return;
	mining.Oil -= ticks;
	mining.LookOil -= ticks;
	mining.MiningUpdateTime += tick * ticks;
}

double *RepairStart() { return Mining().ArmorBadTime > 0 ? &Mining().ArmorBadTime : nullptr; }
const Aids::Of soonerWhole(AdvertisementType::装甲修复加速,
                           {.start = RepairStart, .left = Drilling::GetArmorRepairTime});

} // namespace

ItemKind Drilling::OilItem() {
	auto *row = CSV::science_city_def::Get(1);
	return row ? ItemKind{row->playing_materials_type(), row->playing_materials_id()} : ItemKind{};
}

void Drilling::ResetAttrib() {
	MiningSystem &mining = Mining();
	// Must be read before the two limits are overwritten. On later calls hull and oil stay as they
	// are, so changing gear neither repairs nor refuels.
	bool isFirst = !mining.MaxHp || !mining.MaxOil;
	mining.MaxHp = Suit(ArmorModule::Hull);
	mining.MaxOil = Suit(ArmorModule::Tank);
	if (!isFirst) return;
	mining.Hp = mining.MaxHp;
	mining.Oil = mining.MaxOil;
}

std::string Drilling::ClosedLayer() {
	auto *event = Pit::IsCanIntoNextLayer() ? nullptr : CSV::tar_pits_event::Find(Pit::GetUnLockLayerEventID());
	// An event without a row gives an empty text even though the layer is closed, so an empty text
	// alone doesn't prove that the way is open.
	return event ? Format(Word(DealFirst), event->event_depth(), DescFormat::GetDesc(event->event_name())) : "";
}

std::string Drilling::WhyNotDrill() {
	const MiningSystem &mining = Mining();
	if (!Pit::IsCanIntoNextLayer()) return ClosedLayer();
	if (mining.IsWorking) return Word(mining.ModuleType == MiningSystem::Surveys ? Surveying : AlreadyDrilling);
	if (mining.depth >= Pit::GetMaxDepth()) return Word(Bottom);
	return mining.Hp <= 0 ? Word(Words::ArmourIsBroken) : "";
}

std::string Drilling::StartDrilling() {
	MiningSystem &mining = Mining();
	std::string text = WhyNotDrill();
	// The layer is tested again because WhyNotDrill can be silent about a closed one.
	if (!text.empty() || !Pit::IsCanIntoNextLayer()) return text;
	// A filled tank is no refusal: the text about it is returned after the drill has started.
	// Callers can't take a text as a sign of failure.
	if (mining.Oil < 1) {
		if (!TakeOil(1)) return OilName() + Word(Short);
		mining.Oil = mining.MaxOil = Suit(ArmorModule::Tank);
		text = Format(Word(FilledAndOff), OilName());
		TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "添加机油", "*");
	}
	BeginFromNow(MiningSystem::Drills);
	mining.MiningST = mining.MiningUpdateTime;
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "开始钻地", "*");
	return text;
}

std::string Drilling::FillTank() {
	if (Mining().Oil >= 1) return "";
	if (!TakeOil(1)) return OilName() + Word(Short);
	Mining().Oil = Mining().MaxOil = Suit(ArmorModule::Tank);
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "添加机油", "*");
	return Format(Word(Filled), OilName());
}

std::string Drilling::StartSurvey(int fillings) {
	if (!Pit::IsCanIntoNextLayer()) return ClosedLayer();
	if (Mining().Hp <= 0) return Word(Words::ArmourIsBroken);
	// Paying stands last among the checks, so a refused survey costs nothing.
	if (fillings < 1 || !TakeOil(fillings)) return Word(Costs::NotEnough);
	// Keeps the size of a filling at the time of buying, by which EmptyTank later counts cans
	// back, even if the tank has been changed since.
	Mining().Filling = Mining().MaxOil;
	Mining().Oil = Mining().LookOil = OilWith(fillings);
	BeginFromNow(MiningSystem::Surveys);
	return "";
}

double Drilling::SurveyTime(int fillings) {
	// To be asked before the oil is bought, as afterwards the fillings would count twice. With 30
	// units in a tank of 100, two fillings make 230 units; at 2 seconds a tick they last 460
	// seconds.
	return double(OilWith(fillings)) * GetMiningFrequency(MiningSystem::Surveys);
}

void Drilling::EmptyTank() {
	MiningSystem &mining = Mining();
	bool isSurvey = mining.IsWorking && mining.ModuleType == MiningSystem::Surveys;
	if (isSurvey || mining.Oil <= mining.MaxOil) return;
	// Dividing by the larger of the two sizes keeps a smaller tank, put on later, from turning the
	// same oil into more cans. With 350 units, a tank of 100 and a filling of 120, 250 / 120 gives
	// 2 cans, and the other 10 units are lost. The 1 avoids a division by zero.
	int cans = (mining.Oil - mining.MaxOil) / std::max({mining.Filling, mining.MaxOil, 1});
	mining.Oil = mining.MaxOil;
	if (cans < 1) return;
	DropModule::AddDropProp(OilItem().type, OilItem().id, cans, DropPropWay::其他);
	DropModule::ShowHint(OilItem().type, OilItem().id, cans);
}

float Drilling::GetMiningFrequency(int mode) {
	auto *row = CSV::science_city_def::Get(1);
	float tick = row ? float(row->drill_time()) : 0;
	// Every mode but drilling has half the tick. Without a table row the result is 0, which
	// UpdateMiningState must refuse, since its loop would never end.
	return mode == MiningSystem::Drills ? tick : tick * 0.5f;
}

void Drilling::UpdateMiningState() {
	MiningSystem &mining = Mining();
	const double tick = GetMiningFrequency(mining.ModuleType);
	auto *layer = Pit::Layer();
	if (!mining.IsWorking || tick <= 0 || !layer) return;
	double now = TimeFormat::GetNowSecondsTime(), due = TimeFormat::Since(mining.MiningUpdateTime);
	// Finds are announced only when hardly anything is overdue; a long absence would otherwise
	// pour out its hints all at once.
	bool isWatched = Truncate(due / tick) <= 1 && ArmorMiningPanel::Me && !MiningEventListPanel::Me;
	// A survey searches as often as it would take to drill one unit of depth at its own tick: 200
	// hp, power 50 and a tick of 2 seconds make 8 seconds.
	float power = float(Suit(ArmorModule::Drill)), search = float(tick) * (float(layer->layer_hp()) / power);
	double before = mining.depth;
	auto pause = [&] { mining.MiningUpdateTime = mining.MiningGetRewordTime = now; };
	HurrySurvey(due, tick);
	while (now - mining.MiningUpdateTime > tick) {
		Tick(power, isWatched);
		bool isSurvey = mining.ModuleType == MiningSystem::Surveys;
		// GetDropReward sets the reward clock to the present, not to the tick's time, so the
		// remaining ticks of this pass wait anew. The mode is read after Tick, so the tick that
		// ends a survey doesn't search.
		if (isSurvey && TimeFormat::Since(mining.MiningGetRewordTime) > search) MiningBag::GetDropReward(isWatched);
		mining.MiningUpdateTime += tick;
		if (!mining.IsWorking) {
			// The break is dated to the tick in which it happened, so a suit that broke two hours
			// ago has two hours of repair behind it. This must come before pause(), which moves
			// MiningUpdateTime to now.
			if (mining.Hp < 1) mining.ArmorBadTime = mining.MiningUpdateTime;
			pause();
			break;
		}
		if (Pit::IsCanIntoNextLayer()) continue;
		Rest();
		pause();
		// The suit has just entered a closed layer; it is set back to that layer's upper edge,
		// where it waits until the way is open.
		mining.depth = mining.depthInt = Pit::Layer()->depth_min();
		break;
	}
	if (mining.IsWorking && mining.ModuleType == MiningSystem::Drills && mining.depth >= Pit::GetMaxDepth())
		mining.IsWorking = false;
	// A survey leaves the depth untouched, so the exact comparison holds and neither the rank list
	// nor the task is told.
	if (mining.depth == before) return;
	RecordDepth();
	TaskbarModule::UpdateTaskbarState_Type231();
}

void Drilling::Break(double when) {
	Mining().Hp = 0;
	Mining().ArmorBadTime = when;
}

double Drilling::GetArmorRepairTime() {
	MiningSystem &mining = Mining();
	return mining.ArmorBadTime > 0
	           ? double(GameCDManager::ArmorRepairTime() * 3600) - TimeFormat::Since(mining.ArmorBadTime)
	           : 0;
}

void Drilling::FinishRepair() {
	// An unfitted suit has no MaxHp and is passed over, or it would count as repaired at each
	// call. Once the hull is full the first test stops further calls, so a repair is counted once.
	if (Mining().Hp >= 1 || Mining().MaxHp < 1 || GetArmorRepairTime() > 0) return;
	Mining().Hp = Mining().MaxHp;
	TaskbarModule::UpdateTaskbarState_Type202_232(Repaired);
}

void Drilling::RecordDepth() {
	constexpr int DepthRanks = 9;
	LeaderboardMoudle::RecordsScoreOfRow(DepthRanks, Truncate(Mining().depth));
}
