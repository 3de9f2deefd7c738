/*
 * Tests the museum's rules without screens or service, on small tables with round numbers. The
 * fixture replaces the tables first, then begins a game, and Open brings flags, collection and
 * grid up to date as after loading a save. Things move between three places, owned, placed on the
 * map and shown in a showcase, and many tests check that their sum stays the same. The grid is
 * derived from the placed things, so ExpectFreshGrid builds it anew and compares. The rest covers
 * scores, flags, layouts, showcases under construction and saves with odd contents.
 */
#include "game/modes/museum/Museum.h"

#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "game/items/BackpackModule.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/save/GameProperty.h"
#include "game/save/PlayerData.h"
#include "tables/decoration_def.h"
#include "tables/element_def.h"
#include "tables/element_pet_def.h"
#include "tables/museum_area.h"
#include "tables/museum_flag.h"
#include "tables/museum_flag_pattern.h"
#include "tables/museum_showroom_build.h"
#include "tests/game/items/ItemWorld.h"

using Museum::MuseumFixedObstacle;
using Museum::MuseumShowroom;
using Museum::PlacedInfo;
using Museum::PlaceType;
using Museum::placeTypes;
using TheMuseum = Museum::Museum;

namespace {

constexpr PlaceType Decoration = PlaceType::Decoration, Element = PlaceType::Element;
// Ids of the rows below. Shell and ShellOfLevel2 are one thing at two levels, and so are Flag and
// FineFlag.
constexpr int Floor = 1, Bench = 2, Tower = 3, Shell = 11, ShellOfLevel2 = 12, Bone = 21, Flag = 51, FineFlag = 52;

/// A few things of each kind, and a hero who owns some of them.
class MuseumRules : public ItemWorld {
protected:
	// Bench and Tower share type_id 2 and so one tab. The parent_id makes a family: 51 and 52 are
	// levels of a flag, 11000 and 11001 of the showroom. Tower waits for artifact 7 at level 1.
	OnlyRows decorations{CSV::decoration_def::ms_table, R"([
		{"id": 1, "type_id": 1, "size_x": 1, "size_y": 1, "unclock_id": [0], "score": 1, "parent_id": 1},
		{"id": 2, "type_id": 2, "size_x": 2, "size_y": 1, "unclock_id": [0], "score": 5, "parent_id": 2},
		{"id": 3, "type_id": 2, "size_x": 2, "size_y": 3, "unclock_id": [1], "unclock_para1": [7], "unclock_para2": [1],
			"score": 9, "parent_id": 3},
		{"id": 51, "type_id": 10000, "size_x": 1, "size_y": 1, "unclock_id": [0], "score": 5, "parent_id": 50},
		{"id": 52, "type_id": 10000, "size_x": 1, "size_y": 1, "unclock_id": [0], "score": 8, "parent_id": 50},
		{"id": 11000, "type_id": 10000, "size_x": 3, "size_y": 2, "unclock_id": [0], "score": 10, "parent_id": 60},
		{"id": 11001, "type_id": 10000, "size_x": 3, "size_y": 2, "unclock_id": [0], "score": 20, "parent_id": 60}])"};
	// These have no parent_id, so the type_id is the family. Level 2 of the shell asks for
	// artifact 7 at level 2.
	OnlyRows elements{CSV::element_def::ms_table, R"([
		{"id": 11, "type_id": 1, "size_x": 1, "size_y": 1, "unclock_id": [0], "score": 10, "score2": 1},
		{"id": 12, "type_id": 1, "size_x": 1, "size_y": 1, "unclock_id": [1], "unclock_para1": [7], "unclock_para2": [2],
			"score": 20, "score2": 3, "lv": 1},
		{"id": 21, "type_id": 2, "size_x": 1, "size_y": 1, "unclock_id": [1], "unclock_para1": [8], "unclock_para2": [0],
			"score": 30}])"};
	OnlyRows pets{CSV::element_pet_def::ms_table, R"([
		{"id": 31, "type_id": 1, "size_x": 2, "size_y": 2, "unclock_id": [3], "unclock_para1": [9],
			"unclock_para2": [0], "score": 8}])"};
	// The upgrade costs 3. The finer flag then pays 2 + 1 of item 10 for each full 60 minutes; the
	// middle reward has type 0 and is passed over.
	OnlyRows flags{CSV::museum_flag::ms_table, R"([
		{"id": 5, "type": 1, "advance": 1, "decoration_id": 51, "lv": 1, "upgrade_points": 3, "open": 1},
		{"id": 6, "type": 1, "advance": 1, "decoration_id": 52, "lv": 2, "open": 1, "attribute_id": [4, 4, 4],
			"attribute_value": [2.7, 2.7, 5], "attribute_value_type": [1, 1, 2], "effect_object_type": [1, 1, 2],
			"time": 60, "day_max_time": 120, "max_time": 180, "reward_type": [1, 0, 1], "reward_id": [10, 3, 10],
			"reward_num": [2, 9, 1]}])"};
	OnlyRows patterns{CSV::museum_flag_pattern::ms_table, R"([{"id": 1, "unlock_type": [0]},
		{"id": 2, "unlock_type": [4]}, {"id": 3, "unlock_type": [5], "unlock_para1": [305], "unlock_para2": [3],
			"unlock_para3": [2]}])"};
	OnlyRows areas{CSV::museum_area::ms_table, R"([{"id": 1}, {"id": 2, "default_unlock": 1}])"};
	OnlyRows builds{CSV::museum_showroom_build::ms_table,
	                R"([{"id": 1, "showroom_type": 1, "showcase_index": 3, "time": 5}])"};

	// Has to stand below the tables: members are set up in the order they are declared, and the
	// game must begin with the small rows in place.
	TheMuseum &museum = BeginGame(); // each game has a museum of its own

	TheMuseum &BeginGame() {
		ItemWorld::SetUp();
		return *TheMuseum::Instance;
	}
	// ItemWorld::SetUp has already run in BeginGame, so it is not called again here.
	void SetUp() override { Open(); }
	// Also called later in the tests, after a level has changed or a save was read, to bring
	// everything derived from them up to date.
	static void Open() {
		TheMuseum::Refresh();
		TheMuseum::UpdateFlagPatterns();
		TheMuseum::InitMapData();
	}
	/// Owned, placed and shown, of all levels of a thing together.
	int All(PlaceType type, int family) {
		int count = 0;
		// An id without a row belongs to no family and is left out of the count.
		auto add = [&](int id, int more) {
			auto row = Museum::PlaceObject::Find(type, id);
			if (row && row->family == family) count += more;
		};
		for (auto &prop : museum.Owned(type)) add(prop.ID, prop.Num);
		for (auto &thing : museum.Placed(type)) add(thing->ID, 1);
		for (auto room : MuseumShowroom::showRoomTypeList)
			if (MuseumShowroom::ExhibitsOf(room) == type)
				for (auto &[index, id] : museum.museumShowroom.showcaseDic[room]) add(id, 1);
		return count;
	}
	void ExpectFreshGrid() {
		// A copy, since InitMapData writes the grid anew. InitMapData also sends back things that
		// do not fit, so an unchanged number of placed things shows that nothing overlapped.
		Museum::MuseumMapData before = museum.museumMapData;
		size_t things = 0, still = 0;
		for (PlaceType type : placeTypes) things += museum.Placed(type).size();
		TheMuseum::InitMapData();
		for (PlaceType type : placeTypes) still += museum.Placed(type).size();
		EXPECT_EQ(things, still);
		EXPECT_TRUE(before == museum.museumMapData);
	}
};

