/*
 * Finds which pets a device can evolve, and carries an evolution from its start to its receipt.
 * The table pet_evolve decides: a row belongs to the old species and lists the devices that accept
 * it. Start moves the pet out of the player's hands into EvolveData, which keeps the time; Receive
 * hands the result back and records the computer's use.
 */
#include "game/world/riddles/station/Evolution.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/pets/PetLeaving.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "tables/pet_evolve.h"

static bool IsAccepted(const Pet &pet, int deviceID) {
	return std::ranges::any_of(Evolution::Targets(pet), [=](const CSV::pet_evolve *target) {
		return Util::ArrayContain(target->device_id(), deviceID);
	});
}

Records<Pet> Evolution::Candidates(int deviceID) {
	Records<Pet> pets = PlayerData::GetPetHouse();
	std::erase_if(pets, [=](auto &pet) { return !IsAccepted(*pet, deviceID); });
	return pets;
}

std::string Evolution::WhyNone(int deviceID) {
	enum : int { OnlyALizard = 3608, IsStored = 12221 }; // texts
	const Records<Pet> &stored = Warehouse::WarehouseSystem::Instance->petList;
	// Tells a player whose suitable pet is in the warehouse that it is stored, rather than that he
	// has none.
	return Word(std::ranges::any_of(stored, [=](auto &pet) { return IsAccepted(*pet, deviceID); }) ? IsStored
	                                                                                               : OnlyALizard);
}

std::vector<const CSV::pet_evolve *> Evolution::Targets(const Pet &pet) {
	std::vector<const CSV::pet_evolve *> targets;
	for (const CSV::pet_evolve &row : CSV::pet_evolve::ms_table)
		if (row.belong_id() == pet.ID) targets.push_back(&row);
	return targets;
}

Costs Evolution::Materials(const CSV::pet_evolve &target) {
	return Costs::Of(target.evolve_material_type(), target.evolve_material_id(), target.evolve_material_num());
}

bool Evolution::Check(const Pet &pet, const CSV::pet_evolve &target) {
	constexpr int NeedsLevel = 3606;
	// Level is tested before materials, so only one toast appears even when both fall short.
	if (pet.StarStrengthenLV < target.need_level())
		Toast(Word(NeedsLevel) + AsText(target.need_level()));
	else if (!Materials(target).AreMet())
		Toast(Costs::NotEnough);
	else
		return true;
	return false;
}

bool Evolution::Start(EvolveData &data, const std::shared_ptr<Pet> &pet, const CSV::pet_evolve &target) {
	// A pet still held in data blocks a new start, as Init would overwrite it. Leave comes last
	// because it acts on the pet, while the tests before it change nothing.
	if (data.EvolvingPet || !Check(*pet, target) || !PetLeaving::Leave(pet)) return false;
	PetLeaving::GiveUpPlaces(*pet);
	// Check has already found the materials sufficient, so they can be taken without another test.
	Materials(target).Take();
	data.Init(pet, target.id(), target.need_time());
	return true;
}

void Evolution::Receive(EvolveData &data, int deviceID) {
	if (auto pet = data.Evovle())
		Toast(Word(Words::YouReceived) + Word(Words::Colon) + PropModule::GetPropName(PropType::Pet, pet->ID));
	// Recorded on receipt, not at the start; from then on ComputerPanel treats the device as
	// spent.
	if (deviceID == Computer) ChapterIIOptimizationData::Instance->AddFinishProcedureType(ProcedureType::DragonEvolves);
}
