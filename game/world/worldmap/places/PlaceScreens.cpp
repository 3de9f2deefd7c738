/*
 * Turns a place number into the screen that belongs to it. Show sorts by value: positive numbers
 * are scenes, then ShowSingle takes the places with a screen of their own, then come the ranges of
 * numbered places, and what is left is a boss. The order matters, because the boss branch at the
 * end takes whatever the earlier steps have not claimed.
 */
#include "game/world/worldmap/places/PlaceScreens.h"

#include "game/app/Words.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/mainscreen/PlayTipsPanel.h"
#include "game/world/places/Places.h"
#include "game/world/places/altar/AltarsPanel.h"
#include "game/world/places/altar/TurtlesPanel.h"
#include "game/world/places/bosses/BossInfoPanel.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/places/bosses/Chapter2BossInfoPanel.h"
#include "game/world/places/bridge/BridgePanel.h"
#include "game/world/places/bridge/DigitalConsolePanel.h"
#include "game/world/places/butterflies/EnergyLockPanel.h"
#include "game/world/places/butterflies/TrackerPanel.h"
#include "game/world/places/crypt/MonsterCryptPanel.h"
#include "game/world/places/doors/CodeDoorPanel.h"
#include "game/world/places/doors/OpenDoorPanel.h"
#include "game/world/places/doors/PurifierPanel.h"
#include "game/world/places/islands/Chapter2IslandPanel.h"
#include "game/world/places/islands/EnergyStonePanel.h"
#include "game/world/places/islands/SudokuPanel.h"
#include "game/world/places/resources/ResourceMapPanel.h"
#include "game/world/places/resources/ResourceMonsterPanel.h"
#include "game/world/places/spectrum/SpectrumStoneInfoPanel.h"
#include "game/world/places/workdesk/ProcessingPanel.h"
#include "game/world/scenes/SceneOverloadPanel.h"
#include "game/world/worldmap/WorldMapPanel.h"

#include <algorithm>

using namespace Places;

// Serves screens whose Init takes one number. If Open gives none, nothing happens.
template<class Screen> static void ShowFor(int which) {
	if (auto screen = Open<Screen>()) screen->Init(which);
}

static void ShowButterflies() {
	constexpr int TrackerResult = 269, CloseTheLocks = 265; // texts
	// The tracker opens until its result has been viewed, and again whenever the locks can't be
	// seen; otherwise a tip takes its place.
	if (!PlayerData::Me->explorationSchedule->IsViewTrackerResult || !WorldMapPanel::IsShowRedPoint()) {
		Open<TrackerPanel>();
		return;
	}
	if (auto tip = Open<PlayTipsPanel>()) tip->Init(Word(TrackerResult), Word(CloseTheLocks));
}

/// False for a place that is one of several, or a boss.
static bool ShowSingle(int place) {
	switch (place) {
	case Tracker: ShowButterflies(); break;
	case Console: Open<DigitalConsolePanel>(); break;
	case Bridge: Open<BridgePanel>(); break;
	case Altar: Open<AltarsPanel>(); break;
	case ResourceMonsters: Open<ResourceMonsterPanel>(); break;
	case ResourceMaps: Open<ResourceMapPanel>(); break;
	// Opens nothing but still counts as handled. Without this case the number would run on to the
	// boss panel.
	case CodeDoorMarker: break;
	case Purifier: Open<PurifierPanel>(); break;
	case Sudoku: Open<SudokuPanel>(); break;
	case CodeDoor: Open<CodeDoorPanel>(); break;
	case LockedDoor: Open<OpenDoorPanel>(); break;
	case CryptEntrance: Open<MonsterCryptPanel>(); break;
	case WorkDesk: Open<ProcessingPanel>(); break;
	default: return false;
	}
	return true;
}

void PlaceScreens::Show(int place) {
	if (place > 0) return ShowFor<SceneOverloadPanel>(place);
	if (ShowSingle(place)) return;
	// Places of a kind run downwards: a first of -2 and a count of 2 take -2 and -3, but not -4.
	auto isOneOf = [&](int first, int count) { return place <= first && place > first - count; };
	// Taking the place from that of number 0 gives back the number counted from 1. The islands
	// further down pass the place itself.
	if (isOneOf(OfLock(1), Locks)) return ShowFor<EnergyLockPanel>(OfLock(0) - place);
	if (isOneOf(OfTurtle(1), Turtles)) return ShowFor<TurtlesPanel>(OfTurtle(0) - place);
	if (isOneOf(OfSpectrum(0), SpectrumParts)) return ShowFor<SpectrumStoneInfoPanel>(OfSpectrum(0) - place);
	if (isOneOf(Island1, Islands)) return ShowFor<Chapter2IslandPanel>(place);
	if (isOneOf(OfEnergyStone(1), EnergyStones)) return ShowFor<EnergyStonePanel>(OfEnergyStone(0) - place);
	// A boss's place is its id negated, so higher ids than the tortoise's are lower places. The
	// max is there because negating the lowest int would overflow.
	if (place < OfBoss(Bosses::Tortoise)) return ShowFor<Chapter2BossInfoPanel>(-std::max(place, -INT32_MAX));
	ShowFor<BossInfoPanel>(-place);
}
