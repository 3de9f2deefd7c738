#pragma once

#include "engine/scene/Component.h"

#include <string>

/// Makes its node, such as a dialog's frame, just so high that its lowest part has its place: a list or a text that
/// fits its content.
class EndsBelow : public Component {
public:
	std::string part;           ///< its path
	float above = 0, below = 0; ///< distances from the node's upper edge to the part, and from that to the lower one
	FIELDS(part, above, below)
	void Measure() override;
};
