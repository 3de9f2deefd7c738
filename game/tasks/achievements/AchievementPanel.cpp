/*
 * Shows achievements stage by stage: tabs for the stages, and under them a row for each
 * achievement of the one that is chosen. Tabs and rows are cloned from templates and carry their
 * table id as node name, which the click handlers read back. ClickTipsID ties the two lists
 * together and is also kept with the player's progress. Taking a reward changes only the record,
 * the points and the goods; Frame then notices the changed record and builds both lists anew.
 */
#include "game/tasks/achievements/AchievementPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/rewards/TaskAdPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/tasks/achievements/TalentSkillPanel.h"
#include "game/tasks/achievements/TaskMethodPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/achievement_role_def.h"
#include "tables/achievement_role_function.h"

#include <algorithm>

COMPONENT_NAME(AchievementPanel)
SCREEN(AchievementPanel, .taps = Screen::Guided, .parts = {{"HelpUI", Screen::Free}}, .world = Screen::SlowAsMenu)

static constexpr const char *Stages = "Tips/Scroll View/Viewport/Content", *Achievements = "TaskList/Viewport/Content";
using enum TaskbarNature::State;

using WorldRecords::Progress;

// Records are keyed by the id as text. The result is null for an achievement without a record, and
// the lists show that as running with a count of 0.
static TaskbarNature *RecordOf(int achievement) {
	auto *record = PlayerData::Me->TaskbarDic.Find(AsText(achievement));
	return record ? record->get() : nullptr;
}

void AchievementPanel::Created() {
	TaskbarModule::UpdateTask(); // what he has may have come from his warehouse
	OnClick("Ret", &AchievementPanel::OnClickRet);
	OnClick("Info/Button", &AchievementPanel::OnClickTalentBtn);
	OnClick("HelpBtn", &AchievementPanel::OnClickHepBtn);
	OnClick("HelpUI/Button", &AchievementPanel::OnClickHelpTrueBtn);
	SetText("Title", Word(388));
	SetText("Info/Button/Text", Word(205));

	ClickTipsID = Progress().ClickTaskTips;
	// A saved id that the table lacks falls back to the first stage.
	if (!CSV::achievement_role_def::Find(ClickTipsID)) ClickTipsID = 1;
	InitTips();
	InitTaskList();
	// The call is made for its side effect, as it stores the present states. Without it, Frame on
	// the next line would compare the records with an empty list and build everything a second
	// time.
	watch.HasChanged(PlayerData::Me->TaskbarDic); // from here on
	Frame();
}

void AchievementPanel::FirstFrame() { BringIntoView(At(Stages)->Child(AsText(ClickTipsID))); }

void AchievementPanel::Frame() {
	// Set each frame and not only when records change, because learning a talent spends points
	// without touching an achievement.
	SetText("Info/Text", Word(204) + AsText(PlayerData::GetHero()->TalentPoint));
	// The dot needs a talent that can be learnt and a day on which the talents have not been
	// looked at. TalentSkillPanel writes the day when it opens, so one visit puts the dot out
	// until tomorrow.
	At("Info/Button/RedPoint")
	    ->Show(Progress().LookTalentSkillDay != TimeFormat::GetNowDay() && TaskbarModule::IsHaveCanStudySkill());
	// HasChanged also stores what it sees, so it answers true once per change. Both lists must be
	// rebuilt on that one answer.
	if (!watch.HasChanged(PlayerData::Me->TaskbarDic)) return;
	InitTaskList();
	InitTips();
}

// Stages

/// One that is open when it has been reached or the stage before it has; behind the open ones the next is shown too.
/// A later one can be reached first, and has its rewards.
void AchievementPanel::InitTips() {
	DeleteNoUsePanel::DeleteChild(At(Stages), "");
	int last = 0;
	for (auto &stage : CSV::achievement_role_def::ms_table) {
		auto ids = stage.include_function_id();
		// A list that is empty or begins with 0 means a stage without achievements. Finishing the
		// stage before does not open such a stage, though it can still be shown as the next one.
		bool isOpen = stage.id() == 1 || TaskbarModule::TaskTipsIsFinish(stage.id()) ||
		              (TaskbarModule::TaskTipsIsFinish(stage.id() - 1) && ids.size() > 0 && ids[0] != 0);
		// Keeps just the stage that follows the last open one. With 1 and 2 open, last is 2, so 3
		// is shown and 4 is skipped. If 5 has been reached early, last becomes 5 and 6 is shown
		// too. This relies on the table being in order of id, without gaps.
		if (!isOpen && stage.id() != last + 1) continue;
		NodeRef tab = PanelUtil::CloneObj(At("Tips/TipsItem"), At(Stages));
		tab->name = AsText(stage.id());
		tab->Find<Text>("Text")->text = DescFormat::GetDesc(stage.stage_name());
		tab->Find<Button>("")->click.Add([this, tab] { OnClickTips(tab); });
		// A stage that is merely shown must not count here, or each one would pull in the next and
		// the whole table would appear.
		if (isOpen) last = stage.id();
	}
	UpdateTipsBG();
}

