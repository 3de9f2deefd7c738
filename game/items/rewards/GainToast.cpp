#include "game/items/rewards/GainToast.h"

#include "engine/base/Texts.h"
#include "game/ui/GameHintPanel.h"

#include <utility>

void GainToast::Tell(std::string gain) {
	constexpr size_t LineLength = 48;
	if (!GameHintPanel::Me) return;
	auto &lines = Instance->lines;
	if (lines.empty() || Length(lines.back()) + Length(gain) > LineLength)
		lines.push_back(std::move(gain));
	else
		lines.back() += "   " + gain;
}

void GainToast::Forget() { Instance->lines.clear(); }

void GainToast::LateFrame() {
	for (std::string &line : std::exchange(lines, {})) GameHintPanel::InitSuspension(std::move(line));
}
