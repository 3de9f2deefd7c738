/*
 * Times the talents of one invader and writes their effects into its record. Init files the ids of
 * its split, shield and burn talents there. From then on three triggers lead in: an attack starts
 * the InFight talents, the call of every frame advances these and runs the ByItself ones, and
 * death fires the AtDeath ones. The paths meet in TalentEffect, which sets ids in the shared
 * record or flags such as blowsUp for the owner to show, and in EndUse, which starts the rest that
 * IsAllowed checks.
 */
#include "game/home/invasion/units/monsters/MonsterTalents.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/units/Monster.h"
#include "tables/animal_attack_monster_talent.h"

#include <algorithm>
#include <cmath>

using InvasionRecords::Invaders;

static float Now() { return float(Clock::Game()); }

template<class Act> static void ForEach(MonsterInfo &monster, int trigger, Act act) {
	for (MonsterTalentInfo &use : monster.monsterTalentInfos)
		if (auto *talent = CSV::animal_attack_monster_talent::Find(use.TalentID);
		    talent && talent->trigger_type() == trigger)
			act(use, *talent);
}

const MonsterTalents::Row *MonsterTalents::Find(const MonsterInfo &monster, int effect) {
	for (const MonsterTalentInfo &use : monster.monsterTalentInfos)
		if (auto *talent = Row::Find(use.TalentID); talent && talent->effect_id() == effect) return talent;
	return nullptr;
}

float MonsterTalents::Para(int talentID, int index, float otherwise) {
	auto *talent = talentID ? Row::Find(talentID) : nullptr;
	return talent ? talent->effect_para()[index] : otherwise;
}

void MonsterTalents::Init(Invader monster) {
	MInfo = std::move(monster);
	TimeOldTime = Now();
	if (auto *talent = Find(*MInfo, Split)) MInfo->SplitTalentID = talent->id();
	if (auto *talent = Find(*MInfo, Shield)) MInfo->monsterTalentState.ShieldID = talent->id();
	if (auto *talent = Find(*MInfo, Burn)) MInfo->monsterTalentState.BurnID = talent->id();
}

// An EndTime of 0 means never used, so the first use needs no rest. A negative max_cd_times sets
// no limit; with 2, uses are allowed at UseTimes 0 and 1 and refused from 2 on.
bool MonsterTalents::IsAllowed(const MonsterTalentInfo &use, const Row &talent) {
	bool isRested = use.EndTime == 0 || Now() - use.EndTime > talent.cd_time();
	return isRested && (talent.max_cd_times() < 0 || use.UseTimes < talent.max_cd_times());
}

void MonsterTalents::TalentTigger_Buff(bool isHeld) {
	ForEach(*MInfo, InFight, [&](MonsterTalentInfo &use, const Row &talent) {
		// Moving the start along with the clock freezes the time passed: started at 10 and held
		// from 12 to 15, it counts as started at 13, so 2 seconds have passed as before. This
		// needs TimeOldTime renewed in every frame, held or not.
		if (use.IsTigger && isHeld) use.TiggerTime += Now() - TimeOldTime;
		if (use.IsTigger && !isHeld) UpdateTiggerTalentState(use, talent);
	});
	ForEach(*MInfo, ByItself, [&](MonsterTalentInfo &use, const Row &talent) { RunByItself(use, talent); });
	TimeOldTime = Now();
}

void MonsterTalents::TalentTigger_Att() {
	ForEach(*MInfo, InFight, [&](MonsterTalentInfo &use, const Row &talent) {
		if (use.IsTigger || !IsAllowed(use, talent)) return;
		use.TiggerTime = Now();
		use.IsTigger = true;
		// Without a countdown the effect comes at once; with one, UpdateTiggerTalentState brings
		// it when the time is up.
		if (talent.trigger_type_para2() == 0) TalentEffect(talent);
	});
}

Records<MonsterInfo> MonsterTalents::TalentTigger_Dead() {
	if (MInfo->monsterTalentState.ForbadeDeadBuff) return {};
	Records<MonsterInfo> children = Offspring();
	ForEach(*MInfo, AtDeath, [&](MonsterTalentInfo &use, const Row &talent) {
		if (!IsAllowed(use, talent)) return;
		TalentEffect(talent);
		EndUse(use);
	});
	return children;
}

