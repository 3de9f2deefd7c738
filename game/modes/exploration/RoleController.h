#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Node.h"
#include "game/app/NotYet.h"
#include "game/modes/exploration/OutMapBuffManager.h"

namespace NewMap_2 {

/// The hero on the exploration map.
class RoleController : public Component {
public:
	static inline Global<Ref<RoleController>> Me;
	void Created() override { Me = this; }

	/// Frees him for new work.
	void SecureWorkState() { NotYet(); }
	void StopMove() { NotYet(); }
	/// Where he stands on the map's picture.
	Vec2 GetDownLocalPosition() const { return node->LocalPos(); }

	OutMapBuffManager outMapBuffManager;
};

} // namespace NewMap_2
