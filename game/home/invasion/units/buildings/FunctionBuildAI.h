#pragma once

#include "engine/ui/Panel.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/invasion/units/InvasionUnit.h"

/// For the view of a building of the home base, named by its place in their list: shows its wear during an invasion,
/// and lets the crystal attack as the hero would. No layout of the game carries it.
class FunctionBuildAI : public InvasionUnit {
public:
	void FirstFrame() override;
	void Frame() override;

private:
	void UpdateHp(bool isCrystal);
	void FindAttTarget();

	std::shared_ptr<FunctionBuild> ThisFunctionBuild;
	float AttSpeed = 1, AttST = 0;
	bool IsDead = false;
};

/// For such a view too: gives a building that was repaired its own picture back, once. No layout of the game carries
/// it.
class FunctionBuildState : public Panel {
public:
	void Frame() override;
};
