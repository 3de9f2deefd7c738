#pragma once

#include "game/fight/encounters/gathering/AutomaticAcquisitionEventData.h"
#include "game/save/Records.h"

#include <string>

/// What the player has chosen to gather on one scene at a single tap.
struct AutomaticAcquisitionMapData {
	RecordMap<AutomaticAcquisitionEventData> EventDatas; ///< by event, in the order in which they were first listed
	SAVED(EventDatas)

	/// An event that is there already stays as it is.
	void AddEvent(std::shared_ptr<AutomaticAcquisitionEventData> EventData);
	/// Events of which any are to be taken.
	int GetEventNum() const;
	/// Brings back the counts of the last run.
	void InitNum();
	/// Takes all that was chosen, and shows the report.
	void Acquisition();
	/// What that report says of one event.
	static std::string AnalyzeRecords(const AcquisitionEventRecords &Records);
	/// The name of the first equipment of that type; only in the main world.
	static std::string GetEquipName(int EquipType);
};
