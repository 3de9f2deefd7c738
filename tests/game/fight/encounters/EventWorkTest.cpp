/*
 * Checks work done by hand, stroke by stroke, and gathering that is settled at once for scenes the
 * hero has mastered. The first fixture lets an event run to its end while it reports into a
 * recorder, then compares lines, spoils, tools and health. The second takes goods by event and
 * number, directly or through its screen, and looks at what the tools in the bag have lost. Both
 * draw on the same hero, bag and herds, so later steps of a test build on what earlier ones used
 * up.
 */
#include "game/fight/encounters/gathering/EventWork.h"

#include "game/fight/encounters/gathering/AcquisitionEventRecords.h"
#include "game/fight/encounters/gathering/AutomaticAcquisitionMapData.h"
#include "game/fight/encounters/gathering/AutomaticAcquisitionPanel.h"
#include "game/shop/cards/MonthCardManager.h"
#include "tables/monster_grow.h"
#include "tests/game/fight/encounters/Arena.h"

using testing::Contains, testing::HasSubstr;

class EventWorkTest : public Arena {
protected:
	// Empties the last report, prepares the event with the monster it aims at and runs it to the
	// end. A failed ASSERT_TRUE leaves only this helper, so the calling test goes on with its next
	// line.
	void Work(int event, int times) {
		shown = {};
		ASSERT_TRUE(work.Prepare(event, One(CSV::instance_event_def::Get(event)->event_target())));
		Finish(work.Run(times));
	}
	static int Durability() { return HeroInfo::EquipArray()[AxeSlot].Durable; }

	// Keeps reporting into the recorder it is given here, which is why Work empties that same
	// object instead of replacing it.
	EventWork work{shown};
};

TEST_F(EventWorkTest, ARunEndsWithItsTeamAndIsSummedUp) {
	Wear(Axe, 100);
	Work(Tree, 1);
	EXPECT_EQ(Durability(), 97) << "70 at 25 a stroke";
	// After the first stroke 45 of 70 are left, which is 64.29%. The third stroke fells the tree,
	// hence 97 of 100.
	EXPECT_THAT(shown.lines, Contains(HasSubstr("64.29%")));
	EXPECT_FALSE(IsOpen("ShowRewardPanel"));

	// Nine are wanted but four still stand. They bring 4 * 3 = 12, which the summary shows, and 15
	// together with the first tree. A single tree gets no summary.
	Work(Tree, 9);
	EXPECT_EQ(Left(Tree), 0);
	EXPECT_EQ(Owned(), 15);
	Do("see ShowRewardPanel 12");
}

TEST_F(EventWorkTest, WorkHasItsBounds) {
	Change(CSV::monster_attribute::ms_table, R"([{"id": 9001, "hp": 400}])");
	ChangeHero(R"("log_level": 0)");
	Change(CSV::equipment_def::ms_table, R"([{"id": 5011, "log_level": 3}])");
	Wear(Axe, 100);
	Work(Tree, 1);
	// Fifteen strokes and no more, although 400 health at the usual 25 a stroke would take
	// sixteen: the work ends at its bound.
	EXPECT_EQ(Durability(), 85);
}

TEST_F(EventWorkTest, WithoutAToolItStops) {
	// Two strokes in his hand and three in the bag make five. The first tree takes three of them,
	// and the second is still standing when the last axe breaks.
	Wear(Axe, 2);
	Pack(Axe, 3);
	Work(Tree, 3);
	EXPECT_EQ(Owned(), 3);
	EXPECT_EQ(Left(Tree), 4);
	EXPECT_EQ(shown.spoils.size(), 2u) << "what the first tree brought is listed once more at the end";
	EXPECT_FALSE(work.IsFight || work.HasTool());
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Equipment, Axe), 0) << "what broke is gone";

	// Exactly enough for one tree: 3 + 3 = 6 pieces, though three trees were asked for.
	Wear(Axe, 3);
	Work(Tree, 3);
	EXPECT_EQ(Owned(), 6) << "the stroke that breaks it still counts";
}

