#pragma once

#include <string>
#include <vector>

namespace CSV {
class land;
}

/// The search for what powers the fog: readings on three lands, and the three energy stones to which they lead.
class EnergyRiddle {
public:
	static constexpr int Lands = 3;
	static constexpr int CryptLevelOfDetector = 30;

	static bool HasDetector();
	/// Marks the search as begun, and gives the note that goes with it.
	static void Begin();

	/// 1 and 2 on those islands, else 0.
	static int LandHere();
	static int Measure(int land);
	/// Empty until it is recorded.
	static const std::vector<int> &Readings(int land);
	/// Whether that finished the detection.
	static bool Record(int land, const std::vector<int> &readings);

	/// Stones count from 1.
	static const CSV::land *LandOfStone(int stone);
	static bool StoneIsAction(int stone);
	/// The name of its picture on the map, which glows once it is active.
	static std::string PictureOfStone(int stone);
	/// Uses up an energy core. False when the player has none.
	static bool ActionStone(int stone);
};
