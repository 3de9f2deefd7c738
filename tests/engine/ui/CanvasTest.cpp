#include "tests/engine/ui/Screen.h"

#include <SDL.h>

namespace {

/// Keeps its node away from the right edge, as screens do whose places depend on the window.
struct KeepsToTheRight : Component {
	Vec2 placedFor;
	void Frame() override {
		if (placedFor == Canvas::Size()) return;
		placedFor = Canvas::Size();
		node->SetLocalPos({placedFor.x / 2 - 100, 0});
	}
};
COMPONENT_NAME(KeepsToTheRight)

/// Once is enough, in the very frame that hears of the new size, wherever the node is fastened.
TEST(Canvas, WhatIsPlacedForANewWindowStaysThere) {
	setenv("SDL_VIDEODRIVER", "dummy", 1); // a window that nobody sees
	ASSERT_TRUE(Video::Open({.width = 683, .height = 740}));
	unsetenv("SDL_VIDEODRIVER");
	Layouts::Define("UIPanel/TestPanel", R"(<panel><node name="a" right="82" width="44" height="44"/></panel>)");
	NodeRef panel = Layouts::Make("UIPanel/TestPanel");
	panel->MoveTo(Canvas::Node());
	panel->Stretch();
	panel->At("a")->Add<KeepsToTheRight>();
	for (int width : {683, 1360, 2400, 700}) {
		SDL_SetWindowSize(SDL_GetWindowFromID(1), width, 740);
		for (int frame = 0; frame < 3; frame++) Engine::Step(1 / 60.0f);
		ASSERT_EQ(Video::Size().x, float(width));
		EXPECT_NEAR(panel->At("a")->LocalPos().x, Canvas::Size().x / 2 - 100, 0.01f) << width;
	}
	Engine::End();
	Video::Close();
}

} // namespace
