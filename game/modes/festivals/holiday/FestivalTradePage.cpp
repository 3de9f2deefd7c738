/*
 * Shows what one exchange shop offers and runs its trade and unlock buttons. Init does the whole
 * drawing: it tries to unlock each trade, shows the funds, picks the layer if there are layers,
 * and fills the one list that fits the layout. The rules are left to FestivalTrade; the page
 * itself remembers only the shop, its layout, the layer on show and the highest open layer. It
 * draws itself again after an unlock, on a tap on a layer, and when it is uncovered while shown.
 */
#include "game/modes/festivals/holiday/FestivalTradePage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/FestivalPanel.h"
#include "game/modes/festivals/holiday/PropGetWayPanel.h"
#include "game/modes/festivals/holiday/SmallUnLockPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/holiday_exchange_def.h"
#include "tables/holiday_exchange_layer_handsel.h"
#include "tables/holiday_shop_layout_def.h"
#include "tables/time_limited_items_def.h"

COMPONENT_NAME(FestivalTradePage)

namespace {

enum { YouGet = 2342, WithEvery, WithFirst, Traded, NoneLeft = 2380 };
constexpr int MostLayers = 5, FundSlots = 2;

} // namespace

void FestivalTradePage::Created() {
	constexpr int AboutLayers = 9304;
	OnClick("Layers/Help", [] { Tell(Word(Words::Note), Word(AboutLayers)); });
	Uncovered::screens->Add(*this, [this] { // what he lacked may be there now
		if (node->Shown()) Init(shop);
	});
}

void FestivalTradePage::Init(int shopID) {
	auto *page = CSV::holiday_shop_layout_def::Get(shopID);
	if (!page) return;
	// Stores the new shop and tells whether it differs from the old one; only then are layer and
	// scroll position reset.
	bool isOther = std::exchange(shop, shopID) != shopID;
	layout = page->shop_type_page();
	// Any value other than rows or cards is treated as layers.
	if (layout != Rows && layout != Cards) layout = Layers;
	// A layer of 0 makes ShowLayers choose the highest open one.
	if (isOther) ClickExchangeLayer = MaxExchangeLayer = 0;
	// What opens by itself does so when it is seen.
	auto trades = FestivalTrade::Of(shop);
	for (const FestivalTrade &trade : trades) trade.Unlock();

	ShowFunds();
	At("Layers")->Show(layout == Layers);
	At("Rows")->Show(layout == Rows);
	At("Cards")->Show(layout == Cards);
	At("Few")->Show(layout == Layers);
	// Comes before the list is filled, since it may change ClickExchangeLayer, by which the trades
	// are picked.
	if (layout == Layers) ShowLayers();
	std::string list = layout == Rows ? "Rows" : layout == Cards ? "Cards" : "Few";
	Empty(list);
	for (const FestivalTrade &trade : trades)
		if (layout != Layers || trade.Row().layer() == ClickExchangeLayer)
			ShowTrade(AddEntry(list, trade.Row().id()), trade);
	if (isOther) ScrollTo(list, 1);
}

/// What is traded here, and what that becomes after the festival.
void FestivalTradePage::ShowFunds() {
	auto &page = *CSV::holiday_shop_layout_def::Get(shop);
	std::vector<std::string> becomes;
	for (int i = 0; i < FundSlots; i++) {
		std::string path = Format("Funds/{0}", i + 1);
		// A slot is hidden when the list is too short or its type is 0.
		bool isThere = i < page.show_items_type().size() && page.show_items_type()[i] != 0;
		At(path)->Show(isThere);
		if (!isThere) continue;
		int type = page.show_items_type()[i], id = page.show_items_id()[i];
		Find<Purse>(path)->type = type;
		Find<Purse>(path)->id = id;
		node->Find<Button>(path)->click.Set([type, id] {
			if (auto ways = ::Open<PropGetWayPanel>()) ways->Init(type, id);
		});
		auto *row = type == PropType::FestivalItem ? CSV::time_limited_items_def::Find(id) : nullptr;
		std::string name = row ? PropModule::GetPropName(row->target_item_type(), row->target_item_id()) : "";
		// Two items that turn into the same thing name it once.
		if (!name.empty() && !Util::ArrayContain(becomes, name)) becomes.push_back(name);
	}
	SetText("Becomes", becomes.empty() ? "" : Word(YouGet) + Join(becomes, Punctuation::Also()));
}

