/*
 * Plays the riddles of the first beach with a finger, from the opening of a unit to the reward at
 * the end of its chain. Most tests set the belongings, open a unit through OpenUnit, drag, wipe or
 * tap on its board, and then read the progress kept in the element's MapWidgetNature. That state
 * is what ties the units together: finishing one moves NowEvent on and clears the progress for the
 * next. Several tests kill the game halfway and open the same unit again, to show that neither
 * progress nor reward is lost or doubled.
 */
#include "game/app/Words.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/elements/MapWidgetPanel_7.h"
#include "game/world/riddles/PuzzleAniamtionPlay.h"
#include "game/world/riddles/RiddleChain.h"
#include "game/world/riddles/boards/WaterPipePanel.h"
#include "tables/puzzle_action.h"
#include "tables/riddle_unit_def.h"
#include "tests/game/world/riddles/RiddleWorld.h"

using testing::ElementsAre;

namespace {

class SceneRiddles : public RiddleWorld {
protected:
	enum : int { Tablet = 400001, RabbitHole = 100205, Pyramid = 100203, Puffin = 100200, Sluice = 120001 };
	// Each prefix ends in a slash, so a widget's path is made by adding its name.
	static inline const std::string Clean = "PuzzlePanel/Puzzle_Clean/", Proofs = "PuzzlePanel/Puzzle_Proof_Block/",
	                                Drag = "PuzzlePanel/Puzzle_Drag/", Birds = "PuzzlePanel/Puzzle_BirdEvolution/",
	                                Repair = "PuzzlePanel/Puzzle_RepairPyramiad/";

