#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The world boss: which one it is this week, where the player stands, and the ways to the fight, the rankings and the
/// store. The service keeps all that counts; it is asked when what is known is a few minutes old.
class BossOfWorldPanel : public Dialog<BossOfWorldPanel> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void ShowBoss();
	void GetRankList();
	void TakeMatch();
	bool KnowsTries();
	bool MayFight();
	void OnClickFightBtn();
	void OnClickFightUITrueBtn();
};
