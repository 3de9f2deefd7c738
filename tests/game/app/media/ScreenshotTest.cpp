/*
 * Checks that holding a key writes a PNG file and that a captured part shows the same pixels as
 * that place on the whole screen.
 */
#include "game/app/media/Screenshot.h"

#include "engine/files/Files.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Input.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

TEST(Screenshot, IsTakenWhileItsKeyIsHeld) {
	Game game;
	Scene::Root()->Add<Screenshot>();
	game.Pass(0.1);
	EXPECT_FALSE(Files::Exists(game.data / "ScreenShot.png"));
	Input::PressKey(KeyCode::A, true);
	game.Pass(1 / 60.0);
	EXPECT_TRUE(Files::Read(game.data / "ScreenShot.png").value_or("").starts_with("\x89PNG"));

	// The width 8.9 is cut to 8, so column 7 is the last one and column 8 reads as an empty pixel.
	auto whole = Screenshot::CaptureScreen({0, 0, 1024, 768}), part = Screenshot::CaptureScreen({500, 300, 8.9f, 4});
	EXPECT_EQ(part->Get(7, 3), whole->Get(507, 303));
	EXPECT_NE(part->Get(7, 3), whole->Get(7, 3));
	EXPECT_EQ(part->Get(8, 3), Pixel());
}
