/*
 * Shows the steps of the collection value as a list, with a claim button for the normal and the
 * senior set of each. InitList builds the items once and names them by row id; ShowButtons finds
 * them by that name and refreshes their state, so it needs the list to exist. Clicks go to
 * MuseumRewards, whose answer comes back through Received. A senior claim without the card opens
 * an offer inside the panel, whose price and purchase both depend on CardGoods.
 */
#include "game/modes/museum/rewards/MuseumRewardPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/museum/Museum.h"
#include "game/shop/Goods.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/museum_reward.h"
#include "tables/system_mall_authority_function_def.h"

namespace Museum {

COMPONENT_NAME(MuseumRewardPanel)
SCREEN(MuseumRewardPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

static constexpr const char *Offer = "BuyCollectionCardPanel";

void MuseumRewardPanel::Created() {
	constexpr int CollectionCard = 58;
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("OneKeyReceive", [this] { OnClickOneKeyReceive(); });
	// A delivery may be the collection card or a month card, so the score, the locks and the price
	// are all brought up to date.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { // the card makes the collection worth more, too
		Museum::UpdateScore();
		ShowButtons();
		if (At(Offer)->Shown()) ShowPrice(); // it costs less now that he has a month card
	});
	MuseumShowrooms::showcaseBuilt->Add(*this, [this] { ShowButtons(); }); // it adds to the score
	UpdateChains::dateChanged->Add(*this, [this] { // on which such a card may have run out
		if (At(Offer)->Shown()) ShowPrice();
	});

	// The offer is a part of this panel with its own Ret, so its buttons are looked up below it.
	NodeRef offer = At(Offer);
	for (const char *button : {"Ret", "False", "True"})
		offer->Find<Button>(button)->click.Set([offer] { offer->Show(false); });
	// True both closes the offer and pays: this handler comes on top of the closing one set in the
	// loop.
	offer->Find<Button>("True")->click.Add([] {
		if (auto purchase = Purchase::Of(ShopType::Function, CardGoods())) purchase->Pay();
	});
	offer->Find<Button>("Hint")->click.Set([] { Open<DayAndWeekTaskPanel>(); });
	if (auto *right = CSV::system_mall_authority_function_def::Get(CollectionCard)) {
		offer->Find<Text>("Title")->text = DescFormat::GetDesc(right->name());
		offer->Find<Text>("Desc")->text = DescFormat::GetDesc(right->desc());
	}
	InitList();
}

/// It begins with what has not been claimed yet.
void MuseumRewardPanel::FirstFrame() {
	// The item name is the row id given in InitList. The senior set counts only with the card;
	// without it, each step would look unclaimed and the list would stay at its beginning.
	BringFirstIntoView(Find<Scroll>("Scroll View")->Content(), [](const Node &item) {
		int id = ToInt(item.name);
		return !MuseumRewards::IsReceived(MuseumRewards::Normal, id) ||
		       (MuseumRewards::HasCollectionCard() && !MuseumRewards::IsReceived(MuseumRewards::Senior, id));
	});
}

void MuseumRewardPanel::InitList() {
	NodeRef list = Find<Scroll>("Scroll View")->Content();
	// Old items go first, so that a name stands for one item when ShowButtons looks it up.
	Util::RemoveChildren(list);
	for (const CSV::museum_reward &row : CSV::museum_reward::ms_table) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = AsText(row.id());
		item->Find<Text>("Num")->text = AsText(row.score());
		item->Find<RewardList>("Reward1")->Show(MuseumRewards::Items(MuseumRewards::Normal, row));
		item->Find<RewardList>("Reward2")->Show(MuseumRewards::Items(MuseumRewards::Senior, row));
		// The handlers keep the id by value, because the row variable ends with the loop.
		item->Find<Button>("Button")->click.Set([this, id = row.id()] { OnClickReward(MuseumRewards::Normal, id); });
		item->Find<Button>("Button2")->click.Set([this, id = row.id()] { OnClickReward(MuseumRewards::Senior, id); });
	}
	ShowButtons();
}

void MuseumRewardPanel::ShowButtons() {
	enum { Claim = 2494, CollectionScore = 3082 };
	SetText("Score", Word(CollectionScore) + Word(Words::Colon) + AsText(Museum::Instance->maxScore));
	for (const CSV::museum_reward &row : CSV::museum_reward::ms_table) {
		NodeRef item = Find<Scroll>("Scroll View")->Content()->At(AsText(row.id()));
		item->At("Reached")->Show(MuseumRewards::IsReached(row));
		item->At("Lock")->Show(!MuseumRewards::HasCollectionCard());
		for (auto [set, button] :
		     {std::pair(MuseumRewards::Normal, "Button"), std::pair(MuseumRewards::Senior, "Button2")}) {
			bool isReceived = MuseumRewards::IsReceived(set, row.id());
			// A button is ready when its step is reached and not yet taken. The missing card does
			// not count here: a tap on the senior button must still lead to the offer.
			ShowAsReady(item->At(button), !isReceived && MuseumRewards::IsReached(row));
			item->At(button)->Find<Text>("Text")->text = Word(isReceived ? Words::Claimed : Claim);
		}
	}
	At("OneKeyReceive")->Show(MuseumRewards::IsAnyReceivable());
}

void MuseumRewardPanel::OnClickReward(MuseumRewards::Set set, int id) {
	constexpr int ScoreTooLow = 17920;
	// The order matters: the card is offered only for a set that is not yet taken and whose score
	// is reached, so that buying it makes the set claimable at once.
	if (MuseumRewards::IsReceived(set, id)) return Toast(Words::Claimed);
	if (!MuseumRewards::IsReached(*CSV::museum_reward::Get(id))) return Toast(ScoreTooLow);
	if (set == MuseumRewards::Senior && !MuseumRewards::HasCollectionCard()) return OfferCollectionCard();
	// The answer may come after the panel has closed. The reward is granted in MuseumRewards all
	// the same; only the display is skipped then.
	MuseumRewards::Receive(set, id, [self = Ref(this)](auto &got) {
		if (self) self->Received(got);
	});
}

void MuseumRewardPanel::OnClickOneKeyReceive() {
	MuseumRewards::ReceiveAll([self = Ref(this)](auto &got) {
		if (self) self->Received(got);
	});
}

void MuseumRewardPanel::Received(const Records<PropInfo> &got) {
	ShowButtons();
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), got, 0, "", {});
}

int MuseumRewardPanel::CardGoods() {
	// Asked anew for both the price and the payment, so that each follows the month card as it
	// stands at that moment.
	constexpr int Usual = 1010, WithMonthCard = 1011;
	return MonthCardManager::IsBuyMonthCard ? WithMonthCard : Usual;
}

void MuseumRewardPanel::OfferCollectionCard() {
	At(Offer)->Show(true);
	ShowPrice();
}

void MuseumRewardPanel::ShowPrice() {
	if (auto purchase = Purchase::Of(ShopType::Function, CardGoods()))
		At(Offer)->Find<Text>("Text")->text = purchase->Question();
	// The hint leads to the month card's offer, if at all useful, only while he has none.
	At(Offer)->At("Hint")->Show(!MonthCardManager::IsBuyMonthCard);
}
}
