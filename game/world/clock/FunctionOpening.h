#pragma once

#include <vector>

class MainTaskInfo;

/// Features that open during play, such as the arena (function_open_def). What has newly opened is announced as soon as
/// the screen is free, and counts as open from then on. Part of TimeSchedule.
class FunctionOpening {
public:
	/// Whether a feature's condition holds: 1 a scene was passed, 2 a main task is done, 3 a handyman was placed, 6 so
	/// many artifacts are owned.
	static bool FunctionIsOpen(int type, int para1);

	static void OpenFunctionRightNow();
	/// The same after a step of a task. The task goes on at once, or after the announcement if there is one.
	static void OpenFunctionRightNow(MainTaskInfo &task);
	/// The same half a second later, for screens that have just opened.
	static void UpdateFunction();

private:
	static std::vector<int> NewFunctions();
};
