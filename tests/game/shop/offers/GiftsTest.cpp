/*
 * Runs the screens that hand out gifts (reward tiers, voucher shelves, codes, compensations, the
 * exchange of diamonds) against a service whose answers can be delayed, spoiled or lost. A test
 * opens a panel, taps through it and compares what the player holds with what is expected, often
 * with the balance the service keeps as well. Many tests kill or restart the game in between,
 * because a gift has to outlive the process and still be given once. Some compensation tests also
 * write save files directly, so they depend on memory being cleared before each slot is loaded.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/save/files/GameFilePath.h"
#include "game/shop/offers/gifts/CompensationHintPanel.h"
#include "game/shop/offers/gifts/CurrencyExchangePanel.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangeData.h"
#include "game/shop/offers/recharge/AccumulatedRechargePanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tests/game/login/Logins.h"
#include "tests/game/shop/offers/Customer.h"

namespace {

class Gifts : public Customer {
protected:
	// These are text ids for Word. UsedCode takes the number after WrongCode, 2586, so nothing may
	// be put between the two.
	enum Texts { TryAgain = 2571, WrongCode = 2585, UsedCode };

	/// What the player is told.
	std::string Send(const std::string &code) {
		// Panels left from an earlier try are cleared first, so Send can be repeated within one
		// test.
		LoadPanel::ClearPanel();
		Show("CDKPanel");
		Do("type CDKPanel/Code " + code);
		Tap("CDKPanel/Exchange");
		return Toast();
	}
};

TEST_F(Gifts, TiersAreGivenOnceAndOnlyAsFarAsTheServiceAgrees) {
	PayFor(14, 10);
	// The 68 is only the game's own figure. The taps bring it to 30, so tier 3 is refused, while
	// tier 1 gives its 10 vouchers once and nothing for the second tap.
	FileSaveData::Me->GSystem.accumulatedRecharge = 68;
	Show("AccumulatedRechargePanel");
	for (int tier : {3, 1, 1}) {
		Tap(Format("AccumulatedRechargePanel/Viewport/Content/{0}/Buy", tier));
		LoadPanel::ClosePanel("ShowRewardPanel");
	}
	EXPECT_EQ(FileSaveData::Me->GSystem.accumulatedRecharge, 30);

	PayFor(14, 12), PayFor(14, 10);
	Kill();
	EXPECT_EQ(Count(Voucher), 10);
	Tap("MainPanel/UpLeft/AccumulatedRecharge");
	EXPECT_EQ(Read("AccumulatedRechargePanel/Viewport/Content/1/Buy/Text"), "已领取");
	// The first answer about tier 5 is an error and leaves the count at 10. The second click gets
	// a proper answer and adds 120.
	Online::Do("spoil /pay/accumulateRechargeExtras code 500");
	for (int vouchers : {10, 130}) { // the service is asked twice about this tier
		Canvas::Node()->Find<Button>("AccumulatedRechargePanel/Viewport/Content/5/Buy")->click();
		game.Pass(0.3);
		EXPECT_EQ(Count(Voucher), vouchers);
	}
}

TEST_F(Gifts, AnAnswerForWhichNobodyWaitsAnyMoreGivesNothing) {
	PayFor(14, 10);
	FileSaveData::Me->GSystem.accumulatedRecharge = 30;
	Show("AccumulatedRechargePanel");
	// The answer takes 20 seconds. After 16 the waiting screen is tapped away, and 6 more make 22,
	// so the answer is due before the vouchers are counted.
	Online::Do("spoil /pay/accumulateRecharge late 20");
	Tap("AccumulatedRechargePanel/Viewport/Content/1/Buy");
	game.Pass(16);
	Tap("LoadingPanel");
	game.Pass(6);
	EXPECT_EQ(Count(Voucher), 0);
	// Dropping the late answer must not use the tier up: the next tap still gives the 10 vouchers.
	Tap("AccumulatedRechargePanel/Viewport/Content/1/Buy");
	EXPECT_EQ(Count(Voucher), 10);
}

TEST_F(Gifts, ATierThatTheGameHasGivenCallsNobodyAfterANewLogin) {
	GameSystem &system = FileSaveData::Me->GSystem;
	// No panel is opened here. The red point follows from the saved figures: 6 recharged today
	// makes a tier due, and entering tier 1 in the list of received ones puts the point out.
	system.accumulatedRecharge = 6;
	system.accumulatedRechargeDay = TimeFormat::GetNowDay();
	EXPECT_TRUE(AccumulatedRechargePanel::IsShowRedPoint());
	PlayerData::Me->receivedAccumulatedRechargeList_6 = {1};
	EXPECT_FALSE(AccumulatedRechargePanel::IsShowRedPoint());
}

TEST_F(Gifts, ShelvesHaveTheirStockAndCostMoreToRefill) {
	auto &shelves = AccumulatedRechargeExchangeData::Present();
	Give(Voucher, 200);
	Show("AccumulatedRechargeExchangePanel");
	// Shelf 2 holds three a day, so the fourth tap gives nothing. The three tickets cost 15
	// vouchers together, which the voucher sum further down takes off.
	for (int i = 0; i < 4; i++) Do("tap AccumulatedRechargeExchangePanel/Viewport/Content/2/Buy");
	EXPECT_EQ(Count(Ticket), 3);
	// A separate object, filled by hand, tries the red point without touching the shelves on the
	// screen. Three in stock with none exchanged lights it, and three exchanged puts it out.
	AccumulatedRechargeExchangeData single;
	single.ShopTodayRecord["2"] = 3;
	EXPECT_TRUE(single.IsShowRedPoint());
	single.ExchangeTodayRecord["2"] = 3;
	EXPECT_FALSE(single.IsShowRedPoint()) << "sold out";
	for (int i = 0; i < 5; i++) {
		Do("tap AccumulatedRechargeExchangePanel/Refill");
		if (IsOpen("SmallHintPanel")) Do("tap SmallHintPanel/True"); // a special is there by chance
	}
	// Of the five refills the first is free, three cost 50 each and one costs 100, which leaves
	// 750.
	EXPECT_EQ(Online::Diamonds(), 1000 - 3 * 50 - 100);
	// The refill has renewed the day's three, but not the overall stock: 57 fits 60 less the three
	// exchanged.
	EXPECT_EQ(shelves.ShopTodayInventory(2), 3);
	EXPECT_EQ(shelves.ShopAllInventory(2), 57);

	LoadPanel::ClosePanel("AccumulatedRechargeExchangePanel");
	// Specials are drawn by chance, so the shelves are filled until 15 turns up. The limit of 100
	// ends the loop if it never does, and the checks after it then fail.
	for (int i = 0; i < 100 && !shelves.ShopTodayRecord.Contains("15"); i++) shelves.FillShelves();
	EXPECT_EQ(shelves.ShopTodayRecord.size(), 2 + 6 + 1);
	Show("AccumulatedRechargeExchangePanel");
	Do("tap AccumulatedRechargeExchangePanel/Refill");
	Do("tap SmallHintPanel/False");
	EXPECT_TRUE(shelves.ShopTodayRecord.Contains("15")) << "today's special goes only after a question";
	Do("tap AccumulatedRechargeExchangePanel/Featured/15/Buy");
	// The tickets took 15 and the special 120, so 65 of the 200 vouchers remain.
	EXPECT_EQ(Count(Voucher), 200 - 15 - 120);

	for (int i = 0; i < 100 && !shelves.ShopTodayRecord.Contains("14"); i++) shelves.FillShelves();
	int diamonds = Online::Diamonds();
	// With the stored day set back, the shelves belong to yesterday. The refill that the player
	// has agreed to pay for must then cost nothing.
	shelves.UpdateDay--; // as if midnight passed while he is asked
	Do("tap AccumulatedRechargeExchangePanel/Refill");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(Online::Diamonds(), diamonds) << "a new day fills them for nothing";

	// The payment's answer is held back for 5 seconds and the day changes meanwhile. Passing 6
	// seconds lets it arrive, and the balance must still be what it was.
	Online::Do("spoil /pay/consumeGoods late 5");
	shelves.RefreshShop(nullptr);
	Do("later 1d");
	game.Pass(6);
	EXPECT_EQ(Online::Diamonds(), diamonds) << "also when it begins while he is paying";

	constexpr int LastByChance = 10;
	// This has to be a copy, because the refill changes the record itself.
	Counts before = shelves.ShopTodayRecord;
	shelves.RefreshShop(nullptr);
	game.Pass(0.2);
	int others = 0;
	// Counts the ids up to 10 that were not on the shelves before the refill. Expecting 2 shows
	// that a refill brings in what was left out instead of drawing blindly.
	for (auto &[id, stock] : shelves.ShopTodayRecord) others += ToInt(id) <= LastByChance && !before.Contains(id);
	EXPECT_EQ(others, 2) << "all that had no room";
}

TEST_F(Gifts, ADoubleTapOnTheFreeRefillPaysForNoSecondOne) {
	Show("AccumulatedRechargeExchangePanel");
	auto &shelves = AccumulatedRechargeExchangeData::Present();
	shelves.ShopTodayRecord.Clear(); // no special, about which he would be asked
	// The presses start 0.15 seconds apart, which puts the second tap close behind the first.
	for (int tap = 0; tap < 2; tap++) {
		Input::Press(Canvas::ToScreen(Canvas::Node()->At("AccumulatedRechargeExchangePanel/Refill")->WorldPos()));
		game.Pass(0.05);
		Input::Release();
		game.Pass(0.1);
		// The first refill may itself draw a special, and the question about it would then stop
		// the second tap from reaching the refill.
		for (const char *special : {"14", "15"}) shelves.ShopTodayRecord.Erase(special);
	}
	game.Pass(0.5);
	// One refill counted and all 1000 diamonds left show that the second tap neither filled the
	// shelves nor paid.
	EXPECT_EQ(shelves.RefreshShopTimes, 1);
	EXPECT_EQ(Online::Diamonds(), 1000);
}

TEST_F(Gifts, ACodeCountsOnce) {
	EXPECT_EQ(Send("KELDMOOR"), Word(WrongCode));
	EXPECT_EQ(Send("00000000"), Word(WrongCode));
	Online::Do("expire");       // as after a day in the open game
	// Spaces around the code and small letters are accepted. That it really was the same code
	// shows after the restart, when the form in capitals is reported as used.
	Send(" keldmoorsardines "); // as it comes from a page
	Kill();
	EXPECT_EQ(Send("KELDMOORSARDINES"), Word(UsedCode));
	EXPECT_EQ(Count(Sardines), 3);
	EXPECT_EQ(Count(Items::Diamond), 1030);
}

TEST_F(Gifts, ACodeWhoseAnswerWasLostIsGivenAtTheNextTry) {
	// The answer is lost, so after 122 seconds the player still has nothing. Typing the same code
	// again, in small letters, brings what was missed.
	Online::Lose("/exchange/CDKExchange");
	Send("KELDMOORSARDINES");
	game.Pass(122);
	EXPECT_EQ(Count(Sardines), 0);
	Send("keldmoorsardines");
	// The garbled answers are spent on the first Send, which asks to try again, as the second
	// already hears that the code is used. Neither may add to the 3 sardines and 30 diamonds.
	for (int i = 0; i < 2; i++) Online::Do("spoil /exchange/CDKExchange garbage");
	EXPECT_EQ(Send("KELDMOORSARDINES"), Word(TryAgain));
	EXPECT_EQ(Send("KELDMOORSARDINES"), Word(UsedCode)) << "a lost refusal gives nothing";
	EXPECT_EQ(Count(Sardines), 3);
	EXPECT_EQ(Count(Items::Diamond), 1030);
	// The game's own count and the service's balance are read separately and have to agree.
	EXPECT_EQ(Online::Diamonds(), 1030);
}

TEST_F(Gifts, ACodeWhoseAnswerAKillHasCutOffCanBeUsedAgain) {
	// The answer is still 30 seconds away when the game is killed, so the diamonds after the
	// restart are the 1000 from before. The second try gives everything, and only once.
	Online::Do("spoil /exchange/CDKExchange late 30");
	Send("KELDMOORSARDINES");
	Kill();
	EXPECT_EQ(Count(Items::Diamond), 1000);
	Send("KELDMOORSARDINES");
	EXPECT_EQ(Count(Sardines), 3);
	EXPECT_EQ(Online::Diamonds(), 1030);
}

TEST_F(Gifts, ACompensationComesUntilItIsThereAndIsGivenOnce) {
	// Two lines name the same item, with 2 and 3 pieces. The panel must join them into one entry
	// of 5.
	Online::Do("compensation 100:11:2,100:11:3 Sorry");
	game.Restart();
	Do("until CompensationHintPanel 30");
	Do("see CompensationHintPanel/Viewport/Content/100|11|5");
	Tap("CompensationHintPanel/True");
	// At the start screen the gift goes into the saved games and memory is left empty afterwards.
	// The 5 sardines therefore show only once Kill has brought the game back.
	EXPECT_EQ(Count(Sardines), 0) << "nothing of a game stays behind";
	LoadPanel::ClosePanel("StartUIPanel");
	Show("StartUIPanel");
	EXPECT_FALSE(IsOpen("CompensationHintPanel"));
	Kill();
	EXPECT_EQ(Count(Sardines), 5);
	// The service goes on sending the message after it was given, so the game has to remember by
	// itself that it is done. Fifteen days later it is no longer sent.
	EXPECT_EQ(Online::LogIn(game)["reissue"].Size(), 1u) << "the answer may have been lost";
	Later(15 * 86400);
	EXPECT_EQ(Online::LogIn(game)["reissue"].Size(), 0u);
}

TEST_F(Gifts, NoGameGetsAnythingOfAnotherWithACompensation) {
	Novice(10);
	Later(1);
	FileSaveData &device = *FileSaveData::Me;
	int second = device.FolderOf(1);
	// The running game is saved into a second folder and its list entry is copied, so both slots
	// hold the same game before the second is altered.
	ASSERT_TRUE(PlayerData::Save(second));
	device.FileList[1] = device.FileList[0];
	// The second game is from a time before there were packs for newcomers.
	std::string file = GameFilePath::GetfilePath(Format("{0}/GameFile.txt", second));
	Json older = Json::Object(), whole = PlayerData::ReadData(file);
	// The file is rebuilt without this key, not with an empty value, so that loading meets a save
	// that has never had it.
	for (auto &[key, value] : whole.Members())
		if (key != "noviceBenefit") older.Set(key, value);
	ASSERT_TRUE(PlayerData::WriteData(older, file) && FileSaveData::SaveFile());

	Online::Do("compensation 100:11:2 Sorry");
	game.Restart();
	Do("until CompensationHintPanel 30");
	game.Pass(0.1);
	for (int slot : {0, 1}) {
		// Without this, things left from the slot before could be counted for this one.
		PlayerData::Clear();
		ASSERT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(slot)));
		EXPECT_EQ(Count(Sardines), 2);
		// Slot 0 keeps the pack that Novice(10) added. A pack in slot 1 could only have come over
		// from slot 0 while the gift was being given to both.
		EXPECT_EQ(NovicePacks().NoviceBenefitShops.empty(), slot == 1);
	}
}

TEST_F(Gifts, AnOldGameKeepsGearAndCompanionWhenACompensationComesFirst) {
	constexpr int Companion = 11031;
	constexpr ItemKind Axe{PropType::Equipment, 5011};
	Later(1);
	int folder = FileSaveData::Me->FolderOf(0);
	// Then the hero himself had what he wore, and the companion at his side lived outside the pet house.
	std::string heroes = GameFilePath::GetfilePath(Format("{0}/HeroFile.txt", folder)),
	            modes = GameFilePath::GetfilePath(Format("{0}/GameFile.txt", folder));
	Json heroFile = PlayerData::ReadData(heroes), gameFile = PlayerData::ReadData(modes), hero = heroFile["hero"];
	EquipSet worn;
	worn[4] = {.ID = Axe.id, .Type = Axe.type, .Num = 1, .Durable = 50};
	Json gear = Json::Array();
	// Each piece is turned into its saved text and parsed again, which gives the array the form in
	// which a piece is saved.
	for (const PropInfo &piece : worn) gear.Add(*Json::Parse(SavedText(piece)));
	hero.Set("EquipArray", gear).Set("pet", *Json::Parse(SavedText(*PetData::CreatPet(Companion))));
	heroFile.Set("hero", hero);
	// With EquipManager emptied, the hero's own EquipArray is the only place that still records
	// the axe.
	gameFile.Set("EquipManager", Json::Object());
	ASSERT_TRUE(PlayerData::WriteData(heroFile, heroes) && PlayerData::WriteData(gameFile, modes));

	Online::Do("compensation 100:11:2 Sorry");
	game.Restart();
	Do("until CompensationHintPanel 30");
	Kill();
	EXPECT_EQ(Count(Sardines), 2);
	EXPECT_EQ(HeroInfo::EquipArray()[4].ID, Axe.id);
	// Zero would mean that the companion was lost on the way into the pet house, and two that it
	// was moved in twice.
	EXPECT_EQ(std::ranges::count(PlayerData::GetPetHouse(), Companion, [](auto &pet) { return pet->ID; }), 1);
}

// Lets the disk die at 0, 1, 2 and so on until a round runs through unharmed. Every round has an
// id of its own and repeats the login after a restart, so both slots must then hold 2 sardines
// more than in the round before: at changes = 2 that is 6.
TEST_F(Gifts, EachGameHasACompensationOnceWhereverTheKillComes) {
	Later(1);
	ASSERT_TRUE(PlayerData::Save(FileSaveData::Me->FolderOf(1)));
	FileSaveData::Me->FileList[1] = FileSaveData::Me->FileList[0];
	ASSERT_TRUE(FileSaveData::SaveFile());
	auto login = [](int id) {
		// The repeated login passes over an id that the game has already recorded, so a
		// compensation that was finished is not opened again.
		if (std::ranges::count(FileSaveData::Me->GSystem.receivedCompensations, id)) return;
		auto message = std::make_shared<reissueMsg>(reissueMsg{.id = id});
		message->itemsJson.push_back(std::make_shared<reissueUnitMsg>(
		    reissueUnitMsg{.type = Sardines.type, .id = Sardines.id, .num = 2}));
		Login().reissueList = {message};
		Open<CompensationHintPanel>();
		Game::Pass(0.1);
		LoadPanel::ClosePanel("CompensationHintPanel");
	};
	int changes = 0;
	for (bool isCutShort = true; isCutShort; changes++) {
		SCOPED_TRACE(changes);
		{
			// The disk lives only within this inner block, so the login after the restart can save
			// undisturbed.
			DyingDisk disk(changes);
			login(1000 + changes);
			isCutShort = disk.HasDied();
		}
		game.Restart();
		login(1000 + changes);
		for (int slot : {0, 1}) {
			PlayerData::Clear();
			ASSERT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(slot)));
			ASSERT_EQ(Count(Sardines), 2 * (changes + 1)) << slot;
		}
		PlayerData::Clear();
	}
	// At least 11 rounds must have run. Fewer would mean that the disk hardly ever got in the way
	// of the saving.
	EXPECT_GT(changes, 10);
}

TEST_F(Gifts, TheMostThatCanBeExchangedIsWhatThePlayerCanPay) {
	Do("diamonds 7");
	Open<CurrencyExchangePanel>()->Init(2);
	game.Pass(0.1);
	// One diamond buys 2 pieces, so the most for 7 diamonds is 14 pieces, with none left over.
	Do("tap CurrencyExchangePanel/Count/Max");
	Do("tap CurrencyExchangePanel/True");
	game.Pass(0.5);
	EXPECT_EQ(Count({603, 15502}), 14);
	EXPECT_EQ(Online::Diamonds(), 0);
}

TEST_F(Gifts, AnExchangeIsGivenAfterItsDialogHasGone) {
	Open<CurrencyExchangePanel>()->Init(2);
	game.Pass(0.1);
	Do("see CurrencyExchangePanel/Limit 20");
	// The 30 typed here is above the limit of 20 and is cut down to it: 40 pieces come and 980
	// diamonds remain.
	Do("type CurrencyExchangePanel/Count/Input* 30");
	Online::Do("spoil /pay/consumeGoods late 3");
	Do("tap CurrencyExchangePanel/True");
	// The answer needs 3 seconds and finds the dialog gone, so the delivery must not rely on the
	// panel.
	LoadPanel::ClosePanel("CurrencyExchangePanel");
	game.Pass(4);
	EXPECT_EQ(Count({603, 15502}), 40);
	EXPECT_EQ(Online::Diamonds(), 980);
	Open<CurrencyExchangePanel>()->Init(2);
	EXPECT_EQ(CurrencyExchangePanel::Me->GetMaxNum(), 0);
	Later(7 * Day);
	// The limit, used up before, is whole again after seven days. The panel is opened and set up
	// anew to work it out.
	Open<CurrencyExchangePanel>()->Init(2);
	EXPECT_EQ(CurrencyExchangePanel::Me->GetMaxNum(), 20);
}

} // namespace
