/*
 * Prepares the saved puzzles of the second chain. Each Init method first tests whether its record
 * in Progress() will do and returns if so, which makes repeated calls harmless to a puzzle in
 * play. Otherwise it logs a record that had been drawn before, then draws a new one by chance and
 * writes it in place.
 */
#include "game/world/places/Chapter2SystemModule.h"

#include "engine/base/Random.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/islands/SudokuRiddle.h"
#include "tables/map_chips.h"
#include "tables/moire_def.h"

#include <algorithm>

using WorldRecords::Progress;

namespace {

/// Moves so many, chosen by chance, from one list to the end of another.
void MoveSome(std::vector<int> &from, std::vector<int> &to, int count) {
	// The count must not exceed the size of `from`, since nothing can be chosen from an empty
	// list. Moving a whole list this way shuffles it.
	while (count-- > 0) {
		auto chosen = from.begin() + Random::Range(0, int(from.size()));
		to.push_back(*chosen);
		from.erase(chosen);
	}
}

// A new record has MapID 0, for which there are no pieces, so it counts as unsolvable and gets
// drawn. Decoys in DebrisList do not matter, only that each piece of the picture is among them.
bool CanBeSolved(const JigsawInfo &jigsaw) {
	std::vector<int> pieces = Chapter2SystemModule::GetDebrisArray(jigsaw.MapID);
	return !pieces.empty() &&
	       std::ranges::all_of(pieces, [&](int piece) { return Util::ArrayContain(jigsaw.DebrisList, piece); });
}

// The digits found so far must already stand at the front of InputCode: with GetCodeTimes 2 and a
// code beginning 4, 7, the input has to begin 4, 7 too. The length and the range of `known` are
// tested before std::equal, which would otherwise read past the end. A new record fails by its
// empty FixCode.
bool CanBeSolved(const CodeDoorInfo &door) {
	auto isDigit = [](int digit) { return digit >= 0 && digit <= 9; };
	int digits = int(door.InputCode.size()), known = door.GetCodeTimes;
	return int(door.FixCode.size()) == digits && std::ranges::all_of(door.FixCode, isDigit) &&
	       std::ranges::all_of(door.InputCode, isDigit) && known >= 0 && known <= digits &&
	       std::equal(door.FixCode.begin(), door.FixCode.begin() + known, door.InputCode.begin());
}

void ReportOdd(bool wasDrawn, std::string_view what) {
	if (wasDrawn) Log::Warning("the saved {0} cannot be solved and is drawn anew", what);
}

} // namespace

std::vector<int> Chapter2SystemModule::GetDebrisArray(int MapID) {
	auto *row = CSV::map_chips::Get(1);
	if (!row || MapID < 1 || MapID > 3) return {};
	return MapID == 1 ? row->map_chips_id1() : MapID == 2 ? row->map_chips_id2() : row->map_chips_id3();
}

void Chapter2SystemModule::InitJigsawInfo() {
	constexpr int Decoys = 8;
	JigsawInfo &jigsaw = Progress().jigsawInfo;
	auto *row = CSV::map_chips::Get(1);
	if (!row || CanBeSolved(jigsaw)) return;
	ReportOdd(jigsaw.MapID != 0, "jigsaw");
	// Cleared before the tables are checked. If they have too few pieces, MapID stays 0, and the
	// next call tries again without reporting an odd save.
	jigsaw = {};

	int picture = row->map_id()[Random::Range(0, row->map_id().size())];
	std::vector<int> offered = GetDebrisArray(picture), others;
	for (int other : row->map_id())
		if (other != picture) std::ranges::copy(GetDebrisArray(other), std::back_inserter(others));
	// The picture must fill the board's nine cells exactly, and MoveSome needs at least as many
	// other pieces as it is to take.
	if (offered.size() != jigsaw.JigsawSchedule.size() || others.size() < Decoys)
		return Log::Error("map_chips has too few pieces");
	jigsaw.MapID = picture;
	// Nine pieces and eight decoys make 17. The second call moves them all in random order, so
	// their place in DebrisList does not give the decoys away.
	MoveSome(others, offered, Decoys);
	MoveSome(offered, jigsaw.DebrisList, int(offered.size()));
}

void Chapter2SystemModule::InitCodeDoor() {
	CodeDoorInfo &door = Progress().codeDoorInfo;
	if (CanBeSolved(door)) return;
	ReportOdd(!door.FixCode.empty(), "code");
	door = {};
	while (door.FixCode.size() < door.InputCode.size()) door.FixCode.push_back(Random::Range(0, 10));
}

void Chapter2SystemModule::InitSpectrumInfo() {
	constexpr int Variants = 12;
	int &variant = Progress().spectrumInfo.TabID;
	if (CSV::moire_def::Find(variant)) return;
	ReportOdd(variant != 0, "spectrum");
	// The upper bound is excluded, so this draws 1 to 12. The 0 of a new record is thus never
	// drawn and can mark one without a spectrum.
	variant = Random::Range(1, Variants + 1);
}

void Chapter2SystemModule::InitSudokuInfo() {
	SudokuInfo &sudoku = Progress().sudokuInfo;
	if (SudokuRiddle::HasSolution(sudoku.HintNumList)) return;
	// A first hint of 0 is taken as a riddle not drawn yet, so a new game causes no warning.
	ReportOdd(sudoku.HintNumList[0] != 0, "sudoku");
	sudoku.HintNumList = SudokuRiddle::Sums(SudokuRiddle::Draw());
}
