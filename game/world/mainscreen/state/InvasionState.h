#pragma once

#include "engine/ui/Panel.h"

/// What the main screen shows while the home is to be defended: how long until the animals come, or until they give up;
/// and the ways to the defenders' skills, pets and shop.
class InvasionState : public Panel {
public:
	/// Shows the countdown, with a full moon in its corner. Also ends an invasion whose time is over.
	void SetHomeInvasionTrans();
	/// The animals come nearer during a pause, too.
	void CountDown();
	/// The defenders' buttons are there on the home's map, unless the corners are hidden.
	void SetHomeInvasionBtn(bool isHide);

private:
	void ShowLevel();
	void ShowRunning();
	void ShowWaiting();
	void Show(const std::string &time, float elapsed, const std::string &hint);
};
