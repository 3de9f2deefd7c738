#pragma once

#include "game/world/places/PlacePanel.h"

/// The dusty picture with which the first chain begins. The rubbing itself is UIEraserTexture's.
class ScratchingMusicPanel : public PlaceDialog<ScratchingMusicPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	bool IsShowFinishHint = true; ///< a picture that was clear before is not announced again
};
