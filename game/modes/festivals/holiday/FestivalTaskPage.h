#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/tasks/books/BookWatch.h"

class FestivalTasks;

/// The festival's tasks, and the boxes that open as its item is collected. Part of FestivalPanel.
class FestivalTaskPage : public ShopView {
public:
	void InitTask(int ShopID);
	void Frame() override;

private:
	static constexpr int Boxes = 6;

	void InitTaskList(const FestivalTasks &tasks);
	void AddTask(int id, const MainTaskInfo &task);
	void InitTaskProgress(const FestivalTasks &tasks);
	void OnClickBox(int box);
	void OnClickTask(int id);

	int book = 0;
	BookWatch watch;
};
