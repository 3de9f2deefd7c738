#include "game/items/rewards/GainToast.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/ui/GameHintPanel.h"

#include <algorithm>

void GainToast::Tell(const std::string &item, int count) {
	if (!GameHintPanel::Me) return;
	auto &gains = Instance->gains;
	auto same = std::ranges::find(gains, item, &std::pair<std::string, int>::first);
	if (same == gains.end())
		gains.emplace_back(item, count);
	else
		same->second = NumFormat::Sum(same->second, count);
}

void GainToast::Forget() { Instance->gains.clear(); }

void GainToast::LateFrame() {
	constexpr size_t LineLength = 48;
	std::string line;
	for (auto &[item, count] : std::exchange(gains, {})) {
		std::string gain = item + "*" + AsText(count);
		bool fits = Length(line) + Length(gain) <= LineLength;
		if (!line.empty() && !fits) GameHintPanel::InitSuspension(std::exchange(line, ""));
		line += (line.empty() ? "" : "   ") + gain;
	}
	if (!line.empty()) GameHintPanel::InitSuspension(line);
}
