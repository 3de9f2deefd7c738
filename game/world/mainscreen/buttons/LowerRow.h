#pragma once

#include "engine/ui/Panel.h"

/// The row of buttons along the lower edge. It grows as the player unlocks functions.
class LowerRow : public Panel {
public:
	/// Shows the buttons of unlocked functions.
	void OpenFuncton();
	/// The exchange of totems comes with the museum, and goes when there is nothing left in it.
	void SwitchTotemExchange();
	void SetFunctionBtnPosition();
	/// Makes room for a function that has just opened; 0 for none.
	void SetBtnPosition(int BtnID);
	/// The place in the scene of the bag (1), the tasks (2) or the story (3).
	Vec3 GetFunctionBtnPosition(int id) const;

private:
	static int CountOpened();
};
