#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// An event on a map that is no fight.
class OtherEventPanel : public Dialog<OtherEventPanel> {
public:
	void Init(int EventID, std::shared_ptr<MonsterInfo> mInfo, int num) { NotYet(); }
	void UpdateAdEquip() { NotYet(); }
	void ShowRewardHint() { NotYet(); }
};
