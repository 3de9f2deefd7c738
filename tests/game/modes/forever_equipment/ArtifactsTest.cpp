/*
 * Checks artifacts from their first shards to the bonuses they give. Most tests swap the tables
 * for a few rows with simple numbers, put artifacts straight into the player's bag, and compare
 * the resulting sums with values worked out by hand; others go through the panels by tapping. Bag,
 * task progress and world records are shared state that the code under test reads at the moment of
 * asking, so a test changes them step by step and asks again. The fixture begins a new game for
 * each test to keep these changes apart.
 */
#include "engine/plays/PlayHand.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ArtifactEffectModule.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ArtifactPanel.h"
#include "game/modes/forever_equipment/ArtifactShowModule.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/forever_equipment/artifacts/ArtifactShowPanel.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Hero.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldRecords.h"
#include "tables/artifact_def.h"
#include "tables/artifact_show_def.h"
#include "tables/item_id_redefine_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gmock/gmock.h>

namespace {

class ArtifactsTest : public testing::Test {
protected:
	Game game;
	void SetUp() override { game.Begin("ashore"); }

	// Puts a new record in the bag, replacing one with the same id, so calling it again is how a
	// test changes stars or level. A reference from an earlier call for that id must not be used
	// afterwards. Stars come before the level here, unlike in ArtifactInfo.
	static ArtifactInfo &Own(int id, int stars = 0, int lv = 0) {
		auto &artifact = PlayerData::Me->artifactBag->ArtifactDic[AsText(id)];
		artifact = std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = id, .Lv = lv, .AdvanceLv = stars, .Num = 1});
		return *artifact;
	}
	static void Give(int type, int id, int count) { DropModule::AddDropProp(type, id, count, DropPropWay::其他); }
	static int Shards(int id) { return BackpackModule::GetPropNum(PropType::ArtifactShard, id); }
};

/// A row with one effect; curves: one a level, ten a star.
std::string Effect(int id, const std::string &columns) {
	// The fixed part ends with a comma, so columns must not be empty and must not end with a comma
	// itself. With these curves level 3 and one star add 1 * 3 + 10 * 1 = 13 to the base value of
	// an effect.
	return Format(R"({"id": {0}, "effect_lv_paras1": [0], "effect_lv_paras2": [1], "effect_lv_paras3": [0],
		"effect_grade_paras1": [0], "effect_grade_paras2": [10], "effect_grade_paras3": [0], )",
	              id) +
	       columns + "}";
}

TEST(Artifacts, HaveSingleEffectsAndComparisons) {
	using Effects = ArtifactEffectModule;
	// An effect returns its value if what is asked for matches its own parameters, and 0
	// otherwise; for the second kind both parameters have to match.
	EXPECT_THAT(std::tuple(Effects::Effect_1(4, 9, 4), Effects::Effect_1(4, 9, 5)), std::tuple(9, 0));
	EXPECT_THAT(std::tuple(Effects::Effect_2(7, 4, 9, 7, 4), Effects::Effect_2(7, 4, 9, 8, 4)), std::tuple(9, 0));
	EXPECT_EQ(Effects::Effect_3(9), 9);
	std::string results;
	for (int type = 0; type <= 4; type++)
		for (int second : {2, 1, 3}) results += ArtifactModule::ComparisonDate(2, second, type) ? 'y' : 'n';
	// Three letters for each type, comparing 2 with 2, 1 and 3: type 1 holds when equal, type 2
	// when the first is smaller, type 3 when it is greater. Types 0 and 4 never hold here.
	EXPECT_EQ(results, "nnnynnnnynynnnn");
}

