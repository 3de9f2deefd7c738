#pragma once

#include "engine/ui/Panel.h"
#include "game/save/Records.h"
#include "game/tasks/books/BookWatch.h"

struct DayOrWeekTaskMassage;
struct PropInfo;
namespace CSV {
class refreshtask_list;
}

/// The tasks of the day or the week, and the boxes that open as they are done. Part of DayAndWeekTaskPanel.
class TaskBookPage : public Panel {
public:
	void Created() override;
	void Frame() override;
	void Init(bool isWeekly);
	/// "(2/5)" behind a task's name.
	static std::string ProgressText(const MainTaskInfo &task);

private:
	DayOrWeekTaskMassage &Book() const;
	void Refresh();

	void InitTop();
	void ShowBox(int box, int count);
	void OnClickBox(int box);
	void ShowBoxReward(int box);

	void InitTaskList();
	void CloneItem(const std::string &key, const MainTaskInfo &task, const CSV::refreshtask_list &row);
	void OnClickTask(const std::string &key);
	/// Lets the player choose how to take them; `taken` hears how many times over he got them.
	void OfferRewards(Records<PropInfo> rewards, std::function<void(int multiple)> taken);

	BookWatch watch;
	bool isWeekly = false;
};
