#include "game/ui/ListenMouseClick.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/TapCounts.h"
#include "game/app/media/AudioPanel.h"
#include "game/ui/GameLink.h"
#include "game/ui/Screen.h"

#include <algorithm>

Global<Ref<ListenMouseClick>> ListenMouseClick::Me;
Global<double> ListenMouseClick::LastClickBtnTime;

namespace {

constexpr double DoubleClick = 0.5, Hasty = 0.3;

/// The button that was pressed last; empty when the finger is not on the interface.
NodeRef ClickedButton() {
	NodeRef clicked = Input::Selected();
	return clicked && clicked->Get<Button>() && Input::HitTop(Input::Pointer()) ? clicked : NodeRef();
}

struct Resting {
	std::string button; ///< its path, for it may have been drawn anew
	double until = 0;   ///< in real seconds
	double wanted = -1; ///< when it was last tapped in a row that is longer than a double tap
};
Global<Resting> resting;

void Rest(double seconds) {
	NodeRef button = ClickedButton();
	if (!button) return;
	double until = Clock::Real() + seconds;
	if (std::string path = button->Path(); path == resting->button)
		resting->until = std::max(resting->until, until);
	else
		*resting = {path, until};
}

bool Rests(const NodeRef &button) {
	if (Clock::Real() >= resting->until || button->Path() != resting->button) return false;
	resting->wanted = Clock::Real();
	return true;
}

/// Whoever goes on after a tap that was lost taps often on purpose.
bool TapsInARow() {
	NodeRef button = ClickedButton();
	if (!button || button->Path() != resting->button || Clock::Real() - resting->wanted > DoubleClick) return false;
	resting->wanted = Clock::Real();
	return true;
}

/// The home screens answer taps on their buttons in their own way.
bool BelongsToHome(const NodeRef &button) {
	NodeRef parent = button->Parent();
	while (parent && parent->name.empty()) parent = parent->Parent();
	return parent && (parent->name == "HomePanel" || parent->name == "HomeFunctionPanel");
}

} // namespace

void ListenMouseClick::Created() {
	Me = this;
	tapCounts = [](const NodeRef &button) { return !Rests(button) && Screen::TakesTap(button); };
}

void ListenMouseClick::LetButtonRest() { Rest(DoubleClick); }

void ListenMouseClick::NoteCost() {
	if (Input::Up() && !TapsInARow()) Rest(Hasty);
}

bool ListenMouseClick::GetButtonIsCanClick() {
	double now = Clock::Real();
	if (GameLink::TutorialIsOpening() && *LastClickBtnTime > 0 && now - *LastClickBtnTime < DoubleClick) return false;
	LastClickBtnTime = now;
	NodeRef clicked = ClickedButton();
	return GameLink::AllowsTap(clicked && !BelongsToHome(clicked) ? clicked : NodeRef());
}

bool ListenMouseClick::CloseHomeFunctionList() {
	static constexpr const char *Functions[] = {"Plot",     "Target", "Notice", "HomeAdornment", "Pet",      "PetList",
	                                            "PetPhone", "FormUp", "Task",   "SideTask",      "MainTask", "Awaken"};
	NodeRef clicked = ClickedButton();
	return !clicked || std::find(std::begin(Functions), std::end(Functions), clicked->name) == std::end(Functions);
}

void ListenMouseClick::Frame() {
	if (!Input::Down() || !AudioPanel::Me) return;
	if (NodeRef pressed = ClickedButton(); pressed && !BelongsToHome(pressed)) AudioPanel::Me->SetClickBtnAudio();
}
