#pragma once

#include "game/fight/snapshots/PlayerCard.h"
#include "game/ui/dialogs/Dialog.h"

#include <vector>

namespace IslandsPlunder {

/// How a tile challenge has ended: the player with his companions, and beside him the one who held the island.
class ElimimateSettlePanel : public Dialog<ElimimateSettlePanel> {
public:
	/// 1 when the player has won, 2 when he has lost.
	void Init(int result);

	void Created() override;

private:
	void ShowTimes(bool isWon);
	void InitSide(NodeRef side, const PlayerCard::Player &player, const std::vector<int> &pets, bool isWinner);
	void OnClickTrueBtn();
};

} // namespace IslandsPlunder
