#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Panel.h"
#include "game/fight/engine/records/FightProgress.h"

/// The heads of those who act in this round, in their order. It slides so that whoever acts now is the first.
class OrderStrip : public Panel {
public:
	void SetOrder(const FightProgress &fight, int round);
	/// So many records of the round have begun.
	void Follow(int FightTimes, float speed);

private:
	std::vector<int> records; ///< the record of each head
	NodeRef content;
};
