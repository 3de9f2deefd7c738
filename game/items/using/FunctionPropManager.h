#pragma once

#include "game/items/PropInfo.h"

/// What an aid does while it works.
enum class FunctionPropType : int {
	无,      ///< nothing
	制作翻倍 ///< what is made comes twice
};

/// A running effect. Times are game time in seconds.
struct FunctionPropData {
	FunctionPropType function = FunctionPropType::无;
	double startTime = 0, continueTime = 0; ///< without end when that is 0
	bool isEnd = false;
	double startBefore = 0; ///< see TimeSystem::Left

	SAVED(function, startTime, continueTime, isEnd, (startBefore, UnlessEmpty))

	/// Begins now.
	static FunctionPropData Start(FunctionPropType function, double continueTime);
	void AddTime(float time) { continueTime += time; }
	/// Seconds; 0 when it is over or has no end.
	double Left();
	void CheckEnd();
	bool IsEnd();
};

/// Items that help for some hours after use, such as one that doubles what is made. One effect of each kind runs at a
/// time; a further item makes it longer.
class FunctionPropManager {
public:
	/// False when the item has no such effect.
	static bool UseFunctionProp(const PropInfo &prop);
	/// Drops effects whose time is over, before another begins. Until then a clock that is put right brings them back.
	static void CheckFunctionProp();
	static bool IsHaveFunctionProp(FunctionPropType type);
	/// For how many seconds the effect of such an item still works; 0 when it does not, or without end.
	static double SecondsLeft(int item);

	std::vector<FunctionPropData> FunctionPropDict;

	SAVED(FunctionPropDict)
};
