// The sea chart and its nine clues.
#include "game/world/escape/EscapeClues.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

// Puts the clues he owns on the chart one by one and then finishes it. ClueToPlace looks through
// the records afresh for each round, and its 0 ends the loop in PlaceClues.
static int ClueToPlace() {
	for (int clue = EscapeClues::First; clue <= EscapeClues::Last; clue++)
		if (EscapeClues::IsOwned(clue) && !EscapeClues::IsPlaced(clue)) return clue;
	return 0;
}

void Chart::PlaceClues(Player &player) {
	player.Note("unfolds the chart");
	if (!See("MainPanel/RightDown/List1")) Tap("MainPanel/RightDown/Plot");
	Tap("MainPanel/RightDown/List1/Target");
	// Each PutIn has to mark its clue as placed, or the same one would come back for ever.
	while (int clue = ClueToPlace()) {
		Tap("MainTargetPanel/Target/" + AsText(clue));
		Tap("MainTargetPanel/TargetInfoUI/PutIn");
	}
	// The loop also ends when a clue is not owned at all, so completeness is checked before the
	// chart is finished.
	if (!EscapeClues::IsComplete()) throw std::runtime_error("a clue is missing");
	Tap("MainTargetPanel/Button");
	Tap("MainTargetPanel/FinishUI/Button");
}
