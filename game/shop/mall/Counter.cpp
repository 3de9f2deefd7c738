/*
 * Shows one good with its contents and total price, and hands the chosen purchase to a
 * confirmation dialog. Show copies the goods into a member, from which the total, the buy button
 * and the delivery handler work afterwards. A purchase is built anew at each change of the count
 * and at each click, so nothing priced earlier is reused.
 */
#include "game/shop/mall/Counter.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/currency/DiamondCount.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/shop/mall/Stock.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"

COMPONENT_NAME(Counter)

void Counter::Created() {
	Find<CountControl>("Count")->changed.Add([this](int) { ShowTotal(); });
	OnClick("Buy", &Counter::OnClickBuy);
	PurchaseDropModule::delivered->Add(*this, [this](int type, int id) {
		// The signal tells of deliveries of other goods too; those must not reset the count chosen
		// here.
		if (type != goods.type || id != goods.id) return;
		Find<CountControl>("Count")->StartAnew();
		ShowTotal();
	});
}

void Counter::Show(int type, int id) {
	auto found = id ? Goods::Find(type, id) : std::nullopt;
	node->Show(found.has_value());
	if (!found) return;
	// Has to be compared before `goods` is overwritten, or the two would be equal and the count
	// would carry over to other goods.
	bool isOther = goods.type != found->type || goods.id != found->id;
	goods = *found;
	Put(node, "Icon", IconOf(goods));
	SetText("Name", DescFormat::GetDesc(goods.name));
	SetText("Desc", DescFormat::GetDesc(goods.desc));
	SetText("Limit", Stock::Of(goods).Text());
	bool isGone = Stock::Of(goods).IsOut();
	SetText("Buy/Text", isGone ? Stock::GoneText(goods) : Word(goods.price ? Words::Buy : Words::Claim));
	ShowAsReady(At("Buy"), !isGone);
	// Clears what was said of earlier goods, so a hint has to be set after Show.
	SetHint("");
	ShowContents("Contents", goods);
	auto count = Find<CountControl>("Count");
	// The most that the stock allows is fixed here, but the funds are looked at whenever the
	// control asks. With 10 in stock and money for 3, the range ends at 3.
	count->SetRange(1, [this, most = Stock::MostAtOnce(goods, endless)] {
		auto piece = Purchase::Of(goods.type, goods.id);
		return piece ? piece->MostAffordable(most) : 1;
	});
	count->Set(isOther ? 1 : count->CountInRange());
	count->node->Show(goods.priceType != PriceType::Money);
	ShowTotal();
}

void Counter::ShowTotal() {
	if (auto purchase = Purchase::Of(goods.type, goods.id, Find<CountControl>("Count")->Count()))
		PutPrice(node, *purchase);
}

void Counter::OnClickBuy() {
	auto purchase = Purchase::Of(goods.type, goods.id, Find<CountControl>("Count")->Count());
	// The order matters: `intercept` is asked only for goods that exist and are still to be had,
	// and before any toast about funds.
	if (!purchase || !Stock::Of(goods).Check(purchase->count) || (intercept && intercept())) return;
	bool isDead = LoadPanel::PanelIsActive("DeadPanel");
	// Behind the death panel CheckFunds does not offer the top-up, because the branch below leads
	// there itself.
	if (purchase->CheckFunds(offersTopUp && !isDead))
		goods.type == ShopType::SmallMall ? SmallShopPanel::InitConfirmedUI(*purchase)
		                                  : ShopPanel::InitConfirmedUI(*purchase);
	else if (isDead && purchase->priceType == PriceType::Diamonds && DiamondCount::IsKnown()) {
		constexpr int MailWaits = 4904; // at the title, where he can receive diamonds
		if (MailSystem::MailBoxSystem::MayHoldDiamonds()) Toast(MailWaits);
		ShopPanel::OpenTopUp();
	}
}
