#pragma once

#include "game/home/invasion/units/AIModule.h"
#include "game/save/Records.h"
#include "game/units/MonsterInfo.h"

namespace CSV {
class animal_attack_monster_talent;
}

/// What sets off the talents of one invader, and what they do to its record. How that looks, and the blast itself, are
/// its unit's business.
class MonsterTalents {
public:
	using Row = CSV::animal_attack_monster_talent;
	enum Effect { Explosion = 101, Rage, Burn, Shield, Hiding = 201, Charge, Split = 301, Mortification };
	enum Trigger { InFight = 1, ByItself, AtDeath };

	/// Its first talent with that effect; null for none.
	static const Row *Find(const MonsterInfo &monster, int effect);
	/// A number of a talent's `effect_para`; `otherwise` for no talent.
	static float Para(int talentID, int index, float otherwise);

	void Init(Invader monster);
	/// In every frame. Countdowns wait while it is held.
	void TalentTigger_Buff(bool isHeld);
	/// It has attacked, or was attacked.
	void TalentTigger_Att();
	/// It has fallen. Gives those into which it splits; it may also have life again afterwards.
	Records<MonsterInfo> TalentTigger_Dead();

	bool isRed = false, IsGlimmer = false;
	int ShowCD = 0;                 ///< seconds to count down; 0 for none
	const Row *explosion = nullptr; ///< with which it is blowing up, or did so last
	bool blowsUp = false;           ///< it begins to; for whoever shows that to take back

private:
	static bool IsAllowed(const MonsterTalentInfo &use, const Row &talent);
	void UpdateTiggerTalentState(MonsterTalentInfo &use, const Row &talent);
	void RunByItself(MonsterTalentInfo &use, const Row &talent);
	void EndUse(MonsterTalentInfo &use);
	void TalentEffect(const Row &talent);
	void CloseTalentEffect(const Row &talent);
	Records<MonsterInfo> Offspring() const;

	Invader MInfo;
	float TimeOldTime = 0;
};
