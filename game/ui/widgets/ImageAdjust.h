#pragma once

#include "engine/scene/Node.h"

/// Puts a badge at the upper right corner of what it belongs to. No layout of the game carries it.
class ImageAdjust : public Component {
public:
	void Align() { node->SetLocalPos(node->Size() / 2 - Vec2{20, 20}); }
};
