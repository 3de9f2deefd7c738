#pragma once

#include <set>
#include <string>
#include <vector>

/// What random fingers notice on the screens, one line for each thing. No time passes.
namespace Notices {

/// Texts that the player can't read or shouldn't see, and pictures that are missing.
std::vector<std::string> Misprinted();
/// Letters that had to shrink, and bars that differ from their numbers, perhaps because they still move.
std::vector<std::string> Blurred();
/// What an open screen shows otherwise once it has been told to look again.
std::vector<std::string> Stale();

} // namespace Notices

/// To which the fingers set the balance behind the game's back now and then.
inline constexpr int GrantedDiamonds = 5000;

/// What can be spent with a tap, and the numbers that were to be seen before it: a price is among them.
class MoneyBefore {
public:
	MoneyBefore();
	/// What has been taken since without a price, or below nothing.
	std::vector<std::string> Missing() const;

private:
	int gold, diamonds;
	std::set<int> numbers;
};
