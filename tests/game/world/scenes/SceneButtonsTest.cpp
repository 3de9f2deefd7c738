/*
 * Makes sure the main screen does not cover the scene's own buttons on screens of many shapes. One
 * test taps the buttons and checks the panels they open, another compares positions with the last
 * button of the lower row, and the last folds the lower corner away and back. Both layout tests
 * let some time pass after changing the size, so that positions are read from the new layout.
 */
#include "game/world/MapIds.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/scenes/OnTheMaps.h"

namespace {

class SceneButtonsTest : public OnTheMaps {
protected:
	/// Each can be tapped in its middle, and opens its screen.
	void TapAll() {
		static constexpr std::pair<const char *, const char *> Buttons[] = {
		    {"Export", "ExitPanel"}, {"Snares", "BuddyCabinCapturePanel"}, {"Automatic", "AutomaticAcquisitionPanel"}};
		for (auto [button, panel] : Buttons) {
			Do(std::string("tap SceneMapPanel/FunctionBtn/") + button);
			EXPECT_TRUE(IsOpen(panel)) << button;
			// Closes the panel, which would otherwise lie over the next button.
			Tidy();
		}
	}
};

TEST_F(SceneButtonsTest, TheMainScreensColumnAndArrowsLeaveThemFree) {
	WorldRecords::Progress().PassSceneID = {MapIds::FirstScene, MapIds::HummingSlope};
	for (auto [width, height] :
	     {std::pair(1024, 768), {1440, 960}, {1280, 800}, {1920, 1080}, {2160, 1080}, {2400, 1080}}) {
		SCOPED_TRACE(width);
		UseScreen(width, height, 0);
		// Shown by hand, so that the column is tested with these three in it.
		for (const char *late : {"IslandAssassin", "TotemExchange", "FeastsGift"})
			At(std::string("MainPanel/UpRight/") + late)->Show(true);
		game.Pass(0.2);
		Tidy();
		Do("tap MainPanel/UpRight/More");
		TapAll();
		Do("tap MainPanel/UpRight/ResourceRecovery");
		Tidy();
		Do("tap MainPanel/UpRight/More");
		// The second round of taps is made with the lower right arrow used as well, and the last
		// tap below is for the arrow at the other place.
		Do("tap MainPanel/RightDown/chilun");
		TapAll();
		Do("tap MainPanel/chilun");
	}
}

TEST_F(SceneButtonsTest, TheWholeLowerRowHidesNoneOfThem) {
	WorldRecords::Progress().PassSceneID = {MapIds::FirstScene, MapIds::HummingSlope};
	constexpr int TheMuseum = 11; // the last of the row
	WorldRecords::Progress().OpenFunctionList = {9, 2, 4, 8, 3, 10, 1, TheMuseum};
	MainPanel::Me->SetBtnPosition(TheMuseum);
	MainPanel::Me->OpenFuncton();
	for (auto [width, height] :
	     {std::pair(1024, 768), {1440, 960}, {1280, 800}, {1920, 1080}, {2160, 1080}, {1500, 700}, {2400, 1080}}) {
		UseScreen(width, height, 0);
		game.Pass(0.2);
		NodeRef last = At("MainPanel/RightDown/Museum");
		ASSERT_TRUE(last->Visible());
		for (const char *button : {"Export", "Snares", "Automatic"}) {
			// World positions are multiplied by 100 to compare them with Size: 0.9 apart counts as
			// 90, enough beside a button 80 wide. Being clear in one direction is sufficient.
			Vec3 away = (At(std::string("SceneMapPanel/FunctionBtn/") + button)->WorldPos() - last->WorldPos()) * 100;
			bool isBeside = std::abs(away.x) >= last->Size().x, isAbove = std::abs(away.y) >= last->Size().y;
			EXPECT_TRUE(isBeside || isAbove) << button << " at " << width << " x " << height;
		}
	}
}

TEST_F(SceneButtonsTest, TheLowerCornerFoldsTogetherWithTheTask) {
	const std::string handle = "MainPanel/Contractility_3";
	At(handle)->Show(true);
	// The first tap folds the corner away and the second brings it back; the task must follow both
	// times.
	for (bool isShown : {false, true}) {
		Do("tap " + handle);
		EXPECT_EQ(IsSeen("MainPanel/RightDown"), isShown);
		EXPECT_EQ(IsSeen("SceneMapPanel/TaskData"), isShown);
	}
	Do("tap SceneMapPanel/FunctionBtn/Export");
	Do("tap ExitPanel/False");
	EXPECT_TRUE(!IsOpen("ExitPanel") && IsOpen("SceneMapPanel"));
}

} // namespace