TEST_F(MuseumRules, TheGroundIsDividedOnce) {
	// area[0] counts the ground open from the start and 1 to 8 the areas to unlock. With the fixed
	// cells they make 834 + 262 + 1309 = 2405, so a cell that changes hands shows up in two of the
	// numbers.
	int fixed = 0, open = 0, area[9] = {};
	for (int y = 0; y < MuseumFixedObstacle::Rows; y++)
		for (int x = 0; x < MuseumFixedObstacle::Columns; x++)
			MuseumFixedObstacle::IsFixed({x, y}) ? fixed++ : area[MuseumFixedObstacle::AreaOf({x, y})]++;
	open = area[0];
	EXPECT_EQ(fixed, 834);
	EXPECT_EQ(open, 262);
	constexpr int sizes[] = {166, 162, 168, 158, 200, 143, 170, 142};
	for (int i = 1; i <= MuseumFixedObstacle::Areas; i++) {
		EXPECT_EQ(area[i], sizes[i - 1]);
		EXPECT_EQ(MuseumFixedObstacle::AreaCells(i).size(), size_t(sizes[i - 1]));
	}
	// Two neighbouring cells on the border between areas 1 and 8.
	EXPECT_EQ(MuseumFixedObstacle::AreaOf({40, 3}), 1);
	EXPECT_EQ(MuseumFixedObstacle::AreaOf({41, 3}), 8);
	EXPECT_EQ(MuseumFixedObstacle::AreaOf({4, 14}), 3);
	EXPECT_TRUE(MuseumFixedObstacle::IsFixed({3, 14}));
	// No cell counts as fixed ground, so nothing can be put there.
	EXPECT_TRUE(MuseumFixedObstacle::IsFixed(Coordinate::none));

	using Map = Museum::MuseumMapData;
	// Cell to position and back, for the first cell, one in the middle and one at the far edge.
	for (Coordinate cell : {Coordinate{0, 0}, {32, 18}, {63, 36}})
		EXPECT_EQ(Map::GetBoxCoordinate(Map::GetBoxPosition(cell)), cell);
	EXPECT_EQ(Map::GetBoxCoordinate({-1400, 0}), Coordinate::none);
	EXPECT_EQ(Map::GetBoxCoordinate({0, 778}), Coordinate::none);
}

