// Every request that takes or gives something, with whatever can happen to its answer: afterwards it has counted for
// the game and for the service, or for neither.

#include "engine/files/Files.h"
#include "game/items/Backpack.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/rewards/MuseumRewards.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBox.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/mall/DailyDiamonds.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "service/Feature.h"
#include "service/contests/Matches.h"
#include "tables/holiday_mall.h"
#include "tests/SourceFolder.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"

#include <array>
#include <filesystem>
#include <map>
#include <set>

using Facade = ServicesDataMethod;
using TheMuseum = Museum::Museum;
using Raid = Museum::MuseumCombatProcess;
using Service::Matches::Arena, Service::Matches::Hunting, Service::Matches::WorldBoss;

namespace {

// Paid for nautical coins below: two go into the backpack beforehand, and one is deleted once an
// exchange has succeeded.
constexpr ItemKind Ambergris{207, 708003};
constexpr int Greeting = 709131; ///< free goods of a festival

/// What is done may leave nothing to chance.
struct Exchange {
	const char *name, *path;
	// A key of Owned: type and number of a backpack item, such as "1 10002", a fixed word such as
	// "diamonds", or a key that Online::Holdings adds. A misspelt one counts 0 before and after,
	// and the test fails.
	const char *given; ///< there is more of it afterwards, whatever was paid
	void (*prepare)(); ///< saved before anything goes wrong
	// Called several times in one test, also after a return of the game, so it must bring along
	// whatever the saved game does not hold. A function pointer takes only lambdas without
	// captures: what prepare and act share has to lie in the game or in the service.
	void (*act)();
	const char *game = "ashore";
	// If set, the holdings are not compared while he plays on after lost answers, but only after
	// his return.
	bool isReport = false; ///< it stays with the service, and is sent again
};

void Do(const char *command) { EXPECT_EQ(PlayHand().Do(command), std::nullopt) << command; }

// In the museum, which a killed game has to enter anew

void EnterMuseum() {
	Do("service calm");
	TheMuseum::Prepare([] {});
	Do("wait 0.3");
}

/// Against the nearest neighbour, for one of his exhibits or without it.
Raid WonRaid(Raid::AttackType type) {
	EnterMuseum();
	// Both callbacks below write into this local variable by reference. The waits have to last
	// until the answers are in, or these would be written after the function has returned.
	Raid raid;
	TheMuseum::GetMuseumRecommendUser([&](const Json &users) { raid.userID = users[0]["userID"].Int(); });
	Do("wait 0.2");
	TheMuseum::GetMuseumOtherUserData(
	    raid.userID,
	    [&](const std::shared_ptr<Museum::OtherUserData> &other) {
		    using Room = Museum::MuseumShowroom;
		    raid.showcaseInstanceID =
		        Museum::MuseumLoan::InstanceID(1, other->museumShowroom.ExhibitIn(Room::Artifact, 1));
	    },
	    false);
	Do("wait 0.2");
	raid.attackType = type;
	raid.totalStar = 9;
	raid.combatFormationDic[1].formationIndex = 1;
	raid.combatDic[1] = 2000;
	return raid;
}

// Each row runs through both tests of AllRequests, which add the mishaps themselves. Goods that
// the game hands out itself are handed out in the callback and not beside the request, or a killed
// game could have them unpaid.
const Exchange Exchanges[] = {
    {"Goods", "/pay/consumeGoods", "1 10081", [] {}, [] { EXPECT_TRUE(Purchase::Of(ShopType::Diamond, 400)->Pay()); }},
    {"PiggyBank", "/pay/withdraw", "diamonds", [] { PiggyBank::Deposit([] {}), Do("wait 0.1"); },
     [] { PiggyBank::TakeOut([] {}); }},
    {"Sharing", "/pay/withdraw", "diamonds",
     [] {
	     ShareMassage &shared = *GameInfoData::Me->shareMassage;
	     shared.ShareID = 1;
	     ShareMoudel::GetShareDrop(); // this week's gold
	     Do("wait 0.1");
	     shared.ShareTimeDic.Clear();
     },
     [] {
	     GameInfoData::Me->shareMassage->ShareID = 2;
	     ShareMoudel::GetShareDrop();
     }},
    {"GiftOfTheMonth", "/pay/monthCardDiamonds", "diamonds",
     [] {
	     Purchase::Of(ShopType::MonthCard, 10)->Pay();
	     Do("until PracticePaymentPanel 2");
	     Canvas::Node()->Child("PracticePaymentPanel")->Find<Button>("True")->click();
	     Do("wait 0.5");
     },
     [] {
	     MonthCardManager::GetGift([](int code, const std::string &) {
		     // Only the code 10000 leads on to the drop; with another one this row takes nothing.
		     if (code == 10000) MonthCardManager::GetDailyGiftDrop();
	     });
     }},
    {"GiftOfAFestival", "/pay/freeDiamonds", "diamonds", [] {},
     [] {
	     // With this panel open the test also tries the tap of an impatient player, which it
	     // leaves out where nothing is covered.
	     LoadPanel::AddPanel("LoadingPanel");
	     Facade::GetFreeProductIDiamonds(ShopType::HolidayMall, Greeting);
     }},
    {"ATry", "/match/buyTimes", "tries 102", [] { Do("service tries 102 3"); },
     [] {
	     LoadPanel::AddPanel("LoadingPanel");
	     Facade::buyBossTimes(Arena, 10);
     }},
    {"TheWorldBoss", "/match/reportScore2", "score 101", [] {},
     [] {
	     LoadPanel::AddPanel("LoadingPanel");
	     Facade::reportScore(WorldBoss, 420);
     },
     "ashore", true},
    {"Scores", "/match/reportScoreList", "score 202",
     [] { PlayerData::Me->RankInfoList = {std::make_shared<RankInfo>(Hunting, 50)}; }, Facade::reportAllScore, "ashore",
     true},
    {"Coins", "/match/consume", "1 10002", [] { Do("service coins 102 100"); },
     [] { Facade::MatchConsume(Arena, 60, 7, [] { DropModule::AddDropProp(1, 10002, 3, DropPropWay::其他); }); }},
    {"NauticalCoins", "/match/exchangeNauticalCoin", "item 16006",
     [] { DropModule::AddDropProp(Ambergris.type, Ambergris.id, 2, DropPropWay::其他); },
     [] {
	     IslandsPlunder::IslandsPlunder::ExchangeNauticalCoin(
	         7, [] { BackpackModule::DeleteProp(Ambergris.type, Ambergris.id, 1); });
     }},
    {"ALetter", "/mail/receiveMail", "1 10002", [] { Do("service mail 200:200:10,1:10002:3 parcel"); },
     [] {
	     MailSystem::MailBoxSystem::GetAllMail([](MailSystem::MailBox &box) {
		     MailSystem::MailBoxSystem::ReceiveMail(box.mailList.back(), [&box](auto mail) {
			     if (mail) box.RemoveMail(mail);
		     });
	     });
	     // Two requests follow each other here. The pause takes in the list's answer, so that the
	     // frames which the tests count afterwards belong to receiveMail and not to getAllMail.
	     Do("wait 0.05");
     }},
    {"RewardOfARank", "/match/getReward", "item 16004",
     [] {
	     Do("service score 102 0 500");
	     Do("later 7d");
     },
     [] {
	     int match = 0;
	     // Asked of the service at each act, because the number moves on with time: while period 5
	     // runs, match 4 is asked for.
	     Service::Change([&](Service::State &state) { match = Service::Matches::Running(state, Arena).period - 1; });
	     Facade::getReward(Arena, match);
     }},
    {"ARaid", "/match/reportMuseumIntrusionResult", "score 308", EnterMuseum,
     [] { TheMuseum::ReportIntrusionResult(WonRaid(Raid::Attack), {}, {}); }, "curator", true},
    {"ALoan", "/match/reportMuseumStealResult", "borrowed", EnterMuseum,
     [] { TheMuseum::ReportMuseumStealResult(WonRaid(Raid::Steal), {}, {}); }, "curator", true},
    {"AnotherRaid", "/match/buyIntrusionTimes", "raids", EnterMuseum,
     [] {
	     EnterMuseum();
	     TheMuseum::BuyIntrusionTimes({});
     },
     "curator"},
    {"AMachine", "/match/receiveMuseumResource", "1 10244",
     [] {
	     EnterMuseum();
	     Do("later 9h"); // it is full
     },
     [] {
	     EnterMuseum();
	     TheMuseum::ReceiveResource(1, {});
     },
     "curator"},
    {"RewardsOfTheMuseum", "/pay/claimFreeDiamondsList", "diamonds",
     [] {
	     EnterMuseum();
	     TheMuseum::Instance->maxScore = 100;
     },
     [] {
	     EnterMuseum();
	     Museum::MuseumRewards::ReceiveAll({});
     },
     "curator"},
};

// SetUp prepares the row's game and lets it return once, so a test starts from a saved game. The
// tests then compare whole snapshots from Owned, which join the game's goods, money and waiting
// scores with the holdings of the service, so that a change on one side alone is noticed too.
class AllRequests : public Shopping, public testing::WithParamInterface<Exchange> {
protected:
	using Things = std::map<std::string, int64_t>;
	std::optional<ChangedRows> greeting; ///< holds diamonds

