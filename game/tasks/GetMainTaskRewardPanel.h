#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

class MainTaskInfo;

/// Hands out the reward of a task.
class GetMainTaskRewardPanel : public Panel {
public:
	static inline Global<Ref<GetMainTaskRewardPanel>> Me;

	void Init(MainTaskInfo &task) {}
};
