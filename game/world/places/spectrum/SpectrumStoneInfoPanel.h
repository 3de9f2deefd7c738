#pragma once

#include "game/world/places/PlacePanel.h"

/// The way to the spectrum or to one of its stones.
class SpectrumStoneInfoPanel : public PlaceDialog<SpectrumStoneInfoPanel> {
public:
	/// 0 the spectrum, 1 to 3 a stone.
	void Init(int Index);

	void Created() override;

private:
	void OnClickTrueBtn();

	int StoneIndex = 0;
};
