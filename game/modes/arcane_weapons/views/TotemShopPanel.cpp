/*
 * Sells goods from a table in chosen numbers, and in a second panel trades a fixed cost for one
 * fixed weapon. In the shop, selectID ties the list on the left to the details on the right, and
 * the count control is bounded by means, quota and room in the store. OnBuy checks the limits
 * again, takes the payment and then calls Grant, which hands out the goods and books them against
 * the quota. A diamond payment reaches Grant through a callback, so Grant finds the panel through
 * Me, which may be null by then.
 */
#include "game/modes/arcane_weapons/views/TotemShopPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/items/currency/CurrencyMananger.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/addition_attribute_shop_def.h"

#include <algorithm>

namespace Entry {

COMPONENT_NAME(TotemShopPanel)
SCREEN(TotemShopPanel, .taps = Screen::Guided)
COMPONENT_NAME(TotemExchangePanel)
SCREEN(TotemExchangePanel, .taps = Screen::Guided)

using Row = CSV::addition_attribute_shop_def;
static constexpr int StoreIsFull = 7553;

/// All prices as items: diamonds and gold are some too.
static Cost PriceOf(const Row &row, int count) {
	auto currency = CurrencyTypeEnum(row.price_type());
	// The product is formed in 64 bits because it can exceed an int: 300000 times 10000 is
	// 3000000000. NumFormat::Count then turns it into a count.
	int total = NumFormat::Count(int64_t(row.price_para3()) * count);
	if (currency == CurrencyTypeEnum::diamond) return {PropType::Diamond, 1, total};
	if (currency == CurrencyTypeEnum::gold) return {PropType::Gold, 1, total};
	return {row.price_para1(), row.price_para2(), total};
}

/// The goods and how many pieces of them so many purchases bring.
static std::string GoodsOf(const Row &row, int purchases) {
	int pieces = NumFormat::Count(int64_t(row.shop_num()) * purchases);
	return DescFormat::GetDesc(row.name()) + (pieces > 1 ? " " + Word(Words::Times) + AsText(pieces) : "");
}

/// How many purchases the store has room for. Only weapons take any.
static int RoomFor(const Row &row) {
	if (row.shop_type() != PropType::ArcaneWeapon) return NumFormat::Largest;
	// The division rounds down, so 7 free places hold 2 purchases of 3 pieces. An overfull store
	// counts as no room, and a piece number of 0 is taken as 1 to avoid dividing by zero.
	return std::max(ArcaneWeaponWarehouse::Limit - Store().Count(), 0) / std::max(row.shop_num(), 1);
}

void TotemShopPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Right/Buy", [this] { OnBuy(); });
	auto count = Find<CountControl>("Right/SetNum");
	// The upper bound is a function because it depends on the selected row and on what the player
	// owns. It is at least 1 even when nothing can be bought, so the refusal is left to OnBuy.
	count->SetRange(1, [this] {
		auto *row = Row::Find(selectID);
		return row ? std::max(Costs{PriceOf(*row, 1)}.TimesMet(std::min(MaxNum(*row), RoomFor(*row))), 1) : 1;
	});
	count->changed.Add(*this, [this](int) { InitRight(); });
	// The first row of the table is selected at the start.
	for (const Row &row : Row::ms_table)
		if (!selectID) selectID = row.id();
	InitLeft();
	InitRight();
}

int TotemShopPanel::MaxNum(const Row &row) { return row.quota() - Store().GetShopExchageNum(row.id()); }

void TotemShopPanel::InitLeft() {
	NodeRef list = At("Left/Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	for (const Row &row : Row::ms_table) {
		NodeRef item = Util::CloneObj(At("Left/Item"), list);
		item->name = AsText(row.id());
		item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(row.shop_type(), row.shop_id(), -1);
		item->Find<Text>("Name")->text = GoodsOf(row, 1);
		Cost price = PriceOf(row, 1);
		item->Find<Image>("Price/Image")->sprite = LoadSprite::GetMaterialSprite(price.type, price.id, -1);
		item->Find<Text>("Price/Num")->text = AsText(price.count);
		item->At("SellOut")->Show(MaxNum(row) < 1);
		item->At("Click")->Show(row.id() == selectID);
		item->Find<Button>("")->click.Set([this, id = row.id()] {
			// The exchange returns the former id, so a tap on the selected item leaves the chosen
			// count alone.
			if (std::exchange(selectID, id) == id) return;
			// The selection has changed by now, so the bound that the control works with is that
			// of the new row.
			Find<CountControl>("Right/SetNum")->Set(1);
			InitLeft();
			InitRight();
		});
	}
}

