#pragma once

#include "game/ui/pictures/PictureEraser.h"

/// The riddle picture of the butterfly. Each further part of it that may be cleared costs a key.
class UIEraserTexture : public PictureEraser {
protected:
	Record GetRecord() override;
	bool MayErase(float share) override;
	void Finished() override;

private:
	double ShowHintTime = 0; ///< when the player was last told that a key is missing
};
