/*
 * Plays a decided fight record by record. The constructor notes how the fight ended for each unit
 * and then sets the hit points of its beginning. Play marks the units through FightHints, starts
 * effects under the stage, waits for them, and takes the hit points of the new moment from
 * UnitHpDatas. Pictures and replay share the same unit records, so what is written here is what
 * the screen shows. FightRound and NumberOfActions are the key to hit points and halo hints and
 * must be right before either is looked up. JumpToEnd brings back the noted outcomes from whatever
 * point was reached.
 */
#include "game/fight/replay/FightReplay.h"

#include "engine/base/Texts.h"
#include "game/app/media/AudioPanel.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/records/UnitStates.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/fight/engine/skills/Skill.h"
#include "game/fight/replay/FightHints.h"
#include "game/fight/replay/views/NewFightAnimationPlay.h"
#include "game/fight/replay/views/NewFightSkillAnimation.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/save/Records.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/group_skill_set_def.h"

#include <algorithm>
#include <cmath>

namespace {

// Seconds at normal speed.
constexpr double BetweenActions = 0.3, EffectTime = 0.8, RecoveryTime = 1, RevivalDelay = 0.5, Moment = 0.1;

constexpr int NormalAttackHits = 0; ///< key of DefendCode
constexpr int PlayersCamp = 1;
constexpr const char *PetVoice = "4", *MonsterVoice = "1";

Vec2 MiddleOfSide(bool players) { return {players ? -261.5f : 261.5f, 0}; }

void AttackAudio(const FightUnit &unit) {
	if (!AudioPanel::Me) return;
	// This comes in addition to the attack sound below, and needs IsGidiness to be set already.
	if (unit.IsGidiness) AudioPanel::Me->SetNewFightSkillSound(Effects::ConfuseAttack);
	if (UnitTypes::IsHero(unit.UnitType)) return AudioPanel::Me->SetPlayerAtt(AsText(unit.UnitID));
	UnitTypes::IsPet(unit.UnitType) ? AudioPanel::Me->SetPetAtt(PetVoice) : AudioPanel::Me->SetMonsterAtt(MonsterVoice);
}

void InjureAudio(const FightUnit &unit) {
	if (!AudioPanel::Me || unit.UnitType == UnitTypes::OwnPetAsEnemy) return;
	if (UnitTypes::IsHero(unit.UnitType)) return AudioPanel::Me->SetPlayerInjure(AsText(unit.UnitID));
	UnitTypes::IsPet(unit.UnitType) ? AudioPanel::Me->SetPetInjure(PetVoice)
	                                : AudioPanel::Me->SetMonsterInjure(MonsterVoice);
}

/// The skills of an action that have something to show: the first of each effect.
std::vector<const Skill *> ShownSkills(const FightRecord &record) {
	std::vector<const Skill *> skills;
	for (int id : record.SkillID) {
		const Skill *skill = Skill::Find(id);
		// Whoever uses this list may dereference the effect's entry in skillEffectsRecords without
		// a check, because skills without one are dropped here.
		if (!skill || !record.skillEffectsRecords.Contains(skill->effect)) continue;
		if (std::ranges::find(skills, skill->effect, &Skill::effect) == skills.end()) skills.push_back(skill);
	}
	return skills;
}

} // namespace

// Keeps a reference to the fight and pointers to its units, so both must outlive the replay.
FightReplay::FightReplay(FightProgress &fight, bool isSimulated, Stage stage)
    : fight(fight), data(*fight.fightData), stage(std::move(stage)) {
	data.ForAllUnits([&](FightUnit &unit) {
		if (isSimulated || unit.UnitHpDatas.empty()) return outcomes.push_back({&unit, unit.MaxHp, unit.Damage});
		const UnitHpData &last = unit.UnitHpDatas.back();
		// A last entry of 30 out of 100 gives a Damage of 70.
		outcomes.push_back({&unit, last.MaxHpNum, float(last.MaxHpNum) - float(last.HpNum)});
	});
	// Must follow the notes above, as it overwrites MaxHp. The counters still stand at round 1 and
	// action 0.
	UpdatewUnitHp();
}

