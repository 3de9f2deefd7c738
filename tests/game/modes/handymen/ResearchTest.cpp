/*
 * Plays through research in the science city: a project gets scientists, a task is paid for and
 * started, game time passes, and the result is collected. The order matters, since a start needs
 * both staff and goods, and finished work counts once it has been collected. The tests share the
 * state behind city(), whose ProjectsList they read and also overwrite to reach a late level
 * quickly. Most call the module directly and compare the text it returns, which is empty on
 * success. Others work the panels by written commands or restart the game in the middle of the
 * work.
 */
#include "game/items/Backpack.h"
#include "game/modes/handymen/research/ResearchingPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/science_city_project.h"
#include "tables/science_city_task.h"
#include "tests/game/modes/handymen/City.h"

namespace {

using City = ScienceCityModule;
// The values are positions in ProjectsList, not project IDs: Physics is 0, while its ID is 704001
// at the first level and changes as it advances. Special comes last so that a loop can stop before
// it.
enum Project { Physics, Biology, Mathematics, Geography, Chemistry, Astronomy, Engineering, Special };

class ResearchTest : public CityTest {
protected:
	// Gives a reference, so tests can set ID, Lv or FinishTopicsDic in place. They call it again
	// for each use instead of keeping the reference across a restart.
	static ProjectsSystem &project(int index) { return *city().ProjectsList[index]; }
	// Adds the full price to what is already owned and spends nothing; the goods are taken when
	// the task starts.
	static void PayFor(const Costs &costs) {
		for (const Cost &cost : costs) Give(cost.type, cost.id, cost.count);
	}
	/// Waits until what is going on is done.
	static void LetItFinish() { Later(City::GetResearchTimeRemaining() + 1); }
	/// As often as the present level says, whatever that takes.
	void ResearchAll(int index, int task) {
		// Runs the task until its level equals that of the project, so a task at 1 in a project at
		// level 3 is done twice more. The price is asked for in each pass because the level has
		// changed since the last one.
		while (City::GetTaskLv(project(index), task) < City::GetProjectLv(project(index).ID)) {
			PayFor(City::CostOf(project(index), task));
			// A failed assertion leaves this helper, which also ends the loop. With a mere
			// expectation a refused start would repeat forever, as the task's level would not
			// rise.
			ASSERT_EQ(City::StartTask(project(index), task), "");
			LetItFinish();
			City::Collect();
		}
	}
	void Advance(int index) {
		// Empties the terms for the project's present ID, so that advancing asks for nothing but
		// time. The next level has another ID with its own terms, which is why the change is made
		// again on each call.
		Change(
		    CSV::science_city_project::ms_table,
		    Format(
		        R"([{"id": {0}, "advance_type": [], "advance_para1": [], "advance_para2": [], "advance_para3": []}])",
		        project(index).ID));
		ASSERT_EQ(City::StartAdvance(project(index)), "");
		LetItFinish();
		City::Collect();
		LoadPanel::ClearPanel();
	}
	/// The number behind the "+" of a line.
	static float PromisedIn(const std::string &line) { return ToFloat(Split(Split(line, "\n")[0], "+")[1], -1); }
};

} // namespace

TEST_F(ResearchTest, WhatTheScreenPromisesIsWhatTheHeroGains) {
	for (int index : {Physics, Biology, Chemistry, Engineering}) {
		// Three are placed at the start, so that the crew need not change while the project rises
		// through its levels.
		Staff(index, {Engineer, TicketMachine, 704502});
		for (int level = 1; level <= 3; level++) {
			for (int task : CSV::science_city_project::Get(project(index).ID)->include_task()) {
				int attribute = CSV::science_city_task::Get(task)->effect_id()[0];
				// Taken before the research of this level, so the difference below is what this
				// level alone adds.
				float promised = 0, before = Hero::GetHeroAttrib(attribute, false);
				float ofLevel = PromisedIn(City::GetTaskAllGrowthDesc(task, project(index).ID));
				// At project level 3 the task is done three times, and the lines for n = 1, 2 and
				// 3 must add up to the total for the level. This works because a task starts again
				// from 0 when its project advances.
				for (int n = 1; n <= level; n++)
					promised += PromisedIn(City::GetTaskGrowthDesc(task, project(index).ID, n));
				// Two sums of 0 would agree with each other and prove nothing.
				EXPECT_GT(promised, 0);
				EXPECT_EQ(promised, ofLevel);
				ResearchAll(index, task);
				EXPECT_NEAR(Hero::GetHeroAttrib(attribute, false) - before, promised, 0.01) << task << " at " << level;
			}
			float before = City::GetResearchGrowth(City::OfHero, 1);
			Advance(index);
			EXPECT_EQ(City::GetResearchGrowth(City::OfHero, 1), before) << "a new level keeps what was earned";
		}
	}
}

