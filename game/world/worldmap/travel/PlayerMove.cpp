#include "game/world/worldmap/travel/PlayerMove.h"

#include "engine/scene/Clock.h"
#include "game/app/media/AudioPanel.h"
#include "game/fight/encounters/popups/MoveEventPanel_Fall.h"
#include "game/fight/encounters/popups/MoveEventPanel_Fight.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/worldmap/WorldMapPanel.h"
#include "game/world/worldmap/places/PlaceScreens.h"
#include "game/world/worldmap/travel/Journey.h"
#include "game/world/worldmap/travel/MoveEventModule.h"
#include "game/world/worldmap/travel/ScreenPanel.h"
#include "tables/instance_event_def.h"

using namespace WorldRecords;

COMPONENT_NAME(PlayerMove)

/// He stands still as long as its pop-up is there; closing that lets him go on.
static void SetUpMoveEvent(int EventID) {
	auto *event = CSV::instance_event_def::Get(EventID);
	if (!event || event->event_type() > MoveEventModule::Mishap) return;
	auto stopFor = [&](auto popup) {
		if (!popup) return;
		Whereabouts().IsMoving = false;
		popup->Init(EventID);
	};
	if (event->event_type() == MoveEventModule::Mishap)
		stopFor(Open<MoveEventPanel_Fall>());
	else
		stopFor(Open<MoveEventPanel_Fight>());
}

static void Arrive() {
	int place = Whereabouts().DestinationID;
	PlaceScreens::Show(place);
	if (place < 0) TaskbarModule::UpdateTaskbarState_Type121(place);
	TimeSchedule::KeepGains(); // nobody would like to walk it again
}

void PlayerMove::Shown() {
	Journey::MendPosition();
	ShowPlace();
}

void PlayerMove::Frame() {
	if (Screen::WorldStands() || !WorldMapPanel::Me) {
		// Also below the screen that tells of his death.
		if (isWalking && AudioPanel::Me) AudioPanel::Me->StopMoveAudio();
		return;
	}
	Journey::Step step = Journey::Walk(Clock::Step(), !GuidePanel::Me);
	if (step.eventID != 0) SetUpMoveEvent(step.eventID);
	if (step.hasArrived) Arrive();
	ShowWalking(Whereabouts().IsMoving);
	ShowPlace();
}

/// Whether he has come to something that stands in the water. It may be gone when he has done what he came for.
static bool IsInBoat() {
	using namespace Places;
	auto isBetween = [place = Here()](int first, int last) { return place <= first && place >= last; };
	return !Whereabouts().IsMoving &&
	       (isBetween(OfSpectrum(0), OfSpectrum(SpectrumParts - 1)) ||
	        isBetween(OfEnergyStone(1), OfEnergyStone(EnergyStones)) || HeroIsAt(OfBoss(Bosses::SeaSnake)));
}

void PlayerMove::ShowPlace() {
	node->SetLocalPos(Journey::Position());
	node->At("Boat")->Show(IsInBoat());
}

void PlayerMove::ShowWalking(bool walks) {
	if (walks) {
		if (!ScreenPanel::Me) Open<ScreenPanel>();
		if (AudioPanel::Me) Journey::IsAtSea() ? AudioPanel::Me->StopMoveAudio() : AudioPanel::Me->PlayMovAudio();
	} else if (isWalking) {
		if (ScreenPanel::Me) LoadPanel::ClosePanel(ScreenPanel::Me->node);
		if (AudioPanel::Me) AudioPanel::Me->StopMoveAudio();
	}
	isWalking = walks;
}
