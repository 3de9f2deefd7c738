/*
 * Picks the equipment set that fits the map the hero stands on, and keeps the sets in one
 * dictionary under their map numbers. Lookups hand out a throwaway set until IsCheck is set, which
 * CheckEquip does once it has taken over the fields of older saves.
 */
#include "game/units/hero/EquipManager.h"

#include "engine/base/Texts.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"

EquipManager &EquipManager::Me() { return *GameInfoData::Me->EquipManager; }

EquipSet &EquipManager::GetEquipArray() {
	if (!RemakeMap::MapManager::OnMainIsland()) return GetEquipArray(1);
	int map = PlayerData::GetHero()->MoveState.MapID;
	return GetEquipArray(map < 100000 ? 0 : map);
}

EquipSet &EquipManager::GetEquipArray(int MapID) {
	// The spare set is emptied at each such call, so a piece written through the reference is gone
	// by the next one.
	if (!IsCheck) return none = {};
	return *MapEquipDic[MapID];
}

void EquipManager::AddEquipRecord(int Map, const EquipSet &EquipArray) { MapEquipDic.Add(Map, EquipArray); }

void EquipManager::AddEquipRecord(int Map, const RecordMap<PropInfo> &EquipArray) {
	EquipSet set;
	for (int i = 0; i < int(set.size()); i++)
		if (auto *piece = EquipArray.Find(AsText(i)); piece && *piece) set[i] = **piece;
	AddEquipRecord(Map, set);
}

void EquipManager::ClearMapEquip(int Map) {
	if (auto *set = MapEquipDic.Find(Map)) **set = {};
}

/// The exploration map on which older saves wore this set; 0 when it belongs to the normal world.
static int MapOfPieces(const EquipSet &set) {
	for (const PropInfo &piece : set) {
		if (piece.ID >= 20000 && piece.ID <= 20014) return 100001;
		if (piece.ID >= 21001 && piece.ID <= 21099) return 100002;
	}
	return 0;
}

void EquipManager::CheckEquip() {
	const HeroInfo &hero = *PlayerData::Me->hero; // the remade world is younger than the sets
	int map = hero.MoveState.MapID < 100000 ? MapOfPieces(hero.equipArray) : hero.MoveState.MapID;
	// The first set added under a number stays, so the order matters: if map is 0, this set wins
	// over the backup; if it is 100001, the backup can become the normal world's set.
	AddEquipRecord(map, hero.equipArray);
	AddEquipRecord(0, hero.EquipArray_Backup);
	for (const auto &[id, data] : OutMapSystem::Instance->OutMapDic)
		if (!MapEquipDic.Contains(ToInt(id))) AddEquipRecord(data->MapID, data->EquipArray_Backup);
	IsCheck = true;
}
