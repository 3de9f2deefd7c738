/*
 * Finds the colour by the awakening in a grown pet's row; an unknown ID falls back to the default
 * colour.
 */
#include "game/items/rewards/ItemTint.h"

#include "game/items/PropType.h"
#include "game/pets/PetKinds.h"
#include "tables/pet_add_attribute.h"

Color ItemTint(int type, int id) {
	auto *grown = type == PropType::GrownPet ? CSV::pet_add_attribute::Find(id) : nullptr;
	return grown ? PetKinds::GetPetColor(grown->add_awake()) : Color();
}
