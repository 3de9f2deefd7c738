/*
 * Writes the player's line-up as JSON, and reads such JSON back into the units of a fight. When
 * writing, places and attributes come from the live hero and pets; the fight record handed along
 * only contributes the daily buffs, matched by place. When reading, each member must have a table
 * row and fit on the grid before it becomes a unit. The day number links both halves, for buffs
 * written on one day don't count on another.
 */
#include "game/fight/snapshots/FormationSnapshot.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/lineups/LineUp.h"
#include "game/fight/snapshots/CombatPower.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/Daily_buff_def.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"

#include <algorithm>
#include <cmath>

using DailyBuff::DailyBuffModule;

// Writing

namespace {

constexpr int FightTotems = 2; ///< the kind of totems that a formation brings along

/// Each rounded to two places, halves to the even one.
template<class Value> Json AttributeMap(Value &&of) {
	// The keys are attribute IDs as text, under which AddUnit later looks for Hp. A value of 2.125
	// becomes 212.5, then 212, and is written as 2.12, while 2.375 becomes 2.38.
	Json map = Json::Object();
	for (int id = Attributes::Hp; id <= Attributes::HomeVision; id++)
		if (!std::ranges::count(FormationSnapshot::NonUseAttrib, id))
			map.Set(AsText(id), AsText(std::nearbyint(double(of(id)) * 100) / 100));
	return map;
}

/// Adds what the buffs of the day give to the first unit of that column that is the right one.
template<class Right> void AddDailyBuffs(Json &member, const NewFightData &fight, int column, Right &&right) {
	// A record without that column, or without a matching unit in it, leaves the member as it was.
	// That is why the snapshot can also be written from an empty record, just without this key.
	const auto *units = fight.HeroSquareDic.Find(column);
	if (!units) return;
	auto unit = std::ranges::find_if(*units, right);
	if (unit != units->end()) member.Set("dailyBuffFightData", *Json::Parse(SavedText((*unit)->dailyBuffFightData)));
}

} // namespace

NewFightData FormationSnapshot::GetFightData(PetProjectionType projectionType) {
	NewFightData fight;
	// CombatPower::GetCombat finds the player's pets in this list by UnitIndex, so its order must
	// not change once units refer to it.
	PetData::GetNewFightPetProjection(fight.UnitList, projectionType);
	const HeroInfo &hero = *PlayerData::GetHero();
	// Without a place in this line-up the hero's unit keeps its defaults. With one, it begins at
	// the saved cell and is as tall as its row says, or one cell without a row.
	if (const std::string *place = hero.ProjectionDataDic.Find(KeyOf(projectionType))) {
		auto *role = CSV::role_def::Get(hero.ID);
		BoardCell cell = BoardCell::Read(*place);
		fight.HeroUnitInfo.UnitID = hero.ID;
		fight.HeroUnitInfo.ColumnNum = cell.column;
		fight.HeroUnitInfo.StartPoint = cell.line;
		fight.HeroUnitInfo.Size = role ? role->group_grid() : 1;
	}
	NewFightTypeModule::InitHeroUnit_2(fight, false, NewFightType::其他);
	DailyBuffModule::InitUnitDailyBuff(fight);
	return fight;
}

Json FormationSnapshot::GetHero(const NewFightData &fightData, PetProjectionType petProjectionType) {
	const HeroInfo &hero = *PlayerData::GetHero();
	const std::string *place = hero.ProjectionDataDic.Find(KeyOf(petProjectionType));
	// GetBattleFormation leaves out "hero" for this null, whereas the arena's snapshot stores it
	// as it is.
	if (!place) return {};
	const SkinInfo &skin = *PlayerData::Me->THisSkinInfo;
	Json member = Json::Object()
	                  .Set("heroID", AsText(hero.ID))
	                  .Set("position", *place)
	                  .Set("combat", AsText(CombatPower::GetCombat(hero)))
	                  .Set("headRing", AsText(skin.HeroHeadFrameID))
	                  .Set("heroSkinID", AsText(skin.HeroSkinID))
	                  .Set("attribute", AttributeMap([](int id) { return Hero::GetHeroAttrib(id, true); }));
	// A column can hold several units, so the hero is picked out by his type.
	AddDailyBuffs(member, fightData, BoardCell::Read(*place).column,
	              [](const auto &unit) { return unit->UnitType == UnitTypes::Hero; });
	return member;
}

