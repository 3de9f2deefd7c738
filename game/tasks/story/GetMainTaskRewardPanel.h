#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

class MainTaskInfo;

/// The reward of a task that was handed in. However it is closed, the player gets what it shows, and the chain of tasks
/// goes on.
class GetMainTaskRewardPanel : public Dialog<GetMainTaskRewardPanel> {
public:
	void Init(MainTaskInfo &task);
	void OnClose();

	void Created() override;

private:
	void Take();

	std::weak_ptr<MainTaskInfo> ThisTaskInfo;
};
