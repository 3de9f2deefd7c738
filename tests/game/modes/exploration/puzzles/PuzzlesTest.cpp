/*
 * Plays the torch puzzle and the jigsaw through their panels with taps and drags, as a player
 * would. The fixture enters a map and keeps two counters, which the callbacks given to each
 * panel's Init raise when a puzzle is finished or left. Both tests open their panel several times,
 * so that what lasts between openings, such as the torch in the bag or the laid pieces, is checked
 * as well.
 */
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapJigsawPanel.h"
#include "game/modes/exploration/puzzles/OutMapTorchesPanel.h"
#include "game/ui/LoadPanel.h"
#include "tests/game/modes/exploration/HuntingGround.h"
#include "tests/game/ui/Looks.h"

using namespace NewMap_2;
using testing::IsEmpty;

namespace {

class ExplorationPuzzles : public HuntingGround {
protected:
	void SetUp() override {
		HuntingGround::SetUp();
		Enter({20, 4}, 702363, R"("count": 1)");
	}
	// A command that went through answers with nullopt; anything else fails the test and names the
	// command.
	void Do(const std::string &command) { EXPECT_EQ(PlayHand().Do(command), std::nullopt) << command; }
	// Opening a panel again does not reset these, so the expected values are sums over the whole
	// test.
	int finished = 0, left = 0;
};

TEST_F(ExplorationPuzzles, StonesWaitForATorchAndThenForTheirOrder) {
	constexpr int Torch = 100003;
	auto open = [&] { Open<OutMapTorchesPanel>()->Init([&] { finished++; }, [&] { left++; }); };
	open();
	Game::Pass(0.1);
	EXPECT_THAT(Blemishes(OutMapTorchesPanel::Me->node->At("Unlock")), IsEmpty());
	// Without a torch in the bag the button changes nothing and the lock stays in view.
	Do("tap OutMapTorchesPanel/Unlock/Button");
	EXPECT_TRUE(OutMapTorchesPanel::Me->node->At("Unlock")->Shown());
	Do("tap OutMapTorchesPanel/Unlock/Ret");
	Visit().outBackpack.DropProp_OutMap(PropType::Equipment, Torch, 1);
	open();
	Do("tap OutMapTorchesPanel/Unlock/Button");
	Do("tap OutMapTorchesPanel/Start/Ret");
	EXPECT_EQ(Visit().outBackpack.GetPropCount(PropType::Equipment, Torch), 1) << "he keeps it";

	open();
	// Stones are counted from 0 but their pictures from 1: stone 0 is lit when it shows Stone_1_2.
	auto isLit = [](int stone) {
		return OutMapTorchesPanel::Me->node->Find<Image>(Format("Stones/{0}", stone))->sprite ==
		       LoadSprite::GetNewMapRes(Format("Stone_{0}_2", stone + 1));
	};
	// Taps the button, then looks every tenth of a second for five seconds and notes each stone
	// the first time it is lit. By the end all of them have to be dark again.
	auto watch = [&](const char *button) {
		Do(Format("tap OutMapTorchesPanel/{0}", button));
		std::vector<int> order;
		for (int looks = 0; looks < 50; looks++, Game::Pass(0.1))
			for (int stone = 0; stone < 5; stone++)
				if (isLit(stone) && !std::ranges::count(order, stone)) order.push_back(stone);
		for (int stone = 0; stone < 5; stone++) EXPECT_FALSE(isLit(stone)) << "they go out again";
		return order;
	};
	auto set = [&](int torch, int stone) {
		Do(Format("drag OutMapTorchesPanel/Torches/{0} OutMapTorchesPanel/Stones/{1}/Place", torch, stone));
	};
	auto order = watch("Start/Button");
	// The second entry is read next, so a short list must end the test here. Putting the first
	// torch on the second stone is the wrong order and brings up the failure screen.
	ASSERT_EQ(order.size(), 5u);
	set(0, order[1]);
	EXPECT_THAT(Blemishes(OutMapTorchesPanel::Me->node->At("Fail")), IsEmpty());
	// The order is shown afresh after a failure, so it is watched again; torch 0 then goes to the
	// stone that was lit first, torch 1 to the second, and so on.
	for (int torch = 0; int stone : watch("Fail/Again")) set(torch++, stone);
	EXPECT_EQ(finished, 1);
	EXPECT_THAT(Blemishes(OutMapTorchesPanel::Me->node->At("Success")), IsEmpty());
	Do("tap OutMapTorchesPanel/Success/Button");
	// One for Unlock/Ret, one for Start/Ret and one for Success/Button.
	EXPECT_EQ(left, 3);
	EXPECT_FALSE(OutMapTorchesPanel::Me);
}

/// Piece 31 + n belongs into place n.
TEST_F(ExplorationPuzzles, TheJigsawKeepsWhatIsDoneAndTakesEachPieceInOnePlace) {
	auto open = [&](JigsawType type) {
		Open<OutMapJigsawPanel>()->Init(
		    2, [&] { finished++; }, type, [&] { left++; }, 0);
		Game::Pass(0.2);
	};
	auto &jigsaw = Visit().jigsawInfo;
	// Drags a piece onto a place, scrolling the list one tap to the right after each try until the
	// schedule contains the piece. Afterwards it scrolls all the way back, because the next call
	// starts its search from the left end.
	auto lay = [&](int piece, int place) {
		auto index = std::ranges::find(jigsaw.DebrisList, piece) - jigsaw.DebrisList.begin();
		std::string entry = Format("OutMapJigsawPanel/Scroll View/Viewport/Content/{0}/Image", int(index));
		for (int taps = 0; taps < 18 && !std::ranges::count(jigsaw.JigsawSchedule, piece); taps++) {
			PlayHand().Do(Format("drag [{0}] OutMapJigsawPanel/Board/{1}", entry, place)); // unless it is out of reach
			Do("tap OutMapJigsawPanel/Right");
		}
		for (int taps = 0; taps < 18; taps++) Do("tap OutMapJigsawPanel/Left");
	};
	open(JigsawType::新副本);
	EXPECT_EQ(jigsaw.DebrisList.size(), 16u);
	EXPECT_THAT(Blemishes(OutMapJigsawPanel::Me->node), IsEmpty());
	TakePicture("OutMapJigsawPanel");
	// Nine places take the pieces 31 to 39, so 41 belongs nowhere. The board accepts it all the
	// same and does not give the mistake away.
	lay(41, 0);
	EXPECT_EQ(jigsaw.JigsawSchedule[0], 41) << "one that looks right";
	lay(32, 1);
	Do("tap OutMapJigsawPanel/Ret");
	EXPECT_EQ(left, 1);
	// Piece 32 was laid before the panel was closed, so finding it now shows that the schedule
	// outlives the panel.
	open(JigsawType::新副本);
	EXPECT_EQ(jigsaw.JigsawSchedule[1], 32);
	Do("tap OutMapJigsawPanel/GluingBtn");
	EXPECT_EQ(finished, 0);
	// Place 1 is left out since 32 still lies there. Place 0 gets 31 in exchange for the wrong 41.
	for (int place = 0; place < 9; place++)
		if (place != 1) lay(31 + place, place);
	Do("tap OutMapJigsawPanel/GluingBtn");
	EXPECT_EQ(finished, 1);
	EXPECT_EQ(left, 2);
	EXPECT_FALSE(OutMapJigsawPanel::Me);

	open(JigsawType::解迷);
	// Place 1 holds piece 32 in the other jigsaw, so a mix-up of the two would show here.
	EXPECT_TRUE(OutMapJigsawPanel::Me->node->At("Board/1")->Children().size() <= 1) << "this one begins anew";
	EXPECT_EQ(jigsaw.JigsawSchedule[1], 32) << "and leaves the other alone";
}

} // namespace
