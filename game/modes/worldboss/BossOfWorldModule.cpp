#include "game/modes/worldboss/BossOfWorldModule.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/save/FileSaveData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Hero.h"
#include "game/units/PetData.h"
#include "tables/Boss_of_World.h"
#include "tables/Boss_of_World_def.h"

#include <algorithm>

BossOfWorld &BossOfWorldModule::Record() { return *FileSaveData::Me->ThisBossOfWorld; }

const CSV::Boss_of_World_def *BossOfWorldModule::Settings() { return CSV::Boss_of_World_def::Get(1); }
const CSV::Boss_of_World *BossOfWorldModule::Boss() { return CSV::Boss_of_World::Get(std::max(Record().BossID, 1)); }

bool BossOfWorldModule::BossOfWorldIsOpen() {
	constexpr int Sunday = 0, Monday = 1, Evening = 22, Morning = 4;
	int day = TimeFormat::GetNowWeeks(), hour = TimeFormat::GetNowHour();
	return day == Monday ? hour >= Morning : day != Sunday || hour < Evening;
}

bool BossOfWorldModule::AreTriesKnown() { return Record().toldOn == TimeFormat::GetNowDay(); }

void BossOfWorldModule::UpdateBossHp() {
	constexpr int Sunday = 7;
	int today = TimeFormat::GetNowDay();
	auto *row = Settings();
	if (std::exchange(Record().LastGetTimesDay, today) == today || !row) return;
	CSV::Ints bounds = row->boss_hp();
	int day = TimeFormat::GetNowWeeks() == 0 ? Sunday : TimeFormat::GetNowWeeks();
	if (bounds.size() < day) return;
	int most = bounds[day - 1], least = bounds.size() > day ? bounds[day] : 0;
	Record().BossHp = least < most ? Random::Range(least, most) : most;
}

void BossOfWorldModule::UpdateBossOfWorld(int matchID, int BossID) {
	if (std::exchange(Record().matchID, matchID) != matchID) Record().BossID = BossID;
}

int BossOfWorldModule::Points::All() const { return Truncate(hero + pet); }

BossOfWorldModule::Points BossOfWorldModule::CountPoints(const std::shared_ptr<Pet> &pet) {
	Points points;
	auto *boss = Boss();
	for (int i = 0; boss && i < boss->attribute_id().size(); i++) {
		int attribute = boss->attribute_id()[i];
		float worth = boss->attribute_change_point()[i];
		points.hero += Hero::GetHeroAttrib(attribute, true) * worth;
		if (pet) points.pet += PetData::GetBaseAttrib(*pet, attribute, true) * worth;
	}
	return points;
}

Records<PropInfo> BossOfWorldModule::TakeFight(int coins) {
	constexpr int Fought = 75; // an event of the tasks
	Record().HaveFightTimes = std::max(Record().HaveFightTimes - 1, 0);
	Record().AllHadFightTimes++;
	TaskbarModule::UpdateTaskbarState_Type73_75(Fought);

	Records<PropInfo> items;
	auto *row = Settings();
	for (int i = 0; row && i < row->drop_item_type().size(); i++) {
		int type = row->drop_item_type()[i], count = type == PropType::Token ? coins : row->drop_item_quantity()[i];
		if (count > 0) DropModule::Merge(items, {.ID = row->drop_item_id()[i], .Type = type, .Num = count});
	}
	DropModule::AddDropProp(items, false, 1);
	return items;
}
