#include "game/app/Words.h"
#include "tests/game/ui/Playing.h"

namespace {

class SilentTaps : public PlayingTest {
protected:
	void SetUp() override { game.Begin("beyond-the-fog"); }
};

/// What looks as if it could be tapped says why it can't be had.
TEST_F(SilentTaps, WhatCannotBeHadNowSaysWhy) {
	enum {
		NothingChosen = 2508,
		NothingSuitable = 781,
		OneBeforeFirst = 13440,
		OneCardAtATime = 13443,
		WordNotFoundYet = 16260
	};
	const struct {
		const char *panel;
		std::vector<std::string> taps; ///< within it
		int answer;
	} Cases[] = {
	    {"CrackChallengePanel",
	     {"Content/Right/SwitchLevel", "SwitchPanel/Scroll View/Viewport/Content/102"},
	     OneBeforeFirst},
	    {"HandymanTrialPanel", {"List/3"}, OneBeforeFirst},
	    {"CoupletPanel", {"Word/1"}, WordNotFoundYet},
	    {"EliminateCallPanel", {"Content/Cards/0", "Content/Cards/1"}, OneCardAtATime},
	    {"ArcaneWeaponPanel", {"Top/4", "Synthesis/Center/OneKey"}, NothingSuitable},
	};
	for (const auto &one : Cases) {
		Do(std::string("open ") + one.panel);
		game.Pass(1);
		LoadPanel::ClosePanel("HintPlotPanel"); // what is told at the first visit
		for (const std::string &tap : one.taps) Do(Format("tap [{0}/{1}]", one.panel, tap));
		EXPECT_EQ(Toast(), Word(one.answer)) << one.panel;
		LoadPanel::ClearPanel();
		game.Pass(6);
	}
}

} // namespace
