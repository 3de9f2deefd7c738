#pragma once

#include "game/fight/encounters/fight/EventFight.h"
#include "game/ui/dialogs/Dialog.h"

/// Asks whether the hero will fight without his pet, which is too hungry.
class IntoEventHintPanel : public Dialog<IntoEventHintPanel> {
public:
	void Init(int EventID, std::shared_ptr<MonsterInfo> info, int FightNum, bool IsCryptMonster, bool IsRescoureMonster,
	          FightType fightType);

	void Created() override;

private:
	void OnClickTrue();

	FightRequest request;
};
