/*
 * Decides whether an arrival on an island deserves a hint, and leads on to the detection panel if
 * the player can measure. Created turns the answer into the visibility of Content, and FirstFrame
 * closes the panel when that is hidden.
 */
#include "game/world/places/islands/IslandArriveHintPanel.h"

#include "game/app/Words.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/world/places/islands/EnergyDetectionPanel.h"
#include "game/world/places/islands/EnergyRiddle.h"
#include "game/world/worldmap/ResourceMapInfo.h"

COMPONENT_NAME(IslandArriveHintPanel)

namespace {
enum : int { DetectorMissing = 1045, MeasureHere = 1046, SwitchOn = 1047 };
} // namespace

bool IslandArriveHintPanel::HasSomethingToSay() {
	int land = EnergyRiddle::LandHere();
	if (land == 0) return false;
	// With a detector the hint lasts until this island is recorded. Without one it appears from
	// crypt level 30 on, so level 29 stays silent.
	if (EnergyRiddle::HasDetector()) return EnergyRiddle::Readings(land).empty();
	return PlayerData::Me->monsterCryptInfo->Lv >= EnergyRiddle::CryptLevelOfDetector;
}

void IslandArriveHintPanel::Created() {
	bool canMeasure = EnergyRiddle::HasDetector();
	At("Content")->Show(HasSomethingToSay());
	SetWord("Content/Desc", canMeasure ? MeasureHere : DetectorMissing);
	SetWord("Content/True/Text", canMeasure ? SwitchOn : Words::Confirm);
	OnClick("Content/True", [this, canMeasure] {
		if (canMeasure) Open<EnergyDetectionPanel>();
		Close();
	});
}

void IslandArriveHintPanel::FirstFrame() {
	if (!At("Content")->Shown()) Close();
}
