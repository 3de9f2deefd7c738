#include "game/items/rewards/GainToast.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/ui/GameHintPanel.h"

#include <algorithm>

GainToast::Reason::Reason(std::string heading) { Begin(std::move(heading)); }
GainToast::Reason::~Reason() { Begin(""); }

void GainToast::Begin(std::string heading) {
	if (GameHintPanel::Me) Instance->groups.push_back({std::move(heading), {}});
}

void GainToast::Tell(const std::string &item, int count) {
	if (!GameHintPanel::Me) return;
	if (Instance->groups.empty()) Begin("");
	auto &gains = Instance->groups.back().gains;
	auto same = std::ranges::find(gains, item, &std::pair<std::string, int>::first);
	if (same == gains.end())
		gains.emplace_back(item, count);
	else
		same->second = NumFormat::Sum(same->second, count);
}

void GainToast::Forget() {
	for (Group &group : Instance->groups) group.gains.clear();
}

void GainToast::LateFrame() {
	constexpr size_t LineLength = 48;
	for (auto &[heading, gains] : std::exchange(groups, {})) {
		std::string line;
		for (auto &[item, count] : gains) {
			std::string gain = item + "*" + AsText(count);
			bool fits = Length(heading) + Length(line) + Length(gain) <= LineLength;
			if (!line.empty() && !fits) GameHintPanel::InitSuspension(heading + std::exchange(line, ""));
			line += (line.empty() ? "" : "   ") + gain;
		}
		if (!line.empty()) GameHintPanel::InitSuspension(heading + line);
	}
}
