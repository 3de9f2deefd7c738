#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// How units answer, outside their turn, to what a normal attack did to them. Part of NewFightTypeModule.
class FightTriggers {
public:
	/// To enough damage since its last answer. Null when it does not.
	static std::shared_ptr<FightRecord> SinkTrigger(FightUnit &unit);
	/// To a new critical hit on its side: enemies lose their beneficial buffs.
	static std::shared_ptr<FightRecord> ReasonCollapsesTrigger(FightUnit &unit);

	/// To one of Injuries, and to its death. These two have counted their records as actions already.
	static Records<FightRecord> TriggerByDamage(FightUnit &unit, int injury, float BaseDamage);
	static Records<FightRecord> TriggerByDead(FightUnit &unit, float BaseDamage);
};
