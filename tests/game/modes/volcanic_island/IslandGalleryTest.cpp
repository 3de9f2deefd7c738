/*
 * Draws the island's screens, its elements' descriptions and the neighbouring island in two
 * languages, and expects Blemishes or Misprints to find nothing wrong with them. SetUp brings the
 * record to the last scene, enters the map and fills the bag, so that the screens have something
 * to show. A test then opens a panel, lets game time pass, looks at it and clears the panels
 * before the next one. Picture names end in the language parameter, which keeps the two runs from
 * overwriting each other's pictures.
 */
#include "game/items/DropModule.h"
#include "game/modes/remademap/MapMaster.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"
#include "game/modes/volcanic_island/VolcanicIsland_MapWidgetPanel.h"
#include "game/modes/volcanic_island/VolcanicIsland_ViticulturePanel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_ExchangeShopPanel.h"
#include "game/world/MapJumpModule.h"
#include "game/world/elements/MapWidgetDescPanel.h"
#include "game/world/riddles/PuzzlePanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using Island = VolcanicIsland::VolcanicIsland;
using namespace VolcanicIsland;

namespace {

/// Every screen of the volcanic island, in Chinese and in English.
class IslandGallery : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		game.Begin("settled");
		UseScreen(1024, 768, GetParam());
		// The record is changed before the jump, so that the map is entered with the last scene as
		// the current one and the vineyard's guide already done.
		Island::Instance->firstIntoMapPlot = true;
		Island::Instance->currentSceneID = Island::LastInstanceTabID;
		Island::Instance->viticulture.isFinishGuide = true;
		MapJumpModule::MapJump(MapIds::Volcano, true);
		game.Pass(0.7);
		// Of type 106, ids 40 to 43 are powders and 44 to 47 the pigments made of them, each four
		// ids higher than its powder; the wall and the barrels work with these.
		for (int id : {40, 41, 42, 43, 44, 45, 46, 47}) DropModule::AddDropProp(106, id, 3, DropPropWay::其他);
		for (int id : {10027, 10068, 713002, 713003, 713005, 713007})
			DropModule::AddDropProp(1, id, 9, DropPropWay::其他);
		DropModule::AddDropProp(100, 713001, 9, DropPropWay::其他);
		game.Pass(3);
	}
	static NodeRef At(const std::string &path) { return Canvas::Node()->At(path); }
	static MapWidgetNature &State(int id) { return *MapInfoModule::GetMapWidgetNature(id); }
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			LookAt(exhibit, Format("volcano-{0}-{1}", exhibit.name, GetParam()));
			LoadPanel::ClearPanel();
		}
	}
	/// What lies over a screen after those taps.
	void LookAfter(const char *panel, const char *name, std::initializer_list<const char *> taps, const char *part) {
		// The panel is opened afresh, and each tap path is taken relative to it:
		// "Content/Puzzle/2" on VolcanicIsland_Puzzle becomes "tap
		// VolcanicIsland_Puzzle/Content/Puzzle/2". The picture is of the whole view, but the
		// blemishes are sought under the given part.
		LoadPanel::AddPanel(panel);
		for (const char *tap : taps) Do(Format("tap {0}/{1}", panel, tap));
		game.Pass(0.5);
		TakePicture(Format("volcano-{0}-{1}", name, GetParam()));
		EXPECT_THAT(Blemishes(At(panel)->At(part)), testing::IsEmpty());
		LoadPanel::ClearPanel();
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, IslandGallery, testing::Values(0, 2));

TEST_P(IslandGallery, TheMap) {
	for (Vec2 place : {Vec2{900, 390}, {-300, 300}, {-980, 350}, {-1030, -300}, {0, -400}, {900, -300}, {0, 0}}) {
		// The map image itself is shifted, so that its edges and corners come into view one after
		// the other; {0, 0} comes last and is the position at which the misprints are looked for.
		At("VolcanicIslandMapPanel/Image")->SetLocalPos(place);
		game.Pass(0.7);
		TakePicture(Format("volcano-map{0}_{1}-{2}", place.x, place.y, GetParam()));
	}
	EXPECT_THAT(Misprints(At("VolcanicIslandMapPanel")), testing::IsEmpty());
}

