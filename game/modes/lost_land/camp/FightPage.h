#pragma once

#include "engine/ui/Panel.h"

namespace CSV {
class lostland_monster_def;
}

/// Who lives around the camp. They are fought one after the other; the lock of the next one falls before the player's
/// eyes.
class FightPage : public Panel {
public:
	bool IsUnlocking() const { return unlocking.Running(); }

	void Created() override;
	void Shown() override;

private:
	void InitFightSystem();
	void InitMonsterItem(const CSV::lostland_monster_def &boss, bool isNext);
	void OnClickFight();
	/// The one that was fought has been beaten.
	Task UnLocking();

	int ClickMonsterID = 0; ///< who is next; 0 when all are beaten
	TaskRef unlocking;
};
