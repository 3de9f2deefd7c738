#pragma once

#include "game/ui/pictures/PictureEraser.h"

/// The dirt on the tower of the home. Once it is clean, the monsters begin to come. No layout of the game carries it.
class CleanTowerUIEraser : public PictureEraser {
protected:
	Record GetRecord() override;
	void Finished() override;
};
