#pragma once

#include "engine/base/Global.h"
#include "game/home/invasion/placing/PlacingPanel.h"
#include "game/ui/GuideTarget.h"

/// What can be placed between two runs: a tab for each type of defence building, and one for pets.
class HomeBuildPlacePanel : public PlacingPanel, public GuideTarget {
public:
	static Global<Ref<HomeBuildPlacePanel>> Me;

	Vec3 GetGuidePosition(int GuideID) const override;

	void Shown() override { Me = this; }

protected:
	std::vector<std::string> TabNames() const override;
	void AddEntries() override;
	bool IsUsable() const override;
	void Confirmed() override;
};
