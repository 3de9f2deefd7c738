/*
 * Draws a store for coins and lets the player choose goods and a number to buy. ShowStore fills
 * the list and settles on a choice, Choose writes the texts of that choice, and Refresh works out
 * range, price, limit and button. Refresh also runs after a changed count and a finished purchase.
 * It relies on the chosen row, which must be set before Refresh or LimitText runs.
 */
#include "game/modes/worldboss/PointsStoreView.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/items/info/ItemDetails.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/Boss_of_World_mall.h"

namespace {
enum : int { LeftThisWeek = 2931, LeftThisMonth = 3213 };
}

SCREEN(PointsStoreView, .taps = Screen::Guided)

void PointsStoreView::Created() {
	SetText("Title", Word(Words::Trade));
	SetText("Detail/Exchange/Text", Word(Words::Trade));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	Find<CountControl>("Detail/Count")->changed.Add([this](int) { Refresh(); });
	// A new day may begin a new week or month, so the limits are drawn again. Before the first
	// choice there is no store to draw.
	UpdateChains::dateChanged->Add(*this, [this] {
		if (chosen) ShowStore(chosen->mall_id());
	});
	OnClick("Detail/Exchange", [this] {
		if (!chosen) return;
		// The answer may come after the screen was closed. The Ref is empty then, while a bare
		// pointer would dangle.
		PointsStore::Buy(*chosen, Find<CountControl>("Detail/Count")->Count(), [self = Ref(this)] {
			if (!self || !self->chosen) return;
			self->Find<CountControl>("Detail/Count")->StartAnew();
			self->Refresh();
		});
	});
}

void PointsStoreView::ShowStore(int store) {
	// Must come before anything is drawn, or the limits would still include purchases of an
	// earlier week or month.
	PointsStore::UpdateShop();
	if (auto coin = RankLists::CoinOf(PointsStore::ListOf(store))) Find<Purse>("Coins")->id = coin->id;
	Empty("List");
	auto goods = PointsStore::Goods(store);
	for (const PointsStore::Row *row : goods) {
		NodeRef entry = AddEntry("List", row->id());
		PutIcon(entry, row->type(), row->item_id(), row->item_num());
		Put(entry, "Name", DescFormat::GetDesc(row->name()));
		// An entry has room for the first item of a price only; Refresh shows all of them for the
		// chosen goods.
		if (Costs price = PointsStore::Price(*row, 1); !price.empty()) {
			Put(entry, "Price/Icon", LoadSprite::GetMaterialSprite(price[0].type, price[0].id));
			Put(entry, "Price/Num", AsText(price[0].count));
		}
		// The pointer leads into the table and not into the local list, so it is still good when
		// the button is clicked later.
		entry->Find<Button>("")->click.Set([this, row] { Choose(*row); });
	}
	At("Detail")->Show(!goods.empty());
	if (goods.empty()) return;
	// A choice that belongs to this store survives a redraw; none, or one from another store,
	// gives way to the first goods.
	if (!Util::ArrayContain(goods, chosen)) return Choose(*goods[0]);
	Mark("List", chosen->id());
	Refresh();
}

void PointsStoreView::Choose(const PointsStore::Row &goods) {
	chosen = &goods;
	Mark("List", goods.id());
	SetText("Detail/Name", PropModule::GetPropName(goods.type(), goods.item_id()));
	SetText("Detail/About/Viewport/Content/Text", ItemDetails::Of(goods.type(), goods.item_id()));
	// A count that is kept may be too high for the new goods; Refresh brings it into range.
	if (!keepsCount) Find<CountControl>("Detail/Count")->Set(1);
	Refresh();
}

std::string PointsStoreView::LimitText() const {
	int left = PointsStore::Left(*chosen);
	std::string share = Format("{0}/{1}", left, chosen->limit_times());
	// Without a limit, what is left is -1 and the share would make no sense, so it is dropped.
	if (left == PointsStore::Unlimited) return Word(Words::NoLimit);
	switch (chosen->limit_type()) {
	case 1: return Word(LeftThisWeek) + Word(Words::Colon) + share;
	case 2: return Word(LeftThisMonth) + Word(Words::Colon) + share;
	default: return Format(Word(Words::LeftToBuy), left);
	}
}

void PointsStoreView::Refresh() {
	auto count = Find<CountControl>("Detail/Count");
	// The upper end is a function, so it can follow the chosen goods and what the player can pay.
	count->SetRange(1, [this] { return PointsStore::Most(*chosen, mostAtOnce); });
	// The range has to be set before the count, and the count before the price: if Most gives 3, a
	// count of 10 becomes 3, and the price is that of 3.
	count->Set(count->CountInRange());
	Find<CostList>("Detail/Material")->Show(PointsStore::Price(*chosen, count->Count()));
	SetText("Detail/Limit", LimitText());
	// Unlimited is -1, so only goods that are sold out dim the button. Too little money does not;
	// Buy says so.
	ShowAsReady(At("Detail/Exchange"), PointsStore::Left(*chosen) != 0);
}
