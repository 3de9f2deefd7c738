/*
 * Shows the voucher shop's shelves, a preview of the goods in the table, and the refill. The panel
 * keeps no stock of its own: it reads AccumulatedRechargeExchangeData and draws all cards again
 * after an exchange, a refill or a new day. An exchange passes from OnClickExChangeBtn through a
 * question to ToExchange, and CanExchange is asked both before the question and after the answer.
 * These steps are static and work by id, so they can finish after the panel has closed.
 */
#include "game/shop/offers/recharge/AccumulatedRechargeExchangePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/items/dialogs/AskIfNeedless.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangeData.h"
#include "game/shop/offers/recharge/AccumulatedRechargePanel.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/accumulated_recharge_exchange_def.h"

COMPONENT_NAME(AccumulatedRechargeExchangePanel)

using Good = CSV::accumulated_recharge_exchange_def;

namespace {

// Text ids. Those without a number follow the one above, so a new entry in the middle would shift
// the rest.
enum {
	NewGoodsIn = 668,
	Free = 1362,
	SoldOut = 2547,
	InStock = 2803,
	FeaturedShelf = 2806,
	RefillCosts,
	OrdinaryShelf,
	FoundAmong,
	InAll,
	Endless = 6509,
	TooFewLeft,
	NotEnoughOf
};
// Values of exchange_type.
enum Kind { Ordinary = 1, Featured };
// Only for the count at the top of the panel; each good names its own currency for its price.
constexpr ItemKind Voucher{PropType::Token, 16018};

// Fetched at each use, so no callback holds on to a record that may have been replaced.
AccumulatedRechargeExchangeData &Shelves() { return AccumulatedRechargeExchangeData::Present(); }

bool IsAffordable(const Good &good) {
	return BackpackModule::GetPropNum(good.desired_currency_type(), good.desired_currency_id()) >= good.price();
}

// Serves both the shop and the preview, which differ in the label and in whether the numbers are
// the day's or for good.
NodeRef AddCard(NodeRef pattern, const Good &good, int label, int left, int stock) {
	NodeRef card = ItemCells::Add(pattern, AsText(good.id()));
	ItemCells::Fill(card->At("Item"), good.prop_type(), good.prop_id(), good.prop_num());
	card->Find<Text>("Name")->text = PropModule::GetPropName(good.prop_type(), good.prop_id());
	card->Find<Image>("Currency")->sprite =
	    LoadSprite::GetMaterialSprite(good.desired_currency_type(), good.desired_currency_id());
	// The function keeps a reference to the row, so pass only rows of the table, not a local copy.
	// The colour is settled whenever the function is called, by the currency held at that time.
	Uncovered::Keep(card->Find<Text>("Price"),
	                [&good] { return IsAffordable(good) ? AsText(good.price()) : InRed(AsText(good.price())); });
	// A stock of 3 with 1 taken reads 2/3; a stock below 1 has no end and shows no numbers.
	card->Find<Text>("Limit")->text = Word(label) + (stock < 1 ? Word(Endless) : Format("{0}/{1}", left, stock));
	return card;
}

// The price is fixed when this is called, while the diamonds are counted anew. InitExchangeShop
// therefore calls it again after a refill has raised the price.
void ShowRefillPrice(const Ref<Text> &place, int price) {
	Uncovered::Keep(place, [price] {
		if (price == 0) return Word(Free);
		bool isAffordable = BackpackModule::GetPropNum(Items::Diamond) >= price;
		return Word(RefillCosts) + Word(Words::Colon) + (isAffordable ? AsText(price) : InRed(AsText(price)));
	});
}

/// Tells the player why not.
bool CanExchange(const Good &good) {
	// Stock comes before funds, so a good that is gone is not blamed on missing vouchers. A value
	// of -1, without end, goes on to the test of funds.
	int left = Shelves().ShopTodayInventory(good.id());
	if (left == 0) return Toast(Words::BoughtAll), false;
	if (left < -1) return Toast(TooFewLeft), false;
	if (IsAffordable(good)) return true;
	Toast(Format(Word(NotEnoughOf), PropModule::GetPropName(good.desired_currency_type(), good.desired_currency_id())));
	return false;
}

} // namespace

void AccumulatedRechargeExchangePanel::Created() {
	// Must come before the first drawing, or yesterday's shelves would be shown.
	Shelves().ResetByDay();
	OnClick("Ret", [] { LoadPanel::ClosePanel("AccumulatedRechargeExchangePanel"); });
	OnClick("Preview", &AccumulatedRechargeExchangePanel::InitRewardPreviewUI);
	OnClick("All/Ret", [this] { At("All")->Show(false); });
	OnClick("Refill", &AccumulatedRechargeExchangePanel::OnClickRefill);
	UpdateChains::dateChanged->Add(*this, [this] {
		Shelves().ResetByDay();
		InitExchangeShop();
	});
	InitExchangeShop();
}

void AccumulatedRechargeExchangePanel::Frame() {
	SetText("Countdown", Word(NewGoodsIn) + Shelves().RefreshCountdown());
	SetText("Vouchers/Text", AsText(BackpackModule::GetPropNum(Voucher)));
	SetText("Diamonds/Text", DiamondCount::Text());
}

