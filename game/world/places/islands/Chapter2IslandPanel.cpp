/*
 * Decides what an island in the fog has to say from its guardian, the hero's place and the flags
 * in the world record. Init sorts out whether the island is barred, can be crossed to or has been
 * reached, and Arrive handles a hero who stands on it. A first arrival sets its flags as it is
 * told, so a later visit takes another branch.
 */
#include "game/world/places/islands/Chapter2IslandPanel.h"

#include "game/app/media/LoadSprite.h"
#include "game/items/readers/Reading.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/places/islands/IslandArriveHintPanel.h"
#include "tables/land.h"

COMPONENT_NAME(Chapter2IslandPanel)

using WorldRecords::Progress;

namespace {
constexpr int Boat = 10067;
enum : int {
	FogTooThick = 952,
	NeedsBoat = 953,
	FirstLanding = 954,
	LastIsland = 963,
	Cabin = 964,
	NoteOnTable = 965,
	StonesAhead = 966,
	SetOut = 975,
	NoBoat = 976,
	AllSeen = 11980,
	NothingElseYet = 15740
};
/// The last island still has its stones then.
bool IsAllSeen(int island) { return island != Places::Island3 && Progress().IsFinishEnergyDetectoin; }

/// For a hero who stands on an island that he knows.
int WhatIsLeft(int island) {
	if (island == Places::Island3) return StonesAhead;
	if (IsAllSeen(island)) return AllSeen;
	// The first island repeats its landing text until IsFinishSpectrum is set.
	return island == Places::Island1 && !Progress().IsFinishSpectrum ? FirstLanding : NothingElseYet;
}

} // namespace

void Chapter2IslandPanel::Init(int PlaceID) {
	constexpr int FirstRow = 2;
	// The ids of the islands go down while the rows go up: Island1 is row 2, and the id below it
	// is row 3.
	auto *land = CSV::land::Get(Places::Island1 - PlaceID + FirstRow);
	if (!land) return Close();
	SetDesc("1/Title", land->res_name());
	SetPicture("1/Icon", LoadSprite::GetMapElement(land->res_id()));
	ShowPage(1);
	// A place outside the three islands keeps just its title and picture.
	if (PlaceID > Places::Island1 || PlaceID < Places::Island3) return;

	// The tide crab guards the first island, the sea snake both others.
	bool isGuarded = !WorldRecords::IsKilled(PlaceID == Places::Island1 ? Bosses::TideCrab : Bosses::SeaSnake);
	bool isLast = PlaceID == Places::Island3;
	if (!isGuarded && Places::HeroIsAt(PlaceID)) return Arrive(PlaceID);
	if (isGuarded) return Tell(FogTooThick, Words::Confirm);
	// Once the last island has been visited, no further crossing to it is offered.
	if (isLast && Progress().IsArriveIsland_2) return Tell(StonesAhead, Words::Confirm);
	OfferCrossing(PlaceID, isLast ? LastIsland : IsAllSeen(PlaceID) ? AllSeen : NeedsBoat);
}

void Chapter2IslandPanel::Tell(int desc, int button) {
	SetWord("1/Desc", desc);
	SetWord("1/True/Text", button);
	ClosesOn({"1/True"});
}

void Chapter2IslandPanel::OfferCrossing(int island, int desc) {
	Tell(desc, SetOut);
	OnClick("1/True", [this, island] {
		// The boat is only asked for here; nothing is paid.
		if (!Places::Owns(Boat)) return Toast(NoBoat);
		SetsOutFor(island);
	});
}

void Chapter2IslandPanel::Arrive(int island) {
	ExplorationSchedule &progress = Progress();
	TimeSchedule::KeepGains();
	if (island == Places::Island1 && !progress.IsArriveIsland_1) {
		// The arrival and the start of what follows from it are recorded together, so neither can
		// be set without the other here.
		progress.IsArriveIsland_1 = progress.IsStartSpectrum = true;
		Tell(FirstLanding, Words::Confirm);
	} else if (island == Places::Island3 && !progress.IsArriveIsland_2) {
		progress.IsArriveIsland_2 = progress.IsStartEnergyDetectoin = true;
		SetText("2/Desc", Reading::Lines({Cabin, NoteOnTable}));
		SetText("2/Hint", InRed(Word(StonesAhead)));
		ShowPage(2);
	} else if (island != Places::Island3 && !IsAllSeen(island) && IslandArriveHintPanel::HasSomethingToSay()) {
		// Reached when both first landings are ruled out, and only for an island other than the
		// last that is not all seen.
		Close();
		Open<IslandArriveHintPanel>();
	} else {
		Tell(WhatIsLeft(island), Words::Confirm);
	}
}
