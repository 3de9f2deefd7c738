/*
 * Drives the game's message and question dialogs with simulated taps and checks which answer runs,
 * when a dialog closes and which message shows after it. The fixture gathers the words of the
 * callbacks in one string, so the choice and the order of answers are compared together. A test
 * fills a panel through one of its Init variants, lets game time pass and then taps a button by
 * its path. The time between steps matters: a tap that comes right after one message has taken the
 * place of another is expected to be ignored.
 */
#include "engine/scene/Hold.h"
#include "engine/ui/Input.h"
#include "game/save/PlayerData.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/game/ui/Playing.h"
#include "tests/game/ui/UnseenScreen.h"

namespace {

class ConfirmTest : public PlayingTest {
protected:
	std::string done;
	// Builds a callback that appends its word when it runs. The lambda keeps the bare pointer and
	// the fixture, so the text must outlive the panel; string literals do.
	std::function<void()> Note(const char *what) {
		return [this, what] { done += what; };
	}
	// Me is read after AddPanel, so the result is the panel that is current then. A reference from
	// an earlier call can belong to a message that is now covered.
	static SmallHintPanel &Open() {
		LoadPanel::AddPanel("SmallHintPanel");
		return **SmallHintPanel::Me;
	}
};

TEST_F(ConfirmTest, ButtonsDoWhatTheyAreFor) {
	// Under a stopping screen Init_2 takes a tap only with ignoresStop. Init_3 with ignoresStop
	// then answers to True alone: False and Ret do nothing and leave the panel open.
	struct {
		int with;
		const char *button;
		bool stopped, ignoresStop;
		const char *done;
		bool closed;
	} cases[] = {
	    {1, "True", false, false, "yes", true}, {1, "False", false, false, "", true},
	    {2, "True", false, false, "yes", true}, {2, "False", false, false, "", true},
	    {3, "False", false, false, "no", true}, {3, "Ret", false, false, "", true},
	    {2, "True", true, false, "", false},    {2, "True", true, true, "yes", true},
	    {2, "False", true, true, "", true},     {3, "True", true, true, "yes", true},
	    {3, "False", true, true, "", false},    {3, "Ret", true, true, "", false},
	};
	for (auto &c : cases) {
		SCOPED_TRACE(std::string("Init_") + std::to_string(c.with) + " " + c.button + (c.stopped ? " stopped" : ""));
		SmallHintPanel &panel = Open();
		done.clear();
		if (c.with == 1) panel.Init("", "", Note("yes"));
		if (c.with == 2) panel.Init_2("", "", "go", "stay", Note("yes"), Align::MiddleCenter, c.ignoresStop);
		if (c.with == 3)
			panel.Init_3("", "", "go", "stay", Note("yes"), Note("no"), Align::MiddleCenter, c.ignoresStop);
		// Made after the panel is filled and gone at the end of the round, so no row hands its
		// screen to the next.
		UnseenScreen above(c.stopped ? 0 : 1);
		Do(std::string("tap SmallHintPanel/") + c.button);
		EXPECT_EQ(done, c.done);
		EXPECT_EQ(IsOpen("SmallHintPanel"), !c.closed);
		// Rows whose tap has no effect leave the panel open; without this the next round would
		// open its message on top of it.
		LoadPanel::ClosePanel("SmallHintPanel");
	}
}

TEST_F(ConfirmTest, OverAScreenThatHasStoppedTheWorldItCanBeAnswered) {
	UnseenScreen below;
	// The screen lies under the dialog here, so the three buttons work although ignoresStop is not
	// passed. done is not cleared between rounds: True adds "yes", False adds "no" and Ret adds
	// nothing.
	below.node->SetOrder(0);
	for (const char *button : {"True", "False", "Ret"}) {
		Open().Init_3("", "", "go", "stay", Note("yes"), Note("no"));
		Do(std::string("tap SmallHintPanel/") + button);
		EXPECT_FALSE(IsOpen("SmallHintPanel")) << button;
	}
	EXPECT_EQ(done, "yesno");
}

TEST_F(ConfirmTest, AFingerOnItsWayDoesNotAnswerTheMessageThatTakesAQuestionsPlace) {
	Open().Init_2("", "sell it?", "go", "stay", Note("sold"));
	Do("wait 1");
	// The first question has stood for a second, but its successor needs a wait of its own. The
	// tap right after the change answers neither of them, and the one after that reaches "a call".
	Open().Init_2("", "a call", "go", "stay", Note("gone"));
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(done, "");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(done, "gone");
}

TEST_F(ConfirmTest, AnAnswerMayAskTheNextQuestion) {
	// The callback fills a panel while the first question is still being answered, so the closing
	// that belongs to the first must not take the second with it.
	Open().Init_2("", "first", "go", "stay", [this] { Open().Init_2("", "second", "go", "", Note("yes")); });
	Do("tap SmallHintPanel/True");
	Do("see SmallHintPanel/Desc second");
	EXPECT_EQ(SmallHintPanel::Me->node->Child("True")->LocalPos().x, 0) << "a single button stands in the middle";
	Do("tap SmallHintPanel/True");
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
	EXPECT_EQ(done, "yes");

	LoadPanel::AddPanel("SecondaryConfirmationPanel");
	// One callback gets both answers as a bool, and the second question refills the same panel
	// without AddPanel. Cancel arrives as false, which adds " no" to the "yes" of the first half.
	SecondaryConfirmationPanel::Me->Init("first", [this](bool first) {
		EXPECT_TRUE(first);
		SecondaryConfirmationPanel::Me->Init("second", [this](bool second) { done += second ? " yes" : " no"; });
	});
	Do("tap SecondaryConfirmationPanel/True");
	Do("see SecondaryConfirmationPanel/Desc second");
	Do("tap SecondaryConfirmationPanel/Cancel");
	EXPECT_FALSE(IsOpen("SecondaryConfirmationPanel"));
	EXPECT_EQ(done, "yes no");
}

TEST_F(ConfirmTest, WhatComesByItselfTakesNoPlaceOfAnOpenQuestion) {
	game.Pass(0.1);
	Open().Init_3("", "Buy it?", "yes", "no", Note("bought "), {});
	// Changed by hand after Init. Ret must still be hidden when the question comes back, so an
	// interruption has to keep the panel's state and not just its text.
	SmallHintPanel::Me->node->At("Ret")->Show(false);
	Open().Init_2("", "The cup begins.", "ok", "", Note("seen "));
	game.Pass(0.02);
	Vec2 place = Canvas::ToScreen(SmallHintPanel::Me->node->Child("True")->WorldPos());
	Input::Press(place); // was on its way to the first
	Input::Release();
	game.Pass(0.6);
	EXPECT_EQ(done, "");
	Do("is SmallHintPanel/Desc The cup begins.");
	Do("tap SmallHintPanel/True");
	Do("is SmallHintPanel/Desc Buy it?");
	Do("gone SmallHintPanel/Ret");
	Do("wait 0.6");
	Do("tap SmallHintPanel/True");
	// The later message is answered first, then the question it had covered.
	EXPECT_EQ(done, "seen bought ");
	EXPECT_FALSE(LoadPanel::ExistenceOtherPanel("MainPanel"));

	int panels = Canvas::Node()->Count();
	for (int i = 0; i < 9; i++) { // nobody reads the same again
		// Nine messages with two texts, "and once" for even i and "once" for odd i. Repeats must
		// not pile up, so two taps are enough to empty the screen.
		Open().Init("", i % 2 ? "once" : "and once", {});
		game.Pass(0.02);
	}
	EXPECT_LE(Canvas::Node()->Count(), panels + 3);
	for (int i = 0; i < 2; i++) {
		game.Pass(0.6);
		Do("tap SmallHintPanel/True");
	}
	EXPECT_FALSE(IsOpen("SmallHintPanel"));

	// The reference is kept because Me moves on to "a call". The covered message is closed by its
	// node, and answering the upper one must not bring it back.
	SmallHintPanel &over = Open();
	over.Init("", "over by then", {});
	Open().Init_2("", "a call", "ok", "", {});
	LoadPanel::ClosePanel(over.node);
	game.Pass(0.6);
	Do("tap SmallHintPanel/True");
	EXPECT_FALSE(IsOpen("SmallHintPanel"));

	Open().Init("", "sell it?", Note("sold "));
	Open().Init_2("", "a call", "ok", "", {});
	SmallHintPanel::Me->SetAutoClose(true, 1);
	// The call closes itself after one second, so this tap falls about 0.05 seconds after "sell
	// it?" has come back, too soon to sell.
	game.Pass(1.05);
	Do("tap SmallHintPanel/True"); // it was on its way to the message that has gone by itself
	EXPECT_EQ(done, "seen bought ");
	LoadPanel::ClosePanel("SmallHintPanel");

	for (const char *text : {"one", "two"}) Open().Init("", text, {});
	LoadPanel::ClosePanel("SmallHintPanel"); // whoever needs the screen sweeps all of them
	EXPECT_FALSE(IsOpen("SmallHintPanel"));

	// The two kinds are opened in turn, and each must uncover its own earlier message: "rules"
	// first, then "report".
	for (const char *text : {"report", "rules"}) {
		LoadPanel::AddPanel("LongHintPanel");
		LongHintPanel::Me->Init("", text, Note(text));
		LoadPanel::AddPanel("ShowHintInfoPanel");
		ShowHintInfoPanel::Me->Init("", text);
	}
	done.clear();
	for (const char *text : {"rules", "report"}) {
		Do(std::string("is ShowHintInfoPanel/Desc ") + text);
		Do("tap ShowHintInfoPanel/Button");
		Do("wait 0.6");
	}
	for (int i = 0; i < 2; i++) {
		Do("tap LongHintPanel/Content/TrueBtn");
		Do("wait 0.6");
	}
	EXPECT_EQ(done, "rulesreport");
}

TEST_F(ConfirmTest, AFailingAnswerStillCloses) {
	// The panel must close whether the callback returns or throws. An exception that got out of Do
	// would fail the test as well.
	Open().Init("", "", [] { throw std::runtime_error("no such thing"); });
	Do("tap SmallHintPanel/True");
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
}

TEST_F(ConfirmTest, ClosesByItselfOrWaits) {
	Open().Init_2("", "", "好", "", Note("yes"));
	// Half a second is raised to a whole one: at 0.9 the panel still stands with a count of 0, at
	// 1.1 it is gone.
	SmallHintPanel::Me->SetAutoClose(true, 0.5f);
	game.Pass(0.9);
	Do("is SmallHintPanel/True/Text 好(0)");
	game.Pass(0.2);
	EXPECT_FALSE(IsOpen("SmallHintPanel")) << "after a second at the least";

	Open().Init_2("", "", "好", "不", Note("yes"));
	SmallHintPanel::Me->SetAutoClose(true, 1);
	// This prevails over the automatic closing after one second. With 2.5 seconds left the label
	// reads 2 and a tap does nothing; the number goes away once the button works.
	SmallHintPanel::Me->SetTrueButtonShowTime(3);
	game.Pass(0.5);
	Do("is SmallHintPanel/True/Text 好(2)");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(done, "");
	game.Pass(2);
	Do("is SmallHintPanel/True/Text 好");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(done, "yes");

	// The next question has nothing of the last one's haste.
	Open().Init_2("", "", "好", "", {});
	SmallHintPanel::Me->SetAutoClose(true, 1);
	Open().Init_2("", "", "好", "不", {});
	game.Pass(3);
	EXPECT_TRUE(IsOpen("SmallHintPanel"));
}

TEST_F(ConfirmTest, ADoubleTapDoesNotAnswerTheNextQuestionToo) {
	Open().Init_2("", "", "yes", "no", [&] {
		done += "first ";
		Open().Init_2("", "", "yes", "no", [&] { done += "second"; });
	});
	game.Pass(0.02);
	Vec2 place = Canvas::ToScreen(SmallHintPanel::Me->node->Child("True")->WorldPos());
	// Input is used directly to keep the taps 0.07 seconds apart at one place. The first answers,
	// the second falls on the question which that answer has just opened.
	for (int taps = 0; taps < 2; taps++) {
		Input::Press(place);
		Input::Release();
		game.Pass(0.07);
	}
	EXPECT_EQ(done, "first ");
	Do("wait 0.3");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(done, "first second");
}

TEST_F(ConfirmTest, DoubleClicksCountOnceWhileTheTutorialBegins) {
	int clicks = 0;
	// Opens a panel only when there is none, so an ignored click leaves its panel to the next one.
	// At step 44 two clicks 0.12 seconds apart count once; at step 45 a gap of 0.32 seconds is
	// enough.
	auto click = [&] {
		if (!SmallHintPanel::Me) Open().Init("", "", [&] { clicks++; });
		game.Pass(0.02);
		Vec2 place = Canvas::ToScreen(SmallHintPanel::Me->node->Child("True")->WorldPos());
		Input::Press(place);
		Input::Release();
		game.Pass(0.1);
	};
	auto &step = PlayerData::Me->explorationSchedule->GuideID;
	Clock::Hold pause;
	pause.Begin(); // a dialog over a paused game can be left too
	step = 44;
	game.Pass(1);
	click();
	click();
	EXPECT_EQ(clicks, 1);
	game.Pass(0.5);
	click();
	EXPECT_EQ(clicks, 2);
	step = 45;
	game.Pass(0.2);
	click();
	EXPECT_EQ(clicks, 3);
}

TEST_F(ConfirmTest, ALongTextTakesItsTimeToRead) {
	LoadPanel::AddPanel("LongHintPanel");
	// The callback looks whether the panel is open while it runs, so "closed" proves that closing
	// comes first. It also shows that Ret runs the callback.
	LongHintPanel::Me->Init(
	    "", "rules", [this] { done += IsOpen("LongHintPanel") ? "early" : "closed"; }, false, 2);
	Do("gone LongHintPanel/Content/Ret");
	Do("tap LongHintPanel/Content/TrueBtn");
	EXPECT_TRUE(IsOpen("LongHintPanel"));
	game.Pass(1.5);
	Do("tap LongHintPanel/Content/Ret");
	EXPECT_EQ(done, "closed");
}

TEST_F(ConfirmTest, InformationShowsWhatItIsGiven) {
	LoadPanel::AddPanel("ShowHintInfoPanel");
	ShowHintInfoPanel::Me->Init({}, "short", false);
	Do("see ShowHintInfoPanel/Desc short");
	for (const char *part : {"Title", "Line", "Ret", "[Scroll View]"})
		Do(std::string("gone ShowHintInfoPanel/") + part);
	// Fills the same panel again without AddPanel, so Init has to bring back the Line and Ret that
	// the call before had hidden.
	ShowHintInfoPanel::Me->Init("", "long", true, Align::UpperLeft, true);
	Do("see [ShowHintInfoPanel/Scroll View/Viewport/Content/Desc] long");
	Do("see ShowHintInfoPanel/Line");
	Do("tap ShowHintInfoPanel/Ret");
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel"));
}

} // namespace
