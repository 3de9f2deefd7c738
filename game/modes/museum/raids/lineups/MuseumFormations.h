#pragma once

#include "engine/base/Json.h"
#include "game/fight/lineups/LineUp.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/Records.h"

#include <array>
#include <string>

struct Pet;

namespace Museum {

/// One of the museum's line-ups, as it is kept.
struct Formation {
	Records<Pet> petList;
	bool hasHero = false;
	bool isAvailable = false; ///< somebody stands in it, and nobody has to rest first

	bool IsEmpty() const { return !hasHero && petList.empty(); }
};

/// The museum's line-ups: three that attack, and three that guard it. Each unit remembers where it stands in which of
/// them. Part of Museum.
class MuseumFormations {
public:
	static constexpr PetProjectionType Attacks = PetProjectionType::博物馆进攻, Guards = PetProjectionType::博物馆防守;
	/// How many pets each takes beside the hero, from line-up 1 on.
	static constexpr std::array formationPetLimitDic = {7, 6, 5};
	static constexpr int Formations = int(formationPetLimitDic.size());
	static constexpr int LeastLevel = 5; ///< of a pet that may stand in one

	static constexpr bool IsFormation(PetProjectionType type) { return type == Attacks || type == Guards; }
	/// Under which the units keep their places, such as "Museum_60_1".
	static std::string FormationKey(PetProjectionType type, int index);
	/// Where a unit stands in it; null where it does not, or when the place is none. Null for the hero.
	static const std::string *PlaceIn(const LineUp::Member &member, const std::string &key);
	/// Makes it the line-up that screens edit and fights are built from.
	static void InitFormationProjection(PetProjectionType type, int index);
	/// Keeps the line-up that was edited under that number, and ends the editing.
	static void SaveFormation(PetProjectionType type, int index);

	/// Whether anybody stands in a line-up of that kind; the one of that number does not count.
	static bool HasFormation(PetProjectionType type, int besides = 0);
	static Formation GetFormationByIndex(PetProjectionType type, int index);
	static int CombatOf(const Formation &formation);
	static int CombatOfAll(PetProjectionType type);
	/// Whether a unit stands in another line-up of that kind. Null for the hero.
	static bool StandsElsewhere(const LineUp::Member &member, PetProjectionType type, int index);
	/// Whose levels were reset leaves them all, and the hero attacks and guards alone where nobody stands then. Whether
	/// that changed the guards.
	static bool FillFormations();

	/// All three as the game service keeps them, for those who meet them.
	static Json GetFormation(PetProjectionType type);
	static Json GetDefenseFormation() { return GetFormation(Guards); }
	static Json GetIntrusionFormation() { return GetFormation(Attacks); }
	/// Unpacks the units of one that came from there.
	static void DecompressFormation(Json &formation);

	/// A pet that goes into the warehouse leaves them all.
	static void PetPutInWarehouse(Pet &pet);
};

}