TEST_F(MuseumRules, FloorsLieBelowEverythingElse) {
	for (int id : {Floor, Bench, Tower}) TheMuseum::AddProp(407, id, 3);
	// The last argument makes cached obstacles count as taken cells.
	auto fits = [](int id, Coordinate cell) { return TheMuseum::AblePlace(Decoration, id, cell, true); };
	// A thing reaches from its cell towards larger x and y, so the bench, 2 by 1, takes 30 and 31
	// in row 15.
	auto bench = TheMuseum::Place(Decoration, Bench, {30, 15});
	ASSERT_TRUE(bench);
	EXPECT_EQ(TheMuseum::GetPropCount(407, Bench), 2);
	EXPECT_TRUE(TheMuseum::Place(Decoration, Floor, {31, 15})) << "a floor under a bench";
	EXPECT_FALSE(TheMuseum::Place(Decoration, Floor, {31, 15}));
	EXPECT_FALSE(fits(Bench, {29, 15}));
	// Tower is 2 by 3 and would cover rows 13 to 15, where the bench stands. From row 16 on it
	// fits.
	EXPECT_FALSE(fits(Tower, {31, 13}));
	EXPECT_TRUE(fits(Tower, {31, 16}));
	EXPECT_FALSE(fits(Floor, {30, 4})) << "a locked area";
	EXPECT_TRUE(fits(Floor, {10, 8})) << "an open one";
	EXPECT_FALSE(fits(Floor, {0, 0}));
	EXPECT_FALSE(fits(99, {32, 18}));

	EXPECT_TRUE(TheMuseum::AbleMove(*bench, {31, 15})) << "its own cells are free for it";
	EXPECT_TRUE(TheMuseum::Move(*bench, {31, 15}));
	// The move has freed cell 30, so 29 and 30 can take a bench now.
	EXPECT_TRUE(fits(Bench, {29, 15}));
	EXPECT_FALSE(TheMuseum::Move(*bench, {30, 4}));

	// The tower is only noted, covering 33 and 34 in rows 15 to 17, and that blocks {34, 17} for
	// callers who ask about cached obstacles. It costs nothing from the collection.
	TheMuseum::AddCacheObstacle(Decoration, Tower, {33, 15});
	EXPECT_FALSE(fits(Bench, {34, 17}));
	EXPECT_TRUE(TheMuseum::AblePlace(Decoration, Bench, {34, 17}, false));
	TheMuseum::RemoveAllCacheObstacle();
	EXPECT_TRUE(fits(Bench, {34, 17}));

	TheMuseum::UnlockArea(1);
	EXPECT_TRUE(fits(Floor, {30, 4}));
	EXPECT_TRUE(TheMuseum::Remove(bench));
	// The thing is no longer on the map, and a second removal must not give back another bench.
	EXPECT_FALSE(TheMuseum::Remove(bench));
	EXPECT_EQ(TheMuseum::GetPropCount(407, Bench), 3);
	ExpectFreshGrid();
}

