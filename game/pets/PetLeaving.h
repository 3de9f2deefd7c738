#pragma once

#include <memory>
#include <optional>

struct Pet;
enum class PetLoseWay;

/// The one way by which a pet leaves the pet house: set free, used up or stored. The hero's companion and the defenders
/// of the home are copies of pets in the house, and go with them.
class PetLeaving {
public:
	/// The pet is gone for good; a defender's copy stands for its pet. `way` is noted in the history of valuable pets.
	/// False, and nothing changed, when it does not live in the pet house.
	static bool Leave(const std::shared_ptr<Pet> &pet, std::optional<PetLoseWay> way = {});
	/// Moves it to the warehouse. One that the warehouse has already is only taken out of the house.
	static void PutInWarehouse(const std::shared_ptr<Pet> &pet);
	/// After pets were taken off duty or put on it: the hero's companion is the one that fights now, and who no longer
	/// guards the home is no longer among its defenders.
	static void UpdateDuties();
	/// For one that will come back: others may have its places in the line-ups by then, and it rests meanwhile.
	static void GiveUpPlaces(Pet &pet);
};
