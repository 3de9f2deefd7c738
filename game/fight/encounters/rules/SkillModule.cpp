/*
 * Reads a passive skill's row through the player's purchases: each getter picks the column for
 * bought skills or the plain one, and gives 0, false or an empty text without a row. The searches
 * build on this, so buying a skill can also change which effect it is found under.
 */
#include "game/fight/encounters/rules/SkillModule.h"

#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/save/FileSaveData.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/skill_passivity_def.h"

// Number 0 stands for no skill and is not looked up. The purchase is read once, so an object made
// before buying keeps the old numbers.
PassiveSkill::PassiveSkill(int id)
    : id(id), row(id ? CSV::skill_passivity_def::Get(id) : nullptr),
      isBought(Util::ArrayContain(FileSaveData::Me->GProperty.BuySkillList, id)) {}

std::string PassiveSkill::Name() const { return row ? DescFormat::GetDesc(row->name()) : ""; }

int PassiveSkill::Effect() const { return !row ? 0 : isBought ? row->effect_id_function() : row->effect_id(); }

float PassiveSkill::Para(int index) const {
	return !row ? 0 : (isBought ? row->effect_para_function() : row->effect_para())[index];
}

bool PassiveSkill::IsPercent() const { return row && (isBought ? row->is_percent_function() : row->is_percent()) == 1; }

int PassiveSkill::Chance() const {
	return !row ? 0 : isBought ? row->trigger_type_rand_function() : row->trigger_type_rand();
}

int PassiveSkill::TriggerType() const {
	return !row ? 0 : isBought ? row->trigger_type_function() : row->trigger_type();
}

int PassiveSkill::TriggerPara() const {
	return !row ? 0 : isBought ? row->trigger_type_para_function() : row->trigger_type_para();
}

bool SkillModule::IsSkillSetUp(int SkillID) {
	auto *row = CSV::skill_passivity_def::Get(SkillID);
	// The conditions are the same whether the skill was bought or not; a skill without a row is
	// never in effect.
	return row && EventDispCondition::ConditionIsFinish(row->disp_condition(), row->disp_condition_para1(),
	                                                    row->disp_condition_para2(), row->disp_condition_para3(),
	                                                    row->disp_condition_para4(), row->disp_condition_para5(),
	                                                    row->disp_condition_type());
}

int SkillModule::FindSkillByEffectID(const std::vector<int> &SkillList, int EffectID) {
	// The order of the list decides: of two skills with the same effect, only the earlier one is
	// found.
	for (int id : SkillList)
		if (GetSkillEffectID(id) == EffectID) return id;
	return 0;
}
