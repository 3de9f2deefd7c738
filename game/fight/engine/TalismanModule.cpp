/*
 * Answers what the worn talismans do in a fight, and what the collection can show or advance. The
 * fight functions go through Working, which gives a table row or null, and null turns into 0,
 * false or no message. The collection functions look at ownership, level and shards, whether or
 * not the talisman is worn. State is kept outside: the owned list in GameInfoData::Me, and on each
 * unit a healerList of thresholds already used, which Healer fills and ClearHealer empties.
 */
#include "game/fight/engine/TalismanModule.h"

#include "engine/base/Report.h"
#include "game/app/Util.h"
#include "game/fight/engine/attacks/HitPoints.h"
#include "game/fight/engine/rounds/ThisFight.h"
#include "game/items/BackpackModule.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "game/units/TalismanSystem.h"
#include "tables/talisman_def.h"
#include "tables/talisman_effect_def.h"

#include <algorithm>

namespace {

constexpr int ShardType = 107; // an item type
using Effect = CSV::talisman_effect_def;

// Null means not owned. The pointer still belongs to the list, so don't keep it beyond a change
// there.
const TalismanInfo *Owned(int id) {
	for (const auto &talisman : GameInfoData::Me->talismanSystem->talismanList)
		if (talisman->ID == id) return talisman.get();
	return nullptr;
}

const Effect *EffectAt(int id, int level) {
	auto *talisman = CSV::talisman_def::Find(id);
	// Levels count from 1 and the list from 0, so level 3 reads entry 2. Level 0 or one past the
	// end gives null and a report.
	bool hasLevel = talisman && level >= 1 && level <= talisman->effect_ids().size();
	const Effect *effect = hasLevel ? Effect::Find(talisman->effect_ids()[level - 1]) : nullptr;
	if (!effect) ReportOnce(Format("Talisman {0} has no effect at level {1}", id, level));
	return effect;
}

/// Null unless it is worn and works in such a fight.
const Effect *Working(int id, NewFightType type) {
	const TalismanInfo *talisman = IsBetweenPlayers(type) ? nullptr : Owned(id);
	// Slot 0 counts as not worn.
	return talisman && talisman->slotIndex != 0 ? EffectAt(id, talisman->advanceLv) : nullptr;
}

// Needs an id that has a table row. The callers have that assured, as they first get an effect
// from Working, which looks up the same row.
std::string Tips(int id) { return DescFormat::GetDesc(CSV::talisman_def::Find(id)->trigger_tips()); }

} // namespace

bool TalismanModule::GuardianIsTrigger(FightUnit &unit) {
	const Effect *effect = Working(GuardianTalisman, unit.fightType);
	// Without an effect no chance is drawn at all.
	if (!effect || !ThisFight::Chance(effect->effect_paras1()[0] * 100)) return false;
	unit.talismanTrigger.push_back("<color=while>" + Tips(GuardianTalisman) + "</color>");
	return true;
}

int TalismanModule::Healer(FightUnit &unit) {
	const Effect *effect = unit.IsPlayers() && unit.HpLeft() >= 1 ? Working(HealerTalisman, unit.fightType) : nullptr;
	if (!effect) return 0;
	// Taken once before the loop, so heals made here don't lift the unit over later thresholds. At
	// 20 of 100 hit points, thresholds of 50 and 30 both apply in one call.
	float shareLeft = WholePart(unit.HpLeft()) / float(unit.MaxHp);
	int total = 0;
	bool blocked = false;
	for (int i = 0; i < effect->effect_paras1().size(); i++) {
		if (Util::ArrayContain(unit.healerList, i) || shareLeft > effect->effect_paras1()[i] / 100) continue;
		// The second list holds percents of full hit points: 15 with a MaxHp of 2000 heals 300.
		float heal = WholePart(float(unit.MaxHp) / 100 * effect->effect_paras2()[i]);
		// The call is made for each threshold reached, even when an earlier one was blocked. Once
		// blocked, the remaining heals of this call are 0 too.
		blocked |= HitPoints::FieryAcidFog(unit, heal);
		if (blocked) heal = 0;
		// A blocked threshold is used up as well.
		unit.healerList.push_back(i);
		AddWhole(unit.UseTalisman[HealerTalisman], heal);
		AddWhole(total, heal);
		// Damage counts wounds, so healing lowers it. If the heal exceeds them, Damage is set to 0
		// and the loop ends, which leaves later thresholds for another time. The returned sum
		// still holds the whole heal.
		unit.Damage -= heal;
		if (unit.Damage >= 0) continue;
		unit.Damage = 0;
		break;
	}
	return total;
}

