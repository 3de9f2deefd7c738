/*
 * Fills in what SpectrumView leaves open: the row comes from SpectrumRiddle, the help from its own
 * texts.
 */
#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "game/world/places/spectrum/SpectrumView.h"

/// The spectrum on the first island.
class SpectrumPanel : public Dialog<SpectrumPanel, SpectrumView> {
	const CSV::moire_def *Variant() override { return SpectrumRiddle::Variant(); }
	std::string Help() const override;
};
