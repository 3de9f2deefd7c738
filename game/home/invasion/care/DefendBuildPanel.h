#pragma once

#include "game/home/invasion/InvasionDialog.h"

struct DefenseBuild;

/// Tells about a placed defence building, and repairs it or tears it down.
class DefendBuildPanel : public InvasionDialog<DefendBuildPanel> {
public:
	void Init(std::shared_ptr<DefenseBuild> DefendBuild);

private:
	void InitBuildInfoDesc();
	void InitPrices();
	void OnClickDesctory();
	void TearDown();
	void OnClickRepair();

	std::shared_ptr<DefenseBuild> ThisBuild;
};