TEST_F(ArtifactsTest, AddTheirEffectsAsFarAsTheirConditionsGo) {
	// With a term, effect_max limits how many times the effect counts; without one it limits the
	// value itself, and 0 sets no limit. Term 6 counts the stars of all owned artifacts in
	// portions of term_paras3, and term 12 asks for the stars of the artifact in term_paras1.
	OnlyRows rows(CSV::artifact_def::ms_table,
	              "[" + Effect(1, R"("effect_ids": [12], "effect_paras1": [0], "effect_paras2": [0], "effect_paras3": [2], "effect_max": [0], "is_percent": [0])") +
	                  "," + Effect(2, R"("effect_ids": [13], "effect_paras1": [0], "effect_paras2": [0], "effect_paras3": [2], "effect_max": [3], "is_percent": [0],
	                        "term_ids": [6], "term_paras1": [0], "term_paras2": [0], "term_paras3": [5])") +
	                  "," + Effect(3, R"("effect_ids": [23], "effect_paras1": [1], "effect_paras2": [50201], "effect_paras3": [2], "effect_max": [4], "is_percent": [0])") +
	                  "," + Effect(4, R"("effect_ids": [14], "effect_paras1": [0], "effect_paras2": [0], "effect_paras3": [5], "effect_max": [1], "is_percent": [0],
	                        "term_ids": [12], "term_paras1": [3], "term_paras2": [0], "term_paras3": [1])") +
	                  "]");
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(12, 1, 0, 0), 0);
	Own(1, 1, 3);
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(12, 1, 0, 0), 2 + 3 + 10);
	// The last argument asks for percentages, and this row holds a plain number.
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(12, 1, 0, 1), 0);
	Own(2, 0, 0);
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(13, 1, 0, 0), 0) << "one star of five";
	Own(1, 12);
	// Twelve stars hold two full fives, so the base value of 2 counts twice. The remaining two
	// stars add nothing.
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(13, 1, 0, 0), 4);
	Own(1, 40);
	// Forty stars would make eight fives, but effect_max stops at 3, which gives 3 * 2.
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(13, 1, 0, 0), 6);
	Own(4);
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(14, 0, 0, 0), 0) << "the third has no star";
	Own(3, 1);
	// One star on artifact 3 meets the term of artifact 4, whose value of 5 counts once; the 1 in
	// effect_max is no limit on the value.
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(14, 0, 0, 0), 5);
	// Base 2 and ten for the star make 12, cut to 4.
	EXPECT_EQ(ArtifactModule::GetArtifactAddPara(23, 1, 50201, 0), 4) << "herds grow no further than that";
}

TEST_F(ArtifactsTest, DoNotAskThemselvesWithoutEnd) {
	// The attribute without an artifact, read before the first row comes into force. The
	// artifact's term asks for attribute 4 and its effect raises attribute 4, so a careless
	// calculation would call itself forever.
	float before = Hero::GetHeroAttrib(4, true);
	OnlyRows rows(CSV::artifact_def::ms_table,
	              "[" + Effect(1, R"("effect_ids": [1], "effect_paras1": [1], "effect_paras2": [4], "effect_paras3": [7], "effect_max": [1], "is_percent": [0],
		"term_ids": [1], "term_paras1": [0], "term_paras2": [4], "term_paras3": [1])") + "]");
	Own(1);
	EXPECT_FLOAT_EQ(Hero::GetHeroAttrib(4, true), before + 7);
	// The new threshold lies just above the bare value but within reach of the bonus: with 100.5
	// before, it is 101, while the bonus would lift the attribute to 107.5.
	OnlyRows harder(CSV::artifact_def::ms_table,
	                "[" + Effect(1, Format(R"("effect_ids": [1], "effect_paras1": [1], "effect_paras2": [4], "effect_paras3": [7], "effect_max": [1], "is_percent": [0],
		"term_ids": [1], "term_paras1": [0], "term_paras2": [4], "term_paras3": [{0}])", int(before) + 1)) + "]");
	EXPECT_FLOAT_EQ(Hero::GetHeroAttrib(4, true), before) << "its own bonus does not open it";
}

TEST_F(ArtifactsTest, AreWantedUntilTheLastHasItsLastStar) {
	enum Conditions { OneIsMissing = 20, AStarIsMissing };
	// The third row is not on display, so neither its absence nor its five stars may keep the
	// conditions open.
	OnlyRows rows(CSV::artifact_def::ms_table, R"([{"id": 1, "is_display": 1, "strengthen_grade_max": 2},
		{"id": 2, "is_display": 1, "strengthen_grade_max": 1}, {"id": 3, "strengthen_grade_max": 5}])");
	PlayerData::Me->explorationSchedule->OpenFunctionList = {2};
	auto holds = [](int condition) {
		return UnLcokCondition::ConditionIsFinish(condition, 0, 0, 0, OperationPlace::Normal);
	};
	EXPECT_EQ(ArtifactModule::GetArtifactMaxStar(), 0);
	Own(1, 2);
	EXPECT_TRUE(holds(OneIsMissing) && holds(AStarIsMissing));
	// Owned now, but with 0 of its 1 star, so just the condition about stars still holds.
	Own(2);
	EXPECT_FALSE(holds(OneIsMissing));
	EXPECT_TRUE(holds(AStarIsMissing));
	Own(2, 1);
	EXPECT_FALSE(holds(AStarIsMissing));
	// The highest number of stars on one artifact, not the sum, which would be 3.
	EXPECT_EQ(ArtifactModule::GetArtifactMaxStar(), 2);
}

