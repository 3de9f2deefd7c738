/*
 * Sends reports in each form the module offers, first without a hero and then with one, and checks
 * what the listeners receive. A report must be a mere observer, so the saved files and the random
 * numbers are compared before and after.
 */
#include "game/save/files/SlotFile.h"
#include "game/shop/TalkingDataMoudle.h"
#include "tests/game/shop/adverts/AdvertsWorld.h"

using Reports = TalkingDataMoudle;

// Joins the texts of all save files into one, so that a single comparison notices a change in any
// of them.
static std::string Everything() {
	std::string saved;
	for (const SlotFile &file : SlotFile::All()) saved += file.Text(0, nullptr);
	return saved;
}

TEST(Reports, CarryTheirValuesAndChangeNothing) {
	Game game;
	std::vector<Reports::Event> events;
	Reports::Events->Add([&](auto &event) { events.push_back(event); });
	for (bool hasHero : {false, true}) {
		if (hasHero) {
			EnterNewGame();
			PlayerData::GetHero()->Gold = 77;
			PlayerData::GetHero()->StrengthenLv = 3; // his highest health has not caught up with that
		}
		// The stores of a world come into being when they are first asked for, by whomever.
		PlayerData::GetHero()->EquipArray(), PlayerData::GetbackpackInfo(), PlayerData::GetWorldInfo();
		PlayerData::GetPetHouse();
		events.clear();
		std::string before = Everything();
		// The next number is drawn in advance and the seed set again. If a report used up a random
		// number, the draw after the reports would differ.
		Random::Seed(5);
		int next = Random::Range(0, 1 << 30);
		Random::Seed(5);
		Reports::GameEventMonitor("游戏开始");
		Reports::GameEventMonitorNullPara("进入开始界面");
		Reports::GameMonitorByKeyValuePair("完成事件", std::vector<std::string>{"ID", "数量"}, {9, 2});
		Reports::GameMonitorByKeyValuePair("完成事件", std::vector<std::string>{"ID", "数量"}, {9});
		Reports::GamePurchaseMonitor("沙丁鱼", 2, 6);
		Reports::GameEventFail("野猪", "逃跑");
		EXPECT_EQ(Random::Range(0, 1 << 30), next);
		EXPECT_EQ(Everything(), before);
		ASSERT_EQ(events.size(), 5u) << "the one with too few values is not sent";
	}
	// The list was cleared at the start of each round, so these are the events of the round with a
	// hero.
	EXPECT_EQ(events[0].parameters.Size(), 12u);
	EXPECT_GT(events[0].parameters["生命上限"].Float(), 800);
	EXPECT_TRUE(events[1].parameters.IsNull());
	EXPECT_EQ(events[2].parameters.Write(), R"({"ID":9,"数量":2})");
	EXPECT_EQ(events[3].value, 6);
	EXPECT_EQ(events[3].parameters.Write(),
	          R"({"购买商品":"沙丁鱼","购买数量":2,"商品价格":6,"钻石":0,"充值金额":0,"金币":77})");
	EXPECT_EQ(events[4].name + events[4].Action(), "事件失败_野猪游戏时间");
}
