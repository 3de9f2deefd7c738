// Answers that our service does not give yet, from a server that the test plays itself.

#include "game/app/BuildSettings.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/requests/GameHttpService.h"
#include "game/units/HeroInfo.h"
#include "service/core/Keys.h"
#include "tests/DevelopmentKey.h"
#include "tests/HttpServer.h"
#include "tests/game/net/InGame.h"

using Facade = ServicesDataMethod;

namespace {

// Plays the server itself: whatever the game asks, it gets the text in answer. A test therefore
// sets that text before it lets a request go out.
class NetOtherServer : public LoggedInGame {
protected:
	// Made from the game's own payload key, so that enciphered requests can be read here and the
	// signatures are accepted there.
	Service::Keys keys{BuildSettings::Get("PayloadKey"), BuildSettings::Get("PayloadIV"), DevelopmentKey()};
	std::string answer; ///< its "data" gets the request's token, and is signed
	std::atomic<int> requests = 0;
	// Declared last, so that the keys, the answer and the counter exist before the first request
	// and are destroyed after the server.
	HttpServer server{[this](const HttpServer::Request &request) {
		Json body = Json::Parse(request.body).value(), reply = Json::Parse(answer).value();
		if (Json data = reply["data"]; data.IsObject()) {
			// The token stands in the open body or inside its enciphered data. It has to be set
			// before signing, since the signature covers the data as written.
			data.Set("token", body.Has("token") ? body["token"] : keys.Decipher(body["data"].Text())["token"]);
			reply.Set("data", data).Set("sign", keys.Sign(data.Write()));
		}
		requests++;
		return HttpServer::Answer(reply.Write());
	}};

	void SetUp() override {
		LoggedInGame::SetUp();
		// The requests of login and game start go to the usual service first; otherwise they would
		// be counted here and find no answer.
		game.Pass(2);
		NetServices::GameHttpService::ResetGameHttpUrl(server.Url());
	}
};

TEST_F(NetOtherServer, ARewardIsGrantedAsItWasSigned) {
	// With 5 signed and 80 beside it nothing is granted, not even the 5. Only when both say 80 do
	// the 80 arrive.
	for (int signedNum : {5, 80}) {
		answer = Replace(R"({"code": "10000", "num": 80, "level": 1, "data": {"code": "10000", "num": N, "level": 1}})",
		                 "N", AsText(signedNum));
		Facade::getReward(101, 1);
		game.Pass(0.1);
		EXPECT_EQ(BackpackModule::GetPropNum(505, 16002), signedNum == 80 ? 80 : 0);
	}
}

TEST_F(NetOtherServer, APaymentOfAnotherAmountIsNotThisOne) {
	int paid = 0;
	answer = R"({"code": "10000", "data": {"code": "10000", "numConsumed": 1, "num": 1}})";
	// The server confirms an amount of 1 each time. Both purchases of 2 fail, and those of 1 add 1
	// and 10, which makes 11.
	for (int num : {2, 1}) {
		Pay(num, [&] { paid += num; });
		game.Pass(0.1);
		Facade::MatchConsume(102, num, 1, [&] { paid += 10 * num; });
		game.Pass(0.1);
	}
	EXPECT_EQ(paid, 11);
	EXPECT_EQ(Diamonds(), 99);
}

TEST_F(NetOtherServer, MoreFightsCostMoreEachTime) {
	answer = R"({"code": "10000"})";
	BossOfWorld &boss = *FileSaveData::Me->ThisBossOfWorld;
	PlayerData::GetHero()->Gold = 1000;
	boss.mBoughtTimes = 2;
	boss.HaveFightTimes = 0;
	Facade::buyBossTimes(101, 10);
	game.Pass(0.1);
	// With two purchases behind it, this one costs 300 gold besides the 10 diamonds.
	EXPECT_EQ(PlayerData::GetHero()->Gold, 700);
	EXPECT_EQ(Diamonds(), 90);
	EXPECT_EQ(boss.HaveFightTimes, 1);
}

TEST_F(NetOtherServer, TheLoginIsReportedSixTimesAtTheMost) {
	answer = R"({"code": "500"})";
	Facade::ReportLogin();
	game.Pass(1);
	EXPECT_EQ(requests, 6);
}

TEST_F(NetOtherServer, AnOfferThatIsOverGivesWayToTheNextOnceItsScreenIsClosed) {
	recommendMsg &offer = Login().recommend;
	// Ends right now, in milliseconds without the 8 hours of local time, and has a pause of 5000
	// ms. After 4 seconds it is over but nothing is asked yet; after 9 the next offer is there.
	offer = {{std::make_shared<recommendUnit>(13, 1)},
	         AsText((TimeFormat::GetLocalTimeStamp() - 28800) * 1000),
	         "0",
	         "5000"};
	answer =
	    R"({"code": "10000", "recommendPack": [{"type": 13, "id": 2}], "recommendEndTime": "9999999999999", "state": "0", "cd": "0"})";
	game.Pass(4);
	EXPECT_EQ(offer.state, "1");
	EXPECT_EQ(requests, 0);
	game.Pass(5);
	EXPECT_EQ(offer.recommendPack.at(0)->id, 2);

	// A node of this name is enough to count as the open screen, which holds the new offer back.
	NodeRef screen = Canvas::Node()->AddChild("RecommendPanel");
	answer = Replace(Replace(answer, "\"id\": 2", "\"id\": 3"), "9999999999999", "9999999999998");
	Facade::GetNewRecommend(2);
	game.Pass(0.1);
	EXPECT_EQ(offer.recommendPack.at(0)->id, 2);
	LoadPanel::ClosePanel(screen);
	game.Pass(0.1);
	EXPECT_EQ(offer.recommendPack.at(0)->id, 3);

	fixedRecommendMsg &fixed = Login().fixedRecommend;
	fixed = {"1000", "1000", {std::make_shared<recommendUnit>(13, 1)}};
	// Here the data is a text, so it goes out unsigned, and its pack holds a number where an offer
	// is expected.
	answer = R"({"code": "10000", "data": "{\"recommendPack\": [7], \"startTime\": \"5\", \"intervalTime\": \"5\"}"})";
	game.Pass(3);
	EXPECT_TRUE(fixed.recommendPack.empty()) << "a pack that is none";
}

} // namespace
