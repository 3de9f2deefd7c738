#pragma once

#include "engine/base/Geometry.h"
#include "game/items/costs/Costs.h"

/// The torn chart with which the second chain begins: nine of seventeen pieces belong on a board of three by three.
class JigsawRiddle {
public:
	enum Source : int { FromList = 1, FromBoard };

	/// Slots count from 0, row by row.
	static Vec2 SlotCentre(int slot);
	/// `index` is the piece's place in the list, or its slot. It snaps to the nearest slot; far from all of them a
	/// piece leaves the board.
	static void Drop(int source, int index, Vec2 place);
	static bool IsJigsawTrue();

	static Cost Glue();
	/// False when the glue is missing.
	static bool Finish();
};
