#pragma once

#include "game/world/places/PlacePanel.h"

/// The large picture in the spectrum: a tangle, until it is seen through the decoder slide.
class SpectrumPanel : public PlaceDialog<SpectrumPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void LinkSliders();
	void OnClickDecodeBtn();
};
