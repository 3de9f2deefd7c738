#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// A fall on the way.
class MoveEventPanel_Fall : public Dialog<MoveEventPanel_Fall> {
public:
	void Init(int EventID) { NotYet(); }
};