void FightReplay::JumpToEnd() {
	for (const Outcome &outcome : outcomes) {
		outcome.unit->MaxHp = outcome.MaxHp;
		outcome.unit->Damage = outcome.Damage;
		// Drops a revival that the replay had begun, since the outcome already includes it.
		outcome.unit->ReLiveHp = 0;
	}
	NewFightTypeModule::PassFight(data);
	// This form also gives 0 for a MaxHp below zero, where std::clamp would be undefined.
	data.ForAllUnits([](FightUnit &unit) { unit.Hp = std::max(std::min(unit.Hp, unit.MaxHp), 0); });
	NewFightTypeModule::ResetBagUnitHp(data);
}

void FightReplay::UpdatewUnitHp() {
	data.ForAllUnits([&](FightUnit &unit) {
		// A unit without an entry for this very moment keeps the hit points it has.
		auto now = std::ranges::find_if(unit.UnitHpDatas, [&](const UnitHpData &hp) {
			return hp.RoundNum == FightRound && hp.fightTimes == NumberOfActions;
		});
		if (now == unit.UnitHpDatas.end()) return;
		unit.MaxHp = now->MaxHpNum;
		unit.Hp = std::max(std::min(now->HpNum, unit.MaxHp), 0);
	});
	// Some are stronger or weaker by who stands before them now, not at the end.
	data.ForAllUnits([&](const FightUnit &unit) {
		// The sign of the code tells the living from the fallen. Taking the absolute value first
		// lets this run again and again: cell 12 becomes -12 on death and 12 again after a
		// revival.
		int cell = std::abs(NewFightUnitCode::GetUnitMatrixCode(data, unit));
		NewFightUnitCode::SetUnitMatrixCode(data, unit, unit.Hp > 0 ? cell : -cell);
	});
}

Task FightReplay::Play() {
	// Rounds count from 1, and the first number without an entry ends the replay.
	for (int round = 1; const auto *records = fight.RoundFightProgressDic.Find(round); round++) {
		NewFightSkillModule::NowRoundNum = data.NowRoundNum = FightRound = round;
		FightTimes = NumberOfActions = 0;
		FightHints::RemoveSpentBuffs(data, round);
		stage.roundBegan();
		// A round in which nobody acts still stays on the screen for a moment.
		if (records->empty()) co_await Wait(BetweenActions);

		bool IsPurification = false;
		for (const auto &record : *records) {
			FightTimes++;
			FightHints::InitNoViewHint(fight, round);
			FightHints::UpdateDragonStates(data);
			// True once a round, for its first record without skills. A record with skills stops
			// at the first test and does not touch the flag: skill, none, none gives false, true,
			// false.
			bool purifies = record->SkillID.empty() && !std::exchange(IsPurification, true);
			if (purifies) co_await Purification();
			// Purification has already listed the halo hints of this action, so they must not be
			// listed again.
			co_await AnalysisFight(*record, !purifies);
			co_await ReLiveSelf(*record);
			co_await Wait(BetweenActions);
			// Entry n of UnitHpDatas is the state after n actions, so the count goes up before the
			// lookup.
			NumberOfActions++;
			UpdatewUnitHp();
			NewFightTypeModule::ResetBagUnitHp(data);
			stage.hpChanged();
		}
	}
}

Task FightReplay::AnalysisFight(const FightRecord &record, bool hasHaloHints) {
	// An AttCode of 0 marks a record without an actor, which is shown as the recovery phase.
	FightUnit *actor = record.AttCode != 0 ? fight.GetUnitInfoByCode(record.AttCode) : nullptr;
	if (actor && !record.SkillID.empty()) {
		co_await ShowSkills(record, *actor);
		co_return;
	}
	if (hasHaloHints) FightHints::InitHaloSkillHint(data, FightRound, NumberOfActions);
	ShowHints(record, !actor);
	const auto *hits = record.DefendCode.Find(NormalAttackHits);
	// An actor without normal hits, or with less than 1 hit point, shows its hints and no attack.
	if (!actor) {
		NewFightTypeModule::ClearUnitState(data);
		co_await Wait(RecoveryTime);
	} else if (hits && !hits->empty() && actor->Hp >= 1) {
		co_await ShowAttack(record, *actor);
	}
}

void FightReplay::ShowHints(const FightRecord &record, bool IsRecoveryPhase) const {
	FightHints::InitBuffHint(fight, record, IsRecoveryPhase);
	FightHints::InitTalismanHint(fight, record, IsRecoveryPhase);
}

// Attacks

