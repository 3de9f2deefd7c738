#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

struct MonsterInfo;

/// The choice of skills before a fight against a monster.
class SkillSetPanel : public Panel {
public:
	static inline Global<Ref<SkillSetPanel>> Me;

	void Init(std::shared_ptr<MonsterInfo> monster, int EventID, bool IsCryptMonster, bool IsRescoureMonster,
	          int fightType) {
		NotYet();
	}
};
