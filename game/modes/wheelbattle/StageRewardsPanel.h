#pragma once

#include "game/modes/ranks/RewardBands.h"
#include "game/modes/wheelbattle/Suggestions.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// What a player gets when others can learn from his line-ups: for each stage of a layer, or as it has come.
class StageRewardsPanel : public Dialog<StageRewardsPanel, RewardBands> {
public:
	void Init(int layer);
	void Init(const std::vector<Suggestions::Earned> &earned);
};

} // namespace WheelBattle
