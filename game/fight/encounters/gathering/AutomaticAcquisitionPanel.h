#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// Gathers by itself.
class AutomaticAcquisitionPanel : public Dialog<AutomaticAcquisitionPanel> {
public:
	void Init(int MapID) { NotYet(); }
};
