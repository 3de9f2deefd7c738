/*
 * Plays a wheel of fortune met on the way, first its free spins and then those for diamonds. Init
 * keeps the event, and OnButtonClick decides by its state whether to spin for free, to offer a
 * paid spin or to leave. A paid spin goes through OfferPaidSpin, perhaps the question in Ask, and
 * Pay. Both kinds end in Turn, which moves the wheel to a field that is already settled and then
 * refreshes the texts.
 */
#include "game/modes/lost_land/events/LostLandTurntablePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Toggle.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/save/FileSaveData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/PrizeWheel.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "tables/raffle_def.h"

#include <algorithm>
#include <utility>

COMPONENT_NAME(LostLandTurntablePanel)
SCREEN(LostLandTurntablePanel, .taps = Screen::Guided)

namespace {

// Entries without a number continue from the one before: SpinAgain is 1288, SpinFor 1290 and
// DontAsk 7301. Inserting one shifts those after it.
enum : int {
	FreeSpin = 1122,
	YouGet = 1171,
	SpinsLeft = 1287,
	SpinAgain,
	Price,
	SpinFor,
	FreeSpinsLeft = 7300,
	DontAsk
};
constexpr const char *Reason = "迷失之地轮盘钻石抽取";

} // namespace

void LostLandTurntablePanel::Created() {
	OnClick("True", [this] { OnButtonClick(); });
	OnClick("Ret", [this] { OnClose(); });
	SetText("Ask/DontAsk/Text", Word(DontAsk));
	Find<Toggle>("Ask/DontAsk")->SetQuiet(!System().IsNeedShowRaffleHint);
	auto answer = [this](const char *button, bool isYes) {
		OnClick(button, [this, isYes] {
			At("Ask")->Show(false);
			// The tick means the opposite of the flag, and is kept whichever button was pressed.
			// Consent is recorded only after a yes.
			System().IsNeedShowRaffleHint = !Find<Toggle>("Ask/DontAsk")->On();
			if (!isYes) return;
			System().IsHaveShowRaffleHint = true;
			Pay();
		});
	};
	answer("Ask/True", true);
	answer("Ask/False", false);
	At("Ask")->Show(false);
}

void LostLandTurntablePanel::Init(int index) {
	// As an unsigned number -1 becomes huge, so a single comparison rejects indices on both sides
	// of the list.
	if (size_t(index) >= Land().EventList.size()) return OnClose();
	// The event itself is kept and not its index, as the list may change while the panel is open;
	// Leave looks up its place again.
	event = Land().EventList[index];
	auto *wheel = WheelOfFortune(event).Row();
	// An event whose wheel has no row can't be played, so it is deleted and not just closed.
	if (!wheel) return Leave();
	auto places = Find<PrizeWheel>("Wheel")->Build(std::vector<int>(wheel->item_ids().size(), 1), -1);
	for (int i = 0; i < int(places.size()); i++)
		ItemCells::Fill(places[i]->At("Item"), wheel->item_types()[i], wheel->item_ids()[i], wheel->item_nums()[i]);
	Refresh();
}

void LostLandTurntablePanel::Refresh() {
	WheelOfFortune wheel(event);
	// Paid spins count only once the free ones are used up, in the same order as in OnButtonClick.
	bool isFree = wheel.FreeSpins() > 0, isPaid = !isFree && wheel.PaidSpins() > 0;
	SetText("Spins", isPaid ? Word(SpinsLeft) + AsText(wheel.PaidSpins())
	                        : Word(FreeSpinsLeft) + AsText(std::max(wheel.FreeSpins(), 0)));
	SetText("Winnings/Viewport/Content/Text", wheel.Winnings());
	At("Null")->Show(wheel.Winnings().empty());
	Uncovered::Keep(Find<Text>("Price"), [price = isPaid ? wheel.Row()->diamonds() : 0] {
		return price ? Word(Price) + DiamondCount::Price(price) : "";
	});
	SetText("True/Text", Word(isFree ? FreeSpin : isPaid ? SpinAgain : Words::Confirm));
}

void LostLandTurntablePanel::OnButtonClick() {
	// A click during a turn is ignored, so that a second spin can't start while the wheel still
	// moves.
	if (turning.Running()) return;
	if (!event) return OnClose();
	WheelOfFortune wheel(event);
	if (wheel.FreeSpins() > 0)
		turning = Run(Turn(wheel.SpinForFree()));
	else if (wheel.PaidSpins() > 0)
		OfferPaidSpin();
	else
		Leave();
}

/// Asks until he has agreed once.
void LostLandTurntablePanel::OfferPaidSpin() {
	// Either flag is enough to skip the question: the player ticked it away, or has already
	// agreed.
	if (!System().IsNeedShowRaffleHint || System().IsHaveShowRaffleHint) return Pay();
	SetText("Ask/Desc", Format(Word(SpinFor), WheelOfFortune(event).Row()->diamonds()));
	At("Ask")->Show(true);
}

void LostLandTurntablePanel::Pay() {
	int price = WheelOfFortune(event).Row()->diamonds();
	if (!Purchase::CheckDiamonds(price)) return;
	// The callback holds its own copy of the event and the price, so the paid spin is carried out
	// even if the panel has closed meanwhile. Only the turning of the wheel needs the panel.
	Purchase::PayDiamonds(price, Reason, [self = Ref(this), event = event, price] {
		int field = WheelOfFortune(event).SpinForDiamonds();
		TalkingDataMoudle::GamePurchaseMonitor(Reason, 1, price);
		if (self) self->turning = self->Run(self->Turn(field));
	});
}

Task LostLandTurntablePanel::Turn(int field) {
	auto wheel = Find<PrizeWheel>("Wheel");
	wheel->untold = [row = WheelOfFortune(event).Row(), field] {
		Toast(Word(YouGet) + PropModule::GetPropName(row->item_types()[field], row->item_ids()[field]) + "*" +
		      AsText(row->item_nums()[field]));
	};
	// One pass per frame, moving the wheel by the time step towards the field until it stands
	// still.
	for (wheel->Push(); !wheel->IsStill();) {
		co_await NextFrame();
		wheel->RunOut({field}, Clock::Step());
	}
	// The announcement is taken out of the wheel before it is called, so that it is not left there
	// to be made a second time.
	std::exchange(wheel->untold, {})();
	// Waits for the end of the turn, so the texts on the panel don't give the prize away while the
	// wheel is still moving.
	Refresh();
}

/// Whoever leaves without a free spin gives up the others.
void LostLandTurntablePanel::OnClose() { event && event->UseTimes <= 0 ? Leave() : LoadPanel::ClosePanel(node); }

void LostLandTurntablePanel::Leave() {
	auto &events = Land().EventList;
	// DeleteEvent wants an index, which is worked out here from the event's present place. An
	// event no longer in the list needs no deleting, and the panel just closes.
	if (auto place = std::ranges::find(events, event); place != events.end())
		LostLandModule::DeleteEvent(int(place - events.begin()));
	LoadPanel::ClosePanel(node);
}
