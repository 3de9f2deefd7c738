#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

/// Zooms the world map in on a place and back.
class FocusingAnimation : public Component {
public:
	static inline Global<Ref<FocusingAnimation>> Me;
	bool ing = false; ///< it runs
};
