/*
 * Sells a list of packs for a period that the login data sets, and remembers in the player's
 * record which were bought. The start time identifies the period: FirstFrame empties the record
 * when it differs. ShowList then draws the rows, and PurchaseSuccess adds to the record and draws
 * them again. IsBought joins this record with the state that the service sent.
 */
#include "game/shop/offers/service/FixedRecommendPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/save/FileSaveData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/shop/offers/selling/OfferCard.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(FixedRecommendPanel)
SCREEN(FixedRecommendPanel, .isOffer = true)

namespace {

enum { RenewsIn = 852 };

const fixedRecommendMsg &Offer() { return FileSaveData::Me->GSystem.LoginCallBack.fixedRecommend; }
Recommend &Record() { return FileSaveData::Me->GProperty.recommend; }

template<class Pack> std::string EntryOf(const Pack &pack) { return Format("{0}#{1}", pack.type, pack.id); }

/// The service knows of those that were paid with money, also when the screen was closed before they came.
template<class Pack> bool IsBought(const std::shared_ptr<Pack> &pack) {
	// Whole entries are compared, so "3#1" is not found in "3#12|3#15".
	return pack->state != 0 || std::ranges::count(Split(Record().purchasedFixedRecommendPack, "|"), EntryOf(*pack));
}

} // namespace

bool FixedRecommendPanel::IsSoldOut() {
	// With another start time the record belongs to an earlier period and says nothing about this
	// one. An offer without packs counts as sold out once the times agree.
	return Record().lastFixedUpdateTime == Offer().startTime &&
	       std::ranges::all_of(Offer().recommendPack, [](auto &pack) { return IsBought(pack); });
}

void FixedRecommendPanel::FirstFrame() {
	event = "推送_固定推送";
	auto start = ReadDouble(Offer().startTime), length = ReadDouble(Offer().intervalTime);
	// If either time is missing or zero, Begin gets an empty list. The next line reads both times,
	// so it relies on Begin returning false for that.
	if (!Begin(Fixed, start && length ? Offer().recommendPack : Records<recommendUnit>())) return;
	endTime = *start + *length;
	// Has to happen before ShowList, which would otherwise show packs of the earlier period as
	// bought.
	if (Record().lastFixedUpdateTime != Offer().startTime) {
		Record().lastFixedUpdateTime = Offer().startTime;
		Record().purchasedFixedRecommendPack.clear();
	}
	OnClick("Content/Ret", [this] { OnClose(); });
	ShowList();
}

void FixedRecommendPanel::Frame() {
	bool isSoldOut = std::ranges::all_of(recommendPackList, [](auto &pack) { return IsBought(pack); });
	SetText("Content/SurplusTime", Word(isSoldOut ? RenewsIn : Words::TimeLeft) + Countdown(endTime, true));
	OfferPanel::Frame();
}

void FixedRecommendPanel::ShowList() {
	NodeRef pattern = At("Content/Viewport/Content/Pack");
	ItemCells::Clear(pattern);
	for (int index = 0; const Pack &pack : recommendPackList) {
		NodeRef row = ItemCells::Add(pattern, AsText(index++));
		row->Find<Text>("Name")->text = ShopModule::GetShopName(pack->type, pack->id);
		row->At("Discount")->Show(pack->isShowDiscount != 0);
		row->Find<Text>("Discount")->text = pack->discount;
		OfferCard::ShowPrices(row, *pack);
		OfferCard::ShowItems(row, *pack);
		OfferCard::ShowBuyButton(row->At("Buy"), *pack, IsBought(pack));
		// The click holds its own share of the pack.
		row->Find<Button>("Buy")->click.Set([this, pack] { OnClickBuy(pack); });
	}
}

void FixedRecommendPanel::PurchaseSuccess(Pack pack) {
	ShowReward(*pack);
	std::string &bought = Record().purchasedFixedRecommendPack;
	// The separator goes before all entries but the first, as in "3#12|3#15".
	bought += (bought.empty() ? "" : "|") + EntryOf(*pack);
	ShowList();
}
