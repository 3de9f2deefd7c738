#pragma once

#include "engine/scene/Component.h"

/// Four streaks of light, the children "1" to "4", that run around a frame, one along each edge. No layout of the game
/// carries it.
class LightAnimation : public Component {
public:
	void StartAnimation();
	void ResetAnimation();

	void Created() override { ResetAnimation(); }
	void Frame() override;

private:
	void Place(int streak, NodeRef light);
	bool isPlay = false;
	int index = 1; ///< the streak that runs
};
