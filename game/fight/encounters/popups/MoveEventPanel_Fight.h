#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// Something on the way.
class MoveEventPanel_Fight : public Dialog<MoveEventPanel_Fight> {
public:
	void Init(int EventID) { NotYet(); }
};
