/*
 * Turns skills into effects and writes down what they did. A call checks whether the caster may
 * act, then an Action runs each skill through Begin, the aim and Hit, all filling one shared
 * record. OccasionAction adds the choice of targets and remembers it, so that a follow-up can
 * strike those of an earlier skill. Rolls are made along the way, so the order of the checks also
 * decides which dice are used.
 */
#include "game/fight/engine/rounds/SkillActions.h"

#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/rounds/FightOrder.h"
#include "game/fight/engine/skills/Sources.h"
#include "tables/group_skill_passivity_def.h"

#include <algorithm>

using namespace Effects;
using Record = SkillActions::Record;

namespace {

/// For each target of the first skill, its caster uses the second on itself.
constexpr int RepayingSkill = 1176, Repayment = 1177;

/// A unit's buffs as the screen lists them: its own first.
Records<NewFightBuffInfo> ShownBuffs(const FightUnit &unit) {
	// Two passes keep the order of BuffList within each group. A buff counts as the unit's own
	// when its skill's first target group is Itself; one without a skill or without groups comes
	// in the second pass.
	Records<NewFightBuffInfo> buffs;
	buffs.reserve(unit.BuffList.size());
	for (bool own : {true, false}) {
		for (const auto &buff : unit.BuffList) {
			const Skill *skill = Skill::Find(buff->ID);
			if (own == (skill && !skill->groups.empty() && skill->groups[0].camp == TargetGroup::Itself))
				buffs.push_back(buff);
		}
	}
	return buffs;
}

/// One action of a caster, and its record once a skill has been used.
class Action {
public:
	explicit Action(FightUnit &caster) : caster(caster) {}

	Record record;

	void Begin(const Skill &skill, Occasion occasion) {
		// The record is made with the first skill that is really used. Later skills of the same
		// action add their ID to it and overwrite its trigger time.
		if (!record) record = std::make_shared<FightRecord>();
		record->AttCode = ThisFight::Code(caster);
		record->SkillID.push_back(skill.id);
		record->TriggerTime = occasion.time;
		record->TriggerTimePara = occasion.para;
	}

	SkillEffectsRecord &AimAt(const Skill &skill, const FightUnits &targets) {
		// The reference points into a list and holds only until another aim is added for the same
		// effect.
		return record->skillEffectsRecords[skill.effect].emplace_back(
		    SkillEffectsRecord{.PointToCamp = caster.IsPlayers() ? 1 : 2,
		                       .PointToType = SkillEffectsRecord::AtUnits,
		                       .PointToUnitCode = ThisFight::Codes(targets)});
	}

	/// Hits of one effect on one unit add up.
	void Hit(const Skill &skill, FightUnit &target, float base, float factor) {
		// The effect is applied first, so the hit points noted for a new entry are those after the
		// first hit. Later hits of the same effect on the unit add to InjureNum only, and the text
		// is made again from the sum.
		float amount = SkillDispatch::SkillEffect(skill, caster, target, base, factor);
		int code = ThisFight::Code(target);
		auto &hits = record->DefendCode[skill.effect];
		auto known = std::ranges::find(hits, code, &UnitFightRecord::UnitCode);
		UnitFightRecord &hit =
		    known != hits.end()
		        ? *known
		        : hits.emplace_back(UnitFightRecord{.UnitCode = code, .UnitHp = Truncate(target.HpLeft())});
		hit.InjureNum = hit.InjureNum + amount;
		hit.InjuredDesc = SkillTexts::GetSkillDamageHint(skill.id, WholePart(hit.InjureNum));
		// The exchange empties the unit's lines, so that they are shown with this hit and not
		// again with the next.
		for (std::string &line : std::exchange(target.talismanTrigger, {}))
			hit.SpecialDamageList2.push_back(std::move(line));
		// Replaced at each hit, so the list after the last one stands.
		record->EndBuff[code] = ShownBuffs(target);
	}

	/// All of it for targets that are given.
	void UseOn(const Skill &skill, const FightUnits &targets, int TriggerTime, float base, float factor = 1) {
		Begin(skill, {TriggerTime, Occasions::AfterAttack.para});
		AimAt(skill, targets);
		// Gives the effect an entry even when there are no targets.
		record->DefendCode[skill.effect];
		for (FightUnit *target : targets) Hit(skill, *target, base, factor);
	}

protected:
	FightUnit &caster;
};

/// The skills of one occasion, which choose their targets or take over those of an earlier one.
class OccasionAction : public Action {
public:
	using Action::Action;