TEST_F(MuseumRules, WhateverIsDoneNothingIsLostOrMade) {
	TheMuseum::AddProp(407, Floor, 40);
	TheMuseum::AddProp(407, Bench, 12);
	TheMuseum::AddProp(407, Tower, 5);
	TheMuseum::AddProp(408, Shell, 6);
	// One sum for each family with something in it. Upgrades may change ids but not these sums.
	auto counts = [&] {
		return std::vector{All(Decoration, 1),  All(Decoration, 2),  All(Decoration, 3),
		                   All(Decoration, 50), All(Decoration, 60), All(Element, 1)};
	};
	std::vector<int> before = counts();
	// The upper end of Range is left out, as its use for indices below shows, so x runs from 19 to
	// 45 and y from 9 to 26.
	auto cell = [] { return Coordinate{Random::Range(19, 46), Random::Range(9, 27)}; };
	auto any = [&](PlaceType type) -> std::shared_ptr<PlacedInfo> {
		auto &placed = museum.Placed(type);
		return placed.empty() ? nullptr : placed[size_t(Random::Range(0, int(placed.size())))];
	};
	for (int step = 0; step < 4000; step++) {
		PlaceType type = Random::Range(0, 4) ? Decoration : Element;
		auto &owned = museum.Owned(type);
		int id = owned[size_t(Random::Range(0, int(owned.size())))].ID;
		switch (Random::Range(0, 12)) {
		// any gives null while nothing is placed, and Remove has to bear that. Move takes a
		// reference, hence the check in the next case.
		case 0: TheMuseum::Remove(any(type)); break;
		case 1:
			if (auto thing = any(type)) TheMuseum::Move(*thing, cell());
			break;
		case 2: TheMuseum::SaveToPreset(Random::Range(0, 3)); break;
		case 3: TheMuseum::UsePreset(Random::Range(0, 3)); break;
		// Showcase 0, the locked 3 and ids of decorations turn up here as well. A refused exhibit
		// must stay where it was.
		case 4: TheMuseum::AddExhibits(MuseumShowroom::Artifact, Random::Range(0, 4), id); break;
		case 5: TheMuseum::RemoveExhibits(MuseumShowroom::Artifact, Random::Range(0, 4)); break;
		case 6: // saved and loaded
			ReadSaved(museum, Json::Parse(SavedText(museum)).value());
			Open();
			break;
		case 7:
			// One step in 12 * 300 = 3600, so that the map has time to fill up between two
			// clearings.
			if (Random::Range(0, 300) == 0) TheMuseum::RemoveAll();
			break;
		default: TheMuseum::Place(type, id, cell());
		}
		if (step % 100 == 0) ExpectFreshGrid();
		// The flag goes from 51 to 52. Sixteen more showcases lift the count to at least the 18
		// that mean level 2 of the showroom.
		if (step == 2000) { // flag and showroom grow where they stand
			museum.museumFlagList[0].FlagUpgradation();
			for (int i = 3; i <= 18; i++)
				museum.museumShowroom.unlockShowcaseDic[MuseumShowroom::Artifact].push_back(i);
			Open();
		}
		ASSERT_EQ(counts(), before) << "step " << step;
	}
	TheMuseum::RemoveAll();
	EXPECT_EQ(TheMuseum::GetPropCount(407, Floor), 40);
}

TEST_F(MuseumRules, ALayoutComesBackWithTheLevelsOfToday) {
	TheMuseum::AddProp(407, Bench, 2);
	TheMuseum::Place(Decoration, Flag, {30, 15});
	TheMuseum::Place(Decoration, 11000, {32, 15});
	TheMuseum::Place(Element, Shell, {31, 18});
	TheMuseum::Place(Decoration, Bench, {30, 20});
	TheMuseum::Place(Decoration, Bench, {32, 20});
	// Layout 2 is locked, so neither saving nor using it has an effect.
	TheMuseum::SaveToPreset(2);
	EXPECT_FALSE(TheMuseum::UsePreset(2)) << "it is locked";
	TheMuseum::SaveToPreset(1);
	TheMuseum::RemoveAll();

	// From here the world differs from the saved layout: the shell and the flag have grown, and
	// one of the two benches is gone.
	PlayerData::Me->artifactBag->ArtifactDic["7"] =
	    std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = 7, .AdvanceLv = 2});
	museum.museumFlagList[0].FlagUpgradation();
	TheMuseum::DeletePropCount(407, Bench, 1);
	Open();
	EXPECT_TRUE(TheMuseum::UsePreset(1));
	std::string text;
	for (PlaceType type : placeTypes)
		for (auto &thing : museum.Placed(type)) text += Format("{0}:{1} ", thing->ID, thing->Cell().Text());
	// Flag 51 comes back as 52 and shell 11 as 12, on their old cells. The one bench left takes
	// the first of its two places, and the other stays empty.
	EXPECT_EQ(text, "52:30_15 11000:32_15 2:30_20 12:31_18 ");
}

