/*
 * Tests the museum against its service: machines that fill with time, payments, rewards, scores
 * and the binding of the museum to one saved game. The fixture logs in, enters the museum and
 * replaces the machine table by two small levels whose sums are easy to follow. Calls are sent
 * through the museum, and game.Pass gives the answers time to arrive. Many tests spoil or lose an
 * answer, or restart the game halfway, and then repeat the call: goods must come once, costs must
 * be paid once, and nothing owed may vanish.
 */
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/collection/MuseumPayment.h"
#include "game/modes/museum/machines/MuseumResourceMachinePanel.h"
#include "game/modes/museum/rewards/MuseumRewards.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/net/requests/Payload.h"
#include "game/save/PlayerData.h"
#include "tables/free_diamonds.h"
#include "tables/museum_resource_machine.h"
#include "tables/museum_reward.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/LoggedIn.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

using namespace NetServices;
using TheMuseum = Museum::Museum;

namespace {

constexpr int Coin = 10244, Press = 1;

/// A game with a museum, and its service.
class MuseumService : public LoggedIn {
protected:
	// Level 1 makes 2 coins every 5 minutes for up to 60 minutes, so a full machine holds 60 / 5 *
	// 2 = 24. Level 2 makes 5 at a time for up to 120 minutes. The step between them costs 3 of
	// item 10002.
	OnlyRows machines{CSV::museum_resource_machine::ms_table, R"([
		{"id": 1, "resource_machine_id": 1, "name": "印票机", "max_lv": 2, "lv": 1, "output_interval": 5, "max_time": 60,
			"output_type": [1], "output_id": [10244], "output_num": [2], "upgrade_type": [1], "upgrade_id": [10002],
			"upgrade_num": [3]},
		{"id": 2, "resource_machine_id": 1, "name": "印票机", "max_lv": 2, "lv": 2, "output_interval": 5, "max_time": 120,
			"output_type": [1], "output_id": [10244], "output_num": [5]}])"};

	void SetUp() override {
		game.Begin("settled");
		// The account starts with 100 diamonds, from which the sums in the reward tests are
		// counted.
		Online::LogIn(game, 100);
		Online::Do("calm");
		EXPECT_TRUE(Enter());
	}
	/// Whether the player may.
	bool Enter() {
		// Becomes true only if the callback comes while the 0.2 seconds pass; a refusal leaves it
		// false.
		bool isIn = false;
		TheMuseum::Prepare([&] { isIn = true; });
		game.Pass(0.2);
		return isIn;
	}
	static const auto &Machine() { return *TheMuseum::Instance->museumResourceMachine.GetResourceMachine(Press); }
	static int Coins() { return BackpackModule::GetPropNum(1, Coin); }
	void Collect() {
		TheMuseum::ReceiveResource(Press, {});
		game.Pass(0.2);
	}
	/// The machines as the service has them now.
	void Look() {
		// Marks what the game knows as out of date, so that the call below asks the service again.
		TheMuseum::Instance->needUpdateMuseumInfo = true;
		TheMuseum::GetMuseumResourceInfo({}, false);
		game.Pass(0.2);
	}
};

TEST_F(MuseumService, AMachineFillsStepByStepAndIsEmptiedOnce) {
	EXPECT_EQ(Machine().lv, 1);
	EXPECT_EQ(Machine().outputTime, 0);
	Do("later 12m");
	Look();
	// Only whole steps count: 12 minutes hold two steps of 5, and the third is due in 3 minutes,
	// or 180000 milliseconds. The margin of 5000 covers the time that the calls themselves take.
	EXPECT_EQ(Machine().outputTime, 10);
	EXPECT_NEAR(double(Machine().GetSurplusTime()), 180000, 5000);
	Collect();
	EXPECT_EQ(Coins(), 4);
	// The first call took both steps, 2 * 2 coins, so a second one right after it finds nothing.
	Collect();
	EXPECT_EQ(Coins(), 4);
	// Far beyond the 60 minutes at which level 1 stops filling.
	Do("later 100m");
	Look();
	EXPECT_TRUE(Machine().IsFull());

	Online::Lose("/match/receiveMuseumResource");
	Collect();
	// A call without an answer takes far longer to come to an end than the 0.2 seconds that
	// Collect allows.
	game.Pass(122);
	EXPECT_EQ(Coins(), 4);
	Do("later 5m");
	Collect();
	// The lost call has cost nothing: the next one brings the full 24. The 5 minutes in between
	// add nothing, because the machine was at its limit.
	EXPECT_EQ(Coins(), 4 + 24) << "it was still full";
	Collect();
	EXPECT_EQ(Coins(), 4 + 24);
}

