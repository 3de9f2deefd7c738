#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The card's five skills for formation fights: each month that was bought unlocks one, and three can be fitted.
class MonthCardSkillPanel : public Dialog<MonthCardSkillPanel> {
public:
	/// Forgets the skills that the months do not cover, once the service has told how many they are.
	static void CheckUnLockSkill();

	void Created() override;
	void Frame() override;

private:
	void Refresh();
	void InitSkillSlot();
	void InitButton();
	void OnClickAction();
	void OnClickSlot(int index);
	void Choose(int skill);

	int chosenSkill = 0, ClickSlotIndex = 0;
	bool hasCard = false; ///< as shown
};
