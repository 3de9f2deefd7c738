#pragma once

#include "game/home/invasion/InvasionDialog.h"

/// Tells how far the cleaning of the watchtower has come.
class CleanTowerPanel : public InvasionDialog<CleanTowerPanel> {
public:
	void Created() override;
	void Frame() override;
};
