/*
 * Lists what one trader offers, shows the chosen offer with its price and limit, and carries out
 * the exchange. Init keeps a copy of the Merchant, and InitLeft builds the list from it and
 * settles which offer is chosen. Refresh then derives the count, price, limit and buttons from
 * that choice; clicks, a new date, an uncovered screen and a change of the month card all lead
 * back to it. The counts themselves lie outside the view, behind the pointers in the Merchant, so
 * its copies share them.
 */
#include "game/shop/mall/traders/MerchantView.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/ItemDetails.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/Purchase.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/UpdateChains.h"

#include <algorithm>

namespace {

enum {
	CanExchange = 224,
	LeftToday = 2930,
	LeftThisWeek = 2931,
	ResetFor = 3073,
	Help = 3074,
	WasReset = 3075,
	LeftOfPool = 3136,
	FactorBeyond = 3137,
	MoreWithCard = 3139,
	PoolIsUsedUp = 3140,
	CardIncluded = 3143,
	LeftThisMonth = 3591,
	Yours = 6304,
	CostsMore = 14180
};
constexpr int ShopWithHelp = 1009;
constexpr int64_t Day = 86400;

} // namespace

void MerchantView::Created() {
	ClosesOn("Ret");
	OnClick("Detail/Exchange", &MerchantView::OnClickEx);
	OnClick("Detail/Reset", &MerchantView::OnClickReset);
	OnClick("MonthCard", &MerchantView::OnClickLinkMonthCard);
	OnClick("Help", [] { Tell(Word(Words::Note), Word(Help), Align::MiddleLeft); });
	Find<CountControl>("Detail/Count")->changed.Add([this](int) { Refresh(); });
	// Ended periods are forgotten before the list is rebuilt, so that offers and limits are read
	// from the new counts.
	UpdateChains::dateChanged->Add(*this, [this] {
		merchant.UpdataShowBuyTimes();
		InitLeft();
	});
	Uncovered::screens->Add(*this, [this] { Refresh(); }); // with the month card's gifts he may be able to pay for more
}

void MerchantView::Init(std::string title, Merchant trader) {
	// Without a record to count in, the panel closes before the trader is taken over, and chosen
	// stays null.
	if (!trader.ShopBuyTimes) return Log::Error("参数错误"), LoadPanel::ClosePanel(node);
	merchant = trader;
	merchant.UpdataShowBuyTimes();
	SetText("Title", std::move(title));
	At("Help")->Show(merchant.ShopID == ShopWithHelp);
	InitLeft();
}

// The chosen offer is kept if the trader still has it. Otherwise, as on first opening when chosen
// is null, the first offer is taken, and OnClickPropItem does the refreshing. Without offers the
// details are hidden and chosen keeps its old value.
void MerchantView::InitLeft() {
	Empty("List");
	auto offers = merchant.Offers();
	for (const Merchant::Row *offer : offers) CloneItem(*offer);
	At("Detail")->Show(!offers.empty());
	if (offers.empty()) return;
	if (!Util::ArrayContain(offers, chosen)) return OnClickPropItem(*offers[0]);
	Mark("List", chosen->id());
	Refresh();
}

void MerchantView::CloneItem(const Merchant::Row &offer) {
	int type = offer.reward_auxiliary_type(), id = offer.reward_auxiliary_id();
	NodeRef entry = AddEntry("List", offer.id());
	PutIcon(entry, type, id, offer.reward_auxiliary_num());
	Put(entry, "Name", PropModule::GetPropName(type, id));
	Put(entry, "Kind",
	    Word(Words::Kind) + PropModule::GetPropTypeDesc(type) +
	        (type == PropType::Pet ? " (" + PetData::GetPetTypeDesc(id) + ")" : ""));
	// The tap holds a reference to the table row, not a copy, so the row must stay in place as
	// long as the entry.
	Tap(entry, "", [this, &offer] { OnClickPropItem(offer); });
}

void MerchantView::OnClickPropItem(const Merchant::Row &offer) {
	int type = offer.reward_auxiliary_type(), id = offer.reward_auxiliary_id();
	chosen = &offer;
	Mark("List", offer.id());
	SetText("Detail/Name", PropModule::GetPropName(type, id));
	SetText("Detail/About/Viewport/Content/Text", ItemDetails::Of(type, id));
	// The count goes back to 1 before Refresh, which would otherwise carry the former offer's
	// count over to this one.
	Find<CountControl>("Detail/Count")->Set(1);
	Refresh();
}

// The order of the checks matters: an owned thing has no limit worth telling, a negative Left
// means no limit at all, and limits for good have no period to name. Only what passes all of these
// gets a text such as "3/5".
std::string MerchantView::LimitText() const {
	if (Merchant::IsOwned(*chosen)) return Word(Yours);
	if (merchant.Left(*chosen) < 0) return Word(CanExchange) + Word(Words::Unlimited);
	if (merchant.isForGood) return Word(CanExchange) + AsText(merchant.Left(*chosen));
	if (merchant.IsBeyondPool(*chosen)) return Word(FactorBeyond) + AsText(Merchant::PriceFactor());
	std::string left = Format("{0}/{1}", merchant.Left(*chosen), merchant.Limit(*chosen));
	switch (chosen->exchange_normal_type()) {
	case Merchant::Daily: return Word(LeftToday) + Word(Words::Colon) + left;
	case Merchant::Weekly: return Word(LeftThisWeek) + Word(Words::Colon) + left;
	case Merchant::Monthly: return Word(LeftThisMonth) + Word(Words::Colon) + left;
	case Merchant::Pool: return Word(LeftOfPool) + left;
	default: return Word(CanExchange) + left;
	}
}

