/*
 * Opens chests and unlocks riddles once their work is done. The button checks the cost and starts
 * InitState_2; InitState_3 brings the result. Both buttons and the end of the work go out through
 * Leave, which tells the opener.
 */
#include "game/world/elements/MapWidgetPanel_7.h"

#include "game/ui/Screen.h"
#include "game/world/riddles/PuzzlePanel.h"
#include "game/world/riddles/RiddleChain.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"

COMPONENT_NAME(MapWidgetPanel_7)
SCREEN(MapWidgetPanel_7, .taps = Screen::Guided)

void MapWidgetPanel_7::Init(MapWidgetNature &widgetNature, std::function<void()> onCloseCallback) {
	this->onCloseCallback = std::move(onCloseCallback);
	if (Present(&widgetNature)) InitState_1();
}

void MapWidgetPanel_7::OnClickBtn() {
	if (hasBegun || Cost().IsOnlyLookedAt()) return Leave();
	if (Cost().Check()) InitState_2();
}

void MapWidgetPanel_7::OnClickRet() { Leave(); }

void MapWidgetPanel_7::InitState_3() {
	if (row->type() == WidgetType::Chest) {
		MapElementModule::OpenChest(*row, *state);
	} else if (RiddleChain::PresentUnit(*state)) {
		MapElementModule::UnlockRiddle(*row, *state);
		if (auto riddle = Open<PuzzlePanel>()) riddle->Init(*state);
	}
	Leave();
}

void MapWidgetPanel_7::Leave() {
	// The field is emptied before the call, so a second Leave, even from within the callback, does
	// not run it again.
	if (auto callback = std::exchange(onCloseCallback, {})) callback();
	Close();
}
