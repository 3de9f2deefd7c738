/*
 * Drives the achievement screen by tapping it as a player would and then compares what it shows
 * and pays with the hero's data. The shared state is TaskbarDic, one record per achievement, in
 * which 1 means still to be reached, 2 reached and waiting to be taken, 3 taken. A test puts its
 * table rows and records in place before it adds the panel, then works through paths of nodes.
 * Taking a reward feeds TalentPoint, and the talent screen behind the Info button spends it.
 */
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/tasks/TaskbarNature.h"
#include "game/tasks/achievements/TaskMethodPanel.h"
#include "game/units/HeroInfo.h"
#include "tables/achievement_role_def.h"
#include "tables/achievement_role_function.h"
#include "tables/achievement_role_skill_content.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A new hero with the achievements at hand.
class AchievementPanelTest : public MainScreen {
protected:
	// The base class builds the main screen first. Its panels are then cleared, and the guide is
	// set past its end so that it does not interfere with the taps; the tutorial test sets GuideID
	// back to 43 itself.
	void SetUp() override {
		MainScreen::SetUp();
		LoadPanel::ClearPanel();
		Progress().GuideID = 50; // the tutorial is over
	}
	// Gives a reference, so that a test can set the points as well as read them.
	static int &Points() { return PlayerData::GetHero()->TalentPoint; }
	// Replaces all records instead of adding to them: an achievement that is not named has no
	// record afterwards, which is a different case from one in state 1.
	static void Set(std::initializer_list<std::pair<int, int>> states) {
		auto &records = PlayerData::Me->TaskbarDic;
		records.Clear();
		for (auto [id, state] : states)
			records[AsText(id)] = std::make_shared<TaskbarNature>(TaskbarNature{.TaskbarID = id, .FinishState = state});
	}
	/// What a list holds: "11 12!", with a mark where there is something to take.
	std::string List(const std::string &path) {
		// One frame runs first, so that a change made just before the call can reach the screen.
		Game::Pass(1 / 60.0);
		std::string list;
		for (auto &entry : LoadPanel::GetPanelTrans("AchievementPanel")->At(path)->Children())
			list += (list.empty() ? "" : " ") + entry->name + (entry->At("RedPoint")->Shown() ? "!" : "");
		return list;
	}
	std::string Stages() { return List("Tips/Scroll View/Viewport/Content"); }
	std::string Achievements() { return List("TaskList/Viewport/Content"); }
	void TapStage(int id) { Do("tap [AchievementPanel/Tips/Scroll View/Viewport/Content/" + AsText(id) + "]"); }
	// The optional part goes on from the row to one of its children, such as "/ViewMetod".
	void Tap(int id, const std::string &part = "") {
		Do("tap AchievementPanel/TaskList/Viewport/Content/" + AsText(id) + part);
	}
};

// Each case sets the records anew, opens the panel on stage 1, taps another stage if the case asks
// for it and compares both lists. The first case shows the order of the achievements: 103 can be
// taken and leads, 102 still runs, 101 has been taken and comes last. Stage 2 counts as open once
// stage 1 is finished or once something of its own was reached, as 201 with state 2 shows while
// 101 is still at 1.
TEST_F(AchievementPanelTest, ShowsTheStagesAndWhatComesFirst) {
	// Stage 3 has a chapter to wait for, stage 4 holds nothing but a 0, and stage 5 appears in the
	// last case alone, where 302 has been reached.
	OnlyRows stages(CSV::achievement_role_def::ms_table, R"([
		{"id": 1, "include_function_id": [101, 102, 103]}, {"id": 2, "include_function_id": [201]},
		{"id": 3, "open_chapter": 2, "include_function_id": [301]}, {"id": 4, "include_function_id": [0]},
		{"id": 5, "include_function_id": [302]}])");
	struct {
		std::initializer_list<std::pair<int, int>> states;
		std::string stages;
		int chosen;
		std::string achievements;
		// The number of the text that stands in place of an empty list, or 0 where the list has
		// entries and the text must be empty.
		int instead;
	} cases[] = {
	    {{{101, 3}, {102, 1}, {103, 2}}, "1! 2", 1, "103! 102 101", 0},
	    {{{101, 1}, {201, 1}}, "1 2", 2, "", 206},
	    {{{101, 1}, {201, 2}}, "1 2! 3 4", 2, "201!", 0},
	    {{{101, 3}, {102, 3}, {103, 3}, {201, 2}}, "1 2! 3 4", 2, "201!", 0},
	    {{{101, 3}, {102, 3}, {103, 3}, {201, 2}}, "1 2! 3 4", 3, "", 1029},
	    {{{101, 3}, {102, 3}, {103, 3}, {201, 2}, {301, 3}}, "1 2! 3 4", 4, "", 716},
	    {{{101, 1}, {201, 1}, {302, 2}}, "1 2 5!", 5, "302!", 0},
	};
	for (auto &one : cases) {
		SCOPED_TRACE(one.stages + " " + AsText(one.chosen));
		Set(one.states);
		// The panel opens on the stage kept here. Without the reset a case would begin on the
		// stage that the case before it had tapped.
		Progress().ClickTaskTips = 1;
		LoadPanel::AddPanel("AchievementPanel");
		EXPECT_EQ(Stages(), one.stages);
		if (one.chosen != 1) TapStage(one.chosen);
		EXPECT_EQ(Achievements(), one.achievements);
		EXPECT_EQ(Read("AchievementPanel/TaskNull"), one.instead ? Word(one.instead) : "");
		EXPECT_EQ(Progress().ClickTaskTips, one.chosen) << "is opened again next time";
		LoadPanel::ClosePanel("AchievementPanel");
	}
}

