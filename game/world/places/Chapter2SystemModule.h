#pragma once

#include <vector>

/// Draws the set-ups of the second chain's puzzles, each once for a game. One that a save holds in a form that cannot
/// be solved is logged and drawn anew.
class Chapter2SystemModule {
public:
	/// The nine pieces of a picture in the order of the board; none for an unknown picture.
	static std::vector<int> GetDebrisArray(int MapID);

	/// A picture, and its pieces among eight of the others.
	static void InitJigsawInfo();
	static void InitCodeDoor();
	static void InitSpectrumInfo();
	static void InitSudokuInfo();
};