	/// Wipes from side to side, so many of the ten strokes that cover the picture. Another finger may touch it
	/// meanwhile.
	void Wipe(int strokes, bool withAnother = false) {
		// Strokes are laid out around the middle of the picture, in screen units. Stroke 0 runs at
		// -176 and stroke 9 at 9 * 39 - 176 = 175.
		Vec2 middle = Canvas::ToScreen(At(Clean + "Picture")->WorldPos());
		for (int stroke = 0; stroke < strokes; stroke++) {
			Input::Press(middle + Vec2{-255, float(stroke * 39 - 176)});
			// Moves in steps of 25 from -255 to 270, one frame each, so that the wiping is seen as
			// a line of 22 points and not as a jump.
			for (float x = -255; x < 280; x += 25) {
				Input::Move(middle + Vec2{x, float(stroke * 39 - 176)});
				// The second finger is down for one step only, between -155 and -130. The steps
				// are whole numbers, so comparing the floats for equality is exact.
				if (withAnother && x == -155) Input::Press(middle, 1);
				if (withAnother && x == -130) Input::Release(1);
				game.Pass(1 / 60.0);
			}
			Input::Release();
			game.Pass(1 / 60.0);
		}
	}
	// Reads the mask texture that the wiping changes, so two states of the picture can be compared
	// pixel by pixel.
	static Bitmap Dirt() {
		return At(Clean + "Picture/Dirt")
		    ->Get<Image>()
		    ->material->Get<std::shared_ptr<Texture>>("_RendTex", {})
		    ->Pixels();
	}
	// Options and slots are counted from 0, unlike the shards and places of Lay, which the tests
	// count from 1.
	void Assert(int option, int slot) { Do(Format("drag {0}Working/Options/{1} {0}Slots/{2}", Proofs, option, slot)); }
	void Serve(int item) { Do(Format("drag {0}Items/{1} {0}Picture", Drag, item)); }
	void Lay(int shard, int place) {
		Do(Format("drag {0}Shards/Viewport/Content/{1} {0}Places/{2}", Birds, shard, place));
	}
};

// Follows the tablet from unit 11, the wiping, to unit 12, the proofs, and on to the reward.
TEST_F(SceneRiddles, AChainTellsEachOpeningOnceAndPaysOnceAtItsEnd) {
	int closings = 0;
	Open<MapWidgetPanel_7>()->Init(State(Tablet));
	Do("tap MapWidgetPanel_7/Button");
	EXPECT_TRUE(State(Tablet).IsUnLock);
	EXPECT_NE(Listen(), "");
	Do("tap " + Clean + "True"); // unsolved, it only leaves
	// The second visit must go straight to the picture, because the opening was told on the first.
	// The callback counts how often the chain reports its end.
	Open<PuzzlePanel>()->Init(State(Tablet), [&] { closings++; });
	EXPECT_FALSE(IsOpen("HintPlotPanel"));

	Wipe(10);
	EXPECT_TRUE(PlayerData::Me->explorationSchedule->IsLookPuzzleCleanGuide);
	Do("is " + Clean + "Num 100%");
	Do("tap " + Clean + "True");
	EXPECT_THAT(events, testing::Contains("焦枯森林事件链_熏黑的石碑_清理_12"));
	// The next unit starts from clean progress, otherwise it would inherit the wiped share of this
	// one.
	EXPECT_EQ(State(Tablet).puzzleProgress.ScrapePara, 0);
	Listen();
	// Puts 5, 1 and 4 into slots 0, 1 and 2. The order of the proofs does not matter, only that
	// these three are there.
	for (int slot = 0; int option : {5, 1, 4}) Assert(option, slot++);
	// A full and right board is not yet the end: the chain closes when the button on the finished
	// board is tapped.
	EXPECT_FALSE(State(Tablet).IsUse());
	Do("tap " + Proofs + "Finished/True");
	EXPECT_TRUE(State(Tablet).IsUse());
	EXPECT_EQ(closings, 1);
	// Asks for the reward a second time; the count must stay at one.
	RiddleChain::AddDrop(State(Tablet));
	EXPECT_EQ(Owned(Riddle, 23), 1);
}

TEST_F(SceneRiddles, AHalfCleanPictureComesBackWithTheSameHoles) {
	OpenUnit(Tablet, 11);
	// Four of ten strokes, hence about 0.4. The second finger must not disturb the line that the
	// first one draws.
	Wipe(4, true);
	Bitmap left = Dirt();
	std::string percent = Read(Clean + "Num");
	EXPECT_NEAR(State(Tablet).puzzleProgress.ScrapePara, 0.4, 0.1);
	SaveAndKill();
	// A point far outside the picture is added to the saved ones. Replaying it must neither
	// overflow nor change a pixel or the percentage.
	State(Tablet).puzzleProgress.ScrapePoint.push_back({INT_MAX, INT_MIN});
	OpenUnit(Tablet, 11);
	EXPECT_EQ(Read(Clean + "Num"), percent);
	EXPECT_TRUE(Dirt().pixels == left.pixels);
}

TEST_F(SceneRiddles, WipingStopsWhereThePaidPartEnds) {
	// Makes the wiping cost one Rope for each 25 percent.
	ChangedRows cloth(
	    CSV::puzzle_action::ms_table,
	    R"([{"id": 1, "need_item_type": 1, "need_item_id": 10017, "one_value_min": 25, "one_value_max": 25}])");
	Have(Material, Rope, 2);
	auto &state = OpenUnit(Tablet, 11);
	Wipe(10);
	EXPECT_EQ(Owned(Material, Rope), 0);
	// Two ropes pay for 50 percent, so ten strokes, which would otherwise clean it all, stop
	// between 0.50 and 0.60.
	EXPECT_NEAR(state.puzzleProgress.ScrapePara, 0.55, 0.05);
	EXPECT_EQ(Toast(), Word(191));
}

TEST_F(SceneRiddles, EachKnockTakesAStoneAndAPause) {
	Have(Material, Stone, 9);
	auto &progress = OpenUnit(RabbitHole, 21).puzzleProgress;
	// Two taps within a fraction of a second: the second falls into the pause after the first, so
	// it takes no stone and cleans nothing.
	Tap(At(Clean + "Knock"));
	Tap(At(Clean + "Knock"));
	EXPECT_EQ(Owned(Material, Stone), 8);
	EXPECT_NEAR(progress.ScrapePara, 0.28, 0.05);
	game.Pass(0.5);
	// A knock cleans about 0.28, so the fourth one completes the picture. Of these five, three
	// count and two come after the end, which leaves 9 - 4 = 5 stones.
	for (int knocks = 0; knocks < 5; knocks++) Do("tap " + Clean + "Knock");
	EXPECT_TRUE(progress.IsFinish);
	EXPECT_EQ(Owned(Material, Stone), 5);
}

TEST_F(SceneRiddles, WrongProofsStayUntilTheyAreTakenOutOrTheHelpReplacesThem) {
	auto &slots = OpenUnit(Tablet, 12).puzzleProgress.ProofBlockOptions;
	// A proof that is dropped beside the slots goes back; -1 marks an empty slot.
	Do("drag " + Proofs + "Working/Options/0 " + Proofs + "Working/Help");
	EXPECT_THAT(slots, ElementsAre(-1, -1, -1));
	// Fills the board with three wrong proofs, which brings up a story but leaves them lying
	// there.
	for (int slot = 0; int option : {0, 2, 3}) Assert(option, slot++);
	EXPECT_NE(Listen(), "");
	Do("tap " + Proofs + "Slots/1");
	EXPECT_THAT(slots, ElementsAre(0, -1, 3));
	Do("tap " + Proofs + "Working/Replay");
	EXPECT_NE(Listen(), "");

	Do("tap " + Proofs + "Working/Help");
	WatchAdvert();
	// One help fills in two right proofs, 1 and 4, over whatever was there. The wrong 3 in the
	// last slot stays.
	EXPECT_THAT(slots, ElementsAre(1, 4, 3));
	(*Aids::given)(AdvertisementType::解迷证据块提示);
	// The help given just before has put in the 5. From now on a tap on a slot no longer takes its
	// proof out.
	Do("tap " + Proofs + "Slots/1");
	EXPECT_THAT(slots, ElementsAre(1, 4, 5));
	EXPECT_EQ(Picture(Proofs + "Slots/0"), "box_2");
}

TEST_F(SceneRiddles, WhatAnAdvertHasPlacedOutlivesAKill) {
	OpenUnit(Tablet, 12);
	Do("tap " + Proofs + "Working/Help");
	WatchAdvert();
	// No save is asked for here, unlike in SaveAndKill. It only waits for one being written, so
	// the placed proofs survive because the game saved them itself.
	SlotSave::End();
	game.Restart();
	Do("resume");
	EXPECT_THAT(OpenUnit(Tablet, 12).puzzleProgress.ProofBlockOptions, ElementsAre(1, 4, -1));
}

TEST_F(SceneRiddles, ItemsAreServedInTheirOrderAndNotSpent) {
	// Positions of the items on the board, not their ids in the backpack.
	enum : int { Coconut, Meat, Berries, Pebble, Mushrooms };
	for (int food : {1, 2, 9}) Have(Food, food, 1);
	Have(Food, 3, 0);
	auto &progress = OpenUnit(RabbitHole, 22).puzzleProgress;
	Serve(Meat);
	EXPECT_FALSE(IsOpen("HintPlotPanel")) << "what is not held cannot be dragged";
	Serve(Mushrooms);
	EXPECT_NE(Listen(), "");
	// The right order is Berries, Mushrooms, Coconut. The progress records each as type, id and
	// count, so Berries become 100_2_1.
	for (int item : {Berries, Mushrooms, Coconut}) Serve(item);
	EXPECT_THAT(progress.PutOnDataList, ElementsAre("100_2_1", "100_9_1", "100_1_1"));
	EXPECT_EQ(Owned(Food, 2), 1);

	ASSERT_TRUE(IsOpen("PlotSpineAnimationPlay"));
	// The kill comes during the closing animation. The unit must then open with its finished
	// picture and still let the player collect the reward.
	SaveAndKill();
	OpenUnit(RabbitHole, 22);
	EXPECT_EQ(Picture(Drag + "Picture"), "2");
	Do("tap " + Drag + "True");
	EXPECT_TRUE(State(RabbitHole).IsUse());
	EXPECT_EQ(Owned(Riddle, 25), 1);
}

TEST_F(SceneRiddles, TheLastShardFinishesOnceAndLeavesTheNextUnitAlone) {
	// Gives unit 41 a successor, so that finishing the board leads on to unit 11 instead of ending
	// the chain.
	ChangedRows more(CSV::riddle_unit_def::ms_table,
	                 R"([{"id": 41, "next_unit": 11, "end_type": [0], "end_para1": ["0"], "end_para2": ["0"]}])");
	// Items 22 to 33 are shards 1 to 12; the thirteenth, item 34, is held back until later.
	for (int item = 22; item < 34; item++) Have(Riddle, item, 1);
	auto &state = State(Puffin);
	state.puzzleProgress.ProofBlockOptions = {1, 2, 3};
	OpenUnit(Puffin, 41);
	// Three entries do not fit a board of thirteen places, so they are dropped and it starts
	// empty.
	EXPECT_EQ(state.puzzleProgress.ProofBlockOptions, std::vector<int>(13));
	// A shard that is not owned cannot be laid; a tap on it tells where it is to be found.
	Lay(13, 13);
	Do("tap " + Birds + "Shards/Viewport/Content/13");
	Do("see \"寄存柜\"");
	LoadPanel::ClosePanel("PropInfoPanel");
	Lay(1, 2);
	EXPECT_EQ(Toast(), Word(2691));
	Do("tap " + Birds + "Places/2");

	Have(Riddle, 34, 1);
	for (int shard = 1; shard <= 13; shard++) Lay(shard, shard);
	// The thirteenth shard moves the chain on. The finish must not be marked on the new unit or
	// leave the old board in its progress.
	EXPECT_EQ(state.NowEvent, 11);
	EXPECT_FALSE(state.puzzleProgress.IsFinish);
	EXPECT_THAT(state.puzzleProgress.ProofBlockOptions, testing::IsEmpty());
}

TEST_F(SceneRiddles, ThePyramidIsMendedInRealTimeAndSurvivesAKillAtEveryStage) {
	for (int material : {Stone, Clay, Timber}) Have(Material, material, 20);
	// Starts a repair, kills the game while it runs and comes back three minutes later, by when it
	// must be done. The last line closes the pop-up of a shard that was won.
	auto mend = [&](int point) {
		Do(Format("tap {0}Points/{1}/Build", Repair, point));
		Do("tap MaterialConsumptionPanel/True");
		SaveAndKill();
		Do("later 3m");
		OpenUnit(Pyramid, 32);
		LoadPanel::ClosePanel("SolvingPuzzlesInfoPanel");
	};
	OpenUnit(Pyramid, 32);
	mend(1);
	Do("see " + Repair + "Progress 33%");
	Do("tap " + Repair + "Points/2/Lock");
	EXPECT_THAT(Toast(), testing::HasSubstr("巨兔"));
	PlayerData::Me->explorationSchedule->PassEventID.push_back(20022);
	// The board is opened again to take in the event that was just added, which unlocks the second
	// point.
	OpenUnit(Pyramid, 32);
	mend(2);

	double health = PlayerData::GetHero()->Hp;
	PlayerData::GetWorldInfo()->WeatherID = 60;
	// Clicked directly, so that no frame passes between reading the health and comparing it.
	At(Repair + "Points/3/Build")->Get<Button>()->click();
	EXPECT_EQ(PlayerData::GetHero()->Hp, health - 80);
	Do("see SmallHintPanel/Desc 闪电");
	Do("see SmallHintPanel/Desc -80");
	EXPECT_EQ(PlayerData::GetHero()->DeadInfo.Reason, "") << "he lives";
	Do("tap SmallHintPanel/True");
	PlayerData::GetWorldInfo()->WeatherID = 55;
	mend(3);

	Do("until PlotSpineAnimationPlay");
	// Killed once more, during the closing animation; the story, the end of the chain and the
	// three shards must still follow.
	SaveAndKill();
	OpenUnit(Pyramid, 32);
	Do("until HintPlotPanel");
	Listen();
	EXPECT_TRUE(State(Pyramid).IsUse());
	// The three repairs cost 12 of the 20 stones together, and the kills in between add nothing to
	// that.
	EXPECT_EQ(Owned(Material, Stone), 8);
	for (int shard : {28, 29, 30}) EXPECT_EQ(Owned(Riddle, shard), 1);
}

TEST_F(SceneRiddles, ARepairCanBeHurried) {
	Have(Material, Stone, 6);
	auto &repair = OpenUnit(Pyramid, 32).puzzleProgress.pyramidData;
	Do("tap " + Repair + "Points/1/Build");
	Do("tap MaterialConsumptionPanel/True");
	Do("tap " + Repair + "Points/1/Speed");
	WatchAdvert();
	// The advert completes the first repair without any waiting, so the second point is next.
	EXPECT_EQ(repair.RepairPointID, 2);
}

TEST_F(SceneRiddles, JoinedPipesMakeRoomForTheNextUnit) {
	auto &state = OpenUnit(Pyramid, 31);
	EXPECT_EQ(At("WaterPipePanel/Grid")->Count(), 14) << "the middle belongs to the pyramid";
	Do("tap WaterPipePanel/Ret");
	EXPECT_FALSE(IsOpen("PuzzlePanel"));
	OpenUnit(Pyramid, 31);
	Do("upright WaterPipePanel/Grid");
	EXPECT_EQ(state.NowEvent, 32);
	EXPECT_FALSE(IsOpen("WaterPipePanel"));
}

TEST_F(SceneRiddles, JoinedPipesStayJoinedWhenTheirStoryIsCutShort) {
	OpenUnit(Sluice, 52);
	Do("upright WaterPipePanel/Grid");
	ASSERT_TRUE(IsOpen("HintPlotPanel"));
	SaveAndKill();
	OpenUnit(Sluice, 52);
	// The pipes were joined before the kill, so only the story is left to be told.
	EXPECT_FALSE(IsOpen("WaterPipePanel"));
	EXPECT_NE(Listen(), "");
	EXPECT_TRUE(State(Sluice).IsUse());
}

TEST_F(SceneRiddles, PipesAgainstTheClockFailWhenMoreTimeIsDeclined) {
	int failures = 0;
	// The third argument is the limit in seconds and the fourth is called on failure.
	Open<WaterPipePanel>()->Init(
	    2, {}, 5, [&] { failures++; }, true);
	game.Pass(1.1);
	EXPECT_EQ(Read("WaterPipePanel/Time"), "00:04");
	game.Pass(5.1);
	// At 6.2 seconds the limit of 5 has run out. The clock stands still while more time is being
	// offered.
	EXPECT_EQ(Clock::Scale(), 0);
	WatchAdvert();
	game.Pass(1.1);
	EXPECT_THAT(Read("WaterPipePanel/Time"), testing::StartsWith("00:2"));
	Do("until AdFunctionPanel 31");
	Do("tap AdFunctionPanel/Ret");
	EXPECT_EQ(failures, 1);
	EXPECT_EQ(Clock::Scale(), 1);
	EXPECT_FALSE(IsOpen("WaterPipePanel"));
}

TEST_F(SceneRiddles, RunesChangePlacesUntilTheyAreRightAndTheWorldWaits) {
	auto &state = OpenUnit(Sluice, 51);
	auto move = [&](const char *from, const char *to) {
		Do(Format("drag OutMapSlatePanel/{0}/Rune OutMapSlatePanel/{1}", from, to));
	};
	EXPECT_TRUE(Screen::WorldStands());
	move("Offer/1", "Answer/1");
	move("Offer/2", "Answer/3");
	move("Offer/3", "Answer/2");
	EXPECT_NE(Listen(), "");
	// The answers now hold runes 1, 3 and 2. Dropping the third on the first swaps them into 2, 3
	// and 1, which is right.
	move("Answer/3", "Answer/1");
	EXPECT_EQ(state.NowEvent, 52);
	EXPECT_FALSE(Screen::WorldStands());

	OpenUnit(Sluice, 51);
	// Closing the panels from outside must also let the world go on, not only solving the riddle.
	LoadPanel::ClearPanel();
	EXPECT_FALSE(Screen::WorldStands());
}

TEST_F(SceneRiddles, OddRowsAndRecordsNeitherCrashNorCost) {
	// 77 and -5 are no options, so their slots become empty, and entries beyond the third slot are
	// cut off.
	State(Tablet).puzzleProgress.ProofBlockOptions = {77, -5, 1, 1, 1};
	EXPECT_THAT(OpenUnit(Tablet, 12).puzzleProgress.ProofBlockOptions, ElementsAre(-1, -1, 1));
	State(Pyramid).puzzleProgress.pyramidData = {1, 40, 77, 5};
	EXPECT_EQ(OpenUnit(Pyramid, 32).puzzleProgress.pyramidData.RepairPointID, 1);
	// An unknown unit falls back to 21, the first of this element's chain.
	EXPECT_EQ(OpenUnit(RabbitHole, 999).NowEvent, 21);
	Listen();

	ChangedRows broken(CSV::riddle_unit_def::ms_table,
	                   R"([{"id": 1, "puzzle_type": 2, "puzzle_id": 9}, {"id": 2, "puzzle_type": 6, "puzzle_id": 9},
		{"id": 3, "puzzle_type": 7, "puzzle_id": 9}, {"id": 4, "puzzle_type": 8}, {"id": 5, "puzzle_type": 1, "puzzle_id": 2},
		{"id": 6, "puzzle_type": 5, "puzzle_id": 9, "start_type": [2], "start_para1": ["No"], "start_para2": ["such"]}])");
	ChangedRows endless(CSV::puzzle_action::ms_table, R"([{"id": 2, "need_value": 0}])");
	for (int unit = 1; unit <= 6; unit++) {
		// Set by hand rather than through OpenUnit, which would mark the opening as told and so
		// skip the faulty one of row 6.
		State(Tablet).NowEvent = unit;
		State(Tablet).puzzleProgress = {};
		Open<PuzzlePanel>()->Init(State(Tablet));
		EXPECT_FALSE(LoadPanel::PanelIsActive(
		    2, {"PuzzlePanel", "WaterPipePanel", "OutMapSlatePanel", "PlotSpineAnimationPlay"}))
		    << unit;
	}
	EXPECT_FALSE(State(Tablet).IsUse());
}

TEST_F(SceneRiddles, AWhirlpoolShrinksInHalfItsTimeAndEndsAfterAllOfIt) {
	NodeRef holder = Canvas::Node()->AddChild("Holder"), picture = holder->AddChild("Image");
	picture->Add<Image>();
	int ends = 0;
	picture->Add<PuzzleAniamtionPlay>()->PlayAnimation(2, 4.5f, 4, {}, [&] { ends++; });
	game.Pass(1);
	// It shrinks from 4.5 to 1 in the first two of its four seconds; after one second it is
	// halfway, 4.5 - 3.5 / 2 = 2.75.
	EXPECT_NEAR(picture->scale.x, 2.75, 0.1);
	game.Pass(2.9);
	EXPECT_EQ(picture->scale.x, 1);
	EXPECT_EQ(ends, 0);
	game.Pass(0.3);
	EXPECT_EQ(ends, 1);
	EXPECT_FALSE(holder->Shown());
}

} // namespace
