/*
 * Opens the panels of map elements and riddles one after another and has their looks checked under
 * two screen settings. A test prepares the player's belongings and the riddles' progress, lists
 * exhibits whose lambdas open or adjust a panel, and hands them to Look, which passes them on
 * under a name that holds the parameter. Two tests go without exhibits: they open panels
 * themselves and expect Blemishes to find nothing. The running game is shared by the exhibits of a
 * test, so what one lambda changes is still there for the next.
 */
#include "game/app/Words.h"
#include "game/units/PetData.h"
#include "game/world/elements/MapWidgetDescPanel.h"
#include "game/world/elements/MapWidgetJumpPanel.h"
#include "game/world/elements/MapWidgetPanel_1.h"
#include "game/world/elements/MapWidgetPanel_2.h"
#include "game/world/elements/MapWidgetPanel_6.h"
#include "game/world/elements/MapWidgetPanel_7.h"
#include "game/world/elements/MaterialConsumptionPanel.h"
#include "game/world/elements/exchange/MysteriousOldManPanel.h"
#include "game/world/elements/notices/ComputerLogsPanel.h"
#include "game/world/elements/notices/DebrisInfoPanel.h"
#include "game/world/elements/notices/NoticWidgetPanel.h"
#include "game/world/elements/notices/PicViewPanel.h"
#include "game/world/riddles/PlotSpineAnimationPlay.h"
#include "game/world/riddles/SolvingPuzzlesInfoPanel.h"
#include "game/world/riddles/boards/OutMapSlatePanel.h"
#include "game/world/riddles/boards/WaterPipePanel.h"
#include "game/world/riddles/collection/Puzzle_Barrel.h"
#include "game/world/riddles/collection/Puzzle_LookCluesPanel.h"
#include "game/world/riddles/collection/Puzzle_OreCrusher.h"
#include "game/world/riddles/collection/Puzzle_Paint.h"
#include "game/world/riddles/station/EvolveData.h"
#include "game/world/riddles/station/EvolvePanel.h"
#include "game/world/riddles/station/PasswordInputModsPanel.h"
#include "tables/click_part_def.h"
#include "tables/record_content_def.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/riddles/RiddleWorld.h"

using namespace Puzzle;

namespace {

class RiddlesGallery : public RiddleWorld, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		RiddleWorld::SetUp();
		// The parameter picks the size as well as being passed on: 0 goes with 1024 by 768,
		// anything else with 1280 by 720.
		GetParam() == 0 ? UseScreen(1024, 768, 0) : UseScreen(1280, 720, GetParam());
	}
	// The parameter is part of the name so that the two runs keep their pictures apart: the
	// exhibit slate is riddles-0-slate in one and riddles-2-slate in the other.
	static void Look(const Exhibit &exhibit) { LookAt(exhibit, Format("riddles-{0}-{1}", GetParam(), exhibit.name)); }
	// Runs the click handler at once, with no finger, screen position or frame in between, so a
	// lambda can open a panel and press its button in one expression.
	static void Press(const std::string &button) { At(button)->Get<Button>()->click(); }
};

