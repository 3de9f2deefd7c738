// One request of each form of answer, through client and service, with all that can go wrong.

#include "engine/net/Network.h"
#include "game/net/requests/GameHttpService.h"
#include "game/ui/Screen.h"
#include "tests/game/net/LoggedIn.h"

using namespace NetServices;
using Facade = ServicesDataMethod;

namespace {

// Numbers of texts, which the tests turn into words with Word and compare with the toast.
constexpr int NoNetwork = 498, NotVerified = 3260, NoAnswer = 3277, NotLoggedIn = 4900;

// The six rows of Forms go through the six tests of Answers, which makes 36 runs. What differs
// between the forms is told by the fields here and not by the tests.
struct Form {
	const char *name, *path;
	void (*ask)(Callback);
	// Null where the code is not compared; ExpectGood then only asks for an object.
	const char *code; ///< of the service's answer
	bool isSigned;
	bool counts = false; ///< it has a purpose, and asks again where nothing can be read
};

// Fits a payment, whose callback takes nothing, to the form of the others. The code 10000 is made
// up here and comes only after a success; a failed payment does not call back, and Ask then gives
// null.
void Pay(Callback done) {
	LoadPanel::AddPanel("LoadingPanel");
	Facade::deleteDiamondsBuyGoods(0, 0, 1, "diamonds", 1, "钻石购买", AdvertisementType::无,
	                               [done] { done(Json::Object().Set("code", 10000)); });
}

const Form Forms[] = {
    {"Plain", "/match/museumLike", [](Callback done) { Facade::MuseumLike(7, done); }, "10001", false}, // nobody
    {"Inner", "/pay/consumeGoods", Pay, "10000", true, true},
    {"Whole", "/mail/getAllMail", [](Callback done) { Facade::GetAllMail(done); }, "10000", true},
    {"Packed", "/pay/getLimitShopV3Info",
     [](Callback done) { Facade::GetLimitShopV3Info(Facade::GetDefaultReqData(), done); }, nullptr, true},
    {"Queued", "/user/getAreaInfo", Facade::GetAreaInfo, "10000", true},
    {"Island", "/match/getIslandInfo", [](Callback done) { Facade::GetIslandInfo(1, 0, 0, 0, done, true); }, "10000",
     true},
};

class Answers : public LoggedIn, public testing::WithParamInterface<Form> {
protected:
	void Spoil(const std::string &how) { Online::Do(Format("spoil {0} {1}", GetParam().path, how)); }
	/// Null when it is not called back, or with nothing.
	Json Ask(double seconds = 0.5) { return Online::Await(GetParam().ask, seconds).value_or(Json()); }

