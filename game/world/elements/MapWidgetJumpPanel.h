#pragma once

#include "game/world/elements/ElementPopup.h"

/// The pop-up of an entrance (type 23): takes its cost, and then the opener leads the player in.
class MapWidgetJumpPanel : public Dialog<MapWidgetJumpPanel, ElementPopup> {
public:
	void Init(MapWidgetNature &widgetNature, std::function<void()> callback);

private:
	ElementCost Cost() const { return {*row, ElementBag::Carried()}; }
	void OnClickBtn() override;

	std::function<void()> JumpCallBack;
};
