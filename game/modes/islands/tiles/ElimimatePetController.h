#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace IslandsPlunder {

/// A companion on the battlefield: runs up to a monster, hits it, and runs home.
class ElimimatePetController : public Component {
public:
	/// `hit` runs in the moment in which the blow lands.
	Task StartAtt(Vec2 target, std::function<void()> hit);

	void Created() override { StartPosition = node->LocalPos(); }

private:
	Vec2 StartPosition;
};

} // namespace IslandsPlunder
