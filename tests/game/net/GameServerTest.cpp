/*
 * Tests the connection to the game server: how requests open it and are tried again, how pushes
 * reach their listeners, and how the tournament's requests keep answers for a while. Most tests go
 * through the one GameServerService instance, and a push needs the connection that a Match has
 * opened before. Silence is ordered from the service for a route, and the time that passes tells
 * how often a request was tried. The last test needs no server, as its own function gives the
 * answers.
 */
#include "game/app/BuildSettings.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/socket/GameServerService.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "service/Service.h"
#include "tests/game/net/LoggedIn.h"

using namespace NetServices;

namespace {

constexpr const char *GameRoute = "match.matchHandler.allRequest";

class NetGameServer : public LoggedIn {
protected:
	static GameServerService &Server() { return *GameServerService::Instance; }
	// The first number says how often the request may be sent, the second how long the test waits.
	// 40 seconds leave room for three tries of 8 seconds with their pauses.
	static std::optional<Json> Match(int times = 1, double seconds = 40) {
		return Online::Await(
		    [=](Callback done) { NetworkRequestManager::Instance->Match(MatchType::ThreeConsumer, done, times); },
		    seconds);
	}
	// The ASSERT leaves only this function; the calling test goes on.
	static void Push(const char *route, const char *body) {
		ASSERT_TRUE(Service::Push(ToInt(Login().userID), route, Json::Parse(body).value()));
	}
	static Json Register(double seconds) {
		auto send = [](Callback done) {
			Server().Run(GameHttpService::RegisterForChannel(Login().openID, Login().access_token, done));
		};
		return Online::Await(send, seconds).value_or(Json());
	}
};

TEST_F(NetGameServer, ARequestConnectsByItselfAlsoWithAnExpiredToken) {
	EXPECT_FALSE(Server().Connected()) << "the login's connection does not count";
	EXPECT_EQ(CodeOf(Match().value()), "10000");
	EXPECT_TRUE(Server().Connected());
	GameServerService::CloseClient();
	Online::Do("expire");
	// The second number shows that the count of requests goes on over a new connection.
	EXPECT_EQ(Match(1, 2).value()["reqID"].Int(), 2);
	EXPECT_FALSE(IsOpen("LoadingPanel"));
}

TEST_F(NetGameServer, SilenceIsTriedAgainAfterEightSeconds) {
	Match();
	for (const char *how : {"lost", "garbage", "late 20"}) Online::Do(Format("spoil {0} {1}", GameRoute, how));
	double start = Clock::Game();
	EXPECT_TRUE(Match(3).value().IsNull());
	// Three tries of 8 seconds and two pauses of one make 26; garbage counts as silence. With the
	// Match at the start, numbers 1 to 4 are used up, so below the lost request is 5 and its
	// repetition 6.
	EXPECT_NEAR(Clock::Game() - start, 26, 0.2) << "with a pause of a second";
	Online::Do(Format("spoil {0} lost", GameRoute));
	EXPECT_EQ(Match(2).value()["reqID"].Int(), 6);
	Online::Do(Format("spoil {0} code 500", GameRoute));
	EXPECT_EQ(CodeOf(Match(2).value()), "14001") << "the server could not take in the first one";
}

TEST_F(NetGameServer, WithoutAGateLoginAndRequestsFail) {
	Online::Do("spoil gate.gateHandler.queryEntry code 2001");
	EXPECT_EQ(CodeOf(Register(1)), "2001");
	// From here on there is no gate to connect to. start is not set again, so the 35 seconds
	// further down are the 8 of this login and 27 of the request.
	BuildSettings::Set("GatePort", 1);
	double start = Clock::Real();
	EXPECT_TRUE(Register(9).Has("code"));
	EXPECT_NEAR(Clock::Real() - start, 8, 0.2);

	LoadPanel::AddPanel("LoadingPanel_2");
	EXPECT_TRUE(Match().value().IsNull());
	EXPECT_NEAR(Clock::Real() - start, 8 + 27, 0.5);
	EXPECT_FALSE(IsOpen("LoadingPanel"));
	EXPECT_TRUE(IsOpen("LoadingPanel_2"));
}

TEST_F(NetGameServer, PushesReachTheirListenersInOrder) {
	std::string heard;
	for (EventCode code :
	     {EventCode::peakPVP_IntoBattleCountDown, EventCode::peakPVP_SyncBattle, EventCode::peakPVP_BattleEnd})
		Server().AddListener("onEvent", code, [&](const Json &push) { heard += push["n"].AsText(); });
	// An event keeps its first listener, so this one must not be heard.
	Server().AddListener("onEvent", EventCode::peakPVP_SyncBattle, [&](const Json &) { heard += "second listener"; });
	Server().AddListener("onStart", EventCode::ThreeConsumer_MatchSuccess, [&](const Json &) { heard += "S"; });
	Match();
	// Holds back the events but not onStart, so S is heard first. Then they come by ot, as a
	// number even where it is sent as text: the one without ot, then 10, 30 and 40. An event
	// without a listener or a type is dropped.
	Server().isSyncData = false;
	// The next battle's countdown, 2003, comes after the last one's result, 2007.
	for (const char *push : {R"({"eventType": 2003, "ot": 40, "n": 4})", R"({"eventType": 2007, "ot": 30, "n": 3})",
	                         R"({"eventType": "2005", "ot": "10", "n": 2})", R"({"eventType": 2005, "n": 1})",
	                         R"({"eventType": 2006, "n": 9})", R"({"n": 9})"})
		Push("onEvent", push);
	Push("onStart", "{}");
	game.Pass(1 / 60.0);
	EXPECT_EQ(heard, "S");
	Server().isSyncData = true;
	game.Pass(0.1);
	EXPECT_EQ(heard, "S1234");

	Server().TimedDisconnection(true);
	// 59 seconds leave the connection open and 61 do not, so it ends after a minute.
	game.Pass(59);
	EXPECT_TRUE(Server().Connected());
	game.Pass(2);
	EXPECT_FALSE(Server().Connected());
}

TEST_F(NetGameServer, TellsMinorsThatTheirTimeIsOver) {
	Match();
	for (auto [push, text] : {std::pair{"OnlineTimeout", 1835}, {"NotLoginTime", 1234}}) {
		Online::Do(std::string("push ") + push + " {}");
		game.Pass(0.1);
		EXPECT_EQ(Read("AntiAddictionPanel/Text"), Word(text)) << push;
		LoadPanel::ClosePanel("AntiAddictionPanel");
	}
}

TEST_F(NetGameServer, TheTournamentSparesTheServerForAMinute) {
	std::vector<Json> sent;
	// Stands in for the server and numbers its answers, so n tells which request an answer belongs
	// to. An answer without n reads as 0.
	auto answer = [&](Json message, Callback done) {
		sent.push_back(GameRequests::FormatRespondData(message).value());
		done(Json::Object().Set("code", "10000").Set("n", int(sent.size())));
	};
	PeakPVPRequest requests(answer, [](bool, Callback done) { done({}); });
	auto info = [&] {
		return Online::Await([&](Callback done) { requests.GetPeakPVPInfo(done, 3); }).value()["n"].Int();
	};
	auto list = [&] {
		return Online::Await([&](Callback done) { requests.PeakPVPGetNoEliminateUserList(done, 3); })
		    .value()["n"]
		    .Int();
	};
	// The braces call from left to right, which the numbers depend on. Asked again within the
	// minute, info comes back without a number and list with its old answer 2; neither is sent.
	// ClearCache frees info alone, and 61 seconds free both.
	EXPECT_EQ((std::vector{info(), list(), info(), list()}), (std::vector{1, 2, 0, 2}));
	requests.ClearCache();
	EXPECT_EQ((std::vector{info(), list()}), (std::vector{3, 2}));
	game.Pass(61);
	EXPECT_EQ((std::vector{info(), list()}), (std::vector{4, 5}));
	EXPECT_EQ(sent[1].Write(), Format(R"({"requestCode":6004,"userID":"{0}","__date__":1772413200})", Login().userID));
}

} // namespace
