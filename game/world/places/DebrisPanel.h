#pragma once

#include "game/world/places/PlacePanel.h"

/// Edda's diary: the pages that were found, and gaps for the others.
class DebrisPanel : public PlaceDialog<DebrisPanel> {
public:
	void Created() override;

private:
	void ShowPart(int row);
	void ShowPages(int row, CSV::Ints pages);
};
