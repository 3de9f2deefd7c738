/*
 * Sells talents for the points that achievements bring. The tabs are cloned once, in Created,
 * while the rows of the chosen group are cloned again after each change of tab and each purchase.
 * What is learnt stands in the player's TalentSkillList, and the hero's TalentPoint is the purse
 * that AchievementPanel fills. A purchase takes the points, notes the talent, changes the hero's
 * attributes and then rebuilds the rows.
 */
#include "game/tasks/achievements/TalentSkillPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/achievement_role_skill_content.h"
#include "tables/achievement_role_skill_def.h"

COMPONENT_NAME(TalentSkillPanel)

static constexpr const char *Groups = "Tips/Scroll View/Viewport/Content", *Skills = "SkillList/Viewport/Content";

void TalentSkillPanel::Created() {
	// Opening the screen counts as having looked today, which puts out the red dot on the
	// achievement screen's button.
	PlayerData::Me->explorationSchedule->LookTalentSkillDay = TimeFormat::GetNowDay();
	OnClick("Ret", &TalentSkillPanel::OnClickRet);
	SetText("Title", Word(205));
	SetText("Info/Hint", Word(210));
	InitTips();
	InitTaskList();
}

void TalentSkillPanel::InitTips() {
	for (auto &group : CSV::achievement_role_skill_def::ms_table) {
		NodeRef tab = PanelUtil::CloneObj(At("Tips/TipsItem"), At(Groups));
		tab->name = AsText(group.id());
		tab->Find<Text>("Text")->text = DescFormat::GetDesc(group.skill_name());
		tab->Find<Button>("")->click.Add([this, tab] { OnClickTips(tab); });
	}
	UpdateTipsBG();
}

void TalentSkillPanel::UpdateTipsBG() {
	for (const NodeRef &tab : At(Groups)->Children())
		tab->Find<Image>("")->sprite =
		    LoadSprite::GetCommen(ToInt(tab->name) == ClickTipsID ? "AchieveTipsBG_2" : "AchieveTipsBG_1");
}

void TalentSkillPanel::OnClickTips(NodeRef tab) {
	ClickTipsID = ToInt(tab->name);
	InitTaskList();
	UpdateTipsBG();
}

void TalentSkillPanel::InitTaskList() {
	// The points are written here because this also runs after a purchase, so the number follows
	// what was spent.
	SetText("Info/Num", Word(204) + AsText(PlayerData::GetHero()->TalentPoint));
	DeleteNoUsePanel::DeleteChild(At(Skills), "");
	if (auto *group = CSV::achievement_role_skill_def::Get(ClickTipsID))
		for (int id : group->skill_id()) CloneItem(id);
}

void TalentSkillPanel::CloneItem(int SkillID) {
	auto *skill = CSV::achievement_role_skill_content::Get(SkillID);
	if (!skill) return;
	bool isLearnt = Util::ArrayContain(PlayerData::Me->TalentSkillList, SkillID);
	NodeRef row = PanelUtil::CloneObj(At("SkillItem"), At(Skills));
	row->name = AsText(SkillID);
	row->Find<Image>("")->sprite = LoadSprite::GetCommen(isLearnt ? "Achievement_2" : "Achievement_1");
	row->Find<Text>("Icon/Text")->text = DescFormat::GetDesc(skill->skill_name());
	row->Find<Text>("Text")->text = DescFormat::GetDesc(skill->skill_desc());
	std::string price = Word(212) + AsText(skill->skill_study_point());
	// The price is red only for a talent not yet learnt that costs more than there is: 3 points
	// against a price of 5 is red, 5 against 5 is not.
	bool isTooMuch = !isLearnt && PlayerData::GetHero()->TalentPoint < skill->skill_study_point();
	row->Find<Text>("Button/Use")->text = isTooMuch ? InRed(price) : price;
	row->Find<Text>("Button/Text")->text = Word(isLearnt ? 209 : 208);
	ShowAsReady(row->At("Button"), !isLearnt);
	// Attached to learnt talents as well; OnClickStudy turns those away itself.
	row->Find<Button>("Button")->click.Add([this, row] { OnClickStudy(row); });
	row->At("Finish")->Show(isLearnt);
}

void TalentSkillPanel::OnClickStudy(NodeRef row) {
	// points is a reference, so the subtraction below changes the hero's own count.
	int id = ToInt(row->name), &points = PlayerData::GetHero()->TalentPoint;
	auto *skill = CSV::achievement_role_skill_content::Find(id);
	// Both refusals come before anything is changed, so a talent is paid for and applied once, and
	// the points do not fall below 0 for a price that is not negative.
	if (!skill || Util::ArrayContain(PlayerData::Me->TalentSkillList, id)) return;
	if (points < skill->skill_study_point()) return GameHintPanel::InitSuspension(Word(211));
	points -= skill->skill_study_point();
	PlayerData::Me->TalentSkillList.push_back(id);
	// Ids and values are read in pairs, so the value list must be as long as the id list. Ids of 0
	// or less are placeholders and change nothing.
	for (int i = 0; i < skill->change_attribute_id().size(); i++)
		if (int attribute = skill->change_attribute_id()[i]; attribute > 0)
			Hero::ChangeAttrib(attribute, float(skill->change_attribute_value()[i]));
	// Comes last because it replaces the rows, including the one that was clicked.
	InitTaskList();
}

void TalentSkillPanel::OnClickRet() { LoadPanel::ClosePanel("TalentSkillPanel"); }