void TalismanModule::ClearHealer(NewFightData &newFightData) {
	ForUnits(newFightData.HeroSquareDic, [](FightUnit &unit) { unit.healerList.clear(); });
}

float TalismanModule::Blessing(const FightUnit &unit, int AttribID, float num) {
	return Blessing(unit.fightType, unit.UnitType, AttribID, num);
}

float TalismanModule::Blessing(NewFightType fightType, int UnitType, int AttribID, float num) {
	using namespace Attributes;
	bool isBlessed = UnitTypes::IsPlayers(UnitType) && (AttribID == Hp || IsAttack(AttribID) || AttribID == AllAttacks);
	const Effect *effect = isBlessed ? Working(BlessingTalisman, fightType) : nullptr;
	// Gives the increase alone, not the raised value: 15 percent of 1000 returns 150. Hit points
	// use the first parameter list, attack the second.
	return effect ? (AttribID == Hp ? effect->effect_paras1() : effect->effect_paras2())[0] / 100 * num : 0;
}

float TalismanModule::EnhanceHeal(const FightUnit &unit) {
	const Effect *effect = Working(EnhancementTalisman, unit.fightType);
	return effect ? effect->effect_paras1()[0] : 0;
}

int TalismanModule::PurificationSkill(NewFightType fightType) {
	const Effect *effect = Working(EnhancementTalisman, fightType);
	// The skill id is stored among float parameters, hence the truncation.
	return effect ? Truncate(effect->effect_paras2()[0]) : 0;
}

void TalismanModule::BlessingTips(NewFightType fightType) {
	if (const Effect *effect = Working(BlessingTalisman, fightType))
		Toast(Format(Tips(BlessingTalisman), effect->effect_paras1()[0], effect->effect_paras2()[0]));
}

void TalismanModule::EnhanceHint(NewFightType fightType) {
	if (const Effect *effect = Working(EnhancementTalisman, fightType))
		Toast(Format(Tips(EnhancementTalisman), effect->effect_paras1()[0]));
}

std::string TalismanModule::GetEffectDesc(int id, int Advance) {
	const Effect *effect = EffectAt(id, Advance);
	std::string lines;
	// The first list sets the number of lines, so the other two and the descriptions must be at
	// least as long.
	for (int i = 0; effect && i < effect->effect_paras1().size(); i++)
		lines += Format(DescFormat::GetDesc(effect->effect_desc()[i]), effect->effect_paras1()[i],
		                effect->effect_paras2()[i], effect->effect_paras3()[i]) +
		         "\n";
	return lines;
}

bool TalismanModule::IsShowRedPoint() {
	return std::ranges::any_of(CSV::talisman_def::ms_table, [](const auto &row) { return IsShowRedPoint(row.id()); });
}

bool TalismanModule::IsShowRedPoint(int ID) {
	auto *row = CSV::talisman_def::Find(ID);
	if (!row || !GameInfoData::Me->talismanSystem->talismanShardsDic.Contains(AsText(ID))) return false;
	const TalismanInfo *owned = Owned(ID);
	// Without the talisman the price of making it counts, which is entry 0. With it, the level
	// must still be below the maximum.
	return owned ? owned->advanceLv < row->advance_max() && GetMaterialIsEnough(ID, owned->advanceLv)
	             : GetMaterialIsEnough(ID, 0);
}

bool TalismanModule::GetMaterialIsEnough(int ID, int advanceLv) {
	auto *row = CSV::talisman_def::Get(ID);
	// Entry n is the price of going from level n to n + 1, so level 2 pays entry 2. The bounds are
	// tested before the entry is read, and having exactly the price is enough.
	return row && advanceLv >= 0 && advanceLv < row->advance_chip().size() &&
	       BackpackModule::GetPropNum(ShardType, ID) >= row->advance_chip()[advanceLv];
}
