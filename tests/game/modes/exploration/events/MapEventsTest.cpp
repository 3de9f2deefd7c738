/*
 * Checks the rules for what happens to the hero on an exploration map: boss growth, costs paid or
 * lost, errands, work on objects and chains of cards. The tests on MapEvents call those rules
 * directly and read the result from the rucksack in OutMapSystem and from hero->Hp, with table
 * rows put in by the test. The tests with a Woods enter the map itself and let PlayHand carry out
 * scripted lines on its screens. A line that succeeds answers std::nullopt, so that is what they
 * compare with.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/CollectionEventsPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/OutMapUnitData.h"
#include "game/modes/exploration/events/BossGrowth.h"
#include "game/modes/exploration/events/EventCosts.h"
#include "game/modes/exploration/events/FightSpoils.h"
#include "game/modes/exploration/events/MapTasks.h"
#include "game/modes/exploration/events/OutMapEventPanel.h"
#include "game/save/FileSaveData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Uncovered.h"
#include "tables/maintask_def.h"
#include "tables/survive_event_options.h"
#include "tables/survive_instance_event.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/modes/exploration/Woods.h"
#include "tests/game/units/hero/HeroWorld.h"

using namespace NewMap_2;

TEST(BossGrowth, TakesTheMapsDaysAsStages) {
	// The third number of a case is the expected answer, -1 meaning no growth. The day alone does
	// not decide: on day 3 stage 12 answers 3, while stage 13 still has to wait for day 4. The
	// last stage, 14, and a number outside the list, 99, do not grow however late it is.
	const std::vector stages{11, 12, 13, 14};
	const struct {
		int now, day, next;
	} Cases[] = {{11, 0, -1}, {11, 1, 1}, {12, 1, -1}, {12, 2, 2}, {13, 3, -1},
	             {13, 4, 3},  {12, 3, 3}, {14, 9, -1}, {99, 9, -1}};
	for (auto [now, day, next] : Cases) EXPECT_EQ(BossGrowth::Next(stages, now, day), next) << now << " " << day;
}

namespace {

constexpr int Map = 100002, Stone = 10000;

class MapEvents : public HeroWorld {
protected:
	void SetUp() override {
		HeroWorld::SetUp();
		// The map's number is kept in two places, with the hero and with the visit, and both are
		// set here without entering the map.
		hero->MoveState.MapID = Map;
		Visit().playerData.MapID = Map;
	}
	static OutMapSystem &Visit() { return *OutMapSystem::Instance; }
	static int Stones() { return Visit().outBackpack.GetPropCount(PropType::Material, Stone); }
};

TEST_F(MapEvents, WhoComesWithTooLittleLosesWhatHeHas) {
	// The row asks for 5 pieces of material 10000 and names the same 5 as the loss for somebody
	// who cannot pay.
	OnlyRows events(CSV::survive_instance_event::ms_table, R"([{"id": 1, "cost_type": [5], "cost_para1": [1],
		"cost_para2": [10000], "cost_para3": [5], "cost_type_is_all": 1, "lose_cost_type": [1],
		"lose_condition_para1": [1], "lose_condition_para2": [10000], "lose_condition_para3": [5]}])");
	const auto &event = *CSV::survive_instance_event::Get(1);
	// With 7 stones the cost is met and 7 - 5 = 2 remain. With 3 or none it is not met: what is
	// there goes, and health falls by 30 whether 2 stones are missing or 5.
	const struct {
		int stones;
		bool isMet;
		int lostHealth;
	} Cases[] = {{7, true, 0}, {3, false, 30}, {0, false, 30}};
	for (auto [stones, isMet, lostHealth] : Cases) {
		// Without a new rucksack the 2 stones left by the first case would join the 3 of the
		// second, and the cost of 5 would be met.
		Visit().outBackpack = {};
		Visit().outBackpack.DropProp_OutMap(PropType::Material, Stone, stones);
		hero->Hp = 200;
		EXPECT_EQ(EventCosts::AreMet(event), isMet) << stones;
		isMet ? EventCosts::Take(event) : EventCosts::Lose(event);
		EXPECT_EQ(Stones(), isMet ? stones - 5 : 0);
		EXPECT_EQ(hero->Hp, 200 - lostHealth);
	}
}

TEST_F(MapEvents, NobodyDiesOfRunningAway) {
	Visit().outBackpack = {};
	hero->Hp = 60;
	// Twenty flights are enough to use up the 60 health, so the loss has to stop at 1 and stay
	// there.
	for (int escape = 0; escape < 20; escape++) FightSpoils::Flee();
	EXPECT_EQ(hero->Hp, 1);
}

TEST_F(MapEvents, WhatHeHasLostStandsInOneLine) {
	const struct {
		int language;
		const char *line;
	} Cases[] = {{0, "30生命 4木头"}, {2, "30 生命, 4 木头"}};
	// The same two losses are worded by the language of the moment: language 0 puts no space
	// between number and name, language 2 puts one and parts the entries with a comma.
	for (auto [language, line] : Cases) {
		FileSaveData::Me->GSystem.language = language;
		EXPECT_EQ(EventCosts::Named({{30, "生命"}, {4, "木头"}}), line);
	}
	// The setting lives in the shared save data and would otherwise outlast the loop.
	FileSaveData::Me->GSystem.language = 0;
}

TEST_F(MapEvents, AnErrandIsPaidOnlyWhileTheThingsAreThere) {
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([{"id": 9, "task_type": 5, "type_para2": 1, "type_para3": 10000,
		"type_para4": 3, "type_para5": 1}])");
	auto task = MapTasks::Offered(9);
	MapTasks::Accept(task);
	EXPECT_EQ(task->TaskState, MainTaskInfo::Runs);
	Visit().outBackpack.DropProp_OutMap(PropType::Material, Stone, 4);
	MapTasks::Recheck(*task);
	// Recheck counts what lies in the rucksack and does not stop at the 3 that are asked for.
	EXPECT_EQ(task->FinishNum, 4);

	// The state is forced to Done while 4 - 2 = 2 stones are left, so HandIn must count for
	// itself. It refuses, takes nothing and sets the errand running again; with one more stone
	// there are 3, and it takes them.
	task->TaskState = MainTaskInfo::Done; // noted only where the map is seen
	Visit().outBackpack.DeleteProp(PropType::Material, Stone, 2);
	EXPECT_FALSE(MapTasks::HandIn(*task));
	EXPECT_EQ(task->TaskState, MainTaskInfo::Runs);
	EXPECT_EQ(Stones(), 2);
	Visit().outBackpack.DropProp_OutMap(PropType::Material, Stone, 1);
	EXPECT_TRUE(MapTasks::HandIn(*task));
	EXPECT_EQ(Stones(), 0);
}

TEST(MapFights, OfferNoEscapeWhenNoneCanWork) {
	constexpr int Lizard = 702670, Certain = 8; // from that day on
	Woods woods;
	// Seven and eight are the two sides of the limit: on day 7 Cancel is shown and the hint is
	// empty, on day 8 it is the other way round.
	for (int days : {Certain - 1, Certain}) {
		woods.Visit().playerData.liveDay = days;
		auto unit = std::make_shared<OutMapUnitData>(OutMapUnitData{.MaxTimes = 3, .ID = Lizard});
		LoadPanel::AddPanel("OutMapEventPanel");
		OutMapEventPanel::Me->Init(unit, Lizard, {}, {});
		NodeRef panel = Canvas::Node()->At("OutMapEventPanel");
		EXPECT_EQ(panel->At("Cancel")->Shown(), days < Certain);
		EXPECT_EQ(panel->Find<Text>("Hint")->text.empty(), days < Certain) << "it says why";
		LoadPanel::ClosePanel("OutMapEventPanel");
	}
}

TEST(MapWork, GoesOnWhenItIsTappedAgain) {
	Woods woods;
	// The line keeps tapping the same object until the panel with the result is up. If a further
	// tap cancelled the work or began it afresh, the panel would not open and the line would
	// answer with an error.
	EXPECT_EQ(
	    PlayHand().Do("until OutMapEventSettlePanel 20 tapping NewSceneMapPanel/Map/Objects/702104_3_3_Event/Image"),
	    std::nullopt);
}

TEST(MapWork, EndsWhenHeTurnsToSomethingElse) {
	constexpr int Axe = 5011;
	Woods woods;
	woods.Visit().outBackpack.DropProp_OutMap(PropType::Equipment, Axe, 1);
	PlayHand hand;
	const std::string things = "NewSceneMapPanel/Map/Objects/", tree = things + "702101_5_3_Event";
	// He starts on the tree, waits until its slider shows that the work runs, and then taps
	// another object, which must hide the slider. The bare literals are wrapped in std::string
	// because a braced list in a range-for needs one type throughout.
	for (const std::string &step :
	     {"tap " + tree + "/Image", std::string("until OutMapEventPanel"), std::string("tap OutMapEventPanel/True"),
	      "until " + tree + "/Slider", "tap " + things + "702104_3_3_Event/Image", std::string("wait 0.1")})
		EXPECT_EQ(hand.Do(step), std::nullopt) << step;
	EXPECT_FALSE(Canvas::Node()->At(tree + "/Slider")->Shown());
}

TEST(MapTasks, AreUnderWayAgainBesideTheMapWhenTheirThingsAreUsedUp) {
	constexpr int ShoppingList = 715011, Herbs = 10013;
	Woods woods;
	auto task = MapTasks::Offered(ShoppingList);
	MapTasks::Accept(task);
	for (auto [herbs, state] : {std::pair{3, MainTaskInfo::Done}, {2, MainTaskInfo::Runs}}) {
		// Emptied first, so that the second round has exactly 2 herbs and not 3 + 2.
		woods.Visit().outBackpack.propList.clear();
		woods.Visit().outBackpack.DropProp_OutMap(PropType::Material, Herbs, herbs);
		// Nobody calls MapTasks::Recheck here. The errand has to follow the rucksack in both
		// directions through this notice and a moment of game time, and the screen has to show
		// "3/3" and then "2/3".
		Uncovered::Tell();
		woods.game.Pass(0.1);
		EXPECT_EQ(task->TaskState, state) << herbs;
		EXPECT_EQ(PlayHand().Do(Format("see \"{0}/3\"", herbs)), std::nullopt);
	}
}

/// A card that was paid for earlier may come at any time.
TEST(EventChain, GivesNothingTwiceWhenTheCardComesLate) {
	Woods woods;
	ChangedRows events(CSV::survive_instance_event::ms_table,
	                   R"([{"id": 901, "options_start_id": 901, "options_end_id": 901}])");
	ChangedRows options(CSV::survive_event_options::ms_table, R"([{"id": 901, "options_type_id": 901,
		"options_condition_type": [0], "options_condition_para1": [0], "options_condition_para2": [0],
		"options_condition_para3": [0], "options_condition_type_is_all": 1, "options_results_type": [2],
		"options_results_para1": [96901], "options_results_para2": [0]}])");
	int ends = 0;
	auto chain = Open<CollectionEventsPanel>();
	chain->Init(std::make_shared<OutMapUnitData>(OutMapUnitData{.MaxTimes = 1, .ID = 901}), [&] { ends++; });
	woods.game.Pass(0.5);
	constexpr const char *Option = "CollectionEventsPanel/BtnList/BtnList/BtnItem/Button";
	EXPECT_EQ(PlayHand().Do(std::string("tap ") + Option), std::nullopt);
	EXPECT_EQ(ends, 1);
	LoadPanel::ClosePanel("ShowRewardPanel");
	// The chain has already ended and called back once. Asking for the card again must not bring
	// the option button back, since a second tap on it would pay the reward again.
	chain->Reset();
	woods.game.Pass(0.5);
	EXPECT_EQ(PlayHand().Do(std::string("gone ") + Option), std::nullopt);
}

TEST(EventChain, WhoeverFallsFindsTheParcelWhereItWas) {
	constexpr int Hedgehog = 715010;
	Woods woods;
	int ends = 0;
	auto hedgehog = std::make_shared<OutMapUnitData>(OutMapUnitData{.MaxTimes = 1, .ID = Hedgehog});
	Open<CollectionEventsPanel>()->Init(hedgehog, [&] { ends++; });
	// One point of health makes sure that he falls in the fight that follows the theft.
	woods.Info().Hp = 1;
	PlayHand hand;
	for (const char *line : {"wait 0.5", "tap \"拿了就走\"", "until HintPlotPanel 5", "listen",
	                         "tap OutMapSquarePanel/FightBtn", "until OutMapDeadPanel 200 tapping \"返回\""})
		EXPECT_EQ(hand.Do(line), std::nullopt) << line;
	// The callback reports the end of the event. It must stay silent after a lost fight, so that
	// the parcel does not count as taken.
	EXPECT_EQ(ends, 0);
}

} // namespace
