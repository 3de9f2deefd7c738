#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <string>

/// What can be done each day and each week, in tabs: the two task books, the game pass, exchanges of festivals, and
/// month cards. A tab whose page the layout does not hold is not open yet.
class DayAndWeekTaskPanel : public Dialog<DayAndWeekTaskPanel> {
public:
	enum Tag { Daily = 1, Weekly, GamePass, Exchange, MonthCards };
	int ClickTipsID = MonthCards; ///< the open tab

	void InitTag(int tagID);
	/// Marks the open tab, and those where something waits.
	void UpdateTags();
	/// What the player has tapped on this screen, by names that stay in the save.
	static bool IsNoted(const std::string &mark);
	static void Note(const std::string &mark);

	void Created() override;
	void FirstFrame() override;

private:
	NodeRef PageOf(int tagID) const;
	void ShowFestival();
	void OnClickTagItem(NodeRef tab);
	void OnClose();
};
