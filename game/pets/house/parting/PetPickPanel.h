#pragma once

#include "engine/ui/Panel.h"
#include "game/save/Records.h"

class PetGrid;
class PetSearch;
class PetStrip;
struct Pet;

/// What the screens for setting pets free and for resetting them have in common: pets to pick from, a search among
/// them, and what comes back for those picked.
class PetPickPanel : public Panel {
public:
	void Created() override;
	void FirstFrame() override { Init(); }

protected:
	/// Lists the pets anew, none of them picked.
	void Init();
	void ShowPicked();

	/// Those that the screen is for, in its order.
	virtual Records<Pet> Candidates() = 0;
	virtual int TextForNone() const = 0;
	virtual void OnClickPetItem(const std::shared_ptr<Pet> &pet);
	/// Fills the empty row with what comes back.
	virtual void ShowRefund(PetStrip &row) = 0;

	Records<Pet> picked; ///< in the order of picking
	std::string whyNone; ///< why the list is empty, if it is
	Ref<PetGrid> grid;
	Ref<PetSearch> search;

private:
	/// Those that pass the search.
	Records<Pet> Listed();
	/// Who is still there stays picked.
	void List();
};
