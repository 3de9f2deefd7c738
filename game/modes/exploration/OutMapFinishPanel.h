#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

namespace NewMap_2 {

/// The end of a run on an exploration map: its stars and what it has brought. Who has won may look around a while; who
/// has fallen for good goes home.
class OutMapFinishPanel : public Dialog<OutMapFinishPanel> {
public:
	/// Result 1: the boss is beaten, with those items; 2: the hero has died, and cannot be revived.
	void Init(int mapID, int result, const Records<PropInfo> &usePropList);
	/// A quick trip to a map that has been explored.
	void Init_MoppingUp(int mapID);

	void Created() override;

private:
	void ShowWin(int stars, const Records<PropInfo> &rewards);
	void ShowRewards(const Records<PropInfo> &rewards);
	void OnClose();

	bool isLost = false;
};

} // namespace NewMap_2
