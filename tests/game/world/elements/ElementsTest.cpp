/*
 * Opens the panels of map elements, taps them as a player would, and compares what he owns, the
 * element's saved state and the panels left open. Many tests build a trial element with Element(),
 * which writes its table row and clears its state, so that cost, reward and type can be chosen
 * freely; others use elements from the game's own tables. What the player owns has to be set after
 * Element(), which empties his timber.
 */
#include "game/items/DropModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/elements/MapWidgetDescPanel.h"
#include "game/world/elements/MapWidgetJumpPanel.h"
#include "game/world/elements/MapWidgetPanel_1.h"
#include "game/world/elements/MapWidgetPanel_2.h"
#include "game/world/elements/MapWidgetPanel_6.h"
#include "game/world/elements/MapWidgetPanel_7.h"
#include "game/world/elements/MaterialConsumptionPanel.h"
#include "game/world/elements/Passage.h"
#include "game/world/elements/notices/DebrisInfoPanel.h"
#include "game/world/elements/notices/PicViewPanel.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "tables/drop_def.h"
#include "tests/game/ui/UnseenScreen.h"
#include "tests/game/world/riddles/RiddleWorld.h"

using testing::HasSubstr;

namespace {

class Elements : public RiddleWorld {
protected:
	static constexpr int Trial = 119999;
	// Optional, so that Element() can be called repeatedly in one test: emplace destroys the
	// earlier change before it makes the next.
	std::optional<ChangedRows> drops, rows;

	/// An element of another scene that gives three pieces of timber, with some columns more.
	MapWidgetNature &Element(const std::string &columns) {
		// Least and greatest number are both 3, so chance has no part in the reward.
		drops.emplace(CSV::drop_def::ms_table, R"([{"id": 1, "item_type": [1], "item_id": [10002], "min_item_num": [3],
			"max_item_num": [3], "min_rand_pos": [0], "max_rand_pos": [10000]}])");
		// The given columns close the JSON object, so they must not end in a comma.
		rows.emplace(CSV::part_respond_event_def::ms_table,
		             R"([{"id": 119999, "name": "Box", "instance_id": 1002, "resource_id": 110,
			"button_begin": "Open", "button_end": "Leave", "desc_end": "Empty", "no_auxiliary_desc": "Look around", )" +
		                 columns + "}]");
		// A test may build the element several times; without this the next one would start out
		// already used.
		State(Trial) = {};
		State(Trial).ID = Trial;
		Have(Material, Timber, 0);
		return State(Trial);
	}
	// Ends in a comma and therefore has to stand before further columns.
	static constexpr const char *TwoRopes =
	    R"("open_auxiliary_type": 1, "open_auxiliary_id": 10017, "open_auxiliary_num": 2, )";
};

TEST_F(Elements, ARewardTakesItsCostOnlyWhenItPays) {
	// The type chooses the panel, and for types 1 and 7 type_para1 names the drop. With
	// open_expend 1 a type 1 element asks for the ropes but leaves them: 2 stay 2. Type 7 takes
	// them regardless. With one rope nothing is taken or given, and the panel stays for another
	// try. The riddle, type 14, costs nothing and closes unused.
	const struct {
		const char *what;
		int type, para, onlyShown, ropes, ropesLeft, timber;
		bool isUsed, staysOpen;
	} cases[] = {
	    {"paid", 1, 1, 0, 3, 1, 3, true, true},
	    {"too few", 1, 1, 0, 1, 1, 0, false, true},
	    {"only shown", 1, 1, 1, 2, 2, 3, true, true},
	    {"a chest always takes", 7, 1, 1, 2, 0, 3, true, false},
	    {"a riddle without rows", 14, 99, 0, 2, 2, 0, false, false},
	};
	for (auto &c : cases) {
		SCOPED_TRACE(c.what);
		auto &state = Element(
		    TwoRopes + Format(R"("type": {0}, "type_para1": {1}, "open_expend": {2})", c.type, c.para, c.onlyShown));
		Have(Material, Rope, c.ropes);
		std::string panel = c.type == 1 ? "MapWidgetPanel_1" : "MapWidgetPanel_7";
		c.type == 1 ? Open<MapWidgetPanel_1>()->Init(state) : Open<MapWidgetPanel_7>()->Init(state);
		EXPECT_THAT(Read(panel + "/Cost/Text"), HasSubstr(Format("{0}/2", c.ropes)));
		// The number is red only while the ropes do not suffice.
		EXPECT_EQ(Read(panel + "/Cost/Text").starts_with("<color=#ab0e0e>"), c.ropes < 2);
		Do("tap " + panel + "/Button");
		EXPECT_EQ(Owned(Material, Rope), c.ropesLeft);
		EXPECT_EQ(Owned(Material, Timber), c.timber);
		EXPECT_EQ(state.IsUse(), c.isUsed);
		EXPECT_EQ(state.finishTimes, c.isUsed);
		EXPECT_EQ(IsOpen(panel.c_str()), c.staysOpen);
		// Some cases leave their panel open; it must be gone before the next case opens its own.
		LoadPanel::ClearPanel();
	}
}

