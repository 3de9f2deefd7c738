#pragma once

#include "engine/scene/Node.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/records/FightRecord.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"

#include <functional>

struct Skill;

/// Shows the records of a fight that is already decided, one after the other, and waits for the pictures of each.
class FightReplay {
public:
	/// What it needs of the screen.
	struct Stage {
		NodeRef effects; ///< holds the template "SkillImage" and the effects that are playing
		std::function<void()> roundBegan, hpChanged, sideBuffsChanged;
	};

	/// `isSimulated` is false for a fight that was read from a document, whose units know no Damage.
	FightReplay(FightProgress &fight, bool isSimulated, Stage stage);

	int FightRound = 1;
	int FightTimes = 0;      ///< records of the round that have begun
	int NumberOfActions = 0; ///< and that are over
	float AnimationSpeedPara = 1;

	Task Play();
	/// Every unit gets the hit points with which the fight ended, however much of it was shown.
	void JumpToEnd();

private:
	struct Outcome {
		FightUnit *unit;
		int MaxHp;
		float Damage;
	};

	Seconds Wait(double seconds) const { return Seconds(seconds / AnimationSpeedPara); }
	Task AnalysisFight(const FightRecord &record, bool hasHaloHints);
	Task ShowAttack(const FightRecord &record, FightUnit &attacker);
	Task ShowSkills(const FightRecord &record, FightUnit &caster);
	Task ShowSelfEffects(const FightRecord &record, FightUnit &caster);
	Task ShowEffect(const Skill &skill, const SkillEffectsRecord &aim, FightUnit &caster);
	Task Purification();
	Task ReLiveSelf(const FightRecord &record);
	void BeProtectionEfect(const FightRecord &record);
	void BeReLive(const FightRecord &record);
	void LayBuff(const Skill &skill, FightUnit &caster, FightUnit &target) const;
	void ShowHints(const FightRecord &record, bool IsRecoveryPhase) const;
	void StartEffect(int skill, int playType, Vec2 from, Vec2 to) const;
	void BurstAt(int skill, const FightUnit &unit) const;
	bool EffectsHaveEnded() const { return stage.effects->Count() <= 1; }
	void UpdatewUnitHp();

	FightProgress &fight;
	NewFightData &data;
	Stage stage;
	std::vector<Outcome> outcomes;
};
