#pragma once

#include "game/pets/widgets/PetCell.h"

#include <memory>

/// A row of small cells for pets and items, such as materials or a refund; they are called "0", "1" … Each tells about
/// what it shows when it is tapped. Layouts place it with <petstrip>.
class PetStrip : public Panel {
public:
	bool centred = false; ///< while the cells fit
	FIELDS(centred)

	void Clear();
	Ref<PetCell> AddPet(const std::shared_ptr<Pet> &pet);
	Ref<PetCell> AddItem(int type, int id, int count);
	/// A cell for the caller to fill.
	Ref<PetCell> Add();

	/// Shows a pet in any small cell, as the row does.
	static void Fill(PetCell &cell, const std::shared_ptr<Pet> &pet);

	void Arrange() override;
};
