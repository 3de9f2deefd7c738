/*
 * Tests that what a player pays for reaches his game exactly once, whatever happens to the
 * program, the store's host or the online service in between. A Buyer enters a prepared game, asks
 * for a product and confirms it in the practice payment panel; then the test kills the game,
 * spoils an answer or lets time pass. The order is remembered in User() until it is delivered, so
 * that entering the game, asking again or FindOrder can pick it up. ExpectSettled then compares
 * the game's counts with the service's. Payments runs for each listed store, Payment for
 * particular cases.
 */
#include "game/login/payment/Payment.h"

#include "game/app/Words.h"
#include "game/host/DeskHost.h"
#include "game/login/channels/AndroidLoginState.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/SlotSave.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/OrderRecords.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/units/hero/RoleChange.h"
#include "game/world/entry/PurchaseDelivery.h"
#include "service/payments/Orders.h"
#include "tests/game/login/Logins.h"

namespace {

// The one product whose purchases ExpectSettled counts; a test that buys another has to check it
// by itself.
constexpr ProductID Handful{ShopType::Recharge, 1};

// What differs between stores: the channel to start with, the host's method that takes the
// payment, and the service's path that confirms it. The last two are where tests put their faults.
struct Store {
	const char *channel, *method, *path;
};

/// A player in his game, who tops up.
class Buyer : public Device {
public:
	// Prepare ends with a kill, so Enter is needed before anything can be bought.
	explicit Buyer(const std::string &channel) : Device(channel) {
		Prepare();
		Enter();
	}
	// Also the second half of each kill: an order left open is looked for on the way back into the
	// game.
	void Enter() {
		LogIn();
		Continue();
	}
	// When the panel shows, the order has been made and stands in User().OrderString, but nothing
	// is paid yet.
	void Ask() {
		AndroidLoginState::IsCanBuyShop(Handful.type, Handful.id);
		Do("until PracticePaymentPanel 1");
	}
	/// No frame passes.
	static void Press(const char *button) { Canvas::Node()->At("PracticePaymentPanel")->Find<Button>(button)->click(); }
	// Returns in the very frame of the click, so the caller decides how far the payment gets
	// before a kill.
	void Pay() {
		Ask();
		Press("True");
	}
	static int Delivered() { return PurchaseDropModule::GetBuyNum(Handful.type, Handful.id); }
	// Takes the total since the game was prepared, not the latest purchase alone. After two
	// purchases the count is 2 and InvestMoney twice the price; a double delivery fails here as a
	// lost one does.
	static void ExpectSettled(int paid) {
		EXPECT_EQ(Delivered(), paid);
		EXPECT_EQ(FileSaveData::Me->GProperty.InvestMoney, paid * Handful.Price());
		EXPECT_EQ(FileSaveData::Me->GProperty.Diamond, Online::Diamonds());
		for (const char *panel : {"LoadingPanel", "PayStateHintPanel"}) EXPECT_FALSE(IsOpen(panel)) << panel;
	}
};

class Payments : public testing::TestWithParam<Store> {
protected:
	Buyer buyer{GetParam().channel};
};

TEST_P(Payments, APaidOrderArrivesOnceWhereverTheKillComes) {
	int paid = 0;
	// From a kill in the frame of the click up to one half a second later. Every round adds one
	// purchase to the same game, so the last expects six.
	for (int frames : {0, 1, 2, 3, 5, 30}) {
		SCOPED_TRACE(frames);
		buyer.Pay();
		Game::Pass(frames / 60.0);
		buyer.Kill();
		buyer.Enter();
		buyer.ExpectSettled(++paid);
		Game::Pass(0.1); // a busy machine has only now written the save, after which the order is forgotten
		EXPECT_EQ(User().OrderString, "");
	}
	// Without this, ExpectSettled would also hold if both sides had no diamonds at all.
	EXPECT_GT(Online::Diamonds(), 0);
}

// Three ways not to pay: the player declines, the host refuses, and the game is killed with the
// panel still open.
TEST_P(Payments, AnUnpaidOneNeverArrives) {
	buyer.Ask();
	buyer.Do("tap PracticePaymentPanel/False");
	buyer.ExpectSettled(0);
	DeskHost::Spoil(GetParam().method, DeskHost::Quirk::Refuse);
	AndroidLoginState::IsCanBuyShop(Handful.type, Handful.id);
	buyer.Settle();
	buyer.Do("see PayStateHintPanel/Text 付款失败");
	buyer.Do("tap PayStateHintPanel");
	buyer.Ask();
	buyer.Kill();
	buyer.Enter();
	buyer.ExpectSettled(0);
}

TEST_P(Payments, ASpoiltAnswerEndsThePaymentAndKeepsTheOrder) {
	int paid = 0;
	for (const char *how : {"code 500", "garbage", "empty", "signature"}) {
		SCOPED_TRACE(how);
		// A spoil is used up by one answer. The payment meets the bad one, and the question asked
		// on the next entry gets a good one.
		Online::Do(Format("spoil {0} {1}", GetParam().path, how));
		buyer.Pay();
		buyer.Settle();
		EXPECT_EQ(buyer.Delivered(), paid);
		buyer.Do("tap PayStateHintPanel");
		EXPECT_FALSE(Payment::UnderWay());
		buyer.Kill();
		buyer.Enter();
		buyer.ExpectSettled(++paid);
	}

	// A fifth purchase with an expired login and a host that reports it twice; it must still count
	// once.
	Online::Do("expire");
	DeskHost::Spoil(GetParam().method, DeskHost::Quirk::Twice);
	buyer.Pay();
	buyer.Settle();
	buyer.ExpectSettled(++paid);
}

TEST_P(Payments, ALateOrLostAnswerCostsNothing) {
	auto payWith = [&](const char *how) {
		Online::Do(Format("spoil {0} {1}", GetParam().path, how));
		buyer.Pay();
		// Long enough for the question to be sent, so that the fault hits an answer already
		// awaited.
		Game::Pass(0.1);
		EXPECT_TRUE(Payment::UnderWay());
	};
	payWith("late 20");
	buyer.Do("later 21s");
	buyer.ExpectSettled(1);

	payWith("lost");
	// A lost answer never comes, so the wait has to end by itself within 61 seconds, with the
	// order kept for the next entry.
	buyer.Do("later 61s");
	buyer.Do("is PayStateHintPanel/Text " + Word(5040)); // and not that it has failed
	buyer.Do("tap PayStateHintPanel");
	EXPECT_EQ(buyer.Delivered(), 1);
	buyer.Kill();
	buyer.Enter();
	buyer.ExpectSettled(2);

	payWith("late 20");
	buyer.Kill();
	// The first late answer belongs to the killed run. The one asked for on entry is delayed too,
	// and must arrive while he is already playing.
	Online::Do(Format("spoil {0} late 20", GetParam().path));
	buyer.Enter();
	buyer.Do("later 21s");
	buyer.ExpectSettled(3);
}

TEST_P(Payments, WhoBuysAgainWhatNobodyConfirmedPaysOnce) {
	auto spoil = [&] { Online::Do(Format("spoil {0} code 500", GetParam().path)); };
	// Asking for the same product again must ask about the open order instead of showing the
	// payment panel.
	auto buyAgain = [&] {
		AndroidLoginState::IsCanBuyShop(Handful.type, Handful.id);
		buyer.Settle();
		EXPECT_FALSE(buyer.IsOpen("PracticePaymentPanel")) << "he has paid";
	};
	// Set before each question, as each takes one: the payment and the first repeat both fail, the
	// second repeat is answered.
	spoil();
	buyer.Pay();
	buyer.Settle();
	buyer.Do("tap PayStateHintPanel");
	spoil();
	buyAgain();
	buyer.Do("tap PayStateHintPanel");
	EXPECT_EQ(buyer.Delivered(), 0);
	// Another product can be asked for meanwhile, and declining it must not drop the order that is
	// still open.
	AndroidLoginState::IsCanBuyShop(ShopType::Recharge, 2); // which he gives up
	buyer.DoAll({"until PracticePaymentPanel 1", "tap PracticePaymentPanel/False", "wait 1"});
	buyAgain();
	buyer.ExpectSettled(1);
	// Once delivered, the old order no longer stands in the way, and the same product is paid for
	// anew.
	buyer.Pay();
	buyer.Settle();
	buyer.ExpectSettled(2);
}

// The channel becomes the test's name, so it must be unique and made of letters and digits only.
INSTANTIATE_TEST_SUITE_P(EveryStore, Payments,
                         testing::Values(Store{"110", "Pay", "/pay/wxPayQuery"},
                                         Store{"TARVIK", "Pay", "/pay/wxPayQuery"},
                                         Store{"TAPTAP", "Pay", "/pay/wxPayQuery"},
                                         Store{"3839", "Pay", "/pay/wxPayQuery"}, Store{"VIVO", "Pay", "/pay/vivoPay"},
                                         Store{"OPPO", "doPay", "/pay/oppoPay"}, Store{"MI", "MiPay", "/pay/xmPay"},
                                         Store{"HUAWEI", "Pay", "/pay/huaweiPay"},
                                         Store{"HONOR", "Pay", "/pay/honorPay"}),
                         [](const auto &info) { return std::string(info.param.channel); });

TEST(Payment, ArrivesOnceWhereverItsSavingIsCutShort) {
	Buyer buyer("110");
	int paid = 0;
	// Each round allows the disk one change more than the last, from 0 upwards, until a purchase
	// gets through without running out. Thus the end falls on every step of the writing once.
	for (bool isCutShort = true; isCutShort;) {
		SCOPED_TRACE(paid);
		buyer.Ask();
		std::string order = User().OrderString;
		{
			// The disk gets the old value, while paid already counts this purchase. The block ends
			// before the kill, so the next start writes to a working disk again.
			DyingDisk disk(paid++);
			buyer.Press("True");
			buyer.Do("wait 0.1");
			buyer.Do("wait 0.1");
			isCutShort = disk.HasDied();
			// At each point of the cut the order must be noted in the one place or the other; if
			// it were in neither, the purchase would be lost.
			EXPECT_TRUE(User().OrderString == order || OrderRecords::IsInAnySave(order))
			    << "forgotten before it was saved";
		}
		buyer.Kill();
		buyer.Enter();
		buyer.ExpectSettled(paid);
		// Ends the test if the disk runs out in every round, which would otherwise go on forever.
		ASSERT_LT(paid, 100);
	}
	// Shows that the cuts hit real work: leaving the loop at 11 means a budget of 9 changes still
	// ran out and one of 10 sufficed.
	EXPECT_GT(paid, 10);
}

TEST(Payment, ThatTheHostNeverReportedIsNotAskedForTwice) {
	Buyer buyer("110");
	// The player pays but the game hears nothing. After 31 seconds it gives up waiting, and the
	// next request finds the paid order rather than opening a second payment.
	DeskHost::Spoil("Pay", DeskHost::Quirk::Silent);
	buyer.Pay();
	buyer.DoAll({"wait 31", "see PayStateHintPanel/Text 会补发", "tap PayStateHintPanel"});
	AndroidLoginState::IsCanBuyShop(Handful.type, Handful.id);
	buyer.Settle();
	EXPECT_FALSE(buyer.IsOpen("PracticePaymentPanel"));
	buyer.ExpectSettled(1);
}

/// On the other island he has another bag, which no screen shows.
TEST(Payment, WaitsUntilThePlayerIsHome) {
	using RemakeMap::MapManager, RemakeMap::MapType;
	Buyer buyer("110");
	// The delay puts the answer into the time when he is already on the other map.
	Online::Do("spoil /pay/wxPayQuery late 1");
	buyer.Pay();
	MapManager::SwichMapType(MapType::主线重做, 1);
	Game::Pass(2);
	EXPECT_EQ(buyer.Delivered(), 0);
	// Coming back is enough; nobody has to ask for the order again.
	MapManager::SwichMapType(MapType::主线地图, 1000);
	Game::Pass(1);
	buyer.ExpectSettled(1);
}

/// Also when the store tells of it only after another game has been entered.
TEST_P(Payments, WaitsForItsOwnGameAsLongAsThereIsOne) {
	constexpr int Other = 3;
	FileSaveData &device = *FileSaveData::Me;
	// Text in the list makes slot 3 count as used. The order is made while it is the current slot
	// and paid after slot 0 is current again.
	device.FileList[Other] = "the game in which he pays";
	device.ReadSaveID = Other;
	buyer.Ask();
	device.ReadSaveID = 0;
	buyer.Press("True");
	buyer.Settle();
	EXPECT_EQ(buyer.Delivered(), 0);
	PurchaseDelivery::FindOrder();
	EXPECT_EQ(User().FindOrderTimes, 5) << "no try is used up meanwhile";
	// With its own game gone, the order goes to the one being played, without another call of
	// FindOrder.
	device.FileList[Other] = "0"; // he has given it up
	buyer.Settle();
	buyer.ExpectSettled(1);
}

TEST(Payment, OfWhatWasGivenUpBeforeBeginsWhileHeWaitsForIt) {
	Buyer buyer("110");
	buyer.Ask();
	buyer.Do("tap PracticePaymentPanel/False");
	// The order given up before is asked about first, and its answer takes 40 seconds. The tap at
	// 20 must not close the waiting panel, and the 21 seconds after it reach just past the answer.
	Online::Do("spoil /pay/wxPayQuery late 40");
	AndroidLoginState::IsCanBuyShop(Handful.type, Handful.id);
	buyer.DoAll({"wait 20", "tap LoadingPanel", "see LoadingPanel", "until PracticePaymentPanel 21",
	             "gone LoadingPanel", "tap PracticePaymentPanel/True", "wait 1"});
	buyer.ExpectSettled(1);
}

TEST(Payment, UsesUpNoTryOffline) {
	// Nobody is logged in here, so the order is put in by hand and its number of tries must stay
	// at 5.
	Device device;
	User().OrderString = "7";
	User().FindOrderTimes = 5;
	PurchaseDelivery::FindOrder();
	EXPECT_EQ(User().FindOrderTimes, 5);
}

TEST(Payment, WhoseOrderIsNotMadeEndsWithoutOne) {
	Buyer buyer("110");
	for (const char *how : {"code 500", "garbage", "empty", "lost"}) {
		SCOPED_TRACE(how);
		// Spoils the making of the order, not the question about it, so there is nothing to pay or
		// to deliver later.
		Online::Do(Format("spoil /pay/wxPay {0}", how));
		AndroidLoginState::IsCanBuyShop(Handful.type, Handful.id);
		// The 61 seconds also cover the lost answer, which only a time limit ends.
		buyer.DoAll(
		    {"later 61s", "gone PracticePaymentPanel", "see PayStateHintPanel/Text 付款失败", "tap PayStateHintPanel"});
		buyer.ExpectSettled(0);
	}
	Online::Do("expire");
	buyer.Pay();
	buyer.Settle();
	buyer.ExpectSettled(1);
}

TEST(Payment, GoesOnWhenWeChatHasRenewedItsToken) {
	Buyer buyer("TARVIK");
	auto payWithout = [&](int renewals) {
		buyer.Ask();
		// Comes after the order is made, so that it is the question about the payment that meets
		// the expired login. Each spoil then refuses one renewal.
		Online::Do("expire");
		for (; renewals > 0; renewals--) Online::Do("spoil /account/vbLogin/Login code 40014");
		buyer.Press("True");
		buyer.Settle();
	};
	payWithout(1);
	buyer.ExpectSettled(1);
	// One refusal is got over within the payment, two end it; the order stays and FindOrder
	// delivers it.
	payWithout(2);
	buyer.Do("tap PayStateHintPanel");
	EXPECT_EQ(buyer.Delivered(), 1);
	PurchaseDelivery::FindOrder();
	buyer.Settle();
	buyer.ExpectSettled(2);
}

TEST(Payment, ForARoleIsNotTakenBackByAGameOfTheSameRun) {
	constexpr int Role = 3, ItsGoods = 1100;
	Device device;
	device.Prepare();
	device.LogIn();
	// Bought before a game is loaded. The save entered afterwards is older than the purchase and
	// knows nothing of it, yet both the role and its count must be there.
	LoadPanel::AddPanel("SelectPeoplePanel");
	AndroidLoginState::IsCanBuyShop(ShopType::Function, ItsGoods);
	device.DoAll({"until PracticePaymentPanel 1", "tap PracticePaymentPanel/True", "tap SelectPeoplePanel/Ret"});
	device.Continue();
	EXPECT_TRUE(RoleChange::IsOwned(Role));
	EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Function, ItsGoods), 1);
}

