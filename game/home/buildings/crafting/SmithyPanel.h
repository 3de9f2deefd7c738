#pragma once

#include "game/home/buildings/crafting/CraftingPanel.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// What the smithy and the casting tables of expeditions tell of a product: the pieces that may come of it.
class PieceCrafting : public CraftingPanel {
protected:
	void ShowProduct(const Recipe &recipe) override;
	/// From now on it counts how often the best one did not come.
	void CountLuck() const;
	/// What a piece of equipment adds. A line ends behind each attribute whose id is a multiple of `lineNum`.
	static std::string GetEquipAttribDesc(int EquipID, int lineNum);

private:
	void ShowResult(const Recipe &recipe, int index);
};

/// The smithy, which makes equipment. A recipe shows the pieces that may come of it, with their chances.
class SmithyPanel : public Dialog<SmithyPanel, PieceCrafting>, public GuideTarget {
public:
	void Init(FunctionBuild *info);
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	std::vector<Obstacle> Obstacles() const override;
	bool SuitsAsFirst(const Recipe &) const override { return true; }
	void AfterStep() override;
};