	void Try(const Skill &skill, float factor, Occasion occasion) {
		// Skills locked to the targets of an attack are left to the overload of FightSkillProcess
		// that is given those targets.
		if (skill.row->is_lock_object() == 1 || skill.overlay == Skill::AlwaysOn) return;
		if (IsOneOf(skill.effect, {Sheltered, Mark, Unused})) return;
		const Use *leader = skill.IsFollowUp() ? LeaderOf(skill) : nullptr;
		// A follow-up whose leader was not used ends here before SkillTrigger is asked. Begin
		// comes after both checks, so a skill that fails them leaves no record.
		if ((skill.IsFollowUp() && !leader) || !UnitSkills::SkillTrigger(skill, ThisFight::Round())) return;
		Begin(skill, occasion);
		Apply(skill, leader ? Follow(skill, *leader) : Choose(skill), factor);
	}

private:
	struct Use {
		const Skill *skill;
		FightUnits targets;
		std::optional<SkillEffectsRecord> aim;
	};

	/// The skill that a follow-up names, or the upgrade that was used in its place.
	const Use *LeaderOf(const Skill &followUp) const {
		// The leader must have been used earlier in this same action. The pointer stays valid
		// because `uses` grows only in Choose, which a follow-up never reaches; for the same
		// reason a follow-up can't lead another one.
		for (const Skill *leader = Skill::Find(followUp.groups[0].position); leader; leader = leader->Expansion())
			if (auto use = std::ranges::find(uses, leader, &Use::skill); use != uses.end()) return &*use;
		return nullptr;
	}

	FightUnits Follow(const Skill &skill, const Use &leader) {
		// The leader's aim is copied under the follow-up's own effect and ID.
		if (leader.aim) record->skillEffectsRecords[skill.effect].emplace_back(*leader.aim).SkillID = skill.id;
		return leader.targets;
	}

	FightUnits Choose(const Skill &skill) {
		// Confusion is asked for each skill that chooses, even one that can't be turned. When it
		// holds, a skill that can be turned gets one target from the caster's own side, never the
		// caster itself.
		const Skill *confusion = UnitControl::TargetTransfer(caster, UnitControl::Deed::Skill);
		FightUnits targets;
		if (confusion && CanBeTurned(skill)) {
			targets = SkillTargets::ChooseTarget(caster, ThisFight::Data().Side(caster.IsPlayers()), *confusion,
			                                     {.count = 1, .withOwner = false});
			AimAt(skill, targets).PointTypeTargetNum = 1;
		} else {
			targets = SkillTargets::GetSkillTarget(caster, skill, &record->skillEffectsRecords);
		}
		const auto &aims = record->skillEffectsRecords[skill.effect];
		// The last aim is kept as a copy, since the list in the record may still grow.
		uses.push_back({&skill, targets, aims.empty() ? std::nullopt : std::optional(aims.back())});
		return targets;
	}

	static bool CanBeTurned(const Skill &skill) {
		return IsOneOf(skill.effect, {Lower, Hurt, HurtByHp, Disarm, Silence, Stun, ConfuseAttack, ConfuseSkills,
		                              Expose, Blind, WeakenTaken, WeakenGiven});
	}

	void Apply(const Skill &skill, const FightUnits &targets, float factor) {
		record->DefendCode[skill.effect];
		// A purification hits nobody. It is laid on the side of its first target, where it waits
		// for something to remove.
		if (IsPurification(skill.effect)) {
			if (!targets.empty()) AwaitPurification(skill, targets[0]->IsPlayers());
			return;
		}
		for (FightUnit *target : targets) {
			Hit(skill, *target, 0, factor);
			// The repayment follows every single target: with three targets the caster gets three
			// hits, which add up in one entry under the repayment's effect.
			if (const Skill *repayment = skill.id == RepayingSkill ? Skill::Find(Repayment) : nullptr)
				Hit(*repayment, caster, 0, factor);
		}
	}

	static void AwaitPurification(const Skill &skill, bool players) {
		auto &buffs = ThisFight::Data().SideBuffs(players);
		// A side holds at most one waiting purification of each effect; another is dropped until
		// the first has worked.
		if (std::ranges::none_of(
		        buffs, [&](auto &buff) { return buff->ContinueRound == -1 && buff->EffectID == skill.effect; }))
			buffs.push_back(SkillDispatch::CreateSideBuff(skill, ThisFight::Round()));
	}

	std::vector<Use> uses;
};

} // namespace