void AccumulatedRechargeExchangePanel::InitExchangeShop() {
	NodeRef ordinary = At("Viewport/Content/Goods"), featured = At("Featured/Goods");
	ShowRefillPrice(Find<Text>("RefillPrice"), Shelves().GetRefreshPrice());
	ItemCells::Clear(ordinary);
	ItemCells::Clear(featured);
	// Stands for an empty featured shelf: it is hidden as soon as one good that is not ordinary
	// turns up.
	At("Null")->Show(true);
	// Walks through a copy, because ShopTodayInventory can erase an entry from the record.
	for (auto &[key, stock] : Counts(Shelves().ShopTodayRecord)) {
		const Good *good = Good::Find(ToInt(key));
		if (!good) continue;
		if (good->exchange_type() != Ordinary) At("Null")->Show(false);
		int left = Shelves().ShopTodayInventory(good->id());
		NodeRef card = AddCard(good->exchange_type() == Ordinary ? ordinary : featured, *good, InStock, left, stock);
		card->Find<Text>("Buy/Text")->text = Word(left == 0 ? SoldOut : Words::Trade);
		// A negative number left means no end, so only 0 locks the button.
		card->Find<Button>("Buy")->usable = left != 0;
		card->Find<Button>("Buy")->click.Set([id = good->id()] { OnClickExChangeBtn(id); });
	}
}

/// Asks first when today's special would go.
void AccumulatedRechargeExchangePanel::OnClickRefill() {
	constexpr int SpecialGoes = 9003;
	ListenMouseClick::LetButtonRest(); // only the first refill is free
	// Remembers the day on which the refill was asked for, to compare it after the answer.
	auto refill = [day = Shelves().UpdateDay] {
		auto show = [] {
			if (Me) Me->InitExchangeShop();
		};
		Shelves().ResetByDay(); // the next day, which fills them for nothing, may have begun while he was asked
		// The new day has already brought other goods, so nothing is paid and they are only drawn.
		if (Shelves().UpdateDay != day) return show();
		Shelves().RefreshShop(show);
	};
	for (auto &[key, stock] : Counts(Shelves().ShopTodayRecord)) {
		const Good *good = Good::Find(ToInt(key));
		// A special that is sold out or already owned has 0 left and needs no question.
		if (!good || good->exchange_type() != Featured || Shelves().ShopTodayInventory(good->id()) == 0) continue;
		if (auto question = Open<SmallHintPanel>())
			question->Init(Word(Words::Note),
			               Format(Word(SpecialGoes), PropModule::GetPropName(good->prop_type(), good->prop_id())),
			               refill);
		// The refill now waits for the answer; going on would refill at once.
		return;
	}
	refill();
}

void AccumulatedRechargeExchangePanel::InitRewardPreviewUI() {
	NodeRef featured = At("All/Viewport/Content/Featured/Goods"), ordinary = At("All/Viewport/Content/Ordinary/Goods");
	At("All")->Show(true);
	ItemCells::Clear(featured);
	ItemCells::Clear(ordinary);
	for (const Good &good : Good::ms_table) {
		// Leaves out only rows with is_show 1, while FillShelves takes only those with 0. A row
		// with any other value is thus previewed but never reaches the shelves.
		if (good.is_show() == 1) continue;
		bool isFeatured = good.exchange_type() == Featured;
		// Here the numbers are those for good: with a maximum of 5 and 2 taken the card reads 3/5,
		// whatever today's stock is.
		NodeRef card = AddCard(isFeatured ? featured : ordinary, good, InAll, Shelves().ShopAllInventory(good.id()),
		                       good.exchange_max());
		card->At("Buy")->Show(false);
		card->Find<Text>("Source")->text = Word(FoundAmong) + Word(isFeatured ? FeaturedShelf : OrdinaryShelf);
	}
}

void AccumulatedRechargeExchangePanel::OnClickExChangeBtn(int id) {
	constexpr int FirstRare = 15, SecondRare = 16;
	const Good &good = *Good::Get(id);
	if (!CanExchange(good)) return;
	// These two rows go through AskForExtra, the others through AskIfNeedless. Either may answer
	// late, so both callbacks carry only the id and test stock and funds again.
	if (id != FirstRare && id != SecondRare)
		return AskIfNeedless(good.prop_type(), good.prop_id(), [id] {
			if (CanExchange(*Good::Get(id))) ToExchange(id); // the shelves may have been filled anew
		});
	AccumulatedRechargePanel::AskForExtra(AccumulatedRechargePanel::OfExchange, id, [id] {
		if (!CanExchange(*Good::Get(id))) return;
		ToExchange(id);
	});
}

void AccumulatedRechargeExchangePanel::ToExchange(int id) {
	ListenMouseClick::LetButtonRest();
	// Relies on the CanExchange just before it, as ExchangeShop itself tests nothing.
	Shelves().ExchangeShop(id);
	// The panel may have been closed during the question; the exchange counts all the same.
	if (Me) Me->InitExchangeShop();
	TalkingDataMoudle::GameMonitorByKeyValuePair("累充5", "兑换商品ID", AsText(id));
	PurchaseDropModule::SaveNow(); // a frame is the account's already
}