Json FormationSnapshot::GetPetList(const NewFightData &fightData, PetProjectionType petProjectionType) {
	Records<Pet> pets;
	PetData::GetNewFightPetProjection(pets, petProjectionType);
	Json list = Json::Array();
	for (const auto &pet : pets) {
		// The power is worked out afresh instead of taken from tmp_Combat, so the snapshot agrees
		// with the attributes beside it. "awakeLv" is written as the pet stores it; AddUnits adds
		// the 1 when reading.
		Json member =
		    Json::Object()
		        .Set("ID", AsText(pet->ID))
		        .Set("position", pet->ProjectionDataDic[KeyOf(petProjectionType)])
		        .Set("awakeLv", AsText(pet->awakenLv))
		        .Set("lv", AsText(pet->StarStrengthenLV))
		        .Set("combat", AsText(CombatPower::GetCombat(*pet, false)))
		        .Set("attribute", AttributeMap([&](int id) { return PetData::GetBaseAttrib(*pet, id, true); }));
		// Column and first cell together single out the pet, for two units can't begin in the same
		// cell.
		AddDailyBuffs(member, fightData, pet->NewFightColumnNum,
		              [&](const auto &unit) { return unit->StartPoint == pet->NewFightStartPoint; });
		list.Add(member);
	}
	return list;
}

Json FormationSnapshot::GetMonthCardSkillIDList(PetProjectionType) {
	Json list = Json::Array();
	// Without the card this stays an empty array, not null, so the callers can set the key
	// unconditionally.
	if (*MonthCardManager::IsBuyMonthCard)
		for (int skill : MonthCardManager::FittedSkills()) list.Add(skill);
	return list;
}

Json FormationSnapshot::GetDailyBuffList() {
	// Starts out null rather than as an array; callers test for that to leave the key out.
	Json list;
	for (int buff : DailyBuffModule::Instance->buffIdList) list.Add(buff);
	return list;
}

std::string FormationSnapshot::GetTotemList() {
	Entry::TotemFightData totems;
	// Goes through TotemFightData so that the text has the form which its Init takes when a
	// snapshot is read.
	totems.Init(Entry::ArcaneWeaponWarehouse::Instance->GetWearedWeapon(FightTotems));
	return totems.GetSaveData();
}

Json FormationSnapshot::GetBattleFormation(PetProjectionType projectionType) {
	NewFightData fight = GetFightData(projectionType);
	Json hero = GetHero(fight, projectionType), pets = GetPetList(fight, projectionType), formation = Json::Object();
	int combat = ToInt(hero["combat"].AsText());
	if (!hero.IsNull()) formation.Set("hero", hero);
	if (pets.Size()) formation.Set("petList", pets);
	// Adds up the very numbers written in the members: a hero of 500 with pets of 120 and 80 gives
	// 700. The total is set as a number, while the members hold theirs as text.
	for (const Json &pet : pets.Elements()) combat += ToInt(pet["combat"].AsText());
	formation.Set("combat", combat)
	    .Set("monthCardSkillIDList", GetMonthCardSkillIDList(projectionType))
	    .Set("dailyBuffUpDays", TimeFormat::GetNowDay());
	if (Json buffs = GetDailyBuffList(); !buffs.IsNull()) formation.Set("dailyBuffIDs", buffs);
	if (std::string totems = GetTotemList(); !totems.empty()) formation.Set("TotemMsg", totems);
	return formation.Set("head", GetHead());
}

// The skin is called "skinID" here but "heroSkinID" in the hero's member, so the two can't be read
// by the same code.
Json FormationSnapshot::GetHead() {
	const SkinInfo &skin = *PlayerData::Me->THisSkinInfo;
	return Json::Object()
	    .Set("heroID", AsText(PlayerData::GetHero()->ID))
	    .Set("headRing", AsText(skin.HeroHeadFrameID))
	    .Set("skinID", AsText(skin.HeroSkinID));
}

