#pragma once

struct NewFightData;

/// Items that weaken the enemy's side of a fight that is being prepared.
class FightPropModule {
public:
	/// Each use counts, also of the same item. Other items do nothing.
	static void UseFightProp(int type, int ID, NewFightData &newFightData);
};