TEST_F(Elements, WorkThatIsLeftOrKilledOrCanNoLongerBePaidCostsNothing) {
	Element(TwoRopes + std::string(R"("type": 1, "type_para1": 1, "open_time": 3)"));
	auto begin = [&] {
		// The state is looked up anew at each start, since SaveAndKill comes between them.
		Open<MapWidgetPanel_1>()->Init(State(Trial));
		Do("tap MapWidgetPanel_1/Button");
		game.Pass(1);
	};
	Have(Material, Rope, 2);
	begin();
	EXPECT_NEAR(At("MapWidgetPanel_1/Slider/Image")->Get<Image>()->fill.amount, 0.5, 0.05);
	// A second tap while the work runs breaks it off. The cost is taken when the work ends, not
	// when it begins, so neither this nor the kill below loses a rope.
	Do("tap MapWidgetPanel_1/Button");
	begin();
	SaveAndKill();
	EXPECT_EQ(Owned(Material, Rope), 2);

	begin();
	// One rope disappears during the work. The price is looked at again at the end: it can't be
	// paid, so the last rope stays and the element remains unused.
	Have(Material, Rope, 1);
	game.Pass(2);
	EXPECT_EQ(Owned(Material, Rope), 1);
	EXPECT_FALSE(State(Trial).IsUse());

	Have(Material, Rope, 2);
	begin();
	game.Pass(2);
	Do("see MapWidgetPanel_1/End/Rewards/*/*/*/1_10002_3/Num 3");
	// Killing the game after the reward shows that cost, timber and the used mark were saved
	// together.
	SaveAndKill();
	EXPECT_EQ(Owned(Material, Rope), 0);
	EXPECT_EQ(Owned(Material, Timber), 3);
	EXPECT_TRUE(State(Trial).IsUse());
}

TEST_F(Elements, OnAnExplorationItsBagPaysAndReceives) {
	auto &state = Element(TwoRopes + std::string(R"("type": 1, "type_para1": 1)"));
	OutMapSystem &exploration = *OutMapSystem::Instance;
	exploration.outBackpack.propList = {std::make_shared<PropInfo>(PropInfo{.ID = Rope, .Type = Material, .Num = 3})};
	// Standing on this map makes the panel pay from the exploration's bag: 3 ropes less 2 leave 1,
	// and the timber goes into the same bag instead of the player's own store.
	PlayerData::GetHero()->MoveState.MapID = 100001;
	Open<MapWidgetPanel_1>()->Init(state);
	At("MapWidgetPanel_1/Button")->Get<Button>()->click();
	EXPECT_EQ(exploration.outBackpack.GetPropCount(Material, Rope), 1);
	EXPECT_EQ(exploration.outBackpack.GetPropCount(Material, Timber), 3);
	EXPECT_EQ(Owned(Material, Timber), 0);
	EXPECT_THAT(exploration.PassEventID, testing::ElementsAre(Trial));
}

