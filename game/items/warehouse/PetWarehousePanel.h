#pragma once

#include "game/items/warehouse/WarehouseSystem.h"
#include "game/save/PetRecords.h"
#include "game/ui/dialogs/Dialog.h"

class PetGrid;

namespace Warehouse {

/// The pets in the warehouse, species by species: to take back to the pet house, to set free, or to break down into
/// culture points.
class PetWarehousePanel : public Dialog<PetWarehousePanel> {
public:
	void Created() override;
	void FirstFrame() override;
	void Init();

private:
	enum Mode { Store = 1, Free = 2, Decompose = 4 };

	void InitLeftList();
	void InitRightGrid();
	void SetPetInfo();
	void ChooseSpecies(int petID);
	void OnClickLeftItem(int petID);
	void OnClickPetItem(const std::shared_ptr<Pet> &pet);
	void Turn(int pages);
	void OnClickPageUp() { Turn(-1); }
	void OnClickDown() { Turn(1); }

	void ChangeMode(Mode mode);
	void SetMode(Mode mode);
	void OnClickWarehouse() { ChangeMode(Store); }
	void OnClickFree() { ChangeMode(Free); }
	void OnClickDecompose() { ChangeMode(Decompose); }
	void OnClickTakeOut();
	void OnClickClose() { LoadPanel::ClosePanel(node); }

	// Several at once
	void ShowChoice(); ///< marks, the tick of "All", and what comes of it
	void InitMaterial_Free();
	bool AllChosen() const;
	void OnClickAll();
	void OnClickFreeTrueBtn();
	/// Gives those that have left, as they were.
	Records<Pet> LetChosenGo(PetLoseWay way, const char *event, const char *key);
	void Release();
	void BreakDown();
	/// After pets have left. When none of the species is there any more, its neighbour is next.
	void AfterLeaving();
	void ShowTop() const; ///< another list begins with its first

	Ref<PetGrid> grid;
	Mode currentMode = Store;
	int pageCount = 0, currentPage = 1;
	OrderedMap<int, int> allPetIDDic; ///< how many there are of each species
	int currentClickPetID = -1;       ///< the chosen species
	Records<Pet> rightPetList;        ///< on this page
	std::shared_ptr<Pet> currentClickPet;
	int lastTakeOutPetIndex = -1; ///< the next one to choose; -1 for none
	Records<Pet> selectPetList;
};

} // namespace Warehouse
