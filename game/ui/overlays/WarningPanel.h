#pragma once

#include "engine/scene/Component.h"

class Image;

/// Lets the picture of its node, and the one in its child "Image", flash a few times and then removes the node. No
/// layout of the game carries it.
class WarningPanel : public Component {
public:
	int FlickerTimes = 3;      ///< 0 for ever
	float FlickerSpeed = 1.5f; ///< opacity in a second
	FIELDS(FlickerTimes, FlickerSpeed)

	void Created() override;
	void Frame() override;

private:
	Ref<Image> BigImage, SmallImage;
	bool IsFlicker = false; ///< it fades out
	int num = 0;
};
