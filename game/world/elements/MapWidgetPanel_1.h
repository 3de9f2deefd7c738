#pragma once

#include "game/world/elements/ElementPopup.h"

/// The pop-up of an element that gives items (type 1) or makes the hero stronger (type 2).
class MapWidgetPanel_1 : public Dialog<MapWidgetPanel_1, WorkPopup> {
public:
	void Init(MapWidgetNature &widgetNature);

private:
	ElementCost Cost() const override { return {*row, ElementBag::Carried()}; }
	void OnClickBtn() override;
	void InitState_3() override;
	void Introduce();
	void ShowGain(const MapElementModule::Gain &gain);
};
