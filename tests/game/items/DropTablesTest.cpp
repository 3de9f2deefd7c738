/*
 * Checks how rows of the drop table turn into items. An entry comes when a random number below
 * 10000 falls into its window, and some functions draw one number for the row while others draw
 * one for each entry. The tests roll thousands of times with a fixed seed and compare how often
 * things came with the expected share. Others check factors, merging, previews and the text form
 * of a drop.
 */
#include "tests/game/items/ItemWorld.h"

#include "engine/base/Random.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/rewards/DropPreview.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/save/GameInfoData.h"

#include <map>

namespace {

class DropTablesTest : public ItemWorld {
protected:
	void SetUp() override {
		ItemWorld::SetUp();
		// Seeded after the common preparations, so that each test sees the same numbers on every
		// run and the tolerances cannot fail by chance.
		Random::Seed(1);
	}
	/// Rolls many times, and counts how often each item came and how many at once.
	template<class Roll> static std::map<int, std::map<int, int>> Often(int times, Roll &&roll) {
		// First by item id, then by amount: counts[1][3] is how often item 1 came as 3 pieces.
		std::map<int, std::map<int, int>> counts;
		for (int i = 0; i < times; i++)
			for (auto &drop : roll()) counts[drop->ID][drop->Num]++;
		return counts;
	}
	// Adds up how often an item came, not how many pieces it brought.
	static int Sum(const std::map<int, int> &counts) {
		int sum = 0;
		for (auto [num, often] : counts) sum += often;
		return sum;
	}
};

} // namespace

TEST_F(DropTablesTest, WindowsCountsAndFactors) {
	OnlyRows drops(CSV::drop_def::ms_table, R"([
		{"id": 1, "item_type": [1, 1, 1, 1], "item_id": [1, 2, 3, 4], "min_item_num": [2, 1, 1, 0],
			"max_item_num": [5, 1, 1, 0], "min_rand_pos": [0, 2500, 10000, 0], "max_rand_pos": [2500, 10000, 20000, 10000]},
		{"id": 2, "item_type": [1, 1], "item_id": [1, 1], "min_item_num": [3, 4], "max_item_num": [3, 4],
			"min_rand_pos": [0, 0], "max_rand_pos": [10000, 10000]}])");

	// One number for the row: the first two exclude each other and share all rolls.
	auto together = Often(4000, [] { return DropModule::AnalysisDrop_6(1, 1); });
	// The window from 0 to 2500 takes a quarter of 4000 rolls. The spread of such a count is about
	// 27, so 120 leaves ample room.
	EXPECT_NEAR(Sum(together[1]), 1000, 120);
	EXPECT_EQ(Sum(together[1]) + Sum(together[2]), 4000);
	EXPECT_EQ(together[1].size(), 4u); // 2, 3, 4 and 5 pieces
	EXPECT_EQ(together[1].begin()->first, 2);
	EXPECT_EQ(together.size(), 2u); // neither the one beyond all numbers nor the one with no pieces
	// A number for each: they come independently.
	auto apart = Often(4000, [] { return DropModule::AnalysisDrop_3(1, 1); });
	EXPECT_NEAR(Sum(apart[1]), 1000, 120);
	EXPECT_NEAR(Sum(apart[2]), 3000, 120);

	// Both entries are certain and name the same item, so they are merged into 3 + 4.
	EXPECT_EQ(Text(DropModule::AnalysisDrop_3(2, 1)), "1:1x7");
	EXPECT_EQ(Text(DropModule::AnalysisDrop_3({2, 2, 99}, 0.5f)), "1:1x6"); // 1.5 and 2 of each, cut
	using Texts = std::vector<std::string>;
	// The last argument is added to each entry, 3 + 2 and 4 + 2, and this form does not merge
	// them.
	EXPECT_EQ(DropModule::AnalysisDrop(2, 1, 2), (Texts{DropModule::DropText(1, 1, 5), DropModule::DropText(1, 1, 6)}));
	EXPECT_EQ(DropModule::AnalysisDrop_2(2, 0.5f),
	          (Texts{DropModule::DropText(1, 1, 1), DropModule::DropText(1, 1, 2)}));
	EXPECT_TRUE(DropModule::AnalysisDrop(0, 1, 0).empty());
	DropModule::DropForDropID(2);
	EXPECT_EQ(Text(), "1:1x7");
}

