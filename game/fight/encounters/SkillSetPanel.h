#pragma once

#include "game/fight/encounters/FightPreparation.h"

/// Before a fight on a map. Of a herd the hero can fight several, one after the other.
class SkillSetPanel : public Dialog<SkillSetPanel, FightPreparation> {
public:
	/// The event is 0 for none. A monster without a row closes the screen.
	void Init(std::shared_ptr<MonsterInfo> monster, int EventID, bool IsCryptMonster, bool IsRescoureMonster,
	          FightType fightType);

	void Created() override;

private:
	void ShowMonster(const MonsterKind &kind) override;
	void OnClickFight() override;
	/// Begins the fight, however hungry the pet is.
	void AutomaticFeedCallBack();

	int ThisEventID = 0;
	bool MonsterIsCryptMonster = false, MonsterIsRescoure = false;
};
