#pragma once

#include "game/tasks/MainTaskInfo.h"

#include <utility>
#include <vector>

/// Notices that tasks have gone on since a page has shown them. What one of them brings can finish another, a moment
/// later.
class BookWatch {
public:
	bool HasChanged(const RecordMap<MainTaskInfo> &book) {
		return Compare(book, [](auto &entry) { return entry.second; });
	}
	bool HasChanged(const Records<MainTaskInfo> &tasks) {
		return Compare(tasks, [](auto &task) { return task; });
	}

private:
	template<class Tasks, class TaskOf> bool Compare(const Tasks &tasks, const TaskOf &taskOf) {
		std::vector<std::pair<int, int>> now;
		for (auto &entry : tasks) now.emplace_back(taskOf(entry)->TaskState, taskOf(entry)->FinishNum);
		return std::exchange(seen, now) != now;
	}
	std::vector<std::pair<int, int>> seen;
};
