/*
 * Checks the lake data of a map and the fog that a walking unit wipes away. The lake test swaps in
 * its own table rows and asks for a map with a lake and one without. The fog test builds a small
 * node tree with a picture of fog and a unit, moves the unit and reads the alpha of the picture.
 * It then removes the tree and builds it again, to see that the wiped places come back.
 */
#include "engine/Engine.h"
#include "engine/base/Jobs.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/modes/expedition/LakeData.h"
#include "game/modes/expedition/ScratchFog.h"
#include "game/ui/pictures/ScratchCard.h"
#include "tables/lake_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

TEST(LakeData, KnowsTheLakeOfItsMap) {
	// Two rows share map 7, and the first wins. Its box_x and box_y are read in pairs: (1, 5) and
	// (2, 6).
	OnlyRows lakes(CSV::lake_def::ms_table, R"([{"id": 3, "map_id": 7, "box_x": [1, 2], "box_y": [5, 6],
		"interior_edge_x": [0, 4, 0], "interior_edge_y": [0, 0, 4]}, {"id": 4, "map_id": 7}])");
	LakeData lake(7), none(8);
	EXPECT_EQ(lake.ID, 3);
	EXPECT_EQ(lake.GetPeripheryBoxs(), (std::vector<Coordinate>{{1, 5}, {2, 6}}));
	// The edge boxes (4, 0) and (0, 4) are equally far from (0, 0).
	EXPECT_EQ(lake.GetInteriorEdgeFarthestBoxs({0, 0}), (Coordinate{4, 0})) << "the first of two as far";
	EXPECT_EQ(none.ID, 0);
	EXPECT_EQ(none.GetInteriorEdgeFarthestBoxs({0, 0}), (Coordinate{-1, -1}));
	EXPECT_EQ(none.GetInteriorEdgeRandomBoxs(), Coordinate::none);
}

TEST(ScratchFog, WipesAlongTheWayAndIsStillClearNextTime) {
	Game game;
	auto fogOver = [&](NodeRef &unit) {
		NodeRef map = Canvas::Node()->AddChild("Map"), units = map->AddChild("Units");
		NodeRef fog = map->AddChild("Fog")->AddChild("Image");
		units->AddChild("BuildItem");
		fog->Add<Image>()->Show("ImagePref/Map/1006");
		fog->Get<Image>()->NativeSize();
		fog->Add<ScratchCard>();
		unit = units->AddChild("Player");
		unit->SetLocalPos({-300, 0, 0});
		unit->Add<ScratchFog>();
		game.Pass(0.1);
		return fog;
	};
	// A pixel counts as clear only at alpha 0, so the soft edge of a wiped place is still fog
	// here.
	auto isClear = [](NodeRef fog, int x) { // where a unit at x looks out
		auto left = fog->Get<Image>()->material->Get<std::shared_ptr<Texture>>("_RendTex", nullptr);
		return left->Get(left->Width() / 2 + x, left->Height() / 2 + 80).a == 0;
	};
	NodeRef unit, fog = fogOver(unit);
	EXPECT_TRUE(isClear(fog, -300));
	unit->SetLocalPos({-270, 0, 0});
	game.Pass(0.1);
	EXPECT_FALSE(isClear(fog, -220)) << "a stride of 30 wipes nothing";
	// This step is only 20, less than the one that wiped nothing. It wipes because the distance
	// counts from the last wiped place: from -300 to -250 is 50.
	unit->SetLocalPos({-250, 0, 0});
	game.Pass(0.1);
	EXPECT_TRUE(isClear(fog, -220));
	unit->Get<ScratchFog>()->InceptionScratchFog({400, 0, 0});
	// The work in the background has to end before the tree goes, since the second fog depends on
	// what it leaves.
	FinishWork();
	fog->Parent()->Parent()->Remove();
	game.Pass(0.1);

	fog = fogOver(unit);
	EXPECT_TRUE(isClear(fog, -230) && isClear(fog, 400));
	// The place at 400 was wiped by itself, with no trail from the unit at -250 to it.
	EXPECT_FALSE(isClear(fog, 100));
	auto left = fog->Get<Image>()->material->Get<std::shared_ptr<Texture>>("_RendTex", nullptr);
	int steepest = 0, row = left->Height() / 2 + 80;
	// Neighbouring pixels are compared along the row that isClear reads. A hard edge would show as
	// one big jump in alpha.
	for (int x = 1; x < left->Width(); x++)
		steepest = std::max(steepest, std::abs(left->Get(x, row).a - left->Get(x - 1, row).a));
	EXPECT_LT(steepest, 20) << "the edge is as soft as it was, without steps";
}