TEST_F(Elements, ABlessingNamesWhatItAddsAndSkipsWhatIsNoAttribute) {
	// type_para4 holds attributes and type_para5 their gains, paired by position: 1 gets 10 and 3
	// gets 5. 999 is skipped together with its 7, so the result has two lines and the pairs after
	// it don't shift.
	auto &state = Element(R"("type": 2, "type_para4": [1, 999, 3], "type_para5": [10, 7, 5])");
	int health = Hero::GetHeroAttrib(1, true), food = Hero::GetHeroAttrib(3, true);
	Open<MapWidgetPanel_1>()->Init(state);
	Do("tap MapWidgetPanel_1/Button");
	EXPECT_EQ(Hero::GetHeroAttrib(1, true), health + 10);
	EXPECT_EQ(Hero::GetHeroAttrib(3, true), food + 5);
	EXPECT_EQ(Split(Read("MapWidgetPanel_1/End/Result"), "\n").size(), 2u);
}

TEST_F(Elements, WithoutItsDropItIsStillDoneAndWithoutAnActionItOnlyCloses) {
	// Drop 77 is not the one that Element() defines. With no reward to show, the panel closes at
	// once, unlike after a paid reward.
	auto *state = &Element(R"("type": 1, "type_para1": 77)");
	Open<MapWidgetPanel_1>()->Init(*state);
	Do("tap MapWidgetPanel_1/Button");
	EXPECT_TRUE(state->IsUse());
	EXPECT_FALSE(IsOpen("MapWidgetPanel_1"));

	// An auxiliary id of -1 means there is nothing to do here: the button bears the text of
	// button_end, and a tap leaves the element unused in spite of its valid drop.
	state = &Element(R"("type": 1, "type_para1": 1, "open_auxiliary_id": -1)");
	Open<MapWidgetPanel_1>()->Init(*state);
	Do("is MapWidgetPanel_1/Button/Text Leave");
	Do("tap MapWidgetPanel_1/Button");
	EXPECT_FALSE(state->IsUse());
	EXPECT_FALSE(IsOpen("MapWidgetPanel_1"));
}

TEST_F(Elements, AnIntroductionIsToldUntilItHasBeenHeardOnce) {
	auto &state = Element(R"("type": 1, "type_para1": 1, "type_para2": 2102)");
	for (bool isTold : {true, false}) {
		// Opening alone counts as hearing: the panel is left by Ret, without using the element,
		// and yet the second visit is silent.
		Open<MapWidgetPanel_1>()->Init(state);
		EXPECT_EQ(!Listen().empty(), isTold);
		Do("tap MapWidgetPanel_1/Ret");
	}
}

TEST_F(Elements, TheMongooseHidesWhatItWantsAndAnswersWithStories) {
	constexpr int Mongoose = 100052, Egg = 16;
	for (int eggs : {0, 1}) {
		Have(Food, Egg, eggs);
		Open<MapWidgetPanel_1>()->Init(State(Mongoose));
		// The price is hidden, so only the story tells the player what is wanted. Without an egg
		// the tap closes the panel, with one it stays open; a story comes either way.
		Do("gone MapWidgetPanel_1/Cost");
		Do("tap MapWidgetPanel_1/Button");
		EXPECT_EQ(IsOpen("MapWidgetPanel_1"), eggs > 0);
		EXPECT_NE(Listen(), "");
		game.Pass(2);
		EXPECT_EQ(State(Mongoose).IsUse(), eggs > 0);
	}
}

TEST_F(Elements, TheFoxTellsItsStoryOnce) {
	for (bool isTold : {true, false}) {
		MapElementModule::UseReward(*CSV::part_respond_event_def::Get(100206), State(100206));
		EXPECT_EQ(IsOpen("HintPlotPanel"), isTold);
		LoadPanel::ClosePanel("SolvingPuzzlesInfoPanel");
		// Hears the story to its end, so that it can't be mistaken for a second telling in the
		// next round.
		Listen();
	}
}

