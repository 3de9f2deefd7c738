/*
 * Supplies what SpectrumView needs for this particular stone: the table row, the help lines, the
 * text for a missing decoder and the report once it is decoded.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_SpectrumPanel.h"

#include "game/items/readers/Reading.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "tables/moire_def.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_SpectrumPanel)

const CSV::moire_def *VolcanicIsland_SpectrumPanel::Variant() {
	// TabID is read only after this call. The oak barrel finds its row the same way, so both agree
	// on the recipe.
	VolcanicIsland::Instance->InitSpectrumInfo();
	return CSV::moire_def::Get(VolcanicIsland::Instance->spectrumInfo.TabID);
}

std::string VolcanicIsland_SpectrumPanel::Help() const {
	enum : int { WhichMark = 2796, HowMany = 8300 }; // 892 and 893 speak of the first island's stones
	return Reading::Lines({WhichMark, HowMany});
}

int VolcanicIsland_SpectrumPanel::NoDecoder() const {
	constexpr int FromTheTrader = 16100;
	return FromTheTrader;
}

void VolcanicIsland_SpectrumPanel::Decoded() { IslandElement::Report("使用解码光谱"); }

} // namespace VolcanicIsland