TEST_F(EventWorkTest, TheBagGainsWhatWasAnnounced) {
	Change(CSV::game_para::ms_table, R"([{"id": 114, "para": 100}])");
	// The herd's total is kept equal to its only changed place. 60 beasts are enough for 50 fights
	// and leave the 10 checked below.
	PlayerData::Me->RaceDic["50000"]->RaceModelList[0].Num = PlayerData::Me->RaceDic["50000"]->Num = 60;
	int gold = TheHero().Gold;
	Work(9, 50);
	Records<PropInfo> announced;
	// Many fights bring the same goods. They are added up first, so each kind is compared with the
	// bag once.
	for (const PropInfo &item : work.DropInfoList.items) DropModule::Merge(announced, item);
	size_t inBag = 0;
	for (const auto &item : announced) {
		// The hero had gold before, so only the gain counts, and gold takes no place in the bag's
		// list.
		bool isGold = item->Type == PropType::Gold;
		EXPECT_EQ(BackpackModule::GetPropNum(item->Type, item->ID) - (isGold ? gold : 0), item->Num) << item->ID;
		inBag += !isGold;
	}
	EXPECT_EQ(PlayerData::GetbackpackInfo()->PropList.size(), inBag);
	EXPECT_TRUE(std::ranges::any_of(announced, [](auto &item) { return item->Type == PropType::Medicine; }))
	    << "a lucky find";
	EXPECT_EQ(Left(50000), 10);
}

TEST_F(EventWorkTest, OfAnEmptyBushNobodySaysThatItWasWorthIt) {
	constexpr int BerriesOnTheWay = 102;
	// A highest roll of 0 leaves nothing to be found in the bush.
	Change(CSV::drop_def::ms_table, R"([{"id": 51202, "max_rand_pos": [0]}])");
	Work(BerriesOnTheWay, 1);
	ASSERT_EQ(shown.lines.size(), 2u) << "and nobody has purple fingers";
	EXPECT_THAT(shown.lines[1], HasSubstr("除了灰"));
}

TEST_F(EventWorkTest, TheHiveHitsBackAndWearsTheSmock) {
	constexpr int Hive = 20001, Sickle = 7011, Smock = 10001;
	// Tells how much health one hive costs, starting from 1000 each time so that the results can
	// be compared.
	auto stings = [&] {
		TheHero().Hp = 1000;
		Work(Hive, 1);
		return 1000 - TheHero().Hp;
	};
	Wear(Sickle, 100);
	double bare = stings();
	Wear(Smock, 100);
	EXPECT_LT(stings(), bare / 2);
	EXPECT_LT(HeroInfo::EquipArray()[2].Durable, 100);

	HeroInfo::EquipArray()[2] = {};
	TheHero().Hp = bare * 1.25; // four stings, and as much as another one
	Work(Hive, 1);
	EXPECT_EQ(work.FightResults, EventWork::Result::Success) << "his last cut comes before that";
	// One sting costs a quarter of bare, so this is enough for 3.6 of them. He stops after the
	// third.
	TheHero().Hp = bare * 0.9;
	Work(Hive, 1);
	EXPECT_GT(TheHero().Hp, 0) << "he lets go before the last sting";
	// The smock holds for one more sting, and his health is worth exactly one without it. He has
	// to stop as soon as it is torn.
	Wear(Smock, 1);
	TheHero().Hp = bare / 4;
	Work(Hive, 1);
	EXPECT_GT(TheHero().Hp, 0) << "and before the first that no smock keeps off";
	EXPECT_EQ(HeroInfo::EquipArray()[2].ID, 0);

	Left(Hive) = 1;
	// Even the first sting is more than 5 health. He dies, the hive is named as the killer, and
	// the last one stays where it is.
	TheHero().Hp = 5;
	Work(Hive, 1);
	EXPECT_EQ(TheHero().DeadInfo.MonsterID, Hive);
	EXPECT_EQ(Left(Hive), 1);
	EXPECT_THAT(shown.lines, Not(Contains(HasSubstr("-")))) << "nobody is told of less health than none";
}