Task FightReplay::ShowAttack(const FightRecord &record, FightUnit &attacker) {
	// The record proves that it attacks, whatever InitNoViewHint has set for the round.
	attacker.IsCanAtt = true;
	attacker.IsGidiness = record.IsGiddiness;
	attacker.UnitState = NewFightAnimationPlay::Attacks;
	attacker.DamageString.clear();
	AttackAudio(attacker);
	// Stands in for a target when no code leads to a unit, so that the wait at the end has
	// something to look at. Otherwise it becomes the last unit struck.
	FightUnit *defender = &attacker;
	FightUnits hurt;
	for (const auto &[number, hits] : record.DefendCode)
		for (const UnitFightRecord &hit : hits)
			if (FightUnit *struck = fight.GetUnitInfoByCode(hit.UnitCode)) {
				FightHints::Strike(attacker, *struck, hit);
				hurt.push_back(defender = struck);
			}
	for (int skill : record.NormalAttSkillID) BurstAt(skill, attacker);

	co_await Wait(Moment);
	BeProtectionEfect(record);
	co_await Wait(Moment); // who is hit cries out when the blow is heard
	for (const FightUnit *unit : hurt) InjureAudio(*unit);
	// The units go back to Idle through their pictures, not through this class. Only the attacker
	// and the last one struck are waited for.
	while (attacker.UnitState != NewFightAnimationPlay::Idle || defender->UnitState != NewFightAnimationPlay::Idle)
		co_await NextFrame();
}

void FightReplay::BeProtectionEfect(const FightRecord &record) {
	for (int effect : {Effects::Guard, Effects::Sheltered}) {
		const auto *protections = record.skillEffectsRecords.Find(effect);
		if (!protections) continue;
		for (const SkillEffectsRecord &protection : *protections) {
			FightUnit *guard = fight.GetUnitInfoByCode(protection.AttUnitCode);
			FightUnit *sheltered = fight.GetUnitInfoByCode(protection.DefendUnitCode);
			if (!guard || !sheltered) continue;
			// The burst is over the one who is sheltered, though both show their hints.
			BurstAt(protection.SkillID, *sheltered);
			guard->IsNeedShowBuffHint = sheltered->IsNeedShowBuffHint = true;
		}
	}
}

// Skills

Task FightReplay::ShowSkills(const FightRecord &record, FightUnit &caster) {
	caster.IsCanUseSkill = true;
	caster.IsGidiness = record.IsGiddiness;
	// AnalysisFight hands over before its own call for the halo hints, so they are listed here.
	FightHints::InitHaloSkillHint(data, FightRound, NumberOfActions);
	UpdatewUnitHp();
	co_await ShowSelfEffects(record, caster);
	for (const Skill *skill : ShownSkills(record)) {
		for (const SkillEffectsRecord &aim : *record.skillEffectsRecords.Find(skill->effect))
			co_await ShowEffect(*skill, aim, caster);
		if (Effects::IsPurification(skill->effect)) stage.sideBuffsChanged();
	}
	FightHints::UpdataSkillHint(fight, record);
	// The revival waits a little, so that the hints of the skill are seen before the unit rises.
	if (record.DefendCode.Contains(Effects::Revive)) {
		co_await Wait(RevivalDelay);
		BeReLive(record);
	}
	while (!EffectsHaveEnded()) co_await Wait(Moment);
	ShowHints(record, false);
	// Must come after the effects: LayBuff has added buffs for show, and the recorded list now
	// replaces them.
	FightHints::UpdateNowRoundBuff(fight, record);
	// Unlike Wait, this pause does not shrink with AnimationSpeedPara.
	co_await Seconds(Moment);
}

Task FightReplay::ShowSelfEffects(const FightRecord &record, FightUnit &caster) {
	for (const Skill *skill : ShownSkills(record)) {
		const auto &aims = *record.skillEffectsRecords.Find(skill->effect);
		// One aim at itself is enough, and several still give a single burst and a single buff.
		if (std::ranges::find(aims, SkillEffectsRecord::AtItself, &SkillEffectsRecord::PointToType) == aims.end())
			continue;
		BurstAt(skill->id, caster);
		co_await Wait(EffectTime);
		LayBuff(*skill, caster, caster);
	}
}

