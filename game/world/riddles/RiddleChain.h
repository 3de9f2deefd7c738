#pragma once

class MapWidgetNature;
namespace CSV {
class riddle_unit_def;
}

/// The puzzles that a unit of a riddle can have, as `puzzle_type` tells them.
namespace PuzzleKind {
enum : int { Clean = 1, ProofBlock, Drag, BirdEvolution, Pyramid, WaterPipe, Slate };
}

/// The rules of a riddle: a chain of units, each a puzzle with stories before and after it. How far the player is
/// stands in the state of the riddle's element.
class RiddleChain {
public:
	/// The unit at which the element stands; the first, when it had not begun. Null when a row is missing.
	static const CSV::riddle_unit_def *PresentUnit(MapWidgetNature &nature);
	/// Goes on to the next unit. After the last one the element gives its reward and is done, and the answer is false.
	static bool MoveOn(MapWidgetNature &nature);
	/// The reward of the whole chain, unless it was given before.
	static void AddDrop(MapWidgetNature &nature);

	/// The three altars of the volcanic island are riddles too.
	static bool IsVolcanoAltar(int id) { return id >= 500019 && id <= 500021; }
};