TEST_F(EventWorkTest, NoTreeBeatsWhoStarvesAtIt) {
	Wear(Axe, 100);
	// He has no health before the first stroke. The work fails, but the tree must not be noted as
	// his killer.
	TheHero().Hp = 0;
	Work(Tree, 1);
	EXPECT_EQ(work.FightResults, EventWork::Result::Failure);
	EXPECT_EQ(TheHero().DeadInfo.MonsterID, 0);
}

/// Beast and tree stand on a scene of their own, and the hero has mastered both.
class GatheringTest : public Arena {
protected:
	static constexpr int Scene = 9000;

	void SetUp() override {
		// Must come first, since the tables and the explored events changed below belong to the
		// world it sets up.
		Arena::SetUp();
		Change(CSV::instance_event_def::ms_table,
		       R"([{"id": 9000, "instance_id": 9000}, {"id": 9001, "instance_id": 9000},
			{"id": 9003, "instance_id": 9000, "event_happen_type": 2, "event_type": 2, "event_target": 51101}])");
		Change(CSV::monster_grow::ms_table,
		       R"([{"id": 9000, "renew": 1, "max_unit_num": 8}, {"id": 9001, "renew": 1, "max_unit_num": 8}])");
		// Event 9003 is left out on purpose, so a test can add it or find it still locked.
		Explored().PassEventID = {Tree, Beast};
		// The quickest win over the beast took three rounds. The wear of gathered fights is
		// reckoned from this.
		Explored().PassEventIDForRound["9000"] = 3;
	}
	static int Durability(size_t place) { return PlayerData::GetbackpackInfo()->PropList.at(place)->Durable; }
	static AcquisitionEventRecords Take(int event, int count) {
		return AutomaticAcquisitionEventData{.EventID = event, .Num = count}.AutomaticAcquisition();
	}
	// The path contains spaces, as in "Scroll View", so it needs the brackets.
	static std::string Row(int event, const char *part) {
		return Format("[AutomaticAcquisitionPanel/Content/Scroll View/Viewport/Content/{0}/{1}]", event, part);
	}
};

TEST_F(GatheringTest, UsesThePlainestToolsOfTheBag) {
	Wear(Axe, 50);
	// The better axe goes into the bag first, so the order in the bag cannot explain why the plain
	// one is used up before it. The axe in his hand must keep its 50.
	Pack(5012, 100);
	Pack(Axe, 4);
	// Nine are wanted and five stand, so he gets five, 5 * 3 = 15 pieces, and is told why it
	// ended.
	auto records = Take(Tree, 9);
	EXPECT_EQ(records.AcquisitionNum, 5);
	EXPECT_EQ(records.FailResult, Word(2888));
	EXPECT_EQ(Owned(), 15);
	EXPECT_THAT(records.Report(), HasSubstr(PropModule::GetPropName(1, Timber) + "*15"));
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Equipment, Axe), 0);
	EXPECT_LT(Durability(0), 100);
	EXPECT_EQ(HeroInfo::EquipArray()[AxeSlot].Durable, 50);
}

TEST_F(GatheringTest, TheStrokeThatBreaksTheLastToolStillCounts) {
	Pack(Axe, 3);
	EXPECT_TRUE(Take(Tree, 1).AcquisitionIsFinsh) << "he has what he wanted";
	Pack(Axe, 3);
	// The axe is good for one tree of three strokes. That tree counts, and the second is given up
	// for want of a tool.
	auto records = Take(Tree, 2);
	EXPECT_EQ(records.AcquisitionNum, 1);
	EXPECT_EQ(records.FailResult, Word(15080));
	EXPECT_EQ(Left(Tree), 3);
}

