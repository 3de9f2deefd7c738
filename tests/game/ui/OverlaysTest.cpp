/*
 * Checks two panels that lie over the rest of the game: LoadingPanel_2, which shows its image only
 * after a while and closes by itself, and NetworkHintPanel, which keeps the world standing until
 * the network returns or the panels are cleared.
 */
#include "engine/net/Network.h"
#include "engine/scene/Hold.h"
#include "game/ui/Screen.h"
#include "tests/game/ui/Playing.h"

namespace {

class OverlaysTest : public PlayingTest {};

TEST_F(OverlaysTest, WaitingIsQuietAtFirstAndEndsByItself) {
	LoadPanel::AddPanel("SmallHintPanel");
	LoadPanel::AddPanel("LoadingPanel_2");
	game.Pass(2.9);
	Do("gone LoadingPanel_2/Image");
	// The hand returns a problem when it fails, so true means that the tap did not get through,
	// although no image is visible yet.
	EXPECT_TRUE(hand.Do("tap SmallHintPanel/False")) << "covered from the start";
	game.Pass(0.2);
	std::string words = Read("LoadingPanel_2/Image/Text");
	size_t longest = 0, shortest = 1000;
	for (int i = 0; i < 30; i++) {
		game.Pass(0.1);
		size_t length = Read("LoadingPanel_2/Image/Text").size();
		longest = std::max(longest, length);
		shortest = std::min(shortest, length);
	}
	EXPECT_EQ(longest - shortest, 5u) << "dots after: " << words;
	Clock::Hold pause;
	pause.Begin();
	// About 6.1 seconds have passed since the panel was added (2.9 + 0.2 + 3, and a frame for Do).
	// These 23 lead to 29.1, just short of thirty, and the next one goes past it.
	game.Pass(23);
	EXPECT_TRUE(IsOpen("LoadingPanel_2"));
	game.Pass(1);
	EXPECT_FALSE(IsOpen("LoadingPanel_2")) << "thirty real seconds are over";
	pause.End();
	Do("see GameHintPanel/SuspensionList/1");
}

TEST_F(OverlaysTest, TheWorldWaitsForTheNetwork) {
	Network::Pretend(false);
	LoadPanel::AddPanel("NetworkHintPanel");
	game.Pass(5);
	EXPECT_TRUE(Screen::WorldStands());
	Network::Pretend(true);
	game.Pass(0.05);
	EXPECT_FALSE(IsOpen("NetworkHintPanel"));
	EXPECT_FALSE(Screen::WorldStands());

	Network::Pretend(false);
	LoadPanel::AddPanel("NetworkHintPanel");
	LoadPanel::ClearPanel();
	EXPECT_FALSE(Screen::WorldStands()) << "also when the screen was cleared";
}

} // namespace
