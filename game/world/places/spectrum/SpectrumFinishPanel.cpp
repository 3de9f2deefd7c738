/*
 * Only closes itself, whichever of its two buttons is clicked.
 */
#include "game/world/places/spectrum/SpectrumFinishPanel.h"

COMPONENT_NAME(SpectrumFinishPanel)

void SpectrumFinishPanel::Created() { ClosesOn({"True", "Ret"}); }