TEST_P(IslandGallery, Riddles) {
	// For panels that need no preparation. The others are filled through Me, the panel's current
	// instance, because they must be told which element or shop they show.
	auto none = [] {};
	Look({{"VolcanicIsland_StelePanel", "stele", none},
	      {"VolcanicIsland_DetonatorPanel", "detonator", none},
	      {"VolcanicIsland_BoulderPanel", "boulder", none},
	      {"VolcanicIsland_OreCrusher", "crusher", none},
	      {"VolcanicIsland_Barrel", "barrel", none},
	      {"VolcanicIsland_Puzzle", "wall", none},
	      {"VolcanicIsland_OakBarrel", "oak-barrel", none},
	      {"VolcanicIsland_SpectrumPanel", "spectrum", none},
	      {"VolcanicIsland_SudokuPanel", "sudoku", none},
	      {"VolcanicIsland_ExchangeShopPanel", "trader", [] { VolcanicIsland_ExchangeShopPanel::Me->Init(500024); }},
	      {"VolcanicIsland_MapWidgetPanel", "ditch",
	       [] {
		       // State returns a reference to the record's own entry, so the change is there when
		       // Init gets the same entry. The ditch is thus shown unlocked, the step before its
		       // price is handed in.
		       State(500004).IsUnLock = true;
		       VolcanicIsland_MapWidgetPanel::Me->Init(State(500004));
	       }},
	      {"PuzzlePanel", "altar", [] {
		       State(500019).puzzleProgress.IsLoadStartPlot = true;
		       PuzzlePanel::Me->Init(State(500019));
	       }}});
	LookAfter("VolcanicIsland_Puzzle", "pigments", {"Content/Puzzle/2"}, "Chooser");
	LookAfter("VolcanicIsland_OakBarrel", "amount", {"Content/Left/Material"}, "Batch");
	// The decoder, item 10068, is among the nine of each that SetUp put into the bag.
	LookAfter("VolcanicIsland_SpectrumPanel", "decoded", {"DecodeBtn"}, "");
	LookAfter("VolcanicIsland_SpectrumPanel", "spectrum-help", {"HelpBtn"}, "HelpHintUI");
}

TEST_P(IslandGallery, EveryElementIntroducesItself) {
	for (const CSV::part_respond_event_def &row : CSV::part_respond_event_def::ms_table) {
		// The table has rows of other places too. A blemish is reported with its row id and does
		// not stop the loop, so one run names all the faulty descriptions.
		if (!Island::IsScene(row.instance_id())) continue;
		Open<MapWidgetDescPanel>()->Init(row.id(), {}, {});
		game.Pass(0.1);
		EXPECT_THAT(Blemishes(At("MapWidgetDescPanel")), testing::IsEmpty()) << row.id();
		LoadPanel::ClearPanel();
		game.Pass(0.1);
	}
}

TEST_P(IslandGallery, Grapes) {
	Open<VolcanicIsland_ViticulturePanel>();
	game.Pass(0.3);
	// The element's description comes up with the vineyard; its button leads on to the sowing
	// screen.
	Do("tap MapWidgetDescPanel/Button");
	game.Pass(0.3);
	TakePicture(Format("volcano-sowing-{0}", GetParam()));
	EXPECT_THAT(Blemishes(At("VolcanicIsland_ViticulturePanel")), testing::IsEmpty());
	LoadPanel::ClearPanel();
	// Planting goes straight to the record while no panel is open, so the next opening shows the
	// other state of the plot.
	Island::Instance->viticulture.Plant();
	Look({{"VolcanicIsland_ViticulturePanel", "growing", [] {}}});
}

TEST_P(IslandGallery, TheOtherIsland) {
	RemakeMap::MapMaster::JumpMap(RemakeMap::MapType::主线重做, 1);
	game.Pass(4);
	TakePicture(Format("other-island-{0}", GetParam()));
	EXPECT_THAT(Blemishes(At("RemakeMapPanel")), testing::IsEmpty());
}

} // namespace