TEST_F(MuseumRules, ExhibitsFollowWhatThePlayerHasReached) {
	EXPECT_EQ(TheMuseum::GetPropCount(408, Shell), 1) << "the first of an open family is free";
	EXPECT_EQ(TheMuseum::GetPropCount(408, Bone), 0);
	EXPECT_EQ(TheMuseum::GetPropCount(407, 11000), 1);
	EXPECT_EQ(TheMuseum::GetPropCount(407, Flag), 1);
	EXPECT_FALSE(TheMuseum::IsUnlock(Decoration, Tower));
	auto shown = TheMuseum::Place(Element, Shell, {32, 18});
	// The test keeps its own pointer, so that it can lower the level again further down.
	auto artifact = std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = 7, .AdvanceLv = 2});
	PlayerData::Me->artifactBag->ArtifactDic["7"] = artifact;
	Open();
	// The placed record itself changes its id, so the pointer from Place stays good.
	EXPECT_EQ(shown->ID, ShellOfLevel2);
	EXPECT_EQ(All(Element, 1), 1) << "given once";
	EXPECT_TRUE(TheMuseum::IsUnlock(Decoration, Tower));

	TheMuseum::UpdateScore();
	EXPECT_EQ(museum.score, 20) << "by its present level";
	// The level is not kept once reached: without the artifact's level the shell falls back to the
	// first row.
	artifact->AdvanceLv = 0;
	Open();
	EXPECT_EQ(shown->ID, Shell);
}

TEST_F(MuseumRules, TheCollectionValueCountsTheBest) {
	auto score = [&](std::initializer_list<std::pair<PlacedInfo, int>> things) {
		Records<PlacedInfo> placed;
		for (auto &[thing, count] : things)
			for (int i = 0; i < count; i++) placed.push_back(std::make_shared<PlacedInfo>(thing));
		return TheMuseum::GetScore(placed);
	};
	// The type is left out, as Decoration is what a PlacedInfo has by default.
	auto decoration = [](int id) { return PlacedInfo{.ID = id}; };
	auto element = [](int id) { return PlacedInfo{.ID = id, .type = Element}; };
	EXPECT_EQ(score({}), 0);
	// Ten of the twelve benches count, 10 * 5, and the floors have a tab of their own, 3 * 1.
	EXPECT_EQ(score({{decoration(Bench), 12}, {decoration(Floor), 3}}), 53) << "ten of a tab";
	EXPECT_EQ(score({{decoration(Flag), 1}, {decoration(FineFlag), 2}}), 8) << "the best of a family";
	// The five best bring 20 each. The sixth grown shell adds its score2 of 3, and the two shells
	// of level 1 add nothing.
	EXPECT_EQ(score({{element(Shell), 2}, {element(ShellOfLevel2), 6}}), 5 * 20 + 3) << "grown ones beyond five";
	// 10 + 5 = 15, and a tenth more is 16.5, cut to 16.
	EXPECT_EQ(score({{decoration(11000), 1}, {decoration(Bench), 1}}), 16) << "a tenth more for the showroom";
	EXPECT_EQ(score({{decoration(99), 3}}), 0);
	FileSaveData::Me->GProperty.functionAccess.collectionCard = true;
	// 10 + 2 * 5 = 20. The showroom's tenth and the card's fifth make it 26.
	EXPECT_EQ(score({{decoration(11000), 1}, {decoration(Bench), 2}}), 26);

	TheMuseum::AddProp(408, Shell, 2);
	EXPECT_TRUE(TheMuseum::AddExhibits(MuseumShowroom::Artifact, 1, Shell));
	museum.museumShowroom.unlockShowcaseDic[MuseumShowroom::Pet].push_back(3);
	// Nothing is placed, so this is the value of the showcases alone, raised by the card's fifth:
	// 1.2 * 35 = 42.
	EXPECT_EQ(score({}), int(1.2f * (15 + 20)));
}

