/*
 * Keeps a count in step with its buttons and its text field. What the player does goes through
 * Choose, which shows the number and signals it, while Set only shows it. The upper limit is a
 * function asked anew at each use, and LateFrame greys the buttons to match.
 */
#include "game/ui/widgets/CountControl.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>
#include <climits>
#include <utility>

COMPONENT_NAME(CountControl)
SCREEN(CountControl, .taps = Screen::Free)

void CountControl::Created() {
	OnClick("Add", [this] {
		if (count < most()) Choose(count + 1);
	});
	OnClick("Delete", [this] {
		if (count > least) Choose(count - 1);
	});
	OnClick("Min", [this] { Choose(Within(least)); });
	OnClick("Max", [this] { Choose(most()); });
	auto field = Find<InputField>("InputField");
	// What so many cost is seen while they are typed. A number below the least may have only begun.
	field->changed.Add([this](const std::string &text) {
		// With a least of 10, the "1" of "15" is passed over here. If typing stops there, the
		// handler of ended raises it to 10.
		if (auto typed = ReadInt64(text); typed && *typed >= least)
			Choose(Within(int(std::min<int64_t>(*typed, INT_MAX))));
	});
	field->ended.Add([this](const std::string &text) {
		auto typed = ReadInt64(text);
		// Brought into the range of int before the cast, so that a huge number becomes the most
		// and does not wrap round.
		Choose(typed             ? Within(int(std::clamp<int64_t>(*typed, INT_MIN, INT_MAX)))
		       : nonsenseIsLeast ? Within(least)
		                         : count);
	});
	// Set, not Choose: nobody has chosen yet.
	Set(count);
}

/// A button that would leave the count as it is looks grey.
void CountControl::LateFrame() {
	std::array now{count, least, most()};
	// Stores the new values while comparing the old ones, so the buttons are touched only after a
	// change.
	if (now == std::exchange(shownFor, now)) return;
	ShowAsReady(At("Delete"), count > least);
	ShowAsReady(At("Add"), count < most());
	ShowAsReady(At("Min"), count != Within(least));
	ShowAsReady(At("Max"), count != most());
}

void CountControl::SetRange(int least, int most) {
	SetRange(least, [most] { return most; });
}

void CountControl::SetRange(int least, std::function<int()> most) {
	this->least = least;
	this->most = std::move(most);
}

void CountControl::Set(int next) {
	count = next;
	Find<InputField>("InputField")->SetQuiet(AsText(count));
}

// The limit is applied last and wins: with a least of 1 and a most of 0 the result is 0.
int CountControl::Within(int wanted) const { return std::min(std::max(wanted, least), most()); }

// Does not check the range; callers pass a number that already fits, or the present count.
void CountControl::Choose(int next) {
	Set(next);
	changed(count);
}
