#pragma once

#include "game/fight/encounters/FightType.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct MonsterInfo;
struct MonsterKind;

/// Base of the screens before a fight: the monster, the cards that the hero takes along, and how often he fights. The
/// world's clock stands still meanwhile.
class FightPreparation : public Panel {
public:
	void Created() override;

protected:
	/// False, and the screen closes, for a monster without a row.
	bool Show(std::shared_ptr<MonsterInfo> monster, FightType fightType);
	virtual void ShowMonster(const MonsterKind &kind);
	/// How many fights there can be in a row.
	void SetMonsterMaxNum(int most);
	int AutomaticFightNum() const;

	/// Opens the fight, or whatever comes before it.
	virtual void OnClickFight() = 0;
	/// The fight screen is open; this one closes.
	void FightHasBegun();
	void OnClose() { LoadPanel::ClosePanel(node); }

	std::shared_ptr<MonsterInfo> MInfo;
	FightType ThisFightType = FightType::其他;

private:
	void ShowCards();
	void ShowCard(int card);
	void OnClickTraitRaiseBtn();

	int ClickSkillCardID = 0;
};
