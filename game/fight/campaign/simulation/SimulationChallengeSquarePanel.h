#pragma once

#include "engine/base/Json.h"
#include "game/fight/lineups/SquareBase.h"
#include "game/ui/dialogs/Dialog.h"

/// The line-up for a practice fight against another player's. It begins empty every time, and nothing comes of it.
class SimulationChallengeSquarePanel : public Dialog<SimulationChallengeSquarePanel, SquareBase> {
public:
	/// The formation as the game service has sent it.
	void Init(Json formation);
	void OnClickFightBtn() override;

private:
	void InitMonsterUnit() override;
	void LoadHero() override {}

	Json battleFormation;
};
