/*
 * Places the slots, moves the pieces in the world record and ends the riddle. Drop edits the board
 * only and leaves the offered list as it is. Finish does not look at the board, so a caller has to
 * ask IsJigsawTrue first.
 */
#include "game/world/places/doors/JigsawRiddle.h"

#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "tables/map_chips.h"

#include <algorithm>

using WorldRecords::Progress;

static constexpr float SlotWidth = 170, SlotHeight = 127, SnapsWithin = 127;

Vec2 JigsawRiddle::SlotCentre(int slot) {
	// Columns go right and rows go down: slot 5 is column 2 of row 1, at 2 * 170 - 44.5 = 295.5
	// and 120 - 127 = -7.
	return {float(slot % 3) * SlotWidth - 44.5f, 120 - float(slot / 3) * SlotHeight};
}

void JigsawRiddle::Drop(int source, int index, Vec2 place) {
	auto &board = Progress().jigsawInfo.JigsawSchedule;
	const std::vector<int> &offered = Progress().jigsawInfo.DebrisList;
	// The cast turns a negative index into a huge one, so it is refused as well.
	if (size_t(index) >= (source == FromBoard ? board.size() : offered.size())) return;
	int nearest = 0;
	for (int slot = 1; slot < int(board.size()); slot++)
		if (Distance(SlotCentre(slot), place) < Distance(SlotCentre(nearest), place)) nearest = slot;
	bool snaps = Distance(SlotCentre(nearest), place) < SnapsWithin;

	if (source == FromList) {
		// A piece that lay there is replaced and becomes available in the list again.
		if (snaps) board[nearest] = offered[index];
	} else if (snaps) {
		// An empty slot holds 0, so a move into one leaves 0 behind.
		std::swap(board[index], board[nearest]);
	} else {
		board[index] = 0;
	}
}

bool JigsawRiddle::IsJigsawTrue() {
	const JigsawInfo &jigsaw = Progress().jigsawInfo;
	return std::ranges::equal(Chapter2SystemModule::GetDebrisArray(jigsaw.MapID), jigsaw.JigsawSchedule);
}

Cost JigsawRiddle::Glue() {
	auto *row = CSV::map_chips::Get(1);
	return row ? Cost{row->cost_item()[0], row->cost_item()[1], row->cost_item()[2]} : Cost();
}

bool JigsawRiddle::Finish() {
	if (Progress().IsFinishJigsaw) return true; // its entrance stays until the scene is left
	if (!Costs{Glue()}.Pay()) return false;
	Progress().IsFinishJigsaw = true;
	Milestones::Reach(Milestones::Jigsaw, {"拼图玩法_完成", "解锁科技改造室玩法_开启"});
	return true;
}
