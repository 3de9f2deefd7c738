#pragma once

#include "engine/ui/Panel.h"

/// The groups of buttons in the corners of the main screen: where they stand on this screen, what they are called, and
/// which of them the player has unlocked.
class CornerGroups : public Panel {
public:
	void Init();
	void SetBtnName();
	void SetHeroHeadFrame();
	/// Shows the buttons of unlocked functions.
	void OpenFuncton();
	/// Arranges the lower row for a function that has just opened; 0 for none.
	void SetBtnPosition(int function);
	/// The shown buttons of the upper left close up.
	void SetSpecialBtnPostion();

	void OnClickRetracted();
	void OnClickChelunBtn();

private:
	void InitBtnPosition();
	void InitHolidySet();
	void SetFunctionBtnPosition();
	static int CountOpened();

	std::vector<Vec3> places; ///< of the buttons in the upper left
};
