/*
 * Decides what a single table effect gives for a query, and adds up what artifacts, home skills
 * and equipment bonds give together. GetEffectAdd judges one entry. Total puts one question to the
 * three sources, once for flat amounts and once for percents, and Raised joins both results.
 * Asking is not always free of effects: an entry that comes by chance is rolled anew, and a
 * success can clear a counter in the world records.
 */
#include "game/modes/forever_equipment/CommonEffectModule.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/home/invasion/HomeInvasionSkill.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/units/Attributes.h"
#include "game/world/WorldRecords.h"

namespace {

using Entry = CommonEffectModule::TabPara;
using Query = CommonEffectModule::EventPara;

enum CommonEffects { OnUnit = 1, MoreByChance = 25, DoubleByChance = 26 };

// A para2 of 2500 succeeds in about a quarter of the rolls, as the roll goes up to 10000.
float ByChance(const Entry &entry, const Query &query) {
	if (entry.para1 != float(query.para1)) return 0;
	bool isLucky = entry.para2 > float(Random::Range(0, 10000));
	if (query.type == MoreByChance) return isLucky ? entry.value : 0;
	int *events = WorldRecords::Progress().EventHappenTimesDic.Find(AsText(query.para1));
	// For DoubleByChance the value is no bonus but a number of events that makes success certain.
	// With a value of 10 and a count of 10 the answer is 1 even after a failed roll. Either kind
	// of success sets the count back to 0.
	if (!isLucky && !(events && float(*events) >= entry.value)) return 0;
	if (events) *events = 0;
	return 1;
}

bool RaisesAttribute(const Entry &entry, const Query &query) {
	constexpr float HeroAndPets = 3, EveryAttribute = -1;
	if (entry.para1 != float(query.para1) && entry.para1 != HeroAndPets) return false;
	return entry.para2 == EveryAttribute || entry.para2 == float(query.para2) ||
	       (entry.para2 == float(Attributes::AllAttacks) && Attributes::IsAttack(query.para2)) ||
	       (entry.para2 == float(Attributes::AllDefences) && Attributes::IsDefence(query.para2));
}

float Total(int effectType, int para1, int para2, int isPercent) {
	float artifacts = ArtifactModule::GetArtifactAddPara(effectType, para1, para2, isPercent);
	float skills = HomeInvasionSkill::GetHomeBuildAddPara(effectType, para1, para2, isPercent);
	float bonds = ForeverEquipment::ForeverEquipBondAdd(effectType, para1, para2, isPercent);
	return artifacts + skills + bonds;
}

} // namespace

float CommonEffectModule::GetEffectAdd(const TabPara &entry, const EventPara &query) {
	if (entry.type != float(query.type)) return 0;
	// These leave before the percent check, so isPercent plays no part for them.
	if (query.type == MoreByChance || query.type == DoubleByChance) return ByChance(entry, query);
	if (entry.isPercent != float(query.isPercent)) return 0;
	if (query.type == OnUnit) return RaisesAttribute(entry, query) ? entry.value : 0;
	// Zero or less in the entry fits whatever is asked.
	auto fits = [](float own, int asked) { return own <= 0 || own == float(asked); };
	return fits(entry.para1, query.para1) && fits(entry.para2, query.para2) ? entry.value : 0;
}

float CommonEffectModule::GetAllEffectAddNum(int effectType, int para1, int para2) {
	return Total(effectType, para1, para2, 0);
}

float CommonEffectModule::GetAllEffectAddPara(int effectType, int para1, int para2) {
	return Total(effectType, para1, para2, 1) / 100;
}

float CommonEffectModule::Raised(float number, int effectType, int para1, int para2) {
	// The flat part is added first and is raised by the share too: 100 with 20 more and 10 percent
	// gives 132.
	return (number + GetAllEffectAddNum(effectType, para1, para2)) *
	       (1 + GetAllEffectAddPara(effectType, para1, para2));
}
