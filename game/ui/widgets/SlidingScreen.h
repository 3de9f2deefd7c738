#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

/// Follows the swipes of a single finger. One to the left that begins at the screen's right edge asks whether to leave
/// the game. No layout of the game carries it.
class SlidingScreen : public Component {
public:
	static Global<Ref<SlidingScreen>> Me;
	enum slideVector { nullVector, up, down, left, right };

	slideVector currentVector = nullVector;
	float offsetTime = 0.1f;    ///< seconds of movement before it is judged
	float SlidingDistance = 80; ///< pixels
	FIELDS(offsetTime, SlidingDistance)

	void Created() override { Me = this; }
	void Frame() override;

private:
	void Judge(Vec2 place);
	Vec2 touchFirst;
	float timer = 0;
	bool asked = false; ///< once for each swipe
};
