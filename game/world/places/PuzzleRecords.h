#pragma once

#include "game/save/Records.h"

/// A picture of nine pieces.
struct JigsawInfo {
	int MapID = 0;                       ///< the chosen picture
	std::array<int, 9> JigsawSchedule{}; ///< the piece in each cell, 0 for none
	std::vector<int> DebrisList;         ///< pieces that can be placed

	SAVED(MapID, JigsawSchedule, DebrisList)
};

/// A door with a code of eight digits.
struct CodeDoorInfo {
	std::vector<int> FixCode;
	std::array<int, 8> InputCode{};
	int GetCodeTimes = 0; ///< digits of the code found so far

	SAVED(FixCode, InputCode, GetCodeTimes)
};

/// The three stones of the spectrum.
struct SpectrumInfo {
	int TabID = 0;
	std::array<bool, 3> StoneOpneList{};

	SAVED(TabID, StoneOpneList)
};

/// A sudoku of nine cells with hints for its rows and columns.
struct SudokuInfo {
	std::array<int, 6> HintNumList{};
	std::array<int, 9> SudokuNumList{};

	SAVED(HintNumList, SudokuNumList)
};

/// Energy readings taken at three places.
struct EnergyDetectoinInfo {
	std::array<std::vector<int>, 3> EnergyDataList{};

	SAVED(EnergyDataList)
};

/// One of the four turtles of the turtle riddle.
struct TurtlesInfo {
	int Turtles_ID = 0; ///< row of monster_riddle_def
	int Turtles_ColorIndex = 0, Turtles_TalkIndex = 0;
	bool Turtles_IsDead = false;

	SAVED(Turtles_ID, Turtles_ColorIndex, Turtles_TalkIndex, Turtles_IsDead)
};
