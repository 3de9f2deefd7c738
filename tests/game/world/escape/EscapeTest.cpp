/*
 * Plays the way off the island: finding clues, placing them on the chart of MainTargetPanel,
 * reading their pages in EscapeInfoPanel and lifting the fog at the end. Placed clues live in the
 * save as a plain list of ids from 60000 to 60008, and the chart draws its pictures and lines from
 * it. Tests either place clues by tapping or write the list directly and open the chart again. The
 * last tests check the game's own tables and take pictures on two screens.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/world/escape/EscapeInfoPanel.h"
#include "tables/drop_def.h"
#include "tables/island_left_auxiliary_def.h"
#include "tables/island_left_auxiliary_event_def.h"
#include "tables/maintask_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class EscapeTest : public PlayingTest {
protected:
	static constexpr int Compass = 13000; ///< the item of the first clue

	// The base sets up the game first, and the hero is created in it afterwards.
	void SetUp() override {
		PlayingTest::SetUp();
		Hero::CreateHero(0, 1, "Ann");
	}
	// A reference into the save, so assigning to it changes what the chart finds. A chart that is
	// already open is not told of it.
	static std::vector<int> &Placed() { return PlayerData::Me->EscapeProps; }
	// Closes the chart before opening it, with a moment for it to go, so that it is drawn from the
	// present list of clues.
	void OpenChart() {
		LoadPanel::ClosePanel("MainTargetPanel");
		game.Pass(0.1);
		LoadPanel::AddPanel("MainTargetPanel");
	}
	/// The picture's name, empty where nothing is seen.
	static std::string PictureAt(const std::string &path) {
		// A sprite does not tell its name here, so it is compared by address with the candidates.
		// That works because loading a name again gives the same sprite. A visible picture that
		// matches none is reported as "another", so it cannot pass for an empty place.
		NodeRef node = Canvas::Node()->At("MainTargetPanel")->At(path);
		if (!node->Visible()) return "";
		const Sprite *picture = node->Get<Image>()->sprite;
		for (int i = 1; i <= 9; i++)
			for (std::string name : {AsText(i), AsText(i) + "_1"})
				if (LoadSprite::GetTarget(name) == picture) return name;
		for (int i = 1; i <= 7; i++)
			if (LoadSprite::GetTarget("EvolutionLine_" + AsText(i)) == picture) return "EvolutionLine_" + AsText(i);
		return "another";
	}
};

// Goes through one clue twice, first without the item and then with two of them. Without it, PutIn
// changes nothing.
TEST_F(EscapeTest, AClueIsFoundReadAndPutIntoItsPlace) {
	OpenChart();
	Do("tap MainTargetPanel/Target/60000");
	Do("see MainTargetPanel/TargetInfoUI/Icon/Num 0/1");
	Do("tap MainTargetPanel/TargetInfoUI/PutIn");
	EXPECT_THAT(Placed(), IsEmpty());
	Do("tap MainTargetPanel/TargetInfoUI/Button");

	BackpackModule::ResetPropNum(PropType::Clue, Compass, 2);
	Do("tap MainTargetPanel/Target/60000");
	// The count shown stops at the one that is needed, although he has two. Placing takes exactly
	// one of them.
	Do("see MainTargetPanel/TargetInfoUI/Icon/Num 1/1");
	EXPECT_EQ(Read("MainTargetPanel/TargetInfoUI/Desc"), PropModule::GetPropDesc(PropType::Clue, Compass));
	Do("tap MainTargetPanel/TargetInfoUI/PutIn");
	EXPECT_THAT(Placed(), ElementsAre(60000));
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Clue, Compass), 1);
	Do("gone MainTargetPanel/TargetInfoUI");
	EXPECT_EQ(PictureAt("Target/60000"), "1");

	// A placed clue no longer opens the box for placing. The tap leads straight to the page that
	// the clue's row names in put_ui_id.
	Do("tap MainTargetPanel/Target/60000");
	auto *clue = CSV::island_left_auxiliary_def::Get(60000);
	auto *page = CSV::island_left_auxiliary_event_def::Get(clue->put_ui_id());
	Do("see EscapeInfoPanel/Content/1/Desc " + std::string(page->ui_desc().substr(0, 12)));
}

TEST_F(EscapeTest, TheCourseGrowsWithTheFarthestClue) {
	// The farthest clue alone decides, whatever the order and whatever is absent before it: 60004
	// by itself draws the third picture. Clue 60000 draws no line and 60004 adds nothing to 60003.
	// The second line begins with 60005 and the third with 60007, while the lines before keep
	// their last picture.
	struct {
		std::vector<int> placed;
		std::string lines[3];
	} const cases[] = {
	    {{}, {"", "", ""}},
	    {{60000}, {"", "", ""}},
	    {{60001}, {"EvolutionLine_1", "", ""}},
	    {{60002, 60001}, {"EvolutionLine_2", "", ""}},
	    {{60000, 60003}, {"EvolutionLine_3", "", ""}},
	    {{60004}, {"EvolutionLine_3", "", ""}},
	    {{60005}, {"EvolutionLine_3", "EvolutionLine_4", ""}},
	    {{60006, 60001}, {"EvolutionLine_3", "EvolutionLine_5", ""}},
	    {{60007}, {"EvolutionLine_3", "EvolutionLine_5", "EvolutionLine_6"}},
	    {{60008}, {"EvolutionLine_3", "EvolutionLine_5", "EvolutionLine_7"}},
	};
	for (auto &c : cases) {
		SCOPED_TRACE(testing::PrintToString(c.placed));
		Placed() = c.placed;
		OpenChart();
		for (int i = 0; i < 3; i++) EXPECT_EQ(PictureAt("Target/Line_" + AsText(i + 1)), c.lines[i]);
		// Each place has two pictures, numbered from 1: 60003 shows "4" when it is placed and
		// "4_1" when it is not.
		for (int id = 60000; id <= 60008; id++)
			EXPECT_EQ(PictureAt("Target/" + AsText(id)),
			          AsText(id - 59999) + (std::ranges::count(c.placed, id) ? "" : "_1"));
	}
}

TEST_F(EscapeTest, NineCluesLiftTheFog) {
	// Stops one short of the ninth clue, so that the first tap on the button must do nothing.
	for (int id = 60000; id < 60008; id++) Placed().push_back(id);
	OpenChart();
	Do("tap MainTargetPanel/Button");
	Do("gone MainTargetPanel/FinishUI");
	Placed().push_back(60008);
	Do("tap MainTargetPanel/Button");
	// This tap comes too early and must not close the view.
	Do("tap MainTargetPanel/FinishUI/Button");
	EXPECT_TRUE(Canvas::Node()->At("MainTargetPanel/FinishUI")->Shown()) << "the fog takes a second";
	game.Pass(1);
	Do("tap MainTargetPanel/FinishUI/Button");
	Do("gone MainTargetPanel/FinishUI");
	EXPECT_TRUE(IsOpen("MainTargetPanel"));
}

TEST_F(EscapeTest, PagesAreTurnedToTheEndAndBack) {
	FileSaveData::Me->GSystem.language = 2;
	auto *clue = CSV::island_left_auxiliary_def::Get(60001);
	// Gives the page a picture of the diary, whose number then has to appear among the collected
	// volumes.
	ChangedRows diary(CSV::island_left_auxiliary_event_def::ms_table, R"([{"id": 600011, "drop_pic_id": 2}])");
	auto open = [&](int page) {
		LoadPanel::AddPanel("EscapeInfoPanel");
		EscapeInfoPanel::Me->Init(page);
	};
	// Opened twice on purpose: the volume may be noted only once.
	open(clue->get_ui_id());
	LoadPanel::ClosePanel("EscapeInfoPanel");
	open(clue->get_ui_id());
	EXPECT_THAT(PlayerData::Me->VolumeIDList, ElementsAre(2)) << "a page of the diary was in it";
	auto icon = Canvas::Node()->At("EscapeInfoPanel")->Find<Image>("Content/Icon");
	EXPECT_EQ(icon->sprite, LoadSprite::GetIllustration("2_2")) << "with English writing";
	Do("tap EscapeInfoPanel/Content/Button");
	Do("see EscapeInfoPanel/Content/2/Desc Edda");
	Do("gone EscapeInfoPanel/Content/1");
	// From the second page this button leads back to the first, and only from there does it close
	// the panel.
	Do("tap EscapeInfoPanel/Content/Ret");
	Do("see EscapeInfoPanel/Content/1/Desc diary");
	Do("tap EscapeInfoPanel/Content/Ret");
	EXPECT_FALSE(IsOpen("EscapeInfoPanel"));
	// A single page has nothing to turn to, so the forward button closes it.
	open(clue->bag_ui_id());
	Do("tap EscapeInfoPanel/Content/Button");
	EXPECT_FALSE(IsOpen("EscapeInfoPanel"));
}

// Four finds at once must queue up and not replace one another. The clues are found first, yet the
// torn pages are told first.
TEST_F(EscapeTest, WhatIsFoundTogetherIsAllTold) {
	game.Begin("settled");
	for (int clue : {Compass + 2, Compass + 3}) DropModule::AddDropProp(PropType::Clue, clue, 1, DropPropWay::其他);
	for (int page : {1, 2}) DropModule::AddDropProp(PropType::TornPage, page, 1, DropPropWay::其他);
	std::set<std::string> told;
	for (int i = 0; i < 2; i++) {
		told.insert(Read("DebrisInfoPanel/Title"));
		Do("tap DebrisInfoPanel");
	}
	for (int i = 0; i < 2; i++) {
		game.Pass(0.1); // the clues wait for the pages
		told.insert(Read("EscapeInfoPanel/Content/Title"));
		Do("tap EscapeInfoPanel/Content/Ret");
	}
	EXPECT_THAT(told, testing::SizeIs(4));
	// Needed besides the count, because a panel that is absent also yields a text and could pass
	// for the fourth title.
	EXPECT_FALSE(told.contains("not there"));
	EXPECT_FALSE(IsOpen("EscapeInfoPanel"));
}

// Guards the game's tables: collects whatever drops and task rewards can give, as pairs of type
// and id, and looks up each of the nine clues there. A clue without a source would make the escape
// impossible. The lists of a row run in parallel, so one index reads both.
TEST_F(EscapeTest, EveryClueCanBeFound) {
	std::set<std::pair<int, int>> finds;
	for (auto &drop : CSV::drop_def::ms_table)
		for (int i = 0; i < drop.item_id().size(); i++) finds.insert({drop.item_type()[i], drop.item_id()[i]});
	for (auto &task : CSV::maintask_def::ms_table)
		for (int i = 0; i < task.reward_auxiliary_id().size(); i++)
			finds.insert({task.reward_auxiliary_type()[i], task.reward_auxiliary_id()[i]});
	for (int id = 60000; id <= 60008; id++) {
		auto *clue = CSV::island_left_auxiliary_def::Get(id);
		EXPECT_TRUE(finds.contains({clue->active_auxiliary_type(), clue->active_auxiliary_id()})) << id;
	}
}

TEST_F(EscapeTest, LooksRight) {
	std::string screen;
	// Lets a short moment pass so that the change is drawn, then takes the picture and looks for
	// faults in the layout. The name of the screen is captured by reference and so follows each
	// call of use.
	auto look = [&](const std::string &view, const std::string &name) {
		game.Pass(0.02);
		TakePicture("escape-" + name + screen);
		EXPECT_THAT(Blemishes(Canvas::Node()->At(view)), IsEmpty()) << name << screen;
	};
	auto use = [&](const char *name, int width, int height, int language) {
		screen = name;
		UseScreen(width, height, language);
	};
	auto tour = [&] {
		// A chart with gaps: 60005 draws the second line, while 60008 is still open and can show
		// the box of an absent clue.
		Placed() = {60000, 60001, 60002, 60005};
		OpenChart();
		look("MainTargetPanel", "chart");
		Do("tap MainTargetPanel/Target/60008");
		look("MainTargetPanel/TargetInfoUI", "missing");
		Placed() = {60000, 60001, 60002, 60003, 60004, 60005, 60006, 60007, 60008};
		OpenChart();
		Do("tap MainTargetPanel/Button");
		// The fog needs a second, and the picture is meant to show the view after it.
		game.Pass(1);
		look("MainTargetPanel/FinishUI", "leaving");
		LoadPanel::ClosePanel("MainTargetPanel");
	};
	use("-4x3", 1024, 768, 0);
	tour();
	use("-21x9-en", 1680, 720, 2);
	tour();
	// Runs once, on the wide screen with language 2, which use has set last.
	for (auto &page : CSV::island_left_auxiliary_event_def::ms_table) {
		LoadPanel::AddPanel("EscapeInfoPanel");
		EscapeInfoPanel::Me->Init(page.id());
		look("EscapeInfoPanel", AsText(page.id()));
	}
}

} // namespace
