/*
 * Lets the player choose an amount of each of two materials and tries them against the recipe that
 * the current spectrum points to. A press on a side opens the Batch box, its confirmation stores
 * the amount in sides, and the main button passes both amounts to the static Mix, which pays and
 * ends the riddle. Each step asks Wanted again for the types and ids. The amounts in it are the
 * answer, and only Mix compares them with the player's.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_OakBarrel.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/moire_def.h"
#include "tables/part_respond_event_def.h"

#include <algorithm>

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_OakBarrel)

namespace {
enum : int { PutIn = 2787, ChooseBoth = 2795 };
const CSV::part_respond_event_def &Row() {
	return *CSV::part_respond_event_def::Get(VolcanicIsland_OakBarrel::WidgetID);
}
} // namespace

Costs VolcanicIsland_OakBarrel::Wanted() {
	// This runs first because the lookup below reads TabID from the spectrum's record.
	VolcanicIsland::Instance->InitSpectrumInfo();
	auto *row = CSV::moire_def::Get(VolcanicIsland::Instance->spectrumInfo.TabID);
	Costs wanted = row ? Costs::Of(row->cost_item_type(), row->cost_item_id(), row->cost_item_quantity()) : Costs();
	// Callers use places 0 and 1 without a check, so the list is brought to exactly two, even when
	// the row is missing.
	wanted.resize(2);
	return wanted;
}

void VolcanicIsland_OakBarrel::Created() {
	Costs wanted = Wanted();
	SetText("Content/Title", DescFormat::GetDesc(Row().name()));
	SetText("Content/Left/Text", Word(PutIn));
	SetText("Content/Right/Text", PropModule::GetPropName(wanted[1].type, wanted[1].id));
	SetText("Content/Button/Text", DescFormat::GetDesc(Row().button_begin()));
	SetText("Batch/True/Text", Word(Words::OK));
	SetText("Batch/False/Text", Word(Words::Cancel));
	Find<CountControl>("Batch/Count")->SetRange(1, maxCount);
	At("Batch/Count/Max")->Show(false); // the riddle asks for certain numbers, not for all there is
	for (const char *button : {"Batch/Ret", "Batch/False"}) OnClick(button, [this] { At("Batch")->Show(false); });
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/Button", &VolcanicIsland_OakBarrel::OnClickPuzzle);
	ShowAsReady(At("Content/Button"), false); // until both amounts are set
	for (int side : {0, 1}) {
		std::string slot = sides[side].path;
		OnClick(slot, [this, side] { OnClickSetMaterialCount(side); });
		Find<Image>(slot + "/Image")->sprite = LoadSprite::GetMaterialSprite(wanted[side].type, wanted[side].id);
		Run(ExcessiveAnimation(slot));
	}
}

void VolcanicIsland_OakBarrel::OnClickSetMaterialCount(int side) {
	Cost thing = Wanted()[side];
	if (thing.Owned() < 1) return Toast(Costs::NotEnough);
	// A side opened for the first time starts at 1, which gives the box a value to show. A later
	// visit finds the amount set before.
	if (!sides[side].count) sides[side].count = 1;
	ShowAsReady(At("Content/Button"), sides[0].count && sides[1].count);
	SetText("Batch/Title", PropModule::GetPropName(thing.type, thing.id));
	SetText("Batch/Owned", Word(Words::YouHave) + AsText(thing.Owned()));
	Find<CountControl>("Batch/Count")->Set(*sides[side].count);
	// One box serves both sides, so its button is bound anew to the side that was just opened.
	Find<Button>("Batch/True")->click.Set([this, side] { OnClickConfirmCount(side); });
	At("Batch")->Show(true);
}

void VolcanicIsland_OakBarrel::OnClickConfirmCount(int side) {
	Cost thing = Wanted()[side];
	// The choice replaces the recipe's amount, so IsMet compares the player's stock with the
	// choice and not with the answer: who owns 3 and picks 5 is refused here.
	thing.count = Find<CountControl>("Batch/Count")->CountInRange();
	if (!thing.IsMet()) return Toast(Costs::NotEnough);
	sides[side].count = thing.count;
	std::string slot = sides[side].path;
	// This text also ends the slot's ExcessiveAnimation, which runs only while it is empty.
	SetText(slot + "/Text", AsText(thing.count));
	Find<Image>(slot + "/Icon")->sprite = LoadSprite::GetMaterialSprite(thing.type, thing.id);
	At(slot + "/Icon")->Show(true);
	At("Batch")->Show(false);
}

void VolcanicIsland_OakBarrel::OnClickPuzzle() {
	if (!sides[0].count || !sides[1].count) return Toast(ChooseBoth);
	Costs chosen = Wanted();
	for (int side : {0, 1}) chosen[side].count = *sides[side].count;
	// Shortage is checked ahead of Mix to get its own message, since Mix returns the same false
	// for a shortage and a wrong amount.
	if (!chosen.AreMet()) return Toast(Costs::NotEnough);
	if (!Mix(*sides[0].count, *sides[1].count)) return Toast(DescFormat::GetDesc(Row().desc_process()));
	Toast(DescFormat::GetDesc(Row().desc_end()));
	LoadPanel::ClosePanel(node);
}

bool VolcanicIsland_OakBarrel::Mix(int left, int right) {
	Costs wanted = Wanted();
	// Pay stands last, so it is tried only when both amounts match: if 3 and 7 are wanted, Mix(3,
	// 6) stops before it. The test for less than 1 keeps an empty recipe from being solved with
	// nothing.
	if (left < 1 || wanted[0].count != left || wanted[1].count != right || !wanted.Pay()) return false;
	IslandElement::Solve(WidgetID, IslandElement::YouReceived);
	MapElementModule::ReportVolcano(Row());
	return true;
}

/// The picture of what belongs there comes and goes until an amount is set.
Task VolcanicIsland_OakBarrel::ExcessiveAnimation(std::string slot) {
	constexpr float speed = 0.5f;
	auto hint = Find<Image>(slot + "/Image");
	auto amount = Find<Text>(slot + "/Text");
	float way = -speed;
	while (amount->text.empty()) {
		// The clamp makes the fade land exactly on 0 or 1, where the direction turns. At a speed
		// of 0.5, one way takes two units of clock time.
		hint->color.a = std::clamp(hint->color.a + way * Clock::Step(), 0.0f, 1.0f);
		if (hint->color.a <= 0) way = speed;
		if (hint->color.a >= 1) way = -speed;
		co_await NextFrame();
	}
	hint->color.a = 0;
}

} // namespace VolcanicIsland
