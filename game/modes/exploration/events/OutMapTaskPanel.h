#pragma once

#include "game/tasks/MainTaskInfo.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

namespace NewMap_2 {

/// The tasks of an exploration map: the list of those that the player has taken on, or one that somebody there offers
/// him, and for which he is rewarded there.
class OutMapTaskPanel : public Dialog<OutMapTaskPanel> {
public:
	enum Results { Accepted = 1, Closed = 2, Rewarded = 100 };
	using Callback = std::function<void(int result)>;

	void Offer(int taskID, Callback callback);

	void Created() override;

private:
	void ShowList();
	void AddEntry(const std::shared_ptr<MainTaskInfo> &task, const std::string &label, bool isOpen);
	void ShowTask(const std::shared_ptr<MainTaskInfo> &task);
	void OnClickRet();
	void OnClickTaskBtn();
	void Close(int result);

	std::shared_ptr<MainTaskInfo> mainTaskInfo;
	bool isLookTask = false; ///< the task was opened from the list
	Callback callback;
};

} // namespace NewMap_2
