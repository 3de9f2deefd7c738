#pragma once

#include "game/world/places/PlacePanel.h"

/// One of the three pieces of the sun that the sunbeam shows. It is caught with one piece of a material.
class HiddenElementPanel : public PlaceDialog<HiddenElementPanel> {
public:
	/// Element 1 to 3.
	void Init(int info);

	void Created() override;

private:
	void OnClickBtn();

	int ElementIndex = 0;
};