void FestivalTradePage::ShowLayers() {
	auto *layers = CSV::holiday_exchange_layer_handsel::Get(shop);
	if (!layers) return;
	int highest = FestivalModule::GetCanExchangeMaxLayer(shop);
	// The view jumps to the highest layer when that has changed or none is chosen yet: from 2 to 3
	// it shows 3, but with 3 unchanged a tap on layer 1 stays. The exchange stands first so that
	// the new value is stored in either case.
	if (std::exchange(MaxExchangeLayer, highest) != highest || ClickExchangeLayer == 0) ClickExchangeLayer = highest;
	for (int layer = 1; layer <= MostLayers; layer++) {
		NodeRef tab = At("Layers")->At(AsText(layer));
		tab->Show(layer <= layers->layer().size());
		if (!tab->Shown()) continue;
		PutTab(tab, AsText(layer), layer == ClickExchangeLayer);
		// A locked layer can still be tapped and looked at; ShowTrade then shows its trades as not
		// ready.
		tab->At("Lock")->Show(layer > highest);
		tab->At("Done")->Show(FestivalTrade::LayerIsNull(shop, layer));
		tab->Find<Button>("")->click.Set([this, layer] {
			ClickExchangeLayer = layer;
			Init(shop);
		});
	}
	// The bonus lists start at 0, the layers at 1. A type of 0 means that the layer has no bonus,
	// and the line stays empty.
	int bonus = ClickExchangeLayer - 1;
	std::string name =
	    bonus < layers->extra_type().size() && layers->extra_type()[bonus]
	        ? Format("{0}*{1}", PropModule::GetPropName(layers->extra_type()[bonus], layers->extra_id()[bonus]),
	                 layers->extra_num()[bonus])
	        : "";
	SetText("Layers/Bonus", name.empty() ? "" : Word(layers->handsel_type() == 1 ? WithEvery : WithFirst) + name);
}

void FestivalTradePage::ShowTrade(const NodeRef &entry, const FestivalTrade &trade) {
	auto &row = trade.Row();
	// The first item given stands for the whole trade in icon and name, though Make hands over the
	// full lists.
	int type = row.target_item_type()[0], id = row.target_item_id()[0];
	bool isUsedUp = trade.IsUsedUp(), isUnlocked = trade.IsUnlocked();
	// Only layers can be closed; rows and cards are open as far as this goes.
	bool isOpen = layout != Layers || row.layer() <= MaxExchangeLayer;
	PutItem(entry->At("Item"), type, id, row.target_item_num()[0]);
	Put(entry, "Name", PropModule::GetPropName(type, id));
	Put(entry, "Count",
	    Word(Traded) +
	        (row.limited_time() < 0 ? Word(Words::Unlimited) : Format("{0}/{1}", trade.Made(), row.limited_time())));
	entry->Find<CostList>("Costs")->Show(trade.Price());
	Put(entry, "UsedUp", isUsedUp ? Word(NoneLeft) : "");
	entry->At("Trade")->Show(!isUsedUp);
	ShowAsReady(entry->At("Trade"), isOpen);
	Put(entry, "Trade/Text", Word(Words::Trade));
	entry->At("Trade/RedPoint")->Show(isOpen && trade.CanBeMade());
	// The trade is captured by value, because the vector it comes from ends with Init. Its row
	// pointer leads into the table.
	entry->Find<Button>("Trade")->click.Set([this, trade] { OnClickTrade(trade); });
	entry->At("Lock")->Show(!isUnlocked);
	entry->Find<Button>("Lock")->click.Set([this, trade] { OnClickUnLock(trade); });
}

/// A layer that opens with it is not shown yet: the next tap is meant for the same goods.
void FestivalTradePage::OnClickTrade(const FestivalTrade &trade) {
	if (!trade.Make()) return;
	// With the new maximum stored already, the next ShowLayers sees no change and stays put: a
	// trade in layer 1 that opens layer 2 leaves 1 on show.
	if (layout == Layers) MaxExchangeLayer = FestivalModule::GetCanExchangeMaxLayer(shop);
	if (*FestivalPanel::Me) FestivalPanel::Me->ResetUI();
}

void FestivalTradePage::OnClickUnLock(const FestivalTrade &trade) {
	if (trade.Unlock()) {
		Toast(Words::Unlocked);
		return Init(shop);
	}
	// When the terms cannot be paid, a panel for this trade opens instead.
	if (auto panel = ::Open<SmallUnLockPanel>()) panel->InitFestivalExUnLock(trade.Row().id());
}
