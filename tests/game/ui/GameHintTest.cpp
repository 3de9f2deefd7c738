/*
 * Drives the hint layer through its static calls and reads the result back from the nodes below
 * GameHintPanel, so the tests check what is on the screen and not the queue behind it. Time moves
 * only through game.Pass, and the expected texts and heights depend on the seconds passed until
 * then. Three kinds of message are covered: toasts in SuspensionList, gains that GainToast gathers
 * into shared toast lines, and announcements that run through Marquee. Most cases fill the queue
 * first, let time pass and then compare Toasts().
 */
#include "engine/base/Texts.h"
#include "engine/scene/Hold.h"
#include "game/app/text/SetLanguage.h"
#include "game/items/rewards/GainToast.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class GameHintTest : public PlayingTest {
protected:
	/// "text@height" for each toast, the oldest first.
	static std::vector<std::string> Toasts() {
		// Toasts that are on their way out remain among the children for a while, so they are left
		// out by hand. Heights are cut to whole numbers to keep the expected strings exact.
		std::vector<std::string> toasts;
		for (auto &toast : Canvas::Node()->At("GameHintPanel/SuspensionList")->Children())
			if (!toast->Dying())
				toasts.push_back(toast->Find<Text>("Text")->text + "@" + AsText(int(toast->LocalPos().y)));
		return toasts;
	}
	// Says the numbers from..to, both included, as toast texts, so a text also tells its place in
	// the queue.
	static void Toast(int from, int to) {
		for (int i = from; i <= to; i++) GameHintPanel::InitSuspension(AsText(i));
	}
};

TEST_F(GameHintTest, ToastsRiseToTheirPlacesAndGoInTurn) {
	Toast(1, 7);
	// Five toasts fit at once, 50 apart, from 100 down to -100; the sixth and seventh get no node
	// yet.
	EXPECT_THAT(Toasts(), ElementsAre("1@100", "2@50", "3@0", "4@-50", "5@-100")) << "the others wait";
	game.Pass(1.5);
	// All five have risen by the same 150, so "1" went from 100 to 250 and the gaps of 50 are
	// kept.
	EXPECT_THAT(Toasts(), ElementsAre("1@250", "2@200", "3@150", "4@100", "5@50"));
	game.Pass(1.1);
	EXPECT_THAT(Toasts().front(), testing::StartsWith("2@")) << "after two seconds of rest";
	game.Pass(10);
	EXPECT_THAT(Toasts(), IsEmpty());
}

TEST_F(GameHintTest, ToastsKeepBelowAnAnnouncement) {
	GameHintPanel::InitMarquee("夏天到了");
	Toast(1, 1);
	game.Pass(1.5);
	NodeRef list = Canvas::Node()->At("GameHintPanel/SuspensionList"), toast = list->Children().front();
	NodeRef announcement = Canvas::Node()->At("GameHintPanel/Marquee");
	// Compares the toast's upper edge with the announcement's lower edge. The toast's place is
	// relative to the list, so the list's own height has to be added first.
	EXPECT_LT(list->LocalPos().y + toast->LocalPos().y + toast->Size().y / 2,
	          announcement->LocalPos().y - announcement->Size().y / 2);
}

TEST_F(GameHintTest, WhatIsSaidAlreadyIsNotSaidAgain) {
	Toast(1, 6);
	for (int said : {2, 6}) Toast(said, said); // one is seen, the other waits
	game.Pass(9);
	EXPECT_THAT(Toasts(), IsEmpty());
	// Only toasts that are seen or waiting swallow a repetition. Once "2" has gone, the same text
	// gets a toast again, at the first place.
	Toast(2, 2);
	EXPECT_THAT(Toasts(), ElementsAre("2@100"));
}

