// Every request that takes or gives something, with whatever can happen to its answer: afterwards it has counted for
// the game and for the service, or for neither.

#include "engine/files/Files.h"
#include "game/items/Backpack.h"
#include "game/modes/islands/IslandsPlunder.h"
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
#include "service/contests/Tries.h"
#include "tables/holiday_mall.h"
#include "tests/SourceFolder.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"

#include <filesystem>
#include <map>
#include <set>

using Facade = ServicesDataMethod;
using Service::Matches::Arena, Service::Matches::Hunting, Service::Matches::WorldBoss;

namespace {

constexpr ItemKind Ambergris{207, 708003};
constexpr int Greeting = 709131; ///< free goods of a festival

/// What is done may leave nothing to chance.
struct Exchange {
	const char *name, *path;
	const char *given; ///< there is more of it afterwards, whatever was paid
	void (*prepare)(); ///< saved before anything goes wrong
	void (*act)();
};

void Do(const char *command) { EXPECT_EQ(PlayHand().Do(command), std::nullopt) << command; }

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
		     if (code == 10000) MonthCardManager::GetDailyGiftDrop();
	     });
     }},
    {"GiftOfAFestival", "/pay/freeDiamonds", "diamonds", [] {},
     [] {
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
     }},
    {"Scores", "/match/reportScoreList", "score 202",
     [] { PlayerData::Me->RankInfoList = {std::make_shared<RankInfo>(Hunting, 50)}; }, Facade::reportAllScore},
    {"Coins", "/match/consume", "1 10002", [] { Do("service coins 102 100"); },
     [] { Facade::MatchConsume(Arena, 60, 7, [] { DropModule::AddDropProp(1, 10002, 3, DropPropWay::其他); }); }},
    {"NauticalCoins", "/match/exchangeNauticalCoin", "at the service 16006",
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
	     Do("wait 0.05");
     }},
};

class AllRequests : public Shopping, public testing::WithParamInterface<Exchange> {
protected:
	using Things = std::map<std::string, int64_t>;
	std::optional<ChangedRows> greeting; ///< holds diamonds

	void SetUp() override {
		Shopping::SetUp();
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
		Service::Change([&](Service::State &state) {
			int64_t user = ToInt(FileSaveData::UserID());
			for (const Json &line :
			     state.store.Rows("SELECT item, sum(amount) AS sum FROM bookings WHERE user = ? GROUP BY item", {user}))
				owned["at the service " + line["item"].AsText()] = line["sum"].Int64();
			for (int list : {int(Arena), int(WorldBoss)})
				owned[Format("tries {0}", list)] = Service::Tries::Of(state, user, list).left;
			for (int list : {int(Hunting), int(WorldBoss)})
				owned[Format("score {0}", list)] =
				    Service::Matches::Score(state, user, Service::Matches::Running(state, list));
		});
		std::erase_if(owned, [](auto &thing) { return thing.second == 0; });
		return owned;
	}
	void Spoil(const char *how) { Online::Do(Format("spoil {0} {1}", GetParam().path, how)); }
	/// After that all is settled.
	Things AfterReturning() {
		Return();
		EXPECT_THAT(System().UnsettledRequests, testing::IsEmpty());
		EXPECT_EQ(Has(Items::Diamond), Online::Diamonds());
		return Owned();
	}
};

TEST_P(AllRequests, CountWhollyOrNotAtAll) {
	Things before = Owned();

	// Killed before the answer, and with every other frame after it.
	Spoil("late 5");
	GetParam().act();
	Do("wait 0.1");
	ASSERT_EQ(AfterReturning(), before);

	// No answer at all.
	Spoil("lost");
	Spoil("lost");
	GetParam().act();
	for (int i = 0; i < 2; i++) Do("later 61s"), Do("wait 0.2");
	EXPECT_FALSE(device.IsOpen("LoadingPanel"));
	ASSERT_EQ(AfterReturning(), before);

	// Late, and the player has no patience.
	Spoil("late 20");
	GetParam().act();
	bool isCovered = device.IsOpen("LoadingPanel");
	Game::Pass(16);
	if (isCovered) Do("tap LoadingPanel");
	EXPECT_EQ(device.IsOpen("LoadingPanel"), isCovered);
	Game::Pass(5);
	Do("later 1s");
	Things after = AfterReturning();
	EXPECT_GT(after[GetParam().given], before[GetParam().given]);
}

