#pragma once

#include "engine/ui/Panel.h"
#include "game/pets/lineups/PetProjectionType.h"

#include <memory>

struct Pet;
namespace CSV {
class pet_def;
}

/// All about one of the player's pets, beside the pet list: how far it has grown, what it is able to do, its skill.
class PetDetails : public Panel {
public:
	/// `fighting` is the line-up of the pet that follows the hero where the list is shown.
	void Show(const std::shared_ptr<Pet> &pet, PetProjectionType fighting);

private:
	void ShowFacts(const std::shared_ptr<Pet> &pet, const CSV::pet_def &species);
	void ShowKinds(const CSV::pet_def &species);
	void ShowAttributes(Pet &pet, const CSV::pet_def &species, PetProjectionType fighting);
};
