/*
 * Counts a picture number up on game time and loads each picture by name, such as "111_2", until
 * the last one, after which it starts over or hides the node.
 */
#include "game/ui/pictures/ImageSequenceFrame.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"

COMPONENT_NAME(ImageSequenceFrame)

void ImageSequenceFrame::Show(int picture) {
	ImageFrameIndex = picture;
	ImagePlayST = Clock::Game();
	node->Find<Image>("")->sprite = LoadSprite::GetSkillAnimation(ImageName + "_" + AsText(picture));
}

void ImageSequenceFrame::FirstFrame() { Show(1); }

void ImageSequenceFrame::Frame() {
	if (ImageFrameNum <= 0) return;
	if (ImageFrameIndex < ImageFrameNum) {
		if (Clock::Game() - ImagePlayST > ImagePlaySpeed) Show(ImageFrameIndex + 1);
	} else if (IsLoop) {
		// ImagePlayST stays as it is, so the last picture keeps its full time. Four pictures run
		// 1, 2, 3, 4, 2, 3, 4.
		ImageFrameIndex = 1; // its picture is seen only at the start
	} else {
		// Makes later frames return at the top, so the node is hidden just once.
		ImageFrameNum = 0;
		node->Show(false);
	}
}
