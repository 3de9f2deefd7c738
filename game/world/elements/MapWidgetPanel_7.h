#pragma once

#include "game/world/elements/ElementPopup.h"

/// The pop-up of a chest (type 7), and of a riddle that is not unlocked yet (type 14).
class MapWidgetPanel_7 : public Dialog<MapWidgetPanel_7, WorkPopup> {
public:
	void Init(MapWidgetNature &widgetNature, std::function<void()> onCloseCallback = {});

private:
	ElementCost Cost() const override { return {*row, ElementBag::Backpack()}; }
	void OnClickBtn() override;
	void OnClickRet() override;
	void InitState_3() override;
	void Leave();

	std::function<void()> onCloseCallback;
};
