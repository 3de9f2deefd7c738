#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <functional>

namespace NewMap_2 {

/// Sleeping on an exploration map: for how long, how far the night is, what it gave, and when he will be tired again.
/// It cannot be left while he sleeps. When it goes, he is awake.
class OutMapSleepPanel : public Dialog<OutMapSleepPanel> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	void Removed() override;

private:
	/// The views are called by these numbers.
	enum State { Choosing = 1, Sleeping, Awake, Rested };
	void Enter(State next);
	void GoOn();
	void ShowTimes();
	void OnClickSleepBtn(int hours);
	void OnClickFoodBtn();

	State state = Choosing;
};

} // namespace NewMap_2
