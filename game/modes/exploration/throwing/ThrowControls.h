#pragma once

#include "engine/scene/Node.h"
#include "game/app/NotYet.h"

namespace NewMap_2 {

/// The throw button with its two switchers: the node "Throw" of OutMapMainPanel.
class ThrowControls : public Component {
public:
	void Created() override { NotYet(); }
};

} // namespace NewMap_2
