#pragma once

#include "game/items/costs/Costs.h"

class MainTaskInfo;

/// Some tasks ask for things that change hands when they are handed in.
struct HandOver {
	/// What the task takes then. Nothing for most.
	static Costs ThingsOf(const MainTaskInfo &task);
	/// Whoever has sold or used some of it since the task was done goes on collecting.
	static void LookForThings(MainTaskInfo &task);
};