TEST_F(ArtifactsTest, MakeStrengtheningCheaper) {
	// The group takes in item 10000 of type 1 and, through the -1, any item of type 603.
	OnlyRows groups{CSV::item_id_redefine_def::ms_table, R"([{"id": 9, "item_type": [1, 603], "item_id": [10000, -1]}])"};
	// Parameter 1 names the way of strengthening and parameter 2 the group of materials that
	// become cheaper.
	std::string same = R"("effect_ids": [28], "effect_paras1": [3], "effect_paras2": [9], "is_percent": [1], )";
	OnlyRows rows(CSV::artifact_def::ms_table, "[" + Effect(1, same + R"("effect_paras3": [12], "effect_max": [20])") + "," +
	                                               Effect(2, same + R"("effect_paras3": [10], "effect_max": [15])") + "," +
	                                               Effect(3, same + R"("effect_paras3": [9], "effect_max": [2], "term_ids": [12], "term_paras1": [4], "term_paras2": [0], "term_paras3": [1])") + "]");
	Own(1), Own(2), Own(3);
	auto saved = [](StrengthenWayEnum way, int type, int id, int percent) {
		return ArtifactModule::GetArtifactAddPara_28(way, type, id, percent);
	};
	// 12 and 10 make 22, cut to the smaller of the limits 20 and 15. The third row needs a star on
	// artifact 4, so neither its 9 nor its limit of 2 takes part.
	EXPECT_EQ(saved(StrengthenWayEnum::装备强化, 1, 10000, 1), 15) << "the third waits for another, and limits nothing";
	EXPECT_EQ(saved(StrengthenWayEnum::装备强化, 603, 15501, 1), 15);
	EXPECT_EQ(saved(StrengthenWayEnum::装备强化, 1, 10001, 1), 0);
	EXPECT_EQ(saved(StrengthenWayEnum::主角强化, 1, 10000, 1), 0);
	// The rows hold percentages, so a question for plain numbers finds nothing.
	EXPECT_EQ(saved(StrengthenWayEnum::装备强化, 1, 10000, 0), 0);
}

