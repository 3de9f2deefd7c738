#pragma once

#include "engine/scene/Component.h"

struct Sprite;

/// Makes a mosaic of a picture: cells in the mean colour of what they cover, clones of the hidden child "Item". No
/// layout of the game carries it.
class ImageSplitter : public Component {
public:
	const Sprite *texture = nullptr;
	int gridSize = 100; ///< cells along each side
	FIELDS(texture, gridSize)

	void FirstFrame() override;
};
