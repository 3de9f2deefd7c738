/*
 * Checks how the game's calendar follows the service, with a local HTTP server in its place. The
 * server counts requests by path and gives the current answer to whatever is asked; a test sets
 * that answer, lets the game run and then compares the counters and TimeSystem's RealTime. The
 * answer has to be set before the request that is to receive it.
 */
#include "game/world/clock/ServiceTime.h"
#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "game/app/BuildSettings.h"
#include "game/save/TimeSystem.h"
#include "game/save/files/FileEncryption.h"
#include "game/ui/LoadPanel.h"
#include "tests/HttpServer.h"
#include "tests/game/world/EnteredGame.h"

#include <atomic>
#include <chrono>

namespace {

class ServiceTimeTest : public EnteredGame {
protected:
	std::atomic<int> timeRequests = 0, heartbeats = 0;
	std::string answer;
	HttpServer server{[this](const HttpServer::Request &request) {
		if (request.path == "/user/heartbeat")
			heartbeats++;
		else if (request.path == "/user/getServerTime")
			timeRequests++;
		return HttpServer::Answer(answer);
	}};

	void SetUp() override {
		EnteredGame::SetUp();
		BuildSettings::Set("GameServiceAddress", server.Url());
		Login().access_token = "token";
		Login().userID = "7";
		answer = Time("1500");
		game.Pass(10);
		Await(timeRequests, 1); // what entering asks for is answered before a test counts
		// Leaves a gap after the request made on entering, or a test's first request could be
		// refused as too soon.
		game.Pass(6);
		timeRequests = heartbeats = 0;
	}
	void Rest() {
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
		game.Pass(1 / 60.0);
	}
	static LoginCallBack &Login() { return FileSaveData::Me->GSystem.LoginCallBack; }
	// The argument goes into the JSON unquoted, so a test can also put a string where the number
	// belongs.
	static std::string Time(const std::string &time) {
		return R"({"code": "10000", "data": ")" +
		       FileEncryption::SimpleEncryption::EncryptString(
		           "{\"time\":" + time + "}", BuildSettings::Get("PayloadKey"), BuildSettings::Get("PayloadIV")) +
		       "\"}";
	}
	/// Lets the game run until the server has answered so often, and the answers have arrived.
	void Await(const std::atomic<int> &count, int wanted) {
		auto until = std::chrono::steady_clock::now() + std::chrono::seconds(10);
		while (count < wanted && std::chrono::steady_clock::now() < until) Rest();
		// These 50 frames let the answer arrive and would show a request too many; with 0 wanted
		// they are the whole check.
		for (int i = 0; i < 50; i++) Rest();
		EXPECT_EQ(count, wanted);
	}
	static double Anchor() { return TimeSystem::Me().RealTime; }
};

TEST_F(ServiceTimeTest, TheCalendarFollowsTheService) {
	TheClock().SetIsGetServiceTime();
	game.Pass(3);
	TheClock().SetIsGetServiceTime(); // too soon
	Await(timeRequests, 1);
	// 1500 ms are 1.5 s, to which eight hours (28800 s) are added; an answer of 0 therefore gives
	// 28800 below.
	EXPECT_EQ(Anchor(), 28801.5);
	game.Pass(4);
	answer = Time("0");
	TheClock().SetIsGetServiceTime();
	Await(timeRequests, 2);
	EXPECT_EQ(Anchor(), 28800);
	// No test code asks here: the third request comes of itself within this time.
	game.Pass(305);
	Await(timeRequests, 3);
}

TEST_F(ServiceTimeTest, RequestsWaitForALogin) {
	Login().access_token = "";
	TheClock().SetIsGetServiceTime();
	game.Pass(20);
	Await(timeRequests, 0);
	// The request made without a token has been kept and goes out once there is one.
	Login().access_token = "token";
	Await(timeRequests, 1);
}

TEST_F(ServiceTimeTest, NoAnswerEndsTheGame) {
	const std::string answers[] = {
	    "",
	    "<html>no gateway</html>",
	    R"({"code": "403"})",
	    Time("\"soon\""),
	    R"({"code": "10001"})",
	    R"({"code": "10000"})",
	    R"({"code": "10000", "data": "ab"})",
	};
	double before = Anchor();
	int asked = 0;
	for (auto &one : answers) {
		answer = one;
		TheClock().GetServiceTime();
		auto until = std::chrono::steady_clock::now() + std::chrono::seconds(10);
		// Quiet frames count only once the request has reached the server, so a bad answer gets 50
		// frames to take effect.
		for (int quiet = 0; quiet < 50 && std::chrono::steady_clock::now() < until; quiet += timeRequests > asked) {
			Rest();
		}
		asked++;
		EXPECT_EQ(Anchor(), before) << one;
		EXPECT_FALSE(LoadPanel::PanelIsActive("DataExceptionPanel")) << one;
	}
}

TEST_F(ServiceTimeTest, WhoseTimeIsCountedNeedsANetwork) {
	Login().isNeedAuth = true;
	for (bool isCut : {true, false}) {
		Network::Pretend(!isCut);
		game.Pass(0.1);
		EXPECT_EQ(LoadPanel::PanelIsActive("NetworkHintPanel"), isCut);
	}
}

TEST_F(ServiceTimeTest, TellsTwiceADayThatThePlayerIsThere) {
	Login().isNeedAuth = true;
	// 86400 is the very start of a world day.
	World().TheWorldTimeLong = 86400;
	game.Pass(Day);
	Await(heartbeats, 2);
}

} // namespace
