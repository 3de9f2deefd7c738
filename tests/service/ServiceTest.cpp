/*
 * Sends the game's own requests to the local service and checks the answers, the balances and the
 * service's database. The fixture starts with player 1000001 logged in, who has 100 diamonds.
 * Login() holds the identity that requests carry, so a test changes players or mixes up
 * credentials by assigning to it. Service::Change opens the store directly, for states that
 * requests alone would not bring about. Many tests restart the game or move the clock between two
 * requests, since receipts, tokens and balances have to outlast the one and respect the other.
 */
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/net/SocketClient.h"
#include "engine/net/Wrapping.h"
#include "game/app/BuildSettings.h"
#include "game/app/text/TimeFormat.h"
#include "game/login/accounts/AreaData.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/UserService.h"
#include "game/save/TimeSystem.h"
#include "service/museum/Museums.h"
#include "service/payments/Orders.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "tests/game/net/LoggedIn.h"

#include <arpa/inet.h>
#include <unistd.h>

using namespace NetServices;
using Client = GameHttpService;

namespace {

// Most helpers reduce an answer to its code as text. Logins and registrations succeed with "200",
// binding an address with "1", and the other requests here with "10000".
class TheService : public LoggedIn {
protected:
	// For requests that only build a Task, which the client has to run. Those that take the
	// callback and start by themselves go straight to Online::Await.
	static Json Run(const std::function<Task(Callback)> &request) {
		return Online::Await([&](Callback done) { Client::Instance->Run(request(done)); }).value();
	}
	static std::string LogIn(const char *name, const char *email, const std::string &password, int binding) {
		return CodeOf(
		    Run([&](Callback done) { return UserService::UserPwdLogin(name, email, password, binding, done); }));
	}
	static std::string Register(const char *name, const char *password) {
		return CodeOf(Run([&](Callback done) { return UserService::UserPwdRegister(name, password, done); }));
	}
	// A cheap probe of whether the service accepts the identity now in Login(): "10000" if it
	// does, "403" if not.
	static std::string AskTime() {
		return CodeOf(*Online::Await([](Callback done) { Client::getCurTime(done); }));
	}
	// The signature is checked for each answer, refusals included. It has to fit the same token
	// that went out with the query, so the two numbers must be changed together.
	static Json Query(const std::string &product, const std::string &order) {
		Json answer = *Online::Await([&](Callback done) {
			Client::wxPayQuery(product, order, 999, Json::Object().Set("token", "1234567"), done);
		});
		EXPECT_TRUE(ServicesDataMethod::VerifySignatureData_1(RequstToken(1234567), answer));
		return answer;
	}
	static std::string Noise() {
		std::string bytes(size_t(Random::Range(0, 40)), 0);
		// A byte is zero whenever the first draw is zero, so zeros are far more frequent than
		// among evenly drawn bytes. The result may also be empty.
		for (char &byte : bytes) byte = char(Random::Range(0, 3) ? Random::Range(0, 256) : 0);
		return bytes;
	}
};

TEST_F(TheService, AnAccountOpensToItsPasswordAlone) {
	EXPECT_EQ(Register("ben ", "first-password"), "200") << "a keyboard adds a blank";
	// The blank at the end does not count when names are compared, so this name is taken already.
	// The login with "ben " further down reaches the same account for the same reason.
	EXPECT_EQ(Register("ben", "other"), "210");
	EXPECT_EQ(LogIn("ben", "", "wrong", 0), "210");
	EXPECT_EQ(LogIn("ann", "", "", 0), "210") << "an outside identity has no password";
	ASSERT_EQ(LogIn("ben", "", "first-password", 0), "200");
	// Kept from the first login, to be searched for in the service's files at the end.
	std::string ben = Login().openID, token = Login().access_token;
	EXPECT_EQ(LogIn("ben ", "", "first-password", 0), "200");
	EXPECT_EQ(Login().openID, ben);
	// Binding 8 logs in without a password. It gets an account of its own even where the name
	// equals a registered one.
	LogIn("ben", "", "", 8);
	EXPECT_NE(Login().openID, ben) << "nor does it open the account of that name";

	// The outside identity is still logged in here. Without this login the address would be bound
	// to its account instead of the registered one.
	LogIn("ben", "", "first-password", 0);
	EXPECT_EQ(CodeOf(Run([](Callback done) { return UserService::BindingMail("Ben@example.com", done); })), "1");
	// The address was bound with a capital letter and is asked for without one, so case must not
	// matter.
	EXPECT_EQ(CodeOf(Run([](Callback done) { return UserService::FindPwdByEmail("", "ben@example.com", done); })),
	          "10000");
	std::string letter = Files::Read(game.data / "service/recovery-letter.txt").value();
	// The letter is left as a file in the service's folder. What follows its last "password "
	// begins with the temporary password, which is ten characters long.
	std::string recovery = Split(letter, "password ").back().substr(0, 10);
	// The temporary password serves as the old one in this change. It ends with the change, as the
	// next login shows.
	EXPECT_EQ(CodeOf(*Online::Await([&](Callback done) { UserService::newPwd(recovery, "second-password", done); })),
	          "10000");
	EXPECT_EQ(LogIn("ben", "", recovery, 0), "210");
	// Binding 6 finds the account by its address, so the name stays empty.
	EXPECT_EQ(LogIn("", "ben@example.com", "second-password", 6), "200");

	// Neither a password nor a token may lie in the service's files as plain text. "-password" is
	// the common end of both passwords used above, and the hyphen keeps the word "password" in the
	// letter from matching.
	for (const std::string &file : Files::FilesIn(game.data / "service"))
		for (const std::string &secret : {std::string("-password"), token})
			EXPECT_EQ(Files::Read(game.data / ("service/" + file))->find(secret), std::string::npos) << file;
}

TEST_F(TheService, AStolenOpenIdOrTokenDoesNotWinTheAccount) {
	auto bind = [](const char *address) {
		return CodeOf(Run([=](Callback done) { return UserService::BindingMail(address, done); }));
	};
	Register("ben", "first-password");
	LogIn("ben", "", "first-password", 0);
	EXPECT_EQ(bind("ben@example.com"), "1");
	// The exchange puts a wrong token in place and hands back the right one, so this request knows
	// the account but cannot prove a login.
	std::string token = std::exchange(AreaData::Instance->access_token, "stolen open id");
	EXPECT_EQ(bind("eve@example.com"), "403");
	AreaData::Instance->access_token = token;
	// The refused request must not have set off a letter either.
	EXPECT_FALSE(Files::Exists(game.data / "service/rebinding-letter.txt"));
	EXPECT_EQ(bind("eve@example.com"), "1") << "with a stolen token";
	// With a valid token the request is accepted, but the letter goes to the address that was
	// bound before, so its owner learns of the change. A result of 0 means that the letter begins
	// with this line.
	EXPECT_EQ(Files::Read(game.data / "service/rebinding-letter.txt")->find("To: ben@example.com"), 0);

	// No login follows the new password, so the next request still carries the token from before
	// it. Even binding the address that was there first is then refused.
	EXPECT_EQ(CodeOf(*Online::Await([](Callback done) { UserService::newPwd("first-password", "second", done); })),
	          "10000");
	EXPECT_EQ(bind("ben@example.com"), "403") << "the tokens of before have ended";
}

// 210 means that the password was compared and found wrong, 218 that the attempt was turned away
// before that. Only the former tells a guesser anything, so only those are counted.
TEST_F(TheService, GuessingAPasswordTakesLongerAndLonger) {
	Register("ben", "first-password");
	int checked = 0;
	// A guess every 5 seconds for 600 seconds makes 120 attempts. Fewer than 40 of them may reach
	// the comparison.
	for (int second = 0; second < 600; second += 5) {
		std::string code = LogIn("ben", "", "guess", 0);
		EXPECT_TRUE(code == "210" || code == "218") << code;
		checked += code == "210";
		Later(5);
	}
	EXPECT_LT(checked, 40);
	// The waiting time has a limit: about a minute after the last guess the right password works
	// again. Ten logins in a row then show that successful ones do not add to the delay.
	Later(60);
	for (int i = 0; i < 10; i++) EXPECT_EQ(LogIn("ben", "", "first-password", 0), "200");
}

TEST_F(TheService, ATokenIsGoodForItsOwnUserAndADay) {
	LoginCallBack ann = Login();
	Online::LogIn(game, 0, "ben");
	LoginCallBack ben = Login();
	// Each round takes Ben's login and replaces one of its three members with Ann's. Both logins
	// are valid on their own, so a refusal shows that the members are checked against each other.
	for (auto member : {&LoginCallBack::userID, &LoginCallBack::openID, &LoginCallBack::access_token}) {
		Login() = ben;
		Login().*member = ann.*member;
		EXPECT_EQ(AskTime(), "403");
	}
	game.Restart();
	// The loop has left a mixture in Login(). Putting Ben's back unchanged after the restart also
	// shows that tokens outlast it.
	Login() = ben;
	Later(23 * 3600);
	EXPECT_EQ(AskTime(), "10000");
	// 23 hours and one more make a full day. The request that succeeded an hour ago has not
	// prolonged the token.
	Later(3600);
	EXPECT_EQ(AskTime(), "403");
}

TEST_F(TheService, TheLoginDataIsWholeAndADeletedAccountBeginsAnew) {
	Online::Do("login isAuth true");
	Json data = Online::LogIn(game);
	for (const char *member : {"userID", "diamonds", "needReport", "lastLoginTime", "openID", "reportType",
	                           "todayOnlineTime", "age", "realName", "email", "uname", "funcs_json"})
		EXPECT_TRUE(data.Has(member)) << member;
	EXPECT_TRUE(data["isAuth"].Bool());
	// The value set by the command above holds for one login only. The default of true makes the
	// check fail if the member is missing.
	EXPECT_FALSE(Online::LogIn(game)["isAuth"].Bool(true));
	Json areas = Online::Await(ServicesDataMethod::GetAreaInfo).value()["data"];
	// Area 0 has the player, and -1 stands for an area where the account has none yet.
	EXPECT_EQ(areas["allAreaInfo"].Write(), R"({"0":{"userID":1000001},"1":{"userID":-1}})");
	EXPECT_EQ(areas["recent"], 0);

	EXPECT_EQ(Run([](Callback done) {
		          return Client::AuthUser("Ann", "110101201003031234", Login().openID, Login().access_token, done);
	          })["age"],
	          15);
	Online::Await([](Callback done) { Client::preUnregister(done); });
	EXPECT_TRUE(Online::Await([](Callback done) { Client::GetUnregisterInfo(done); })->Has("unregisterInfo"));
	// The rounds come 0, 23 and 25 hours after the announcement. Unregister deletes nothing in the
	// first two, as the next login still finds 1000001. Even in the third the player is there
	// until Unregister is called once more. The login in each round is needed because a token
	// lasts only a day.
	for (int hours : {0, 23, 2}) {
		Later(hours * 3600);
		data = Online::LogIn(game);
		EXPECT_EQ(data["userID"].Int(), 1000001);
		Online::Await([](Callback done) { Client::Unregister(done); });
	}
	EXPECT_NE(CodeOf(*Online::Await([](Callback done) { Client::cancelPreUnregister(done); })), "10000")
	    << "it is too late";
	data = Online::LogIn(game);
	// The same identity now gets the next number and an empty balance, nothing of the 100 diamonds
	// it had.
	EXPECT_EQ(data["userID"].Int(), 1000002);
	EXPECT_EQ(data["diamonds"], 0);
}

TEST_F(TheService, CountsDaysWeeksAndMonthsAsTheGameDoes) {
	// Days change at 16:00 UTC, which is midnight at UTC+8. Day 20089 is 1 January 2025, counted
	// from 1 January 1970 as 0. Months count from January 1970 as 1, so December 2024 is 54 * 12 +
	// 12 = 660. Weeks begin on Monday: 5 January 2025 is a Sunday and still in 2871, the next day
	// opens 2872.
	const struct {
		DateTime utc;
		int day, week, month;
	} cases[] = {
	    {{2024, 12, 31, 15, 59, 59}, 20088, 2871, 660},
	    {{2024, 12, 31, 16}, 20089, 2871, 661},
	    {{2025, 1, 5, 15, 59, 59}, 20093, 2871, 661},
	    {{2025, 1, 5, 16}, 20094, 2872, 661},
	};
	for (auto &[utc, day, week, month] : cases) {
		// The game's clock takes milliseconds and the service's date takes seconds. Both are set
		// to the same moment, because a difference between the two counts would show up as a day's
		// offer or a week's list changing too early or too late.
		TimeSystem::Me().SetServerTime(double(utc.Seconds()) * 1000);
		EXPECT_EQ(
		    std::tuple(TimeFormat::GetNowDay(), TimeFormat::GetNowTimeStampWeeks(), TimeFormat::GetNowTimeStampMonth()),
		    std::tuple(day, week, month));
		Service::SetDate(double(utc.Seconds()));
		Service::Change([&](Service::State &state) {
			EXPECT_EQ(std::tuple(state.Today(), state.Week(), state.Month()), std::tuple(day, week, month));
		});
	}
}

TEST_F(TheService, ASpendIsChargedOnceAlsoAfterARestart) {
	// All five spends have the same token. The first 30 leaves 70, and its repetition is answered
	// as a success without charging. 31 differs in the amount, so it is a spend of its own and
	// leaves 39. A negative amount and one above the balance are refused.
	for (auto [num, left] : {std::pair{30, 70}, {30, 70}, {31, 39}, {-5, 39}, {40, 39}}) {
		Json answer =
		    Run([&](Callback done) { return Client::consumeGoods(RequstToken(1234567), "diamonds", num, "x", done); });
		EXPECT_EQ(CodeOf(answer) == "10000", num == 30 || num == 31);
		// The restart comes before the next repetition, so the receipt must be read from the
		// database and not from memory.
		game.Restart();
		EXPECT_EQ(Online::LogIn(game)["diamonds"], left);
	}
	// After two days the same token and amount count as a new spend: 39 - 30 = 9. The login has to
	// be renewed first, as the old one has expired.
	Later(48 * 3600);
	Online::LogIn(game);
	Run([](Callback done) { return Client::consumeGoods(RequstToken(1234567), "diamonds", 30, "x", done); });
	EXPECT_EQ(Online::Diamonds(), 9) << "another one, which has drawn the same token by chance";
}

/// Each from a connection of its own. The other player happens to have the same token.
TEST_F(TheService, TheSameRequestManyTimesAtOnceCountsOnceForEachPlayer) {
	const RequstToken token(1234567);
	LoginCallBack ann = Login();
	Online::LogIn(game, 100, "ben");
	std::vector<std::string> bodies;
	// The list holds copies of both logins, so assigning to Login() in the loop does not change
	// what is still to come. Each body takes its identity from Login() as it is built, and Ben is
	// logged in at the end.
	for (const LoginCallBack &player : {ann, Login()}) {
		Login() = player;
		bodies.push_back(Requests::consumeGoods.Body({"diamonds", 30, "x"}, &token).value());
	}
	std::vector<Job<HttpReply>> replies;
	// All 20 requests are started before the first is waited for, so repetitions can overlap at
	// the service.
	for (int i = 0; i < 10; i++)
		for (const std::string &body : bodies)
			replies.push_back(Http::Post(Client::GetGameHttpUrl() + Requests::consumeGoods.path, body));
	for (const Job<HttpReply> &reply : replies) {
		reply.Wait();
		// A repetition gets the same success as the request that was charged, whichever of them
		// came first.
		EXPECT_EQ(CodeOf(Json::Parse(reply.Result().body).value_or(Json())), "10000");
	}
	EXPECT_EQ(Online::Diamonds(), 70);
	// Ben cancels, and gets back his 30. Ann's spend has the same token but stays, so receipts
	// belong to a player and a token together.
	Online::Await([&](Callback done) { Client::cancelUnsettled(Json::Array().Add(token.Token()), done); });
	EXPECT_EQ(Online::Diamonds(), 100);
	EXPECT_EQ(Online::LogIn(game)["diamonds"], 70);
}

TEST_F(TheService, ACancelledRequestTakesNothingBackThatCameYearsAgoWithItsToken) {
	// Cancelling changes the balance for good, so the results below build on each other.
	auto balanceWithout = [](const char *token) {
		Online::Await([&](Callback done) { Client::cancelUnsettled(Json::Array().Add(token), done); });
		return Online::Diamonds();
	};
	// The bookings are written directly because their dates lie far in the past. They bring the
	// balance to 100 + 60 + 60 - 50 = 170.
	Service::Change([](Service::State &state) {
		int64_t user = Service::Players::Last(state);
		for (auto [token, days, amount] : {std::tuple("1000001", 800, 60), {"1000002", 30, 60}, {"1000003", 200, -50}})
			state.store.Run("INSERT INTO bookings VALUES (?, 200, ?, ?, 'bought', ?)",
			                {user, state.Now() - days * Service::Day, amount, token});
	});
	EXPECT_EQ(Online::Diamonds(), 170);
	// 800 days is too old to belong to a request that is cancelled now, so the booking stays. The
	// one from 30 days ago is undone, 170 - 60 = 110, and so is the spend from 200 days ago, 110 +
	// 50 = 160.
	EXPECT_EQ(balanceWithout("1000001"), 170);
	EXPECT_EQ(balanceWithout("1000002"), 110);
	EXPECT_EQ(balanceWithout("1000003"), 160) << "he was away for long after a payment that brought nothing";
}

TEST_F(TheService, AFullDiskRefusesWhatItCannotKeep) {
	auto fill = [](const char *most) { Service::Change([=](Service::State &state) { state.store.Script(most); }); };
	// The long reason makes every booking take up room, so that the database reaches its limit
	// after few payments. Each number gives a token of its own, otherwise the payments would count
	// as repetitions.
	auto pay = [](int token) {
		std::string reason(250, 'x');
		return CodeOf(Run([&](Callback done) {
			return Client::consumeGoods(RequstToken(1000000 + token), "diamonds", 1, reason, done);
		}));
	};
	// SQLite does not lower the limit below the present size, so 1 means that the file cannot grow
	// any more. Payments still succeed while there is room on the existing pages.
	fill("PRAGMA max_page_count = 1"); // as many as there are
	int paid = 0;
	while (paid < 90 && pay(paid) == "10000") paid++;
	// The limit of 90 lies below the 100 diamonds he has, so the refusal cannot come from an empty
	// balance.
	EXPECT_LT(paid, 90);
	EXPECT_EQ(pay(paid), "500");
	// The refused payment, tried twice by now, must not have taken anything.
	EXPECT_EQ(Online::Diamonds(), 100 - paid);
	fill("PRAGMA max_page_count = 100000");
	// With room again the same token goes through, as the refusals have left no receipt behind.
	// The second time is a repetition, so only one more diamond is gone, also after the restart.
	for (int i = 0; i < 2; i++) EXPECT_EQ(pay(paid), "10000");
	game.Restart();
	EXPECT_EQ(Online::LogIn(game)["diamonds"], 100 - paid - 1);
}

TEST_F(TheService, WhoCameOnAWrongDateMissesNothingOnTheRightOne) {
	constexpr double Year = 365 * 86400.0;
	Online::Do("offers on");
	Later(Year);
	Online::LogIn(game, 0, "ben");
	Later(-Year);
	// The login of a year ahead must not remain as the last one, or it would lie in the future.
	// The member is in milliseconds, the clock in seconds.
	EXPECT_LE(Online::LogIn(game, 0, "ben")["lastLoginTime"].Int64(), int64_t(Clock::Date() * 1000));
	// One day later the daily recommendation has to come. If the wrong date were kept, this day
	// would seem to be over already.
	Later(86400);
	EXPECT_TRUE(Online::LogIn(game, 0, "ben").Has("loginRecommend"));
}

TEST_F(TheService, AnOrderIsCreditedOnceAndConfirmedOften) {
	const std::string Pocketful = "Keldmoor_6_1_Game", Card = "Keldmoor_3_1300_Game";
	auto order = [](const std::string &product) {
		return Online::Await([&](Callback done) { Client::wxPay(product, "", done); })
		    .value()["body"]["out_trade_no"]
		    .AsText();
	};
	auto pay = [](const std::string &id) {
		Service::Change([&](Service::State &state) { EXPECT_TRUE(Service::Orders::MarkPaid(state, id)); });
	};
	// An order is made only for a name that matches a product exactly. A wrong number, a leading
	// zero, an unknown price and an empty name all leave the order number empty.
	for (const char *odd : {"Keldmoor_6_999_Game", "Keldmoor_06_1_Game", "Keldmoor_17_1_Game", ""})
		EXPECT_EQ(order(odd), "") << odd;

	std::string id = order(Pocketful), card = order(Card);
	// An order that is not paid yet has an answer of its own and brings nothing.
	EXPECT_EQ(CodeOf(Query(Pocketful, id)), "10807");
	EXPECT_EQ(Online::Diamonds(), 100);
	pay(id);
	// The payment itself credits the diamonds, before the game asks about the order: 100 and at
	// least 60 more.
	int credited = Online::Diamonds();
	EXPECT_GE(credited, 160);
	// Payments may be announced more than once. The second time is accepted as well, but the
	// balance must stay as it is, which is checked after the restart and the queries.
	pay(id);
	game.Restart();
	EXPECT_EQ(Online::LogIn(game)["funcs_json"].Write(), "{}");
	// The game may repeat its query until it has the answer, so a credited order is confirmed each
	// time. Asking with another product is refused although the order exists.
	for (int i = 0; i < 2; i++) EXPECT_EQ(CodeOf(Query(Pocketful, id)), "10000");
	EXPECT_NE(CodeOf(Query(Card, id)), "10000");
	EXPECT_EQ(Online::Diamonds(), credited);
	EXPECT_EQ(Online::Await([](Callback done) { Client::getMonRecharge(done); }).value()["money"], 600);

	pay(card);
	// Only the card is listed at login. The pocketful, paid earlier, does not appear there.
	EXPECT_EQ(Online::LogIn(game)["funcs_json"].Write(), R"({"Keldmoor_3_1300_Game":1})");
	Online::LogIn(game, 0, "ben");
	// Ben knows the order's number, but it is another player's.
	EXPECT_NE(CodeOf(Query(Pocketful, id)), "10000");
}

/// Each had its receipts in a table of its feature.
TEST_F(TheService, WhatAnEarlierVersionHasGivenCanBeTakenBack) {
	// Each case writes a receipt in the old form together with what it gave, and states what a
	// query finds once its token is cancelled. The cases share one database and run in order:
	// "gift" creates the table that the next three write to, and "fight" updates the row that
	// "island" inserts.
	const struct {
		const char *token, *before, *after;
		// Several queries pack two figures into one. For "chest", 5 wheel tokens less the 2
		// received leave 3, and the free chest is available again: 3 * 10 + 0 = 30. For "news",
		// the three entries are due again with times of 7 and 5: 3 * 10 + 12 = 42. Receipts named
		// 'older' are not cancelled, so for "rank" period 2901 with level 4 stays: 29010 + 4 =
		// 29014.
		int expected;
	} cases[] = {
	    {"gift",
	     R"(CREATE TABLE receipts (user INTEGER NOT NULL, what TEXT NOT NULL, token TEXT NOT NULL, PRIMARY KEY (user, what));
	        INSERT INTO receipts VALUES (1000001, 'festival gift 709131', 'gift');
	        INSERT INTO festival_gifts VALUES (1000001, 709131, 20000))",
	     "SELECT count(*) FROM festival_gifts", 0},
	    {"code",
	     R"(INSERT INTO receipts VALUES (1000001, 'code SUMMER', 'code');
	        INSERT INTO used_codes SELECT account, 'SUMMER' FROM players WHERE id = 1000001)",
	     "SELECT count(*) FROM used_codes", 0},
	    {"try",
	     R"(INSERT INTO receipts VALUES (1000001, 'try 102', 'try');
	        INSERT INTO tries VALUES (1000001, 102, {0}, 3, 1))",
	     "SELECT left * 10 + bought FROM tries WHERE list = 102", 30}, // that of the arena's fight comes back, too
	    {"card",
	     R"(INSERT INTO receipts VALUES (1000001, 'month card', 'card');
	        INSERT INTO month_cards (user, gift_day) VALUES (1000001, 20))",
	     "SELECT gift_day FROM month_cards", 19},
	    {"chest",
	     R"(CREATE TABLE store_receipts (
	            user INTEGER NOT NULL, token TEXT NOT NULL, tokens INTEGER NOT NULL, period INTEGER, multiple INTEGER,
	            diamonds INTEGER, PRIMARY KEY (user, token));
	        INSERT INTO store_receipts VALUES (1000001, 'chest', 2, 20000, 3, 50);
	        INSERT INTO wheel_tokens VALUES (1000001, 5); INSERT INTO free_chests VALUES (1000001, 20000))",
	     "SELECT count * 10 + (SELECT count(*) FROM free_chests) FROM wheel_tokens", 30},
	    {"machine",
	     R"(CREATE TABLE museum_receipts (
	            user INTEGER NOT NULL, token TEXT NOT NULL, id INTEGER NOT NULL, lv INTEGER NOT NULL,
	            levels INTEGER NOT NULL, minutes INTEGER NOT NULL, PRIMARY KEY (user, token, id));
	        INSERT INTO museum_receipts VALUES (1000001, 'machine', 1, 2, 1, 0);
	        INSERT INTO museum_machines VALUES (1000001, 1, 2, 1, 0))",
	     "SELECT lv FROM museum_machines", 1},
	    {"raid",
	     R"(CREATE TABLE museum_answers (
	            user INTEGER NOT NULL, token TEXT NOT NULL, answer TEXT NOT NULL, undo TEXT NOT NULL,
	            PRIMARY KEY (user, token));
	        INSERT INTO museum_answers VALUES (1000001, 'raid', '{"code":10000}', '{"output":120}');
	        INSERT INTO museum_sides (user) VALUES (1000001))",
	     "SELECT output FROM museum_sides", 120},
	    {"island",
	     R"(CREATE TABLE island_receipts (
	            user INTEGER NOT NULL, token TEXT NOT NULL, answer TEXT NOT NULL, undo TEXT NOT NULL,
	            PRIMARY KEY (user, token));
	        INSERT INTO island_receipts VALUES (1000001, 'island', '{"code":10000}', '{"sold":2}');
	        INSERT INTO island_players (user, places) VALUES (1000001, 1))",
	     "SELECT places FROM island_players", 0},
	    {"arena",
	     R"(CREATE TABLE arena_results (
	            user INTEGER PRIMARY KEY, token TEXT NOT NULL, opponent INTEGER NOT NULL, period INTEGER NOT NULL,
	            added INTEGER NOT NULL);
	        INSERT INTO arena_results VALUES (1000001, 'arena', 7, 2900, 5);
	        INSERT INTO challenges (user) VALUES (1000001); INSERT INTO match_scores VALUES (102, 2900, 1000001, 8, NULL))",
	     "SELECT opponent * 10 + (SELECT score FROM match_scores WHERE list = 102) FROM challenges", 73},
	    {"boss",
	     R"(CREATE TABLE boss_fights (
	            user INTEGER NOT NULL, token TEXT NOT NULL, period INTEGER NOT NULL, score INTEGER NOT NULL,
	            PRIMARY KEY (user, token));
	        INSERT INTO boss_fights VALUES (1000001, 'boss', 2900, 420);
	        INSERT INTO match_scores VALUES (101, 2900, 1000001, 500, NULL))",
	     "SELECT score FROM match_scores WHERE list = 101", 80},
	    {"reward",
	     R"(CREATE TABLE museum_claims (
	            user INTEGER NOT NULL, id INTEGER NOT NULL, diamonds INTEGER NOT NULL, token TEXT NOT NULL,
	            PRIMARY KEY (user, id));
	        INSERT INTO museum_claims VALUES (1000001, 70, 30, 'reward'), (1000001, 80, 50, ''))",
	     "SELECT sum(id) FROM museum_rewards", 80},
	    {"fight",
	     R"(CREATE TABLE island_fights (
	            user INTEGER PRIMARY KEY, island INTEGER NOT NULL, type INTEGER NOT NULL, token TEXT NOT NULL,
	            monsters TEXT);
	        INSERT INTO island_fights VALUES (1000001, 3, 1, 'fight', NULL);
	        UPDATE island_players SET day = {0}, used = 2)",
	     "SELECT used * 10 + (SELECT count(*) FROM island_battles) FROM island_players", 10},
	    {"news",
	     R"(CREATE TABLE island_news (user INTEGER NOT NULL, kind TEXT NOT NULL, entry TEXT NOT NULL, token TEXT);
	        INSERT INTO island_news VALUES (1000001, 'income', '{"date":2,"occupyTime":7}', NULL),
	            (1000001, 'income', '{"date":1,"occupyTime":5}', 'news'), (1000001, 'record', '{"date":1}', 'news'))",
	     "SELECT 10 * count(*) + sum(entry ->> 'occupyTime') FROM island_dues", 42},
	    {"letter",
	     R"(CREATE TABLE mail (
	            id INTEGER PRIMARY KEY, user INTEGER NOT NULL, date INTEGER NOT NULL, text TEXT NOT NULL,
	            items TEXT NOT NULL, receipt TEXT);
	        INSERT INTO mail VALUES (501, 1000001, 7, '', '[]', 'letter'), (502, 1000001, 7, '', '[]', 'older'))",
	     "SELECT sum(id) FROM letters WHERE id > 500 AND NOT received AND date > 7", 501},
	    {"wheel",
	     R"(CREATE TABLE wheel_rewards (
	            user INTEGER NOT NULL, stage INTEGER NOT NULL, week INTEGER NOT NULL, token TEXT NOT NULL,
	            PRIMARY KEY (user, stage, week));
	        INSERT INTO wheel_rewards VALUES (1000001, 101, 2900, 'wheel'), (1000001, 102, 2900, 'older'))",
	     "SELECT sum(stage) FROM paid_stages", 102},
	    {"scores",
	     R"(CREATE TABLE reported_scores (
	            user INTEGER NOT NULL, token TEXT NOT NULL, list INTEGER NOT NULL, period INTEGER NOT NULL,
	            score INTEGER NOT NULL, PRIMARY KEY (user, token, list, period));
	        INSERT INTO reported_scores VALUES (1000001, 'scores', 202, 2900, 4), (1000001, 'scores', 202, 2901, 5);
	        INSERT INTO match_scores VALUES (202, 2900, 1000001, 14, NULL), (202, 2901, 1000001, 25, NULL))",
	     "SELECT sum(score) FROM match_scores WHERE list = 202", 30},
	    {"rank",
	     R"(CREATE TABLE paid_levels (
	            list INTEGER NOT NULL, period INTEGER NOT NULL, user INTEGER NOT NULL, level INTEGER NOT NULL,
	            PRIMARY KEY (list, period, user));
	        INSERT INTO paid_levels VALUES (201, 2900, 1000001, 5), (201, 2901, 1000001, 4), (201, 2902, 1000001, 3);
	        INSERT INTO match_scores VALUES (201, 2900, 1000001, 5, 'rank'), (201, 2901, 1000001, 5, 'older'),
	            (201, 2902, 1000001, 5, NULL))",
	     "SELECT sum(period * 10 + level) FROM paid_matches", 29014},
	};
	Service::Change([&](Service::State &state) {
		// The earlier version had no such table. Without it the next start finds a database of the
		// old form and has to convert it.
		state.store.Script("DROP TABLE answered");
		for (auto &c : cases) {
			std::string script = c.before;
			// Rows that count only on the current day need its number, which is known only at run
			// time. Only the first {0} is replaced, so a script can have no more than one.
			if (size_t day = script.find("{0}"); day != script.npos) script.replace(day, 3, AsText(state.Today()));
			state.store.Script(script.c_str());
		}
	});
	// The first start converts the old tables. The second must find nothing left to convert and
	// must not change the result.
	for (int start = 0; start < 2; start++) {
		game.Restart();
		Online::LogIn(game);
	}
	Json tokens = Json::Array();
	for (auto &c : cases) tokens.Add(c.token);
	// All tokens go in one request, as the game does after several unsettled ones. The answer has
	// to name as many as were sent, or the game could not strike them off.
	Json answer = Online::Await([&](Callback done) { Client::cancelUnsettled(tokens, done); }).value();
	EXPECT_EQ(answer["tokens"].Size(), tokens.Size());
	Service::Change([&](Service::State &state) {
		for (auto &c : cases) EXPECT_EQ(state.store.Value(c.after), c.expected) << c.token;
		// Cancelled receipts are used up. Those of 'older' were not asked for and may remain.
		EXPECT_EQ(state.store.Value("SELECT count(*) FROM answered WHERE token != 'older'"), 0);
		// The old tables have to be gone after the conversion, otherwise a later start could read
		// their receipts again. The pattern covers the four whose names end in "receipts", the
		// list names the rest.
		EXPECT_EQ(state.store.Value(
		              "SELECT count(*) FROM sqlite_master WHERE type = 'table' AND (name LIKE '%receipts' "
		              "OR name IN ('museum_answers', 'arena_results', 'boss_fights', 'museum_claims', "
		              "'island_fights', 'island_news', 'mail', 'wheel_rewards', 'reported_scores', 'paid_levels'))"),
		          0);
	});
}

