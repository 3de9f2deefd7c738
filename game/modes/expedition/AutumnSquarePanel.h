#pragma once

#include "game/app/NotYet.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/ui/dialogs/Dialog.h"

/// The line-up before a formation fight away from the campaign.
class AutumnSquarePanel : public Dialog<AutumnSquarePanel> {
public:
	/// Against a row of group_monster_gather that has grown to a level by a row of group_monster_grow. The result of
	/// the fight is 1 for a win.
	void Init_Common(int eventID, int monsterGatherID, PetProjectionType lineUp, int fightType,
	                 std::function<void(int result)> callback, std::function<void()> closeCallback, bool isShowHero,
	                 int growID, int level, int mostPets) {
		NotYet();
	}
};
