#pragma once

#include "game/world/elements/ElementPopup.h"

/// The pop-up of an element that is done as soon as it has been looked at (type 6).
class MapWidgetPanel_6 : public Dialog<MapWidgetPanel_6, ElementPopup> {
public:
	/// Of one in a maze neither the statistics nor a scene's riddle learn.
	void Init(MapWidgetNature &widgetNature);

private:
	void OnClickBtn() override { OnColse(); }
	void OnClickRet() override { OnColse(); }
	void OnColse();
};
