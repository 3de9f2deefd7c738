/*
 * Tells the player about the detector and begins the search as soon as the panel is created,
 * without waiting for the click that closes it.
 */
#include "game/world/places/islands/OpenEnergyDetectionPanel.h"

#include "game/app/Words.h"
#include "game/items/readers/Reading.h"
#include "game/world/places/islands/EnergyRiddle.h"

COMPONENT_NAME(OpenEnergyDetectionPanel)

namespace {
enum : int { DetectorBuzzes = 960, PowerBelow = 961, GoAndMeasure = 962 };
}

void OpenEnergyDetectionPanel::Created() {
	ClosesOn({"True"});
	SetText("Desc", Reading::Lines({DetectorBuzzes, PowerBelow}) + "\n" + InRed(Word(GoAndMeasure)));
	EnergyRiddle::Begin();
}
