#pragma once

#include "game/app/NotYet.h"
#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

struct MonsterInfo;
struct RaceModelInfo;

/// Asks how many of a team.
class AutomaticBattlePanel : public Dialog<AutomaticBattlePanel> {
public:
	void Init(int EventID, const RaceModelInfo &info, std::shared_ptr<MonsterInfo> m,
	          std::function<void(int)> callback = nullptr) {
		NotYet();
	}
};
