/*
 * Shows one skill with its price and lets the player learn it. Init must be called after opening,
 * as it sets SkillID, on which the button acts. The button has two roles: it closes the panel for
 * a learnt skill and otherwise tries to learn it. After success the camp behind is either closed
 * or told to redraw its skills.
 */
#include "game/modes/lost_land/camp/LostLandSkillPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/lost_land/camp/LostLandChildPanel.h"
#include "game/modes/lost_land/camp/LostLandSkillModule.h"
#include "game/modes/lost_land/camp/SkillPage.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/lostland_skill_def.h"

COMPONENT_NAME(LostLandSkillPanel)
SCREEN(LostLandSkillPanel, .taps = Screen::Guided)

/// The skill that has to be learned before; none when it was, or there is none.
static const CSV::lostland_skill_def *Missing(const CSV::lostland_skill_def &skill) {
	auto *before = CSV::lostland_skill_def::Find(skill.parent_id());
	return before && !LostLandSkillModule::IsLearned(before->id()) ? before : nullptr;
}

void LostLandSkillPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickTrueBtn(); });
}

void LostLandSkillPanel::Init(int skill) {
	enum : int { Learnt = 209, Needs = 1135, Learn = 1137 };
	bool isLearnt = LostLandSkillModule::IsLearned(skill);
	SkillID = skill;
	auto *row = CSV::lostland_skill_def::Get(skill);
	// An unknown skill closes the panel at once, which is why OnClickTrueBtn can use the row
	// unchecked.
	if (!row) return LoadPanel::ClosePanel(node);
	SetText("Title", DescFormat::GetDesc(row->name()));
	SetText("Desc", DescFormat::GetDesc(row->desc()));
	Find<Image>("Icon")->sprite = LoadSprite::GetLostLandSkill(row->res_id());
	SetText("Needs", Word(isLearnt ? Learnt : Needs));
	// A learnt skill gets an empty price, so nothing seems to be owed.
	Find<CostList>("Price")->Show(
	    isLearnt ? Costs() : Costs::Of(row->unlock_tools_types(), row->unlock_tools_ids(), row->unlock_tools_nums()));
	SetText("True/Text", Word(isLearnt ? Words::Confirm : Learn));
	// Ready means only that no earlier skill is missing; whether the price can be paid shows on
	// the tap.
	ShowAsReady(At("True"), isLearnt || !Missing(*row));
}

/// After one that changes the map the camp closes, so that the player sees it.
void LostLandSkillPanel::OnClickTrueBtn() {
	enum : int { OneBeforeFirst = 1170, Learnt = 1277 };
	if (LostLandSkillModule::IsLearned(SkillID)) return LoadPanel::ClosePanel(node);
	auto *row = CSV::lostland_skill_def::Get(SkillID);
	// Learn returns false for a missing earlier skill as well as for a missing price. With this
	// case and the learnt one dealt with first, a failure below can be reported as not enough.
	if (auto *before = Missing(*row)) return Toast(Format(Word(OneBeforeFirst), DescFormat::GetDesc(before->name())));
	if (!LostLandSkillModule::Learn(SkillID)) return Toast(Costs::NotEnough);
	Toast(Word(Learnt) + DescFormat::GetDesc(row->name()));
	TalkingDataMoudle::GameMonitorByKeyValuePair("迷失之地", "技能学习", AsText(SkillID));
	LoadPanel::ClosePanel(node);
	// The camp may not be open, and then there is nothing to close or redraw.
	if (!LostLandChildPanel::Me) return;
	if (LostLandSkillModule::IsUpdateBoxState(SkillID))
		LoadPanel::ClosePanel("LostLandChildPanel");
	else
		LostLandChildPanel::Me->node->Find<SkillPage>("Skills")->ResetSkillState();
}
