/*
 * Shows the wheel of a festival and runs its draws. InitWheelDisc takes the id of the draw and
 * fills the places; the buttons then lead to DrawOut, which pays and gives through
 * FestivalWheel::Draw before anything moves. Spin turns the pointer as a task over many frames,
 * and ShowPrizes tells the result at its end. IsDraw is the state these share: while it is set, no
 * second draw starts and the places are not rebuilt.
 */
#include "game/modes/festivals/holiday/FestivalWheelPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/FestivalPanel.h"
#include "game/modes/festivals/holiday/FestivalWheel.h"
#include "game/shop/cards/PrizeWheel.h"
#include "game/shop/mall/traders/TimePropExchangePanel.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "tables/holiday_draw_def.h"

#include <algorithm>

COMPONENT_NAME(FestivalWheelPage)

static const Sprite *FrameOf(int quality) {
	// Qualities outside 1 to 3 are pulled to the nearest frame, so 0 gives the first and 5 the
	// last, and the index stays within the array.
	constexpr const char *Frames[] = {"WhileBox", "BlueBox", "RedBox"};
	return LoadSprite::GetCommen(Frames[std::clamp(quality, 1, 3) - 1]);
}

static void ShowHint(int draw, int place) {
	// Needs a row that exists and a place taken from Draw, because neither is checked here.
	auto &row = *FestivalWheel(draw).Row();
	DropModule::ShowHint(row.draw_type()[place], row.draw_id()[place], row.draw_num()[place]);
}

void FestivalWheelPage::Created() {
	wheel = Find<PrizeWheel>("Wheel");
	// The centre of the wheel is a second button for a single draw.
	for (const char *button : {"Once", "Wheel/Centre"}) OnClick(button, [this] { DrawOut(1); });
	OnClick("Ten", [this] { DrawOut(10); });
	OnClick("Help", [this] { InitProbabilityUI(); });
	Uncovered::screens->Add(*this, [this] {
		// Until InitWheelDisc has run, draw is 0 and there is no price to show.
		if (draw) ShowTickets();
	});
	HidesOn("Odds", {"Ret"});
	HidesOn("Result", {"Ret", "True"});
}

void FestivalWheelPage::Shown() {
	for (const char *window : {"Odds", "Result"}) At(window)->Show(false);
}

void FestivalWheelPage::InitWheelDisc(int ShopID) {
	enum { DrawOnce = 2477, DrawTen = 2315 };
	// Building the places anew would pull them from under the turning pointer, so during a spin
	// just the tickets are brought up to date.
	if (IsDraw) return ShowTickets();
	draw = ShopID;
	FestivalWheel prizes(draw);
	for (const char *button : {"Once/Text", "Wheel/Centre/Text"}) SetText(button, Word(DrawOnce));
	SetText("Ten/Text", Word(DrawTen));
	// A row that does not exist has a count of 0, so nothing is built and the loop below never
	// touches Row().
	auto places = wheel->Build(std::vector<int>(prizes.Count(), 1), -1);
	for (int i = 0; i < int(places.size()); i++) {
		ItemCells::Fill(places[i]->At("Item"), prizes.Row()->draw_type()[i], prizes.Row()->draw_id()[i],
		                prizes.Row()->draw_num()[i]);
		places[i]->Find<Image>("Item")->sprite = FrameOf(prizes.Row()->draw_color()[i]);
		places[i]->Find<Text>("Left")->text = "";
	}
	ShowTickets();
}

void FestivalWheelPage::ShowTickets() {
	enum { Owned = 2478, EachDraw = 2486 };
	// The price of one draw, so the red point tells that a single draw can be paid, not ten.
	Costs price = FestivalWheel(draw).Price(1);
	if (price.empty()) return;
	std::string ticket = PropModule::GetPropName(price[0].type, price[0].id);
	SetText("Price", Format(Word(EachDraw), price[0].count) + ticket);
	SetText("Owned", Format(Word(Owned), ticket) + AsText(price[0].Owned()));
	At("Once/RedPoint")->Show(price.AreMet());
}

