/*
 * Tests how the manager shows windows one at a time. A window made by Window writes its name into
 * story when it is shown and a dot when its callback runs, and it counts as finished once Close
 * has emptied open. So story holds the order of events: "a.b" means that a was shown and finished,
 * and b is up.
 */
#include "game/ui/PopupWindowManager.h"
#include "engine/scene/Hold.h"
#include "tests/game/ui/Playing.h"
#include "tests/game/ui/UnseenScreen.h"

namespace {

class PopupWindowTest : public PlayingTest {
protected:
	std::string story;
	std::string open; ///< the window that is shown

	PopupWindow Window(const char *name, float delay = 0) {
		return {.popup = [this, name] { story += open = name; },
		        .finished = [this] { return open.empty(); },
		        .callback = [this] { story += "."; },
		        .awaitSeconds = delay};
	}
	static void Show(std::vector<PopupWindow> windows) {
		Singleton<PopupWindowManager>::Instance->PopupWindow(std::move(windows));
	}
	void Close() {
		open.clear();
		game.Pass(0.05);
	}
};

TEST_F(PopupWindowTest, WindowsFollowEachOther) {
	Show({Window("a"), Window("b", 0.5f)});
	// This comes in a call of its own, yet has to wait behind a and b.
	Show({Window("c")});
	game.Pass(1);
	EXPECT_EQ(story, "a");
	Clock::Hold pause;
	pause.Begin(); // delays count real time
	Close();
	EXPECT_EQ(story, "a.");
	game.Pass(0.5);
	EXPECT_EQ(story, "a.b");
	LoadPanel::AddPanel("QuitPanel");
	Close();
	game.Pass(1);
	EXPECT_EQ(story, "a.b.") << "the next ones need a free screen";
	LoadPanel::ClosePanel("QuitPanel");
	// The queue has to wait for this screen as well, for as long as the object lives.
	auto still = std::make_unique<UnseenScreen>();
	game.Pass(0.1);
	EXPECT_EQ(story, "a.b.");
	still = nullptr;
	game.Pass(0.1);
	EXPECT_EQ(story, "a.b.c");
	Close();
	Show({Window("d")});
	game.Pass(0.1);
	EXPECT_EQ(story, "a.b.c.d");
}

TEST_F(PopupWindowTest, ADialogThatComesBetweenTwoIsWaitedFor) {
	Show({Window("a"), Window("b", 0.1f)});
	game.Pass(0.1);
	Close();
	LoadPanel::AddPanel("QuitPanel");
	// The delay of b is long over by then, so only the dialog holds it back.
	game.Pass(1);
	EXPECT_EQ(story, "a.");
	LoadPanel::ClosePanel("QuitPanel");
	game.Pass(0.1);
	EXPECT_EQ(story, "a.b");
}

TEST_F(PopupWindowTest, AFaultyWindowHoldsNobodyUp) {
	PopupWindow endless = Window("a"), failing = Window("b"), empty;
	endless.finished = {};
	failing.popup = [] { throw std::runtime_error("no such window"); };
	failing.finished = []() -> bool { throw std::runtime_error("nor can it be asked"); };
	Show({endless, failing, empty, Window("c")});
	game.Pass(0.3);
	// The first counts as finished at once, having no way to be asked. The second cannot write its
	// name, but its callback still adds a dot; the empty one adds nothing, and c follows.
	EXPECT_EQ(story, "a..c");
}

} // namespace