TEST_P(RiddlesGallery, Elements) {
	// The lambdas do not run while this array is being built, so a panel is opened only when its
	// exhibit's turn comes.
	const Exhibit exhibits[] = {
	    {"MapWidgetPanel_1", "cost", [] { MapWidgetPanel_1::Me->Init(State(400020)); }},
	    {"MapWidgetPanel_1", "reward",
	     [] { MapWidgetPanel_1::Me->Init(State(110003)), Press("MapWidgetPanel_1/Button"); }, 2.2},
	    {"MapWidgetPanel_1", "blessing",
	     [] { MapWidgetPanel_1::Me->Init(State(100204)), Press("MapWidgetPanel_1/Button"); }, 2.2},
	    {"MapWidgetPanel_7", "work",
	     [] { MapWidgetPanel_7::Me->Init(State(400000)), Press("MapWidgetPanel_7/Button"); }, 1},
	    {"MapWidgetPanel_6", "find", [] { MapWidgetPanel_6::Me->Init(State(400009)); }},
	    {"MapWidgetDescPanel", "question", [] { MapWidgetDescPanel::Me->Init(110003, {}, {}); }},
	    {"MapWidgetJumpPanel", "entrance", [] { MapWidgetJumpPanel::Me->Init(State(400020), {}); }},
	    {"MapWidgetPanel_2", "dive", [] { MapWidgetPanel_2::Me->Init(State(100050)); }},
	    {"MapWidgetPanel_2", "talk", [] { MapWidgetPanel_2::Me->Init(State(100007)); }},
	    {"MysteriousOldManPanel", "exchange", [] { MysteriousOldManPanel::Me->Init(State(400033)); }},
	    {"MysteriousOldManPanel", "cultivation",
	     [] { State(100007).Lv = 1, MysteriousOldManPanel::Me->Init(State(100007)); }},
	    {"MaterialConsumptionPanel", "materials",
	     [] {
		     // Each triple is a type, an id and a count: type 1 is Material, so this asks for four
		     // of Stone and two of Clay.
		     MaterialConsumptionPanel::Me->Init(Word(2661), Word(2661), {{1, Stone, 4}, {1, Clay, 2}}, {});
	     }},
	    {"NoticWidgetPanel", "notice",
	     [] { NoticWidgetPanel::Me->Init(DescFormat::GetDesc(CSV::click_part_def::Get(1)->icon_content()), {}); }},
	    {"PicViewPanel", "calendar", [] { PicViewPanel::Me->Init(1, 0, 1); }},
	    {"ComputerLogsPanel", "warning", [] { ComputerLogsPanel::Me->Init(Word(3615)); }},
	    {"DebrisInfoPanel", "page", [] { DebrisInfoPanel::Me->Init(1, {}); }},
	    {"GoToLostLandPanel", "lost-land", [] {}},
	    {"SolvingPuzzlesInfoPanel", "shard", [] { SolvingPuzzlesInfoPanel::Me->Init(30, {}); }},
	};
	for (const Exhibit &exhibit : exhibits) Look(exhibit);
}

TEST_P(RiddlesGallery, EveryElementsTextsFit) {
	// The whole table goes through this one kind of panel, including elements that the gallery
	// above shows in others, such as 400020. A failed row is reported by its id and does not stop
	// the rest.
	for (const CSV::part_respond_event_def &element : CSV::part_respond_event_def::ms_table) {
		auto popup = Open<MapWidgetPanel_2>();
		popup->Init(State(element.id()));
		game.Pass(2 / 60.0);
		EXPECT_THAT(Blemishes(popup->node), testing::IsEmpty()) << element.id();
	}
}

TEST_P(RiddlesGallery, BoxesOverAPuzzle) {
	Have(Material, Stone, 7);
	Have(Material, 10009, 1);
	Open<Puzzle::Puzzle_OreCrusher>()->Init(1);
	// Each pair is a button and the box that it opens over the puzzle. The order matters, because
	// both rounds work on the same open panel.
	for (auto [button, box] : {std::pair{"Slot", "Chooser"}, {"Synthesis", "Batch"}}) {
		Do(Format("tap Puzzle_OreCrusher/{0}", button));
		TakePicture(Format("riddles-{0}-{1}", GetParam(), box));
		EXPECT_THAT(Blemishes(At(Format("Puzzle_OreCrusher/{0}", box))), testing::IsEmpty());
		// Confirms the box, so that the next round can tap the panel beneath it.
		Do(Format("tap Puzzle_OreCrusher/{0}/True", box));
	}
}