/// The effect outlasts the use.
void MonsterTalents::UpdateTiggerTalentState(MonsterTalentInfo &use, const Row &talent) {
	bool explodes = talent.effect_id() == Explosion, rages = talent.effect_id() == Rage;
	isRed |= explodes || rages;
	IsGlimmer |= explodes;
	float passed = Now() - use.TiggerTime, countdown = talent.trigger_type_para2();
	// Rounded up, so 0.4 seconds into a countdown of 3 it still shows 3.
	if (countdown > 0) ShowCD = int(std::ceil(countdown - passed));
	if (passed <= (countdown > 0 ? countdown : talent.still_time())) return;
	if (countdown > 0) TalentEffect(talent);
	EndUse(use);
	if (explodes) IsGlimmer = false;
	if (rages) isRed = false;
}

void MonsterTalents::RunByItself(MonsterTalentInfo &use, const Row &talent) {
	// With a still_time of 0 or less the use never ends: the effect is applied once and stays.
	if (!use.IsTigger) {
		if (!IsAllowed(use, talent)) return;
		TalentEffect(talent);
		use.TiggerTime = Now();
		use.IsTigger = true;
	} else if (talent.still_time() > 0 && Now() - use.TiggerTime > talent.still_time()) {
		CloseTalentEffect(talent);
		EndUse(use);
	}
}

void MonsterTalents::EndUse(MonsterTalentInfo &use) {
	use.EndTime = Now();
	use.IsTigger = false;
	use.UseTimes++;
	ShowCD = 0;
}

void MonsterTalents::TalentEffect(const Row &talent) {
	MonsterTalentState &state = MInfo->monsterTalentState;
	switch (talent.effect_id()) {
	case Explosion:
		explosion = &talent;
		blowsUp = true;
		IsGlimmer = false;
		break;
	case Rage:
		isRed = true;
		state.RageID = talent.id();
		break;
	case Hiding: state.HidingID = talent.id(); break;
	case Charge: state.ChargeID = talent.id(); break;
	case Mortification:
		if (state.IsGetExplosionDamage) break;
		MInfo->AttribAttPara = AsText(talent.effect_para()[1]);
		// MaxHp is overwritten too, so repeated rises shrink: with a share of 0.5, 200 becomes 100
		// and then 50.
		MInfo->Hp = MInfo->MaxHp = Truncate(talent.effect_para()[0] * float(MInfo->MaxHp));
		break;
	}
}

void MonsterTalents::CloseTalentEffect(const Row &talent) {
	MonsterTalentState &state = MInfo->monsterTalentState;
	if (talent.effect_id() == Rage) state.RageID = 0;
	if (talent.effect_id() == Hiding) state.HidingID = 0;
	if (talent.effect_id() == Charge) state.ChargeID = 0;
}

Records<MonsterInfo> MonsterTalents::Offspring() const {
	auto *talent = Row::Find(MInfo->SplitTalentID);
	if (!talent) return {};
	// Shares multiply down the generations: at 0.5 the children get 0.5 and their children 0.25.
	float share = ToFloat(MInfo->AttribPara, 1) * talent->effect_para()[1];
	// Descendants keep the place of the first mother in the list of invaders, so she must still be
	// in it when she splits.
	int mother =
	    MInfo->SplitMother >= 0 ? MInfo->SplitMother : int(std::ranges::find(Invaders(), MInfo) - Invaders().begin());
	Records<MonsterInfo> children(2);
	for (auto &child : children) {
		child = Monster::CreateMonster(MInfo->ID, 0, 1, false, false, share);
		child->SplitTimes = MInfo->SplitTimes + 1;
		if (float(child->SplitTimes) < talent->effect_para()[0]) child->SplitTalentID = talent->id();
		child->SplitMother = mother;
		child->AttribPara = AsText(share);
		child->x = MInfo->x;
		child->y = MInfo->y;
	}
	return children;
}
