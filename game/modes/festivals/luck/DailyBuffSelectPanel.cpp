/*
 * Offers a few buffs as cards, of which the player takes one, refreshes them all or skips. The
 * offer itself lives in DailyBuffModule; the panel copies it into buffIDList and adds the chosen
 * index. A refresh pays first, then replaces the offer and turns the cards over in Flip. Taking a
 * buff goes straight to AddBuff, or through DailyBuffReplacePanel when the list is full.
 */
#include "game/modes/festivals/luck/DailyBuffSelectPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/currency/CurrencyMananger.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/festivals/luck/DailyBuffReplacePanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "tables/Daily_buff_def.h"

COMPONENT_NAME(DailyBuffSelectPanel)

using DailyBuff::BuffUpdataTypeEnum;
using DailyBuff::DailyBuffModule;

namespace {

// Hint follows Title, so it is text 3622.
enum { Free = 2346, Refresh = 3482, Title = 3621, Hint };
constexpr int CardsShown = DailyBuffModule::buffMaxShowCount;

std::string CardPath(int index) { return Format("Cards/{0}", index + 1); }

void Report(const char *what) { TalkingDataMoudle::GameMonitorByKeyValuePair("每日Buff", what, "*"); }

} // namespace

void DailyBuffSelectPanel::Created() {
	// Before BeginChoice, which compares the offer with the held buffs and so needs the expired
	// ones gone.
	DailyBuffModule::Instance->ClearBuffByTime();
	DailyBuffModule::Instance->BeginChoice();
	SetText("Title", Word(Title));
	SetText("Hint", Word(Hint));
	SetText("Skip/Text", Word(Words::Skip));
	SetText("RefreshAD/Text", Format("{0} ({1})", Word(Refresh), ToLower(Word(ForAnAdvert))));
	OnClick("Help", OnClickHelp);
	OnClick("Skip", [this] { OnClickSkip(); });
	OnClick("RefreshAD", [this] { OnClickRefreshByAD(); });
	OnClick("RefreshDiamond", [this] { OnClickRefreshByDiamond(); });
	OnClick("Receive", [this] { OnClickReceive(); });
	InitBuffContent();
	Uncovered::screens->Add(*this, [this] { ShowButton(); });
}

void DailyBuffSelectPanel::InitBuffContent() {
	buffIDList = DailyBuffModule::Instance->offered;
	// The index belongs to the old cards and would point at another buff in a new offer.
	ClickIndex = -1;
	for (int i = 0; i < CardsShown; i++) {
		NodeRef card = At(CardPath(i));
		// An offer can be shorter than the row of cards; the rest are hidden and not filled.
		card->Show(i < int(buffIDList.size()));
		if (i >= int(buffIDList.size())) continue;
		ShowBuff(card, buffIDList[i], [this, i] { OnClickBuffItem(i); });
		// The price is given as a function and not as a text, so that it can be worked out again.
		// It captures the id, as buffIDList may change.
		Uncovered::Keep(card->Find<Text>("Price"), [buff = buffIDList[i]] {
			auto *row = CSV::Daily_buff_def::Get(buff);
			bool takesDiamonds = row && CurrencyTypeEnum(row->price_type()) == CurrencyTypeEnum::diamond;
			return takesDiamonds ? DiamondCount::Price(row->price()) : PriceOr(Free, buff);
		});
	}
	ShowButton();
}

void DailyBuffSelectPanel::OnClickBuffItem(int index) {
	// During the turn the cards are about to change, and a tap could choose a buff that is no
	// longer there.
	if (isFlipping) return;
	ClickIndex = index;
	for (int i = 0; i < int(buffIDList.size()); i++) At(CardPath(i) + "/Click")->Show(i == index);
	ShowButton();
}

void DailyBuffSelectPanel::ShowButton() {
	bool isChosen = ClickIndex >= 0;
	SetText("Owned", OwnedText());
	// The price is read from paidOffers each time, so it rises after each refresh paid with
	// diamonds; adverts do not raise it.
	SetText("RefreshDiamond/Text",
	        Format("{0} ({1})", Word(Refresh), DiamondCount::OutOf(RefreshPrice()) + Word(Words::DiamondsUnit)));
	SetText("NoChoice", isChosen ? "" : Word(Words::PickOne));
	At("Receive")->Show(isChosen);
	// buffIDList is read only with a choice made, as an index of -1 would be out of range.
	if (isChosen) SetText("Receive/Text", PriceOr(Words::Claim, buffIDList[ClickIndex]));
}

