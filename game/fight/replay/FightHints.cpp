/*
 * Writes what one action of a replay has to show into the units themselves, as hint lists, damage
 * texts, buff lists and flags. Where a record names a unit by its code, a code that leads to no
 * unit is passed over. Nothing here waits, so the caller sets the pace and the order:
 * InitNoViewHint clears the units' states and therefore comes before the marks of an action. The
 * halo and skill hints are appended, so a second call for one action would list them twice.
 */
#include "game/fight/replay/FightHints.h"

#include "engine/base/OrderedMap.h"
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/fight/engine/skills/Skill.h"
#include "game/fight/engine/skills/UnitSkills.h"
#include "game/fight/replay/views/NewFightAnimationPlay.h"
#include "tables/Wuxing_def.h"

#include <algorithm>

namespace {

enum : int { Missed = 1, Critical = 547 };
constexpr int WeakeningTotems = 4; ///< a row of Wuxing_def

template<class Value, class Do>
void ForCodes(const FightProgress &fight, const OrderedMap<int, Value> &byCode, Do &&act) {
	for (const auto &[code, value] : byCode)
		if (FightUnit *unit = fight.GetUnitInfoByCode(code)) act(*unit, value);
}

/// Takes entries like "12_35"; of two with the same id the first stays.
void NoteAmounts(OrderedMap<int, int> &amounts, const std::vector<std::string> &entries) {
	// An entry without an underscore is left out, and an amount with a fraction is truncated.
	for (const std::string &entry : entries)
		if (auto parts = Split(entry, "_"); parts.size() >= 2)
			amounts.Add(ToInt(parts[0]), Truncate(ToFloat(parts[1])));
}

// A key without an entry leaves act uncalled.
template<class Entry, class Do> void ForRound(const OrderedMap<int, std::vector<Entry>> &byRound, int round, Do &&act) {
	if (const auto *entries = byRound.Find(round)) std::ranges::for_each(*entries, act);
}

} // namespace

void FightHints::InitHaloSkillHint(NewFightData &data, int round, int action) {
	auto *totems = CSV::Wuxing_def::Find(WeakeningTotems);
	data.ForAllUnits([&](FightUnit &unit) {
		const auto *ofRound = unit.HaloSkillTriggerHintDic.Find(round);
		if (!ofRound) return;
		// The inner table has the action as its key, so ForRound serves here with the action in
		// place of the round.
		ForRound(*ofRound, action, [&](const std::string &hint) {
			unit.HintList.push_back(hint);
			// A weakening totem is known only by its formatted name within the hint. Two such
			// hints add effect_para3 twice. Without the row in the table the hints are still
			// listed and only this sum is left out.
			if (totems && hint.find(DescFormat::GetDesc(totems->name())) != std::string::npos)
				unit.TotemReduceAttribDic[int(totems->effect_para1())] += float(totems->effect_para3());
		});
	});
}

void FightHints::InitBuffHint(const FightProgress &fight, const FightRecord &record, bool IsRecoveryPhase) {
	bool heals = false, hurts = false;
	ForCodes(fight, record.UnitTriggerBuffDic, [&](FightUnit &unit, const auto &entries) {
		unit.IsRecoveryPhase = IsRecoveryPhase;
		// An action without skills raises the flag; one with skills leaves it as it was.
		unit.IsNeedShowBuffHint |= record.SkillID.empty();
		NoteAmounts(unit.UseBuffDic, entries);
		for (const std::string &entry : entries) {
			const Skill *skill = Skill::Find(ToInt(Split(entry, "_")[0]));
			heals |= skill && Effects::IsHeal(skill->effect);
			hurts |= skill && Effects::IsHurt(skill->effect);
		}
	});
	// Played after the loop, so that several healed or hurt units give one sound of each kind and
	// not one per unit.
	if (heals && AudioPanel::Me) AudioPanel::Me->PlayBuffAddHpSound(Effects::Heal);
	if (hurts && AudioPanel::Me) AudioPanel::Me->PlayBuffAddHpSound(Effects::Hurt);
}

void FightHints::InitTalismanHint(const FightProgress &fight, const FightRecord &record, bool IsRecoveryPhase) {
	ForCodes(fight, record.UnitTriggerTalisman, [&](FightUnit &unit, const auto &entries) {
		unit.IsRecoveryPhase = IsRecoveryPhase;
		unit.IsNeedShowTalismanHint = true;
		NoteAmounts(unit.UseTalisman, entries);
	});
}

void FightHints::UpdataSkillHint(const FightProgress &fight, const FightRecord &record) {
	// Hits under every effect are taken, and a unit that was hit twice gets two entries.
	for (const auto &[effect, hits] : record.DefendCode)
		for (const UnitFightRecord &hit : hits)
			if (FightUnit *unit = fight.GetUnitInfoByCode(hit.UnitCode)) unit->SkillHintList.push_back(hit);
}

void FightHints::UpdateNowRoundBuff(const FightProgress &fight, const FightRecord &record) {
	ForCodes(fight, record.EndBuff, [](FightUnit &unit, const auto &buffs) {
		// The list is replaced, not merged, so buffs laid for show during the action give way to
		// the recorded ones. A unit without an entry in EndBuff keeps its list.
		unit.BuffList = buffs;
		unit.IsNeedUpdateBuff = true;
	});
}

