#include "engine/draw/Video.h"

#include "engine/base/Report.h"
#include "engine/files/Files.h"
#include "tests/TempFolder.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstring>

namespace {

TEST(Video, TellsWhatThePlayerDoes) {
	setenv("SDL_VIDEODRIVER", "dummy", 1); // a window that nobody sees
	ASSERT_TRUE(Video::Open({.width = 800, .height = 600}));
	unsetenv("SDL_VIDEODRIVER");
	Video::TakeEvents();
	auto push = [](auto change) {
		SDL_Event event{};
		change(event);
		SDL_PushEvent(&event);
	};
	push([](SDL_Event &e) {
		e.type = SDL_MOUSEBUTTONDOWN, e.button.button = SDL_BUTTON_LEFT, e.button.x = 10, e.button.y = 20;
	});
	push([](SDL_Event &e) {
		e.type = SDL_FINGERDOWN, e.tfinger.fingerId = 77, e.tfinger.x = 0.5f, e.tfinger.y = 0.25f;
	});
	push([](SDL_Event &e) { e.type = SDL_FINGERDOWN, e.tfinger.fingerId = 12, e.tfinger.x = 1; });
	push([](SDL_Event &e) { e.type = SDL_FINGERUP, e.tfinger.fingerId = 77; });
	push([](SDL_Event &e) { e.type = SDL_FINGERMOTION, e.tfinger.fingerId = 77; }); // no longer down
	push([](SDL_Event &e) { e.type = SDL_KEYDOWN, e.key.keysym.sym = SDLK_ESCAPE; });
	push([](SDL_Event &e) { e.type = SDL_KEYDOWN, e.key.keysym.sym = SDLK_F5; });
	push([](SDL_Event &e) { e.type = SDL_TEXTINPUT, std::strcpy(e.text.text, "小明"); });
	push([](SDL_Event &e) { e.type = SDL_QUIT; });
	auto events = Video::TakeEvents();
	using Kind = Video::Event::Kind;
	std::vector<Kind> kinds;
	for (auto &event : events) kinds.push_back(event.kind);
	ASSERT_EQ(kinds, (std::vector{Kind::Press, Kind::Press, Kind::Press, Kind::Release, Kind::KeyDown, Kind::Typed,
	                              Kind::Quit}));
	EXPECT_EQ(events[0].point, (Vec2{10, 580}));
	EXPECT_EQ(events[1].point, (Vec2{400, 450}));
	EXPECT_EQ(events[1].finger, 0);
	EXPECT_EQ(events[2].finger, 1);
	EXPECT_EQ(events[3].finger, 0);
	EXPECT_EQ(events[4].key, KeyCode::Back);
	EXPECT_EQ(events[5].text, "小明");
	int drawn = 0;
	Video::Show([&](Painter &painter) { drawn += int(painter.Size().x); });
	EXPECT_EQ(drawn, 800);
	Video::Close();
}

TEST(Video, TheWindowFitsTheScreenAndComesBackAsItWasLeft) {
	setenv("SDL_VIDEODRIVER", "dummy", 1); // its screen has 1024 x 768
	TempFolder folder;
	std::string memory = folder / "window.txt";
	ASSERT_TRUE(Video::Open({.memory = memory}));
	Vec2 first = Video::Size();
	EXPECT_TRUE(first.x > 960 && first.x <= 1024 && first.y > 700 && first.y <= 768 - 30) << first.x << " " << first.y;
	for (int id = 1; id < 1000; id++)
		if (SDL_Window *window = SDL_GetWindowFromID(id)) SDL_SetWindowSize(window, 700, 500);
	Video::Close();
	ASSERT_TRUE(Video::Open({.memory = memory}));
	EXPECT_EQ(Video::Size(), (Vec2{700, 500}));
	Video::Close();
	for (const char *odd : {"", "x", "-5x0", "99999999999x7", "90000x90000", "whole screens"}) {
		Files::Write(memory, odd);
		ASSERT_TRUE(Video::Open({.memory = memory})) << odd;
		EXPECT_TRUE(Video::Size().x >= 480 && Video::Size().x <= first.x && Video::Size().y <= first.y) << odd;
		Video::Close();
	}
	unsetenv("SDL_VIDEODRIVER");
}

TEST(Video, NeedsADisplayForAWindow) {
	std::string said;
	ListenToReports([&](Severity, std::string_view text) { said += text; });
	setenv("SDL_VIDEODRIVER", "none-such", 1);
	EXPECT_FALSE(Video::Open({}));
	unsetenv("SDL_VIDEODRIVER");
	ListenToReports({});
	EXPECT_NE(said.find("No window can be opened"), said.npos) << said;
	EXPECT_EQ(Video::Picture({4, 4}, [](Painter &) {}), nullptr);
}

} // namespace
