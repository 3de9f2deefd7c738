#pragma once

#include "game/fight/engine/attacks/DamageModifiers.h"
#include "game/fight/engine/attacks/FightTotems.h"
#include "game/fight/engine/attacks/HitPoints.h"
#include "game/fight/engine/attacks/LifeAndDeath.h"
#include "game/fight/engine/rounds/FightContext.h"
#include "game/fight/engine/rounds/SideEffects.h"
#include "game/fight/engine/rounds/UnitControl.h"
#include "game/fight/engine/skills/SkillDispatch.h"
#include "game/fight/engine/skills/SkillEffects.h"
#include "game/fight/engine/skills/SkillTargets.h"
#include "game/fight/engine/skills/SkillTexts.h"
#include "game/fight/engine/skills/UnitSkills.h"

/// The rules of skills and buffs under one name: NewFightSkillModule::fightData, GetSkillSetDesc, AddBuff … Each part
/// has a file of its own. Screens need the first five; the others are the simulation's.
class NewFightSkillModule : public FightContext,
                            public SkillTexts,
                            public SkillDispatch,
                            public UnitControl,
                            public SkillEffects,
                            public UnitSkills,
                            public SkillTargets,
                            public DamageModifiers,
                            public HitPoints,
                            public LifeAndDeath,
                            public SideEffects,
                            public FightTotems {};