TEST_P(RiddlesGallery, Puzzles) {
	// Item 21 + n is shard n of the birds' board, so 22 to 30 give the first nine of its thirteen
	// shards.
	for (int item = 22; item < 31; item++) Have(Riddle, item, 1);
	for (int item : {int(Stone), int(Clay), 10013, 10020, 10022}) Have(Material, item, 9);
	PlayerData::GetPetHouse().push_back(PetData::CreatPet(11016));
	// One record is left without Init and the other is started, which gives the evolve panel its
	// two faces below. Both are captured by reference and must outlive the loop over the exhibits.
	EvolveData idle, running;
	running.Init({}, 11040, 1);
	Counts painted;
	painted["1"] = Clay;
	const Exhibit exhibits[] = {
	    {"PuzzlePanel", "wipe", [&] { OpenUnit(400001, 11); }},
	    {"PuzzlePanel", "knock",
	     [&] {
		     // Progress is written before OpenUnit, because the panel builds itself from the state
		     // that it is given there.
		     State(100205).puzzleProgress.MaxScrapePara = 0.5, OpenUnit(100205, 21),
		     Press("PuzzlePanel/Puzzle_Clean/Knock");
	     }},
	    {"PuzzlePanel", "proofs", [&] { State(400001).puzzleProgress.ProofBlockOptions = {1}, OpenUnit(400001, 12); }},
	    {"PuzzlePanel", "proved",
	     [&] {
		     // 1, 4 and 5 are the three right proofs, so the board opens already solved. This also
		     // replaces the single proof that the exhibit before it had set.
		     State(400001).puzzleProgress.ProofBlockOptions = {1, 4, 5}, OpenUnit(400001, 12);
	     }},
	    {"PuzzlePanel", "drag", [&] { OpenUnit(100205, 22); }},
	    {"PuzzlePanel", "birds",
	     [&] {
		     // One entry for each of the thirteen places: shards 1 to 3 lie in their own places
		     // and 0 marks an empty one.
		     State(100200).puzzleProgress.ProofBlockOptions = {1, 2, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0},
		     OpenUnit(100200, 41);
	     }},
	    {"PuzzlePanel", "pyramid",
	     [&] {
		     State(100203).puzzleProgress.pyramidData = {1, 33, 2, 4e9}, OpenUnit(100203, 32);
	     }},
	    {"PlotSpineAnimationPlay", "ears", [] { PlotSpineAnimationPlay::Me->Init("Rabbit", "ears", {}); }, 2.8},
	    {"WaterPipePanel", "pipes",
	     [] {
		     WaterPipePanel::Me->Init(1, {}, 90, {}, true);
		     // Turns the pieces upright directly instead of tapping each one round.
		     for (NodeRef piece : At("WaterPipePanel/Grid")->Children()) piece->angles.z = 0;
	     },
	     1.2},
	    {"OutMapSlatePanel", "slate", [] { OutMapSlatePanel::Me->Init(1, {}); }},
	    {"PasswordInputModsPanel", "keypad", [] { PasswordInputModsPanel::Me->Init(1); }},
	    {"PasswordInputModsPanel", "locker", [] { PasswordInputModsPanel::Me->Init(2); }},
	    {"ComputerPanel", "computer", [] {}},
	    {"EvolvePanel", "evolve", [&] { EvolvePanel::Me->Init(idle, 1); }},
	    {"EvolvePanel", "evolving", [&] { EvolvePanel::Me->Init(running, 1); }},
	    {"Puzzle_Barrel", "barrel", [] { Puzzle_Barrel::Me->Init(2); }},
	    {"Puzzle_OreCrusher", "crusher", [] { Puzzle_OreCrusher::Me->Init(1); }},
	    {"Puzzle_LookCluesPanel", "hunt",
	     [] { Puzzle_LookCluesPanel::Me->Init(1, {}, {}), Press("Puzzle_LookCluesPanel/Picture/Clues/3"); }},
	    {"Puzzle_Paint", "paint", [&] { Puzzle_Paint::Me->Init(1, painted, {}); }},
	    {"Puzzle_ColorHint", "legend", [] {}},
	    {"Puzzle_Torches", "torches", [] { Press("Puzzle_Torches/Start/True"); }, 2},
	};
	for (const Exhibit &exhibit : exhibits) Look(exhibit);
}

// Each test above runs twice, once with 0 and once with 2.
INSTANTIATE_TEST_SUITE_P(Languages, RiddlesGallery, testing::Values(0, 2));

} // namespace
