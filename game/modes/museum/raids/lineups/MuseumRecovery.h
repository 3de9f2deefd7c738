#pragma once

#include "game/fight/lineups/LineUp.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace Museum {

/// How fit the player's units are for attacks. Whoever has fought in one has no strength left; it comes back with time,
/// or at once for diamonds. Part of Museum.
class MuseumRecovery {
public:
	/// A pet, or null for the hero.
	using Member = LineUp::Member;
	static constexpr int maxStatusValue = 100000000; ///< full strength

	static int StateValue(const Member &member);
	static bool IsWorn(const Member &member) { return StateValue(member) < maxStatusValue; }
	/// "Hurt", or nothing: for a mark that goes by itself while it is on show.
	static std::string Mark(const Member &member);
	/// The hero and those in the pet house who are not at full strength, the best first.
	static std::vector<Member> Worn();
	/// Seconds until full strength, and as text; empty for none.
	static int64_t GetTime(const Member &member);
	static std::string GetTimeString(const Member &member);

	/// Diamonds for full strength.
	static int Price(const std::vector<Member> &members);
	/// Pays them and gives the strength back, also when the screen has gone by then. `then` runs afterwards.
	static void Resume(std::vector<Member> members, std::string_view event, std::function<void()> then);

	/// Sets the strength of all who stand in a line-up.
	static void SetAllStatusValue(std::string_view formationIndexKey, int value);
	/// Adds what has come back since the last time.
	static void UpdateStateValue();
};

}