// Repaints the tabs that exist without cloning them, so it is enough after a click on a tab.
void AchievementPanel::UpdateTipsBG() {
	for (const NodeRef &tab : At(Stages)->Children()) {
		int id = ToInt(tab->name);
		tab->Find<Image>("")->sprite = LoadSprite::GetCommen(id == ClickTipsID ? "AchieveTipsBG_2" : "AchieveTipsBG_1");
		auto *stage = CSV::achievement_role_def::Find(id);
		// WhyStageIsShut gives 0 when nothing bars the stage. A barred stage gets no dot, since
		// its achievements are not listed either.
		tab->At("RedPoint")
		    ->Show(stage && !TaskbarModule::WhyStageIsShut(*stage) && TaskbarModule::IsHaveFinishTask(id));
	}
}

void AchievementPanel::OnClickTips(NodeRef tab) {
	// The choice is stored with the progress as well, so that Created opens the same stage next
	// time.
	ClickTipsID = Progress().ClickTaskTips = ToInt(tab->name);
	InitTaskList();
	Find<Scroll>("TaskList")->SetPosition({0, 1});
	BringIntoView(tab);
	UpdateTipsBG();
}

// Achievements

/// What can be taken first, then what is still to reach, and what is done last.
void AchievementPanel::InitTaskList() {
	DeleteNoUsePanel::DeleteChild(At(Achievements), "");
	auto *stage = CSV::achievement_role_def::Get(ClickTipsID);
	// The obstacle is the number of a word. 0 means the stage is open; otherwise that word is
	// shown and no rows are made.
	int obstacle = stage ? TaskbarModule::WhyStageIsShut(*stage) : 0;
	SetText("TaskNull", obstacle ? Word(obstacle) : "");
	// One pass over the same ids for each state does the sorting and keeps the table's order
	// within a state.
	if (stage && !obstacle)
		for (int state : {Reached, Runs, Rewarded})
			for (int i = 0; i < stage->include_function_id().size(); i++) {
				int id = stage->include_function_id()[i];
				auto *record = RecordOf(id);
				// No record, or a state below Runs, counts as Runs, so that no achievement drops
				// out of all three passes. The number shown is the place in the table, not in the
				// sorted list: if the first is rewarded, the second runs and the third is reached,
				// the rows read 3, 2, 1.
				if ((record ? std::max<int>(record->FinishState, Runs) : Runs) == state) CloneItem(id, i + 1);
			}
	int score = TaskbarModule::GetNowIntegral(ClickTipsID); // only older games have one
	SetText("Progress", (score < 1 ? "" : Word(639) + AsText(score) + Word(42)) + Word(619) +
	                        TaskbarModule::TaskTipsFinshProgress(ClickTipsID));
}

/// "(2/5)" behind what is counted.
static std::string CountText(const CSV::achievement_role_function &achievement) {
	// Which parameter holds the goal depends on the type. Types not named here have nothing to
	// count and get no brackets.
	int goal = 0;
	switch (achievement.achievement_type()) {
	case 3:
	case 5: goal = achievement.type_para4(); break;
	case 8:
	case 9: goal = achievement.type_para1(); break;
	default: return "";
	}
	// The count is capped at the goal, so 7 of 5 reads (5/5).
	auto *record = RecordOf(achievement.id());
	return Word(Words::OpenBracket) + Format("{0}/{1}", record ? std::min(record->FinishNum, goal) : 0, goal) +
	       Word(Words::CloseBracket);
}

// Draws the points with digit pictures in one of two layouts: 7 uses "1/1", while 12 shows "2"
// with 1 and 2. It is made for 0 to 99, as there is no place for a third digit.
static void ShowPoints(NodeRef number, int points) {
	bool isLong = points >= 10;
	number->At("1")->Show(!isLong);
	number->At("2")->Show(isLong);
	auto show = [&](const char *path, int digit) { number->Find<Image>(path)->sprite = LoadSprite::GetNum(digit); };
	if (isLong) {
		show("2/1", points / 10);
		show("2/2", points % 10);
	} else {
		show("1/1", points);
	}
}

