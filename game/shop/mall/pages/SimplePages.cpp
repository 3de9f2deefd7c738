// The mall's pages without rules of their own: packages, cave chests, top-ups, and the way to the wheel.

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/Counter.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/Stock.h"
#include "game/shop/mall/limited/LimitStorePanel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/mall/pages/MallPage.h"
#include "game/tasks/ActivitiesModule.h"
#include "tables/system_mall_package_def.h"
#include "tables/system_recharge_diamond_def.h"

namespace {

/// Gift packages for money: pinned ones first, sold-out ones last.
class PackagePage : public MallPage {
public:
	void Refresh() override {
		std::vector<int> pinned, others, soldOut;
		for (const auto &row : CSV::system_mall_package_def::ms_table) {
			if (!IsInSeason(row)) continue;
			// Tested before is_show, which therefore does not matter for a package that is sold
			// out. Such a package stays, at the end, only with sell_out_type 1; the others vanish.
			if (Stock::Of(*Goods::Find(ShopType::Package, row.id())).IsOut()) {
				if (row.sell_out_type() == 1) soldOut.push_back(row.id());
			} else if (row.is_show() == 0) {
				(row.is_top() == 1 ? pinned : others).push_back(row.id());
			}
		}
		// Within each group the order of the table is kept.
		for (auto *more : {&others, &soldOut}) pinned.insert(pinned.end(), more->begin(), more->end());
		ListGoods(ShopType::Package, pinned);
		// Has to follow ListGoods, which creates the entries that are decorated.
		for (int id : pinned) Decorate(*CSV::system_mall_package_def::Get(id));
	}

private:
	// The parameter names the festival or the pass that must be running now. A show type other
	// than these three hides the package.
	static bool IsInSeason(const CSV::system_mall_package_def &row) {
		enum { Always, DuringFestival, DuringPass };
		if (row.show_type() == DuringFestival) return ActivitiesModule::GetHappenHolidy() == row.show_type_para();
		if (row.show_type() == DuringPass) return ActivitiesModule::GetGamePassID() == row.show_type_para();
		return row.show_type() == Always;
	}

	void Decorate(const CSV::system_mall_package_def &row) {
		constexpr int Tenths = 6307, Whole = 10;
		NodeRef entry = EntryOf(row.id());
		// A background resource wins over the package type, which wins over the plain look.
		Paint(entry, row.bkg_res() ? "Festive" : row.package_type() == 1 ? "Lasting" : "1");
		// Sold-out packages get their background but no discount or badge.
		if (entry->At("SoldOut")->Shown()) return;
		// The discount counts in tenths of the price, and only 1 to 9 make an offer. A value of 8
		// hands the text both 8 and 20, the percentage saved; 0 or 10 leaves the label blank.
		bool isCheaper = row.discount() > 0 && row.discount() < Whole;
		PutLabel(entry, "Discount",
		         isCheaper ? Format(Word(Tenths), row.discount(), 10 * (Whole - row.discount())) : "");
		Put(entry, "Badge", row.extra_res() ? LoadSprite::GetPackageIcon(row.extra_res()) : nullptr);
	}

	void ShowChosen() override { Find<Counter>("Counter")->Show(ShopType::Package, chosen); }
};

// Has no list and no choice: two counters stand side by side, each bound to one chest.
class CaveChestPage : public MallPage {
public:
	void Refresh() override {
		constexpr int Small = 101, Large = 100;
		// The nodes of the counters are named after the ids of the chests, so the ids serve for
		// both.
		for (int chest : {Small, Large}) Find<Counter>(AsText(chest))->Show(ShopType::Diamond, chest);
	}
};

/// Diamonds for money.
class TopUpPage : public MallPage {
public:
	// Builds its own entries instead of using ListGoods, since nothing is chosen here: each entry
	// has its own button.
	void Refresh() override {
		Empty("List");
		for (const auto &row : CSV::system_recharge_diamond_def::ms_table) {
			NodeRef entry = AddEntry("List", row.id());
			Purchase purchase = *Purchase::Of(ShopType::Recharge, row.id());
			Put(entry, "Icon", LoadSprite::GetDiamonds(row.id()));
			Put(entry, "Num", AsText(row.recharge_base_num()));
			// Without extra diamonds the text is cleared, so no +0 appears.
			Put(entry, "Extra", row.recharge_extra_num() ? Format("+{0}", row.recharge_extra_num()) : "");
			Put(entry, "Buy/Text", purchase.PriceText());
			entry->At("First")->Show(PurchaseDropModule::IsFirstBuyShop(ShopType::Recharge, row.id()));
			for (const Goods::Part &part : Goods::Find(ShopType::Recharge, row.id())->Contents()) {
				// Diamonds are already shown as numbers above. Besides appears only when the goods
				// contain something else too.
				if (part.type == PropType::Diamond) continue;
				entry->At("Besides")->Show(true);
				PutItem(entry->At("Besides"), part.type, part.id, part.count);
			}
			// The purchase is copied, as the loop's own one is gone by the time of the click.
			Tap(entry, "Buy", [purchase] { ShopPanel::InitConfirmedUI(purchase); });
		}
	}
};

/// What is left of the limited stores when the way to the weekly shop is hidden: their clock, and the wheel.
class StorePage : public MallPage {
public:
	void Created() override { OnClick("Draw", LimitStorePanel::OnClickDraw); }
	// Lets the store catch up with the clock when the page is shown; the text itself is renewed on
	// every frame.
	void Refresh() override { NewLimitStoreData::OfGame().ResetByTime(); }
	void Frame() override {
		constexpr int NewGoodsIn = 405;
		SetText("Time", Word(NewGoodsIn) + NewLimitStoreData::OfGame().GetStoreUpdateTime());
	}
};

} // namespace

COMPONENT_NAME(PackagePage)
COMPONENT_NAME(CaveChestPage)
COMPONENT_NAME(TopUpPage)
COMPONENT_NAME(StorePage)
