/*
 * Gathers gains by heading and item name, and turns them into hints late in the frame. Tell files
 * each gain under the heading that a living Reason has set, and Forget drops what LateFrame has
 * not yet told.
 */
#include "game/items/rewards/GainToast.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/ui/GameHintPanel.h"

#include <algorithm>
#include <utility>

GainToast::Reason::Reason(std::string heading) {
	// The outer heading is kept and put back at the end, so reasons can nest as long as the inner
	// one ends first.
	if (GameHintPanel::Me) before = std::exchange(Instance->reason, std::move(heading));
}

GainToast::Reason::~Reason() {
	if (GameHintPanel::Me) Instance->reason = std::move(before);
}

void GainToast::Tell(const std::string &item, int count) {
	if (!GameHintPanel::Me) return;
	auto &groups = Instance->groups;
	auto group = std::ranges::find(groups, Instance->reason, &Group::heading);
	if (group == groups.end()) group = groups.insert(group, {Instance->reason, {}});
	auto same = std::ranges::find(group->gains, item, &std::pair<std::string, int>::first);
	if (same == group->gains.end())
		group->gains.emplace_back(item, count);
	else
		same->second = NumFormat::Sum(same->second, count);
}

void GainToast::Forget() { Instance->groups.clear(); }

void GainToast::LateFrame() {
	constexpr size_t LineLength = 48; // the reason has room beside it
	for (auto &[heading, gains] : std::exchange(groups, {})) {
		std::string line;
		for (auto &[item, count] : gains) {
			std::string gain = Replace(item, " ", "\u00A0") + "*" + AsText(count); // no line ends within a name
			// A line of 30 and a gain of 18 still share a toast; with 19 the line goes out first.
			// A gain that is too long by itself gets a toast of its own, uncut.
			bool fits = Length(line) + Length(gain) <= LineLength;
			if (!line.empty() && !fits) GameHintPanel::InitSuspension(heading + std::exchange(line, ""));
			line += (line.empty() ? "" : "   ") + gain;
		}
		if (!line.empty()) GameHintPanel::InitSuspension(heading + line);
	}
}
