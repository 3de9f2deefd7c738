#pragma once

#include "engine/scene/Node.h"

/// A page that lies on a map, named by its id. It is gone once it has been picked up.
class MapDebrisShow : public Component {
public:
	void Frame() override;
};
