#pragma once

#include "game/modes/museum/raids/records/MuseumRecord.h"
#include "game/ui/dialogs/Dialog.h"

#include <set>

namespace Museum {

/// The raids on which a teammate has taken the player along, a page for each. His share is in the bag when a page is
/// shown.
class MuseumTeamRewardPanel : public Dialog<MuseumTeamRewardPanel> {
public:
	using Record = MuseumRecord::TeamRecord;

	/// Whose share was not paid yet.
	static Records<Record> GetNoReceivedTeamReward();

	void Init(Records<Record> teamRecordList);
	void Created() override;

private:
	void Turn(int pages);
	void InitContnet();

	Records<Record> teamRecordList;
	int currentRecordIndex = 0;
	std::set<int> displayedIndexList;
};

}
