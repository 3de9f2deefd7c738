/*
 * Plays the small games: high tide, fishing, the flying bird and the herb table. Rules are tested
 * on bare game objects where that is possible, with the clock moved by hand; the rest goes through
 * the panels with fingers, joysticks and keys as a player would use them. Several tests play two
 * rounds on end, because a new round must not inherit anything from the last. Messages on the
 * screen outlive their panel, so such tests wait for them to go before they begin again.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/minigames/small/fishing/FishPanel.h"
#include "game/modes/minigames/small/fishing/FishPool.h"
#include "game/modes/minigames/small/flying/SmallGamePanel.h"
#include "game/modes/minigames/small/herbs/HerbalPanel.h"
#include "game/modes/minigames/small/tide/HighTidePanel.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// High tide

class HighTideTest : public PlayingTest {
protected:
	/// One shark, chest and piece of driftwood, at places of one's own.
	static HighTide::HighTideData Places(Vec2 chest, Vec2 wood = {-900, 0}) {
		// Things meant to matter at once are placed close to {0, 0}, and -900 keeps the others out
		// of the way. With two patrol points and one shark, it begins at the first, {600, 0}.
		return {.sharkPatrolpoint = {{600, 0}, {600, 400}},
		        .driftwoodPoint = {wood},
		        .treasureChestPoint = {chest},
		        .sharkNum = 1,
		        .driftwoodNum = 1};
	}
	// Moves the clock and the game together, sixty frames a second. Both are needed: nothing else
	// steps a game without a panel, and some of its rules go by times noted from the clock.
	// Without a direction the swimmer stays where he is.
	void Swim(HighTide::HighTideGame &tide, double seconds, Vec2 direction = {}) {
		for (int frames = int(seconds * 60); frames > 0; frames--) {
			game.Pass(1 / 60.0);
			tide.Step(direction, 1 / 60.0f);
		}
	}
};

TEST_F(HighTideTest, AChestOpensInFiveSecondsAndCallsTheSharks) {
	HighTide::HighTideGame tide(Places({30, 0}));
	Swim(tide, 4);
	// In four seconds the shark has come more than 210 closer, from 600 to below 390.
	EXPECT_LT(tide.sharkList[0].place.x, 600 - 3 * 70);
	Swim(tide, 0.5, {-1, 0});
	EXPECT_FALSE(tide.treasureList[0].openStartTime) << "too far away for a moment";
	Swim(tide, 0.5, {1, 0});
	// The count began anew somewhere in the last half second. So 4.5 seconds more make at most 5,
	// and the chest is still shut; another second makes at least 5.5, and it is open. The sharks
	// go first, lest a bite end the swim before that.
	tide.sharkList.clear();
	Swim(tide, 4.5);
	EXPECT_FALSE(tide.treasureList[0].IsOpend);
	Swim(tide, 1);
	EXPECT_TRUE(tide.treasureList[0].IsOpend);
}

// The driftwood takes the first bite in the swimmer's place and leaves the shark dizzy. He still
// lives ten seconds after it was set beside him, and is dead two seconds later.
TEST_F(HighTideTest, ABiteBreaksDriftwoodAndEndsASwim) {
	HighTide::HighTideGame tide(Places({-900, 0}, {20, 0}));
	auto &shark = tide.sharkList[0];
	Swim(tide, 0.1);
	tide.Climb();
	shark.place = {100, 0};
	Swim(tide, 1);
	EXPECT_TRUE(tide.driftwoodList[0].IsBroken && shark.dizzyUntil && !tide.player.isDead);
	Swim(tide, 9);
	EXPECT_FALSE(tide.player.isDead);
	Swim(tide, 2);
	EXPECT_TRUE(tide.player.isDead);
}

TEST_F(HighTideTest, MoreThingsThanPlacesAreLeftOut) {
	// No places are given, so the defaults of the data hold. Nine sharks and five chests are cut
	// to four each, and a negative number counts as none.
	HighTide::HighTideGame tide({.sharkNum = 9, .driftwoodNum = -1, .treasureChestNum = 5});
	EXPECT_EQ(tide.sharkList.size(), 4u);
	EXPECT_EQ(tide.driftwoodList.size(), 0u);
	EXPECT_EQ(tide.treasureList.size(), 4u);
}

TEST_F(HighTideTest, BaitLuresASharkForTenSeconds) {
	HighTide::HighTideGame tide(Places({-900, 0}));
	auto &shark = tide.sharkList[0];
	shark.place = {200, 0};
	tide.CreateBait({300, 0});
	// After 9 seconds the shark waits at the bait, within 6 of it; after 11 both the bait and the
	// shark's memory of it are gone.
	Swim(tide, 9);
	EXPECT_EQ(shark.bait, (Vec2{300, 0}));
	EXPECT_NEAR(shark.place.x, 300, 6);
	Swim(tide, 2);
	EXPECT_FALSE(shark.bait);
	EXPECT_TRUE(tide.baitList.empty());
}

TEST_F(HighTideTest, ASprintEndsWithThePowerUntilTheKeyIsPressedAgain) {
	LoadPanel::AddPanel("HighTidePanel");
	auto panel = Canvas::Node()->Find<HighTide::HighTidePanel>("HighTidePanel");
	panel->Init(Places({-900, 0}));
	auto &swimmer = panel->Game()->player;
	// So little power runs out well within the two seconds below, while the key is still held.
	swimmer.power = 5;
	Vec2 middle = Canvas::ToScreen(panel->node->At("Rocker")->WorldPos());
	Input::Press(middle);
	// The stick is pulled out in two moves with a frame's time between them, as a finger would do
	// it, and held there because a sprint needs a direction.
	for (float way : {20.0f, 60.0f}) {
		game.Pass(0.05);
		Input::Move(middle + Vec2{way, 0} * Canvas::Scale());
	}
	for (bool again : {false, true}) {
		Input::PressKey(KeyCode::J, true);
		game.Pass(0.2);
		EXPECT_TRUE(swimmer.isInSprint) << again;
		game.Pass(2);
		// The key is still down and the power has begun to return, yet the sprint must not start
		// again by itself. The second round shows that a new press does it.
		EXPECT_FALSE(swimmer.isInSprint) << again;
		EXPECT_GT(swimmer.power, 0) << "he gets his breath back";
		Input::PressKey(KeyCode::J, false);
		game.Pass(0.1);
	}
	Input::Release();
}

TEST_F(HighTideTest, IsPlayedWithTwoJoysticksAndBeginsAnew) {
	for (int again = 0; again < 2; again++) {
		LoadPanel::AddPanel("HighTidePanel");
		game.Pass(0.1);
		auto panel = Canvas::Node()->Find<HighTide::HighTidePanel>("HighTidePanel");
		panel->Init(Places({-900, 0}));
		Vec2 middle = Canvas::ToScreen(panel->node->At("Throw")->WorldPos());
		Input::Press(middle);
		// The stick is pulled to the left and let go; it is the release that throws the bait.
		for (float way : {20.0f, 60.0f}) {
			game.Pass(0.05);
			Input::Move(middle + Vec2{-way, 0} * Canvas::Scale());
		}
		game.Pass(0.1);
		Input::Release();
		game.Pass(0.1);
		EXPECT_EQ(Toast(), "鱼饵投出");
		EXPECT_EQ(panel->Game()->baitList.size(), 1u);
		// The shark is set right upon the swimmer to force a bite, and the bait is taken away
		// because it would lure the shark off.
		panel->Game()->sharkList[0].place = panel->Game()->player.place;
		panel->Game()->baitList.clear();
		game.Pass(0.3);
		EXPECT_EQ(Toast(), "被咬死亡") << again;
		Do("tap HighTidePanel/Ret");
		game.Pass(5); // until its last word has gone
	}
}

// Fishing

TEST(FishPool, IsFishedOutAndRests) {
	Game game;
	FishSystem::FishPool pool;
	pool.capacity = 3;
	pool.CDTime = 2;
	// Three fish can be caught, two of kind 1 and one of kind 3. Kind 2 has no chance and must
	// never come up, even when nothing else is left.
	pool.fishPool = {{.fishID = 1, .num = 2, .probability = 5},
	                 {.fishID = 2, .num = 1, .probability = 0},
	                 {.fishID = 3, .num = 1, .probability = 5}};
	for (int catches = 0; catches < 3; catches++) {
		EXPECT_FALSE(pool.IsCD());
		int fish = pool.HookFish();
		EXPECT_TRUE(fish == 1 || fish == 3);
		// The catch is noted by the caller; the pool goes by this record to know what is left.
		pool.fishRecord[fish]++;
	}
	EXPECT_EQ(pool.HookFish(), -1) << "what is left has no chance";
	EXPECT_TRUE(pool.IsCD());
	// The rest is given in minutes: 2 are 120 seconds, so it still holds after 119 and is over
	// after 121.
	Game::Pass(119);
	pool.OnUpdate();
	EXPECT_TRUE(pool.IsCD());
	Game::Pass(2);
	pool.OnUpdate();
	EXPECT_FALSE(pool.IsCD());
}

using SmallGamesTest = PlayingTest;

/// The finger goes down while the box is below the fish.
TEST_F(SmallGamesTest, AFishIsCaughtByAFingerAndLostWithoutOne) {
	for (bool plays : {true, false}) {
		LoadPanel::AddPanel("FishPanel");
		NodeRef fish = Canvas::Node()->At("FishPanel/Content/Fish"), box = Canvas::Node()->At("FishPanel/Content/Box");
		Vec2 water = Canvas::ToScreen(box->WorldPos());
		bool held = false;
		// A round gets at most a minute of frames and ends early with the message that begins with
		// "You".
		for (int frame = 0; frame < 60 * 60 && !Toast().starts_with("You"); frame++) {
			bool shouldHold = plays && box->LocalPos().y < fish->LocalPos().y;
			// Without a player the fish is held high up, out of reach of a box that nobody lifts.
			if (!plays) fish->SetLocalPos({0, 180});
			// The finger acts only when the wish changes, so a held press is not repeated in every
			// frame.
			if (shouldHold != held) shouldHold ? Input::Press(water) : Input::Release();
			held = shouldHold;
			game.Pass(1 / 60.0);
		}
		if (held) Input::Release();
		EXPECT_EQ(Toast(), plays ? "You Win!" : "You Lose!");
		LoadPanel::ClosePanel("FishPanel");
		// The old message has to vanish, or the next round would end before its first frame.
		game.Pass(5);
	}
}

// Flying

TEST_F(SmallGamesTest, ABirdThatKeepsToTheGapsScores) {
	LoadPanel::AddPanel("SmallGamePanel");
	auto bird = Canvas::Node()->Find<SmallGames::SmallGame_1>("SmallGamePanel/1");
	for (int again = 0; again < 2; again++) {
		Do("tap SmallGamePanel/Start");
		EXPECT_EQ(bird->score, 0);
		Vec2 sky = Canvas::ScreenSize() / 2;
		float before = 0;
		for (int frame = 0; frame < 60 * 20 && !bird->isGameOver && bird->score < 5; frame++) {
			NodeRef player = bird->node->At("Player");
			// The exchange stores the present height and hands back that of the frame before, so
			// this is true while the bird sinks.
			bool falls = player->LocalPos().y < std::exchange(before, player->LocalPos().y);
			float goal = 0, nearest = 1e9f;
			// Looks for the nearest column whose far edge has not yet passed the bird. With the
			// bird at -100, a column at -150 is still 20 ahead and counts; one at -180 is 10
			// behind and is skipped. The height of the column is what the bird aims for.
			for (NodeRef column : bird->node->At("Columns")->Children())
				if (float ahead = column->LocalPos().x + 70 - player->LocalPos().x; ahead > 0 && ahead < nearest)
					nearest = ahead, goal = column->LocalPos().y;
			if (falls && player->LocalPos().y < goal - 20) {
				Input::Press(sky);
				game.Pass(1 / 60.0);
				Input::Release();
			}
			game.Pass(1 / 60.0);
		}
		EXPECT_EQ(bird->score, 5) << bird->node->At("Player")->LocalPos().x << " "
		                          << bird->node->At("Player")->LocalPos().y << " " << bird->isGameOver;
		game.Pass(5);
		EXPECT_TRUE(bird->isGameOver) << "nobody flaps for it";
		EXPECT_TRUE(IsOpen("SmallGamePanel"));
		EXPECT_THAT(Read("SmallGamePanel/FinalScore"), testing::EndsWith(Word(Words::Colon) + AsText(bird->score)));
	}
}

// Herbs

TEST(Herbs, LeadThePotAndOverlapInPercent) {
	using namespace ::Herb;
	::Herb::Herb first{.ways = {{10, 0}, {20, 0}}, .breakPoint = 9}, second{.ways = {{0, 5}}};
	// Each step is added to where the last one ended: {20, 0} and {0, 5} give {20, 5}. A break
	// point beyond the last step cuts nothing off.
	EXPECT_THAT(WayOf({first, second}), ElementsAre(Vec2{10, 0}, Vec2{20, 0}, Vec2{20, 5}));
	// The break point is the index of the last step used, so 0 keeps {10, 0} alone and the second
	// herb goes on from there. Grinding brings the whole way back.
	first.breakPoint = 0;
	EXPECT_THAT(WayOf({first, second}), ElementsAre(Vec2{10, 0}, Vec2{10, 5}));
	first.isGrinded = true;
	EXPECT_EQ(WayOf({first}).size(), 2u);

	// Rectangles are place and size. The small one covers 25 of the large one's 100, which is 25
	// percent of the large one, but it lies wholly inside and so counts as 100 by the other
	// measure. Sharing an edge is no overlap.
	Rectangle large{0, 0, 10, 10}, inside{2, 2, 5, 5}, beside{10, 0, 5, 5};
	EXPECT_EQ(OverlapCalculator::CalculateOverlapPercentage(large, inside), 100);
	EXPECT_EQ(OverlapCalculator::OverlapRelativeToA(large, inside), 25);
	EXPECT_EQ(OverlapCalculator::CalculateOverlapPercentage(large, beside), 0);
}

TEST_F(SmallGamesTest, TheHerbTableHasKeys) {
	game.Begin("ashore");
	LoadPanel::ClearPanel();
	LoadPanel::AddPanel("HerbalPanel");
	NodeRef down = Canvas::Node()->At("HerbalPanel/Content/Make/Down");
	auto press = [&](KeyCode key, double wait) {
		Input::PressKey(key, true);
		game.Pass(0.05);
		Input::PressKey(key, false);
		game.Pass(wait);
	};
	const Sprite *open = down->Find<Image>("Bellows")->sprite;
	press(KeyCode::Q, 0.25);
	EXPECT_NE(down->Find<Image>("Bellows")->sprite, open);
	game.Pass(0.5);
	EXPECT_EQ(down->Find<Image>("Bellows")->sprite, open) << "once";
	press(KeyCode::E, 0.3);
	EXPECT_TRUE(down->At("Scoop/Water")->Visible());
	press(KeyCode::R, 0.05);
	EXPECT_FALSE(down->At("Scoop/Water")->Visible());
	press(KeyCode::U, 0.15);
	EXPECT_GT(down->At("Pan/Spoon")->scale.x, 0.3f);
}

TEST_F(SmallGamesTest, HerbsAreDraggedIntoTheBowlAndThePan) {
	game.Begin("ashore");
	// Three herbs cover the three drops from the backpack that succeed, two into the bowl and one
	// into the pan. The drop into the full bowl is refused.
	DropModule::AddDropProp(PropType::Material, 10013, 3, DropPropWay::其他);
	LoadPanel::ClearPanel();
	LoadPanel::AddPanel("HerbalPanel");
	auto panel = Canvas::Node()->Find<Herb::HerbalPanel>("HerbalPanel");
	// The brackets hold a path with a space in it together, as spaces part the words of a command.
	const std::string Entry = "[HerbalPanel/Content/Backpack/2/Scroll View/Viewport/Content/Item] ",
	                  Down = "HerbalPanel/Content/Make/Down/";
	Do("drag " + Entry + Down + "GrindingBowl");
	game.Pass(1.5);
	EXPECT_TRUE(Canvas::Node()->At(Down + "GrindingBowl/Herb")->Visible());
	Do("drag " + Entry + Down + "GrindingBowl");
	EXPECT_EQ(Toast(), "研磨器已满，请先取出草药。");
	Do("drag " + Entry + Down + "Pan");
	EXPECT_EQ(panel->pan.size(), 1u);
	Do("drag " + Down + "GrindingBowl/Herb " + Down + "Pan");
	EXPECT_EQ(panel->pan.size(), 2u);
	EXPECT_FALSE(Canvas::Node()->At(Down + "GrindingBowl/Herb")->Visible());
	Do("drag " + Entry + Down + "GrindingBowl");
	EXPECT_TRUE(Canvas::Node()->At(Down + "GrindingBowl/Herb")->Visible());

	auto pot = panel->node->Find<Herb::GallipotManager>("Content/Make/Map");
	// Break point 1 keeps both steps, so the way ends {220, 60} from where it starts. After 5
	// seconds the pot is still on its way; after 25 it has arrived at a formula.
	pot->PutInHerb({.ways = {{20, 0}, {200, 60}}, .breakPoint = 1});
	Do("tap " + Down + "Pan/Spoon");
	game.Pass(5);
	EXPECT_FALSE(pot->ComparisonOverlap());
	game.Pass(20);
	EXPECT_TRUE(pot->ComparisonOverlap()) << "it has come to a formula";
	EXPECT_EQ(pot->FindNearFormula()->name, "1");
}

} // namespace