void TotemShopPanel::InitRight() {
	constexpr int Left = 2376;
	auto *row = Row::Find(selectID);
	At("Right")->Show(row);
	if (!row) return;
	SetText("Right/Name", GoodsOf(*row, 1));
	SetText("Right/Desc", DescFormat::GetDesc(row->desc()));
	SetText("Right/Quota", Format(Word(Left), std::max(MaxNum(*row), 0)));
	SetText("Right/Buy/Text", Word(MaxNum(*row) < 1 ? Words::SoldOut : Words::Buy));
	// The look of the button follows quota and room, but not whether the player can pay.
	ShowAsReady(At("Right/Buy"), MaxNum(*row) > 0 && RoomFor(*row) > 0);
	auto count = Find<CountControl>("Right/SetNum");
	// A purchase can lower the upper bound, so the count is fitted into the range before the price
	// is worked out from it.
	count->Set(count->CountInRange());
	Find<CostLine>("Right/Price")->Show(PriceOf(*row, count->Count()));
}

void TotemShopPanel::Grant(const Row &row, int count) {
	DropModule::AddDropProp(row.shop_type(), row.shop_id(), NumFormat::Count(int64_t(row.shop_num()) * count),
	                        DropPropWay::其他);
	// The quota is booked before the redraw below, which reads it through MaxNum for the sold-out
	// mark and the remaining number.
	Store().AddShopExchageNum(row.id(), count);
	Toast(Word(Words::YouReceived) + Word(Words::Colon) + GoodsOf(row, count));
	// The panel may have been closed while the payment ran. Goods, quota and message are dealt
	// with by then, and only the redraw is left out.
	if (!Me) return;
	Me->Find<CountControl>("Right/SetNum")->StartAnew();
	Me->InitLeft();
	Me->InitRight();
}

/// What is paid for is what was chosen then.
void TotemShopPanel::OnBuy() {
	auto *row = Row::Find(selectID);
	int count = Find<CountControl>("Right/SetNum")->Count();
	if (!row || count < 1) return;
	// The control allows 1 even for sold-out goods or a full store, so both limits are tested
	// here, before any payment.
	if (count > MaxNum(*row)) return Toast(Words::BoughtAll);
	if (count > RoomFor(*row)) return Toast(StoreIsFull);
	Cost price = PriceOf(*row, count);
	// Diamonds go through Purchase, which calls back to grant the goods, so this method is
	// finished at that point. Other prices are paid on the spot below.
	if (price.type == PropType::Diamond) {
		if (Purchase::CheckDiamonds(price.count))
			Purchase::PayDiamonds(price.count, "图腾商店", [row, count] { Grant(*row, count); });
		return;
	}
	if (!Costs{price}.Pay()) return Toast(Costs::NotEnough);
	ListenMouseClick::LetButtonRest();
	Grant(*row, count);
}

// The exchange

static constexpr int Prize = 1406;
// One exchange costs 25 of this material.
static const Cost Fragments{PropType::Material, 10288, 25};

void TotemExchangePanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Exchange", [this] { OnExchange(); });
	OnClick("Icon", [] { PropInfoPanel::Show(PropType::ArcaneWeapon, Prize, 1); });
	Find<Image>("Icon")->sprite = LoadSprite::GetArcaneWeaponIcon(Prize);
	SetText("Name", PropModule::GetPropName(PropType::ArcaneWeapon, Prize));
	Find<CostLine>("Cost")->Show(Fragments);
	// Opening the panel is enough to count as having seen the offer. The flags are set before the
	// main panel is told to update.
	Store().IsShowed = true;
	Store().IsShowRedPoint = false;
	if (MainPanel::Me) MainPanel::Me->SwitchTotemExchange();
}

void TotemExchangePanel::OnExchange() {
	// Limit and room come before the payment, so that a refusal costs nothing. With the limit
	// reached the panel just closes.
	if (Store().IsExchangShopLimit()) return LoadPanel::ClosePanel(node);
	if (Store().WarehouseIsFull()) return Toast(StoreIsFull);
	if (!Costs{Fragments}.Pay()) return Toast(Costs::NotEnough);
	// The exchange is counted before the main panel is told to update.
	Store().ExchangeShopNum++;
	DropModule::AddDropProp(PropType::ArcaneWeapon, Prize, 1, DropPropWay::其他);
	Toast(Word(Words::YouReceived) + Word(Words::Colon) + PropModule::GetPropName(PropType::ArcaneWeapon, Prize));
	if (MainPanel::Me) MainPanel::Me->SwitchTotemExchange();
	LoadPanel::ClosePanel(node);
}

} // namespace Entry
