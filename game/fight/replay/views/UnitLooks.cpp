/*
 * Turns a unit's record into what a screen shows of it: text, sprites and a point on the board.
 * Heroes are pictured straight from their IDs, while pets and monsters first go through a table
 * row whose number then names the sprite. Name always comes back with some text, but the sprite
 * lookups can end in null, so whoever draws must be ready for that.
 */
#include "game/fight/replay/views/UnitLooks.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/save/PlayerData.h"
#include "tables/group_monster_def.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/pet_def.h"

namespace {

constexpr int MainCharacter = 4700; // a text

/// A teammate's hero stands on the player's side, too, and in a replay of what his opponent saw his own on the other.
/// Only his own has a colour.
bool IsOwnHero(const FightUnit &unit) { return UnitTypes::IsHero(unit.UnitType) && unit.AwakeLv > 0; }

// A skin of 0 means none: unit 3 gives "12-3" with skin 12 and "3" without one. The own hero's
// skin is read from the save at each call, so a change shows without a new record.
std::string HeroPicture(const FightUnit &unit) {
	int skin = IsOwnHero(unit) ? PlayerData::Me->THisSkinInfo->HeroSkinID : unit.SkinID;
	return skin != 0 ? Format("{0}-{1}", skin, unit.UnitID) : AsText(unit.UnitID);
}

/// 0 without a row.
int PictureNumber(const FightUnit &unit, bool onBoard) {
	if (unit.UnitType == UnitTypes::Monster) {
		auto *monster = CSV::group_monster_def::Get(unit.resTabID);
		return monster ? monster->group_res_id() : 0;
	}
	auto *species = CSV::pet_def::Get(unit.UnitID);
	// A pet has one number for the board and another for lists; a monster uses the same one for
	// both.
	return !species ? 0 : onBoard ? species->group_res_id() : species->res_id();
}

} // namespace

std::string UnitLooks::Name(const FightUnit &unit) {
	if (IsOwnHero(unit)) return Word(MainCharacter);
	auto *monster = unit.UnitType == UnitTypes::Monster ? CSV::group_monster_def::Find(unit.resTabID) : nullptr;
	return monster ? DescFormat::GetDesc(monster->name()) : NewFightTypeModule::GetUnitName(unit);
}

const Sprite *UnitLooks::Picture(const FightUnit &unit) {
	if (UnitTypes::IsHero(unit.UnitType)) return LoadSprite::GetNewFightHeroPic(HeroPicture(unit));
	int number = PictureNumber(unit, true);
	// The size is part of the sprite's name: number 31 with Size 2 asks for "31-2".
	return number != 0 ? LoadSprite::GetNewFightUnitPic(Format("{0}-{1}", number, unit.Size)) : nullptr;
}

const Sprite *UnitLooks::Icon(const FightUnit &unit) {
	if (UnitTypes::IsHero(unit.UnitType)) return LoadSprite::GetPlotIcon(Format("10000_{0}", unit.UnitID));
	int number = PictureNumber(unit, false);
	return number != 0 ? LoadSprite::GetUnitIcon(number) : nullptr;
}

const Sprite *UnitLooks::BuffIcon(int skill) {
	auto *row = CSV::group_skill_passivity_def::Get(skill);
	return row ? LoadSprite::GetNewFightBuffIcon(row->buff_res()) : nullptr;
}

Vec2 UnitLooks::GetUnitPosition(const FightUnit &unit) {
	Vec2 top = unit.IsPlayers() ? FightGrid::GetPositionByBox(unit.ColumnNum, unit.StartPoint)
	                            : FightGrid::GetMonsterPositionByBox(unit.ColumnNum, unit.StartPoint);
	// StartPoint is the top cell, so the middle lies half of the remaining cells below it: Size 1
	// stays put, Size 2 goes down half a box, Size 3 a whole one.
	return {top.x, top.y - FightGrid::BoxYSize * float(unit.Size - 1) / 2};
}