// Unlike GetBattleFormation, this sets "hero", "petList" and "TotemMsg" even when there is nothing
// in them; only "dailyBuffIDs" may be absent.
Json FormationSnapshot::GetFightData(const NewFightData &fightData) {
	constexpr auto Kind = PetProjectionType::PVP挑战;
	Json snapshot = Json::Object()
	                    .Set("hero", GetHero(fightData, Kind))
	                    .Set("petList", GetPetList(fightData, Kind))
	                    .Set("monthCardSkillIDList", GetMonthCardSkillIDList(Kind))
	                    .Set("dailyBuffUpDays", TimeFormat::GetNowDay());
	if (Json buffs = GetDailyBuffList(); !buffs.IsNull()) snapshot.Set("dailyBuffIDs", buffs);
	return snapshot.Set("TotemMsg", GetTotemList())
	    .Set("userID", FileSaveData::UserID())
	    .Set("date", NetServices::Payload::Date());
}

Json FormationSnapshot::GetOpponentList(const NewFightData &fightData) {
	return Json::Object().Set("data2", NetServices::Payload::Encipher(GetFightData(fightData)));
}

// Reading

namespace {

using TextMap = OrderedMap<std::string, std::string>;

TextMap TextsIn(const Json &object) {
	TextMap map;
	for (const auto &[key, value] : object.Members()) map[key] = value.AsText();
	return map;
}

/// The rows of a table that a list names.
template<class Row> std::vector<int> KnownIn(const Json &list) {
	// Keeps order and repeats: 5, 999, 5 gives 5, 5 if 999 has no row.
	std::vector<int> known;
	for (const Json &id : list.Elements())
		if (Row::Find(id.Int())) known.push_back(id.Int());
	return known;
}

std::vector<int> NumbersIn(const Json &list) {
	std::vector<int> numbers;
	for (const Json &number : list.Elements()) numbers.push_back(number.Int());
	return numbers;
}

void AddUnit(NewFightData &fight, FightUnit unit, const Json &member) {
	BoardCell cell = BoardCell::Read(member["position"].AsText());
	// Tests all cells the unit would cover, with the size from the tables, so the snapshot can't
	// choose its own. A unit that doesn't fit is dropped, not moved.
	if (!NewFightUnitCode::IsOnGrid(cell.column, cell.line, unit.Size)) return;
	unit.ColumnNum = cell.column;
	unit.StartPoint = cell.line;
	unit.AttribDic = TextsIn(member["attribute"]);
	// Must stand between the attributes and the Hp: it may replace AttribDic as a whole, and the
	// Hp has to come from the values that remain.
	if (member.Has("dailyBuffFightData")) FormationSnapshot::AnalysisDailyBuffData(unit, member["dailyBuffFightData"]);
	const std::string *hp = unit.AttribDic.Find(AsText(Attributes::Hp));
	// Units enter at full health. "123.9" gives 123, and a snapshot without Hp gives 0.
	unit.Hp = unit.MaxHp = hp ? Truncate(ToFloat(*hp)) : 0;
	fight.Side(unit.IsPlayers())[cell.column].push_back(std::make_shared<FightUnit>(std::move(unit)));
}

// The flag only picks the unit types; AddUnit derives the side from them through IsPlayers. An
// unknown hero is skipped without stopping the pets. Size, skill set and race come from the
// tables, the rest from the snapshot.
void AddUnits(NewFightData &fight, bool players, const Json &snapshot) {
	const Json &hero = snapshot["hero"];
	if (auto *role = CSV::role_def::Find(hero["heroID"].Int()))
		AddUnit(fight,
		        {.UnitType = players ? UnitTypes::Hero : UnitTypes::OpponentHero,
		         .UnitID = role->id(),
		         .SkinID = hero["heroSkinID"].Int(),
		         .RingID = hero["headRing"].Int(),
		         .SkillSetID = role->group_skill_set(),
		         .Size = role->group_grid()},
		        hero);
	for (const Json &pet : snapshot["petList"].Elements())
		if (auto *species = CSV::pet_def::Find(pet["ID"].Int()))
			AddUnit(fight,
			        {.UnitType = players ? UnitTypes::Pet : UnitTypes::OpponentPet,
			         .UnitID = species->id(),
			         .UnitLv = pet["lv"].Int(),
			         .UnitRace = species->pet_type(),
			         .AwakeLv = Truncate(pet["awakeLv"].Int() + 1.0),
			         .SkillSetID = species->group_skill_set(),
			         .Size = species->group_grid()},
			        pet);
}

bool IsOfToday(const Json &snapshot) { return snapshot["dailyBuffUpDays"].Int() == TimeFormat::GetNowDay(); }

} // namespace

