/*
 * Takes pictures of the small games' screens and looks for blemishes in them. A test lists
 * exhibits, each with a panel, a name for the picture and a function that brings the panel into
 * the state to be shown; views lying over a board go through a way of their own. All panels are
 * cleared after each picture, so none shows up in the next. Every test runs once for each
 * language, and the language number ends the picture's name.
 */
#include "game/modes/minigames/CommonSudokuPanel.h"
#include "game/modes/minigames/MazePanel.h"
#include "game/modes/minigames/RandomMazePanel.h"
#include "game/modes/minigames/ThreeConsumerGamePanel.h"
#include "game/modes/minigames/ToolHelp.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using namespace ThreeConsumerGames;

namespace {

/// Every screen of the small games, in Chinese and in English.
class MiniGamesGallery : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		game.Begin("ashore");
		UseScreen(1024, 768, GetParam());
	}
	static NodeRef At(const std::string &path) { return Canvas::Node()->At(path); }
	// Gives the path to tap for the first card that lies on the board uncovered, or an empty
	// string if there is none. Paths in commands start below the canvas, so that part is cut off.
	static std::string FreeCard() {
		for (auto &view : At("ThreeConsumerOnlinePanel/Content/Cards")->All<CardShow>())
			if (view->GetCard()->LiesOnBoard() && view->GetCard()->IsCanLook)
				return view->node->Path().substr(std::string("Canvas/").size()) + "/Box";
		return "";
	}
	// The hint that opens with a level would cover the board, so it is hidden here. The picture of
	// the hint itself calls Init directly.
	static void Begin(int level) {
		ThreeConsumerGamePanel::Me->Init(level, IntoType::三消入口);
		At("ThreeConsumerGamePanel/GameStateHintUI")->Show(false);
	}
	/// What lies over the board of a game, as a dialog does.
	void LookAtView(const char *view, const char *name, const std::function<void()> &fill) {
		Open<ThreeConsumerGamePanel>();
		fill();
		game.Pass(0.5);
		TakePicture(Format("minigames-{0}-{1}", name, GetParam()));
		// Blemishes are sought in the view alone, not in the board it covers on purpose.
		EXPECT_THAT(Blemishes(At("ThreeConsumerGamePanel")->At(view)), testing::IsEmpty());
		LoadPanel::ClearPanel();
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			LookAt(exhibit, Format("minigames-{0}-{1}", exhibit.name, GetParam()));
			LoadPanel::ClearPanel();
		}
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, MiniGamesGallery, testing::Values(0, 2));

TEST_P(MiniGamesGallery, OfTiles) {
	LookAtView("GameStateHintUI", "tiles-begin", [] { ThreeConsumerGamePanel::Me->Init(101, IntoType::三消入口); });
	LookAtView("PropIntroduceUI", "tiles-help", [] {
		Begin(101);
		At("ThreeConsumerGamePanel")->Find<ToolHelp>("PropIntroduceUI")->Show({1, 2, 3});
	});
	Look({
	    {"ThreeConsumerGamePanel", "tiles-small", [] { Begin(110); }},
	    {"ThreeConsumerGamePanel", "tiles-large", [] { Begin(128); }},
	    {"ThreeConsumerLevelPanel", "tiles-levels", [] {}},
	});
}

TEST_P(MiniGamesGallery, OfMazesAndSums) {
	Look({
	    {"MazePanel", "maze-lava", [] { Maze::MazePanel::Me->Init(1, {}); }},
	    {"MazePanel", "maze-hedge", [] { Maze::MazePanel::Me->Init(2, {}); }},
	    {"RandomMazePanel", "maze-random", [] { Maze::RandomMazePanel::Me->Init(712001, 60, {}, {}); }, 1.2},
	    {"CommonSudokuPanel", "sums",
	     [] {
		     MiniGame_Common::CommonSudokuPanel::Me->Init({1, 18, 27}, 60, {}, {});
	     },
	     1.2},
	});
}

TEST_P(MiniGamesGallery, OfGamesThatNothingOpensYet) {
	Online::LogIn(game);
	Look({
	    {"ThreeConsumerOnlinePanel", "versus", [] {}, 1},
	    {"ThreeConsumerOnlinePanel", "versus-match",
	     [this] {
		     game.Pass(0.3);
		     Do("tap ThreeConsumerOnlinePanel/Match/MatchButton");
		     game.Pass(30); // until the rival has taken a few
		     // Each card taken can uncover others, so the free one is looked up anew before every
		     // tap.
		     for (int card = 0; card < 5; card++) Do("tap " + FreeCard());
		     Do("tap ThreeConsumerOnlinePanel/Content/FunctionBtn/2");
	     }},
	    {"HighTidePanel", "tide", [] {}},
	    {"HerbalPanel", "herbs", [] {}},
	    {"FishPanel", "fish", [] {}},
	    {"SmallGamePanel", "bird", [] {}},
	});
}

} // namespace