TEST_F(MuseumRules, FlagsWorkAndPayByTheirLevel) {
	Museum::MuseumFlag &flag = museum.museumFlagList[0];
	EXPECT_FALSE(TheMuseum::Upgrade(flag)) << "without thread";
	Put(505, 16010, 5);
	EXPECT_TRUE(TheMuseum::Upgrade(flag));
	EXPECT_EQ(BackpackModule::GetPropNum(505, 16010), 2);
	EXPECT_FALSE(TheMuseum::Upgrade(flag)) << "it is the finest";
	EXPECT_EQ(TheMuseum::GetPropCount(407, FineFlag), 1);
	EXPECT_EQ(TheMuseum::GetFlag(FineFlag), &flag);
	// 2.7 and 2.7 give 2 + 2 = 4, where cutting the sum of 5.4 would give 5.
	EXPECT_EQ(TheMuseum::GetFlagAttribute(1, 4), 4) << "each part is cut by itself";
	// The third part has value type 2, so its 5 is read as 5 percent and does not appear in the
	// plain attribute below.
	EXPECT_EQ(TheMuseum::GetFlagAttributePercent(2, 4), 0.05f);
	EXPECT_EQ(TheMuseum::GetFlagAttribute(2, 4), 0);

	double now = 1000;
	// Moves the clock before telling the flag. The first call, with 0 minutes, gives it a time to
	// count from.
	auto pass = [&](double minutes) { flag.OnUpdate(now += minutes * 60); };
	pass(0);
	pass(59);
	// 59 minutes are short of the hour the row asks for, and the failed try must not use them up.
	EXPECT_TRUE(TheMuseum::Receive(flag).empty());
	pass(91);
	EXPECT_EQ(flag.todayRewardTime, 120 * 60) << "as much as a day allows";
	pass(60);
	// 59 + 91 = 150 minutes. The day's limit of 120 was reached within the second stretch, which
	// still counts whole, and the 60 minutes after it add nothing.
	EXPECT_EQ(flag.totalTime, 150 * 60);
	auto goods = TheMuseum::Receive(flag);
	ASSERT_EQ(goods.size(), 1u);
	// 150 minutes hold two full hours, each with 2 + 1 pieces, and both rewards of the same item
	// are given as one.
	EXPECT_EQ(goods[0].Num, 6);
	EXPECT_EQ(Text(), "505:16010x2 1:10x6");
	EXPECT_TRUE(TheMuseum::Receive(flag).empty());
	EXPECT_EQ(flag.totalTime, 0) << "the rest of an hour is lost";

	EXPECT_TRUE(TheMuseum::HasPattern(1));
	// Pattern 3 asks for a place in ranking 305. Third, fourth and eleventh do not open it, but
	// first does.
	for (int place : {3, 4, 11}) TheMuseum::ReceivedRank(305, place);
	EXPECT_FALSE(TheMuseum::HasPattern(3));
	TheMuseum::ReceivedRank(305, 1);
	EXPECT_TRUE(TheMuseum::HasPattern(3));
	EXPECT_FALSE(TheMuseum::HasPattern(2));
}

TEST_F(MuseumRules, AFinerFlagCountsAtOnce) {
	ASSERT_TRUE(TheMuseum::Place(Decoration, Flag, {30, 18}));
	TheMuseum::UpdateScore();
	EXPECT_EQ(museum.score, 5);
	Put(505, 16010, 3);
	EXPECT_TRUE(TheMuseum::Upgrade(museum.museumFlagList[0]));
	// Upgrade has refreshed the score by itself, from 5 to 8, without another call of UpdateScore.
	EXPECT_EQ(museum.score, 8);
}