void FestivalWheelPage::DrawOut(int times) {
	// An open exchange panel blocks further draws too, since a draw would change the number of
	// tickets it was opened for.
	if (IsDraw || TimePropExchangePanel::Me) return; // which has counted the tickets that he lacks
	FestivalWheel prizes(draw);
	Costs price = prizes.Price(times);
	if (!price.AreMet()) {
		Toast(Costs::NotEnough);
		// Asks for just the shortfall: with a price of 10 and 7 owned, the panel is opened for 3.
		// An empty price has no ticket to exchange, so it ends with the toast.
		if (auto exchange = price.empty() ? nullptr : Open<TimePropExchangePanel>())
			exchange->Init(price[0].type, price[0].id, price[0].count - price[0].Owned(), [self = Ref(this), times] {
				if (self) self->DrawOut(times);
			});
		return;
	}
	std::vector<int> drawn = prizes.Draw(times);
	// The tickets are already gone and the prizes given, so the new count is shown before the
	// pointer starts.
	ShowTickets();
	if (!drawn.empty()) Run(Spin(drawn));
}

Task FestivalWheelPage::Spin(std::vector<int> drawn) {
	constexpr float LongestStep = 1 / 30.0f;
	IsDraw = true;
	// Captures copies and not the page, so it does not depend on the page still being there. Spin
	// empties it before ShowPrizes, or the same prizes could be told twice.
	wheel->untold = [draw = draw, drawn] {
		for (int place : drawn) ShowHint(draw, place);
	};
	wheel->Push();
	while (!wheel->IsStill()) {
		co_await NextFrame();
		// The pointer stops at the first prize even when ten were drawn. A slow frame of half a
		// second counts as 1/30 s, so the wheel does not leap ahead after a hitch.
		wheel->RunOut({drawn[0]}, std::min(float(Clock::Step()), LongestStep));
	}
	// Must be cleared before ResetUI below, since InitWheelDisc does no more than refresh the
	// tickets while it is set.
	IsDraw = false;
	wheel->untold = {};
	ShowPrizes(drawn);
	if (*FestivalPanel::Me) FestivalPanel::Me->ResetUI();
}

void FestivalWheelPage::ShowPrizes(const std::vector<int> &drawn) {
	if (drawn.size() == 1) return ShowHint(draw, drawn[0]);
	auto &row = *FestivalWheel(draw).Row();
	At("Result")->Show(true);
	SetText("Result/Title", Word(Words::LookWhatYouGot));
	Empty("Result/List");
	// One entry for each draw, so a place that was hit twice is listed twice.
	for (int i = 0; i < int(drawn.size()); i++) {
		int place = drawn[i], type = row.draw_type()[place], id = row.draw_id()[place];
		NodeRef entry = AddEntry("Result/List", i);
		entry->Get<Image>()->sprite = FrameOf(row.draw_color()[place]);
		PutItem(entry, type, id, row.draw_num()[place]);
		Put(entry, "Name", PropModule::GetPropName(type, id));
	}
}

/// The prizes with their chances, the common ones first.
void FestivalWheelPage::InitProbabilityUI() {
	enum { FirstQuality = 2482, TheOdds = 2485 };
	constexpr int Qualities = 3;
	FestivalWheel prizes(draw);
	At("Odds")->Show(true);
	SetText("Odds/Title", Word(TheOdds));
	Empty("Odds/List");
	// One pass over the places for each quality sorts the list, and keeps the table's order within
	// a quality. A place with a quality outside 1 to 3 is not listed.
	for (int quality = 1; quality <= Qualities; quality++)
		for (int i = 0; i < prizes.Count(); i++) {
			auto &row = *prizes.Row();
			if (row.draw_color()[i] != quality) continue;
			NodeRef entry = AddEntry("Odds/List", i);
			entry->Get<Image>()->sprite = FrameOf(quality);
			PutItem(entry, row.draw_type()[i], row.draw_id()[i], row.draw_num()[i]);
			Put(entry, "Quality", Word(FirstQuality + quality - 1));
			// draw_pr counts hundredths of a percent: 125 is shown as 1.25%.
			Put(entry, "Chance", Fixed(float(row.draw_pr()[i]) / 100, 2) + "%");
		}
}
