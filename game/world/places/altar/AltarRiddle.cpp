/*
 * Carries out the closing steps of the first chain on the flags in Progress(). Sacrifice and
 * LockElement take their payment first and leave the progress untouched when it fails; only then
 * do they set the flag and report to Milestones.
 */
#include "game/world/places/altar/AltarRiddle.h"

#include "game/world/WorldRecords.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "tables/stone_table_def.h"

using WorldRecords::Progress;

// Returning the address lets the same choice serve reading and writing. Numbers outside 1 to 3
// give null, which callers must test.
static bool *FlagOf(int element) {
	ExplorationSchedule &p = Progress();
	return element == 1   ? &p.Prop_1_IsLock
	       : element == 2 ? &p.Prop_2_IsLock
	       : element == 3 ? &p.Prop_3_IsLock
	                      : nullptr;
}

bool AltarRiddle::Sacrifice() {
	if (!PlayerTipsModule::Offering().Pay()) return false;
	Progress().IsSummoningMutantLizardMan = true;
	Milestones::Reach(Milestones::Altar, {"召唤蜥蜴人_完成", "击败蜥蜴人_开启"});
	return true;
}

Costs AltarRiddle::ElementMaterial() {
	auto *row = CSV::stone_table_def::Get(1);
	return row ? Costs{{row->lock_material_type(), row->lock_material_id(), 1}} : Costs();
}

bool AltarRiddle::IsElementLocked(int element) { return FlagOf(element) && *FlagOf(element); }

bool AltarRiddle::LockElement(int element) {
	// The number is tested before Pay, so an unknown element costs nothing. Whether it is locked
	// already is not tested here; HiddenElementPanel asks that before it calls.
	if (!FlagOf(element) || !ElementMaterial().Pay()) return false;
	*FlagOf(element) = true;
	Milestones::Reach(Milestones::HiddenElements);
	return true;
}

void AltarRiddle::SearchStoneTable() {
	if (Progress().IsSearchStone) return;
	// Set before the drop is given, so a further call returns at the test above and gives nothing.
	Progress().IsSearchStone = true;
	if (auto *row = CSV::stone_table_def::Get(1)) Places::GiveDrop(row->stone_table_drop_id());
	Milestones::Announce({"阳光解谜_完成"});
}
