#pragma once

#include "game/home/buildings/crafting/CraftingPanel.h"
#include "game/ui/dialogs/Dialog.h"

/// What both the workshops for goods and defences and the devices on an expedition tell of a product.
class GoodsCrafting : public CraftingPanel {
protected:
	void ShowProduct(const Recipe &recipe) override;

private:
	bool MakesDefence(const Recipe &recipe) const;
	void ShowDefence(int building);
};

/// The apothecary, the kitchen, the workbench and the defence workshop. The last one shows how its products fight.
class DrugHousePanel : public Dialog<DrugHousePanel, GoodsCrafting> {
public:
	void Init(FunctionBuild *info) { ShowWorkshop(info); }
	/// Kitchen and apothecary behind two tabs, for a fire far from home.
	void Init();

private:
	std::vector<Obstacle> Obstacles() const override;
	bool SuitsAsFirst(const Recipe &recipe) const override { return recipe.IsUnlocked(); }
	void AfterStep() override { Init(ThisBuild.get()); }
	void OnClickTag(int BuildType);
	void ShowTab(FunctionBuild *build);
};