TEST_F(MuseumService, GoodsThatWereNeverSavedStayInTheMachine) {
	Do("later 1h");
	Online::Do("spoil /match/receiveMuseumResource lost");
	Collect();
	// The restart comes before the game has the goods in its save, so the machine must still hold
	// its full 60 minutes afterwards.
	game.Restart();
	Online::LogIn(game);
	Do("resume");
	EXPECT_TRUE(Enter());
	game.Pass(0.5);
	Look();
	EXPECT_EQ(Machine().outputTime, 60);
	Collect();
	EXPECT_EQ(Coins(), 24);
}

TEST_F(MuseumService, ABetterMachineIsPaidForOnce) {
	// Ten would pay for three upgrades at 3 each, so a second payment would show in the count and
	// not fail for want of timber.
	DropModule::AddDropProp(1, 10002, 10, DropPropWay::其他);
	int timber = BackpackModule::GetPropNum(1, 10002);
	Online::Lose("/match/upgradeMuseumResourceMachine");
	// The answer to the first try is lost and the second repeats it. Together they must raise one
	// level and take 3.
	for (int i = 0; i < 2; i++) {
		TheMuseum::UpgradeResourceMachine(Press, {});
		game.Pass(124);
	}
	EXPECT_EQ(Machine().lv, 2);
	EXPECT_EQ(timber - BackpackModule::GetPropNum(1, 10002), 3);
	// Level 2 is the max_lv of the table, so this call must neither raise the machine nor take
	// timber.
	TheMuseum::UpgradeResourceMachine(Press, {});
	game.Pass(0.2);
	EXPECT_EQ(Machine().lv, 2);
	EXPECT_EQ(timber - BackpackModule::GetPropNum(1, 10002), 3);
}

TEST_F(MuseumService, ASpeedUpThatWasPaidForIsAskedForAgain) {
	Online::Do("spoil /match/resourceMachineAccelerated code 500");
	TheMuseum::ResourceMachineAccelerated(Press, {});
	game.Pass(0.2);
	EXPECT_EQ(Machine().outputTime, 0);
	LoadPanel::ClosePanel("SmallHintPanel");
	// Entering again sends what still waits in speedUps. The entry leaves the list once the
	// machine has been filled.
	EXPECT_TRUE(Enter());
	game.Pass(0.2);
	EXPECT_TRUE(Machine().IsFull());
	EXPECT_TRUE(TheMuseum::Instance->speedUps.empty());
}

TEST_F(MuseumService, ASpeedUpIsPaidForOnceAndNotLostOnAFullMachine) {
	Online::Do("spoil /match/resourceMachineAccelerated code 500");
	TheMuseum::ResourceMachineAccelerated(Press, {});
	game.Pass(0.2);
	LoadPanel::ClosePanel("SmallHintPanel");
	// Two hours fill the machine without help, so there is nothing for the waiting speed-up to do
	// on entering, and it has to be kept.
	Do("later 2h");
	Look();
	EXPECT_TRUE(Enter());
	game.Pass(0.2);
	EXPECT_THAT(TheMuseum::Instance->speedUps, testing::ElementsAre(Press)) << "it had filled by itself";
	Collect();
	auto panel = Open<Museum::MuseumResourceMachinePanel>();
	panel->Init(Museum::MuseumResourceMachinePanel::Full);
	game.Pass(0.2);
	// The waiting speed-up is used here, so the tap fills the machine without the choice in
	// AdFunctionPanel that a new one asks for.
	Do("tap MuseumResourceMachinePanel/Content/List/1/Accelerated");
	game.Pass(0.2);
	EXPECT_TRUE(Machine().IsFull());
	EXPECT_TRUE(TheMuseum::Instance->speedUps.empty());
}

