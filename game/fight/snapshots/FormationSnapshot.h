#pragma once

#include "engine/base/Json.h"
#include "game/fight/engine/records/NewFightData.h"

enum class PetProjectionType : int;

/// The stored copy of a line-up against which other players fight. Its format binds all modes: "hero" and "petList"
/// with places and attributes, "monthCardSkillIDList", "dailyBuffUpDays", "dailyBuffIDs" and "TotemMsg". A mode sends
/// them in an envelope of its own:
///
///     NewFightData mine = PVPModule::GetFightData(PetProjectionType::群岛掠夺);
///     Json hero = PVPModule::GetHero(mine, PetProjectionType::群岛掠夺);
///     …
///     PVPModule::AnalysisSquareData_2(*fight, snapshot); // after clearing that side; then write its grid
///
/// Part of PVPModule.
class FormationSnapshot {
public:
	/// Attributes that say nothing about fights.
	static constexpr int NonUseAttrib[] = {2, 3, 26, 27, 28, 29, 30, 31, 32, 33};

	// Writing the player's own. With his fight data the units also carry what the buffs of the day give them.

	static NewFightData GetFightData(PetProjectionType projectionType);
	/// Null when the hero has no place in that line-up.
	static Json GetHero(const NewFightData &fightData, PetProjectionType petProjectionType);
	static Json GetHero(PetProjectionType petProjectionType) { return GetHero({}, petProjectionType); }
	static Json GetPetList(const NewFightData &fightData, PetProjectionType petProjectionType);
	static Json GetPetList(PetProjectionType petProjectionType) { return GetPetList({}, petProjectionType); }
	/// The same for every line-up.
	static Json GetMonthCardSkillIDList(PetProjectionType petProjectionType);
	static Json GetDailyBuffList(); ///< null for none
	static std::string GetTotemList();
	/// The player's picture. He has one in a line-up without the hero, too.
	static Json GetHead();

	/// The player's line-up in that mode with its "combat" and his "head".
	static Json GetBattleFormation(PetProjectionType projectionType);
	/// The arena's whole snapshot, and the "data2" in which it is sent.
	static Json GetFightData(const NewFightData &fightData);
	static Json GetFightData() { return GetFightData(NewFightData()); }
	static Json GetOpponentList(const NewFightData &fightData);
	static Json GetOpponentList() { return GetOpponentList(NewFightData()); }

	// Reading one. Units are added to those of the side; one that no table knows, or that has no place on the board, is
	// left out.

	/// As the enemy: from an answer's "data", or the snapshot itself.
	static void AnalysisSquareData(NewFightData &fightData, const Json &Data);
	static void AnalysisSquareData_2(NewFightData &fightData, const Json &Data);
	/// As the player's own side.
	static void AnalysisSquareData_3(NewFightData &fightData, const Json &Data);
	static void AnalysisDailyBuffData(FightUnit &uInfo, const Json &dailybuffData);
	static void AnalysisTotemData(NewFightData &fightData, const std::string &Data);
};
