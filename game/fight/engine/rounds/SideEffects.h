#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// Removes buffs from a whole side, and collects what buffs and talismans have done. Part of NewFightSkillModule.
class SideEffects {
public:
	/// Each waiting buff of the side with that effect, Cleanse or Dispel, works as soon as there is something to
	/// remove, and only once.
	static void Purification(const Records<NewFightBuffInfo> &buffInfos, const FightSide &SquareDic, int EffectID);

	/// Move the notes of a side's units into the record.
	static void AddUpUseBuff(FightRecord &record, const FightSide &SquareDic);
	static void AddUpUseTalisman(FightRecord &record, const FightSide &SquareDic);
	/// Both, for both sides.
	static void AddUpUses(FightRecord &record);
};
