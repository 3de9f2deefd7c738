#include "game/modes/festivals/assassin/AssassinTurntable.h"

#include "engine/base/Texts.h"
#include "engine/ui/Toggle.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/assassin/IslandAssassinMainPanel.h"
#include "game/modes/festivals/assassin/ReceiveAndView.h"
#include "game/shop/cards/PrizeWheel.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/Toast.h"

#include <algorithm>
#include <map>

COMPONENT_NAME(AssassinTurntable)

static Global<bool> skipsSpin; ///< as it was ticked last

static IslandAssassin::HolidyDraw &Prizes() { return IslandAssassin::IslandAssassin::Instance->holidyDraw; }

static void TellIfDoubled(const std::vector<IslandAssassin::DrawItem> &won) {
	using Event = IslandAssassin::IslandAssassin;
	if (std::ranges::any_of(won, [](auto &prize) { return Event::Arriving(prize.type, prize.id, 1) > 1; }))
		Toast(Event::ItIsDoubled);
}

/// Each kind of prize once.
static void ShowHints(const std::vector<IslandAssassin::DrawItem> &won) {
	TellIfDoubled(won);
	std::map<std::pair<int, int>, int> sums;
	for (const auto &prize : won) sums[{prize.type, prize.id}] += prize.num;
	for (const auto &[item, count] : sums) DropModule::ShowHint(item.first, item.second, count);
}

void AssassinTurntable::Created() {
	wheel = Find<PrizeWheel>("Wheel");
	for (int times : {1, 10, 50, 100}) OnClick(Format("Draw/{0}", times), [this, times] { DrawOut(times); });
	Find<Toggle>("Skip")->SetQuiet(skipsSpin);
	Find<Toggle>("Skip")->changed.Add([](bool isOn) { skipsSpin = isOn; });
	OnClick("Tickets", [tickets = Find<Purse>("Tickets")] {
		PropInfoPanel::Show(tickets->type, tickets->id, BackpackModule::GetPropNum(tickets->type, tickets->id));
	});
}

void AssassinTurntable::InitTurntable() {
	MaterialNum();
	if (isTurning) return;
	drawItems = Prizes().GetDrawTool();
	std::vector<int> weights;
	for (const auto &prize : drawItems) weights.push_back(prize.probablilty);
	auto places = wheel->Build(weights, -1);
	for (size_t i = 0; i < places.size(); i++) {
		const auto &prize = drawItems[i];
		int count = IslandAssassin::IslandAssassin::Arriving(prize.type, prize.id, prize.num);
		ItemCells::Fill(places[i]->At("Item"), prize.type, prize.id, count);
		places[i]->Find<Text>("Left")->text = prize.inventory > 0 ? AsText(prize.inventory) : "";
	}
	// It explains these numbers; where none is left, it would seem to mean those on the pictures.
	At("Tip")->Show(std::ranges::any_of(drawItems, [](auto &prize) { return prize.inventory > 0; }));
}

void AssassinTurntable::MaterialNum() {
	Costs price = Prizes().Price(1);
	At("Tickets")->Show(!price.empty());
	if (price.empty()) return;
	auto tickets = Find<Purse>("Tickets");
	tickets->type = price[0].type;
	tickets->id = price[0].id;
}

void AssassinTurntable::DrawOut(int times) {
	if (isTurning) return;
	if (!Prizes().Price(times).AreMet()) {
		Toast(Costs::NotEnough);
		return IslandAssassinMainPanel::Me->OnClickDetails();
	}
	isTurning = true; // a level that rises with it shows the screen anew, and the wheel would tell what is left
	auto won = Prizes().Draw(times);
	isTurning = false;
	MaterialNum();
	if (won.empty()) return;
	if (skipsSpin) {
		Reward(won);
		InitTurntable();
	} else {
		Run(Spin(won));
	}
}

Task AssassinTurntable::Spin(std::vector<IslandAssassin::DrawItem> won) {
	constexpr float LongestStep = 1 / 30.0f, SecondsToLook = 1;
	auto last = std::ranges::find(drawItems, won.back().index, &IslandAssassin::DrawItem::index);
	isTurning = true;
	wheel->untold = [won] { ShowHints(won); };
	if (last != drawItems.end()) wheel->Push();
	while (!wheel->IsStill()) {
		co_await NextFrame();
		wheel->RunOut({int(last - drawItems.begin())}, std::min(float(Clock::Step()), LongestStep));
	}
	isTurning = false;
	wheel->untold = {};
	Reward(won);
	co_await Seconds(SecondsToLook);
	InitTurntable();
}

void AssassinTurntable::Reward(const std::vector<IslandAssassin::DrawItem> &won) {
	TellIfDoubled(won);
	if (won.size() == 1) DropModule::ShowHint(won[0].type, won[0].id, won[0].num);
	Records<PropInfo> prizes;
	for (const auto &prize : won)
		if (auto item = PropModule::CreatProp(prize.type, prize.id, prize.num)) prizes.push_back(item);
	IslandAssassinMainPanel::Me->node->Find<ReceiveAndView>("ReceiveAndView")->InitReward(prizes, [this](int times) {
		DrawOut(times);
	});
}
