#pragma once

#include <array>
#include <vector>

namespace ThreeConsumerGames {
class ThreeConsumerBase;
}

namespace IslandsPlunder {

/// How hard the five companions hit after a board. Each counts for some of its faces: every set of those that is
/// cleared makes him stronger, and so does the time that is left at the end.
class TileStrength {
public:
	static constexpr int Pets = 5;

	/// Deals the faces of a new board out.
	void InitCardColor(std::vector<int> faces);
	bool IsEmpty() const { return CardColorDic[0].empty(); }
	/// Who counts for that face; -1 for nobody.
	int PetOf(int face) const;
	/// Shares the seconds left among all, and what cannot be shared equally by chance.
	void AddTime(int seconds);
	const std::array<int, Pets> &TimeAddIntegration() const { return time; }
	/// By how much the damage of that one is multiplied.
	float GetExpungedColorIntegration(int pet, const ThreeConsumerGames::ThreeConsumerBase &board) const;

private:
	std::array<std::vector<int>, Pets> CardColorDic;
	std::array<int, Pets> time{};
};

} // namespace IslandsPlunder
