#pragma once

#include "engine/scene/Component.h"

/// A light, the child "Particle System", that runs from corner to corner around the children "1" to "4". No layout of
/// the game carries it.
class LightAnimation2 : public Component {
public:
	/// Goes on from where the light stands.
	void StartAnimation();
	void ResetAnimation();

	void Frame() override;

private:
	bool isPlay = false;
	int index = 1; ///< the corner it runs to
};
