#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// What follows a boss.
class KillBossHintInfoPanel : public Dialog<KillBossHintInfoPanel> {
public:
	void Init(std::string title, std::string desc, bool IsHaveRet) { NotYet(); }
};
