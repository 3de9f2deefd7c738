#pragma once

#include "game/modes/islands/IslandsPlunder.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <vector>

namespace IslandsPlunder {

/// Here the player chooses the five companions of the tile challenge, and begins one when he has come for an island.
class ElimimateLineUpPanel : public Dialog<ElimimateLineUpPanel>, public GuideTarget {
public:
	/// To fight for that island; otherwise the screen only arranges them.
	void Init(std::shared_ptr<Island> island, ChallengeType challengeType);

	void Created() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	void InitContent();
	void InitPetList();
	void InitPetCardSlot();
	void InitSeachUI();
	void OnClickSearching();
	void OnClickTrue();
	void OnClickFightBtn();
	void OccupyAnswered(const Json &answer);

	std::vector<int> SiftAttribID; ///< the attributes that are listed; empty for all
	std::shared_ptr<Island> island;
	ChallengeType challengeType = ChallengeType::None;
};

} // namespace IslandsPlunder
