/*
 * Compares the screen as it was built up by drawing only what changed with the same moment drawn
 * whole, pixel by pixel. It does so while panels open and close, and again on three maps.
 */
#include "engine/App.h"
#include "engine/base/Texts.h"
#include "engine/draw/Video.h"
#include "engine/plays/PlayHand.h"
#include "game/ui/LoadPanel.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

/// Whatever changes on the screen is drawn again, and what is drawn in parts looks as if it had been drawn whole.
TEST(Redraw, LeavesNothingBehind) {
	Game game;
	game.Begin("settled");
	bool hasDisplay = std::getenv("DISPLAY");
	const int visible = hasDisplay ? 12 : 0; // a graphics card rounds colours
	// SDL reads this when video is opened, so it is set just before and taken away again right
	// after.
	if (!hasDisplay) setenv("SDL_VIDEODRIVER", "dummy", 1);
	ASSERT_TRUE(Video::Open({.width = 1024, .height = 768}));
	if (!hasDisplay) unsetenv("SDL_VIDEODRIVER");
	auto watch = [&](const std::string &what) {
		for (int frame = 0; frame < 20; frame++) {
			App::Frame(1 / 60.0f);
			// Compares frames 0, 5, 10 and 15; between them changes are only drawn in parts.
			if (frame % 5) continue;
			Bitmap parts = Video::Shown();
			Video::Redraw();
			// No time passes in this frame, so nothing moves between the two pictures.
			App::Frame(0);
			Bitmap whole = Video::Shown();
			ASSERT_EQ(parts.pixels.size(), whole.pixels.size());
			// Two blank pictures would be equal too, and prove nothing.
			ASSERT_TRUE(std::ranges::any_of(whole.pixels, [&](const Pixel &p) { return p.r != whole.pixels[0].r; }));
			int wrong = 0;
			for (size_t i = 0; i < whole.pixels.size(); i++) {
				const Pixel &a = parts.pixels[i], &b = whole.pixels[i];
				// Differences of 4 in each of three colours make 12, which still passes on a
				// graphics card.
				wrong += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > visible;
			}
			EXPECT_EQ(wrong, 0) << what << ", frame " << frame;
		}
	};
	for (const char *line : {"wait 1", "tap MainPanel/RightDown/Bag", "wait 1", "back", "tap MainPanel/RightDown/Pet"}) {
		PlayHand().Do(line);
		watch(line);
	}
	for (int map : {MapIds::FirstScene, MapIds::WorldMap, MapIds::Volcano}) {
		MapJumpModule::MapJump(map, true);
		Game::Pass(3);
		LoadPanel::ClearPanel();
		watch("map " + AsText(map));
	}
}
