/*
 * Draws the offers of the present festival as rows and makes the exchanges that the player asks
 * for. HolidayExchange holds the rules and the saved counts; this page only shows them.
 * InitExChange is the one way to draw: it is called on opening and again after each tap on a row's
 * buttons, and finds a row by its name, the offer's id. Only missing rows are cloned, and texts,
 * items and state are then renewed.
 */
#include "game/tasks/daily/ExchangePage.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/ItemLimits.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/daily/HolidayExchange.h"
#include "game/tasks/pass/views/PrizeSlot.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/holiday_def.h"

COMPONENT_NAME(ExchangePage)

namespace {

enum {
	YouGive = 2202,
	HowOften = 2203,
	About = 2204,
	When = 2205,
	YouGet = 2206,
	Traded = 2240,
	SoldOut = 2241,
	NoFestival = 6700
};

constexpr size_t Slots = 3;
constexpr const char *List = "Scroll View/Viewport/Content";

// Null while no festival is on, which the callers check.
const CSV::holiday_def *FestivalNow() { return CSV::holiday_def::Find(ActivitiesModule::GetHappenHolidy()); }

Ref<CountControl> CountIn(const NodeRef &row) { return row->All<CountControl>().at(0); }

} // namespace

std::string ExchangePage::Title() {
	return FestivalNow() ? DescFormat::GetDesc(FestivalNow()->name()) : Word(Words::Exchange);
}

/// Rows that are there stay, with the count that was chosen in them.
void ExchangePage::InitExChange() {
	auto *festival = FestivalNow();
	SetText("Title", Title());
	SetText("T1/Text", Word(About));
	SetText("T2/Text", Word(When));
	SetText("Desc", festival ? DescFormat::GetDesc(festival->desc()) : Word(NoFestival));
	SetText("Desc2", festival ? DescFormat::GetDesc(festival->continue_desc()) : "");
	// Listed gives nothing without a festival, so the loop below would leave old rows standing.
	if (!festival) DeleteNoUsePanel::DeleteChild(At(List), "");
	// Listed also puts the reminders in order, which ShowState reads afterwards.
	for (const HolidayExchange &offer : HolidayExchange::Listed()) {
		NodeRef row = At(List)->Child(AsText(offer.Id()));
		if (!row) row = CloneRow(offer);
		ShowItems(row, offer);
		ShowState(row, offer);
	}
}

NodeRef ExchangePage::CloneRow(const HolidayExchange &offer) {
	NodeRef row = PanelUtil::CloneObj(At("Item"), At(List));
	// InitExChange looks the row up by this name; without it a new one would be cloned at each
	// drawing.
	row->name = AsText(offer.Id());
	row->Find<Text>("T1")->text = Word(YouGive);
	row->Find<Text>("T2")->text = Word(YouGet);
	row->Find<Text>("ExBtn/Text")->text = Word(Words::Exchange);
	// The upper end is a function because it falls with each exchange. It stays at 1 or more to
	// keep the range valid, even if nothing can be afforded; Make then refuses. The offer is
	// captured by value, since the list it came from lives only as long as InitExChange.
	CountIn(row)->SetRange(1, [offer] { return std::max(offer.GetExchangeMaxNum(), 1); });
	row->Find<Button>("ExBtn")->click.Add([this, row, offer] { OnClickExchangeBtn(row, offer); });
	row->Find<Button>("ClickBox")->click.Add([this, offer] {
		offer.Watch(!offer.IsWatched());
		InitExChange();
	});
	return row;
}

void ExchangePage::ShowItems(const NodeRef &row, const HolidayExchange &offer) {
	Costs price = offer.Price();
	auto goods = offer.Goods();
	for (size_t i = 0; i < Slots; i++) {
		NodeRef given = row->At(Format("UseMaterial/{0}", i + 1)), got = row->At(Format("ExProp/{0}", i + 1));
		// A price of two items hides the third slot.
		given->Show(i < price.size());
		if (i < price.size()) given->Get<CostLine>()->Show(price[i]);
		PrizeSlot::Show(got, goods, i);
		got->At("Get")->Show(i < goods.size() && ItemLimits::IsOwnedForGood(goods[i].type, goods[i].id));
	}
}

void ExchangePage::ShowState(const NodeRef &row, const HolidayExchange &offer) {
	// With a limit of 5 and 3 made, this reads 2/5.
	std::string left = offer.IsLimited() ? Format("{0}/{1}", offer.Left(), offer.Limit()) : Word(Words::Unlimited);
	row->Find<Text>("ChooseNum/Title")->text = Format("{0} ({1})", Word(HowOften), left);
	row->Find<Text>("Null")->text = offer.IsSoldOut() ? Word(SoldOut) : "";
	row->At("ExBtn")->Show(!offer.IsSoldOut());
	// Reminds only where the player wants it and can pay for at least one exchange.
	row->At("ExBtn/RedPoint")->Show(offer.IsWatched() && offer.Price().AreMet());
	row->At("ClickBox/ClickGou")->Show(offer.IsWatched());
}

void ExchangePage::OnClickExchangeBtn(const NodeRef &row, const HolidayExchange &offer) {
	auto count = CountIn(row);
	// Kept before the exchange, because the messages need it and StartAnew resets the control.
	int times = count->Count();
	if (ActivitiesModule::GetHappenHolidy() == 0) {
		Toast(NoFestival);
	} else if (offer.Make(times)) {
		Toast(Traded);
		// The product is widened first: 300 of an item times 10,000,000 is more than an int holds.
		for (const Prize &prize : offer.Goods())
			Toast(Format("{0}{1}*{2}", Word(Words::YouGetThese), PropModule::GetPropName(prize.type, prize.id),
			             int64_t(prize.count) * times));
		count->StartAnew();
	} else {
		// If the price for so many is met, it was the limit that refused.
		Toast(offer.Price().Times(times).AreMet() ? Words::TooMany : Costs::NotEnough);
	}
	// Needed after a failure too: if the festival has ended, this empties the list.
	InitExChange();
}
