#pragma once

#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarNature.h"

#include <utility>
#include <vector>

/// Notices that tasks have gone on since a page has shown them. What one of them brings can finish another, a moment
/// later.
class BookWatch {
public:
	bool HasChanged(const RecordMap<MainTaskInfo> &book) {
		return Compare(book, [](auto &entry) { return std::pair(entry.second->TaskState, entry.second->FinishNum); });
	}
	bool HasChanged(const Records<MainTaskInfo> &tasks) {
		return Compare(tasks, [](auto &task) { return std::pair(task->TaskState, task->FinishNum); });
	}
	bool HasChanged(const RecordMap<TaskbarNature> &achievements) {
		return Compare(achievements,
		               [](auto &entry) { return std::pair(entry.second->FinishState, entry.second->FinishNum); });
	}

private:
	template<class Tasks, class StateOf> bool Compare(const Tasks &tasks, const StateOf &stateOf) {
		std::vector<std::pair<int, int>> now;
		for (auto &entry : tasks) now.push_back(stateOf(entry));
		return std::exchange(seen, now) != now;
	}
	std::vector<std::pair<int, int>> seen;
};