TEST_F(GameHintTest, WhatIsSaidAgainStaysAsLongAsIfItWereNew) {
	Toast(1, 1);
	// A toast said once has left by 2.6 seconds, as the first test shows. Repeating it at 2.3 has
	// to start its time anew, so it is still there at 3.8 and gone at 4.8.
	game.Pass(2.3);
	Toast(1, 1);
	game.Pass(1.5);
	EXPECT_EQ(Toasts().size(), 1u);
	game.Pass(1);
	EXPECT_THAT(Toasts(), IsEmpty());
}

TEST_F(GameHintTest, WhatIsGotAtOnceSharesALine) {
	constexpr const char *Long = "这件东西的名字很长，长得一行里放不下别的，只好另外起一行，和后面来的东西放在一起";
	// Equal items add up, 2 + 2 = 4 coconuts, even with another item between them. The long name
	// does not fit behind the first two and opens a second line, which the coins then join after
	// three spaces.
	for (const char *item : {"椰子", "皮", "椰子", Long, "金币"}) GainToast::Tell(item, 2);
	game.Pass(0.02);
	EXPECT_THAT(Toasts(), ElementsAre(testing::StartsWith("椰子*4   皮*2@"), testing::HasSubstr("   金币*2@")));
	GainToast::Tell("木头", 1);
	// Drops what was told but not yet shown, so the wood adds no third line while the two toasts
	// already up stay.
	GainToast::Forget(); // a dialog lists it
	game.Pass(0.02);
	EXPECT_EQ(Toasts().size(), 2u);
}

TEST_F(GameHintTest, WhatComesForAReasonIsToldWithIt) {
	for (const char *reason : {"昨天：", "上周：", "没有："}) {
		// The reason holds as long as this object lives. The last one, "没有：", ends without a gain
		// and must leave no line behind.
		GainToast::Reason told(reason);
		if (reason != std::string("没有：")) GainToast::Tell("椰子", 2);
	}
	GainToast::Tell("椰子", 1);
	{
		GainToast::Reason told("上周：");
		for (int i = 0; i < 3; i++) {
			// An inner reason covers the outer one until it ends, and the outer one then applies
			// again. So "昨天：" collects 2 + 3 * 2 = 8, "上周：" collects 2 + 1 = 3, and the coconut
			// told without a reason keeps a line of its own.
			GainToast::Reason within("昨天：");
			GainToast::Tell("椰子", 2);
		}
		GainToast::Tell("椰子", 1);
	}
	game.Pass(0.02);
	EXPECT_THAT(Toasts(), ElementsAre(testing::StartsWith("昨天：椰子*8@"), testing::StartsWith("上周：椰子*3@"),
	                                  testing::StartsWith("椰子*1@")));
}

TEST_F(GameHintTest, ABurstPushesTheOldestOutAndKeepsAllOthers) {
	Toast(1, 30);
	game.Pass(0.1);
	std::vector<std::string> seen;
	// Looks every tenth of a second for 40 seconds, often enough to catch each toast while it is
	// up. The texts are gathered in the order of their first sight, so a skipped or overtaking
	// toast shows up in the final comparison.
	for (int i = 0; i < 400; i++) {
		auto toasts = Toasts();
		EXPECT_LE(toasts.size(), 5u);
		for (size_t k = 0; k < toasts.size(); k++) {
			std::string text = toasts[k].substr(0, toasts[k].find('@'));
			if (std::find(seen.begin(), seen.end(), text) == seen.end()) seen.push_back(text);
			// Never two at one place.
			if (k > 0)
				EXPECT_LT(ToInt(toasts[k].substr(text.size() + 1)),
				          ToInt(toasts[k - 1].substr(toasts[k - 1].find('@') + 1)));
		}
		game.Pass(0.1);
	}
	std::vector<std::string> all;
	// The first five are pushed out before the first look, so the list starts at 6. None of the
	// waiting ones may get lost.
	for (int i = 6; i <= 30; i++) all.push_back(AsText(i));
	EXPECT_EQ(seen, all);
	EXPECT_THAT(Toasts(), IsEmpty());
}

