#pragma once

#include "game/app/Singleton.h"

namespace PeakPVP {

/// A banner over whatever screen is open: the battles begin soon. It goes by itself.
class PeakPVPCanvas : public Singleton_Simple<PeakPVPCanvas> {
public:
	/// Only in the last two minutes.
	static void SetPreparationCountDown(int seconds);
	void Frame() override;

private:
	float closePreparationCountDownTextTimer = 0;
};

} // namespace PeakPVP
