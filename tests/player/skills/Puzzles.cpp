// He takes the answers from the records; that the screens tell them is shown by ChancePuzzlesTest.
#include "engine/plays/PlayHand.h"
#include "engine/ui/Text.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/bridge/ConsoleRiddle.h"
#include "game/world/places/doors/DoorRiddles.h"
#include "game/world/places/islands/SudokuRiddle.h"
#include "tables/nine_cells_sudoku.h"
#include "tests/player/Finger.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;
using WorldRecords::Progress;

// Solves the puzzles by comparing the wanted answer with the game's record and tapping until they
// agree. TapUntil is the loop for this: it tests before each tap, so what is right already stays
// untouched, and it throws Interrupted after 20 taps. Grids are first worked out by Fill and then
// entered, cell by cell. PlayForPet chooses among the games for a pet by the name of the panel,
// and leaves unknown ones to the caller.
static void TapUntil(const std::string &button, const std::function<bool()> &isSo) {
	constexpr int MostTaps = 20;
	for (int taps = 0; !isSo(); taps++) {
		if (taps == MostTaps) throw Interrupted(button + " does not help");
		Tap(button);
	}
}

void Puzzles::Console() {
	for (int number = 1; number <= ConsoleRiddle::Desks; number++) {
		ConsoleRiddle::Desk desk = ConsoleRiddle::GetDesk(number);
		if (desk.isActive) continue;
		std::string path = "DigitalConsolePanel/1/Materials/" + AsText(number);
		TapUntil(path + "/Piece", [&] { return desk.pieces >= ConsoleRiddle::PiecesWanted(desk.clue); });
		Tap(path + "/Button");
	}
}

void Puzzles::Jigsaw() {
	// A reference, not a copy: the test below has to see each piece the game puts down.
	const JigsawInfo &jigsaw = Progress().jigsawInfo;
	auto picture = Chapter2SystemModule::GetDebrisArray(jigsaw.MapID);
	for (int index = 0; index < int(jigsaw.DebrisList.size()); index++) {
		int piece = jigsaw.DebrisList[index], slot = int(std::ranges::find(picture, piece) - picture.begin());
		// A piece that is not part of this picture has no slot and is passed over.
		if (slot == int(picture.size())) continue;
		// The test does the work here: it drags the piece to its slot and then looks whether the
		// record has it there. If not, Right is tapped and the drag tried again.
		TapUntil("JigsawPanel/Right", [&] {
			PlayHand().Do(
			    Format("drag [JigsawPanel/Scroll View/Viewport/Content/{0}/Image] JigsawPanel/Board/{1}", index, slot));
			return jigsaw.JigsawSchedule[slot] == piece;
		});
	}
	Tap("JigsawPanel/GluingBtn");
}

void Puzzles::Code() {
	// InputCode has to be read live as well, since each tap on Add changes it.
	const CodeDoorInfo &door = Progress().codeDoorInfo;
	for (int dial = 0; dial < DoorRiddles::Digits; dial++)
		TapUntil(Format("CodeDoorPanel/2/Code/{0}/Add", dial),
		         [&] { return door.InputCode[dial] == door.FixCode[dial]; });
	Tap("CodeDoorPanel/2/UnLockBtn");
}

/// Fills the grid from that cell on. `left` is what each row and column still lacks.
static bool Fill(SudokuRiddle::Grid &grid, SudokuRiddle::Lines left, int cell,
                 SudokuRiddle::Figures figures = SudokuRiddle::Values) {
	// Every row and column must have come out at exactly zero; this catches columns that still
	// lack something.
	if (cell == int(grid.size())) return left == SudokuRiddle::Lines{};
	// Stops at the first figure that leads to a solution, and the grid then holds it. Wrong
	// figures need no clearing away, as the next try writes over them.
	return std::ranges::any_of(figures, [&](int value) {
		// Each try works on its own copy, so going back a step restores the sums by itself.
		SudokuRiddle::Lines then = left;
		// The first three sums are the rows, the next three the columns: cell 5 takes from sum 1
		// and from sum 5.
		int row = then[cell / 3] -= value, column = then[3 + cell % 3] -= value;
		grid[cell] = value;
		// A row has to be used up by its third cell: if it lacks 6 and gets 1 and 2, only 3 will
		// do. Giving up there spares the search of everything below. A figure may occur more than
		// once, for only the sums are checked.
		return row >= 0 && column >= 0 && (cell % 3 < 2 || row == 0) && Fill(grid, then, cell + 1, figures);
	});
}

