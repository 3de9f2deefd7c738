// What the service does without being asked: a rival who answers each move after four seconds, and a yearbook.

#include "game/net/socket/GameRequests.h"
#include "game/net/socket/GameServerService.h"
#include "service/Feature.h"
#include "tests/game/net/LoggedIn.h"

#include <gmock/gmock.h>

using namespace NetServices;
using Service::Call;
using Service::State;

namespace {

constexpr int MoveCode = 9000;

Json Event(EventCode code, int content) { return Json::Object().Set("eventType", int(code)).Set("content", content); }

/// The rival's event has the lower code.
Json Move(Call &call) {
	call.Push("onEvent", Event(EventCode::ThreeConsumer_Prop, 0));
	call.state.At(call.state.Now() + 4 * Service::Second, "test: rival moves", call.user,
	              Json::Object().Set("left", 7));
	if (call.body["fails"].Bool()) throw std::runtime_error("a move that fails");
	return Service::Answer(Service::Code::Done);
}

void RivalMoves(Call &call) {
	call.Push("onEvent", Event(EventCode::ThreeConsumer_PickUp, call.state.Roll(0, 1000)));
	call.Push("onEvent", Event(EventCode::ThreeConsumer_Prop, call.data["left"].Int()));
}

void Write(State &state, const std::string &line) { state.Keep("book", state.Kept("book").AsText() + line); }

/// Every 73 days, for ever.
void WriteDay(Call &call) {
	State &state = call.state;
	Write(state,
	      Format(" {0}{1}", call.data["name"].AsText(), (state.Now() - call.data["start"].Int64()) / Service::Day));
	state.At(state.Now() + 73 * Service::Day, "test: day", call.user, call.data);
	if (call.data["fails"].Bool()) throw std::runtime_error("a day that fails");
}

const Service::Added feature({
    .gameRequests = {{MoveCode, Move}},
    .due = {{"test: rival moves", RivalMoves}, {"test: day", WriteDay}},
});

/// Answers and pushes as the player gets them, each with its frame.
struct Hearing {
	std::string heard;
	int frame = 0;

	Hearing() {
		for (EventCode code : {EventCode::ThreeConsumer_PickUp, EventCode::ThreeConsumer_Prop})
			GameServerService::Instance->AddListener("onEvent", code, [this](const Json &push) {
				heard += Format(" {0}:{1}/{2}", frame, push["eventType"].Int(), push["content"].Int());
			});
	}
	void Move(bool fails = false) {
		Json body = Json::Object().Set("requestCode", MoveCode).Set("userID", FileSaveData::UserID());
		GameServerService::Instance->Request(
		    GameRequests::FormatRequstData(body.Set("fails", fails)),
		    [this](const Json &answer) { heard += Format(" {0}:{1}", frame, CodeOf(answer)); });
	}
	void Pass(int frames) {
		for (; frames > 0; frames--, frame++) Game::Pass(1 / 60.0);
	}
};

TEST(ByItself, PushesFollowTheirAnswerAndComeInTheSameFramesEachTime) {
	std::string first;
	for (int run = 0; run < 5; run++) {
		Game game;
		Online::LogIn(game);
		Hearing player;
		player.Move(true); // after some frames in which it connects
		player.Pass(60);
		EXPECT_TRUE(player.heard.ends_with(":500")) << "what was not stored is not told: " << player.heard;
		player.heard.clear();
		player.Move();
		player.Pass(120);
		player.Move();
		player.Pass(300);
		if (run == 0) first = player.heard;
		EXPECT_EQ(player.heard, first);
	}
	EXPECT_THAT(first, testing::MatchesRegex(" 60:10000 60:101/0 180:10000 180:101/0 30[0-9]:100/[0-9]+ 30[0-9]:101/7 "
	                                         "42[0-9]:100/[0-9]+ 42[0-9]:101/7"));
}

class TheYearbook : public LoggedIn {
protected:
	static std::string Read() {
		std::string book;
		Service::Change([&](State &state) { book = state.Kept("book").AsText(); });
		return book;
	}
	static void Begin(const char *name, int inDays, bool fails = false) {
		Service::Change([=](State &state) {
			Json data = Json::Object().Set("name", name).Set("start", state.Now()).Set("fails", fails);
			state.At(state.Now() + inDays * Service::Day, "test: day", 1, data);
		});
	}
	static void PassDays(int days) { Later(days * 86400); }
};

TEST_F(TheYearbook, AYearsAbsenceIsMadeUpForInOrderAndOnce) {
	Begin("a", 100);
	Begin("fails", 90, true);
	Begin("b", 30);
	Begin("c", 30);
	PassDays(29);
	EXPECT_EQ(Read(), "");
	std::string book;
	for (auto [days, written] :
	     {std::pair{72, " b30 c30 a100"}, {264, " b103 c103 a173 b176 c176 a246 b249 c249 a319 b322 c322"}}) {
		Clock::SetDate(Clock::Date() + days * 86400);
		game.Restart();
		game.Pass(0.1);
		EXPECT_EQ(Read(), book += written);
	}
}

TEST_F(TheYearbook, AClockThatWasSetBackKeepsNobodyWaitingForAYear) {
	PassDays(365);
	Begin("a", 2);
	PassDays(-365);
	PassDays(1);
	EXPECT_EQ(Read(), "");
	PassDays(1);
	EXPECT_NE(Read(), "");
}

} // namespace