TEST(Payment, ThatAStoreReportsLateTimesOutAndArrives) {
	Buyer buyer("VIVO");
	DeskHost::Spoil("Pay", DeskHost::Quirk::Late);
	buyer.Pay();
	// After 15 seconds the waiting panel can be tapped away, although the host's report is still
	// to come. A new request in between must not open a second payment.
	buyer.DoAll({"wait 15.1", "tap LoadingPanel", "gone LoadingPanel"});
	AndroidLoginState::IsCanBuyShop(Handful.type, Handful.id);
	buyer.DoAll({"wait 0.5", "gone PracticePaymentPanel", "wait 5"});
	buyer.ExpectSettled(1);
}

TEST(Payment, IsAskedForSixteenTimesAndThenLeftToTheNextEntry) {
	Buyer buyer("110");
	// With 15 pending answers the sixteenth question succeeds and delivers. With 16 none is left,
	// so the total stays at 1 in both rounds.
	for (int pending : {15, 16}) {
		for (int i = 0; i < pending; i++) Online::Do("spoil /pay/wxPayQuery code 10807");
		buyer.Pay();
		buyer.Do("wait 28");
		// At 28 seconds it is still asking, so the tap must leave the panel open.
		buyer.Do("tap PayStateHintPanel");
		buyer.Do("see PayStateHintPanel/Text 正在确认付款");
		buyer.Do("wait 4");
		EXPECT_EQ(buyer.Delivered(), 1);
	}
	buyer.Do("tap PayStateHintPanel");
	// The questions within the payment do not count against the tries of FindOrder.
	EXPECT_EQ(User().FindOrderTimes, 5);
	PurchaseDelivery::FindOrder();
	buyer.Settle();
	buyer.ExpectSettled(2);
}

