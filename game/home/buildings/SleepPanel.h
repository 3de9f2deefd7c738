#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

struct FunctionBuild;

/// The hero in his bed.
class SleepPanel : public Panel {
public:
	static inline Global<Ref<SleepPanel>> Me;

	/// Null stands for the bed that every home has.
	void Init(FunctionBuild *bed) { NotYet(); }
};
