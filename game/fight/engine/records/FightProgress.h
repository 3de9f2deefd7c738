#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// One turn in the order of a round, or a unit that saw nobody. The document spells it "2_1_0_57_100".
struct OrderEntry {
	int UnitType = 0, Column = 0;
	int Index = 0; ///< in the list of its column
	int Speed = 0;
	int Strike = 100; ///< percent of the usual damage
	int Fields = 5;   ///< how many of these the text has

	/// Null when the fight has none there.
	FightUnit *UnitIn(const NewFightData &fight) const {
		return fight.UnitAt(UnitTypes::IsPlayers(UnitType), Column, Index);
	}
	bool operator==(const OrderEntry &) const = default;
};

template<> struct SavedAs<OrderEntry> {
	static void Write(const OrderEntry &value, JsonWriter &to);
	static void Read(OrderEntry &value, const Json &from);
	static bool Empty(const OrderEntry &) { return false; }
};

/// How a unit was hurt in an action; skills with trigger_start 4 name one of these.
namespace Injuries {
inline constexpr int Death = -1, Hit = 1, TrueDamage = 2, Critical = 3, BySkill = 5;
}

/// The course of a whole formation fight, as a simulation leaves it and a replay needs it. Together with the exchange
/// form of its fight data it is the document that players send each other.
struct FightProgress {
	enum Result { Undecided = 0, Won = 1, Lost = 2 };

	std::shared_ptr<NewFightData> fightData;

	// By round.
	OrderedMap<int, Records<FightRecord>> RoundFightProgressDic;
	OrderedMap<int, std::vector<OrderEntry>> OrderDic, NoViewDic;      ///< no entry for an empty list
	OrderedMap<int, std::vector<int>> CannotAttDic, CannotUseSkillDic; ///< unit codes

	/// By the name of a unit: skill, round and description of each of its halos in each round, joined by "_".
	OrderedMap<std::string, std::vector<std::string>> HeroHaloSkillIDs, MonsterHaloSkillIDs;
	OrderedMap<int, Records<NewFightTypeUnitInfo>> InjuredUnitDatas; ///< in the last turn, by one of Injuries
	int FightResult = Undecided;

	/// Null when there is none.
	FightUnit *GetUnitInfo(const OrderEntry &entry) const;
	FightUnit *GetUnitInfoByCode(int Code) const;

	/// The document, as text and parsed.
	std::string FightProcessToText() const;
	Json FightProcessToJson() const;
	/// Reads a document into this and into the fight data, whose sides must be those of the writer. False, and nothing
	/// has changed, when a value cannot be read or names a unit that is not there.
	bool AnalyzeFightProcessJson(const Json &json);

	SAVED(RoundFightProgressDic, (OrderDic, UnlessEmpty), (NoViewDic, UnlessEmpty), (CannotAttDic, UnlessEmpty),
	      (CannotUseSkillDic, UnlessEmpty), (HeroHaloSkillIDs, UnlessEmpty), (MonsterHaloSkillIDs, UnlessEmpty),
	      (InjuredUnitDatas, UnlessEmpty), FightResult)
};