TEST(Payment, OutlastsASilentHostAndASlowPlayer) {
	Buyer buyer("110");
	DeskHost::Spoil("Pay", DeskHost::Quirk::Silent);
	buyer.Ask();
	// The time he takes to decide must not count as the host's silence; the limit matters only
	// after the press.
	buyer.Do("wait 32");
	EXPECT_TRUE(Payment::UnderWay());
	buyer.Press("True");
	buyer.Do("wait 31");
	buyer.Do("tap PayStateHintPanel");
	PurchaseDelivery::FindOrder();
	buyer.Settle();
	buyer.ExpectSettled(1);
}

TEST(Payment, OneThatAnotherGameHasReceivedIsOnlyForgotten) {
	Buyer buyer("110");
	buyer.Ask();
	std::string order = User().OrderString;
	// The game has the goods, but the notice that the order is finished fails. Noting the order
	// again by hand then makes it look undelivered.
	DeskHost::Spoil("SendFinshOrder", DeskHost::Quirk::Refuse);
	buyer.Press("True");
	buyer.Settle();
	buyer.Kill();
	buyer.LogIn();
	User().OrderString = order;
	User().FindOrderTimes = 5;
	PurchaseDelivery::FindOrder(); // with no game loaded that knows it
	buyer.Settle();
	// Forgotten although no loaded game could tell, and the count is still 1 after entering.
	EXPECT_EQ(User().OrderString, "");
	buyer.Continue();
	buyer.ExpectSettled(1);
}

