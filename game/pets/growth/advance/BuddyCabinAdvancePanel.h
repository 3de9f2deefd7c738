#pragma once

#include "game/save/Records.h"
#include "game/ui/dialogs/Dialog.h"

class CountControl;
class PetGrid;
struct Pet;

/// Raises a pet's growth: the player chooses other pets to be used up, or spends culture points. Closing it leads back
/// to the pet list.
class BuddyCabinAdvancePanel : public Dialog<BuddyCabinAdvancePanel> {
public:
	void Init(std::shared_ptr<Pet> p);

	void Created() override;

private:
	void InitLeft();
	void InitRight();
	void ShowGains();
	void ShowMaterials();
	void OnClickPetItem(const std::shared_ptr<Pet> &material);
	void OnClickFalseBtn();
	void OnClickLvUpBtn();
	void UseMaterials();
	void HasGrown();

	void OnClickCulturePoint();
	void PreviewPoints();
	void UsePoints();
	void CloseCulture();

	void OnClickHelp();
	void OnClose();

	std::shared_ptr<Pet> pet;
	Records<Pet> MaterialList; ///< in the order in which they were chosen
	Ref<PetGrid> grid;
	Ref<CountControl> points;
};
