#pragma once

#include "engine/ui/Arrangement.h"
#include "engine/ui/Panel.h"

#include <functional>

/// The levels of a map to choose from: those that have stars, and one more. Layouts place it with <levels>.
class LevelList : public Panel {
public:
	/// `show_type` of a level.
	enum Group { Ordinary, Festive };

	/// An open level was tapped, or a locked one that the tap has unlocked.
	std::function<void(int Lv)> chosen;

	/// Festive levels are those of that holiday. Gives the last open one; 0 for none.
	int Show(int MapID, Group group, int holiday);
	static bool HasFestive(int MapID, int holiday);
	bool IsEmpty() const { return entries->Count() == 0; }
	void Mark(int Lv);
	void ScrollTo(int Lv);

	/// Notes a level as unlocked, and says so.
	static void Unlocked(int Lv);

	void Created() override;

private:
	void AddItem(int Lv);
	void ShowLock(const NodeRef &item) const;
	void OnClickLvItem(int Lv);

	NodeRef entries;
};