TEST_F(MuseumRules, AShowcaseIsBuiltWhileThePlayerIsAway) {
	auto &room = museum.museumShowroom;
	TheMuseum::AddProp(408, Shell, 1);
	EXPECT_FALSE(TheMuseum::AddExhibits(MuseumShowroom::Artifact, 3, Shell));
	EXPECT_FALSE(TheMuseum::IsBuildingFinish());
	TheMuseum::BeginBuild(MuseumShowroom::Artifact, 3);
	// The row says 5 minutes, which are 300 seconds.
	EXPECT_NEAR(double(room.GetSurplusTime()), 300, 1);
	// A start in the future must not lengthen the wait: it stays at 300 and does not become 5300.
	room.startBuildTime += 5000; // the clock was set back
	EXPECT_NEAR(double(room.GetSurplusTime()), 300, 1);
	// Takes back the 5000 and puts the start 300 seconds into the past, just enough to be done.
	room.startBuildTime -= 5000 + 300;
	EXPECT_TRUE(TheMuseum::IsBuildingFinish());
	EXPECT_FALSE(room.IsBuilding());
	EXPECT_TRUE(TheMuseum::AddExhibits(MuseumShowroom::Artifact, 3, Shell));
	EXPECT_TRUE(TheMuseum::AddExhibits(MuseumShowroom::Artifact, 3, Shell)) << "the other one goes back";
	// The free shell and the one added, wherever they are now. The exchange in showcase 3 has lost
	// neither.
	EXPECT_EQ(All(Element, 1), 2);

	// The level changes at 18 and 28 showcases, and each limit is tried from both sides.
	for (auto [count, level] : {std::pair{17, 1}, {18, 2}, {27, 2}, {28, 3}}) {
		MuseumShowroom other;
		// Starts at 3 because 1 and 2 are open from the beginning. After artifact showcase 18 the
		// pets' follow, where 19 - 16 is again 3.
		for (int i = 3; other.UnlockedCount() < count; i++)
			other.unlockShowcaseDic[i <= 18 ? MuseumShowroom::Artifact : MuseumShowroom::Pet].push_back(
			    i <= 18 ? i : i - 16);
		EXPECT_EQ(other.GetLv(), level) << count;
	}
}

TEST_F(MuseumRules, OddSavesAreMendedAndTheRestWorks) {
	TheMuseum::AddProp(407, Bench, 1);
	// Benches that overlap or lie off the map, unknown ids, showcases, areas and flag types that
	// do not exist, and an unlockPreset that is too short, all in one save.
	ReadSaved(museum, Json::Parse(R"({
		"museumDecorationInfoList": [{"ID": 2, "x": 30, "y": 15}, {"ID": 2, "x": 31, "y": 15}, {"ID": 2, "x": 2000000000,
			"y": -5}, {"ID": 777, "x": 30, "y": 15}, {"ID": 1, "x": 0, "y": 0}],
		"museumElementInfoList": [{"ID": 11, "x": 31, "y": 15}], "unlockAreaList": [99], "unlockPreset": [1],
		"museumFlagList": [{"flagType": 1, "currentFlagID": 777, "selectPattern": 9}, {"flagType": 7}],
		"museumShowroom": {"showcaseDic": {"1": {"99": 11, "1": 777}, "8": {"1": 11}},
			"unlockShowcaseDic": {"1": [99, 5], "7": [1]}, "buildType": 7, "buildIndex": 99}})")
	                      .value());
	// Keeps the messages about the unknown id out of the test's output and lets the check below
	// look for it there.
	testing::internal::CaptureStderr();
	Open();
	EXPECT_NE(testing::internal::GetCapturedStderr().find("777"), std::string::npos);
	EXPECT_EQ(museum.museumDecorationInfoList.size(), 2u) << "one bench, and what nobody knows";
	// One bench was owned, and of the three in the save two had no place and came back.
	EXPECT_EQ(TheMuseum::GetPropCount(407, Bench), 3);
	EXPECT_EQ(TheMuseum::GetPropCount(407, Floor), 1);
	EXPECT_EQ(TheMuseum::GetPropCount(408, Shell), 3) << "the first, one without a place, one without a showcase";
	// The list is filled up to two entries, with the new one locked.
	EXPECT_EQ(museum.unlockPreset, (std::vector{1, 0}));
	// An unknown flag falls back to the first row of its type, and an unknown pattern to pattern
	// 1.
	EXPECT_EQ(museum.museumFlagList[0].currentFlagID, 5);
	EXPECT_EQ(museum.museumFlagList[0].selectPattern, 1);
	EXPECT_TRUE(museum.museumShowroom.IsUnlock(MuseumShowroom::Artifact, 2));
	EXPECT_FALSE(museum.museumShowroom.IsUnlock(MuseumShowroom::Artifact, 99));
	// A build at a showcase that does not exist must not keep the player waiting.
	EXPECT_TRUE(TheMuseum::IsBuildingFinish());
	TheMuseum::UpdateScore();
	ExpectFreshGrid();
	// After all the mending the cells are usable as before.
	EXPECT_TRUE(TheMuseum::Place(Decoration, Bench, {30, 18}));
}

}