TEST_F(TheService, TheGuardsOfAnEarlierVersionAreAsStrongAsEver) {
	Service::Change([](Service::State &state) {
		// One proper line-up, one text that is not JSON and one object without a strength. The
		// last two must neither stop the start nor count for more than 0.
		state.store.Script(R"(
			CREATE TABLE museum_defences (user INTEGER PRIMARY KEY, line_ups TEXT NOT NULL);
			INSERT INTO museum_defences VALUES (1000001, '{"totalCombat":2760,"battleFormation":{}}'), (1000002, 'odd'),
				(1000003, '{}'))");
	});
	for (int start = 0; start < 2; start++) {
		game.Restart();
		Online::LogIn(game);
	}
	Service::Change([](Service::State &state) {
		for (auto [user, strength] : {std::pair(1000001, 2760), {1000002, 0}, {1000003, 0}})
			EXPECT_EQ(Service::Museums::StrengthOf(state, user), strength);
		EXPECT_TRUE(Service::Museums::DefenceOf(state, 1000001).IsObject());
	});
}

TEST_F(TheService, AnExhibitThatNeverCameBackIsNotPaidForOnceMore) {
	Service::Change([](Service::State &state) {
		int64_t owner = Service::Players::Last(state), now = state.Now();
		// The thief has to be someone whose museum the player can really meet, so it is taken from
		// the service's own list.
		int64_t thief = Service::Museums::Others(state, owner).front();
		// The columns are owner, exhibit, thief, place, start, minutes and paid. This loan began
		// an hour ago, runs for 600 minutes and has been paid for already.
		state.store.Run("INSERT INTO museum_loans VALUES (?, '1_710210', ?, 1, ?, 600, ?)",
		                {owner, thief, now - Service::Hour, now});
		Json report = Json().Set("token", "7").Set("intrusionUserID", thief).Set("stealID", "1_710210");
		// The owner reports a won fight for his exhibit. The call is made by hand and given to the
		// route directly, without a connection or a login.
		Service::Call call{state, {}, report.Set("isRecapture", true).Set("fightStar", 9), 0, owner};
		// Looks for the route by its path. Should none match, nothing is checked inside the loop,
		// but the payment would still be there and the next check would fail.
		for (const Service::Feature *feature : Service::Feature::All())
			for (const Service::Route &route : feature->routes)
				if (route.path == Requests::ReportMuseumStealResult.path) EXPECT_EQ(route.answer(call)["code"], 10000);
		EXPECT_TRUE(state.store.Value("SELECT paid FROM museum_loans").IsNull());
		Json answer;
		// Undoing the return puts the loan back with the time of its payment. If that came back as
		// null, the loan would look unpaid and bring its income a second time.
		Service::Receipts::Undo(call, "7", answer);
		EXPECT_EQ(state.store.Value("SELECT paid FROM museum_loans"), now);
	});
}

