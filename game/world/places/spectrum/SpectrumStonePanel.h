#pragma once

#include "game/world/places/PlacePanel.h"

/// Asks how many pieces go into a stone of the spectrum.
class SpectrumStonePanel : public PlaceDialog<SpectrumStonePanel> {
public:
	/// Stone 1 to 3.
	void Init(int Index);

	void Created() override;
	void Frame() override;

private:
	void Choose(int amount);
	void OnClickActivateBtn();

	int StoneIndex = 0, putInNum = 0;
	Cost material;
};
