#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/places/spectrum/SpectrumView.h"

namespace VolcanicIsland {

/// The island's spectrum stone, which tells what the oak barrel wants.
class VolcanicIsland_SpectrumPanel : public Dialog<VolcanicIsland_SpectrumPanel, SpectrumView> {
	const CSV::moire_def *Variant() override;
	std::string Help() const override;
	int NoDecoder() const override;
	void Decoded() override;
};

} // namespace VolcanicIsland