/// A game that was killed takes its loan back, or its return, at its next login. That may be long after.
TEST_F(TheService, WhoBorrowedAnExhibitMeanwhileKeepsIt) {
	Service::Change([](Service::State &state) {
		int64_t user = Service::Players::Last(state), now = state.Now();
		auto others = Service::Museums::Others(state, user);
		// Two receipts of the player: one for having borrowed from the first of the others, one
		// for having taken his own exhibit back from him. Undoing the former would end a loan,
		// undoing the latter would restore one.
		Json lent = Json::Object().Set("owner", others[0]).Set("exhibit", "1_710210");
		Json loan = Json(lent).Set("owner", user).Set("thief", others[0]).Set("place", 1).Set("start", now);
		loan.Set("minutes", 600).Set("paid", now);
		for (auto &[owner, done] : {std::pair(others[0], Json::Object().Set("lent", lent)),
		                            std::pair(user, Json::Object().Set("loan", loan))}) {
			// In the meantime the exhibit has gone to a third museum. This loan has the same owner
			// and exhibit as the receipt but another thief.
			state.store.Run("INSERT INTO museum_loans VALUES (?, '1_710210', ?, 1, ?, 600, ?)",
			                {owner, others[1], now, now});
			Service::Call call{state, {}, Json().Set("token", "8"), 0, user};
			// The receipt is stored without carrying out the request, so only the undoing is
			// tested. The same token can serve both rounds because they keep and undo it in turn.
			Service::Receipts::Keep(call, Service::Museums::OfRaid, {}, done);
			Json answer;
			Service::Receipts::Undo(call, "8", answer);
			EXPECT_EQ(state.store.Value("SELECT thief FROM museum_loans WHERE owner = ?", {owner}), others[1]);
		}
	});
}