// Follows one reward from the tap to the bag, then finishes the stage while the screen stays open.
TEST_F(AchievementPanelTest, PaysOnceForWhatWasReached) {
	OnlyRows stages(CSV::achievement_role_def::ms_table, R"([{"id": 1, "include_function_id": [101, 102]}])");
	ChangedRows rows(CSV::achievement_role_function::ms_table, R"([
		{"id": 101, "achievement_type": 8, "type_para1": 30, "achievement_integration": 15, "reward_auxiliary_type": [1, 1],
			"reward_auxiliary_id": [10002, 10004], "reward_auxiliary_num": [5, 2]}])");
	Set({{101, 2}, {102, 1}});
	// One more than the 30 asked for: the row has to show 30/30, not 31/30.
	PlayerData::Me->TaskbarDic["101"]->FinishNum = 31;
	int timber = BackpackModule::GetPropNum(1, 10002);
	LoadPanel::AddPanel("AchievementPanel");
	const std::string row = "AchievementPanel/TaskList/Viewport/Content/101";
	EXPECT_TRUE(Read(row + "/Name").ends_with(Word(49) + "30/30" + Word(50)));
	EXPECT_FALSE(
	    LoadPanel::GetPanelTrans("AchievementPanel")->Child("TaskList/Viewport/Content/101/Number/1")->Shown());
	// The first tap pays and opens the hint window. The second finds state 3 and must leave points
	// and timber as they were.
	for (int times = 0; times < 2; times++) {
		Tap(101);
		EXPECT_EQ(IsOpen("ShowHintInfoPanel"), times == 0);
		if (times == 0) Do("tap ShowHintInfoPanel/Button");
		EXPECT_EQ(Points(), 15);
		EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), timber + 5);
	}
	Tap(102);
	EXPECT_EQ(Points(), 15) << "it is still to be reached";
	EXPECT_EQ(Read("AchievementPanel/Info/Text"), Word(204) + "15");
	// One of the stage's two achievements has been taken.
	Do("see AchievementPanel/Progress 1/2");

	EXPECT_FALSE(IsOpen("EvaluatePanel"));
	PlayerData::Me->TaskbarDic["102"]->FinishState = 2; // a day has begun under the open screen
	Do("wait 0.1");
	Do("see AchievementPanel/TaskList/Viewport/Content/102/RedPoint");
	Tap(102);
	Do("tap ShowHintInfoPanel/Button");
	EXPECT_TRUE(IsOpen("EvaluatePanel")) << "whoever has all of the first stage is asked for a rating";
}

// The first tap on the method button leads to an advert instead of the text, and notes in
// ThisAdvertisementInfo which achievement it was for.
TEST_F(AchievementPanelTest, TellsHowToReachSomethingOnceThatWasEarned) {
	ChangedRows rows(CSV::achievement_role_function::ms_table,
	                 R"([{"id": 101, "need_advertisement": 1, "tips": "Go there."}])");
	AdvertisementInfo &adverts = *PlayerData::Me->ThisAdvertisementInfo;
	Set({{101, 1}});
	LoadPanel::AddPanel("AchievementPanel");
	Tap(101, "/ViewMetod");
	EXPECT_FALSE(IsOpen("TaskMethodPanel"));
	EXPECT_EQ(adverts.TaskID, 101);
	EXPECT_EQ(adverts.Type, AdvertisementType::任务攻略);
	Do("tap TaskAdPanel/Ret");
	// Enters 101 as already watched, so that the next tap opens the tips directly.
	adverts.ViewAdTaskID = {101};
	Tap(101, "/ViewMetod");
	EXPECT_EQ(Read("TaskMethodPanel/Desc"), "Go there.");
	Do("tap TaskMethodPanel/True");
	EXPECT_FALSE(IsOpen("TaskMethodPanel"));
}