TEST_F(MuseumService, ScoresWaitUntilTheyHaveCounted) {
	auto &waiting = PlayerData::Me->RankInfoList;
	// The reference stands for the player's own list, so the checks below see what Enter has done
	// to it.
	waiting = {std::make_shared<RankInfo>(RankLists::MuseumMain, 11)};
	for (bool isRefused : {true, false}) {
		if (isRefused) Online::Do("spoil /match/reportScoreList code 500");
		// Makes the next Enter count as a first opening, on which the scores are sent. A refused
		// report does not keep the player out, but the score stays in the list for the next time.
		TheMuseum::Instance->wasOpened = false;
		EXPECT_TRUE(Enter());
		EXPECT_EQ(waiting.empty(), !isRefused);
	}
}

TEST_F(MuseumService, ACollectionCountsFromTheMomentTheMuseumIsLeft) {
	TheMuseum::Instance->finishGuide2 = true;
	LoadPanel::AddPanel("MuseumPanel");
	game.Pass(2);
	// The offer of luck opens on entering and has to go before the map's own buttons are tapped.
	LoadPanel::ClosePanel("DailyBuffSelectPanel");
	// Set by hand, so that the 40 found at the service can have come only from leaving the museum.
	TheMuseum::Instance->score = 40;
	Do("tap MuseumPanel/FunctionBtn/Export");
	game.Pass(0.2);
	EXPECT_EQ(Online::Holdings()["score 305"], 40);
}

TEST_F(MuseumService, TheServiceTakesTheTournamentsCoins) {
	constexpr int Token = 505, SummitCoin = 16014;
	int paid = 0;
	// The callback runs for a payment that went through, so paid counts successes, not tries.
	auto pay = [&](int count) {
		Museum::PayCosts({{Token, SummitCoin, count}}, "", [&] { paid++; });
		game.Pass(0.2);
	};
	Online::Do("coins 100000 50");
	// The game believes in 80 while the service has 50. After paying 30 the game must show 50 - 30
	// = 20 and not 80 - 30 = 50.
	BackpackModule::ResetPropNum(Token, SummitCoin, 80); // more than there are
	pay(30);
	EXPECT_EQ(paid, 1);
	EXPECT_EQ(BackpackModule::GetPropNum(Token, SummitCoin), 20) << "what the service has left him";
	// Wrong again on purpose: by the game's count 30 could be paid, but the service has 20 and
	// refuses. The refusal also corrects the game's count.
	BackpackModule::ResetPropNum(Token, SummitCoin, 50);
	pay(30);
	EXPECT_EQ(paid, 1) << "the service has 20";
	EXPECT_EQ(BackpackModule::GetPropNum(Token, SummitCoin), 20) << "as he sees now";
}

TEST_F(MuseumService, TheMachinesScreenKeepsUpWithTheService) {
	auto open = [] { Open<Museum::MuseumResourceMachinePanel>()->Init(Museum::MuseumResourceMachinePanel::Full); };
	const std::string item = "MuseumResourceMachinePanel/Content/List/1/";
	open();
	Do("tap " + item + "ReceiveButton");
	EXPECT_EQ(Toast(), Word(3405));
	Do("later 10m");
	Do("wait 3");
	// 10 of 60 minutes are 16.67 percent, shown with the fraction cut off. The wait lets the open
	// screen catch up by itself.
	EXPECT_TRUE(Read(item + "Schedule/Time").starts_with("16%"));
	DropModule::AddDropProp(1, 10002, 10, DropPropWay::其他);
	Do("tap " + item + "UpgradationButton");
	TakePicture("museum-machine-upgrade");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MuseumResourceMachinePanel")->At("UpgradationPanel")),
	            testing::IsEmpty());
	Do("tap MuseumResourceMachinePanel/UpgradationPanel/Confirm");
	EXPECT_EQ(Machine().lv, 2);
	// At the highest level there is nothing left to buy, so the button goes away.
	Do("gone " + item + "UpgradationButton");
	Do("tap " + item + "ReceiveButton");
	Do("tap ShowRewardPanel/Ret");
	// The two steps filled at level 1 are paid out at the rate of level 2: 2 * 5 = 10, not 2 * 2 =
	// 4.
	EXPECT_EQ(Coins(), 10);
	Do("tap " + item + "Accelerated");
	Do("tap [AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go]");
	EXPECT_TRUE(Machine().IsFull());
	LoadPanel::ClosePanel("AdFunctionPanel");
	Do("tap " + item + "Accelerated");
	EXPECT_EQ(Toast(), Word(8563)) << "why nothing happens";
	for (auto type : {Museum::MuseumResourceMachinePanel::Full, Museum::MuseumResourceMachinePanel::Overview}) {
		LoadPanel::ClosePanel("MuseumResourceMachinePanel");
		LookAt({"MuseumResourceMachinePanel", "machines", [=] { Museum::MuseumResourceMachinePanel::Me->Init(type); }},
		       Format("museum-machines-{0}", int(type)));
	}
}