TEST_F(ResearchTest, ResearchBeginsOnlyWithAllThatItTakes) {
	int task = 704501;
	Costs costs = City::CostOf(project(Physics), task);
	ASSERT_EQ(costs.size(), 1u);
	// One less than the price is the smallest shortage that has to be refused.
	BackpackModule::ResetPropNum(costs[0].type, costs[0].id, costs[0].count - 1);
	Staff(Physics, {Engineer});
	EXPECT_EQ(City::StartTask(project(Physics), task), Word(2000));
	BackpackModule::ResetPropNum(costs[0].type, costs[0].id, costs[0].count);
	EXPECT_THAT(City::StartTask(project(Biology), 704511), testing::HasSubstr("1")); // nobody works there
	EXPECT_EQ(city().State, TechnologySystem::Nothing);
	EXPECT_EQ(City::StartTask(project(Physics), task), "");
	// Exactly the price was owned, so 0 shows that the start took it once and that the refusals
	// before it took nothing.
	EXPECT_EQ(Owned(costs[0].type, costs[0].id), 0);
	// The second task is paid for, so that its refusal can come only from the work already going
	// on.
	PayFor(City::CostOf(project(Physics), 704502));
	EXPECT_NE(City::StartTask(project(Physics), 704502), "") << "one thing at a time";
	LetItFinish();
	City::Collect();
	// Paid again for the same reason: the refusal must be due to the task's level and not to a
	// lack of goods.
	PayFor(costs);
	EXPECT_NE(City::StartTask(project(Physics), task), "") << "once at the first level";
	EXPECT_EQ(City::StartAdvance(project(Biology)), Word(2005));
}

TEST_F(ResearchTest, WorkIsDoneOnceWheneverTheGameIsKilled) {
	Staff(Physics, {Engineer});
	PayFor(City::CostOf(project(Physics), 704501));
	ASSERT_EQ(City::StartTask(project(Physics), 704501), "");
	// Read after the start, when the price has been paid. The timber must then stay the same over
	// the restart, neither charged again nor handed back.
	int points = Owned(PropType::Points, 201), timber = Owned(PropType::Material, 10002);
	Do("later 30m");
	game.Restart();
	Do("resume");
	EXPECT_EQ(Owned(PropType::Material, 10002), timber);
	EXPECT_LE(City::GetResearchTimeRemaining(), 0);
	Do("open ResearchingPanel");
	Do("tap ResearchingPanel/True");
	Do("later 1s");
	game.Restart();
	Do("resume");
	// The reward of 20 is there once, although the game was killed both before and after
	// collecting: 0 more would mean it was lost, 40 more that it was given twice.
	EXPECT_EQ(Owned(PropType::Points, 201), points + 20);
	EXPECT_EQ(City::GetTaskLv(project(Physics), 704501), 1);
	EXPECT_EQ(city().State, TechnologySystem::Nothing);
}

TEST_F(ResearchTest, WhatIsDoneStaysDoneWhenTheInstrumentsAreTakenAway) {
	enum { Instrument = 507, SlideRule = 20302 };
	int task = CSV::science_city_project::Get(project(Physics).ID)->include_task()[0];
	Staff(Physics, {Engineer});
	Give(Instrument, SlideRule, 1);
	Handyman &engineer = *HandyManModule::GetHandymanByID(Engineer);
	ASSERT_TRUE(HandyManModule::PutOn(engineer, 0, SlideRule));
	PayFor(City::CostOf(project(Physics), task));
	ASSERT_EQ(City::StartTask(project(Physics), task), "");
	double quick = City::GetResearchTimeRemaining();
	// The time left is worked out from what the scientist wears now, not fixed at the start.
	HandyManModule::TakeOff(engineer, 0);
	EXPECT_GT(City::GetResearchTimeRemaining(), quick + 2); // what goes on takes longer without it
	ASSERT_TRUE(HandyManModule::PutOn(engineer, 0, SlideRule));
	Later(quick + 1);
	// Without the instrument more than quick + 2 seconds were needed, so after quick + 1 more than
	// one would still be left if the time were simply worked out again. A result of 0 or less
	// shows that finished work is remembered as finished.
	HandyManModule::TakeOff(engineer, 0);
	EXPECT_LE(City::GetResearchTimeRemaining(), 0);
}