// The skill costs 3 points. With 2 the tap does nothing; with 3 it is learnt and leaves 0, and
// attribute 5 rises by 20.
TEST_F(AchievementPanelTest, TalentsAreLearntForGood) {
	ChangedRows rows(CSV::achievement_role_skill_content::ms_table, R"([
		{"id": 101, "skill_study_point": 3, "change_attribute_id": [5, 0], "change_attribute_value": [20, 7]}])");
	Points() = 2;
	float before = Hero::GetHeroChangeAttrib(5);
	LoadPanel::AddPanel("AchievementPanel");
	Do("see AchievementPanel/Info/Button/RedPoint");
	Do("tap AchievementPanel/Info/Button");
	const std::string learn = "tap [TalentSkillPanel/SkillList/Viewport/Content/101/Button]";
	Do(learn);
	EXPECT_THAT(PlayerData::Me->TalentSkillList, IsEmpty()) << "too few points";
	Points() = 3;
	Do(learn);
	// A second tap on a learnt skill must neither enter it twice nor take points.
	Do(learn);
	EXPECT_THAT(PlayerData::Me->TalentSkillList, ElementsAre(101));
	EXPECT_EQ(Points(), 0);
	EXPECT_EQ(Hero::GetHeroChangeAttrib(5), before + 20);
	EXPECT_EQ(Read("TalentSkillPanel/Info/Num"), Word(204) + "0");
	Do("tap TalentSkillPanel/Ret");
	// Enough for another skill at 3 points, and still no mark may come back after the visit.
	Points() = 9;
	Do("gone AchievementPanel/Info/Button/RedPoint"); // they have been looked at today
}

// Each step names the button that the guide waits for and the GuideID expected after the tap.
// Leaving the talent screen keeps 46; closing the achievements moves on to 47.
TEST_F(AchievementPanelTest, TheTutorialLeadsThroughIt) {
	Set({{101, 2}});
	Progress().GuideID = 43;
	LoadPanel::AddPanel("AchievementPanel");
	LoadPanel::AddPanel("GuidePanel");
	struct {
		const char *button;
		int next;
	} steps[] = {{"AchievementPanel/TaskList/Viewport/Content/101", 44},
	             {"ShowHintInfoPanel/Button", 45},
	             {"AchievementPanel/Info/Button", 46},
	             {"TalentSkillPanel/Ret", 46},
	             {"AchievementPanel/Ret", 47}};
	for (auto &step : steps) {
		Game::Pass(2); // the hand is on its way
		Do("tap " + std::string(step.button));
		EXPECT_EQ(Progress().GuideID, step.next) << step.button;
	}
	// Here 101 keeps the reward of the game's own table, a single point.
	EXPECT_EQ(Points(), 1);
}

TEST_F(AchievementPanelTest, LooksRight) {
	struct {
		const char *name;
		int width, height, language;
	} screens[] = {{"4x3", 1024, 768, 0}, {"16x9-en", 1366, 768, 2}, {"21x9", 1680, 720, 0}};
	Set({{101, 2}, {102, 3}, {103, 3}, {104, 2}});
	PlayerData::Me->TalentSkillList = {102, 106};
	Points() = 4;
	for (auto &screen : screens) {
		UseScreen(screen.width, screen.height, screen.language);
		for (const char *panel : {"AchievementPanel", "TalentSkillPanel", "TaskMethodPanel"}) {
			LoadPanel::AddPanel(panel);
			// Me is set while the method panel is there. That panel needs an achievement to show;
			// the other two fill themselves.
			if (TaskMethodPanel::Me) TaskMethodPanel::Me->Init(101);
			Game::Pass(0.5);
			TakePicture(Format("{0}-{1}", panel, screen.name));
			EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans(panel)), IsEmpty()) << panel << " " << screen.name;
			LoadPanel::ClosePanel(panel);
			Game::Pass(0.1);
		}
	}
}

} // namespace
