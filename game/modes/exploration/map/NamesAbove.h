#pragma once

#include "engine/scene/Component.h"

namespace NewMap_2 {

/// Shows the names of what stands on an exploration map over the pictures before them. It lies on the node of all that.
class NamesAbove : public Component {
public:
	void DrawEnd(Painter &painter, const Matrix &place) override;
};

} // namespace NewMap_2
