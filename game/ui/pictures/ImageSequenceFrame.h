#pragma once

#include "engine/scene/Component.h"

#include <string>

/// Shows numbered pictures one after the other, by itself: an effect for layouts. None of the game's carries it.
class ImageSequenceFrame : public Component {
public:
	float ImagePlaySpeed = 0.2f; ///< seconds for each picture
	int ImageFrameNum = 4;       ///< pictures; 0 stands still
	bool IsLoop = false;         ///< else the node is hidden at the end
	std::string ImageName = "111";
	FIELDS(ImagePlaySpeed, ImageFrameNum, IsLoop, ImageName)

	void FirstFrame() override;
	void Frame() override;

private:
	void Show(int picture);
	int ImageFrameIndex = 1;
	double ImagePlayST = 0;
};