void FormationSnapshot::AnalysisSquareData(NewFightData &fightData, const Json &Data) {
	AnalysisSquareData_2(fightData, Data["data"]);
}

void FormationSnapshot::AnalysisSquareData_2(NewFightData &fightData, const Json &Data) {
	// Units are appended to the side, while the lists below are replaced.
	AddUnits(fightData, false, Data);
	fightData.EnemyMonthCardSkill = KnownIn<CSV::group_skill_passivity_def>(Data["monthCardSkillIDList"]);
	fightData.EnemyDailyBuffIDs = IsOfToday(Data) ? NumbersIn(Data["dailyBuffIDs"]) : std::vector<int>();
	fightData.EnemyTotemFightData = {}; // or one without totems would fight with those of the enemy before him
	AnalysisTotemData(fightData, Data["TotemMsg"].AsText());
}

void FormationSnapshot::AnalysisSquareData_3(NewFightData &fightData, const Json &Data) {
	// Makes CombatPower count these units from their records. Otherwise it would take the hero and
	// pets of whoever is playing.
	fightData.IsUseServerData = true;
	AddUnits(fightData, true, Data);
	// A list from another day counts as empty, since those buffs have run out.
	fightData.PlayerDailyBuffIDs =
	    IsOfToday(Data) ? KnownIn<CSV::Daily_buff_def>(Data["dailyBuffIDs"]) : std::vector<int>();
	fightData.PlayerTotemFightData = {};
	fightData.PlayerTotemFightData.Init(Data["TotemMsg"].AsText());
	// The skills of the month card are those of whoever watches.
}

void FormationSnapshot::AnalysisDailyBuffData(FightUnit &uInfo, const Json &dailybuffData) {
	DailyBuffFightData &buffs = uInfo.dailyBuffFightData;
	// Without the key the unit keeps the day it already has.
	buffs.DailyDay = dailybuffData["DailyDay"].Int(buffs.DailyDay);
	// On the day of writing the attributes stay as they were read, and only the skill sets are
	// added.
	if (buffs.DailyDay == TimeFormat::GetNowDay()) {
		if (dailybuffData.Has("DailyBuffProvideSkillSets"))
			buffs.DailyBuffProvideSkillSets = NumbersIn(dailybuffData["DailyBuffProvideSkillSets"]);
		return;
	}
	if (!dailybuffData.Has("AttribNoDailyBuffDic")) return;
	buffs.AttribNoDailyBuffDic = TextsIn(dailybuffData["AttribNoDailyBuffDic"]);
	// On any other day the attributes are swapped for those without buffs: with Hp 1200 in
	// "attribute" and 1000 here, the unit gets 1200 on the day itself and 1000 afterwards. The map
	// is replaced, not merged, and an empty one changes nothing.
	if (!buffs.AttribNoDailyBuffDic.empty()) uInfo.AttribDic = buffs.AttribNoDailyBuffDic;
}

// Doesn't clear the earlier totems itself; AnalysisSquareData_2 does so before the call.
void FormationSnapshot::AnalysisTotemData(NewFightData &fightData, const std::string &Data) {
	fightData.EnemyTotemFightData.Init(Data);
}
