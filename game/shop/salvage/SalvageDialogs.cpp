// The dialogs within the salvage's screen: buying tickets, and the odds.

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/encounters/rules/Chance.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/shop/salvage/SalvagePanel.h"
#include "game/ui/widgets/CountControl.h"

#include <algorithm>

namespace {
enum { AboutOdds = 2429 };
std::string Percent(double chance) { return Fixed(chance, 2) + "%"; }
} // namespace

void SalvagePanel::BindDialogs() {
	HidesOn("Buy", {"Ret", "False"});
	HidesOn("Odds", {"Ret"});
	HidesOn("Tips", {"Ret", "False"});
	Find<CountControl>("Buy/Count")->changed.Add([this](int) { SetExchangePanelCount(); });
	OnClick("Buy/True", &SalvagePanel::OnClickConfirmDiamondToCurrency);
	// The buttons are named by group number, the same numbers that InitProbabilityPropPanel gives
	// its tabs.
	for (int group : {SalvageDraw::Rare, SalvageDraw::Good, SalvageDraw::Common})
		OnClick(Format("Odds/{0}", group), [this, group] { InitProbabilityPropPanel(group); });
}

void SalvagePanel::OpenInsufficientPropsTipsPanel(int rolls) {
	if (!pool) return;
	At("Tips")->Show(true);
	Tap(node, "Tips/True", [this, rolls] { OnClickOpenInsufficientPropsPanel(rolls); });
}

void SalvagePanel::OnClickOpenInsufficientPropsPanel(int rolls) {
	// Remembered until the purchase succeeds; 0 means that no draw follows it.
	rollsAfterPurchase = rolls;
	for (const char *view : {"Tips", "Result"}) At(view)->Show(false);
	At("Buy")->Show(true);
	int price = Pool().TicketPrice();
	auto control = Find<CountControl>("Buy/Count");
	// With 320 diamonds and a price of 50 the limit is 6. A price of 0 is not divided by, and the
	// limit stays at least 1 so that the range is not empty.
	control->SetRange(
	    1, [price] { return std::max(price > 0 ? BackpackModule::GetPropNum(Items::Diamond) / price : 0, 1); });
	// Proposes the missing tickets: 10 needed and 3 owned give 7. For 0 rolls the difference is 0
	// or less, so 1 is proposed.
	control->Set(std::max(Pool().Tickets(rolls).count - Pool().Tickets(rolls).Owned(), 1));
	// The proposal may be more than the diamonds allow, so it is brought into the range.
	control->Set(control->CountInRange());
	SetExchangePanelCount();
}

void SalvagePanel::OnClickConfirmDiamondToCurrency() {
	// The callback holds a Ref and checks it, as the panel may be closed before the purchase is
	// done.
	Pool().BuyTickets(Find<CountControl>("Buy/Count")->Count(), [self = Ref(this)] {
		if (!self || !self->Active()) return;
		self->At("Buy")->Show(false);
		self->UpdateCount();
		// The waiting draw is cleared as it is read, so one purchase starts it once at most. If
		// fewer tickets were bought than it needs, it is dropped.
		if (int rolls = std::exchange(self->rollsAfterPurchase, 0); rolls && self->Pool().Tickets(rolls).IsMet())
			self->OnClickDraw(rolls);
	});
}

void SalvagePanel::SetExchangePanelCount() {
	Cost ticket = Pool().Tickets(1);
	int count = Find<CountControl>("Buy/Count")->Count();
	PutItem(At("Buy/Item"), ticket.type, ticket.id, count);
	SetText("Buy/Name", PropModule::GetPropName(ticket.type, ticket.id));
	PutPrice(At("Buy"),
	         {.count = count, .priceType = PriceType::Diamonds, .price = Pool().TicketPrice(), .item = Items::Diamond});
}

void SalvagePanel::InitHelp() {
	At("Odds")->Show(true);
	SetText("Odds/Desc", Word(AboutOdds) + "\n" + DescFormat::GetDesc(pool->probability_desc()));
	InitProbabilityPropPanel(SalvageDraw::Rare);
}

void SalvagePanel::InitProbabilityPropPanel(int group) {
	// The names are in the order of the groups, so counting up from Rare pairs each with its
	// number; a group put between them would shift the rest.
	int tab = SalvageDraw::Rare;
	for (std::string_view name : {pool->group2_name(), pool->group3_name(), pool->group4_name()}) {
		PutTab(At(Format("Odds/{0}", tab)),
		       DescFormat::GetDesc(name) + Word(Words::Colon) + Percent(Pool().Chance(tab)), tab == group);
		tab++;
	}
	Empty("Odds/List");
	SalvageDraw::Entries entries = Pool().Of(group);
	for (int i = 0; i < entries.types.size(); i++) {
		NodeRef cell = AddEntry("Odds/List", i);
		PutItem(cell, entries.types[i], entries.ids[i], entries.counts[i]);
		Put(cell, "Name", PropModule::GetPropName(entries.types[i], entries.ids[i]));
		// The odds come from the same rules object that rolls the draw, so a change of the rules
		// must keep Chance and GetExtractItem in step.
		Put(cell, "Chance", Percent(Pool().Chance(group, i)));
	}
}
