#include "game/ui/ListenMouseClick.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "game/app/AudioPanel.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"

#include <algorithm>

namespace {

constexpr int OpeningSteps = 44; ///< of the tutorial, in which double clicks are refused
constexpr double DoubleClick = 0.5;

/// The button that was pressed last; empty when the finger is not on the interface.
NodeRef ClickedButton() {
	NodeRef clicked = Input::Selected();
	return clicked && clicked->Get<Button>() && Input::HitTop(Input::Pointer()) ? clicked : NodeRef();
}

/// The home screens answer taps on their buttons in their own way.
bool BelongsToHome(const NodeRef &button) {
	NodeRef parent = button->Parent();
	while (parent && parent->name.empty()) parent = parent->Parent();
	return parent && (parent->name == "HomePanel" || parent->name == "HomeFunctionPanel");
}

} // namespace

bool ListenMouseClick::GetButtonIsCanClick() {
	double now = Clock::Real();
	if (PlayerData::Me->explorationSchedule->GuideID <= OpeningSteps && *LastClickBtnTime > 0 &&
	    now - *LastClickBtnTime < DoubleClick)
		return false;
	LastClickBtnTime = now;
	if (FunctionIconMovePanel::Me) return false;
	if (!GuidePanel::Me) return true;
	if (GuidePanel::Me->IsMove) return false;
	NodeRef clicked = ClickedButton();
	return clicked && !BelongsToHome(clicked) && GuidePanel::Me->IsClickPosition(clicked->WorldPos());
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
