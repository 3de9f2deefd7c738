// Whatever the game comes with opens, can be closed, and can be bought with taps for the price that it shows.

#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/shop/offers/gifts/FeastsGiftPanel.h"
#include "tables/gift_pack.h"
#include "tables/holiday_package_def.h"
#include "tables/novice_benefits_def.h"
#include "tables/sales_package_def.h"
#include "tests/game/shop/offers/Customer.h"

namespace {

// Base for buying through the panels as a player would. ExpectToBuy compares the purchase count
// and the funds before and after the taps, and the starting gold lets packs priced in gold be paid
// for.
class ShippedPacks : public Customer {
protected:
	void SetUp() override {
		Customer::SetUp();
		Give(Items::Gold, 5000);
	}

	static int Owned(int type, int id) {
		// Month cards are counted from two figures added together, since GetBuyNum is not used for
		// them. A purchase must raise the sum by exactly one.
		if (type != ShopType::MonthCard) return PurchaseDropModule::GetBuyNum(type, id);
		return *MonthCardManager::MonthCardBuyTimes + MonthCardManager::AcquisitionCardIsHave();
	}
	/// What a price of that type is taken from.
	static int Funds(int priceType) {
		// Money has no purse to read, so the recharge total is negated: paying 6 on top of 10
		// moves this from -10 to -16, and the check "funds minus price" works as for gold and
		// diamonds.
		if (priceType == PriceType::Money) return -FileSaveData::Me->GSystem.accumulatedRecharge;
		return priceType == PriceType::Gold ? Count(Items::Gold) : Online::Diamonds();
	}
	void ExpectToBuy(int type, int id, const std::vector<std::string> &taps) {
		SCOPED_TRACE(Format("goods {0}:{1}", type, id));
		Goods goods = Goods::Find(type, id).value();
		// Both figures must be read before the first tap, or the purchase would already be in
		// them.
		int owned = Owned(type, id), funds = Funds(goods.priceType);
		for (const std::string &button : taps) Tap(button);
		// Goods for money at price 0 are finished by the taps alone, with no payment to complete.
		if (goods.priceType == PriceType::Money && goods.price > 0) Pay();
		EXPECT_EQ(Owned(type, id), owned + 1);
		EXPECT_EQ(Funds(goods.priceType), funds - goods.price);
		// The diamonds in the backpack and those of the online account must agree after each
		// purchase, whatever it was paid with.
		EXPECT_EQ(Count(Items::Diamond), Online::Diamonds());
		LoadPanel::ClosePanel("PayStateHintPanel");
	}
	void Close(const std::string &panel, const std::string &button) {
		Tap(panel + "/" + button);
		game.Pass(0.2);
		// A failed ASSERT leaves just this method; the calling test goes on.
		ASSERT_FALSE(IsOpen(panel.c_str()));
	}
};

// The service's offers

struct Kind {
	// The name is also the key of the service's "offers" content and decides which list Units
	// reads; the button is a node under MainPanel/UpRight.
	const char *name, *button, *panel;
	int hours; ///< of a turn
};
// googletest finds this overload by argument-dependent lookup and prints the name instead of the
// raw bytes of the parameter.
void PrintTo(const Kind &kind, std::ostream *to) { *to << kind.name; }

class ShippedOffers : public ShippedPacks, public testing::WithParamInterface<Kind> {
protected:
	// Members are initialised in the order of declaration, so panel has to stand before front,
	// which is built from it.
	const std::string name = GetParam().name, panel = GetParam().panel, front = panel + "/Content/Cards/0";

