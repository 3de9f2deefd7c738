#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/Component.h"

/// Lets it get dark at night on what lies in its node, when it does so in the world.
class Daylight : public Component {
public:
	/// How dark the night is: 1 for land seen from above, more for a picture with a sky.
	float depth = 1;
	FIELDS(depth)

	/// Of the present hour: 1 by day, 0 at night. Dusk and dawn last an hour.
	static float Brightness();

	void Draw(Painter &painter, const Matrix &place) override;
	void DrawEnd(Painter &painter, const Matrix &place) override { painter.Untint(); }
};
