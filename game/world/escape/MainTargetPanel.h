#pragma once

#include "engine/ui/Panel.h"

/// The aim of the game: the chart that leads away from the island, with a place for each of the nine clues.
class MainTargetPanel : public Panel {
public:
	void Created() override;
	void Frame() override;

private:
	void ShowClues();
	void ShowCourse();

	void OnClickPropItem(NodeRef slot); ///< its name is the clue's id
	void ShowMissing();
	void OnClickPutIn();
	void OnClickTargetInfoUIBtn();

	void OnClickConfirm();
	void OnClickFinshClose();

	int clue = 0; ///< the one touched last
};
