/*
 * Describes an element known only by its id, without a state, and closes after running the answer
 * it is handed.
 */
#include "game/world/elements/MapWidgetDescPanel.h"

#include "engine/draw/Pictures.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(MapWidgetDescPanel)
SCREEN(MapWidgetDescPanel, .taps = Screen::Pausing, .parts = {{"Cost", Screen::Free}})

void MapWidgetDescPanel::Init(int WidgetID, Action trueCallback, Action falseCallback) {
	callback = std::move(trueCallback);
	this->falseCallback = std::move(falseCallback);
	if (!Present(WidgetID)) return;
	const Sprite *picture = Find<Image>("Icon")->sprite;
	// Overrules Present, which shows the icon for any row it finds: here the picture must exist as
	// well.
	At("Icon")->Show(picture && Pictures::Find(picture->name));
}

Vec3 MapWidgetDescPanel::GetGuidePosition(int guideID) const {
	constexpr int VineyardStep = 3200;
	return guideID == VineyardStep ? ElementPopup::GetGuidePosition(guideID) : PositionOf({});
}

void MapWidgetDescPanel::OnColse(Action answer) {
	// The answer runs while the panel is still open; an empty one is skipped.
	if (answer) answer();
	Close();
}
