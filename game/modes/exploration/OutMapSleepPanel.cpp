/*
 * Runs a sleep through four numbered views: choosing the hours, sleeping, the result, and waiting
 * until he can sleep again. Enter switches the view and runs GoOn at once; Frame then repeats
 * GoOn, which reads MapSleep and calls Enter when a stage is over. Removed ends the sleep in any
 * case and shows him again.
 */
#include "game/modes/exploration/OutMapSleepPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/text/IslandTime.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/MapSleep.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"

namespace NewMap_2 {

COMPONENT_NAME(OutMapSleepPanel)
SCREEN(OutMapSleepPanel, .taps = Screen::Guided)

namespace {

enum : int { SleepFor = 125, NotTiredFor = 126, Snoring = 134, Eat = 2538, TimesToday = 2540, SleptEnough = 2660 };

} // namespace

void OutMapSleepPanel::Created() {
	UpdateChains::dateChanged->Add(*this, [this] { ShowTimes(); });
	for (int hours : MapSleep::HourChoices) {
		SetText(Format("1/{0}/Text", hours), Format(Word(SleepFor), hours));
		OnClick(Format("1/{0}", hours), [this, hours] { OnClickSleepBtn(hours); });
	}
	SetText("2/Text", Word(Snoring));
	SetText("3/Button/Text", Word(Words::Confirm));
	SetText("FoodBtn/Text", Word(Eat));
	OnClick("FoodBtn", &OutMapSleepPanel::OnClickFoodBtn);
	for (const char *way : {"Ret", "3/Button"}) OnClick(way, [this] { LoadPanel::ClosePanel(node); });
}

void OutMapSleepPanel::FirstFrame() {
	if (RoleController::Me) {
		// The role counts as working for as long as this panel is active, so no call is needed to
		// end the work.
		RoleController::Me->BeginWork(this);
		RoleController::Me->Vanish();
	}
	// A sleep already under way is taken up again. Otherwise a cool-down of 1 or more leads to the
	// waiting view.
	Enter(MapSleep::IsAsleep() ? Sleeping : MapSleep::CoolDownLeft() < 1 ? Choosing : Rested);
}

void OutMapSleepPanel::Removed() {
	MapSleep::Wake();
	if (RoleController::Me) RoleController::Me->Show();
}

void OutMapSleepPanel::Enter(State next) {
	state = next;
	for (int view = Choosing; view <= Rested; view++) At(AsText(view))->Show(view == state);
	At("Ret")->Show(state != Sleeping);
	At("FoodBtn")->Show(state == Choosing || state == Rested);
	if (state == Awake) SetText("3/Text", Sleep::Gains());
	GoOn();
}

void OutMapSleepPanel::Frame() { GoOn(); }

void OutMapSleepPanel::GoOn() {
	ShowTimes();
	if (state == Sleeping) {
		Find<Image>("2/Slider/Image")->fill.amount = MapSleep::Progress();
		if (MapSleep::Progress() < 1 && MapSleep::IsAsleep()) return;
		// Reached at full progress or when the sleep was ended elsewhere. End runs before
		// Enter(Awake), which writes the gains into the view.
		MapSleep::End();
		Enter(Awake);
	} else if (state == Rested) {
		// Enter calls GoOn again, but Choosing has no branch there, so the recursion ends after
		// one round.
		if (MapSleep::CoolDownLeft() < 1) return Enter(Choosing);
		SetText("4/Text", Format(Word(NotTiredFor), IslandTime(MapSleep::NextSleepIn())));
	}
}

void OutMapSleepPanel::ShowTimes() {
	MapSleep::UpdateDay();
	SetText("Times", Format("{0}{1}/{2}", Word(TimesToday), MapSleep::TimesLeft(), MapSleep::MostTimes()));
	for (int hours : MapSleep::HourChoices) ShowAsReady(At(Format("1/{0}", hours)), MapSleep::TimesLeft() > 0);
}

void OutMapSleepPanel::OnClickSleepBtn(int hours) {
	if (MapSleep::TimesLeft() < 1) return Toast(Format(Word(SleptEnough), IslandTime(MapSleep::NextSleepIn())));
	MapSleep::Begin(hours);
	Enter(Sleeping);
}

void OutMapSleepPanel::OnClickFoodBtn() {
	LoadPanel::ClosePanel(node);
	Open<OutMapBagPanel>();
}

} // namespace NewMap_2
