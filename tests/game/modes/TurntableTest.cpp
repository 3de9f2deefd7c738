/*
 * Checks where a single spin comes to rest, then plays the panel around it. The first test steps
 * many seeded spins to a stop and compares their resting place with what they report. The other
 * two log in with a known number of diamonds, tap through the panel and what it opens, and gather
 * the callbacks' answers in one string, so that an early or doubled answer shows.
 */
#include "game/app/Words.h"
#include "game/modes/minigames/CommonTurntablePanel.h"
#include "game/modes/minigames/TurntableSpin.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Playing.h"

using MiniGame_Common::CommonTurntablePanel;

namespace {

TEST(TurntableSpin, StopsInTheWinningSectorExactlyWhenItWins) {
	constexpr int Seeds = 600;
	for (int cells : {1, 2, 4, 6, 12}) {
		int wins = 0;
		for (int seed = 0; seed < Seeds; seed++) {
			Random::Seed(seed);
			TurntableSpin spin(cells, CommonTurntablePanel::DrawWinningSpin(cells) == 1);
			// The step runs from 1/20 to 1/119 of a second with the seed, so the result has to
			// hold at many frame rates.
			float step = 1 / float(20 + seed % 100), seconds = 0;
			for (; !spin.HasStopped() && seconds < 15; seconds += step) spin.Turn(step);
			ASSERT_TRUE(spin.HasStopped()) << "nobody waits that long; " << cells << " sectors, seed " << seed;
			float fromTop = std::min(spin.Angle(), 360 - spin.Angle());
			ASSERT_EQ(fromTop < 180 / float(cells), spin.Wins()) << cells << " sectors, seed " << seed;
			// With 12 sectors half a sector is 15 degrees, and a miss must rest more than 20 from
			// the top. With one sector a miss would need more than 185, which fromTop cannot
			// reach, so each of those spins has to win.
			if (!spin.Wins()) ASSERT_GT(fromTop, 180 / float(cells) + 5) << "taken for a win; seed " << seed;
			wins += spin.Wins();
		}
		EXPECT_NEAR(double(wins) / Seeds, 1.0 / cells, 0.06);
	}
}

using Turntable = PlayingTest;

TEST_F(Turntable, AMissCanBeSpunAgainAndDecliningAsksFirst) {
	game.Begin("ashore");
	Online::LogIn(game, 25);
	std::string answers;
	Open<CommonTurntablePanel>()->Init(
	    10000, [&] { answers += "won"; }, [&] { answers += "lost"; }, 12);
	// The second tap falls while the wheel turns and must use up nothing: the count still reads 10
	// afterwards.
	for (int twice = 0; twice < 2; twice++) Do("tap CommonTurntablePanel/True");
	Do("wait 12");
	EXPECT_EQ(Read("CommonTurntablePanel/True/Times"), Word(1598) + "10");

	Do("tap CommonTurntablePanel/True");
	EXPECT_EQ(Clock::Scale(), 0);
	Do("tap [AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go]");
	Do("wait 12");
	EXPECT_EQ(Read("CommonTurntablePanel/True/Times"), Word(1598) + "9");
	EXPECT_EQ(answers, "");

	Do("tap CommonTurntablePanel/True");
	Do("tap AdFunctionPanel/Ret");
	Do("tap SmallHintPanel/False");
	EXPECT_EQ(answers, "") << "he only wanted to know what it costs";
	Do("tap CommonTurntablePanel/Ret");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(answers, "lost");
	EXPECT_EQ(Clock::Scale(), 1);
	EXPECT_FALSE(IsOpen("CommonTurntablePanel"));
}

TEST_F(Turntable, NoSpinIsLostByClosingWhileItTurnsNorByFetchingDiamonds) {
	game.Begin("ashore");
	Online::LogIn(game, 5);
	std::string answers;
	Open<CommonTurntablePanel>()->Init(
	    2, [&] { answers += "won"; }, [&] { answers += "lost"; }, 2);
	Do("tap CommonTurntablePanel/True");
	Do("wait 0.12"); // the pointer crosses the winning half
	Do("tap CommonTurntablePanel/Ret");
	EXPECT_EQ(Read("CommonTurntablePanel/True/Times"), Word(1598) + "10");
	// With two sectors the winning half reaches 90 degrees to either side of the top, so more than
	// 90 is a miss.
	float angle = LoadPanel::GetPanelTrans("CommonTurntablePanel")->At("Turntable/Image")->angles.z;
	EXPECT_GT(std::min(angle, 360 - angle), 90) << "it stands where the spin would have ended";

	Do("tap CommonTurntablePanel/True");
	Do("tap [AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go]");
	EXPECT_TRUE(IsOpen("ShopPanel"));
	LoadPanel::ClosePanel("ShopPanel");
	EXPECT_TRUE(IsOpen("AdFunctionPanel")) << "he can pay now";
	EXPECT_EQ(answers, "");
}

} // namespace
