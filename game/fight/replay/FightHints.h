#pragma once

#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/records/FightRecord.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/engine/records/UnitStates.h"

/// What an action of a replay asks the pictures of its units to show. It is written into their records, from where
/// NewFightAnimationPlay and UnitHintIconShow take it in their next frame.
namespace FightHints {

void InitHaloSkillHint(NewFightData &data, int round, int action);
void InitBuffHint(const FightProgress &fight, const FightRecord &record, bool IsRecoveryPhase);
void InitTalismanHint(const FightProgress &fight, const FightRecord &record, bool IsRecoveryPhase);
void UpdataSkillHint(const FightProgress &fight, const FightRecord &record);
/// The units' buffs become those at the end of the action.
void UpdateNowRoundBuff(const FightProgress &fight, const FightRecord &record);
void DeletePurificationBuff(const FightProgress &fight, const NewFightBuffInfo &purification);
/// A normal attack has hit or missed.
void Strike(FightUnit &attacker, FightUnit &defender, const UnitFightRecord &hit);

/// Who sees, attacks and uses skills in a round.
void InitNoViewHint(const FightProgress &fight, int round);
/// By the hit points that the screen shows, where the engine's own rules go by those at the end of the fight.
void UpdateDragonStates(NewFightData &data);
void RemoveSpentBuffs(NewFightData &data, int round);

bool IsDragon(const FightUnit &unit);

} // namespace FightHints
