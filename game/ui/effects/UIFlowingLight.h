#pragma once

#include "engine/scene/Component.h"

#include <memory>

struct Material;

/// A light that runs along the edge of its picture. No layout of the game carries it.
class UIFlowingLight : public Component {
public:
	Color BorderColor;
	float LineLength = 0.4f; ///< share of the way round
	float Speed = 100;       ///< degrees a second
	float Size = 0.4f;
	float Alpha = 1;
	float StartAngle = 1;
	FIELDS(BorderColor, LineLength, Speed, Size, Alpha, StartAngle)

	void FirstFrame() override;
	void Frame() override;

private:
	std::shared_ptr<Material> mat;
};