	void SetUp() override {
		prepared = GetParam().game;
		Shopping::SetUp();
		// The id must be that of Greeting. Type 200 with item 200 is the diamond, so these goods
		// give 5 of them.
		greeting.emplace(CSV::holiday_mall::ms_table,
		                 R"([{"id": 709131, "item_type": [200], "item_id": [200], "item_quantity": [5]}])");
		GetParam().prepare();
		Do("later 1s");
		Return();
	}

	/// Of the player, with what the service holds for him.
	static Things Owned() {
		Things owned;
		for (auto &item : PlayerData::GetbackpackInfo()->PropList)
			owned[Format("{0} {1}", item->Type, item->ID)] += item->Num;
		owned["gold"] = Has(Items::Gold);
		owned["diamonds"] = Has(Items::Diamond);
		owned["piggy bank"] = FileSaveData::Me->GSystem.SaveDiamondNum;
		for (auto &waiting : PlayerData::Me->RankInfoList) owned["scores"] += waiting->score;
		// merge does not overwrite: a holding whose key is already in the map would be left out,
		// so its keys must differ from those above.
		owned.merge(Online::Holdings());
		// A thing used up and a thing never owned have to compare equal.
		std::erase_if(owned, [](auto &thing) { return thing.second == 0; });
		return owned;
	}
	// Holds for one answer of the row's route. Several spoils wait in line, as the two lost ones
	// in the first test do.
	void Spoil(const char *how) { Online::Do(Format("spoil {0} {1}", GetParam().path, how)); }
	/// After that all is settled.
	Things AfterReturning() {
		Return();
		EXPECT_THAT(System().UnsettledRequests, testing::IsEmpty());
		EXPECT_EQ(Has(Items::Diamond), Online::Diamonds());
		return Owned();
	}
};

// The first two mishaps must leave exactly the state of before, and an ASSERT stops the test if
// they do not, since the next one would start from a different game. Only the third ends with the
// goods in hand.
TEST_P(AllRequests, CountWhollyOrNotAtAll) {
	Things before = Owned();

	// Killed before the answer, and with every other frame after it.
	Spoil("late 5");
	GetParam().act();
	// Far shorter than the delay of 5 seconds, so the kill comes while the answer is still on its
	// way.
	Do("wait 0.1");
	ASSERT_EQ(AfterReturning(), before);

	// No answer at all.
	Spoil("lost");
	Spoil("lost");
	GetParam().act();
	// Two rounds for two lost answers: 61 seconds go past the time after which an answer is given
	// up, and the short wait leaves room for what the game does next.
	for (int i = 0; i < 2; i++) Do("later 61s"), Do("wait 0.2");
	EXPECT_FALSE(device.IsOpen("LoadingPanel"));
	if (!GetParam().isReport) EXPECT_EQ(Owned(), before) << "taken back while he plays on";
	ASSERT_EQ(AfterReturning(), before);

	// Late, and the player has no patience.
	Spoil("late 20");
	GetParam().act();
	bool isCovered = device.IsOpen("LoadingPanel");
	// 16 seconds are past the 15 after which a loading panel may let go, yet short of the answer's
	// 20. Here the panel has to stay in spite of the tap; 5 more seconds make 21, and the answer
	// is in.
	Game::Pass(16);
	if (isCovered) Do("tap LoadingPanel");
	EXPECT_EQ(device.IsOpen("LoadingPanel"), isCovered);
	Game::Pass(5);
	Do("later 1s");
	Things after = AfterReturning();
	EXPECT_GT(after[GetParam().given], before[GetParam().given]);
}

// Looks for the first of three moments at which a kill no longer undoes the act. A price taken
// without its goods also differs from before, so it leaves the loop too and then fails for want of
// the given thing.
TEST_P(AllRequests, CountWhereverTheKillComesAndWhenOneAnswerIsLost) {
	Things before = Owned(), after = before;
	for (int frames : {1, 2, 4}) {
		GetParam().act();
		Game::Pass(frames / 60.0);
		if (after = AfterReturning(); after != before) break;
	}
	// If all three kills came too early, one answer is lost instead, and the act has to count once
	// the 61 seconds are over.
	if (after == before) {
		Spoil("lost");
		GetParam().act();
		Do("later 61s");
		Do("wait 0.2");
		Do("later 1s");
		after = AfterReturning();
	}
	EXPECT_GT(after[GetParam().given], before[GetParam().given]);
}

/// A new one belongs into the table, or its feature has a test in which this very request's answer is lost or late.
TEST(Requests, AreAllKnown) {
	// These only ask, or can be repeated at will: what they say holds, however often it is said.
	const std::set<std::string_view> harmless = {
	    "/mail/getAllMail", "/match/cancelCandidateInfo", "/match/changedMuseumDefenseFormation",
	    "/match/deleteIntrusionMarkInfo", "/match/exitThreeConsumerIslandChallenge", "/match/getBossID",
	    "/match/getCandidateInfo", "/match/getChallengeMatch", "/match/getCurRank", "/match/getLastRank",
	    "/match/getLevelData", "/match/getMuseumInfo", "/match/getMuseumOtherUserData_2", "/match/getMuseumRecord",
	    "/match/getMuseumunTeamRequestList", "/match/getOpponent", "/match/getOtherUserData", "/match/getPeakPVPInfo",
	    "/match/getRankListByMatchID", "/match/getRecommendMuseumData", "/match/museumIntrusionPlayer",
	    "/match/museumLike", "/match/reportMuseumData", "/match/reportMuseumShowroomInfo", "/match/reportScore",
	    "/match/reportWheelBattleData", "/match/resourceMachineAccelerated", "/match/searchMuseumPlayer",
	    "/match/seeMuseumTeammateFormation", "/match/unbindMuseumFileID", "/match/updateNickName",
	    "/match/uploadSquare", "/pay/accumulateRecharge", "/pay/accumulateRechargeExtras", "/pay/cancelUnsettled",
	    "/pay/getLimitShopV3Info", "/pay/getMonthCardInfo", "/pay/getRandomMultipleGiftPackInfo", "/pay/oldGoodsReport",
	    "/pay/prePaylimitShopV3", "/pay/queryNavigationLing", "/pay/savedDiamonds",
	    // What they change is known to the service alone, which tells it anew each time.
	    "/match/acceptMuseumTeamRequest", "/match/cancelMuseumTeamRequest", "/match/launchMuseumTeamRequest",
	    "/match/quitMuseumTeam", "/match/returnMuseumExhibits"};
	std::string tests;
	for (const auto &file : std::filesystem::recursive_directory_iterator(SourceFolder() + "/tests"))
		if (file.path().string().ends_with("Test.cpp")) tests += Files::Read(file.path()).value();
	// Finds a request only where a test writes it out, such as "spoil /user/getCurTime lost". A
	// path that is put in by Format is not found, nor one that is spoilt with a code alone.
	auto isLostSomewhere = [&](std::string_view path) {
		return std::ranges::any_of(std::array{"Lose(\"{0}\"", "spoil {0} lost", "spoil {0} late"},
		                           [&](auto way) { return tests.find(Format(way, path)) != tests.npos; });
	};
	for (const Service::Feature *feature : Service::Feature::All())
		for (const Service::Route &route : feature->routes) {
			std::string_view path = route.path;
			// Known by the shape of the path: one of three endings under /pay/, or one of two full
			// names. /pay/consumeGoods has none of them and must be covered in another way.
			bool isOrder = path.starts_with("/pay/") &&
			               (path.ends_with("Pay") || path.ends_with("PayQuery") || path.ends_with("Verify") ||
			                path == "/pay/payHuaweiHarmony" || path == "/pay/verifyHuaweiHarmonyCode");
			// True for every route outside these four groups, /user/getAreaInfo for example, so
			// only routes within them have to be covered.
			bool isOfLogin = !path.starts_with("/pay/") && !path.starts_with("/match/") &&
			                 !path.starts_with("/mail/") && !path.starts_with("/exchange/");
			EXPECT_TRUE(isOrder || isOfLogin || harmless.contains(path) ||
			            std::ranges::count(Exchanges, path, &Exchange::path) || isLostSomewhere(path))
			    << path;
		}
}

INSTANTIATE_TEST_SUITE_P(Net, AllRequests, testing::ValuesIn(Exchanges), [](auto &info) { return info.param.name; });

} // namespace