TEST_F(ResearchTest, TheLastLevelIsLeftBehindOnce) {
	Staff(Physics, {Engineer, TicketMachine, 704502});
	// The ID names the level in progress and Lv counts those left behind, so 704005 with Lv 4 is
	// the last level, not yet completed. As nothing follows it, advancing leaves the ID as it is.
	project(Physics).ID = 704005;
	project(Physics).Lv = 4;
	int manuals = Owned(PropType::Material, 10184);
	Advance(Physics);
	EXPECT_EQ(project(Physics).ID, 704005);
	EXPECT_EQ(Owned(PropType::Material, 10184), manuals + 5);
	EXPECT_TRUE(City::IsFinished(project(Physics)));
	EXPECT_THAT(city().FinishProjectList, testing::IsEmpty());
	EXPECT_FALSE(City::GetProjectIsMax());
	for (int index = Physics; index < Special; index++) {
		// Integer division cuts off the last two digits: 704001 becomes 704000 and then 704005.
		// Special is left out of the loop, and the results below show that it does not count
		// towards the maximum or the lowest level.
		project(index).ID = project(index).ID / 100 * 100 + 5;
		project(index).Lv = 5;
	}
	EXPECT_TRUE(City::GetProjectIsMax());
	EXPECT_EQ(City::GetProjectMinLv(), 5);
}

TEST_F(ResearchTest, AScientistServesSeveralProjects) {
	auto engineer = HandyManModule::GetHandymanByID(Engineer);
	Staff(Physics, {Engineer});
	Staff(Biology, {Engineer});
	// He keeps the positions of his projects in ProjectsList, in the order in which he joined
	// them.
	EXPECT_THAT(engineer->OtherUserPara2, testing::ElementsAre(int(Physics), int(Biology)));
	EXPECT_FLOAT_EQ(City::GetResearchPara(704001), 1.8f);
	// Staffing replaces the whole crew, so this also releases the engineer from Physics. His
	// OtherUserType stays 2 while one project is left and returns to 0 with the last.
	Staff(Physics, {TicketMachine});
	EXPECT_THAT(engineer->OtherUserPara2, testing::ElementsAre(int(Biology)));
	EXPECT_EQ(engineer->OtherUserType, 2);
	EXPECT_FLOAT_EQ(City::GetResearchPara(704001), 1.5f);
	Staff(Biology, {TicketMachine});
	EXPECT_EQ(engineer->OtherUserType, 0);
}

TEST_F(ResearchTest, EachTermCountsWhatItNames) {
	struct {
		int type, para1, para2, para3;
		std::function<void()> meet;
	} const cases[] = {
	    {1, 7, 1000, 0, [] { Staff(Physics, {Engineer}); }},
	    {2, 1, 10133, 3, [] { Give(PropType::Material, 10133, 3); }},
	    {4, 704201, 0, 0, [] { city().FinishProjectList.push_back(704201); }},
	    {6, 7, 0, 0, [] { PlayerData::Me->monsterCryptInfo->Lv = 7; }},
	    {8, 40, 0, 0, [] { mining().depth = 40.5; }},
	    {9, 2, 0, 0, [] { PlayerData::GetHero()->AdvancedLv = 2; }},
	    {10, 3, 0, 0, [] { PlayerData::Me->explorationSchedule->PetHouseLv = 3; }},
	    {11, 3, 0, 0,
	     [] {
		     for (int pet : {11001, 11002, 11003, 11004}) Give(PropType::Pet, pet, 1);
	     }},
	};
	// The term for depth asks for more than its number: at exactly 40 it is not met, at 40.5 it
	// is.
	mining().depth = 40;
	for (auto &[type, para1, para2, para3, meet] : cases) {
		SCOPED_TRACE(type);
		EXPECT_FALSE(City::GetAdvanceIsFinish(704001, type, para1, para2, para3));
		EXPECT_NE(City::GetAdvanceDesc(704001, type, para1, para2, para3), "");
		// The cases share one game and nothing is undone between them, so each term is checked
		// right before and right after its own condition is met.
		meet();
		EXPECT_TRUE(City::GetAdvanceIsFinish(704001, type, para1, para2, para3));
	}
	// Types 0 and 13 stay unmet even now that the conditions of all the cases hold.
	EXPECT_FALSE(City::GetAdvanceIsFinish(704001, 0, 0, 0, 0));
	EXPECT_FALSE(City::GetAdvanceIsFinish(704001, 13, 0, 0, 0));
}

