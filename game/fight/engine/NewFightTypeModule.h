#pragma once

#include "game/fight/engine/attacks/AttackTargets.h"
#include "game/fight/engine/attacks/FightTriggers.h"
#include "game/fight/engine/attacks/NormalAttack.h"
#include "game/fight/engine/rounds/FightOrder.h"
#include "game/fight/engine/rounds/FightUpkeep.h"
#include "game/fight/engine/rounds/SkillActions.h"
#include "game/fight/engine/sides/EnemySide.h"
#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/engine/sides/PlayerSide.h"

/// The rules of formation fights under one name: NewFightTypeModule::InitMonsterUnit, GetUnitAttrib … Each part has a
/// file of its own. Screens need the first six; the others are the simulation's.
class NewFightTypeModule : public FightGrid,
                           public PlayerSide,
                           public EnemySide,
                           public FightAttributes,
                           public FightUpkeep,
                           public FightOrder,
                           public AttackTargets,
                           public NormalAttack,
                           public SkillActions,
                           public FightTriggers {};