TEST(Payment, IsInABackupAtOnceAlsoRightAfterAnother) {
	Buyer buyer("110");
	for (int purchase = 0; purchase < 3; purchase++) {
		std::string before = User().LastRaceTime;
		buyer.Pay();
		// Two seconds in short steps. LastRaceTime must change for each of three purchases, so one
		// backup must not hold up the next.
		for (int step = 0; step < 10; step++) buyer.Do("wait 0.2"); // each waits for a busy machine's disk
		EXPECT_NE(User().LastRaceTime, before) << purchase;
	}
}

TEST(Payment, OfHarmonyIsBegunByItsHost) {
	Device device("Harmony");
	device.Prepare();
	(*Host::Messages)("VerifyAuthorizationCode", "a code");
	device.Settle();
	EXPECT_TRUE(System().LoginID.starts_with("KVRNAccountPrefix_"));
	Online::LogIn(device.game);
	device.Start();
	device.Continue();
	// The order is made and marked as paid directly in the service, as here the purchase reaches
	// the game only through the host's message.
	Service::Change([](Service::State &state) {
		Service::Orders::Make(state, ToInt(FileSaveData::UserID()), Handful.Text(), "7");
		Service::Orders::MarkPaid(state, "7");
	});
	// The message carries order, product and token, parted by bars. The first report fails on its
	// signature, entering again delivers, and the second report must add nothing.
	auto report = [&] {
		(*Host::Messages)("HarmonyBuyCallBack", "7|" + Handful.Text() + "|token");
		device.Settle();
	};
	Online::Do("spoil /pay/payHuaweiHarmony signature");
	report();
	EXPECT_EQ(Buyer::Delivered(), 0);
	device.Kill();
	Online::LogIn(device.game);
	device.Start();
	device.Continue();
	Buyer::ExpectSettled(1);
	report();
	Buyer::ExpectSettled(1);
}

