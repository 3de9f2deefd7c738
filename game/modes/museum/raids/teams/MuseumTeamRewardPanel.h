#pragma once

#include "game/items/rewards/RewardPages.h"
#include "game/modes/museum/raids/records/MuseumRecord.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The raids on which a teammate has taken the player along, a page for each. His share is in the bag when a page is
/// shown.
class MuseumTeamRewardPanel : public Dialog<MuseumTeamRewardPanel, RewardPages> {
public:
	using Record = MuseumRecord::TeamRecord;

	/// Whose share was not paid yet.
	static Records<Record> GetNoReceivedTeamReward();

	void Init(Records<Record> teamRecordList);

private:
	void ShowPage(size_t page) override;
	void OnClose() override;

	Records<Record> teamRecordList;
	Records<PropInfo> bounty; ///< what the assassin has added
};

}
