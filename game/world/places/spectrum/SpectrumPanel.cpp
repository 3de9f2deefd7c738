/*
 * Explains the first island's spectrum with three texts, joined by Reading::Lines.
 */
#include "game/world/places/spectrum/SpectrumPanel.h"

#include "game/items/readers/Reading.h"

COMPONENT_NAME(SpectrumPanel)

std::string SpectrumPanel::Help() const {
	enum : int { Look = 891, Count = 892, Open = 893 };
	return Reading::Lines({Look, Count, Open});
}