TEST(Payment, IsRefusedWhereNothingWouldBeDelivered) {
	for (const char *channel : {"360", "BAIDU", "UCSA", "YYB", "IOS"}) {
		SCOPED_TRACE(channel);
		Device device(channel);
		// Logged in, so that the refusal comes from the channel and not from a missing login.
		Online::LogIn(device.game);
		AndroidLoginState::IsCanBuyShop(Handful.type, Handful.id);
		device.Settle();
		device.Do("see PayStateHintPanel/Text 无法付款");
		EXPECT_FALSE(device.IsOpen("LoadingPanel"));
	}
}

TEST(Payment, OfMinorsHasLimits) {
	Device device;
	// The price is in yuan and the month's sum in hundredths: at 15, a sum of 15000 passes and
	// 15001 is refused, naming 150. An empty refusal means that the purchase is allowed.
	struct {
		int age, price, money;
		const char *refusal;
	} const cases[] = {{15, 50, 15000, ""},     {15, 50, 15001, "花了150元"}, {8, 51, 0, "要51元"},
	                   {16, 101, 0, "要101元"}, {17, 100, 30000, ""},         {17, 100, 30001, "花了300元"}};
	for (auto [age, price, money, refusal] : cases) {
		std::string said = Payment::RefusalFor(age, price, money);
		EXPECT_TRUE(*refusal ? said.find(refusal) != said.npos : said.empty()) << age << " " << price << " " << said;
	}

	device.LogIn();
	System().LoginCallBack.isNeedAuth = true;
	// At 7 even the smallest case is refused; at 15 it depends on the product.
	for (auto [age, id, panel] :
	     {std::tuple{7, 1, "ShowHintInfoPanel"}, {15, 3, "ShowHintInfoPanel"}, {15, 1, "PracticePaymentPanel"}}) {
		User().age = age;
		Online::Do("expire");
		AndroidLoginState::IsCanBuyShop(ShopType::Recharge, id);
		device.Settle();
		EXPECT_TRUE(device.IsOpen(panel)) << age;
		LoadPanel::ClosePanel(panel);
	}
	// He gives up after 16 seconds. The month's sum arrives at 40, and at 46 no payment may have
	// opened from it.
	Online::Do("spoil /user/getMonRecharge late 40");
	AndroidLoginState::IsCanBuyShop(ShopType::Recharge, 1);
	device.DoAll({"wait 16", "tap LoadingPanel", "wait 30", "gone PracticePaymentPanel"});
}

TEST(HostMessages, ThatAreTooShortChangeNothing) {
	for (const char *channel : {"110", "VIVO", "OPPO", "MI", "HUAWEI", "HONOR", "Harmony"}) {
		Device device(channel);
		// The whole save as text, so that a change to whichever field is noticed.
		std::string before = FileSaveData::Text();
		for (const char *message :
		     {"SetIsLlogin", "LoginCallBack", "ServicesLogin", "ResetWXTokenCallBack", "PayQuery", "VIVOBuyCallBack",
		      "OppoBuyCallBack", "MIBuyCallBack", "HuaweiBuyCallBack", "HarmonyBuyCallBack", "HonorBuyCallBack",
		      "GetShopPrice", "SetIsStartFromGameCenter"})
			for (const char *text : {"", "Keldmoor_6", "[1]"}) (*Host::Messages)(message, text);
		// Gives work put off to a later frame the time to show itself before comparing.
		Game::Pass(0.1);
		EXPECT_EQ(FileSaveData::Text(), before) << channel;
		EXPECT_FALSE(System().IsLogin);
		EXPECT_EQ(System().LoginCallBack.LoginID, "");
	}
}

} // namespace
