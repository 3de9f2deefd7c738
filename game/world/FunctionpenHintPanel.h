#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <vector>

/// Announces features that have opened, one after the other.
class FunctionpenHintPanel : public Panel {
public:
	static inline Global<Ref<FunctionpenHintPanel>> Me;

	/// Rows of function_open_def.
	void Init(std::vector<int> functions) {}
};
