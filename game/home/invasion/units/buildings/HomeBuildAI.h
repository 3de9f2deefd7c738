#pragma once

#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/units/InvasionUnit.h"

/// A home building in a run: it shows what is left of it, and at last its ruins.
class HomeBuildAI : public InvasionUnit {
public:
	void Init(std::shared_ptr<HomeBuildInfo> build);

	void Frame() override;

private:
	std::shared_ptr<HomeBuildInfo> ThisHomeBuildInfo;
	bool IsDead = false;
};
