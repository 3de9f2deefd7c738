#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// The choice of skills before a fight against a monster.
class SkillSetPanel : public Dialog<SkillSetPanel> {
public:
	void Init(std::shared_ptr<MonsterInfo> monster, int EventID, bool IsCryptMonster, bool IsRescoureMonster,
	          FightType fightType) {
		NotYet();
	}
	/// Begins the fight, however hungry the pet is.
	void AutomaticFeedCallBack() { NotYet(); }
};
