#pragma once

#include "game/home/invasion/InvasionDialog.h"

/// Tells how far the cleaning of the watchtower has come. Opened by its name only.
class CleanTowerPanel : public InvasionDialog<CleanTowerPanel> {
public:
	void Created() override;
	void Frame() override;
};
