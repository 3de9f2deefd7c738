/*
 * Moves a strip of buttons between stops at the left edge and shows those whose function is open.
 * InitTakeIn works out the stops and has to run before a drag, which reads the first and last of
 * them. Arrow, handle and drag all change TakeIn, and SetTakeInState turns that into a place, an
 * arrow and a hint. Letting go of a drag chooses a stop and starts a task that slides the strip
 * back to it.
 */
#include "game/world/mainscreen/buttons/IconStrip.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"
#include "game/app/Util.h"
#include "game/save/PlayerData.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/ui/gestures/OnDragHandler.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"

#include <algorithm>

static constexpr int HomeDefence = 101; ///< a map

static float Height() { return Canvas::Size().y / 2 - 273; }
static bool IsDefending() { return PlayerData::GetHero()->MoveState.MapID == HomeDefence; }

void IconStrip::Created() {
	auto drag = Strip()->Add<OnDragHandler>();
	drag->Init(
	    {}, [self = Ref(this)](NodeRef, Vec2 finger) { self->DragMarks(finger.x); },
	    [self = Ref(this)](NodeRef, Vec2) { self->DragEndMarks(); });
	drag->isAbleDrag = true;
	Strip()->At("Marks")->Add<EventTrigger>()->click.Add([self = Ref(this)](auto &) { self->OnClickMarks(); });
}

void IconStrip::Init() {
	InitTakeInState(IsDefending() || GuidePanel::Me ? 0 : 1);
	ShowUnlocked();
}

void IconStrip::InitTakeIn() {
	// With a canvas 1280 wide and no notch the strip folds at -906 and stops at -746. The last
	// entry, at -596, is no stop but the limit for dragging.
	float folded = ScreenFit::Notch() - Canvas::Size().x / 2 - 266;
	TakeInStatePosition = {folded, folded + 160};
	if (NewLimitStoreData::ChestIsShow()) TakeInStatePosition.push_back(folded + 260);
	TakeInStatePosition.push_back(folded + 310);
	SetTakeInState();
}

void IconStrip::InitTakeInState(int State) {
	TakeIn = State;
	SetTakeInState();
}

void IconStrip::SetTakeInState() {
	// Before InitTakeIn there are no stops; TakeIn is kept all the same, and InitTakeIn applies it
	// at its end.
	if (TakeIn < 0 || TakeIn >= int(TakeInStatePosition.size())) return;
	Strip()->SetLocalPos({TakeInStatePosition[TakeIn], Height()});
	Strip()->At("Arrow")->angles.z = TakeIn == LastStop() ? 0 : 180;
	Strip()->At("Marks/ClickHint")->Show(TakeIn == 0 && !IsDefending() && !GuidePanel::Me);
}

/// Each button stands for a function that opens on the way.
void IconStrip::ShowUnlocked() {
	static constexpr std::pair<const char *, int> Buttons[] = {{"LostLand", 1}, {"PVP", 8}, {"ThreeConsumer", 9}};
	bool any = false;
	for (auto [button, function] : Buttons) {
		bool isOpen = Util::ArrayContain(PlayerData::Me->explorationSchedule->OpenFunctionList, function);
		Strip()->At(button)->Show(isOpen);
		any |= isOpen;
	}
	Strip()->Show(any);
}

void IconStrip::Hide() {
	InitTakeInState(0);
	Strip()->Show(false);
}

// Fingers

void IconStrip::OnClickMarks() {
	if (!GuidePanel::Me && TakeIn == 0) InitTakeInState(1);
}

// Goes round: 0, 1, 0 with three entries in the list, or 0, 1, 2, 0 with four.
void IconStrip::OnClickArrow() { InitTakeInState(TakeIn >= LastStop() ? 0 : TakeIn + 1); }

/// It follows a little slower than the finger moves.
void IconStrip::DragMarks(float x) {
	constexpr float Follow = 80; ///< units of the canvas for one of the scene, which is 100 of them
	if (GuidePanel::Me) return;
	// The first call of a drag only notes the finger, so the strip doesn't jump.
	if (StartX == 0) StartX = x;
	float place = Strip()->LocalPos().x + (x - StartX) * Follow;
	Strip()->SetLocalPos({std::clamp(place, TakeInStatePosition.front(), TakeInStatePosition.back()), Height()});
	StartX = x;
}

void IconStrip::DragEndMarks() {
	StartX = 0;
	TakeIn = 0;
	// Takes the farthest stop that the strip has been pulled past. With stops at 0, 160 and 260
	// from the folded place, 200 gives stop 1 and 100 folds it. During a tutorial it folds from
	// anywhere.
	for (int stop = LastStop(); stop > 0 && TakeIn == 0 && !GuidePanel::Me; stop--)
		if (Strip()->LocalPos().x > TakeInStatePosition[stop]) TakeIn = stop;
	// An older slide must end first, or two tasks would move the strip at once.
	Stop(back);
	back = Run(WaitDrugRestores());
}

/// Slides back to the stop that it has passed.
Task IconStrip::WaitDrugRestores() {
	constexpr float DrugMoveSpeed = 500; ///< units in a second
	while (Strip()->LocalPos().x > TakeInStatePosition[TakeIn]) {
		Strip()->SetLocalPos({Strip()->LocalPos().x - DrugMoveSpeed * Clock::Step(), Height()});
		co_await NextFrame();
	}
	// The last step may overshoot; this sets the exact place, and arrow and hint with it.
	SetTakeInState();
}
