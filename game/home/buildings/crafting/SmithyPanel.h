#pragma once

#include "game/home/buildings/crafting/CraftingPanel.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The smithy, which makes equipment. A recipe shows the pieces that may come of it, with their chances.
class SmithyPanel : public Dialog<SmithyPanel, CraftingPanel>, public GuideTarget {
public:
	void Init(FunctionBuild *info);
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	std::vector<Obstacle> Obstacles() const override;
	bool SuitsAsFirst(const Recipe &) const override { return true; }
	void ShowProduct(const Recipe &recipe) override;
	void ShowResult(const Recipe &recipe, int index);
	void AfterStep() override;
};
