#pragma once

#include "game/pets/lineups/PetProjectionType.h"

struct Pet;

/// Who follows the hero and who assists, as the player decides it in the pet house.
class PetDuty {
public:
	/// What came of a choice. The number is the text that tells the player.
	enum class Outcome : int {
		Rests = 348,
		Serves = 350,
		StaysAtHome = 380,
		IsAssisting = 1587,
		IsGuarding = 1588,
		Assists = 6600
	};
	/// What the assisting pets lend to the one that fights, and to each that guards the home.
	struct Bonus {
		float attack = 0, defence = 0;
	};

	static bool Serves(const Pet &pet, PetProjectionType type);
	/// It follows the hero, assists, or guards the home.
	static bool IsOnDuty(const Pet &pet);
	/// It is in the line-up of the campaign or of an outing.
	static bool Travels(const Pet &pet);
	/// Its species never fights or assists.
	static bool StaysAtHome(const Pet &pet);
	/// None for a pet that neither follows the hero nor guards his home.
	static Bonus BonusOf(const Pet &pet, PetProjectionType fighting = PetProjectionType::出战);
	/// An attribute as every sheet of the pet shows it: whole but for its factors at home, with what the assisting pets
	/// lend to it.
	static float Shown(Pet &pet, int attribute);

	/// The pet follows the hero in place of another, or rests when it did.
	static Outcome ToggleFighting(Pet &pet);
	/// Whether that would do more than tell why not.
	static bool MayToggleFighting(const Pet &pet);
	/// The same, but an assisting pet rests too.
	static Outcome PickToFight(Pet &pet);
	/// The pet assists in that slot in place of another, or rests when it was on duty.
	static Outcome PickToAssist(Pet &pet, int slot);
	/// Takes every pet out of every line-up.
	static void RetreatAll();
};
