#pragma once

#include "game/world/places/PlacePanel.h"

/// The ecology tracker: takes a sample, thinks for some hours, and tells where the lizard walks.
class TrackerPanel : public PlaceDialog<TrackerPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void Init();
	void InitState_1();
	void OnClickBtn();
};
