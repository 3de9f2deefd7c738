/*
 * Teaches skills and works out what they do. Learn checks, takes the price, lets Skill_Effect
 * apply the effects once, and then records the skill in Land().SkillsLearnedList. GetSkillEffect
 * goes another way: it adds up the recorded skills at each call, so its result follows the present
 * map.
 */
#include "game/modes/lost_land/camp/LostLandSkillModule.h"

#include "engine/base/Texts.h"
#include "game/items/costs/Costs.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_skill_def.h"

#include <algorithm>

using Skill = CSV::lostland_skill_def;

static constexpr float OnEveryMap = 1;

bool LostLandSkillModule::IsLearned(int skill) { return WorldRecords::Has(Land().SkillsLearnedList, skill); }

// Relies on the order of Effect: the two that touch boxes have the lowest numbers, 1 and 2.
bool LostLandSkillModule::IsUpdateBoxState(int skill) {
	auto *row = Skill::Find(skill);
	return row && std::ranges::any_of(row->effect_types(), [](int type) { return type <= OpenedBox; });
}

bool LostLandSkillModule::Learn(int skill) {
	auto *row = Skill::Get(skill);
	// A parent of 0 means that no skill has to come first. These checks stand before Pay, so a
	// refusal costs nothing.
	if (!row || IsLearned(skill) || (row->parent_id() && !IsLearned(row->parent_id()))) return false;
	if (!Costs::Of(row->unlock_tools_types(), row->unlock_tools_ids(), row->unlock_tools_nums()).Pay()) return false;
	Skill_Effect(skill);
	Land().SkillsLearnedList.push_back(skill);
	return true;
}

/// The walk of the round that is on keeps its speed: the skill counts from the next one on.
void LostLandSkillModule::Skill_Effect(int skill) {
	enum : int { Found = 1697, Improved };
	LostLandInfo &land = Land();
	auto &row = *Skill::Get(skill);
	// The effect lists run side by side: one index gives the type and its parameters.
	for (int i = 0; i < row.effect_types().size(); i++) {
		float amount = row.effect_paras1()[i];
		int para = Truncate(amount);
		switch (row.effect_types()[i]) {
		case RaisedBox: LostLandModule::RaiseBox(para), Toast(Improved); break;
		case OpenedBox: LostLandModule::UnLockBox(para), Toast(Found); break;
		case BetterSecondDrop: land.SecondDropPara += para * 100; break;
		// Here the first parameter is the attribute and the second the amount; the other cases
		// take their amount or target from the first.
		case HeroAttribute: Hero::ChangeAttrib(para, row.effect_paras2()[i]); break;
		case ShorterRounds: land.MoveSpeed -= para; break;
		case LessSpending: land.ResourceExpendsSpeed -= para; break;
		case MoreExperience: land.QuestPointPara += para; break;
		case MoreCapacity: land.AddResourceValueLimit += para; break;
		case Gift: LostLandModule::LostLandDrop(para, true); break;
		}
	}
}

// A skill counts if its second parameter is 1 or it belongs to the present map. Two skills of 10
// and 15 make 125 for MoreExperience, but 75 for any other effect, as those reduce.
float LostLandSkillModule::GetSkillEffect(int effect) {
	float sum = 0;
	for (int id : Land().SkillsLearnedList) {
		auto *skill = Skill::Find(id);
		for (int i = 0; skill && i < skill->effect_types().size(); i++)
			if (skill->effect_types()[i] == effect &&
			    (skill->effect_paras2()[i] == OnEveryMap || skill->map_id() == Land().MapID))
				sum += skill->effect_paras1()[i];
	}
	return effect == MoreExperience ? 100 + sum : 100 - sum;
}