TEST_F(TheService, AnyMemberCanComeEnciphered) {
	const Json object = Json::Object().Set("island", 7);
	// The two requests encipher their object under different member names. Deciphering has to work
	// by the name it is given, and a name that is not in the body gives null.
	for (auto [row, member] :
	     {std::pair{&Requests::ReportMuseumData, "museumData2"}, {&Requests::OccupyIslandResult, "data2"}}) {
		Json body = Json::Parse(row->Body({object}).value()).value();
		Service::Change([&](Service::State &state) {
			EXPECT_EQ((Service::Call{state, body}.Deciphered(member)), object);
			EXPECT_TRUE((Service::Call{state, body}.Deciphered("none").IsNull()));
		});
	}
}

TEST_F(TheService, NoiseDoesItNoHarm) {
	std::vector<std::string_view> paths{"/match/getMuseumInfo", "/none"};
	// Requests to delete the account are left out, with a capital or a small first letter. They
	// would be sent with a valid login, and the last check needs the account to be there still.
	for (const Service::Feature *feature : Service::Feature::All())
		for (const Service::Route &route : feature->routes)
			if (route.path.find("nregister") == route.path.npos) paths.push_back(route.path);
	// One value for each kind of JSON that a route may not expect, with numbers at the edge of
	// what fits and a text that would do damage if it were pasted into a statement.
	const Json Odd[] = {nullptr,       -1, 1e300, int64_t(INT64_MIN), "'; DROP TABLE ledger; --", Json::Array().Add(1),
	                    Json::Object()};
	for (std::string_view path : paths)
		for (const Json &odd : Odd) {
			Json body = Json::Object();
			for (const char *member :
			     {"type", "score", "num", "token", "areaID", "mailID", "id", "record", "productID", "transactionID",
			      "scoreList", "matchList", "matchType", "matchID", "tokens", "newNickName", "bindingMsg", "idNo"})
				body.Set(member, odd);
			// The odd members are also enciphered with the service's own keys, so they get past
			// the deciphering and reach the code behind it. For null, the data is noise that
			// cannot be deciphered properly.
			Service::Change(
			    [&](Service::State &state) { body.Set("data", odd.IsNull() ? Noise() : state.keys.Encipher(body)); });
			// The identity is set last and is valid. Without it every request would end at the
			// login check and the routes would see none of the odd values.
			body.Set("userID", Login().userID).Set("openId", Login().openID).Set("access_token", Login().access_token);
			Job<HttpReply> reply =
			    Http::Post(Client::GetGameHttpUrl() + std::string(path), odd.IsObject() ? Noise() : body.Write());
			reply.Wait();
			Json answer = Json::Parse(reply.Result().body).value_or(Json());
			// Any refusal will do as long as it has a code. 500 would mean that the service failed
			// while handling the request. Only the path without a route has to give 404.
			EXPECT_TRUE(path == "/none" ? reply.Result().status == 404 : answer.Has("code") && answer["code"] != 500)
			    << path << " " << odd.Write();
		}

	sockaddr_in gate{AF_INET, htons(uint16_t(ToInt(BuildSettings::Get("GatePort")))), {htonl(INADDR_LOOPBACK)}};
	for (int i = 0; i < 100; i++) {
		std::string bytes = Noise();
		// Every other message gets five bytes in front: a length in four bytes, highest first, and
		// a 3 which that length includes. Ten bytes of noise thus get 11. One byte is enough for
		// the length, as the noise is short.
		if (i % 2) bytes = std::string{0, 0, 0, char(bytes.size() + 1), 3} + bytes;
		int connection = socket(AF_INET, SOCK_STREAM, 0);
		ASSERT_EQ(connect(connection, reinterpret_cast<sockaddr *>(&gate), sizeof gate), 0);
		// Without this flag, sending on a connection that the other side has closed would raise
		// SIGPIPE and end the test program.
		send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
		close(connection);
	}
	// A client that has connected but not logged in. The time that passes next lets the connection
	// come about before the first request.
	SocketClient stranger;
	stranger.Connect("127.0.0.1", ntohs(gate.sin_port), [] {});
	game.Pass(0.1);
	for (const char *route : {"connector.entryHandler.entry", "connector.entryHandler.reenter",
	                          "connector.roleHandler.createPlayer", "match.matchHandler.allRequest"})
		for (const Json &odd : Odd) {
			// The user's number is a real one, but the token is odd or the data is no proper
			// message. Knowing a number must not be enough on any of these routes.
			Json body = Json::Object().Set(odd.IsText() ? "__data__" : "token", odd).Set("userID", Login().userID);
			Json answer = Online::Await([&](Callback done) { stranger.Request(route, body, done); }).value();
			EXPECT_EQ(CodeOf(Wrapping::Unwrap(answer).value()), "403") << route;
		}
	// The service still answers after all this, and the player has kept his account.
	EXPECT_EQ(Online::LogIn(game)["userID"].Int(), 1000001);
}

TEST(TheServiceStarting, WithoutAPlaceForItsDataThereIsNoNetworkAndWithAnotherServiceItStaysOff) {
	Game game;
	Files::MakeFolder(game.data / "service");
	// A folder lies where the database file should be, so the file cannot be opened. The service
	// must then stay off, and the network must seem unreachable instead of half working.
	Files::MakeFolder(game.data / "service/service.db");
	game.GoOnline();
	EXPECT_FALSE(Service::IsRunning() || Network::Reachable());

	Files::Remove(game.data / "service");
	// With the first obstacle removed, the address of another service is the only reason left for
	// staying off.
	BuildSettings::Set("GameServiceAddress", "http://127.0.0.1:1");
	game.GoOnline();
	EXPECT_FALSE(Service::IsRunning());
	// The address was set for this run only. The restart brings the service back, so neither of
	// the two starts before has left anything behind that hinders it.
	game.Restart();
	EXPECT_TRUE(Service::IsRunning() && Network::Reachable());
}

} // namespace