Records<FightRecord> SkillActions::UnitSkillTrigger() {
	NewFightData &fight = ThisFight::Data();
	Records<FightRecord> records;
	for (const OrderEntry &entry : FightOrder::GetSkillFightOrder(fight)) {
		FightUnit &unit = *FightOrder::GetUnitInfo(fight, entry);
		// The order is settled once for the round, but this is asked at each unit's turn, because
		// an earlier skill may have killed or silenced it.
		if (unit.IsDead() || !unit.IsCanUseSkill) continue;
		if (Record record = FightSkillProcess(unit, Occasions::RoundStart)) {
			records.push_back(std::move(record));
			ThisFight::CountAction();
		}
		// The matrices are rebuilt after each unit that had its turn, and the rest lose theirs
		// once either side is empty.
		NewFightUnitCode::InitMatrices(fight);
		if (NewFightUnitCode::MatrixIsNull(fight.HeroSquareMatrix) ||
		    NewFightUnitCode::MatrixIsNull(fight.MonsterSquareMatrix))
			break;
	}
	return records;
}

Record SkillActions::FightSkillProcess(FightUnit &caster, Occasion occasion) {
	if (caster.IsDead() || !UnitSkills::HasSkillSet(caster)) return nullptr;
	// Has to come before the check below, which sends a stopped unit away: it is just such a unit
	// whose effects need their end set.
	ChangePassiveEffectsEnd(caster);
	if (!UnitControl::IsCanUseSkill(caster)) return nullptr;
	OccasionAction action(caster);
	for (auto [skill, factor] : UnitSkills::GetUnitSkillIds(caster, occasion)) action.Try(*skill, factor, occasion);
	return action.record;
}

Record SkillActions::FightSkillProcess(FightUnit &caster, const FightUnits &targets, float BaseDamage,
                                       Occasion occasion) {
	if (caster.IsDead()) return nullptr;
	Action action(caster);
	// Whether the caster can use skills is asked again for every locked skill, so one may fail and
	// the next succeed.
	for (auto [skill, factor] : UnitSkills::GetUnitSkillIds(caster, occasion))
		if (skill->row->is_lock_object() == 1 && UnitControl::IsCanUseSkill(caster) &&
		    UnitSkills::SkillTrigger(*skill, ThisFight::Round()))
			action.UseOn(*skill, targets, occasion.time, BaseDamage, factor);
	return action.record;
}

Record SkillActions::FightSkillProcess(const Skill &skill, FightUnit &caster, FightUnit &target, float BaseDamage,
                                       bool IsDetectionUseSkill) {
	// Stricter than the overload it calls: here a dead caster gets nothing, even for a skill that
	// answers its death.
	if (caster.IsDead()) return nullptr;
	return FightSkillProcess(skill, caster, {&target}, BaseDamage, Occasions::AfterAttack.time, IsDetectionUseSkill);
}

Record SkillActions::FightSkillProcess(const Skill &skill, FightUnit &caster, const FightUnits &targets,
                                       float BaseDamage, int TriggerTime, bool IsDetectionUseSkill) {
	// Past these two checks there is always a record, even with an empty list of targets.
	if (caster.IsDead() && skill.start != Skill::AtDeath && !skill.IsFollowUp()) return nullptr;
	if (IsDetectionUseSkill && !UnitControl::IsCanUseSkill(caster)) return nullptr;
	Action action(caster);
	action.UseOn(skill, targets, TriggerTime, BaseDamage);
	return action.record;
}

Record SkillActions::UniversalCard(FightUnit &caster, FightUnit &target, float BaseDamage) {
	// The first wild card that triggers decides. Its parameters are skill IDs with equal chances:
	// with four of them the roll gives 0 to 3. If the drawn ID has no skill, the result is null
	// and no further card is tried.
	for (auto [card, factor] : UnitSkills::OwnSkills(caster, std::nullopt)) {
		if (card->effect != WildCard || !UnitSkills::SkillTrigger(*card, ThisFight::Round())) continue;
		const Skill *drawn = Skill::Find(card->Whole(ThisFight::Roll(int(card->parameters.size()))));
		return drawn ? FightSkillProcess(*drawn, caster, target, BaseDamage, false) : nullptr;
	}
	return nullptr;
}

void SkillActions::ChangePassiveEffectsEnd(FightUnit &unit) {
	for (int effect : {Sink, Collapse}) {
		// Only the first entry of each effect that began in this round is changed. Its end is
		// counted from StartRound, so asking again in the same round gives the same result: a
		// start in round 3 and a duration of 1 end in round 4.
		auto fresh = std::ranges::find_if(unit.passiveEffectsDatas, [&](const PassiveEffectsData &passive) {
			return passive.EffectID == effect && passive.StartRound == ThisFight::Round();
		});
		if (fresh == unit.passiveEffectsDatas.end()) continue;
		if (const Skill *skill = Skill::Find(fresh->SkillID)) fresh->EndRound = fresh->StartRound + skill->duration;
	}
}