	// Reads the login data at each call, so the list follows the turn after StartAgain. A name
	// other than "fixed" or "timed" gives the login offer.
	Records<recommendUnit> Units() const {
		if (name == "fixed") return Login().fixedRecommend.recommendPack;
		return name == "timed" ? Login().recommend.recommendPack : Login().loginRecommendMsg.recommendPack;
	}
	// Takes the panel as an argument because the one that opens at the start need not be the one
	// under test. On card panels the way out lies on whichever side of the card is shown.
	static std::string CloseButton(const std::string &panel) {
		if (panel == "FixedRecommendPanel") return "Content/Ret";
		bool isCovered = Canvas::Node()->At(panel + "/Content/Cards/0/Cover")->Shown();
		return isCovered ? "Content/Cards/0/Cover/Ret" : "Content/Cards/0/Detail/Ret";
	}
	void CloseOffer(const std::string &which) {
		ReturnTo(which);
		// Time passes before CloseButton looks, as its answer depends on the side of the card
		// shown at that moment.
		game.Pass(0.5);
		Close(which, CloseButton(which));
	}
	/// Turns the cards until a pack is in front, and gives the button that buys it.
	std::string TurnTo(const recommendUnit &unit) {
		std::string title = Purchase::Of(unit.type, unit.id)->name;
		auto isInFront = [&] {
			return Read(front + "/Cover/Title") == title || Read(front + "/Detail/Title") == title;
		};
		// Counting from 1 allows one turn fewer than there are packs: with three packs, two taps
		// bring up each card.
		for (size_t turns = 1; turns < Units().size() && !isInFront(); turns++)
			Tap(panel + "/Content/Cards/Next"), game.Pass(0.6);
		EXPECT_TRUE(name != "login" || Read(front + "/Cover/Title") == title) << "has a cover";
		// Here the cover's button leads to the detail instead of buying. The title is read again
		// afterwards, because the tap can change which side carries it, and that side's button is
		// returned.
		if (Read(front + "/Cover/Into/Text") == Word(6514)) Tap(front + "/Cover/Into");
		return front + (Read(front + "/Cover/Title") == title ? "/Cover/Into" : "/Detail/Buy");
	}
};

TEST_P(ShippedOffers, ComeRoundByTheClock) {
	Online::Do("offers on");
	StartAgain();
	EXPECT_TRUE(Login().loginRecommendMsg.recommendPack.empty()) << "on the account's first day";
	std::set<std::string> seen;
	size_t turns = Service::State::Content("offers")[name].Size();
	for (size_t turn = 0; turn < turns; turn++) {
		// Moves the clock on by one whole turn, for example 8 hours for the timed offer, so each
		// pass of the loop meets the next list.
		StartAgain(GetParam().hours * Hour);
		// An offer opens by itself after the start and has to be closed before the main panel's
		// button is tapped. The login offer takes that place when it has packs.
		CloseOffer(Login().loginRecommendMsg.recommendPack.empty() ? "RecommendPanel" : "LoginRecommendPanel");
		Tap(Format("MainPanel/UpRight/{0}", GetParam().button));
		std::string all;
		for (int index = 0; auto &unit : Units()) {
			ReturnTo(panel);
			std::string row = Format("{0}/Content/Viewport/Content/{1}/Buy", panel, index++);
			// TurnTo runs while the arguments are built, so the card is already in front when
			// ExpectToBuy takes its first readings.
			ExpectToBuy(unit->type, unit->id,
			            {name == "fixed" ? row : TurnTo(*unit), panel + "/Content/ConfirmBuyPanel/True"});
			all += Format("{0}:{1} ", unit->type, unit->id);
		}
		CloseOffer(panel);
		seen.insert(all);
	}
	// Each turn left a text of its packs in the set. Two turns with the same packs in the same
	// order would collapse into one entry and make the set too small.
	EXPECT_EQ(seen.size(), turns);
}
INSTANTIATE_TEST_SUITE_P(Kinds, ShippedOffers,
                         testing::Values(Kind{"timed", "Recommend", "RecommendPanel", 8},
                                         Kind{"fixed", "FixedRecommend", "FixedRecommendPanel", 72},
                                         Kind{"login", "LoginRecommend", "LoginRecommendPanel", 24}));

/// The service knows by the order that a pack was bought, and not where.
TEST_F(ShippedPacks, AreSoldForMoneyInOneOfferAlone) {
	// One entry per seller of a pack, so the count for a pair of type and id is the number of
	// places that sell it.
	std::multimap<std::pair<int, int>, std::string> sellers;
	for (auto &row : CSV::sales_package_def::ms_table)
		for (int i = 0; i < row.mall_type().size(); i++)
			sellers.insert({{row.mall_type()[i], row.mall_id()[i]}, "a sales pack"});
	for (auto &row : CSV::gift_pack::ms_table) sellers.insert({{ShopType::GiftPack, row.id()}, "the Lost Land's shop"});
	std::set<std::pair<int, int>> packs;
	const Json offers = Service::State::Content("offers");
	for (const char *offer : {"timed", "fixed"}) {
		// A set, so that a pack returning in several turns of one offer counts as one seller; the
		// same pack in both offers still counts as two.
		std::set<std::pair<int, int>> own;
		for (const Json &turn : offers[offer].Elements())
			for (const Json &pack : turn.Elements()) own.insert({pack[0].Int(), pack[1].Int()});
		for (auto pack : own) sellers.insert({pack, offer});
		// Has to follow the loop above, because merge moves elements out of own.
		packs.merge(own);
	}
	for (auto [type, id] : packs)
		if (Goods::Find(type, id)->priceType == PriceType::Money)
			EXPECT_EQ(sellers.count({type, id}), 1u) << type << ":" << id;
}

TEST_F(ShippedPacks, OfTheLoginAreOnSaleUntilTheirLimit) {
	// The limit is two purchases: after the first the pack must still be on sale, and after the
	// second the login panel must not open at all.
	constexpr int TwoOfIt = 16;
	Online::Do(Format("offer login 13:{0}", TwoOfIt));
	auto buyAndReturn = [&] {
		ASSERT_TRUE(Purchase::Of(ShopType::Recommended, TwoOfIt)->Pay());
		Pay();
		StartAgain();
	};
	buyAndReturn();
	Tap("LoginRecommendPanel/Content/Cards/0/Cover/Into");
	EXPECT_EQ(Read("LoginRecommendPanel/Content/Cards/0/Detail/Buy/Text"), Word(Words::Buy));
	buyAndReturn();
	EXPECT_FALSE(IsOpen("LoginRecommendPanel"));
}

// The game's own

TEST_F(ShippedPacks, SalesPacks) {
	constexpr int FirstCharge = 21, Pair = 1000;
	for (auto &row : CSV::sales_package_def::ms_table) {
		SCOPED_TRACE(row.id());
		// A ui of 0 means the ordinary card. Another value names its own layout, so 21 gives
		// Content/Special/21.
		std::string layout = row.ui() ? Format("Content/Special/{0}", row.ui()) : "Content/Cards/0/Detail";
		TapSalesIcon(row.id());
		Close("NewRecommendPanel", layout + "/Ret");
		for (int i = 0; i < row.mall_type().size(); i++) {
			// Opened again for each piece, since a purchase closes the panel, as asserted below.
			TapSalesIcon(row.id());
			// The Pair layout has a button per piece, such as /List/1/Buy for the second; the
			// others have one button.
			std::vector taps{"NewRecommendPanel/" + layout + (row.ui() == Pair ? Format("/List/{0}/Buy", i) : "/Buy")};
			// The FirstCharge layout buys at once, without the confirming step.
			if (row.ui() != FirstCharge) taps.push_back("NewRecommendPanel/Content/ConfirmBuyPanel/True");
			ExpectToBuy(row.mall_type()[i], row.mall_id()[i], taps);
			ASSERT_FALSE(IsOpen("NewRecommendPanel"));
			Do(Format("gone MainPanel/UpLeft/RightArray/NewRecommend_{0}", row.id()));
		}
	}
}

TEST_F(ShippedPacks, NewcomersPacks) {
	for (auto &row : CSV::novice_benefits_def::ms_table) {
		SCOPED_TRACE(row.id());
		auto pack = Novice(row.id());
		Open<NoviceBenefitPushPanel>()->Init(pack, nullptr);
		Close("NoviceBenefitPushPanel", "Single/Cancel");
		// Shown a second time from the same pack: cancelling must leave it open to purchase.
		Open<NoviceBenefitPushPanel>()->Init(pack, nullptr);
		ExpectToBuy(pack->ShopType, pack->ShopID,
		            {"NoviceBenefitPushPanel/Single/Buy", "SecondaryConfirmationPanel/True"});
		ASSERT_FALSE(IsOpen("NoviceBenefitPushPanel"));
	}
}

TEST_F(ShippedPacks, HolidayPacksOnceEach) {
	EXPECT_TRUE(FeastsGiftPanel::HasGift());
	Show("FeastsGiftPanel");
	constexpr const char *Entry = "FeastsGiftPanel/List/Viewport/Content/{0}";
	for (int pack : {1, 2, 3}) { // those of spring
		std::string entry = Format(Entry, pack);
		ExpectToBuy(ShopType::Holiday, pack, {entry, "FeastsGiftPanel/Right/Buy", "SmallHintPanel/True"});
		Do("see " + entry + "/SoldOut");
		// Buying a sold-out pack again must give the toast and not another purchase.
		Tap("FeastsGiftPanel/Right/Buy");
		EXPECT_EQ(Toast(), Word(Words::BoughtAll));
	}
	Close("FeastsGiftPanel", "Ret");
	EXPECT_FALSE(FeastsGiftPanel::HasGift());
	// With the three packs bought nothing is left to offer, until the calendar reaches packs of
	// another season.
	Later(100 * Day);
	EXPECT_TRUE(FeastsGiftPanel::HasGift());
	Show("FeastsGiftPanel");
	Do("see " + Format(Entry, 709003));
}

TEST_F(ShippedPacks, WhatIsSoldEachDayIsOfferedAgainOnTheNext) {
	constexpr int AgainstHunger = 9, DailySardines = 401;
	auto isOffered = [] {
		// The pack must choose its goods again before ShopID is read, or the earlier choice would
		// be compared.
		Novice(AgainstHunger)->ResetShopData();
		return Novice(AgainstHunger)->ShopID == DailySardines;
	};
	EXPECT_TRUE(isOffered());
	// Takes the day's whole allowance in one payment; the next day must bring it back.
	EXPECT_TRUE(Purchase::Of(ShopType::Diamond, DailySardines, 3)->Pay());
	EXPECT_FALSE(isOffered());
	Later(Day);
	EXPECT_TRUE(isOffered());
}

} // namespace
