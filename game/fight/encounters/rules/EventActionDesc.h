#pragma once

#include <string>

/// The words in which fights and work are told: the hero swings, the boar bites, the tree falls. Event 0 stands for a
/// plain fight.
class EventActionDesc {
public:
	enum DescType : int { Attack = 1, BeingAttacked, Dodge, Success, Failure };

	/// One of a unit's lines for that moment, by chance; empty when it has none. Many speak to the player, and are kept
	/// for blows that he deals or takes himself, if there are others.
	static std::string GetActionDesc(int FightUnit, int MonsterID, int EventID, int DescType, bool isHeroInIt = true);

	/// Rows of instance_event_desc; 0 for none. The hero has other lines with empty hands.
	static int GetHeroActionID(int EventID);
	static int GetPetFightActionID();
	static int GetMonsterActionID(int EventID, int MonsterID);
};