TEST_F(DropTablesTest, TellsWhatMayComeAndWhatCame) {
	OnlyRows drops(CSV::drop_def::ms_table, R"([{"id": 1, "item_type": [102, 102], "item_id": [11, 14],
		"min_item_num": [2, 1], "max_item_num": [5, 1]}])");
	EXPECT_EQ(DropModule::AnalysisDropToString(1), "axe*(2~5),spear*(1~1),");
	EXPECT_EQ(DropModule::AnalysisDropToString(2), "null");
	EXPECT_EQ(DropModule::GetDropDesc({DropModule::DropText(102, 14, 3), "damaged"}),
	          std::vector<std::string>{"spear*3"});
}

TEST_F(DropTablesTest, PromisesTheLeastOfWhatIsSureToCome) {
	OnlyRows drops(CSV::drop_def::ms_table, R"([{"id": 1, "item_type": [1, 1, 1], "item_id": [1, 2, 3],
		"min_item_num": [20, 2, 1], "max_item_num": [30, 2, 1], "min_rand_pos": [0, 0, 0],
		"max_rand_pos": [10000, 10000, 2000]}])");
	// Entries that are certain show their least amount, while one with a window of 2000 is listed
	// with 0. The factor in the next call doubles the amounts and leaves that 0 as it is.
	EXPECT_EQ(Text(DropPreview(1)), "1:1x20 1:2x2 1:3x0");
	EXPECT_EQ(Text(DropPreview(1, 2)), "1:1x40 1:2x4 1:3x0");
	EXPECT_TRUE(DropPreview(2).empty());
}

TEST_F(DropTablesTest, GoldIsOneThingWhateverIdItsRowsGiveIt) {
	Records<PropInfo> items;
	// Gold under three ids becomes one entry of 150. Materials with different ids remain two,
	// which makes three entries in all.
	for (int id : {0, 1, 201}) DropTables::Merge(items, {.ID = id, .Type = PropType::Gold, .Num = 50});
	for (int id : {1, 2}) DropTables::Merge(items, {.ID = id, .Type = PropType::Material, .Num = 1});
	ASSERT_EQ(items.size(), 3u);
	EXPECT_EQ(items[0]->Num, 150);
}

TEST_F(DropTablesTest, SeasonWeatherAndDaytimeFavourDrops) {
	OnlyRows drops(CSV::drop_def::ms_table, R"([
		{"id": 1, "item_type": [1], "item_id": [1], "min_item_num": [2], "max_item_num": [2], "min_rand_pos": [0],
			"max_rand_pos": [4000], "num_para": [2], "rand_para": [1], "para_spring": [0.1], "para_winter": [0.2],
			"para_rain": [0.05], "para_rainstorm": [0.1], "para_day": [0.1], "para_night": [0.2]}])");
	// The parameters that apply are added up: spring 0.1, rain 0.05 and day 0.1 make 0.25. With
	// num_para 2 the amount is 2 * (1 + 2 * 0.25) = 3, and with rand_para 1 the chance is 4000 *
	// 1.25 = 5000. In the last case only the day counts, and 2.4 pieces are cut to 2.
	struct {
		int season, weather, day;
		float factor;
		int count, chance;
	} cases[] = {{51, 56, 1, 0.25f, 3, 5000}, {54, 60, 0, 0.5f, 4, 6000}, {52, 55, 1, 0.1f, 2, 4400}};
	for (auto &c : cases) {
		world->SeasonID = c.season;
		world->WeatherID = c.weather;
		world->TimeInterval = c.day;
		EXPECT_FLOAT_EQ(DropModule::EnvironmentEffectPara(1, 0), c.factor);
		auto drops = Often(5000, [] { return DropModule::AnalysisDrop_3(1, 1); });
		// Out of 10000 numbers and 5000 rolls, the expected count is half the chance.
		EXPECT_NEAR(Sum(drops[1]), c.chance / 2, 150);
		EXPECT_EQ(drops[1].begin()->first, c.count);
	}
}