TEST_F(Elements, ThePeriscopeIsDoneWhenOpenedAndItsClosingGoesOnWithTheCitysStory) {
	constexpr int Periscope = 400012;
	TechnologySystem &city = *GameInfoData::Me->technologySystem;
	State(Periscope);
	for (int stage : {0, 2}) {
		city.IsLookOpenHlot = city.IsShowPlotStory = stage > 0;
		Open<MapWidgetPanel_6>()->Init(State(Periscope));
		// Opening is enough to finish it; no button has been tapped yet.
		EXPECT_TRUE(State(Periscope).IsUse());
		Do("tap MapWidgetPanel_6/Ret");
		EXPECT_EQ(IsOpen("HintPlotPanel"), stage == 0);
		LoadPanel::ClosePanel("HintPlotPanel");
	}
	// Only the second closing, with the city's flags set, notes an ended event; the first opens
	// the plot panel instead.
	EXPECT_THAT(PlayerData::Me->eventHappenTimes->PuzzelEventEnd, testing::ElementsAre(2));
}

TEST_F(Elements, ABottleOfAirLastsAnHour) {
	constexpr int Dive = 100050, Bottle = 10290;
	const auto &row = *CSV::part_respond_event_def::Get(Dive);
	// Without a bottle the way is shut and the hero stays where he is.
	EXPECT_FALSE(Passage::Go(row));
	EXPECT_EQ(PlayerData::GetHero()->MoveState.MapID, 1001);
	Have(Material, Bottle, 2);
	int journeys = 0;
	Open<MapWidgetPanel_2>()->Init(State(Dive), [&] { journeys++; });
	Do("tap MapWidgetPanel_2/Button");
	EXPECT_EQ(journeys, 1);
	EXPECT_EQ(PlayerData::GetHero()->MoveState.MapID, 20000);

	Do("later 59m");
	constexpr double WrongBy = 5 * 86400;
	// Asks for the remaining time while the clock is five days ahead and then five days behind.
	// Such a passing error must neither end the hour nor lengthen it, so the next passage is still
	// free and one bottle is left.
	for (double wrong : {WrongBy, -WrongBy}) {
		TimeSystem::Me().RealTime += wrong;
		Passage::FreeSeconds(row);
		TimeSystem::Me().RealTime -= wrong;
	}
	EXPECT_TRUE(Passage::Go(row));
	EXPECT_EQ(Owned(Material, Bottle), 1);
	// 59 min and 55 s have passed: the panel shows 0 full minutes left. Six seconds later the hour
	// is over, the price is shown again, and the next passage takes the last bottle.
	Do("later 55s");
	Open<MapWidgetPanel_2>()->Init(State(Dive));
	EXPECT_THAT(Read("MapWidgetPanel_2/Cost/Text"), HasSubstr("剩余0分"));
	game.Pass(6);
	EXPECT_THAT(Read("MapWidgetPanel_2/Cost/Text"), HasSubstr("1/1"));
	EXPECT_TRUE(Passage::Go(row));
	EXPECT_EQ(Owned(Material, Bottle), 0);
}

TEST_F(Elements, TheFirstTalkOfADayIsAnotherThanTheRestAndTheCaveIsFoundByLookingAtIt) {
	Open<MapWidgetPanel_2>()->Init(State(100007));
	std::vector<std::string> talks;
	for (bool isNewDay : {false, false, true}) {
		// Clearing the day's list of plots is what makes the next talk the first one again.
		if (isNewDay) GameInfoData::Me->todayActivityRecord->PlotIDs.clear();
		Do("tap MapWidgetPanel_2/Talk");
		talks.push_back(Listen());
	}
	EXPECT_NE(talks[0], talks[1]);
	EXPECT_EQ(talks[0], talks[2]);

	Open<MapWidgetPanel_2>()->Init(State(100121));
	Do("gone MapWidgetPanel_2/Talk");
	EXPECT_TRUE(ChapterIIOptimizationData::Instance->IsFinishProcedure(ProcedureType::FindCave));
}