TEST_F(GatheringTest, AFightCostsWhatTheQuickestWinDid) {
	for (int piece : {1011, 2011, 3011, 4011}) Pack(piece, 50);
	// Two fights of three rounds wear the first two pieces by 2 * 3 = 6 each and the others by 4,
	// so 50 becomes 44 and 46.
	EXPECT_EQ(AutomaticAcquisitionEventData{Beast}.GetUseEquipDurabilityByTimes(2), 6 + 6 + 4 + 4);
	EXPECT_EQ(Take(Beast, 2).AcquisitionNum, 2);
	EXPECT_EQ(std::vector({Durability(0), Durability(1), Durability(2), Durability(3)}), std::vector({44, 44, 46, 46}));
	EXPECT_EQ(TheHero().Hp, 1000);

	// Three beasts are left of five, so three are taken although nine were asked for.
	AutomaticAcquisitionEventData{Beast}.AutomaticAcquisition(9, 0);
	EXPECT_EQ(Left(Beast), 0);
	Do("see SmallHintPanel 采集数量：3");
}

TEST_F(GatheringTest, NewEventsShareTheTools) {
	Explored().PassEventID.push_back(9003);
	Pack(Axe, 11);
	auto &scene = AutomaticAcquisitionMapData::Of(Scene);
	scene.Prepare(Scene);
	EXPECT_EQ(scene.EventDatas["9000"]->Num, 0);
	// Eleven strokes make three trees of three strokes. The two left over are not enough to give
	// the new event a share.
	EXPECT_EQ(scene.EventDatas["9001"]->Num, 3);
	EXPECT_EQ(scene.EventDatas["9003"]->Num, 0);

	ASSERT_TRUE(PlayerData::Save(0));
	PlayerData::Clear();
	ASSERT_TRUE(PlayerData::Load(0));
	// Fetched again, because the data behind the earlier reference was cleared. Only the one event
	// with a number above 0 is counted.
	EXPECT_EQ(AutomaticAcquisitionMapData::Of(Scene).GetEventNum(), 1);
}

TEST_F(GatheringTest, TheScreenRunsWithACardWhateverIsTyped) {
	Pack(Axe, 100);
	Open<AutomaticAcquisitionPanel>()->Init(Scene);
	Do("tap " + Row(9003, "UnLockDesc"));
	EXPECT_THAT(Toast(), HasSubstr("先亲手采集"));
	Do("tap AutomaticAcquisitionPanel/Content/Down/TrueBtn");
	EXPECT_EQ(Toast(), Word(2979));

	MonthCardManager::Deliver(10); // a card of one month
	Do("tap " + Row(Tree, "Content/Slider"));
	Do("is " + Row(Tree, "Content/InputField/Text") + " 2");
	for (int event : {Tree, Beast}) Do("type " + Row(event, "Content/InputField") + " 999999999");
	// 999999999 of 5 trees is 19999999980%, more than an int can hold, and the sum for both events
	// must not turn negative either.
	Do("is " + Row(Tree, "Content/Slider/Progress") + " 19999999980%");
	EXPECT_GT(ToInt(Read("AutomaticAcquisitionPanel/Content/Down/Event_2/Text")), 2000000000);
	Do("tap AutomaticAcquisitionPanel/Content/Down/TrueBtn");
	EXPECT_EQ(Owned(), 0) << "he is asked about his tools first";
	Do("tap SmallHintPanel/True");
	// The typed numbers are cut to what stands there: five trees and five beasts at three pieces
	// each.
	EXPECT_EQ(Owned(), 30);
	Do("see LongHintPanel " + Word(2888));
	LoadPanel::ClosePanel("LongHintPanel");
	Do("is " + Row(Tree, "Content/InputField/Text") + " 0");
}
