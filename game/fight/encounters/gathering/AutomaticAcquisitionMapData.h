#pragma once

#include "game/fight/encounters/gathering/AutomaticAcquisitionEventData.h"
#include "game/save/Records.h"

/// What the player has chosen to gather on one scene at a single tap.
struct AutomaticAcquisitionMapData {
	RecordMap<AutomaticAcquisitionEventData> EventDatas; ///< by event, in the order in which they were first listed
	SAVED(EventDatas)

	/// That of a scene in the present game, empty at first.
	static AutomaticAcquisitionMapData &Of(int MapID);
	/// The herds of a scene that grow back, whether the hero has mastered them or not.
	static std::vector<int> EventsOf(int MapID);
	/// He has done it by hand, and won quickly where it is a fight.
	static bool IsMastered(int EventID);

	/// Gives each mastered event its count: that of the last run, or for a new one as many as the tools will stand, and
	/// never more than there are.
	void Prepare(int MapID);
	/// Events of which any are to be taken.
	int GetEventNum() const;
	/// The durability that the chosen events of a kind would cost.
	int DurabilityFor(int kind) const;
	/// Takes all that was chosen, and shows the report.
	void Acquisition();
};
