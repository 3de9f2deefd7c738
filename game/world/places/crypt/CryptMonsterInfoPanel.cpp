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

/// Some only work at night.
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

void CryptMonsterInfoPanel::InitMonsterSkill(CSV::Ints skills) {
	const std::string box = "MonsterInfo/SkillInfo/MonsterSkill", list = box + "/Scroll View/Viewport/Content";
	bool hasSkills = !skills.empty() && skills[0] != 0;
	At(box + "/Info")->Show(hasSkills);
	At(box + "/Hint")->Show(hasSkills && !std::ranges::all_of(skills, SkillModule::IsSkillSetUp)); // about grey ones
	if (!hasSkills) return;
	SetText(box + "/Null", "");
	for (int id : skills) {
		auto *skill = CSV::skill_passivity_def::Get(id);
		if (!skill) continue;
		PanelUtil::CloneObj(At("MonsterInfo/SkillInfo/MonsterSkillItem"), At(list))->name = AsText(id);
		std::string item = list + "/" + AsText(id);
		SetPicture(item + "/Icon", LoadSprite::GetSkillPassivityIcon(skill->res_id()));
		if (!SkillModule::IsSkillSetUp(id)) Find<Image>(item + "/Icon")->color = Color::Hex(0x9A9A9A99, true);
		SetDesc(item + "/Name", skill->name());
		SetWord(item + "/IsEffect", StateOfSkill(id));
		OnClick(item + "/Icon", [this, skill] { InitSkillInfoUI(*skill); });
	}
}

void CryptMonsterInfoPanel::InitSkillInfoUI(const CSV::skill_passivity_def &skill) {
	At("SkillInfo")->Show(true);
	SetDesc("SkillInfo/Desc", skill.desc());
	SetDesc("SkillInfo/Hint", skill.monster_skill_tips());
	SetPicture("SkillInfo/Icon", LoadSprite::GetSkillPassivityIcon(skill.res_id()));
	SetWord("SkillInfo/Icon/Text", StateOfSkill(skill.id()));
}