TEST_F(ArtifactsTest, AreAssembledAndRaisedForWhatTheScreenSays) {
	// A level costs one stone more than the level already reached, 1 and then 2. The shards needed
	// for a star depend on the stars already there, and artifact 2 shares the colour of the first
	// while artifact 3 does not.
	const char *growth = R"("color": 2, "fragment_num": 10, "strengthen_lv_max": 50, "strengthen_grade_max": 5,
		"lv_material_types": [1], "lv_material_ids": [10133], "lv_material_paras1": [0], "lv_material_paras2": [1], "lv_material_paras3": [1],
		"grade_material_types": [1], "grade_material_ids": [10152], "grade_material_paras1": [0], "grade_material_paras2": [0], "grade_material_paras3": [2],
		"grade_material_chip": [1, 2, 3, 4, 5], "grade_material_chip_current": [5, 8]})";
	OnlyRows rows(CSV::artifact_def::ms_table, std::string(R"([{"id": 1, )") + growth + R"(, {"id": 2, "color": 2}, {"id": 3, "color": 3}])");
	auto &row = *CSV::artifact_def::Get(1);
	// One shard short of fragment_num, so the step must be refused until the tenth arrives.
	Give(PropType::ArtifactShard, 1, 9);
	EXPECT_FALSE(ArtifactModule::TakeStep(row, {}));
	Give(PropType::ArtifactShard, 1, 1);
	EXPECT_TRUE(ArtifactModule::IsShowRedPoint(1));
	EXPECT_TRUE(ArtifactModule::TakeStep(row, {}));
	EXPECT_EQ(Shards(1), 0);
	// Can be fetched only now, after the step above has put the artifact together. Later steps
	// change this same record, so the reference shows their results.
	ArtifactInfo &artifact = *ArtifactModule::Owned(1);
	Give(1, 10133, 5);
	EXPECT_TRUE(ArtifactModule::TakeStep(row, {}));
	EXPECT_TRUE(ArtifactModule::TakeStep(row, {}));
	EXPECT_FALSE(ArtifactModule::TakeStep(row, {})) << "three stones, two are left";
	EXPECT_EQ(artifact.Lv, 2);

	// Set by hand to a point where the next step is a star and no longer a level.
	artifact.Lv = 40, artifact.AdvanceLv = 3;
	Give(1, 10152, 2);
	Give(PropType::ArtifactShard, 1, 6);
	Give(PropType::ArtifactShard, 2, 3);
	Give(PropType::ArtifactShard, 3, 9);
	// The fourth star takes 4 of its own shards and 5 of its colour. Of the 6 it has, 2 are left
	// over for those 5, and the 3 of artifact 2 make up the rest.
	EXPECT_EQ(ArtifactModule::GetNeedCommonChipsNum(row), 5);
	EXPECT_TRUE(ArtifactModule::IsShowRedPoint(1)) << "two of its own and three others";
	auto shards = [](int id, int count) { return Cost{PropType::ArtifactShard, id, count}; };
	// Shards for the common part are not picked by the step itself; the caller has to name them.
	EXPECT_FALSE(ArtifactModule::TakeStep(row, {}));
	EXPECT_FALSE(ArtifactModule::TakeStep(row, {shards(3, 5)})) << "another colour";
	EXPECT_FALSE(ArtifactModule::TakeStep(row, {shards(2, 5)})) << "more than there are";
	EXPECT_FALSE(ArtifactModule::TakeStep(row, {shards(1, 3), shards(2, 2)})) << "its own are needed";
	EXPECT_TRUE(ArtifactModule::TakeStep(row, {shards(1, 2), shards(2, 3)}));
	EXPECT_EQ(artifact.AdvanceLv, 4);
	// The four refusals above took nothing, or the accepted step could not have been paid: it uses
	// up 4 + 2 + 3 shards and both stones.
	EXPECT_THAT(std::tuple(Shards(1), Shards(2), Shards(3), BackpackModule::GetPropNum(1, 10152)), std::tuple(0, 0, 9, 0));
	artifact.Lv = 50, artifact.AdvanceLv = 5;
	EXPECT_EQ(ArtifactModule::NextStep(row), ArtifactModule::达到上限);
	EXPECT_FALSE(ArtifactModule::IsShowRedPoint(1));
}