TEST_F(Elements, AFreePassageToTheResourceMapsLeadsToTheirListOnTheWorldMap) {
	Element(R"("type": 10, "type_para1": 10003)");
	Open<MapWidgetPanel_2>()->Init(State(Trial));
	Do("tap MapWidgetPanel_2/Button");
	EXPECT_EQ(PlayerData::GetHero()->MoveState.MapID, 100);
	EXPECT_TRUE(IsOpen("ResourceMapPanel"));
}

TEST_F(Elements, MaterialsAreConfirmedOnlyWhenAllAreThere) {
	int confirmed = 0;
	Have(Material, Clay, 2);
	Open<MaterialConsumptionPanel>()->Init("", "", {{Material, Clay, 2}, {Material, Rope, 1}}, [&] { confirmed++; });
	for (int ropes : {0, 1}) {
		Have(Material, Rope, ropes);
		Do("tap MaterialConsumptionPanel/True");
		// With no rope nothing is confirmed, with one rope it happens once, so both numbers agree.
		EXPECT_EQ(confirmed, ropes);
	}
	// The panel only asks; taking the materials is left to whoever is called back.
	EXPECT_EQ(Owned(Material, Clay), 2);
}

TEST_F(Elements, AnEntranceLetsInWhoPays) {
	auto &state = Element(TwoRopes + std::string(R"("type": 23)"));
	int entered = 0;
	Open<MapWidgetJumpPanel>()->Init(state, [&] { entered++; });
	Do("tap MapWidgetJumpPanel/Cost/Help");
	Do("see \"Look around\"");
	LoadPanel::ClosePanel("ShowHintInfoPanel");
	for (int ropes : {1, 2}) {
		Have(Material, Rope, ropes);
		Do("tap MapWidgetJumpPanel/Button");
		// One rope lets nobody in, two let him in once.
		EXPECT_EQ(entered, ropes - 1);
	}
	EXPECT_EQ(Owned(Material, Rope), 0);
}

TEST_F(Elements, ADescriptionAnswersWithEitherButtonUnlessTheWorldStandsStill) {
	std::string answers;
	for (const char *button : {"Button", "Ret"}) {
		Open<MapWidgetDescPanel>()->Init(
		    110003, [&] { answers += "yes "; }, [&] { answers += "no"; });
		for (bool standsStill : {true, false}) {
			// The screen above lasts for one round of the loop. With 0 the world stands still and
			// the tap is ignored; with 1 the same tap closes the panel. The answers at the end
			// show that an ignored tap calls nothing.
			UnseenScreen above(standsStill ? 0 : 1);
			Do(std::string("tap MapWidgetDescPanel/") + button);
			EXPECT_EQ(IsOpen("MapWidgetDescPanel"), standsStill);
		}
	}
	EXPECT_EQ(answers, "yes no");
}

TEST_F(Elements, APictureStaysWhileItsStoryIsToldAndAPageIsNotedOnce) {
	Open<PicViewPanel>()->Init(1, 1476, 1);
	// This click falls into the story and must not close the picture, or the tap after Listen()
	// would have nothing to hit.
	At("PicViewPanel/BG")->Get<Button>()->click();
	Listen();
	Do("tap PicViewPanel/BG");
	EXPECT_FALSE(IsOpen("PicViewPanel"));

	int closed = 0;
	// Page 1 is shown twice and calls back both times, but stands in the list once. The dropped
	// page 2 opens the panel by itself and is added after it.
	for (int times = 0; times < 2; times++) {
		Open<DebrisInfoPanel>()->Init(1, [&] { closed++; });
		Do("tap DebrisInfoPanel");
	}
	EXPECT_EQ(closed, 2);
	DropModule::AddDropProp(PropType::TornPage, 2, 1, DropPropWay::其他);
	EXPECT_TRUE(IsOpen("DebrisInfoPanel"));
	EXPECT_THAT(PlayerData::Me->VolumeIDList, testing::ElementsAre(1, 2));
}

} // namespace
