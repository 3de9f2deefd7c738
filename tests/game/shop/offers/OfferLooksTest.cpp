/*
 * Takes pictures of the offer, card and gift screens in two languages and searches each for
 * blemishes. SetUp brings a paying customer with all three kinds of offers to the main screen, and
 * Look then opens a panel, taps through it, takes the picture and closes it again. Panels that
 * need data are opened with Init before Look is called. The compensation comes last because it
 * needs a restart, which leaves the screen that SetUp prepared.
 */
#include "game/shop/cards/MonthCardGrandPrizePanel.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/NewRecommendPanel.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/shop/offers/gifts/CurrencyExchangePanel.h"
#include "tables/recommend_commodity_def.h"
#include "tables/sales_package_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/offers/Customer.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

namespace {

/// The parameter is the language.
class OfferLooks : public Customer, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		Customer::SetUp();
		PayFor(14, 10);
		// The offers are set before StartAgain because the game receives them with its login. The
		// login offer then opens by itself and has to be closed before the first picture.
		for (const char *offer : {"login 8:2,8:3,13:14", "timed 13:13", "fixed 13:11,13:13,8:1"})
			Online::Do(Format("offer {0}", offer));
		StartAgain();
		LoadPanel::ClosePanel("LoginRecommendPanel");
		UseScreen(1024, 768, GetParam());
	}
	/// A panel after some taps. Only the part in front is searched for blemishes.
	void Look(const std::string &name, const std::string &panel, const std::string &front = "",
	          const std::vector<std::string> &taps = {}) {
		// This is also called for panels that a test has already opened with Init, and it must
		// keep what Init has set.
		LoadPanel::AddPanel(panel);
		// Leaves time for the opening to finish, so that neither the taps nor the picture meet a
		// panel in motion.
		game.Pass(0.7);
		for (const std::string &button : taps) Tap(panel + "/" + button);
		TakePicture(Format("offers-{0}-{1}", name, GetParam()));
		EXPECT_THAT(Blemishes(Canvas::Node()->At(front.empty() ? panel : panel + "/" + front)), testing::IsEmpty())
		    << name;
		LoadPanel::ClosePanel(panel);
		game.Pass(0.1);
	}
};

TEST_P(OfferLooks, OffersAndPacks) {
	Look("login", "LoginRecommendPanel", "Content/Cards/0");
	Look("timed", "RecommendPanel");
	Look("fixed", "FixedRecommendPanel");
	// Row 13 is the first card of the timed offer. It now sells goods 2:1100, which the next line
	// records as bought, so that tapping Buy leads to the question.
	ChangedRows withARole(CSV::recommend_commodity_def::ms_table,
	                      R"([{"id": 13, "mall_type": [2, 0, 0], "mall_id": [1100, 0, 0]}])");
	PurchaseDropModule::SetShopInfo(2, 1100, 1);
	Look("question", "RecommendPanel", "Content/ConfirmBuyPanel", {"Content/Cards/0/Detail/Buy"});
	for (auto &row : CSV::sales_package_def::ms_table) {
		// Of the rows with ui 0, only one with an id of at most 1 is pictured. Pictures are named
		// by ui, so rows that share another value also share a name.
		if (row.ui() == 0 && row.id() > 1) continue;
		auto pack = std::make_shared<NewRecommendPack>(NewRecommendPack{.ID = row.id(), .durationDays = 3});
		// This pack is made by hand and does not come from the module, so it has to be started
		// here.
		pack->StartRecommend();
		Open<NewRecommendPanel>()->Init(pack, {});
		Look(Format("sales{0}", row.ui()), "NewRecommendPanel");
	}
	Open<NoviceBenefitPushPanel>()->Init(Novice(1), nullptr);
	Look("push", "NoviceBenefitPushPanel");
	// The trigger opens the panel itself, so no Init comes before this picture.
	NovicePacks().PushTrigger_NonRelive();
	Look("push-death", "NoviceBenefitPushPanel");
	Open<NoviceBenefitPushPanel>()->InitVIP(Novice(28), nullptr);
	Look("push-vip", "NoviceBenefitPushPanel");
	NoviceBenefit::PushMultipleGift({12, 15, 45}, nullptr);
	Look("push-list", "NoviceBenefitPushPanel");
	Look("newcomers", "NoviceBenefitShopPanel");
	Look("holiday", "FeastsGiftPanel");
}

TEST_P(OfferLooks, CardsAndGifts) {
	Look("tiers", "AccumulatedRechargePanel");
	Look("shelves", "AccumulatedRechargeExchangePanel");
	// Preview is tapped first, and the search then covers only the part called All.
	Look("shelves-all", "AccumulatedRechargeExchangePanel", "All", {"Preview"});
	Look("code", "CDKPanel");
	Open<CurrencyExchangePanel>()->Init(1);
	Look("currency", "CurrencyExchangePanel");
	for (int draws = 0; draws < 9; draws++) Card().Raffle(nullptr);
	Look("wheel", "TurntablePanel");
	Look("wheel-prizes", "TurntablePanel", "PrizesView", {"GrandPrize"});
	Open<MonthCardGrandPrizePanel>()->Init(103, 11030, 1);
	Look("wheel-grand", "MonthCardGrandPrizePanel");
	Look("exchange", "MonthCardExchangePanel", "", {"Tabs/2"});
	Look("skills", "MonthCardSkillPanel", "", {"Action", "Action"});
	Look("skills-choice", "MonthCardSkillPanel", "Slots", {"Action", "Slots/1"});

	// The panel belongs to the start screen, so the game is restarted and stopped there. Size and
	// language are set once more after the restart.
	game.Restart();
	Do("until StartUIPanel/StartUI/Start 30");
	UseScreen(1024, 768, GetParam());
	// The message is put into the login's list and then filled in place. Its info holds three
	// texts parted by '#': simplified Chinese, traditional Chinese and English.
	ReadSaved(*Login().reissueList.emplace_back(std::make_shared<reissueMsg>()),
	          *Json::Parse(R"({"info": "昨夜的邮件被雨淋湿了。#昨夜的郵件被雨淋濕了。#Last night's post got wet.",
	                           "itemsJson": [{"type": 100, "id": 11, "num": 2}, {"type": 1, "id": 10002, "num": 20}]})"));
	Look("compensation", "CompensationHintPanel");
}

// Both tests run once for each language number, and that number ends the name of each picture.
INSTANTIATE_TEST_SUITE_P(Languages, OfferLooks, testing::Values(0, 2));

} // namespace