Task FightReplay::ShowEffect(const Skill &skill, const SkillEffectsRecord &aim, FightUnit &caster) {
	Vec2 from = UnitLooks::GetUnitPosition(caster);
	bool isAtSide = aim.PointToType == SkillEffectsRecord::AtSide;
	FightUnits targets;
	// An AtSide aim with number 0 means the whole side: one wide picture, with every unit there as
	// a target. With a number above 0, each listed unit gets a picture of its own.
	if (isAtSide && aim.PointTypeTargetNum == 0) {
		bool players = aim.PointToCamp == PlayersCamp;
		ForUnits(data.Side(players), [&](FightUnit &unit) { targets.push_back(&unit); });
		StartEffect(skill.id, NewFightSkillAnimation::Wide, from, MiddleOfSide(players));
	} else {
		// Other aims pass PointToType on as the play type, so the values of both must match.
		int playType = isAtSide && aim.PointTypeTargetNum > 0 ? NewFightSkillAnimation::Aimed : aim.PointToType;
		for (int code : aim.PointToUnitCode)
			if (FightUnit *target = fight.GetUnitInfoByCode(code)) {
				targets.push_back(target);
				StartEffect(skill.id, playType, from, UnitLooks::GetUnitPosition(*target));
			}
	}
	// One wait serves them all, since the pictures run side by side. The buffs appear when it is
	// over.
	co_await Wait(EffectTime);
	for (FightUnit *target : targets) LayBuff(skill, caster, *target);
}

void FightReplay::LayBuff(const Skill &skill, FightUnit &caster, FightUnit &target) const {
	if (skill.overlay != Skill::LaysBuff) return;
	NewFightSkillModule::AddBuff(caster, target, skill.id, FightRound, false, 1);
	target.IsNeedUpdateBuff = target.IsNeedShowBuffHint = true;
}

Task FightReplay::Purification() {
	FightHints::InitHaloSkillHint(data, FightRound, NumberOfActions);
	for (bool players : {true, false}) {
		// A copy, because the loop erases from the original and would otherwise lose its place.
		const Records<NewFightBuffInfo> buffs = data.SideBuffs(players);
		for (const auto &buff : buffs) {
			// Takes effect in one round only: with ContinueRound 3, in round 3.
			if (!Effects::IsPurification(buff->EffectID) || buff->ContinueRound != FightRound) continue;
			StartEffect(buff->ID, NewFightSkillAnimation::Wide, MiddleOfSide(players), MiddleOfSide(players));
			FightHints::DeletePurificationBuff(fight, *buff);
			std::erase(data.SideBuffs(players), buff);
			co_await Wait(EffectTime);
		}
	}
	stage.sideBuffsChanged();
}

// Revivals

void FightReplay::BeReLive(const FightRecord &record) {
	for (const auto &[effect, hits] : record.DefendCode)
		for (const UnitFightRecord &hit : hits)
			if (FightUnit *unit = fight.GetUnitInfoByCode(hit.UnitCode); unit && hit.InjureNum > 0)
				unit->ReLiveHp = Truncate(std::ceil(hit.InjureNum.value));
}

Task FightReplay::ReLiveSelf(const FightRecord &record) {
	if (record.ReLiveSelfDic.empty()) co_return;
	for (const auto &[code, hp] : record.ReLiveSelfDic) {
		FightUnit *unit = fight.GetUnitInfoByCode(code);
		if (!unit) continue;
		// The unit falls first, loses its buffs and then rises with the recorded hit points.
		unit->Hp = 0;
		unit->ReLiveHp = hp;
		unit->BuffList.clear();
		unit->IsNeedUpdateBuff = true;
		auto *set = CSV::group_skill_set_def::Find(unit->SkillSetID);
		// Without a skill set the unit still revives, only without a burst.
		if (!set) continue;
		for (int id : set->skill_id())
			if (const Skill *skill = Skill::Find(id); skill && skill->effect == Effects::Revive) BurstAt(id, *unit);
	}
	// At least one frame passes even if no effect was started, so that the pictures can take up
	// the marks.
	do co_await NextFrame();
	while (!EffectsHaveEnded());
}

// Effects

void FightReplay::StartEffect(int skill, int playType, Vec2 from, Vec2 to) const {
	// The copy goes beside its template, where EffectsHaveEnded counts it; the one child allowed
	// there is the template.
	NodeRef effect = PanelUtil::CloneObj(stage.effects->At("SkillImage"), stage.effects);
	// A name of its own keeps At("SkillImage") from finding a running effect in place of the
	// template.
	effect->name = "Effect";
	effect->Add<NewFightSkillAnimation>()->Init(skill, playType, from, to);
}

void FightReplay::BurstAt(int skill, const FightUnit &unit) const {
	Vec2 place = UnitLooks::GetUnitPosition(unit);
	StartEffect(skill, NewFightSkillAnimation::InPlace, place, place);
}
