#pragma once

#include "game/fight/encounters/FightPreparation.h"
#include "game/items/PropInfo.h"

/// Before a fight against one monster by name: a boss of the Lost Land or of its camps. Tells what it may leave behind.
class LostLandBossPanel : public Dialog<LostLandBossPanel, FightPreparation> {
public:
	void Init(int monster, const Records<PropInfo> &rewards, FightType fightType);

private:
	void OnClickFight() override;
};