TEST_F(GameHintTest, TheTitleOfADialogStaysReadable) {
	Open<SystemHelpHintPanel>()->Init("谁会在沙滩上醒来？", "");
	game.Pass(0.1);
	GameHintPanel::InitSuspension("你带的东西太多了，背包快装不下。卖掉一些，或者放进仓库吧。");
	game.Pass(0.5);
	NodeRef toast = Canvas::Node()->At("GameHintPanel/SuspensionList")->Children().front();
	float half = toast->Size().x / 2;
	// Places count from the middle of the screen, so the title's left edge lies at minus half its
	// width. The toast has to end before it, start within the screen and still show its whole
	// text.
	EXPECT_LE(toast->LocalPos().x + half, -Canvas::Node()->At("SystemHelpHintPanel/Title")->Size().x / 2);
	EXPECT_GE(toast->LocalPos().x - half, -Canvas::Size().x / 2);
	EXPECT_TRUE(toast->Find<Text>("Text")->Fits());
}

TEST_F(GameHintTest, WhatIsGotWhileADialogIsOpenIsToldBesideItsTitleAtOnce) {
	Open<SystemHelpHintPanel>()->Init("海滩", "");
	game.Pass(0.1);
	GainToast::Tell("椰子", 2);
	game.Pass(0.01); // one frame
	NodeRef toast = Canvas::Node()->At("GameHintPanel/SuspensionList")->Children().front();
	EXPECT_LT(toast->LocalPos().x, -Canvas::Node()->At("SystemHelpHintPanel/Title")->Size().x / 2);
}

TEST_F(GameHintTest, APauseKeepsToastsForLater) {
	Toast(1, 1);
	game.Pass(1);
	Clock::Hold pause;
	pause.Begin();
	// Five seconds are longer than a toast lasts. It is out of sight during the hold, yet it has
	// to come back afterwards, so held time must not count against it.
	game.Pass(5);
	Do("gone GameHintPanel/SuspensionList/1");
	pause.End();
	game.Pass(0.5);
	Do("see GameHintPanel/SuspensionList/1 1");
}

TEST_F(GameHintTest, AnnouncementsRunOneAfterTheOther) {
	// The parts between the "#" are the same text in different languages: language 0 shows the
	// first, 1 the second. Changing the language also changes a text that is already running.
	GameHintPanel::InitMarquee("春天来了#春天來了#Spring");
	GameHintPanel::InitMarquee("下雨了");
	std::string shown = "GameHintPanel/Marquee/Scroll View/Viewport/Content/Text";
	game.Pass(5);
	EXPECT_EQ(Read(shown), "春天来了");
	SetLanguage::Change(1);
	EXPECT_EQ(Read(shown), "春天來了");
	SetLanguage::Change(0);
	Open<SmallHintPanel>(); // has its title where they pass
	game.Pass(20);
	EXPECT_EQ(Read(shown), "not there");
	LoadPanel::ClosePanel("SmallHintPanel");
	GameHintPanel::KeepBelow(90); // a map has a bar there
	game.Pass(20);
	EXPECT_EQ(Read(shown), "not there");
	GameHintPanel::KeepBelow(0);
	game.Pass(3); // from 600 to below 300 - 4 * 20, with 50 a second
	EXPECT_EQ(Read(shown), "下雨了");
	// Together with the three seconds before, it has moved 11 * 50 = 550, from 600 to 50, which is
	// beyond its end.
	game.Pass(8);
	EXPECT_EQ(Read(shown), "not there");

	GameHintPanel::InitMarquee("Summer is here. At noon keep to the shade; so do the boars.");
	// By the numbers above, 59 signs of about 10 units end near 300 - 590 = -290, and 20 seconds
	// lead to 600 - 1000 = -400. Counted at 20 units each, the text would still be running.
	game.Pass(20); // half as wide as as many Chinese characters
	EXPECT_EQ(Read(shown), "not there");
}

} // namespace
