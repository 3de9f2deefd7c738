#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// All about a monster.
class MonsterInfoPanel : public Dialog<MonsterInfoPanel> {
public:
	void Init(std::shared_ptr<MonsterInfo> M) { NotYet(); }
};
