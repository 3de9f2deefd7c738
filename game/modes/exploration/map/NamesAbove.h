#pragma once

#include "engine/scene/Component.h"

namespace NewMap_2 {

class Destination;

/// Shows the names of what stands on an exploration map over the pictures before them. It lies on the node of all that.
class NamesAbove : public Component {
public:
	void LateFrame() override;
	void DrawEnd(Painter &painter, const Matrix &place) override;

	/// What has its name at that place of the world. A tap there is one on it, if no picture lies there.
	Ref<Destination> Named(Vec2 place) const;
};

} // namespace NewMap_2
