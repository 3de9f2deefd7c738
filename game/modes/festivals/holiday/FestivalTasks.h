#pragma once

#include "game/tasks/MainTaskInfo.h"

#include <string>

namespace CSV {
class holiday_task_def;
class holiday_task_list_def;
}

/// A festival's task book, and the boxes that open as its item is collected. Boxes are counted from 0.
class FestivalTasks {
public:
	/// A row of holiday_task_def; one that does not exist has neither tasks nor boxes.
	explicit FestivalTasks(int id);
	const CSV::holiday_task_def *Row() const { return row; }

	/// Puts its tasks into the record, where they are not there yet.
	void Begin() const;
	/// Whether a row of holiday_task_list_def can be done.
	static bool IsUnlocked(int task);
	static std::shared_ptr<MainTaskInfo> Find(int task);
	/// Takes what a task gives, once it is done.
	static bool Claim(int task);

	/// How much of its item has come since the festival began.
	int Collected() const;
	int Stage(int box) const;
	bool IsOpened(int box) const;
	bool CanOpen(int box) const;
	bool OpenBox(int box) const;
	/// How much of the bar is full, and where a box stands on it; both from 0 to 1.
	float Fill() const;
	float PlaceOf(int box) const;

private:
	std::string Code() const;

	const CSV::holiday_task_def *row;
};
