#pragma once

#include <initializer_list>
#include <string_view>

/// The steps of the two chains of riddles, as tasks and the analytics hear of them.
class Milestones {
public:
	/// Conditions of tasks.
	enum Step : int {
		Picture = 100,
		Tracker = 101,
		Locks = 102,
		Console = 103,
		Sunlight = 104,
		FogLifted = 105,
		Bridge = 106,
		Altar = 108,
		HiddenElements = 110,
		Jigsaw = 111,
		LockedDoor = 112,
		CodeDoor = 113,
		Purifier = 114,
		Spectrum = 115,
		CryptLevel = 116,
		Detection = 117,
		EnergyStones = 118,
		Sudoku = 119,
		Mutant = 120,
	};

	/// `labels` are the analytics events of the step.
	static void Reach(Step step, std::initializer_list<std::string_view> labels = {});
	static void Announce(std::initializer_list<std::string_view> labels);

	/// A step happens only once. So a side task that began after its step was taken is told of it again.
	static void CatchUp();
};