/// Nobody loses by a slip of his finger what he has paid for, or has watched an advert for.
void DailyBuffSelectPanel::OnClickSkip() {
	constexpr int PaidCardsGo = 20262; // a text
	auto skip = [self = Ref(this)] {
		// The question may be answered after this panel has gone, and then the offer is left
		// alone.
		if (!self) return;
		DailyBuffModule::Instance->EndChoice();
		LoadPanel::ClosePanel(self->node);
	};
	const DailyBuffModule &luck = *DailyBuffModule::Instance;
	// The counters are reset with each free offer, so cards that cost nothing are skipped without
	// a question.
	if (luck.paidOffers + luck.watchedOffers == 0) return skip();
	if (auto question = Open<SmallHintPanel>()) question->Init(Word(Words::Note), Word(PaidCardsGo), skip);
}

// A new offer

int DailyBuffSelectPanel::RefreshPrice() { return DiamondPrice + PriceRise * DailyBuffModule::Instance->paidOffers; }

void DailyBuffSelectPanel::OnClickRefreshByAD() {
	if (isFlipping) return;
	CurrencyMananger::DeleteCurrency(CurrencyTypeEnum::ad, 0, 1, [self = Ref(this)](bool paid) {
		if (!paid) return;
		// Done even if the panel has closed meanwhile: the paid offer is kept in the module, and
		// BeginChoice finds it at the next opening.
		DailyBuffModule::Instance->OfferAnew(BuffUpdataTypeEnum::AD);
		Report("广告刷新");
		if (self) self->Run(self->Flip());
	});
}

void DailyBuffSelectPanel::OnClickRefreshByDiamond() {
	if (isFlipping) return;
	// The price is fixed here, before OfferAnew raises paidOffers, so the payment matches what the
	// button shows.
	CurrencyMananger::DeleteCurrency(CurrencyTypeEnum::diamond, 0, RefreshPrice(), [self = Ref(this)](bool paid) {
		if (!paid) return;
		DailyBuffModule::Instance->OfferAnew(BuffUpdataTypeEnum::Diamond);
		Report("钻石刷新");
		if (self) self->Run(self->Flip());
	});
}

Task DailyBuffSelectPanel::Flip() {
	constexpr float HalfTurn = 0.2f;
	auto turn = [this](float width) {
		for (int i = 0; i < CardsShown; i++) At(CardPath(i))->scale.x = width;
	};
	isFlipping = true;
	// Narrows the cards to nothing: after 0.1 s of 0.2 they have half their width.
	for (float time = 0; time < HalfTurn; time += float(Clock::Step())) turn(1 - time / HalfTurn), co_await NextFrame();
	// The cards are exchanged while they are at their narrowest, so the change is hardly seen.
	InitBuffContent();
	for (float time = 0; time < HalfTurn; time += float(Clock::Step())) turn(time / HalfTurn), co_await NextFrame();
	// The loop stops short of the end, for example at 0.19 of 0.2 s with a width of 0.95, so full
	// width is set explicitly.
	turn(1);
	isFlipping = false;
}

// Taking one

void DailyBuffSelectPanel::OnClickReceive() {
	// Nothing chosen, a turn in progress and a buff without a row all end here as null.
	auto *row = ClickIndex >= 0 && !isFlipping ? CSV::Daily_buff_def::Get(buffIDList[ClickIndex]) : nullptr;
	if (!row) return;
	if (DailyBuffModule::Instance->BuffIsFull()) {
		// Nothing is paid yet; the replace panel takes the price itself.
		if (auto panel = Open<DailyBuffReplacePanel>()) panel->Init(row->id());
		return;
	}
	// Checked before payment, so that no price is taken for a buff AddBuff would refuse.
	if (!DailyBuffModule::Instance->CanAdd(row->id())) return;
	auto take = [id = row->id()](bool paid) {
		// AddBuff checks again, since the held buffs may have changed during the payment. The
		// panel is closed by name because the callback does not hold it.
		if (paid && DailyBuffModule::Instance->AddBuff(id)) LoadPanel::ClosePanel("DailyBuffSelectPanel");
	};
	if (CurrencyTypeEnum(row->price_type()) == CurrencyTypeEnum::free) return take(true);
	CurrencyMananger::DeleteCurrency(CurrencyTypeEnum(row->price_type()), 0, row->price(), take,
	                                 [id = row->id()] { return !DailyBuffModule::Instance->CanAdd(id); });
}
