#pragma once

#include "game/home/buildings/BuildingPanel.h"
#include "game/home/buildings/crafting/Recipe.h"

class CountControl;

/// Base of the screens of the workshops: their recipes on the left, those that can be made first; on the right what the
/// chosen one takes, how many are to be made, and the button that makes them. Everything is counted again at the tap.
/// On an expedition there is no building, only a device, and what is made goes into the bag there.
class CraftingPanel : public BuildingPanel {
public:
	void Created() override;

protected:
	/// Why something cannot be made.
	enum class Obstacle { Unbuilt, WornOut, Locked, Level, Strength, Limit, Weight, Materials, Right };
	/// Those that this workshop minds, in the order in which it names them.
	virtual std::vector<Obstacle> Obstacles() const = 0;
	/// The recipe that is chosen while the player has chosen none.
	virtual bool SuitsAsFirst(const Recipe &recipe) const = 0;
	/// Tells what comes of a recipe.
	virtual void ShowProduct(const Recipe &recipe) = 0;

	/// False when there is no such building.
	bool ShowWorkshop(FunctionBuild *build);
	void ShowDevice(int makeDevice, const std::string &name);
	bool IsOnMap() const { return place == OperationPlace::NewMap; }
	/// Whether it is listed at all.
	virtual bool IsListed(const Recipe &recipe) const { return true; }
	std::vector<Recipe> Recipes() const;

	int ClickPropID = 0; ///< the chosen row of device_make; 0 for none

private:
	void ShowMaterials() override;
	/// Shows again what the hero has, after a help gave him vigour or food.
	void UpdateLeftAttrib();
	std::optional<Recipe> Chosen() const;
	bool IsHeldBack(const Recipe &recipe) const;
	bool StandsInTheWay(Obstacle obstacle, const Recipe &recipe) const;
	void Refuse(Obstacle obstacle, const Recipe &recipe) const;
	void InitCenter_Left();
	void AddEntry(const Recipe &recipe);
	void InitCenter_Right();
	std::string StrengthText(int vigour, int food) const;
	void InitMakeMaterial(const Recipe &recipe);
	void OnClickPropIcon(int id);
	void OnClickMake();

	OperationPlace place = OperationPlace::Normal;
	int device = 0; ///< on the map
	Ref<CountControl> count;
	NodeRef list;
};