TEST_F(MuseumService, TheMuseumStaysWithOneGameForAnHour) {
	// Plays the part of another saved game: a different id, and a museum that knows nothing yet.
	// The service still has the museum bound to the first save.
	FileSaveData::Me->ReadSaveID = 3;
	*TheMuseum::Instance = {};
	EXPECT_FALSE(Enter());
	EXPECT_TRUE(Read("SmallHintPanel/Desc").starts_with("博物馆现在归另一个存档，1小时"));
	LoadPanel::ClosePanel("SmallHintPanel");
	Do("later 1h");
	// The hour is over, so save 3 takes the museum, and from here a new hour runs for it.
	EXPECT_TRUE(Enter());

	TheMuseum::UnbindMuseumFileID({});
	game.Pass(0.2);
	EXPECT_FALSE(TheMuseum::Instance->unbind) << "not before the hour is over";
	LoadPanel::ClosePanel("SmallHintPanel");
	Do("later 1h");
	TheMuseum::UnbindMuseumFileID({});
	game.Pass(0.2);
	EXPECT_TRUE(TheMuseum::Instance->unbind);
	// Having given the museum up, this save cannot simply walk back in.
	EXPECT_FALSE(Enter());
	FileSaveData::Me->ReadSaveID = 0;
	*TheMuseum::Instance = {};
	EXPECT_TRUE(Enter()) << "another game is free to take it";
}

struct Mishap {
	const char *before; ///< what the service does, if anything
	int killedAfter;    ///< frames from the taps
};

// GoogleTest calls this to describe the parameter of a failed run.
void PrintTo(const Mishap &mishap, std::ostream *to) {
	*to << (mishap.before ? mishap.before : "all well") << ", kill at " << mishap.killedAfter;
}

class MuseumAfter : public MuseumService, public testing::WithParamInterface<Mishap> {};

TEST_P(MuseumAfter, GoodsAndDiamondsComeOnce) {
	// The reward of type 2000 with id 7 leads to this row, and its receive_id, 70, is the number
	// under which the service pays.
	OnlyRows prizes(CSV::free_diamonds::ms_table, R"([{"id": 7, "type": 2, "receive_id": 70}])");
	OnlyRows rewards(CSV::museum_reward::ms_table, R"([
		{"id": 1, "score": 20, "item_type": [1, 2000], "item_id": [10244, 7], "item_num": [100, 30]}])");
	TheMuseum::Instance->maxScore = 20;
	Do("later 1h");
	Look();
	// Used before and after the restart with the same two requests, so whatever already arrived
	// the first time must not come again.
	auto take = [&] {
		TheMuseum::ReceiveResource(Press, {});
		Museum::MuseumRewards::Receive(Museum::MuseumRewards::Normal, 1, {});
	};
	EXPECT_TRUE(Museum::MuseumRewards::IsAnyReceivable());
	if (GetParam().before) Online::Do(GetParam().before);
	take();
	// Frames at 60 a second: 30 is half a second, and 0 restarts the game right after the calls.
	game.Pass(GetParam().killedAfter / 60.0);
	game.Restart();
	Online::LogIn(game);
	Do("resume");
	EXPECT_TRUE(Enter());
	take();
	game.Pass(1);
	// 24 from the full machine and 100 from the reward. The diamonds are the 100 of the account
	// and 30 more, and game and service must agree on them.
	EXPECT_EQ(Coins(), 24 + 100);
	EXPECT_EQ(Online::Diamonds(), 130);
	EXPECT_EQ(Diamonds(), 130);
	EXPECT_FALSE(Museum::MuseumRewards::IsAnyReceivable());
}

