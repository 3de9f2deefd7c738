// Diamonds that the service takes or gives while the answer is lost, or the game is killed before it has saved.

#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBox.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/save/SlotSave.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/mall/DailyDiamonds.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "service/payments/Ledger.h"
#include "tests/game/shop/mall/Shopping.h"

using namespace MailSystem;

namespace {

constexpr ItemKind Draught{1, 10081}, Timber{1, 10002};
constexpr int DraughtGoods = 400, DraughtPrice = 20;

// What the game believes to be in the bank; the service keeps its own number, and some tests make
// the two differ.
int Banked() { return System().SaveDiamondNum; }

class Unsettleds : public Shopping {
protected:
	// Starts one request and gives its answer time to arrive. It takes a plain function pointer,
	// so a lambda passed here must not capture anything.
	void Step(void (*action)(std::function<void()>)) {
		action([] {});
		Do("wait 0.1");
	}
	/// The service carries it out, and the connection breaks.
	void Lose(const char *path, void (*action)(std::function<void()>)) {
		// The fault has to be set before the request is sent. Then the clock jumps by more than a
		// minute twice, with frames after each jump, so that the game's timers can run in between.
		Online::Lose(path);
		Step(action);
		for (int i = 0; i < 2; i++) Do("later 61s"), Do("wait 0.1");
	}
};

TEST_F(Unsettleds, ASpendBuysItsGoodsOrCostsNothingWhereverTheKillComes) {
	int draughts = Has(Draught);
	// The kill comes before a frame has passed, after one, after two and after half a second. In
	// the third round the answer is held back, so that kill surely meets an open request.
	for (int frames : {0, 1, 2, 30}) {
		SCOPED_TRACE(frames);
		if (frames == 2) Online::Do("spoil /pay/consumeGoods late 5");
		Purchase::Of(ShopType::Diamond, DraughtGoods)->Pay();
		Game::Pass(frames / 60.0);
		Return();
		// The rule for every round: each draught that is there has cost 20 and nothing else has
		// been taken. With two draughts, for example, 960 diamonds are left.
		ExpectDiamonds(1000 - DraughtPrice * (Has(Draught) - draughts));
		EXPECT_THAT(System().UnsettledRequests, testing::IsEmpty());
	}
	// At least one purchase must have gone through and at least one must have been taken back, or
	// the loop would have tried one of the two outcomes alone.
	EXPECT_GT(Has(Draught), draughts);
	EXPECT_LT(Has(Draught), draughts + 4);
}

TEST_F(Unsettleds, TheSameWhereverItsSavingIsCutShort) {
	int draughts = Has(Draught), changes = 0;
	// Each round lets the disk take one more change before it fails, so the saving is cut at every
	// step in turn, until it gets through whole.
	for (bool isCutShort = true; isCutShort; changes++) {
		SCOPED_TRACE(changes);
		Purchase::Of(ShopType::Diamond, DraughtGoods)->Pay();
		{
			// The disk works again at the end of this block, before the game is started anew and
			// has to read and save.
			DyingDisk disk(changes);
			Do("wait 0.1");
			isCutShort = disk.HasDied();
		}
		Return();
		ExpectDiamonds(1000 - DraughtPrice * (Has(Draught) - draughts));
		if (Has(Draught) > draughts + 2) break; // all later changes belong to further saves
	}
	// Guards the test itself: with fewer changes, hardly any step would have been cut short.
	EXPECT_GT(changes, 5);
}

/// The game could not be saved with what it had bought. Then settings are changed, and it is killed.
TEST_F(Unsettleds, ADeviceFileThatIsSavedByItselfForgetsNone) {
	int draughts = Has(Draught);
	Purchase::Of(ShopType::Diamond, DraughtGoods)->Pay();
	{
		DyingDisk disk(0);
		Do("wait 0.1");
		ASSERT_EQ(Has(Draught), draughts + 1);
		// Belongs inside the block, so that the pending save of the slot still meets the failing
		// disk.
		SlotSave::End();
	}
	// The device file is now written while the slot on the disk lacks the draught. The list in
	// memory is empty, yet the file must still name the request, as the restart needs it to give
	// the 20 diamonds back.
	EXPECT_TRUE(FileSaveData::SaveFile());
	EXPECT_THAT(System().UnsettledRequests, testing::IsEmpty());
	Return();
	EXPECT_EQ(Has(Draught), draughts);
	ExpectDiamonds(1000);
}

TEST_F(Unsettleds, NothingIsPaidThatTheDiskCannotNote) {
	int draughts = Has(Draught);
	{
		// The request has to be noted before it is sent. If that fails, nothing goes to the
		// service, and the loading panel must not stay open.
		DyingDisk disk(0);
		Purchase::Of(ShopType::Diamond, DraughtGoods)->Pay();
		Do("wait 0.2");
		EXPECT_FALSE(device.IsOpen("LoadingPanel"));
		ExpectDiamonds(1000);
	}
	Return();
	ExpectDiamonds(1000);
	EXPECT_EQ(Has(Draught), draughts);
}

/// Whose coins have been spent, waits; the others don't.
TEST_F(Unsettleds, EachRequestIsTakenBackByItselfAndForItsOwnPlayer) {
	constexpr int Coin = 16002, List = 101;
	Online::Do("spoil /match/reportScore2 late 5");
	LoadPanel::AddPanel("LoadingPanel");
	ServicesDataMethod::reportScore(List, 420);
	Do("wait 0.1");
	Return();
	EXPECT_THAT(System().UnsettledRequests, testing::IsEmpty());

	Online::Do("spoil /match/reportScore2 late 5");
	LoadPanel::AddPanel("LoadingPanel");
	ServicesDataMethod::reportScore(List, 420);
	Online::Do("spoil /pay/consumeGoods late 5");
	Purchase::Of(ShopType::Diamond, DraughtGoods)->Pay();
	Do("wait 0.1");
	// Spends, at the service, the coin that the score had brought. The score can't be taken back
	// now, whereas the purchase can, so the diamonds return to 1000 and one request of his own
	// stays.
	Service::Change([](Service::State &state) {
		Service::Ledger::Spend(state, ToInt(FileSaveData::UserID()), Coin, 1, "the fog crystal");
	});
	System().UnsettledRequests.push_back({"somebody else", "1234567"});
	FileSaveData::SaveFile();
	Return();
	ExpectDiamonds(1000);
	// His score and the entry of the other player. Once a coin is credited below, his own can be
	// settled, and the other still stays for its owner.
	EXPECT_EQ(System().UnsettledRequests.size(), 2u);
	Service::Change([](Service::State &state) {
		Service::Ledger::Credit(state, ToInt(FileSaveData::UserID()), Coin, 1, "another fight");
	});
	Return();
	ASSERT_EQ(System().UnsettledRequests.size(), 1u);
	EXPECT_EQ(System().UnsettledRequests[0].Player, "somebody else");
}

/// What lies in it is the service's to say, whatever an older save knows.
TEST_F(Unsettleds, ABackupLeavesTheBankAsItIs) {
	for (int i = 0; i < 3; i++) Step(PiggyBank::Deposit);
	Return();
	EXPECT_EQ(Banked(), 300);
	// Saves a wrong number on purpose; after the restart the service's 300 must replace it.
	System().SaveDiamondNum = 0;
	FileSaveData::SaveFile();
	Return();
	EXPECT_EQ(Banked(), 300);
	ExpectDiamonds(700);
	for (int i = 0; i < 3; i++) Step(PiggyBank::TakeOut);
	// The game is made to believe in 300 diamonds that the bank no longer holds. Taking them out
	// must bring nothing, or he would end with more than 1000.
	System().SaveDiamondNum = 300;
	Step(PiggyBank::TakeOut);
	ExpectDiamonds(1000);
	Return();
	EXPECT_EQ(Banked(), 0);
}

TEST_F(Unsettleds, ALetterThatWasNotSavedComesAgain) {
	auto receive = [](MailBox &box) {
		ASSERT_EQ(box.mailList.size(), 1u);
		MailBoxSystem::ReceiveMail(box.mailList[0], [&box](auto granted) { box.RemoveMail(granted); });
	};
	Online::Do("mail 200:200:10,200:200:10,1:10002:3 parcel");
	Return();
	int timber = Has(Timber);
	Online::Do("spoil /mail/receiveMail late 5");
	// The first round is killed before the late answer, so the letter's 20 diamonds are taken back
	// and it lies in the box again. The second round keeps them. The service shows 1020 in both
	// before the kill.
	for (int diamonds : {1000, 1020}) {
		MailBoxSystem::GetAllMail(receive);
		Do("wait 0.2");
		EXPECT_EQ(Online::Diamonds(), 1020);
		Return();
		ExpectDiamonds(diamonds);
	}
	// Three and not six: the timber of the first round was never saved.
	EXPECT_EQ(Has(Timber), timber + 3);
}

TEST_F(Unsettleds, TheBankNeitherLosesNorDoublesADiamond) {
	for (int i = 0; i < 3; i++) Step(PiggyBank::Deposit);
	Lose("/pay/withdraw", PiggyBank::TakeOut);
	// Repeats the request whose answer was lost. The two together may move 100 diamonds once, from
	// 300 to 200 in the bank.
	Step(PiggyBank::TakeOut);
	EXPECT_EQ(Banked(), 200);
	ExpectDiamonds(800);

	Lose("/pay/withdraw", PiggyBank::TakeOut);
	Lose("/pay/withdraw", PiggyBank::ClaimInterest);
	Lose("/pay/consumeGoods", PiggyBank::Deposit);
	// The first restart loses the answer to the taking back as well, so the second has to ask
	// again, and doing it twice must change nothing.
	Online::Do("spoil /pay/cancelUnsettled lost");
	Return();
	Return();
	EXPECT_EQ(Banked(), 200);
	ExpectDiamonds(800);

	Lose("/pay/withdraw", PiggyBank::ClaimInterest);
	// Interest that was granted without an answer is taken back, so the balance is as before and
	// the next claim pays it.
	EXPECT_EQ(Online::Diamonds(), 800);
	Step(PiggyBank::ClaimInterest);
	int withInterest = Online::Diamonds();
	EXPECT_GT(withInterest, 800);
	Return();
	EXPECT_FALSE(PiggyBank::IsInterestDue());
	ExpectDiamonds(withInterest);
}

TEST_F(Unsettleds, TheCardsGiftComesWholeAndOnce) {
	Buy(ShopType::VIP, VIPGift::Card);
	Lose("/pay/vipDiamonds", VIPGift::Claim);
	Return();
	// The card itself brought 50 diamonds. The lost gift of 10 isn't among them and is still due.
	ExpectDiamonds(1050);
	Online::Do("spoil /pay/cancelUnsettled code 500"); // so the service still has it when he asks again
	Lose("/pay/vipDiamonds", VIPGift::Claim);
	EXPECT_TRUE(VIPGift::IsDue());
	Step(VIPGift::Claim);
	Return();
	EXPECT_FALSE(VIPGift::IsDue());
	ExpectDiamonds(1060);
}

TEST_F(Unsettleds, WhatIsTakenBackLateHidesNoDiamondsThatCameSince) {
	Buy(ShopType::VIP, VIPGift::Card);
	// Delays the answer to the taking back, so that it arrives after the gift has been claimed
	// anew. The balance it carries is older and must not replace the 1060.
	Online::Do("spoil /pay/cancelUnsettled late 5");
	Lose("/pay/vipDiamonds", VIPGift::Claim);
	Step(VIPGift::Claim);
	ExpectDiamonds(1060);
	Do("wait 8");
	ExpectDiamonds(1060);
}

TEST_F(Unsettleds, TheFreeChestAndItsDrawAreNotLost) {
	auto take = [](std::function<void()> answered) { NewLimitStoreData::BuyFreeRandomMultipleGiftPack(1, answered); };
	auto draw = [](std::function<void()>) {
		// A draw needs the three slots filled, and the choice is made anew each time because a
		// restart may come in between. The callback isn't used; Step waits by time.
		for (int slot : {0, 2, 5}) NewLimitStoreData::OfGame().SetChooseIndex(slot, 0);
		NewLimitStoreData::Draw([](int) {});
	};
	// The store's state isn't there right after a start. Both requests have to be answered before
	// orders and diamonds can be compared.
	auto comeBackToTheStore = [this] {
		Return();
		NewLimitStoreData::UpdateRequest();
		NewLimitStoreData::QueryTokens([] {});
		Do("wait 0.1");
	};
	Lose("/pay/buyFreeRandomMultipleGiftPack", take);
	comeBackToTheStore();
	ExpectDiamonds(1000);
	Lose("/pay/buyFreeRandomMultipleGiftPack", take);
	Step(take);
	EXPECT_GT(Has({1, 20001}), 0);
	ExpectDiamonds(Online::Diamonds());

	Lose("/pay/consumeNavigationLing", draw);
	comeBackToTheStore();
	// The order spent on the lost draw is back after the restart.
	EXPECT_EQ(NewLimitStoreData::OfGame().NavigationOrder, 1);
	Lose("/pay/consumeNavigationLing", draw);
	Step(draw);
	// Of the lost draw and its repetition one counts, and the single order is used up.
	EXPECT_EQ(NewLimitStoreData::OfGame().GetDrawTimes(), 1);
	EXPECT_EQ(NewLimitStoreData::OfGame().NavigationOrder, 0);
}

} // namespace
