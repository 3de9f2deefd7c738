#pragma once

#include "engine/scene/Component.h"

#include <memory>

struct Material;

/// The night over the exploration map, with a light around the hero. It lies two levels below the map.
class UINightLight : public Component {
public:
	float Alpha = 0; ///< how far the night has faded
	FIELDS(Alpha)

	void FirstFrame() override;
	void Frame() override;

private:
	void SetTextureOffset();
	std::shared_ptr<Material> mat;
};
