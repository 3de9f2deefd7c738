#pragma once

#include "engine/scene/Component.h"

/// Lets the picture of its node shrink and fade, then grow and light up, over and over.
class ImageBreathing : public Component {
public:
	float StartTime = 0; ///< seconds before it begins for the first time
	float outSpeed = 0.5f, inSpeed = 0.5f, AlphaSpeed = 1;
	float MaxSzie = 1.2f, MinSzie = 0.5f;
	FIELDS(StartTime, outSpeed, inSpeed, AlphaSpeed, MaxSzie, MinSzie)

	void Shown() override;
	void Frame() override;

private:
	bool grows = false, begun = false;
	double beginsAt = 0;
};