// Without a mishap the restart falls at several moments from the first frame to a full second, to
// catch the exchange at different stages.
const Mishap mishaps[] = {{nullptr, 0},
                          {nullptr, 1},
                          {nullptr, 2},
                          {nullptr, 60},
                          {"spoil /match/receiveMuseumResource lost", 30},
                          {"spoil /pay/claimFreeDiamonds lost", 30},
                          {"spoil /pay/claimFreeDiamonds late 5", 60}};
INSTANTIATE_TEST_SUITE_P(Mishaps, MuseumAfter, testing::ValuesIn(mishaps));

TEST_F(MuseumService, RewardsPayTheirDiamondsOnceForAnAccount) {
	OnlyRows prizes(CSV::free_diamonds::ms_table, R"([{"id": 7, "type": 2, "receive_id": 70}, {"id": 8, "type": 2,
		"receive_id": 80}, {"id": 9, "type": 2, "receive_id": 90}])");
	OnlyRows rewards(CSV::museum_reward::ms_table, R"([
		{"id": 1, "score": 20, "item_type": [1, 2000, 2000], "item_id": [5, 7, 9], "item_num": [1, 30, 99],
			"item_type_2": [2000], "item_id_2": [8], "item_num_2": [50]}])");
	// Speaks to the service directly, past the game's own checks, and gives back the code and the
	// diamonds as one text, such as "10000 30".
	auto claim = [&](Json data, bool isList) {
		Request row = isList ? Request(Requests::ClaimFreeDiamondsList) : Request(Requests::ClaimFreeDiamonds);
		data.Set("type", 2);
		auto answer = Online::Await([&](Callback done) {
			HttpRequest{
			    .row = row, .arguments = {Payload::Encipher(data)}, .callback = done, .purpose = "museum rewards"}
			    .Start();
		});
		// With no answer an empty Json takes its place, so a lost call does not stop the test.
		Json inside = Payload::Decipher(answer.value_or(Json())["data"].AsText());
		return CodeOf(inside) + " " + inside["diamond"].AsText();
	};
	auto one = [&](int id, int score) { return claim(Json::Object().Set("id", id).Set("score", score), false); };
	auto all = [&](std::initializer_list<int> ids) {
		Json list = Json::Array();
		for (int id : ids) list.Add(id);
		return claim(Json::Object().Set("IDList", list).Set("score", 20), true);
	};
	EXPECT_EQ(one(70, 19), "10001 0") << "too little on show";
	// 90 belongs to the second entry of type 2000 in the same set, and such an entry is not paid.
	EXPECT_EQ(one(90, 20), "10001 0") << "only the first of a set counts";
	Online::Lose("/pay/claimFreeDiamonds");
	one(70, 20);
	game.Pass(122);
	EXPECT_EQ(Online::Diamonds(), 100) << "nobody heard of them";
	// The lost claim was not booked, so the same one is paid in full now. The next repeat gets
	// another code and 0.
	EXPECT_EQ(one(70, 20), "10000 30");
	EXPECT_EQ(one(70, 20), "11602 0");
	// 70 has been paid and 5 belongs to no prize, so the list brings just the 50 for 80. The total
	// is then 100 + 30 + 50 = 180.
	EXPECT_EQ(all({70, 80, 5}), "10000 50");
	EXPECT_EQ(all({70, 80}), "10000 0");
	EXPECT_EQ(Online::Diamonds(), 180);
}

}
