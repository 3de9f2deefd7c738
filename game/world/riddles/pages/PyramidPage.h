#pragma once

#include "game/world/riddles/pages/PuzzlePage.h"
#include "game/world/riddles/pages/PyramidRepair.h"

/// A broken pyramid, with a marker on each point that has to be mended.
class PyramidPage : public PuzzlePage {
public:
	void Created() override;

private:
	bool Begin(int puzzleID) override;
	void InitRepairData();
	void AddMarker(const CSV::repair_the_pyramid &point);
	Task UpdateTime(Ref<Text> time);
	void OnClickBuild();
	void OnClickAddSpeed();

	std::optional<PyramidRepair> repair;
};
