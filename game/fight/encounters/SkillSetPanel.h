#pragma once

#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct MonsterInfo;
struct MonsterKind;

/// Before a fight on a map: the monster and its skills, the cards that the hero takes along, and how many of its team
/// he will fight. The world's clock stands still meanwhile.
class SkillSetPanel : public Dialog<SkillSetPanel> {
public:
	/// The event is 0 for none. A monster without a row closes the screen.
	void Init(std::shared_ptr<MonsterInfo> monster, int EventID, bool IsCryptMonster, bool IsRescoureMonster,
	          FightType fightType);

	void Created() override;

private:
	void ShowMonster(const MonsterKind &kind);
	void ShowCards();
	void ShowCard(int card);
	void OnClickTraitRaiseBtn();
	void OnClickFight();
	/// Begins the fight, however hungry the pet is.
	void AutomaticFeedCallBack();
	void OnClose();

	std::shared_ptr<MonsterInfo> MInfo;
	int ThisEventID = 0, ClickSkillCardID = 0;
	bool MonsterIsCryptMonster = false, MonsterIsRescoure = false;
	FightType ThisFightType = FightType::其他;
};
