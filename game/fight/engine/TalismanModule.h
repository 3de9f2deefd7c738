#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// What the four talismans do for the player's side while they are worn, and what their collection shows. In fights
/// between players they rest.
class TalismanModule {
public:
	enum Talisman { GuardianTalisman = 1, HealerTalisman, BlessingTalisman, EnhancementTalisman };

	/// Whether a control is warded off this time.
	static bool GuardianIsTrigger(FightUnit &unit);
	/// Heals a unit once for each threshold that it has fallen below; gives the sum.
	static int Healer(FightUnit &unit);
	static void ClearHealer(NewFightData &newFightData);
	/// What is added to so many hit points, or to so much attack.
	static float Blessing(const FightUnit &unit, int AttribID, float num);
	static float Blessing(NewFightType fightType, int UnitType, int AttribID, float num);
	/// Percent by which the unit's healing grows.
	static float EnhanceHeal(const FightUnit &unit);
	/// The skill with which the side begins, or 0.
	static int PurificationSkill(NewFightType fightType);

	/// Short messages at the start of a fight.
	static void BlessingTips(NewFightType fightType);
	static void EnhanceHint(NewFightType fightType);

	/// What a talisman does at a level, line by line.
	static std::string GetEffectDesc(int id, int Advance);
	/// Whether any, or that one, can be made or advanced.
	static bool IsShowRedPoint();
	static bool IsShowRedPoint(int ID);
	static bool GetMaterialIsEnough(int ID, int advanceLv);
};
