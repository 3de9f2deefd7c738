#pragma once

#include "game/world/places/PlacePanel.h"

/// The energy detector. While the hero stands on the land that it shows, it takes a reading every three seconds and
/// draws the last sixteen as a line.
class EnergyDetectionPanel : public PlaceDialog<EnergyDetectionPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void ResetAtlas(int land);
	void AddPoint();
	void DrawGraph();
	void OnClickRecords();
	void Record();
	void OnCloseFinishUI();

	int PlaceID = 0;        ///< the land that is shown
	std::vector<int> YLIST; ///< its readings
	std::vector<int> begun; ///< those of the land under his feet, while he looks at another one
	int AddPointNum = 0;    ///< how many were taken
	double NextReading = 0; ///< in real seconds
	int FinishState = 1;    ///< page of the ending
};
