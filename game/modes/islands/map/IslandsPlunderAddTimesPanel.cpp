/*
 * Offers one more try of the day, or one more place, for diamonds, and beside it a card that
 * brings more. One of the two Init methods takes price and texts from the shared IslandsPlunder
 * state and hands them to Show, which keeps kind and price for the buttons. Buying goes through a
 * question, a count of the diamonds and a request. Only a successful answer lowers the diamonds
 * and replaces the player's island info, and then tells the other screens through changed.
 */
#include "game/modes/islands/map/IslandsPlunderAddTimesPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/save/FileSaveData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/clock/UpdateChains.h"

#include <algorithm>

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderAddTimesPanel)
SCREEN(IslandsPlunderAddTimesPanel, .taps = Screen::Guided)

void IslandsPlunderAddTimesPanel::Created() {
	SetText("Title", Word(Words::Note));
	SetText("Ways", Word(Words::WhereToFindIt));
	SetText("2/Go/Text", Word(Words::GoThere));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("1/Go", [this] { OnClickBuy(); });
	UpdateChains::dateChanged->Add(*this, [this] { LoadPanel::ClosePanel(node); }); // he has new ones
	OnClick("2/Go", [this] { OnClickCard(); });
}

void IslandsPlunderAddTimesPanel::Init_AddDayFightTimes() {
	enum : int { NoTries = 2932, MonthCard = 2933, NeedsPlace = 20640 };
	const UserIslandInfo &info = IslandsPlunder::Instance->userIslandInfo;
	std::string desc = Word(NoTries);
	if (info.PlacesTaken() >= info.occupyLimit) desc += "\n" + Word(NeedsPlace); // a try alone is of no use then
	// With no prices in timesPay the buying half stays hidden, and the card half is hidden once he
	// has the month card.
	Show(IslandsPlunder::OneTry, std::move(desc), IslandsPlunder::Instance->GetAddCountDiamond(),
	     !IslandsPlunder::Instance->timesPay.empty(),
	     Format(Word(MonthCard), IslandsPlunder::Instance->monthCardIncrease), *MonthCardManager::IsBuyMonthCard);
}

void IslandsPlunderAddTimesPanel::Init_OccupyLimit() {
	enum : int { NoPlaces = 2934, VIPCard = 2935 };
	const UserIslandInfo &info = IslandsPlunder::Instance->userIslandInfo;
	// Two limits meet here: that of info is the player's own, the other is the highest there can
	// be. With 3 of 3 the panel closes before anything is filled in; with 2 of 3 it goes on.
	if (info.occupyLimit >= IslandsPlunder::Instance->occupyLimit) return LoadPanel::ClosePanel(node);
	// A place is sold only while fewer have been bought than diamondsIncreaseLimit. With a limit
	// of 2 it is offered after none or one, and no longer after two.
	Show(IslandsPlunder::OnePlace, Format(Word(NoPlaces), IslandsPlunder::Instance->occupyLimit),
	     IslandsPlunder::Instance->increasePay, info.payOccupyTimes < IslandsPlunder::Instance->diamondsIncreaseLimit,
	     Format(Word(VIPCard), IslandsPlunder::Instance->VIPIncrease), FileSaveData::Me->GProperty.Vip.IsBuyVIP);
}

// Common to both offers. Each half is shown or hidden by itself, so with nothing for sale and the
// card already owned only the description is left.
void IslandsPlunderAddTimesPanel::Show(IslandsPlunder::TimesType what, std::string desc, int cost, bool isSold,
                                       std::string card, bool hasCard) {
	constexpr int Pay = 2826;
	type = what;
	price = cost;
	SetText("Desc", std::move(desc));
	At("1")->Show(isSold);
	Uncovered::Keep(Find<Text>("1/Text"), [cost] { return Format("{0} ({1})", Word(Pay), DiamondCount::Price(cost)); });
	SetText("1/Go/Text", Word(Words::Confirm));
	At("2")->Show(!hasCard);
	SetText("2/Text", std::move(card));
}

void IslandsPlunderAddTimesPanel::OnClickBuy() {
	enum : int { BuyTry = 2850, BuyPlace = 2851 };
	// Kind and price are copied and the panel is held through Ref, because it may be gone when the
	// answer comes. The purchase is booked all the same; only the closing at the end needs the
	// panel.
	auto bought = [self = Ref(this), type = type, price = price](const Json &answer) {
		int code = answer["code"].Int();
		if (code == 10775 || code == 10101) return DiamondCount::Refused(answer);
		if (NetServices::CodeOf(answer) != NetServices::Codes::Done) return Refusals::TellCode(answer);
		int &diamonds = FileSaveData::Me->GProperty.Diamond;
		// The count on this side is lowered by hand and kept from going below zero: 50 less a
		// price of 60 gives 0.
		diamonds = std::max(diamonds - price, 0);
		// The new info has to be in place before changed runs, since the screens that listen
		// redraw from it.
		IslandsPlunder::Instance->userIslandInfo.Init(answer["userIslandInfo"]);
		(*IslandsPlunder::changed)();
		PurchaseDropModule::SaveNow();
		TalkingDataMoudle::GameMonitorByKeyValuePair(
		    "群岛掠夺", type == IslandsPlunder::OneTry ? "钻石购买挑战次数" : "钻石购买同时占领次数", "*");
		if (self) LoadPanel::ClosePanel(self->node);
	};
	auto buy = [=, type = type, price = price] {
		// Counted when he confirms, not when the question opens, as he may have spent some in
		// between. With too few no request is sent.
		if (BackpackModule::GetPropNum(Items::Diamond) < price) return void(DiamondCount::Refuse());
		IslandsPlunder::Instance->AddDayFightTimes(type, bought);
	};
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	question->Init_2(Word(Words::Note), Format(Word(type == IslandsPlunder::OneTry ? BuyTry : BuyPlace), price),
	                 Word(Words::OK), Word(Words::Cancel), buy);
	question->GoWithToday();
}

// A try leads to the tasks, a place to the shop. The panel closes in either case, even when the
// other screen did not open.
void IslandsPlunderAddTimesPanel::OnClickCard() {
	if (type == IslandsPlunder::OneTry)
		Open<DayAndWeekTaskPanel>();
	else if (auto shop = Open<ShopPanel>())
		shop->Init(1, 2, 0);
	LoadPanel::ClosePanel(node);
}

} // namespace IslandsPlunder
