#pragma once

#include "game/app/Singleton.h"

struct Pet;

namespace Warehouse {

/// What the player keeps besides the backpack and the pet house.
class WarehouseSystem : public Singleton_Normal<WarehouseSystem> {
public:
	/// Stores a pet, which leaves all its line-ups. One that was just won (isDrop) begins anew when it is taken out.
	void PutInWarehouse(const std::shared_ptr<Pet> &pet, bool isDrop);
};

}
