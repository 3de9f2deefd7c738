#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <string>

/// What can be done each day and each week, in tabs: the two task books, the game pass, exchanges of festivals, and
/// month cards. Pass and exchanges have no button; only InitTag opens them.
class DayAndWeekTaskPanel : public Dialog<DayAndWeekTaskPanel> {
public:
	enum Tag { Daily = 1, Weekly, Pass, Exchange, MonthCards };
	int ClickTipsID = MonthCards; ///< the open tab

	void InitTag(int tagID);
	/// Shows the month cards as they are now, if they are open.
	void InitMonthCard();
	/// Marks the open tab, and those where something waits.
	void UpdateTags();
	/// What the player has tapped on this screen, by names that stay in the save.
	static bool IsNoted(const std::string &mark);
	static void Note(const std::string &mark);
	/// Tasks that wait for a state may have been met unnoticed. Screens that list tasks look before they do.
	static void CheckTasks();

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	NodeRef PageOf(int tagID) const;
	void ShowFestival();
	void ShowPage();
	void OnClickTagItem(NodeRef tab);
	void OnClose();

	std::string ownTitle; ///< that of the layout
};