TEST_F(DropTablesTest, ArcaneWeaponsComeMoreOftenForAHeadFrameAndPurchases) {
	// Two windows of 1000 side by side, and the same in a row to which none of this applies.
	OnlyRows drops(CSV::drop_def::ms_table, R"([
		{"id": 400009, "item_type": [1, 1], "item_id": [1, 2], "min_item_num": [1, 1], "max_item_num": [1, 1],
			"min_rand_pos": [0, 1000], "max_rand_pos": [1000, 2000]},
		{"id": 400012, "item_type": [1, 1], "item_id": [1, 2], "min_item_num": [1, 1], "max_item_num": [1, 1],
			"min_rand_pos": [0, 1000], "max_rand_pos": [1000, 2000]}])");
	// The head frame adds 300 to a window of 1000 and a purchase adds 1000. With all three, one
	// number for the row gives 3300, but a number for each entry gives 2300.
	struct {
		bool frame, first, second;
		int once, each; ///< chances of the first entry, with one number for the row and with one for each
	} cases[] = {{false, false, false, 1000, 1000},
	             {true, false, false, 1300, 1300},
	             {false, true, false, 2000, 2000},
	             {true, true, true, 3300, 2300}};
	double now = TimeFormat::GetNowSecondsTime();
	for (auto &c : cases) {
		FileSaveData::Me->GProperty.HeadframeList.clear();
		if (c.frame) FileSaveData::Me->GProperty.HeadframeList = {13};
		// Clears what the case before has bought; bought then refers to the warehouse itself.
		auto &bought = *Entry::ArcaneWeaponWarehouse::Instance = {};
		if (c.first) bought.Buy5001Time = now - 3000, bought.Buy5001Num = 1;
		if (c.second) bought.Buy5002Time = now - 4000, bought.Buy5002Num = 2;
		auto once = Often(5000, [] { return DropModule::AnalysisDrop_6(400009, 1); });
		EXPECT_NEAR(Sum(once[1]), c.once / 2, 120);
		// The second entry must gain as much as the first, so its window has to move along when
		// the first one grows.
		EXPECT_NEAR(Sum(once[2]), c.once / 2, 120);
		EXPECT_NEAR(Sum(Often(5000, [] { return DropModule::AnalysisDrop_4(400009, 0, 1); })[1]), c.each / 2, 120);
		EXPECT_NEAR(Sum(Often(5000, [] { return DropModule::AnalysisDrop_6(400012, 1); })[1]), 500, 100);
	}
	// The second argument widens the window: 1000 + 3000 is 4000 of 10000, or 2000 of 5000 rolls.
	EXPECT_NEAR(Sum(Often(5000, [] { return DropModule::AnalysisDrop_4(400012, 3000, 1); })[1]), 2000, 150);
}

TEST_F(DropTablesTest, DamagedTextsGiveNothing) {
	// In turn: an empty text, one without an amount, one whose id is not a number, and one without
	// keys.
	for (const char *text : {"", "掉落类型=1|掉落ID=2", "掉落类型=1|掉落ID=x|掉落数量=3", "1|2|3"})
		EXPECT_FALSE(DropModule::ReadDrop(text)) << text;
	// The names before the equals signs do not matter, only the order. A fourth part is ignored
	// and a negative amount is kept.
	EXPECT_EQ(DropModule::ReadDrop("a=1|b=2|c=-3|d")->Num, -3);
}