	void ExpectGood(const Json &answer) {
		ASSERT_TRUE(answer.IsObject());
		if (GetParam().code) EXPECT_EQ(CodeOf(answer), GetParam().code);
		EXPECT_FALSE(IsOpen("LoadingPanel"));
	}
	// The same request must succeed right after a mishap. That also shows that no spoil is left
	// over, since it would hit this answer.
	void ExpectToGoOn() {
		EXPECT_FALSE(IsOpen("LoadingPanel"));
		if (IsOpen("ShowHintInfoPanel")) Do("tap ShowHintInfoPanel/Button");
		ExpectGood(Ask());
	}
};

TEST_P(Answers, AnExpiredTokenIsRenewedUnnoticed) {
	ExpectGood(Ask());
	std::string before = Login().access_token;
	// 25 hours outlast the token, so the next request meets the expiry and has to fetch another by
	// itself.
	Later(25 * 3600);
	ExpectGood(Ask());
	EXPECT_NE(Login().access_token, before);
	EXPECT_EQ(Toast(), "");
}

// Two expiries in a row are still overcome by a new token, but the third ends the request with a
// toast. In the second half the login itself fails, so there is no token to go on with.
TEST_P(Answers, TheThirdExpiryAndAFailedRenewalEndTheRequest) {
	for (int i = 0; i < 3; i++) Spoil("code 403");
	EXPECT_TRUE(Ask().IsNull());
	EXPECT_EQ(Toast(), Word(NoAnswer));
	ExpectToGoOn();

	Online::Do("expire");
	Online::Do("spoil /account/vbLogin/Login code 215");
	EXPECT_TRUE(Ask().IsNull());
	ExpectToGoOn();
}

TEST_P(Answers, SpoiltOnesAreNoSuccess) {
	for (const char *how : {"code 12345", "garbage", "empty"}) {
		SCOPED_TRACE(how);
		Spoil(how);
		// A request that counts asks again when it cannot read the answer, so its repetition has
		// to be spoilt as well. The code 12345 can be read and needs no second spoil, which would
		// only hit ExpectToGoOn.
		if (GetParam().counts && how != std::string_view("code 12345")) Spoil(how);
		std::string code = CodeOf(Ask());
		EXPECT_TRUE(code != "10000" && code != "20000") << code;
		ExpectToGoOn();
	}
}

TEST_P(Answers, ABadSignatureIsRefused) {
	Spoil("signature");
	// Null for the signed forms alone; an unsigned one is not checked and gets through without a
	// toast.
	EXPECT_EQ(Ask().IsNull(), GetParam().isSigned);
	EXPECT_EQ(Toast(), GetParam().isSigned ? Word(NotVerified) : "");
	ExpectToGoOn();
}

TEST_P(Answers, ALateOneStillCountsAndALostOneEnds) {
	Spoil("late 3");
	double start = Clock::Real();
	ExpectGood(Ask(4));
	EXPECT_NEAR(Clock::Real() - start, 3, 0.2);

	Spoil("lost");
	EXPECT_TRUE(Ask(1).IsNull());
	Later(61);
	ExpectToGoOn();
}

TEST_P(Answers, WithoutANetworkThePlayerIsTold) {
	Network::Pretend(false);
	// Two frames, so the refusal must come at once and not after a wait for an answer.
	EXPECT_TRUE(Ask(2 / 60.0).IsNull());
	EXPECT_EQ(Toast(), Word(NoNetwork));
	Network::Pretend(true);
	ExpectToGoOn();
}

INSTANTIATE_TEST_SUITE_P(Net, Answers, testing::ValuesIn(Forms), [](auto &info) { return info.param.name; });

using NetFacade = LoggedIn;

// The 403 is answered with a new token and a second try, and that one gets the 20000. Only this
// last code may reach the player, in the panel and not as a toast.
TEST_F(NetFacade, ARefusalThatFollowsANewTokenIsShown) {
	for (int code : {403, 20000}) Online::Do(Format("spoil /match/getRewardList code {0}", code));
	Online::Await([](Callback done) { Facade::GetRewardList(Json::Array().Add(1), done); }, 0.2);
	EXPECT_EQ(Read("ShowHintInfoPanel/Desc"), Word(1213) + "20000");
	EXPECT_EQ(Toast(), "");
}

TEST_F(NetFacade, ARefusalCanSettleARequestToo) {
	Request row = Requests::MuseumLike;
	row.counted = "16001 16002";
	// The codes in counted are compared whole: 1600 is the beginning of both and settles nothing,
	// nor does 16003. The purpose stays the same in all rounds, so the 10000 at the end also
	// clears what these two left open.
	for (auto [code, isSettled] : {std::pair{"16002", true}, {"1600", false}, {"16003", false}, {"10000", true}}) {
		Online::Do(Format("spoil {0} code {1}", row.path, code));
		Online::Await([&](Callback done) {
			HttpRequest{.row = row, .arguments = {7}, .callback = done, .purpose = "like 7"}.Start();
		});
		EXPECT_EQ(FileSaveData::Me->GSystem.UnsettledRequests.empty(), isSettled) << code;
	}
}

// The four calls in the middle come from the game itself and must fail in silence. The server's
// time needs no login, while a payment is the player's own wish and gets a toast.
TEST_F(NetFacade, BeforeALoginOnlyWhatThePlayerAskedForTellsHim) {
	game.Restart();
	Facade::GetRankList(102);
	Facade::reportPlayerInfo();
	Facade::reportAllScore();
	Facade::ZipFileToUp();
	game.Pass(0.1);
	EXPECT_EQ(Toast(), "");
	EXPECT_EQ(CodeOf(*Online::Await([](Callback done) { GameHttpService::getServerTime(done); })), "10000");

	Pay(1, [] { ADD_FAILURE() << "paid without a login"; });
	game.Pass(0.1);
	EXPECT_EQ(Toast(), Word(NotLoggedIn));
	EXPECT_FALSE(IsOpen("LoadingPanel"));
}

TEST_F(NetFacade, TheLoadingPanelLetsGoAfterFifteenSeconds) {
	Online::Do("spoil /match/getRecommendMuseumData late 20");
	std::vector<Json> answers;
	Facade::GetRecommendMuseumData([&](const Json &answer) { answers.push_back(answer); });
	// After 13 seconds a tap does nothing yet; 2 more make 15, the text changes and the tap closes
	// the panel. The callback gets its null then, and the answer that comes after 20 seconds must
	// not call it a second time.
	game.Pass(13);
	Do("tap LoadingPanel");
	EXPECT_TRUE(Read("LoadingPanel/Text").starts_with(Word(1294)));
	game.Pass(2);
	EXPECT_EQ(Read("LoadingPanel/Text"), "连接超时");
	Do("tap LoadingPanel");
	EXPECT_FALSE(IsOpen("LoadingPanel"));
	game.Pass(10); // the answer comes
	ASSERT_EQ(answers.size(), 1u);
	EXPECT_TRUE(answers[0].IsNull()) << "he has not waited for it";

	Online::Do("spoil /match/museumLike lost");
	Facade::MuseumLike(7, {});
	game.Pass(16);
	Do("tap LoadingPanel");
	Later(61);
	EXPECT_EQ(Toast(), "") << "he may have done it again since";
}

// A purchase first asks for the time and gives up within 31 seconds. The first answer comes after
// 40, when the repetition has already bought: 31 + 0.5 + 15 make 46.5 seconds, and bought must
// still be 1.
TEST_F(NetFacade, APurchaseThatWaitedTooLongDoesNotFollowItsRepetition) {
	int bought = 0;
	auto buy = [&] { Facade::SpecialRequire([&] { bought++; }); };
	Online::Do("spoil /user/getCurTime late 40");
	buy();
	game.Pass(31);
	EXPECT_FALSE(IsOpen("LoadingPanel_2"));
	EXPECT_EQ(bought, 0);
	buy();
	game.Pass(0.5);
	EXPECT_EQ(bought, 1);
	game.Pass(15);
	EXPECT_EQ(bought, 1);
	Online::Do("spoil /user/getCurTime late 40");
	buy();
	game.Pass(31);
	std::string told = Toast();
	EXPECT_NE(told, "");
	game.Pass(15);
	EXPECT_EQ(bought, 1) << "he has been told that nothing came";
	Online::Do("spoil /user/getCurTime lost");
	buy();
	game.Pass(31);
	EXPECT_EQ(Toast(), told);
	Later(61);
	EXPECT_EQ(Toast(), told) << "by then he may have bought it";
}

TEST_F(NetFacade, WhileSomethingIsPaidTheScreenStaysCovered) {
	int paid = 0;
	// The first answer is given up after about a minute and the repetition takes 20 seconds more.
	// So nothing is paid after five rounds of 13 seconds, which make 65, and the 14 that follow
	// bring the end: one payment, 100 - 10 = 90.
	for (const char *how : {"lost", "late 20"}) Online::Do(Format("spoil /pay/consumeGoods {0}", how));
	Pay(10, [&] { paid++; });
	for (int seconds = 0; seconds < 65; seconds += 13) {
		game.Pass(13);
		Do("tap LoadingPanel");
		LoadPanel::ClosePanel("LoadingPanel");
		ASSERT_TRUE(Read("LoadingPanel/Text").starts_with(Word(seconds ? 11422 : 1294))) << seconds;
		EXPECT_TRUE(Screen::WorldStands()) << "nobody can feed his hero now";
	}
	EXPECT_EQ(paid, 0);
	game.Pass(14);
	EXPECT_FALSE(IsOpen("LoadingPanel"));
	EXPECT_EQ(paid, 1);
	EXPECT_EQ(Diamonds(), 90);
	EXPECT_EQ(Online::Diamonds(), 90);
}

} // namespace
