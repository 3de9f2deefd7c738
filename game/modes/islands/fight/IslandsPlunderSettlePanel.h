#pragma once

#include "engine/base/Shared.h"
#include "game/fight/replay/SettlePanel.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// After a fight for an island. Whatever it brought came with the service's answer, which may arrive while this is
/// shown.
class IslandsPlunderSettlePanel : public Dialog<IslandsPlunderSettlePanel, SettlePanel> {
public:
	void Init(int result, std::shared_ptr<NewFightData> fightData, Shared<Json> answer, ChallengeType type);
	void Created() override;
	void OnClose() override;

private:
	void Refresh();
	/// Says what came of a fight that its end alone does not decide: whoever lost may have lasted long enough for a
	/// place in the queue, a winner may find it full, and a victory of which the service never heard does not count.
	void TellVerdict();

	std::shared_ptr<Island> island;
	Shared<Json> answer;
	ChallengeType challengeType = ChallengeType::Attack;
	bool isTold = false;
};

} // namespace IslandsPlunder