TEST_F(ArtifactsTest, TakeOtherShardsFromThoseThatAreComplete) {
	constexpr int Teapot = 705001, Clock = 705002, Shell = 705008;
	// The shell has all its stars and no more use for shards, while the clock is not owned yet and
	// still needs its own to be put together.
	Own(Teapot, 3, 40), Own(Shell, 5, 50);
	Give(1, 10133, 20), Give(1, 10152, 20), Give(1, 10105, 20);
	Give(PropType::ArtifactShard, Clock, 10), Give(PropType::ArtifactShard, Shell, 30);
	Give(PropType::ArtifactShard, Teapot, 20);
	Open<ArtifactPanel>()->Init(Teapot);
	PlayHand hand;
	const std::string chooser = "ArtifactPanel/PropListUI/";
	// The order matters: each tap works on what the one before has opened, from the panel to the
	// chooser and back. Do returns a value when a line fails, so an empty result is success.
	for (const std::string &button :
	     {std::string("ArtifactPanel/Right/LvUp"), std::string("ArtifactPanel/LvUpUI/PropIcon"), chooser + "False",
	      chooser + "True", std::string("ArtifactPanel/LvUpUI/True")})
		EXPECT_FALSE(hand.Do("tap " + button)) << button;
	EXPECT_EQ(ArtifactModule::Owned(Teapot)->AdvanceLv, 4);
	EXPECT_EQ(Shards(Clock), 10);
	// How many are taken depends on the real table, so the test asks just that some were.
	EXPECT_LT(Shards(Shell), 30);
}

TEST_F(ArtifactsTest, OnShowAddToAttributesWithTheirStars) {
	// The first case serves hero and pet, with 10 and 5 more for each star up to 20. The second
	// serves the pet alone with a flat 1, where an effect_max of 0 means no limit.
	OnlyRows boxes{CSV::artifact_show_def::ms_table, R"([
		{"id": 1, "scene_id": 1, "unlocking_type": [2], "unlocking_type_para1": [0], "artifact_id": 705001, "receptor": 3,
			"effect_id": [1], "effect_para1": [9], "effect_para2": [10], "effect_para3": [5], "effect_max": [20]},
		{"id": 2, "scene_id": 1, "unlocking_type": [1], "unlocking_type_para1": [8], "artifact_id": 705002, "receptor": 2,
			"effect_id": [1], "effect_para1": [9], "effect_para2": [1], "effect_para3": [0], "effect_max": [0]}])"};
	auto &first = *CSV::artifact_show_def::Get(1), &second = *CSV::artifact_show_def::Get(2);
	WorldRecords::Progress().IsLookArtifactShow = true;
	PlayerData::Me->mainTaskInfo->TaskID = 8;
	// The task given in the row must be behind the player: 8 is too early, 9 opens it.
	EXPECT_FALSE(ArtifactShowModule::Open(second));
	EXPECT_FALSE(ArtifactShowModule::IsShowRedPoint());
	PlayerData::Me->mainTaskInfo->TaskID = 9;
	EXPECT_TRUE(ArtifactShowModule::IsShowRedPoint());
	EXPECT_TRUE(ArtifactShowModule::Open(first) && ArtifactShowModule::Open(second));
	// The case is open, but its artifact is not owned yet.
	EXPECT_FALSE(ArtifactShowModule::Place(first));
	Own(705001, 1), Own(705002);
	// Owning the artifacts is not enough; they count once they are placed.
	EXPECT_EQ(ArtifactShowModule::GetHeroAddAttrib(9), 0);
	EXPECT_TRUE(ArtifactShowModule::Place(first) && ArtifactShowModule::Place(second));
	EXPECT_EQ(ArtifactShowModule::GetHeroAddAttrib(9), 15);
	// 10 + 5 for the one star, and 1 from the second case, which the hero did not get.
	EXPECT_EQ(ArtifactShowModule::GetPetAddAttrib(9), 16);
	// The record is replaced after it was placed, so the bonus has to follow the stars in the bag:
	// 10 + 25 is cut to 20.
	Own(705001, 5);
	EXPECT_EQ(ArtifactShowModule::GetHeroAddAttrib(9), 20);
}

