/*
 * Works out how much room a storage gains by its next level and what that takes. Levels are kept
 * in the invasion's records under the id as text, and a storage without a record is at level 0.
 */
#include "game/home/invasion/skills/HomeStorage.h"

#include "engine/base/Texts.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/strengthen/Curves.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "tables/animal_attack_storage_strength.h"

int HomeStorage::LevelOf(int ID) {
	auto *record = InvasionRecords::Invasion().StorageStrengthDic.Find(AsText(ID));
	return record ? (*record)->Lv : 0;
}

float HomeStorage::RoomAddedAt(const Row &row, int level) {
	// With a curve of 2, 10, 5, level 2 adds 33 and level 3 adds 53 in all. Level 0 adds nothing,
	// not even the constant.
	auto curve = row.expand_effect_para();
	return level > 0 ? curve[0] * float(level * level) + curve[1] * float(level) + curve[2] : 0;
}

int HomeStorage::GetAddLimitNum(const CSV::animal_attack_storage_strength &row, int level) {
	constexpr int StorageRoom = 15;
	if (level >= row.strengthen_fre_max()) return 0;
	float share = 1 + CommonEffectModule::GetAllEffectAddPara(StorageRoom, row.id(), 0);
	// The gain is the difference of two totals: 53 - 33 = 20, and a bonus of 0.25 makes it 25.
	return Truncate((RoomAddedAt(row, level + 1) - RoomAddedAt(row, level)) * share);
}

Costs HomeStorage::Materials(const Row &row, int level) {
	Curves counts{row.expand_items_para1(), row.expand_items_para2(), row.expand_items_para3()};
	Costs costs;
	for (int i = 0; i < row.expand_items_type().size(); i++) {
		// If the first limit is 0, all materials count from level 1. Otherwise each starts at its
		// own limit: with a limit of 3, raising from 1 gives step 0 and asks for none, while
		// raising from 2 gives step 1.
		int step = row.expand_items_limit()[0] == 0 ? level + 1 : level + 2 - row.expand_items_limit()[i];
		if (step >= 1)
			costs.push_back({row.expand_items_type()[i], row.expand_items_id()[i], Truncate(counts.At(i, step))});
	}
	return costs;
}
