/*
 * Follows the science city's story through its panels: the fade that leads in, the first visit
 * that cannot be left, the typed story and the four talks. What has been seen is kept in the saved
 * `TechnologySystem`, which the tests read through `City()` and in one case set to reach a later
 * visit.
 */
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityPanel.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/plots/PlotEffectPanel.h"
#include "game/tasks/plots/PlotStoryPanel.h"
#include "game/tasks/plots/PlotTalkEffectPanel.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using CityStory = MainScreen;

TechnologySystem &City() { return *GameInfoData::Me->technologySystem; }

// Blanks join the character after them, and those at the end join the last stroke. Spaces become
// no-break spaces, while `|` and line feeds become small line breaks: "a \n" gives "a" and one
// stroke of blanks.
TEST(CityStoryStrokes, AreWholeCharactersWithWhatIsBlankBeforeThem) {
	const std::pair<const char *, std::vector<std::string>> cases[] = {
	    {"雾。", {"雾", "。"}},
	    {"a  b", {"a", "\u00A0\u00A0b"}},
	    {"a\n\n灯|b", {"a", "<size=10>\n\n</size>灯", "<size=10>\n</size>b"}},
	    {"a \n", {"a", "\u00A0<size=10>\n</size>"}},
	    {"", {}},
	};
	for (auto &[story, strokes] : cases) EXPECT_EQ(PlotStoryPanel::Strokes(story), strokes) << story;
}

TEST_F(CityStory, TheCityComesAfterTheFade) {
	auto fade = Open<PlotEffectPanel>();
	fade->Init(HintPlotType::科技迷城开场剧情一段);
	// At 1.4 seconds the screen is fully black and the city not yet there; by 2.0 it has replaced
	// the fade.
	game.Pass(1.4);
	EXPECT_EQ(fade->node->Get<Image>()->color, (Color{0, 0, 0, 1}));
	EXPECT_FALSE(IsOpen("ScienceCityPanel"));
	game.Pass(0.6);
	EXPECT_TRUE(IsOpen("ScienceCityPanel") && !IsOpen("PlotEffectPanel"));
}

TEST_F(CityStory, OnlyALaterVisitCanBeLeft) {
	Open<ScienceCityPanel>();
	Do("back");
	EXPECT_TRUE(IsOpen("ScienceCityPanel") && !IsOpen("QuitPanel"));
	EXPECT_EQ(Canvas::Node()->Child("ScienceCityPanel/Recruiting")->Visible(), false);
	LoadPanel::ClosePanel("ScienceCityPanel");
	// Set by hand to turn the next opening into a later visit.
	City().IsLookOpenHlot = true;
	game.Pass(0.1);
	Open<ScienceCityPanel>();
	game.Pass(3);
	EXPECT_FALSE(IsOpen("HintPlotPanel")) << "its story is told once";
	Do("tap ScienceCityPanel/Recruiting");
	EXPECT_TRUE(IsOpen("PlotTalkEffectPanel"));
	LoadPanel::ClosePanel("PlotTalkEffectPanel");
	Do("tap ScienceCityPanel/Ret");
	EXPECT_FALSE(IsOpen("ScienceCityPanel"));
}

TEST_F(CityStory, ItCannotBeClosedBeforeItIsTyped) {
	UseScreen(1024, 768, 2);
	NodeRef story = Open<PlotStoryPanel>()->node;
	game.Pass(3);
	// The text is still being typed after 3 seconds, so this tap must neither close the panel nor
	// mark the story as seen.
	Do("tap PlotStoryPanel");
	EXPECT_FALSE(City().IsShowPlotStory);
	Do("until PlotStoryPanel/Hint 20");
	TakePicture("city-story");
	EXPECT_THAT(Blemishes(story), IsEmpty());
	Do("tap PlotStoryPanel");
	EXPECT_TRUE(City().IsShowPlotStory && IsOpen("FunctionpenHintPanel"));
}

TEST_F(CityStory, EachOfTheFourTalksIsHeardOnce) {
	// Topic 2 goes first so that each later round can tap a talk already heard, which must do
	// nothing.
	for (int topic : {2, 0, 1, 3}) {
		NodeRef talks = Open<PlotTalkEffectPanel>()->node;
		if (topic != 2) {
			Do("tap PlotTalkEffectPanel/TalkBG/2");
			EXPECT_FALSE(IsOpen("HintPlotPanel"));
			EXPECT_NE(talks->Find<Image>("TalkBG/2")->color, Color());
			TakePicture("city-talks");
			EXPECT_THAT(Blemishes(talks), IsEmpty());
		}
		Do("tap PlotTalkEffectPanel/TalkBG/" + AsText(topic));
		EXPECT_FALSE(IsOpen("PlotTalkEffectPanel"));
		Do("listen");
	}
	// Topic t is entered as 105 + t, in the order of hearing, and the repeated taps on 2 add
	// nothing.
	EXPECT_THAT(City().LookTalkPlotList, ElementsAre(107, 105, 106, 108));
}

} // namespace