/// The owned ones stand first, so one that is put together moves up.
TEST_F(ArtifactsTest, TheChosenOneIsInSightWhereverItStandsInTheList) {
	auto panel = Open<ArtifactPanel>();
	panel->Init();
	NodeRef list = panel->node->At("Left/Scroll View/Viewport/Content");
	// Entries are named after artifact ids. The last one is not owned, so it is out of sight at
	// first and has the longest way to move.
	int last = ToInt(list->Child(list->Count() - 1)->name);
	// Built from the id and not from the position, so the path still finds the entry after it has
	// moved.
	std::string entry = Format("[ArtifactPanel/Left/Scroll View/Viewport/Content/{0}]", last);
	auto Do = [](const std::string &line) { EXPECT_EQ(PlayHand().Do(line).value_or(""), "") << line; };
	panel->Init(last);
	Do("wait 0.2");
	Do("see " + entry);
	// Exactly as many as it takes to put the artifact together through the taps below.
	Give(PropType::ArtifactShard, last, CSV::artifact_def::Get(last)->fragment_num());
	for (const char *button : {"Right/LvUp", "LvUpUI/True", "GetArtifactUI/True"})
		Do(Format("tap [ArtifactPanel/{0}]", button));
	EXPECT_TRUE(ArtifactModule::Owned(last));
	EXPECT_EQ(list->Child(0)->name, AsText(last));
	Do("see " + entry);
}

TEST_F(ArtifactsTest, TheShowRoomTellsOnWhichPageSomethingNewWaits) {
	WorldRecords::Progress().IsLookArtifactShow = true;
	PlayerData::Me->mainTaskInfo->TaskID = 22; // the second case and the second page can be opened
	auto room = Open<ArtifactShowPanel>();
	auto isMarked = [&](const char *place) { return room->node->At(place)->At("RedPoint")->Visible(); };
	EXPECT_TRUE(isMarked("Info/2") && isMarked("Right"));
	// Places are numbered anew on each page, and an arrow is marked for what waits on the other
	// page. After turning, the mark is therefore on the left arrow and gone from the right one.
	PlayHand().Do("tap ArtifactShowPanel/Right");
	EXPECT_TRUE(isMarked("Info/1") && isMarked("Left"));
	EXPECT_FALSE(isMarked("Right"));
}

TEST_F(ArtifactsTest, TheShowRoomsTourLeavesOutWhatTheVisitorCannotDo) {
	constexpr int Teapot = 705001, SecondCase = 301, FirstCase = 305, Last = 310;
	// A reference to the saved guide step, which GetGuidePosition may move on; that is how the
	// test sees a skipped step.
	int &step = WorldRecords::Progress().GuideID;
	WorldRecords::Progress().IsLookArtifactShow = true;
	auto room = Open<ArtifactShowPanel>();
	// Sets the step anew on each call, so the two calls in a pair do not depend on the order in
	// which they are evaluated.
	auto after = [&](int from) {
		step = from;
		room->GetGuidePosition(from);
		return step;
	};
	// With neither the task nor an artifact for the case, both steps are passed over: 301 leads to
	// 305, and 305 to 310.
	EXPECT_THAT(std::pair(after(SecondCase), after(FirstCase)), std::pair(FirstCase, Last));
	PlayerData::Me->mainTaskInfo->TaskID = 18;
	Own(Teapot);
	// Now that the visitor can do both, the guide stays on the step it was given.
	EXPECT_THAT(std::pair(after(SecondCase), after(FirstCase)), std::pair(SecondCase, FirstCase));
}

} // namespace