void FightHints::DeletePurificationBuff(const FightProgress &fight, const NewFightBuffInfo &purification) {
	for (const auto &[code, skills] : purification.PurificationBuffData) {
		FightUnit *unit = fight.GetUnitInfoByCode(ToInt(code));
		if (!unit) continue;
		for (int skill : skills) {
			// A listed skill takes off one buff at most, the first with that ID.
			auto buff = std::ranges::find_if(unit->BuffList, [=](const auto &one) { return one->ID == skill; });
			if (buff != unit->BuffList.end()) unit->BuffList.erase(buff);
		}
		unit->IsNeedUpdateBuff = true;
	}
}

void FightHints::Strike(FightUnit &attacker, FightUnit &defender, const UnitFightRecord &hit) {
	auto says = [&](const char *mark) { return hit.InjuredDesc.find(mark) != std::string::npos; };
	// The amount stands before the first underscore, while the marks are looked for in the whole
	// text.
	int amount = ToInt(Split(hit.InjuredDesc, "_")[0]);
	defender.UnitState = says("MISS") ? NewFightAnimationPlay::Dodges : NewFightAnimationPlay::IsHit;
	defender.DamageString = says("MISS") ? Word(Missed) : AsText(amount) + (says("暴击") ? Word(Critical) : "");
	defender.SpacialDamagHintList = hit.SpecialDamageList;
	defender.RoundDamage = amount;
	defender.RoundHp = hit.UnitHp;
	// A hit of 0 without special damage does not raise the flag, nor does it take back one that is
	// already up.
	defender.IsNormalAtt |= amount > 0 || !hit.SpecialDamageList.empty();
	// Without a text of its own the attacker keeps its damage text and RoundHp.
	if (hit.AttDesc.empty()) return;
	int sum = ToInt(Split(attacker.DamageString, "_")[0]); // of earlier targets
	std::string own = Split(hit.AttDesc, "_")[0];
	// Adds up what the attacker gets from several targets: "30_x" followed by "12_x" becomes
	// "42_x", with the ending of the later hit. ShowAttack clears the text beforehand, or the sum
	// of the last attack would be carried on.
	attacker.DamageString = AsText(NumFormat::Sum(sum, ToInt(own))) + hit.AttDesc.substr(own.size());
	attacker.RoundHp = hit.AttUnitHp;
}

void FightHints::InitNoViewHint(const FightProgress &fight, int round) {
	NewFightTypeModule::ClearUnitState(*fight.fightData);
	auto set = [](FightUnit *unit, bool FightUnit::*flag, bool value) {
		if (unit) unit->*flag = value;
	};
	// The order counts: a unit that is in both OrderDic and NoViewDic must end up unable to look.
	ForRound(fight.OrderDic, round, [&](auto &entry) { set(fight.GetUnitInfo(entry), &FightUnit::IsCanLook, true); });
	ForRound(fight.NoViewDic, round, [&](auto &entry) { set(fight.GetUnitInfo(entry), &FightUnit::IsCanLook, false); });
	ForRound(fight.CannotAttDic, round,
	         [&](int code) { set(fight.GetUnitInfoByCode(code), &FightUnit::IsCanAtt, false); });
	ForRound(fight.CannotUseSkillDic, round,
	         [&](int code) { set(fight.GetUnitInfoByCode(code), &FightUnit::IsCanUseSkill, false); });
}

bool FightHints::IsDragon(const FightUnit &unit) { return UnitSkills::SpeciesSkill(unit) != nullptr; }

// The front is the first column with a living unit, so a column moves up when those before it have
// fallen. If column 0 is dead and column 1 holds one living dragon, that one is AloneInFront, and
// a dragon in column 2 is Behind. Fallen dragons keep their last state.
void FightHints::UpdateDragonStates(NewFightData &data) {
	enum { Plain, AloneInFront, Behind };
	bool isFront = true;
	for (int column = 0; column < FightGrid::MaxColumn; column++) {
		const auto *units = data.HeroSquareDic.Find(column);
		auto living = units ? std::ranges::count_if(*units, [](const auto &unit) { return unit->Hp > 0; }) : 0;
		if (living == 0) continue;
		for (const auto &unit : *units)
			if (unit->Hp > 0 && IsDragon(*unit))
				unit->DragonsState = !isFront ? Behind : living == 1 ? AloneInFront : Plain;
		isFront = false;
	}
}

void FightHints::RemoveSpentBuffs(NewFightData &data, int round) {
	data.ForAllUnits([=](FightUnit &unit) {
		const EndangeredData &brink = unit.endangeredData; // what holds a unit there is spent with that round
		// With StartRoundNum 3 the Brink buffs stay during round 3 and go when round 4 begins.
		bool wasHeld = brink.IsActivate && brink.StartRoundNum < round;
		std::erase_if(unit.BuffList, [=](const auto &buff) {
			return buff->IsOverIn(round) || (wasHeld && buff->EffectID == Effects::Brink);
		});
	});
}
