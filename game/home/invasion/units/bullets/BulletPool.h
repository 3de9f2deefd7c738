#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Node.h"
#include "game/home/invasion/units/bullets/BulletMove.h"

#include <deque>

/// Keeps spent bullets for the next shots.
class BulletPool {
public:
	/// From the shooter's picture towards a monster's.
	static void Fire(const Shooter &shooter, const Node &target);

	static void AddBullet(NodeRef bullet);
	/// The one that has waited longest; empty when none does.
	static NodeRef GetBullet();
	static void ClearPool() { idle->clear(); }

private:
	static Global<std::deque<NodeRef>> idle;
};
