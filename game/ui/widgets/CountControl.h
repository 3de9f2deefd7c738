#pragma once

#include "engine/ui/Panel.h"

#include <array>

/// Lets the player choose how many: less, a field to type in, more, and the most. Layouts place it with <count>; the
/// style "wide" also has a button for the least.
class CountControl : public Panel {
public:
	/// A text that is no number gives the least; else the count stays as it was.
	bool nonsenseIsLeast = false;
	FIELDS(nonsenseIsLeast)
	/// The player has chosen a count.
	Signal<int> changed;

	void SetRange(int least, int most);
	/// For a limit that changes while the screen is open: it is asked at each tap.
	void SetRange(int least, std::function<int()> most);
	/// Shows a count as it is, also one outside the range, and tells nobody.
	void Set(int next);
	/// After a trade: he has as many as he wanted, and a second tap takes one more, not as many again.
	void StartAnew() { Set(1); }
	int Count() const { return count; }
	/// The count brought into the range; the upper end wins.
	int CountInRange() const { return Within(count); }

	void Created() override;
	void LateFrame() override;

private:
	int Within(int wanted) const;
	void Choose(int next);

	int count = 1, least = 1;
	std::array<int, 3> shownFor{-1, -1, -1}; ///< count, least and most for which the buttons look as they do
	std::function<int()> most = [] { return 1; };
};
