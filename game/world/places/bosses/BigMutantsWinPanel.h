#pragma once

#include "game/world/places/PlacePanel.h"

/// The two pages that end the second chain, after the victory over the great fog beast.
class BigMutantsWinPanel : public PlaceDialog<BigMutantsWinPanel> {
public:
	int state = 2; ///< the page
	FIELDS(state)

	void Created() override;

private:
	void Init();
};
