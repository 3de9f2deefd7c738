/*
 * Sells one item of the running holiday for diamonds, up to a limit. Init reads price and limit
 * from the item's row and sets the range of the count; Order turns these fields and the count into
 * the purchase that is both displayed and paid. Once paid, the item is delivered and added to
 * TimePropExChangeDic, from which Left works out what may still be bought.
 */
#include "game/shop/mall/traders/TimePropExchangePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/time_limited_items_def.h"

#include <algorithm>

using namespace ShopRecords;

COMPONENT_NAME(TimePropExchangePanel)

static std::string KeyOf(ItemKind item) { return Format("{0}_{1}", item.type, item.id); }

/// The festival in which it is of use.
static bool IsOver(int item) {
	auto *row = CSV::time_limited_items_def::Find(item);
	// An item without a row counts as over.
	return !row || row->holiday_id() != ActivitiesModule::GetHappenHolidy();
}

void TimePropExchangePanel::Created() {
	ClosesOn("Ret");
	ClosesOn("False");
	OnClick("True", &TimePropExchangePanel::OnClickTrueBtn);
	Find<CountControl>("Count")->changed.Add([this](int) { PutPrice(node, Order()); });
	UpdateChains::dateChanged->Add(*this, [this] {
		if (IsOver(item.id)) LoadPanel::ClosePanel(node);
	});
}

void TimePropExchangePanel::Init(int type, int id, int MinNum, std::function<void()> action) {
	constexpr int StillThere = 2475;
	auto *row = CSV::time_limited_items_def::Get(id);
	if (!row) return LoadPanel::ClosePanel(node);
	item = {type, id};
	price = row->dia_price();
	limit = row->sell_limit();
	NextActive = std::move(action);
	int least = std::max(MinNum, 1);
	auto count = Find<CountControl>("Count");
	// With a price of 30, 100 diamonds and 2 left, the most is min(3, 2) = 2. It never falls below
	// the least, so the range stays valid even when the player can pay for nothing.
	count->SetRange(least, [this, least] {
		int most = price > 0 ? Account().Diamond / price : 0;
		return std::max(least, Left() < 0 ? most : std::min(most, Left()));
	});
	count->Set(least);
	PutItem(At("Item"), type, id, 1);
	SetText("Name", PropModule::GetPropName(type, id));
	SetText("Limit", Word(StillThere) + (Left() < 0 ? Word(Words::Unlimited) : AsText(Left())));
	PutPrice(node, Order());
	// Looks at the limit only; whether the diamonds suffice is checked on the click.
	ShowAsReady(At("True"), Left() < 0 || Left() >= least);
}

Purchase TimePropExchangePanel::Order() const {
	return {item.type,
	        item.id,
	        Find<CountControl>("Count")->Count(),
	        PropModule::GetPropName(item.type, item.id),
	        PriceType::Diamonds,
	        price,
	        Items::Diamond};
}

int TimePropExchangePanel::Left() const {
	const int *bought = GameShop().TimePropExChangeDic.Find(KeyOf(item));
	// Subtracts in 64 bits, so that no limit can overflow.
	return limit == -1 ? -1 : NumFormat::Count(int64_t(limit) - (bought ? *bought : 0));
}

void TimePropExchangePanel::OnClickTrueBtn() {
	Purchase order = Order();
	if (price < 1 || (Left() >= 0 && order.count > Left())) return Toast(Words::BoughtAll);
	if (!order.CheckFunds(false)) return;
	// The order is copied, so what is delivered and counted is what was ordered, even if the panel
	// is gone by then.
	auto give = [self = Ref(this), order] {
		DropModule::AddDropProp(order.type, order.id, order.count, DropPropWay::其他);
		GameShop().TimePropExChangeDic[KeyOf({order.type, order.id})] += order.count;
		DropModule::ShowHint(order.type, order.id, order.count);
		TalkingDataMoudle::GamePayEventMonitor("购买限时道具(钻石)", order.name, float(order.price), order.count);
		if (!self || !self->Active()) return;
		// Copied out first, because the panel may not outlive its closing, and the action is to
		// run after that.
		auto next = self->NextActive;
		LoadPanel::ClosePanel(self->node);
		if (next) next();
	};
	Purchase::PayDiamonds(int(order.Total()), "钻石兑换限时道具", give, [id = order.id] { return IsOver(id); });
}
