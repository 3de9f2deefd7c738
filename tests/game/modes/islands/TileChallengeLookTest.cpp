/*
 * Pictures the panels of the tile challenge, once per language. An exhibit names the panel, the
 * picture and a step that brings the panel into the wanted state; Look goes through them in order
 * and clears the panels in between, so no exhibit builds on the one before. The filter opens its
 * panel itself and also checks the list for blemishes.
 */
#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/tiles/ElimimateExplainPanel.h"
#include "game/modes/islands/tiles/ElimimateLineUpPanel.h"
#include "game/modes/islands/tiles/ElimimateSettlePanel.h"
#include "game/modes/islands/tiles/ThreeConsumerGamePanel_Island.h"
#include "tests/game/modes/islands/SpecialWaters.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Veteran.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using namespace IslandsPlunder;

namespace {

/// The screens of the tile challenge, in Chinese and in English.
class TileChallengeLook : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	// The explanation counts as already read, or its pages would come up before the board. The
	// house holds all five pets of the lineup.
	void SetUp() override {
		game.Begin("ashore");
		UseScreen(1024, 768, GetParam());
		BecomeVeteran();
		IslandEliminateData::Instance->Lineup = {9, 7, 12, 10, 5};
		IslandEliminateData::Instance->PetHouse = {1, 2, 3, 4, 5, 9, 7, 12, 10, 15, 14};
		::IslandsPlunder::IslandsPlunder::Instance->isShowElimimateExplain = true;
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			// The language ends the name, as in tiles-explain-3-2, so the two runs keep separate
			// pictures.
			LookAt(exhibit, Format("tiles-{0}-{1}", exhibit.name, GetParam()));
			LoadPanel::ClearPanel();
		}
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, TileChallengeLook, testing::Values(0, 2));

TEST_P(TileChallengeLook, AroundTheBoard) {
	Look({
	    {"EliminateCallPanel", "call", [] {}},
	    {"EliminateCallPanel", "called",
	     [this] {
		     Do("tap EliminateCallPanel/Content/Cards/1");
		     Do("wait 0.5");
	     }},
	    {"ElimimateLineUpPanel", "lineup", [] {}},
	    {"ElimimateRestraintPanel", "restraint", [] {}},
	    {"ElimimateExplainPanel", "explain-1", [] {}},
	    {"ElimimateExplainPanel", "explain-2", [this] { Do("tap ElimimateExplainPanel/NextButton"); }},
	    {"ElimimateExplainPanel", "explain-3",
	     [this] {
		     // The panel opens on its first page, so page 3 takes two taps.
		     for (int page = 1; page < 3; page++) Do("tap ElimimateExplainPanel/NextButton");
	     }},
	    {"ElimimateExplainPanel", "explain-4",
	     [this] {
		     for (int page = 1; page < 4; page++) Do("tap ElimimateExplainPanel/NextButton");
	     }},
	    {"ElimimateSettlePanel", "won-alone",
	     [] {
		     ElimimateFightData::Instance->InitElimimateIslanderData(FreeIsland());
		     ElimimateSettlePanel::Me->Init(1);
	     }},
	    {"ElimimateSettlePanel", "lost",
	     [] {
		     ElimimateFightData::Instance->InitElimimateIslanderData(HeldIsland());
		     ElimimateSettlePanel::Me->Init(2);
	     }},
	});
}

/// It lies over the others as a dialog does.
TEST_P(TileChallengeLook, TheFilter) {
	Open<ElimimateLineUpPanel>();
	for (const char *button : {"Slots/1", "SearchingBtn", "Searching/List/2", "Searching/List/5"})
		Do(std::string("tap ElimimateLineUpPanel/Content/") + button);
	TakePicture(Format("tiles-filter-{0}", GetParam()));
	EXPECT_THAT(Blemishes(Canvas::Node()->At("ElimimateLineUpPanel/Content/Searching")), testing::IsEmpty());
}

TEST_P(TileChallengeLook, TheBoard) {
	// The steps hold this and Panel by reference, which is sound because Look runs them before the
	// test body ends.
	auto begin = [](int row) { ThreeConsumerGamePanel_Island::Me->Init(HeldIsland(row), {}); };
	const std::string Panel = "ThreeConsumerGamePanel_Island";
	Look({
	    {"ThreeConsumerGamePanel_Island", "ready", [&] { begin(1); }, 1},
	    {"ThreeConsumerGamePanel_Island", "board", [&] { begin(12); }, 3},
	    {"ThreeConsumerGamePanel_Island", "paused",
	     [&] {
		     begin(3);
		     Do("wait 3");
		     Do("tap " + Panel + "/System/Stop");
	     }},
	    {"ThreeConsumerGamePanel_Island", "attack",
	     [&] {
		     begin(12);
		     Do("tiles " + Panel + " badly");
		     // Long enough for the attack to be under way, and well before the next board, which
		     // takes about eight seconds.
		     Do("wait 2.6");
	     },
	     0.05},
	});
}

} // namespace
