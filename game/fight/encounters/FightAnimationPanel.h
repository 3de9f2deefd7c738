#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// Announces a fight, and closes by itself.
class FightAnimationPanel : public Dialog<FightAnimationPanel> {
public:
};
