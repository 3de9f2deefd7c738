#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/tasks/books/BookWatch.h"

namespace IslandAssassin {
class HolidyTaskBook;
}

/// The event's level pass: its levels with their rewards, the daily pack and the tasks. Part of
/// IslandAssassinMainPanel.
class AssassinTaskBook : public ShopView {
public:
	void Created() override;
	void Frame() override;
	void Refresh();
	/// Offers the advanced pass.
	static void OnClickAdvance();

private:
	void ShowLevels();
	void ShowGreat(const std::string &path, const Records<PropInfo> &rewards, int lv);
	Task ScrollToNextLevel();
	void OnClickLevel(int lv);
	void OnClickDayPack();

	void ShowTasks();
	void OnClickTask(std::shared_ptr<MainTaskInfo> task);
	void OnClickResetTask();
	Task CountDown();

	BookWatch watch;
	bool isDoubled = false; ///< as the tasks say. The service tells of a new day's bonus when it has begun
};
