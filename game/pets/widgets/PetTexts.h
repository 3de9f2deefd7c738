#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

/// Rows of the word table that several screens of pets show.
namespace PetWords {
enum : int {
	Food = 80,
	Fodder = 81,
	NoPets = 90,
	NoneChosen = 91,
	HasEaten = 356,
	LevelIs = 1401,
	GrowthIs = 1403,
	AttackIs = 1409,
	DefenceIs = 1410,
	AttackKinds = 1459, ///< followed by the five
	GrowthAtLimit = 1487,
	LevelAtCap = 1603,
	Reach = 2357,
	AttackSpeed = 2361,
	Awakened = 2374,
	NoneToAwaken = 2398,
	NoneMatches = 2558,
	Carries = 5706,
	ValuedLeftOut = 10011, ///< where "All" chooses only the others
	AllStillLocked = 17723 ///< of those that live in a scene
};
} // namespace PetWords

/// How the screens of pets put their texts together.
class PetTexts {
public:
	static std::string Name(int petID);
	static std::string AwakeningName(int awakenLv);
	/// A row of the word table without the colon at its end.
	static std::string Bare(int word);
	/// Why a list is empty: the player has no companions yet, or what the word says of those he has.
	static std::string WhyNone(int word);
	/// "Health: 300"
	static std::string Labelled(const std::string &label, const std::string &value);
	/// The pieces in a row, with blanks between them in languages that have blanks.
	static std::string Phrase(std::initializer_list<std::string> pieces);
	/// A stored text as reports have it, whatever the player's language.
	static std::string ForReports(std::string_view stored);
};
