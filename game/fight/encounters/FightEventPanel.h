#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// A fight on a map.
class FightEventPanel : public Dialog<FightEventPanel> {
public:
	void Init(int EventID, std::shared_ptr<MonsterInfo> mInfo, bool IsCryptMonster, bool IsRescoureMonster,
	          int SetFightTimes, FightType fightType) {
		NotYet();
	}
	void Init(std::shared_ptr<MonsterInfo> mInfo, int DropID, FightType fightType, std::function<void(int)> CallBack) {
		NotYet();
	}
	void SetEquipInfo() { NotYet(); }
	void ShowRewardHint() { NotYet(); }
};
