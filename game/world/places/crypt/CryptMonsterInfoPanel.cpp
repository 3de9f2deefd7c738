/*
 * Shows the guardian of the present storey, its passive skills and tips for beating it, below the
 * part that ShowStorey() fills. Created() reads the tables once and InitMonsterSkill() builds an
 * item per skill. From then on Frame() repaints what can change, finding the items through the ids
 * kept in skills.
 */
#include "game/world/places/crypt/CryptMonsterInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/encounters/rules/SkillModule.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "tables/cave_content_def.h"
#include "tables/monster_def.h"
#include "tables/skill_passivity_def.h"

#include <algorithm>

COMPONENT_NAME(CryptMonsterInfoPanel)

static const std::string SkillBox = "MonsterInfo/SkillInfo/MonsterSkill",
                         SkillList = SkillBox + "/Scroll View/Viewport/Content";

static int StateOfSkill(int id) {
	enum : int { InEffect = 806, NotInEffect = 807 };
	return SkillModule::IsSkillSetUp(id) ? InEffect : NotInEffect;
}

void CryptMonsterInfoPanel::Created() {
	ClosesOn({"Ret", "True"});
	OnClick("SkillInfo/Button", [this] { At("SkillInfo")->Show(false); });
	ShowStorey();
	auto *storey = HangUpModule::Storey();
	auto *guardian = storey ? CSV::monster_def::Get(storey->monster_id()) : nullptr;
	if (!guardian) return;
	SetDesc("MonsterInfo/Name", guardian->monster_name());
	SetDesc("MonsterInfo/Desc", guardian->monster_explain());
	InitMonsterSkill(guardian->skill_passivity_id());
	std::string tips;
	for (std::string_view tip : storey->victory_tips()) tips += DescFormat::GetDesc(tip) + "\n";
	SetText("MonsterInfo/Strategies/Scroll View/Viewport/Content/Text", tips);
}

void CryptMonsterInfoPanel::InitMonsterSkill(CSV::Ints ids) {
	// A list that begins with 0 stands for none. The loop then looks nothing up and adds no items.
	bool hasSkills = !ids.empty() && ids[0] != 0;
	At(SkillBox + "/Info")->Show(hasSkills);
	if (hasSkills) SetText(SkillBox + "/Null", "");
	for (int id : ids) {
		auto *skill = hasSkills ? CSV::skill_passivity_def::Get(id) : nullptr;
		if (!skill) continue;
		// The copy is named after the skill id, because Frame() finds it again by that path: skill
		// 7 is the child "7" of the list. Ids within one list therefore have to differ.
		PanelUtil::CloneObj(At("MonsterInfo/SkillInfo/MonsterSkillItem"), At(SkillList))->name = AsText(id);
		std::string item = SkillList + "/" + AsText(id);
		SetPicture(item + "/Icon", LoadSprite::GetSkillPassivityIcon(skill->res_id()));
		SetDesc(item + "/Name", skill->name());
		OnClick(item + "/Icon", [this, skill] { InitSkillInfoUI(*skill); });
		// Kept only once the item exists, so Frame() does not search for skills that were skipped.
		skills.push_back(id);
	}
	Frame();
}

/// Some only work at night, which comes and goes meanwhile.
void CryptMonsterInfoPanel::Frame() {
	for (int id : skills) {
		std::string item = SkillList + "/" + AsText(id);
		bool works = SkillModule::IsSkillSetUp(id);
		Find<Image>(item + "/Icon")->color = works ? Color() : Color::Hex(0x9A9A9A99, true);
		SetWord(item + "/IsEffect", StateOfSkill(id));
	}
	// An empty list counts as all in effect and hides the hint; one idle skill among three is
	// enough to show it.
	At(SkillBox + "/Hint")->Show(!std::ranges::all_of(skills, SkillModule::IsSkillSetUp)); // about grey ones
	// 0 until a first icon is tapped. Closing the details only hides them, so the last skill's
	// text is still kept current.
	if (shownSkill) SetWord("SkillInfo/Icon/Text", StateOfSkill(shownSkill));
}

void CryptMonsterInfoPanel::InitSkillInfoUI(const CSV::skill_passivity_def &skill) {
	At("SkillInfo")->Show(true);
	SetDesc("SkillInfo/Desc", skill.desc());
	SetDesc("SkillInfo/Hint", skill.monster_skill_tips());
	SetPicture("SkillInfo/Icon", LoadSprite::GetSkillPassivityIcon(skill.res_id()));
	shownSkill = skill.id();
	// Sets the state text for the new skill at once.
	Frame();
}
