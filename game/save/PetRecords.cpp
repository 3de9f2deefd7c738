/*
 * Keeps a history of valuable pets by unit id, stored as a slot file of its own. AddPetData notes
 * how a pet was won and RecordsLostWay how it went; SyncPetData goes through the pet house and
 * adds what those events missed.
 */
#include "game/save/PetRecords.h"

#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/save/files/SlotFile.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <span>

Global<PetRecords> PetRecords::Me;

static constexpr const char *DropWays[] = {"其他",       "商品购买",       "打捞", "兑换获取", "捕捉",
                                           "服务端补发", "游戏内直接掉落", "月卡", "春节兑换", "退还"};
// Starts with an empty text because PetLoseWay counts from 1.
static constexpr const char *LoseWays[] = {"", "放生", "觉醒", "分解"};

static std::string NameOf(std::span<const char *const> names, int way) {
	// A way beyond the table is kept as its number: with ten DropWays, 12 becomes "12".
	return way >= 0 && way < int(names.size()) ? names[way] : AsText(way);
}

static bool IsValuable(const Pet &pet) {
	const auto *row = CSV::pet_def::Find(pet.ID);
	// A pet whose ID has no row in the table counts as not valuable.
	return row && row->star_level() >= 3;
}

SlotFile PetRecords::File() {
	PetRecords &me = *Me;
	return {"PetRecords.txt",       "petRecordsFileToken", "petRecordsUserID", 1000031, 1000030, 0, me.Members(), &me,
	        me.petRecordsFileToken, me.petRecordsUserID};
}

void PetRecords::AddPetData(const Pet &pet, DropPropWay way) {
	if (pet.UnitID.empty() || !IsValuable(pet)) return;
	PetRecordsDatas.Add(pet.UnitID, {.ID = pet.UnitID, .AwakeLv = pet.awakenLv, .DropWay = NameOf(DropWays, int(way))});
}

void PetRecords::RecordsLostWay(const Pet &pet, PetLoseWay way) {
	// Only looks the pet up, so one without a record gets none here.
	if (auto *record = PetRecordsDatas.Find(pet.UnitID)) record->LoseWay = NameOf(LoseWays, int(way));
}

void PetRecords::SyncPetData() {
	auto &house = PlayerData::GetPetHouse();
	for (const auto &pet : house) {
		if (!IsValuable(*pet)) continue;
		PetData::SetPetUnitID(house, *pet);
		// Pets without an id would all share the record under the empty key.
		if (pet->UnitID.empty()) continue;
		// Makes the record when there is none, with both ways left empty; an existing one keeps
		// its ways.
		PetRecordsData &record = PetRecordsDatas[pet->UnitID];
		record.ID = pet->UnitID;
		record.AwakeLv = pet->awakenLv;
	}
}
