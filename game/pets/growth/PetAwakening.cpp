#include "game/pets/growth/PetAwakening.h"

#include "game/items/BackpackModule.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <map>
#include <set>

static constexpr int AnyRace = 5; ///< its pets take those and the stones of every race

namespace {

/// Collects what a pet's next awakening costs, without taking it.
class Payment {
public:
	Payment(const Pet &pet, const CSV::pet_def &kind) : pet(pet), kind(kind) {}

	bool WithCopy(int awakenLv) {
		return WithPet(awakenLv, [&](const Pet &other) { return other.ID == pet.ID; });
	}
	bool WithRace(int awakenLv) {
		if (kind.pet_type() == 0) return false;
		return WithStones() || WithPet(awakenLv, [&](const Pet &other) {
			       int race = PetData::GetPetRaceID(other.ID);
			       return kind.pet_type() == AnyRace ? race >= 0 : race == kind.pet_type();
		       });
	}

private:
	template<class Fits> bool WithPet(int awakenLv, Fits &&fits) {
		for (const auto &other : PlayerData::GetPetHouse()) {
			if (other.get() == &pet || other->IsLock || other->awakenLv != awakenLv || !fits(*other)) continue;
			if (pets.insert(other.get()).second) return true;
		}
		return false;
	}
	bool WithStones() {
		int need = PetData::GetRaceNeedStoneCount(pet), own = PetData::GetPetRaceStoneID(pet.ID);
		bool isAny = kind.pet_type() == AnyRace;
		for (int stone = isAny ? 20011 : own; stone <= (isAny ? 20015 : own); stone++) {
			int have = BackpackModule::GetPropNum(PetAwakening::RaceStoneType, stone);
			if (have < 1 || have < need + stones[stone]) continue;
			stones[stone] += need;
			return true;
		}
		return false;
	}

	const Pet &pet;
	const CSV::pet_def &kind;
	std::set<const Pet *> pets;
	std::map<int, int> stones;
};

}

static bool CanAwaken(const Pet &pet) {
	auto *kind = CSV::pet_def::Find(pet.ID);
	auto *step = pet.awakenLv <= 4 ? CSV::pet_awake_def::Find(pet.awakenLv) : nullptr;
	if (!kind || !step) return false;
	Payment payment(pet, *kind);
	for (int i = 0; i < step->cost_pet().size(); i++) {
		bool isCopy = step->cost_pet()[i] == 1 || PetData::PaysOnlyCopies(pet.ID);
		int awakenLv = step->cost_pet_quality()[i];
		if (!(isCopy ? payment.WithCopy(awakenLv) : payment.WithRace(awakenLv))) return false;
	}
	return true;
}

bool PetAwakening::IsPetAwaken() {
	return std::ranges::any_of(PlayerData::GetPetHouse(), [](const auto &pet) { return CanAwaken(*pet); });
}

int PetAwakening::GetPetRaceStoneID(int petID) {
	auto *kind = CSV::pet_def::Find(petID);
	bool hasStone = kind && kind->self_awaken() == 0 && kind->pet_type() >= 1 && kind->pet_type() <= 5;
	return hasStone ? 20010 + kind->pet_type() : -1;
}

int PetAwakening::GetRaceNeedStoneCount(const Pet &pet) {
	auto *step = CSV::pet_awake_def::Find(pet.awakenLv);
	return step ? step->rock_num() : 0;
}

int PetAwakening::GetPetAwakenConsumeCount(int petAwakenLv, bool onlyCopies) {
	int count = 1;
	for (int level = 0; level < petAwakenLv; level++) {
		auto *step = CSV::pet_awake_def::Find(level);
		if (!step) continue;
		for (int i = 0; i < step->cost_pet().size(); i++) {
			if (step->cost_pet()[i] != 1 && !onlyCopies) continue;
			int quality = std::min(step->cost_pet_quality()[i], level + 1); // a copy is never further than the pet
			count += quality < 1 ? 1 : GetPetAwakenConsumeCount(quality - 1, onlyCopies) + 1;
		}
	}
	return count;
}

bool PetAwakening::PaysOnlyCopies(int petID) {
	auto *kind = CSV::pet_def::Find(petID);
	return kind && kind->self_awaken() == 2;
}
