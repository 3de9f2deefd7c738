#pragma once

#include "engine/ui/Panel.h"

#include <functional>

namespace IslandsPlunder {

/// The battlefield of a tile challenge: the five companions, the camp of monsters that they fight, and a bar that
/// compares the player with the one who holds the island.
class TileBattlefield : public Panel {
public:
	/// How hard the companion at that place hits now.
	using Strength = std::function<float(int pet)>;

	/// Once the challenge is known.
	void InitFightFront();
	void UpdatePetDamagePara(const Strength &strength);
	/// The display of a companion.
	NodeRef Display(int pet) const { return At("Pets")->At(AsText(pet)); }
	/// Each companion attacks once, across camps that fall. It ends early when no monster is left.
	Task Att(Strength strength);
	void UpdateHp();

private:
	void InitHp();
	void ShowHp(float own, float others);
	void InitPet();
	void InitMonster();
	Task NextCamp();
	void UpdateIslandInfo();
};

} // namespace IslandsPlunder
