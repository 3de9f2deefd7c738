#pragma once

#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/units/AIModule.h"
#include "game/home/invasion/units/Defender.h"
#include "game/home/invasion/units/InvasionUnit.h"
#include "game/save/Records.h"
#include "game/units/MonsterInfo.h"

namespace CSV {
class building_def;
}

/// A defence building in a run. Towers shoot, spikes sting and wear out, traps slow or hold, kegs blow up once; walls
/// and gates only stand there until they fall.
class DefendBuildAI : public Defender {
public:
	void Init(std::shared_ptr<DefenseBuild> build, const CSV::building_def &row);

	void Frame() override;

private:
	float Attribute(int id) const override;
	Records<MonsterInfo> Seen(float range) const;
	Invader Choose(const Records<MonsterInfo> &seen) const;
	void FindAttTarget();
	void Attack();
	/// Whether it has touched the monster, which wears spikes and traps.
	bool AttDamge(const Invader &monster, bool IsExplosion);
	bool Hinder(const Invader &monster);
	void Wear(int targets);
	void Explosion();
	void Fall();

	std::shared_ptr<DefenseBuild> ThisDefendBuild;
	const CSV::building_def *building_Def = nullptr;
	int type = 0;
	float AttSpeed = 1, AttST = 0;
	bool IsTiggerBuff = false;
	BlastAnimation blast;
};
