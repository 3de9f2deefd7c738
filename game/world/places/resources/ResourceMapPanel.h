#pragma once

#include "game/world/places/resources/ResourcePanel.h"

/// The two resource maps side by side, and the way into them. The second one has to be bought.
class ResourceMapPanel : public Dialog<ResourceMapPanel, ResourcePanel> {
public:
	void Created() override;
	void Frame() override;

private:
	struct Side;
	static Side SideOf(int map);
	void ShowSide(const Side &side);
	void ShowMarks(const Side &side);
	void ShowRewards(const Side &side, int level);
	void Go(int map);
};