TEST_P(AllRequests, CountWhereverTheKillComesAndWhenOneAnswerIsLost) {
	Things before = Owned(), after = before;
	for (int frames : {1, 2, 4}) {
		GetParam().act();
		Game::Pass(frames / 60.0);
		if (after = AfterReturning(); after != before) break;
	}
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

/// A new one belongs into the table, or into the test of its feature.
TEST(Requests, AreAllKnown) {
	// These only ask, or can be repeated at will: what they say holds, however often it is said.
	const std::set<std::string_view> harmless = {
	    "/mail/getAllMail", "/match/cancelCandidateInfo", "/match/changedMuseumDefenseFormation",
	    "/match/deleteIntrusionMarkInfo", "/match/exitThreeConsumerIslandChallenge", "/match/getBossID",
	    "/match/getCandidateInfo", "/match/getChallengeMatch", "/match/getCurRank", "/match/getLastRank",
	    "/match/getLevelData", "/match/getMuseumInfo", "/match/getMuseumOtherUserData_2", "/match/getMuseumRecord",
	    "/match/getMuseumunTeamRequestList", "/match/getOpponent", "/match/getOtherUserData",
	    "/match/getPeakPVPInfo", "/match/getRankListByMatchID", "/match/getRecommendMuseumData", "/match/museumLike",
	    "/match/reportMuseumData", "/match/reportMuseumShowroomInfo", "/match/reportScore",
	    "/match/reportWheelBattleData", "/match/searchMuseumPlayer", "/match/seeMuseumTeammateFormation",
	    "/match/unbindMuseumFileID", "/match/updateNickName", "/match/uploadSquare", "/pay/accumulateRecharge",
	    "/pay/accumulateRechargeExtras", "/pay/cancelUnsettled", "/pay/getLimitShopV3Info", "/pay/getMonthCardInfo",
	    "/pay/getRandomMultipleGiftPackInfo", "/pay/oldGoodsReport", "/pay/prePaylimitShopV3",
	    "/pay/queryNavigationLing", "/pay/savedDiamonds"};
	const std::map<std::string_view, std::string_view> tested = {
	    {"/exchange/CDKExchange", "Gifts"},
	    {"/match/acceptMuseumTeamRequest", "Raids"},
	    {"/match/buyIntrusionTimes", "Raids"},
	    {"/match/cancelIslandOccupy", "Islands"},
	    {"/match/cancelMuseumTeamRequest", "Raids"},
	    {"/match/challengeResult", "TheArena"},
	    {"/match/getAllInfo", "Islands"},
	    {"/match/getIslandInfo", "Islands"},
	    {"/match/getReward", "NetRanks"},
	    {"/match/getRewardList", "NetRanks"},
	    {"/match/getWheelBattleData", "TheWheel"},
	    {"/match/islandBuyTimes", "Islands"},
	    {"/match/launchMuseumTeamRequest", "Raids"},
	    {"/match/museumIntrusionPlayer", "Raids"},
	    {"/match/occupyIsland", "Islands"},
	    {"/match/occupyIslandResult", "Islands"},
	    {"/match/quitMuseumTeam", "Raids"},
	    {"/match/receiveMuseumResource", "MuseumService"},
	    {"/match/receiveMuseumSpoilsReward", "Raids"},
	    {"/match/reportMuseumIntrusionResult", "Raids"},
	    {"/match/reportMuseumStealResult", "Raids"},
	    {"/match/reportThreeConsumerIslandChallengeResult", "TileReport"},
	    {"/match/resourceMachineAccelerated", "MuseumService"},
	    {"/match/returnMuseumExhibits", "Raids"},
	    {"/match/upgradeMuseumResourceMachine", "MuseumService"},
	    {"/pay/buyFreeRandomMultipleGiftPack", "Unsettleds"},
	    {"/pay/claimFreeDiamonds", "MuseumService"},
	    {"/pay/claimFreeDiamondsList", "MuseumService"},
	    {"/pay/consumeNavigationLing", "Unsettleds"},
	    {"/pay/vipDiamonds", "Unsettleds"},
	};
	std::string sources;
	for (const auto &file : std::filesystem::recursive_directory_iterator(SourceFolder() + "/tests"))
		if (file.path().string().ends_with("Test.cpp")) sources += Files::Read(file.path()).value();
	for (auto &[path, suite] : tested) EXPECT_NE(sources.find(Format("\nTEST_F({0}, ", suite)), sources.npos) << suite;
	for (const Service::Feature *feature : Service::Feature::All())
		for (const Service::Route &route : feature->routes) {
			std::string_view path = route.path;
			bool isOrder = path.starts_with("/pay/") && (path.ends_with("Pay") || path.ends_with("PayQuery") ||
			                                             path.ends_with("Verify") || path == "/pay/payHuaweiHarmony" ||
			                                             path == "/pay/verifyHuaweiHarmonyCode");
			bool isOfLogin = !path.starts_with("/pay/") && !path.starts_with("/match/") &&
			                 !path.starts_with("/mail/") && !path.starts_with("/exchange/");
			EXPECT_TRUE(isOrder || isOfLogin || harmless.contains(path) || tested.contains(path) ||
			            std::ranges::count(Exchanges, path, &Exchange::path))
			    << path;
		}
}

INSTANTIATE_TEST_SUITE_P(Net, AllRequests, testing::ValuesIn(Exchanges), [](auto &info) { return info.param.name; });

} // namespace
