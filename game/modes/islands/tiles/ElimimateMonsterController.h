#pragma once

#include "engine/ui/Panel.h"

namespace IslandsPlunder {

struct ElimimateMonsterData;

/// A place for a monster on the battlefield.
class ElimimateMonsterController : public Panel {
public:
	/// Null leaves the place empty.
	void Init(const ElimimateMonsterData *monster);
	/// Shows a blow and, where the monster fits or fears the attacker more than others, by how much.
	void BeInjured(int Damage, float Restrain, bool isDead);

private:
	Task Shake();
};

} // namespace IslandsPlunder
