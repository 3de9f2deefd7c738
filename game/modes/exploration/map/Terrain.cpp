/*
 * Keeps the special ground of a map, read from survive_terrain_def, in two indexes by box: one of
 * all rows, and one of those that ask for gear. Init has to fill them before anything is asked.
 * The path search and the steps of the hero use the second index, while CheckTerrain uses the
 * first to swap buffs when a unit changes its box.
 */
#include "game/modes/exploration/map/Terrain.h"

#include "game/modes/exploration/OutMapBuffManager.h"
#include "game/units/HeroInfo.h"
#include "tables/survive_terrain_def.h"

#include <algorithm>

namespace NewMap_2 {

Global<OutMapSceneTerrainManager> OutMapSceneTerrainManager::Me;

void OutMapSceneTerrainManager::Init(int mapID) {
	constexpr int NeedsGear = 1;
	*this = {};
	for (const auto &row : CSV::survive_terrain_def::ms_table) {
		if (row.map_id() != mapID) continue;
		Coordinate box{row.box_postion_x(), row.box_postion_y()};
		outMapSceneTerrainDic[box].push_back(&row);
		// A row is listed here only if its first gear id is above 0.
		if (row.terrain_permit_type() == NeedsGear && !row.equipment_id().empty() && row.equipment_id()[0] > 0)
			outMapSceneConditionTerrainDic[box].push_back(&row);
	}
}

static bool IsWorn(int equipID) {
	return std::ranges::any_of(HeroInfo::EquipArray(),
	                           [&](const PropInfo &piece) { return piece.ID == equipID && piece.Durable > 0; });
}

bool OutMapSceneTerrainManager::AbleIntoCoordinate(OutMapUnitType unit, Coordinate box) const {
	auto rows = outMapSceneConditionTerrainDic.find(box);
	if (rows == outMapSceneConditionTerrainDic.end()) return true;
	// On ground that asks for gear, monsters are refused, and units that are neither monster nor
	// hero pass.
	if (unit != OutMapUnitType::Player) return unit != OutMapUnitType::Monster;
	return std::ranges::all_of(rows->second,
	                           [](auto *row) { return std::ranges::all_of(row->equipment_id(), IsWorn); });
}

Coordinates OutMapSceneTerrainManager::GetCannotGoCoordinate() const {
	Coordinates boxes;
	for (const auto &[box, rows] : outMapSceneConditionTerrainDic)
		if (!AbleIntoCoordinate(OutMapUnitType::Player, box)) boxes.push_back(box);
	return boxes;
}

int OutMapSceneTerrainManager::GearToReach(const Coordinates &boxes) const {
	int missing = 0;
	for (Coordinate box : boxes) {
		if (AStarFindPath::BoxIsObstacles(box)) continue;
		if (AbleIntoCoordinate(OutMapUnitType::Player, box)) return 0;
		// The hero is refused only on boxes in this index, so at() finds its entry. With several
		// pieces missing, the last one looked at is returned.
		for (auto *row : outMapSceneConditionTerrainDic.at(box))
			for (int gear : row->equipment_id())
				if (!IsWorn(gear)) missing = gear;
	}
	return missing;
}

const OutMapSceneTerrainManager::Rows &OutMapSceneTerrainManager::At(Coordinate box) const {
	static const Rows none;
	auto rows = outMapSceneTerrainDic.find(box);
	return rows == outMapSceneTerrainDic.end() ? none : rows->second;
}

/// The buffs of a box for that kind of unit.
template<class Action> static void ForEachBuff(const IAttacked &unit, Coordinate box, Action action) {
	// Unit type 0 in a row means the hero and any other value monsters. Other units get no buffs.
	bool isPlayer = unit.UnitType() == OutMapUnitType::Player, isMonster = unit.UnitType() == OutMapUnitType::Monster;
	for (auto *row : OutMapSceneTerrainManager::Me->At(box))
		if (row->unittype() == 0 ? isPlayer : isMonster)
			for (int buff : row->buff_id())
				if (buff > 0) action(buff);
}

void OutMapUnitLocatedTerrainManager::CheckTerrain(IAttacked &unit, Coordinate box) {
	Coordinate before = std::exchange(currentCoordinate, box);
	OutMapBuffManager *buffs = unit.Buffs();
	if (before == box || !buffs) return;
	// Removing comes first, so a buff that both boxes give ends with being added.
	ForEachBuff(unit, before, [&](int buff) { buffs->RemoveBuff(buff); });
	ForEachBuff(unit, box, [&](int buff) { buffs->AddBuff(buff); });
}

} // namespace NewMap_2
