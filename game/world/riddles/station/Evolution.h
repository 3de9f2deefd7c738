#pragma once

#include "game/items/costs/Costs.h"
#include "game/save/Records.h"

struct EvolveData;
struct Pet;
namespace CSV {
class pet_evolve;
}

/// The rules of the devices that turn a pet into another kind.
class Evolution {
public:
	static constexpr int Computer = 1; ///< the device in the cave; it works once

	/// The pets of the pet house that a device accepts.
	static Records<Pet> Candidates(int deviceID);
	/// What to say when there are none.
	static std::string WhyNone(int deviceID);
	/// What a pet can become, at whatever device.
	static std::vector<const CSV::pet_evolve *> Targets(const Pet &pet);
	static Costs Materials(const CSV::pet_evolve &target);
	/// False, with a toast, when the pet is too weak or materials are missing.
	static bool Check(const Pet &pet, const CSV::pet_evolve &target);
	/// Takes the pet and the materials, or nothing.
	static bool Start(EvolveData &data, const std::shared_ptr<Pet> &pet, const CSV::pet_evolve &target);
	static void Receive(EvolveData &data, int deviceID);
};
