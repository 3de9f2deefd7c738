#pragma once

#include "game/items/PropInfo.h"
#include "game/items/costs/Costs.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"

/// What a piece costs on its way up, and how much of it comes back: a recast makes other pieces of those with two stars
/// and more, a reduction takes levels and grades back for their materials.
class Recycling {
public:
	/// The materials with which a piece reaches that level or grade.
	static Costs LvUpNeedMaterial(int EquipID, int Lv);
	static Costs AdvanceUpMaterial(int EquipID, int Advance);

	/// All materials that were ever spent on the pieces. Nothing is given.
	static Records<PropInfo> EquipReduction(const Records<ForeverEquipInfo> &pieces);
	/// Draws what would come of the pieces. Nothing is given.
	static Records<PropInfo> EquipDecomposes(const Records<ForeverEquipInfo> &pieces);

	/// Takes so many of each kind from the bag, and gives what comes of them. Pieces that are not there are left out of
	/// the list.
	static Records<PropInfo> Recast(Records<ForeverEquipInfo> &pieces);
	static Records<PropInfo> Reduce(Records<ForeverEquipInfo> &pieces);

	/// How many pieces come of one with so many stars.
	static int GetDecomposesNum(int EquipStar);
	/// The stars of one of them: fewer than the old piece had.
	static int RandomStar(int EquipStar);
	/// A row of forever_equipment_drop_def with that many stars, 0 when there is none.
	static int RandomEquipID(int DropStar);
};