TEST_F(ResearchTest, TheMarkTellsWhenResearchWaits) {
	EXPECT_TRUE(City::IsNeedShowRedPoint()); // he has what the first task takes
	Staff(Physics, {Engineer});
	PayFor(City::CostOf(project(Physics), 704501));
	ASSERT_EQ(City::StartTask(project(Physics), 704501), "");
	EXPECT_FALSE(City::IsNeedShowRedPoint());
	city().IsIntoResearch = true; // where he has just looked, only news is marked
	LoadPanel::AddPanel("ScienceCityPanel");
	Do("gone ScienceCityPanel/Research/RedPoint");
	LetItFinish();
	EXPECT_TRUE(City::IsNeedShowRedPoint());
	// The mark on the open panel is brought up to date as the game runs, so a moment has to pass
	// before it can be seen.
	Do("wait 0.1");
	Do("see ScienceCityPanel/Research/RedPoint");
	City::Collect();
	project(Physics).ID = 704003; // three scientists: the first project that lacks them ends the search
	PayFor(City::CostOf(project(Physics), 704501));
	EXPECT_FALSE(City::IsNeedShowRedPoint());

	// With an empty backpack no task can be paid for, which leaves the advance as the one thing
	// that could raise the mark.
	PlayerData::GetbackpackInfo()->PropList.clear();
	project(Physics).ID = 704001;
	project(Physics).FinishTopicsDic.Clear();
	ASSERT_TRUE(City::GetAdvanceIsFinish(704001));
	EXPECT_FALSE(City::IsNeedShowRedPoint()) << "its tasks come first, and he has nothing for them";
	// Both tasks of the first level are entered as done once, under their IDs as text. Now the
	// advance is next, and its terms are already met.
	project(Physics).FinishTopicsDic["704501"] = project(Physics).FinishTopicsDic["704502"] = 1;
	EXPECT_TRUE(City::IsNeedShowRedPoint());
	Change(CSV::science_city_project::ms_table, R"([{"id": 704001, "next_id": -1}])");
	project(Physics).Lv = 1;
	EXPECT_FALSE(City::IsNeedShowRedPoint()) << "nothing follows";
}

TEST_F(ResearchTest, AClockThatWasSetBackDelaysNothingForDays) {
	Staff(Physics, {Engineer});
	PayFor(City::CostOf(project(Physics), 704501));
	ASSERT_EQ(City::StartTask(project(Physics), 704501), "");
	// A start nine days ahead is what a clock set back leaves behind. Taken at face value, it
	// would add 777600 seconds to the wait.
	city().ResearchST += 9 * 86400;
	EXPECT_LE(City::GetResearchTimeRemaining(), 120);
}

TEST_F(ResearchTest, TheScreenShowsWhatCanBeDoneNext) {
	// The screen opens on a task that can be paid for. Without timber it passes over the first one
	// and shows the second, so "Before" leads back to the first.
	BackpackModule::ResetPropNum(PropType::Material, 10002, 0); // for levers, the first of two
	Do("open ScienceResearchPanel");
	EXPECT_THAT(Read("ScienceResearchPanel/Work/Name"), testing::HasSubstr("摔倒的角度"));
	Do("tap ScienceResearchPanel/Work/Before");
	EXPECT_THAT(Read("ScienceResearchPanel/Work/Name"), testing::HasSubstr("杠杆"));
	Do("tap ScienceResearchPanel/Work/Researchers/0");
	Do("tap HandymanListPanel/Buttons/Place");
	EXPECT_THAT(Read("ScienceResearchPanel/Work/Name"), testing::HasSubstr("杠杆")) << "he works on what was chosen";
	Do("tap ScienceResearchPanel/Work/Researchers/1");
	EXPECT_EQ(Read("HandymanListPanel/NullLeft"), Word(13120)) << "there is nobody else, which is not nobody at all";
	Do("tap HandymanListPanel/Ret");
	Do("tap ScienceResearchPanel/True");
	EXPECT_EQ(Toast(), Word(2000));
	// With both tasks done the screen goes straight to the advance. The finished task can still be
	// looked at with "Before", but it has no button to start it.
	project(Biology).FinishTopicsDic["704511"] = project(Biology).FinishTopicsDic["704512"] = 1;
	Do("tap ScienceResearchPanel/Projects/1");
	EXPECT_THAT(Read("ScienceResearchPanel/Work/Name"), testing::HasSubstr("进阶"));
	Do("tap ScienceResearchPanel/Work/Before");
	EXPECT_THAT(Read("ScienceResearchPanel/Work/Name"), testing::HasSubstr("细嚼慢咽\n1/1"));
	EXPECT_EQ(Read("ScienceResearchPanel/True/Text"), "not there");
	Do("tap ScienceResearchPanel/Work/Next");
	EXPECT_THAT(Read("ScienceResearchPanel/Work/Name"), testing::HasSubstr("进阶"));
}
