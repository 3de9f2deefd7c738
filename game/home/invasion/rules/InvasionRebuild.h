#pragma once

struct DefenseBuild;

/// Brings back, for diamonds, what stood on the map in the last invasion, and keeps the records for that. A building is
/// old when it was there through a run. Part of HomeInvasionModule.
class InvasionRebuild {
public:
	/// Before a run: forgets the records, and clears the ruins away.
	static void InitReductionState();
	/// Notes a building that the player takes away, if it is old.
	static void NoteAsGone(const DefenseBuild &build);
	/// The `PlaceTime` of a building that is being placed: one that is put back where it stood stays old.
	static int GetOldPlaceTimes(int X, int Y, int BuildID);
	/// Notes a pet that stands where an old building was taken from.
	static void SetPlacePetInObList(int PetID, int X, int Y);

	static float BuildValue(int buildType);
	static int ReductionPrice();
	/// The share of the defence's worth that was lost since the last run began.
	static float BuildReductionDifficulty();
	static void Reduction();
	/// What lies on the ground first, then the rest from the top of the map down.
	static void SortDefendBuild();

protected:
	static void ForgetRecords();
};