// An id without a table row is left out. The index is only shown; the handlers go by the row's
// name.
void AchievementPanel::CloneItem(int TaskID, int index) {
	auto *achievement = CSV::achievement_role_function::Get(TaskID);
	if (!achievement) return;
	NodeRef row = PanelUtil::CloneObj(At("TaskItem"), At(Achievements));
	row->name = AsText(TaskID);
	row->Find<Text>("Text")->text = AsText(index);
	row->Find<Text>("Name")->text = DescFormat::GetDesc(achievement->achievement_desc()) + CountText(*achievement);
	row->Find<Text>("Reward")->text = DescFormat::GetDesc(achievement->reward_auxiliary_desc());
	row->Find<Text>("ViewMetod/Text")->text = Word(1082);
	// The row itself is the button that takes the reward, and the smaller button on it leads to
	// the method.
	row->Find<Button>("")->click.Add([this, row] { OnClickTask(row); });
	row->Find<Button>("ViewMetod")->click.Add([this, row] { OnClickViewAd(row); });
	ShowPoints(row->At("Number"), achievement->achievement_integration());
	ShowState(row, *achievement);
}

void AchievementPanel::ShowState(NodeRef row, const CSV::achievement_role_function &achievement) {
	auto *record = RecordOf(achievement.id());
	int state = record ? record->FinishState : 0;
	row->At("Finish")->Show(state == Rewarded);
	row->At("RedPoint")->Show(state == Reached);
	row->At("ViewMetod")->Show(state == Runs && achievement.need_advertisement() == 1);
	// Without a record the state is 0, which is raised to Runs here so that the picture is that of
	// a running achievement.
	row->Find<Image>("")->sprite = LoadSprite::GetCommen(Format("Target_{0}", std::max<int>(state, Runs)));
}

void AchievementPanel::OnClickTask(NodeRef row) {
	int id = ToInt(row->name);
	auto *record = RecordOf(id);
	auto *achievement = CSV::achievement_role_function::Find(id);
	if (!record || !achievement) return Log::Error("初始化任务列表出错，任务ID不存在");
	// Together with the next line this makes the reward a single one: the state leaves Reached
	// before anything is given, so a second tap ends here.
	if (record->FinishState != Reached) return;
	record->FinishState = Rewarded;
	PlayerData::GetHero()->TalentPoint += achievement->achievement_integration();
	DropModule::AddDropProp(achievement->reward_auxiliary_type(), achievement->reward_auxiliary_id(),
	                        achievement->reward_auxiliary_num(), 1, false, DropPropWay::其他);
	if (auto panel = Open<ShowHintInfoPanel>())
		panel->Init(Word(604), DescFormat::GetDesc(achievement->reward_auxiliary_desc()));
}

/// How to do it is told after an advert.
void AchievementPanel::OnClickViewAd(NodeRef row) {
	int id = ToInt(row->name);
	AdvertisementInfo &adverts = *PlayerData::Me->ThisAdvertisementInfo;
	// Achievements on this list have their method told at once, without another advert.
	if (Util::ArrayContain(adverts.ViewAdTaskID, id)) {
		if (auto panel = Open<TaskMethodPanel>()) panel->Init(id);
		return;
	}
	// The advert info is shared, so it must name the achievement and the purpose before the advert
	// panel opens.
	adverts.TaskID = id;
	adverts.Type = AdvertisementType::任务攻略;
	if (auto panel = Open<TaskAdPanel>()) panel->Init(id);
}

// Buttons

void AchievementPanel::OnClickTalentBtn() { Open<TalentSkillPanel>(); }

// The help is a part of this screen that is shown and hidden, not a panel to be opened and closed.
void AchievementPanel::OnClickHepBtn() {
	At("HelpUI")->Show(true);
	SetText("HelpUI/Title", Word(Words::Help));
	SetText("HelpUI/Desc", Word(647) + "\n\n" + Word(648));
	SetText("HelpUI/Button/Text", Word(Words::Confirm));
}

void AchievementPanel::OnClickHelpTrueBtn() { At("HelpUI")->Show(false); }

void AchievementPanel::OnClickRet() { LoadPanel::ClosePanel("AchievementPanel"); }

Vec3 AchievementPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	// The first row is one whose reward can be taken, if there is any, because InitTaskList puts
	// those on top.
	case 43: return PositionOf(At(Achievements)->Child(0));
	case 45: return PositionOf(At("Info/Button"));
	case 46: return PositionOf(At("Ret"));
	default: return PositionOf({});
	}
}
