#pragma once

#include "game/items/PropInfo.h"
#include "game/modes/exploration/lava/LavaRelicData.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

namespace NewMap_2::LavaMap {

/// Base of the puzzles of three relics on the lava map: their help, what a mistake costs, and how one is done for good.
class LavaRelicPanel : public Panel {
public:
	/// Runs once, when the relic is done.
	void SetCallBack(std::function<void()> callback) { FinishCallBack = std::move(callback); }

protected:
	/// Every panel begins with this.
	void Begin(int relic);
	/// Its reward goes into the bag of the expedition.
	void PuzzleDrop(const Records<PropInfo> &items, std::function<void()> taken);
	/// Says what went wrong, and lets a guardian loose.
	void Punish(int text, std::function<void()> ended);
	/// `ended` hears whether the guardian was beaten. After a defeat the line-up opens again, and the player may leave
	/// it, but from the first one only if it was he who went to the guardian.
	void Fight(std::function<void(bool isWon)> ended, bool mayLeave = true);
	/// The relic is done. It counts at once; the panel closes by itself.
	void Finish();
	void OnClose();

	std::shared_ptr<LavaRelicData> lavaRelicData;

private:
	std::function<void()> FinishCallBack;
};

} // namespace NewMap_2::LavaMap