/// The cells are buttons, numbered from 1, that step through the numbers.
static void FillIn(const SudokuInfo &slab, const std::string &cells) {
	SudokuRiddle::Grid grid{};
	// Solved completely before the first tap, so a grid without a solution is left as it was.
	if (!Fill(grid, slab.HintNumList, 0)) throw std::runtime_error("the sudoku has no solution");
	for (int cell = 0; cell < int(grid.size()); cell++)
		TapUntil(cells + AsText(cell + 1), [&] { return slab.SudokuNumList[cell] == grid[cell]; });
}

void Puzzles::Sudoku() {
	FillIn(Progress().sudokuInfo, "SudokuPanel/2/Sudoku/");
	Tap("SudokuPanel/2/UnLock");
}

void Puzzles::NumberGate() {
	FillIn(VolcanicIsland::VolcanicIsland::Instance->sudokuInfo, "VolcanicIsland_SudokuPanel/Sudoku/");
	Tap("VolcanicIsland_SudokuPanel/True");
}

/// He reads the sums from the screen.
static void SolveSums() {
	constexpr int ForPets = 712001;
	CSV::Ints row = CSV::nine_cells_sudoku::Get(ForPets)->sudoku();
	// The figures stay in the order of the table, because the taps further down depend on it.
	std::vector<int> figures(row.begin(), row.end());
	SudokuRiddle::Grid grid{};
	SudokuRiddle::Lines sums{};
	// Their labels count from 1, and their order has to be that of Lines, rows before columns.
	for (int line = 0; line < int(sums.size()); line++)
		sums[line] = ToInt(See(Format("CommonSudokuPanel/Content/Num/{0}", line + 1))->Find<Text>("")->text);
	if (!Fill(grid, sums, 0, figures)) throw std::runtime_error("the sums have no solution");
	// With the figures 2, 5 and 7, a cell that needs 7 is tapped three times. This takes for
	// granted that no cell has been tapped before.
	for (int cell = 0; cell < int(grid.size()); cell++)
		for (int figure : figures) { // each tap gives the next one
			Tap(Format("CommonSudokuPanel/Content/Sudoku/{0}", cell + 1));
			if (figure == grid[cell]) break;
		}
	Tap("CommonSudokuPanel/Content/True");
}

static void PlayTiles() {
	constexpr char Note[] = "ThreeConsumerGamePanel/GameStateHintUI/"; // before the game, and after it
	// The hint is not always there, neither before nor after, so both buttons are looked for
	// first.
	if (See(std::string(Note) + "TrueBtn")) Tap(std::string(Note) + "TrueBtn");
	Do("tiles ThreeConsumerGamePanel");
	if (See(std::string(Note) + "Ret")) Tap(std::string(Note) + "Ret");
}

/// Without the pet, which he is asked about first.
static void Leave(const std::string &wayOut) {
	Tap(wayOut);
	Tap("SmallHintPanel/True");
}

/// The first spin is free, and he turns down another one.
static void SpinWheel() {
	Tap("CommonTurntablePanel/True");
	// If another spin is offered, turning it down also leaves the wheel, and there is nothing more
	// to wait for.
	if (See("AdFunctionPanel")) return Leave("AdFunctionPanel/Ret");
	WaitFor([] { return !See("CommonTurntablePanel"); }, 15);
}

// True if the game was one of his, whether he won it or left it. The tiles and the jigsaw count
// only while SnaresReapedPanel shows; without it they are not taken for a pet's game.
bool Puzzles::PlayForPet(const std::string &game) {
	if (game == "RandomMazePanel")
		Pass(1.2), Do("maze RandomMazePanel"); // it first shows itself
	else if (game == "WaterPipePanel")
		Do("upright WaterPipePanel/Grid");
	else if (game == "CommonSudokuPanel")
		SolveSums();
	else if (game == "ThreeConsumerGamePanel" && See("SnaresReapedPanel"))
		PlayTiles();
	else if (game == "CommonTurntablePanel")
		SpinWheel();
	else if (game == "OutMapJigsawPanel" && See("SnaresReapedPanel"))
		Leave("OutMapJigsawPanel/Ret");
	else
		return false;
	return true;
}
