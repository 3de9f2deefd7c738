#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

/// The world's clock. There is one from the start.
class TimeSchedule : public Component {
public:
	static inline Global<Ref<TimeSchedule>> Me;
	bool TimeIsRun = false;    ///< a game has been entered
	bool IsTimeOut = false;    ///< the world stands still
	float UITimeSpeedPara = 1; ///< slows the world down behind an open screen

	void Created() override { Me = this; }

	/// Asks the game service for the time, at most every 5 seconds.
	void SetIsGetServiceTime() {}
	/// The same at the start of the program.
	void GetServiceTime() {}
	/// Asks for the game to be saved soon.
	void NeedSaveFile() {}
	/// Looks whether new features have opened, and announces them.
	void OpenFunctionRightNow() {}
	/// Reads the layouts of the largest panels ahead.
	void LoadBigPanel() {}
};
