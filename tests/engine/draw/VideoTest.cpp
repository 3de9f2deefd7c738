/*
 * Opens windows on SDL's dummy driver, so that no display is needed, and checks events, partial
 * redrawing, the remembered window size and a failed opening. The driver is chosen through an
 * environment variable, which has to be set before Video::Open and is removed again for later
 * tests. FrameMemory, which compares the strokes of two frames, is tested by itself without a
 * window.
 */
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
	// Drops the events that opening the window has caused, so that the list below starts with the
	// first one pushed.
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
	// Comes while the first finger is still down, so it needs a number of its own.
	push([](SDL_Event &e) { e.type = SDL_FINGERDOWN, e.tfinger.fingerId = 12, e.tfinger.x = 1; });
	push([](SDL_Event &e) { e.type = SDL_FINGERUP, e.tfinger.fingerId = 77; });
	push([](SDL_Event &e) { e.type = SDL_FINGERMOTION, e.tfinger.fingerId = 77; }); // no longer down
	push([](SDL_Event &e) { e.type = SDL_KEYDOWN, e.key.keysym.sym = SDLK_ESCAPE; });
	push([](SDL_Event &e) { e.type = SDL_KEYDOWN, e.key.keysym.sym = SDLK_F5; });
	push([](SDL_Event &e) { e.type = SDL_TEXTINPUT, std::strcpy(e.text.text, "小明"); });
	// Ctrl+V below is expected to arrive as typed text while text is being entered.
	Video::TextEntry(true);
	SDL_SetClipboardText("KELD0123");
	push([](SDL_Event &e) { e.type = SDL_KEYDOWN, e.key.keysym.sym = SDLK_v, e.key.keysym.mod = KMOD_LCTRL; });
	push([](SDL_Event &e) { e.type = SDL_QUIT; });
	auto events = Video::TakeEvents();
	using Kind = Video::Event::Kind;
	std::vector<Kind> kinds;
	for (auto &event : events) kinds.push_back(event.kind);
	// Ten events went in and eight come out: the motion of a lifted finger and F5 are left out.
	ASSERT_EQ(kinds, (std::vector{Kind::Press, Kind::Press, Kind::Press, Kind::Release, Kind::KeyDown, Kind::Typed,
	                              Kind::Typed, Kind::Quit}));
	// SDL counts from the top and the game from the bottom: 600 - 20 = 580.
	EXPECT_EQ(events[0].point, (Vec2{10, 580}));
	// SDL gives touches as fractions of the window: 0.5 × 800 = 400, and 600 - 0.25 × 600 = 450.
	EXPECT_EQ(events[1].point, (Vec2{400, 450}));
	// SDL's ids 77 and 12 become 0 and 1 in order of arrival, and the release still carries the
	// number of its press.
	EXPECT_EQ(events[1].finger, 0);
	EXPECT_EQ(events[2].finger, 1);
	EXPECT_EQ(events[3].finger, 0);
	EXPECT_EQ(events[4].key, KeyCode::Back);
	EXPECT_EQ(events[5].text, "小明");
	EXPECT_EQ(events[6].text, "KELD0123") << "pasted";
	Video::Close();
}

/// What a frame draws again, as the painter is told it.
TEST(Video, DrawsOnlyWhatHasChanged) {
	setenv("SDL_VIDEODRIVER", "dummy", 1);
	ASSERT_TRUE(Video::Open({.width = 800, .height = 600}));
	unsetenv("SDL_VIDEODRIVER");
	Rect moving{10, 10, 50, 50}, still{400, 300, 100, 100};
	Color color;
	int looks = 0;
	// Returns how often the drawing function ran: once to learn the strokes, then again for what
	// has to be drawn.
	auto show = [&] {
		looks = 0;
		Video::Show([&](Painter &painter) {
			EXPECT_EQ(painter.Size(), (Vec2{800, 600}));
			looks++;
			painter.Plain({}, still, {0, 0, 1, 1});
			painter.Plain({}, moving, color);
		});
		return looks;
	};
	EXPECT_EQ(show(), 2) << "a look, and the whole screen";
	EXPECT_EQ(show(), 1) << "a look is enough";
	moving.x = 700;
	EXPECT_GE(show(), 2) << "where it was and where it is, or all of it";
	color.r = 0.5f;
	EXPECT_EQ(show(), 2);
	// Nothing has moved or changed colour here, so the second run comes from this call alone.
	Video::Redraw();
	EXPECT_EQ(show(), 2);
	Video::Close();
}

TEST(FrameMemoryTest, FindsWhatCameWentOrMoved) {
	using Stroke = FrameMemory::Stroke;
	const Rect screen{0, 0, 1000, 1000};
	// A stroke is a number that tells what is drawn and the area that it covers; their order in
	// the list is the order of drawing.
	const Stroke sea{1, screen}, gull{2, {100, 100, 10, 10}}, boat{3, {500, 500, 20, 20}}, sun{4, {900, 900, 50, 50}};
	FrameMemory memory;
	// A changed area is widened by 2 pixels on each side: the gull at 100 with a width of 10
	// becomes 98 with a width of 14.
	auto around = [](const Stroke &stroke) {
		return Rect{stroke.pixels.x - 2, stroke.pixels.y - 2, stroke.pixels.w + 4, stroke.pixels.h + 4};
	};
	// Each call compares with the strokes of the call before, so these lines depend on their
	// order. With nothing remembered the whole screen has changed.
	EXPECT_EQ(memory.Changes({sea, gull, boat}, screen), std::vector{screen});
	EXPECT_EQ(memory.Changes({sea, gull, boat, sun}, screen), std::vector{around(sun)});
	EXPECT_EQ(memory.Changes({sea, boat, sun}, screen), std::vector{around(gull)});
	EXPECT_EQ(memory.Changes({sea, sun, boat}, screen), (std::vector{around(sun), around(boat)})) << "which lies above";
	EXPECT_EQ(memory.Changes({sea, sun, boat}, screen), std::vector<Rect>());
	memory.Forget();
	EXPECT_EQ(memory.Changes({sea, sun, boat}, screen), std::vector{screen});
}

TEST(Video, TheWindowFitsTheScreenAndComesBackAsItWasLeft) {
	setenv("SDL_VIDEODRIVER", "dummy", 1); // its screen has 1024 x 768
	TempFolder folder;
	std::string memory = folder / "window.txt";
	ASSERT_TRUE(Video::Open({.memory = memory}));
	Vec2 first = Video::Size();
	EXPECT_TRUE(first.x > 960 && first.x <= 1024 && first.y > 700 && first.y <= 768 - 30) << first.x << " " << first.y;
	// The window is searched for by its id, and SDL returns null for ids that are not in use.
	for (int id = 1; id < 1000; id++)
		if (SDL_Window *window = SDL_GetWindowFromID(id)) SDL_SetWindowSize(window, 700, 500);
	Video::Close();
	ASSERT_TRUE(Video::Open({.memory = memory}));
	EXPECT_EQ(Video::Size(), (Vec2{700, 500}));
	Video::Close();
	// None of these is a size that can be used, and each has to lead to a window between 480 and
	// the first width.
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
	// The listener writes into a local string, so it is taken away before that string is gone.
	ListenToReports({});
	EXPECT_NE(said.find("No window can be opened"), said.npos) << said;
	// Without an open video there is nothing to draw with, and the result is null.
	EXPECT_EQ(Video::Picture({4, 4}, [](Painter &) {}), nullptr);
}

} // namespace
