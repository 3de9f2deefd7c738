#pragma once

#include "engine/ui/Panel.h"

#include <memory>

struct MonsterInfo;

/// A fight without end, to look at while rewards gather by themselves. Its figures are real, but nobody is hurt. Its
/// node has the pictures "Hero", "Pet" and "Monster" and the text "Damage" in "FightUnit". No layout of the game
/// carries it.
class HangUpFightAnimatoin : public Panel {
public:
	static constexpr int Sparring = 10000; ///< the monster, and the pet of a hero who has none

	void Shown() override;

private:
	Task Loop();
	Task Dash(NodeRef attacker, float x, float homeX);
	Task Leap();
	Task Strike(NodeRef attacker);
	Task FallAndReturn();

	std::shared_ptr<MonsterInfo> MInfo;
	int petID = 0;
	NodeRef HeroTrans, PetTrans, MonsterTrans;
};