void MerchantView::Refresh() {
	if (!chosen) return;
	auto count = Find<CountControl>("Detail/Count");
	// MostAffordable gives at least 1, so the range is never empty. The count is pulled into it
	// before the price is shown: if 8 were chosen and 5 can be paid, the materials are those for
	// 5. Whether an exchange is possible at all is told by Most, further down.
	count->SetRange(1, [this] { return merchant.MostAffordable(*chosen); });
	count->Set(count->CountInRange());
	InitMaterial(count->Count());
	SetText("Detail/Limit", LimitText());
	ShowAsReady(At("Detail/Exchange"), merchant.Most(*chosen) > 0);
	At("Detail/Reset")->Show(merchant.IsBeyondPool(*chosen));
	LinkMonthCardState();
}

void MerchantView::InitMaterial(int times) {
	Costs price = merchant.Price(*chosen, times);
	auto materials = Find<CostList>("Detail/Material");
	materials->Show(price);
	// The cost is captured by value, because the local price is gone by the time the line asks
	// again how much is owned.
	for (int i = 0; i < int(price.size()); i++)
		materials->Line(i)->Show(price[i], [cost = price[i]] { return Merchant::Owned(cost); });
}

void MerchantView::LinkMonthCardState() {
	// Remembered so that Frame notices when a card begins or ends while the view is open.
	hadCard = MonthCardManager::Runs();
	At("MonthCard")->Show(chosen->exchange_normal_type() == Merchant::Pool);
	SetText("MonthCard/Text", Word(hadCard ? CardIncluded : MoreWithCard));
	Find<Button>("MonthCard")->usable = !hadCard; // then it only says so
}

void MerchantView::Frame() {
	if (!chosen) return;
	if (hadCard != MonthCardManager::Runs()) Refresh();
	WeekCountdown();
}

void MerchantView::WeekCountdown() {
	int period = chosen->exchange_normal_type();
	// Whole days after today until the period ends. If GetNowWeeks() gives 3, that is 4; both 0
	// and 7 give 0, so today is the last day.
	int days =
	    period == Merchant::Monthly ? ActivitiesModule::GetNowMonthDayRemaining() : (7 - TimeFormat::GetNowWeeks()) % 7;
	// Today is added as a day and its elapsed part taken off. With 4 days to come and 64800
	// seconds of today gone, 5 * 86400 - 64800 = 367200 seconds are left, or 4 days and 6 hours.
	int64_t left = WholeMinutes(double((days + 1) * Day - int64_t(TimeFormat::GetNowSecondsTime()) % Day));
	// Relies on the order of Merchant::Period: Pool lies between Weekly and Monthly and so gets a
	// countdown too, while Daily gets none.
	bool isShown = period >= Merchant::Weekly && period <= Merchant::Monthly && !Merchant::IsOwned(*chosen);
	SetText("Detail/Time",
	        isShown ? Word(Words::AfreshIn) + TimeFormat::GetTimeFormat_3(
	                                              left, TimeUnit::Day + TimeUnit::Hour + TimeUnit::Minute, "", 2, false)
	                : "");
}

void MerchantView::OnClickEx() {
	// The first click beyond the pool only asks. std::exchange sets the flag at once, so the call
	// from the answer, or the next click after a refusal, goes straight on to the exchange. The
	// flag is touched only when the pool is used up.
	if (merchant.IsBeyondPool(*chosen) && !std::exchange(WorldRecords::Happened().IsShowSoulStoneHint, true)) {
		bool hasCard = MonthCardManager::Runs();
		std::string text = hasCard ? Format(Word(CostsMore), AsText(Merchant::PriceFactor())) : Word(PoolIsUsedUp);
		return Ask(Word(Words::Note), text, [self = Ref(this), hasCard] {
			if (self) hasCard ? self->OnClickEx() : self->OnClickLinkMonthCard();
		});
	}
	auto count = Find<CountControl>("Detail/Count");
	if (merchant.Exchange(*chosen, count->Count())) {
		// After a failed exchange the count stays as the player set it; Refresh follows in both
		// cases.
		count->StartAnew();
		Exchanged(*chosen);
	}
	Refresh();
}

void MerchantView::OnClickReset() {
	// Works on its own copy of the trader, so the counts are reset even if the view was closed in
	// the meantime. The view is needed only for the refresh.
	auto reset = [self = Ref(this), trader = merchant]() mutable {
		trader.ResetExchangeNum();
		Toast(WasReset);
		if (self) self->Refresh();
	};
	Ask(Word(Words::Note), Format(Word(ResetFor), Merchant::ResetPrice), [self = Ref(this), offer = chosen, reset] {
		if (!self) return;
		self->merchant.UpdataShowBuyTimes(); // a new week may have begun while he was asked
		// If the pool is open again, nothing is charged. The offer is the one chosen when the
		// question was asked, whatever is chosen now.
		if (!self->merchant.IsBeyondPool(*offer)) return self->Refresh(), Toast(WasReset);
		Purchase price{.priceType = PriceType::Diamonds, .price = Merchant::ResetPrice, .item = Items::Diamond};
		// Checks the same condition again for the payment, from current counts and without needing
		// the view.
		auto isFull = [trader = self->merchant, offer]() mutable {
			trader.UpdataShowBuyTimes();
			return !trader.IsBeyondPool(*offer);
		};
		if (price.CheckFunds()) Purchase::PayDiamonds(price.price, "钻石刷新伙伴兑换次数", reset, isFull);
	});
}

void MerchantView::OnClickLinkMonthCard() {
	if (!MonthCardManager::Runs()) ::Open<DayAndWeekTaskPanel>();
}
