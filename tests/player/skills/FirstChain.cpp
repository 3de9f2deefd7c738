// From the owl's picture book to the stone table.
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/altar/AltarRiddle.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "game/world/places/bridge/ConsoleRiddle.h"
#include "game/world/places/butterflies/ButterflyRiddle.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;
using WorldMap::Visit, WorldRecords::Progress;

namespace {

// Works through the first chain of riddles, from the feathers to the stone. WorkOn picks a step by
// the number of the task; the step does what can be done now and returns, and is called again
// until the game moves the task on. Where a riddle stands is read from Progress and the riddles'
// own records, so a step can be broken off and taken up later. HoursToSpare serves RepairBridge
// here and also limits his sleep in Player::Rest.
constexpr int Bean = 1000, Tortoise = 1011, Beads = 10000, Feathers = 6;
constexpr ItemKind Feather{PropType::Material, 10006};
// The first two begin below WorldMapPanel, because Sees and Visit take markers in that form; the
// third is a whole path, for direct taps.
const std::string ByNight = "MapElement/PlayTips_1/", AtTheBridge = "MapElement/PlayTips_2/",
                  InTheSun = "WorldMapPanel/MapElement/PlayTips_3/";

/// Waits on the world map until it is to be seen there.
bool Sees(Player &player, const std::string &marker) {
	if (!WorldMap::Enter(player)) return false;
	if (See("WorldMapPanel/" + marker)) return true;
	player.Linger(marker);
	return false;
}

void CollectFeathers(Player &player) {
	// Even with all six feathers in hand he has to wait until the task itself moves on.
	if (!player.Obtain(Feather, Feathers)) player.Linger("the owl");
}

void RubPicture(Player &player) {
	if (player.Obtain(Feather, Feathers) || !WorldMap::Enter(player)) return;
	player.Note("rubs the picture");
	Tap("WorldMapPanel/DarwinMap");
	Do("rub ScratchingMusicPanel/Dust");
	Tap("ScratchingMusicPanel/Button");
}

void TrackButterflies(Player &player) {
	const std::string marker = ByNight + "Butterflies";
	// The sample is needed only until it lies in the tracker; after that he must not go and get
	// another.
	if (!Progress().IsPutInTracker && player.Obtain(ButterflyRiddle::Sample())) return;
	if (Progress().IsPutInTracker && ButterflyRiddle::TrackingLeft() > 0) return player.Linger("the tracker");
	if (Sees(player, marker) && Visit(player, Places::Tracker, marker, "TrackerPanel/Button"))
		Tap("TrackerPanel/Button");
}

void CloseLocks(Player &player) {
	int lock = ButterflyRiddle::IsLocked(1) ? 2 : 1;
	std::string marker = ByNight + "RetPoint_" + AsText(lock);
	// Gets the material for all locks still to be closed in one go: twice the amount before lock
	// 1, once before lock 2.
	if (player.Obtain(ButterflyRiddle::LockMaterial().Times(3 - lock)) || !Sees(player, marker)) return;
	if (Visit(player, Places::OfLock(lock), marker, "EnergyLockPanel/Button")) Tap("EnergyLockPanel/Button");
}

void FightBean(Player &player) {
	// Once the record shows him he need not be looked for, so Sees and its waiting are skipped.
	if (Progress().LizardManIsShow || Sees(player, ByNight + AsText(Bean)))
		WorldMap::Fight(player, Places::OfBoss(Bean), ByNight + AsText(Bean), "BossInfoPanel/Button");
}

void FeedConsole(Player &player) {
	for (int number = 1; number <= ConsoleRiddle::Desks; number++) {
		ConsoleRiddle::Desk desk = ConsoleRiddle::GetDesk(number);
		// A desk that wants 5 pieces and holds 2 lacks 3. All desks are supplied before he walks
		// to the console, which saves ways.
		int missing = ConsoleRiddle::PiecesWanted(desk.clue) - desk.pieces;
		if (!desk.isActive && player.Obtain({desk.piece.type, desk.piece.id}, missing)) return;
	}
	if (Visit(player, Places::Console, AtTheBridge + "DataConsole", "DigitalConsolePanel/1/Button")) Puzzles::Console();
}

// Adding 24 keeps the difference from going below zero: from 22 o'clock to 6 it is (6 - 22 + 24) %
// 24 = 8. A result of 0 means that the hour has come.
int HoursUntilSun() { return (Progress().Sunshine_Hour - PlayerData::GetWorldInfo()->Hour() + 24) % 24; }
// Light counts only for the hour that is set now; what was collected for another one is of no use.
bool HasSunlight() { return Progress().CollectSunshine_Hour == Progress().Sunshine_Hour; }

void CollectSunlight(Player &player) {
	player.Note("collects sunlight");
	Screens::LookAtInBag(Judgement::PlaceInBag({PropType::Riddle, ConsoleRiddle::Collector}));
	Tap("UltravioletCollectorPanel/CollectBtn");
	Tap("UltravioletCollectorPanel/SecondaryUI/True");
	// The button comes back when the collecting is over; leaving earlier would cut into it.
	WaitFor([] { return bool(See("UltravioletCollectorPanel/CollectBtn")); }, 10);
}

/// He waits for the sun at the console, so that he can pour it out and fill the collector again within its hour.
void RepairBridge(Player &player) {
	constexpr int HoursOfASleep = 10; // with the way home and back
	// This goes before everything else, because the light can be collected during that one hour
	// only.
	if (!HasSunlight() && HoursUntilSun() == 0) return CollectSunlight(player);
	if (Progress().IsDisperse) {
		if (player.Obtain(ConsoleRiddle::StageCosts())) return;
		if (!Visit(player, Places::Bridge, AtTheBridge + "Bridge", "BridgePanel/Button")) return;
		Tap("BridgePanel/Button");
		// Waits for the record to change, or the next call would take the stage for unpaid and
		// obtain its costs again.
		WaitFor([] { return !Progress().IsDisperse; }, 10);
	} else if (FirstChain::HoursToSpare() > HoursOfASleep) {
		// An empty HoursToSpare compares as less than any number, so he gets here only if more
		// than 10 hours are known to be left: at 11 he may sleep, at 10 he goes to the console.
		player.Wait("the sun");
	} else if (!HasSunlight() && Screens::Place() == 0 && Places::HeroIsAt(Places::Console)) {
		player.Linger("the sun");
	} else if (Visit(player, Places::Console, AtTheBridge + "DataConsole", "DigitalConsolePanel/2/True") &&
	           HasSunlight()) {
		// Visit comes first in the condition, so he walks to the console even without light and is
		// there when the hour comes.
		Tap("DigitalConsolePanel/2/Prop");
	}
}

void FillAltar(Player &player) {
	if (PlayerTipsModule::Offering().AreMet()) {
		if (Visit(player, Places::Altar, AtTheBridge + "Altars", "AltarsPanel/Button")) Tap("AltarsPanel/Button");
		return;
	}
	// The number counts every turtle, dead ones too, because it names a place on the map. The
	// first living one whose talk and colour agree is fought.
	for (int number = 1; const TurtlesInfo &turtle : Progress().TurtlesList) {
		if (!turtle.Turtles_IsDead && turtle.Turtles_TalkIndex == turtle.Turtles_ColorIndex)
			return WorldMap::Fight(player, Places::OfTurtle(number), AtTheBridge + "Turtles/" + AsText(number),
			                       "TurtlesPanel/Button");
		number++;
	}
	player.Wait("other turtles");
}

void FightTortoise(Player &player) {
	WorldMap::Fight(player, Places::OfBoss(Tortoise), AtTheBridge + AsText(Tortoise), "BossInfoPanel/Button");
}

void CatchTheSun(Player &player) {
	int element = 1;
	while (AltarRiddle::IsElementLocked(element)) element++;
	// The elements before this one are done, so element 2 leaves two to pay for, itself and the
	// third. The loop above relies on one still being open.
	if (player.Obtain(AltarRiddle::ElementMaterial().Times(4 - element))) return;
	// Otherwise LookAfterHimself might swap the beads for better gear before the piece is found.
	player.keepsHisClothes = true;
	if (player.Wear(Beads) || !Sees(player, "MapElement/PlayTips_3/Sunshine")) return;
	std::string piece = InTheSun + "HiddenElement/" + AsText(element);
	player.Note("looks for " + piece);
	if (!TiltUntil([&] { return bool(See(piece)); })) return;
	Tap(piece);
	Tap("HiddenElementPanel/Button");
}

} // namespace

// Empty whenever no sunlight is being waited for: before all desks are active, after the light is
// poured out or the bridge finished, and while he holds the right light. Callers in his daily life
// read that as 24 hours.
std::optional<int> FirstChain::HoursToSpare() {
	if (!ConsoleRiddle::AllActive() || ConsoleRiddle::IsBridgeFinished() || Progress().IsDisperse || HasSunlight())
		return {};
	return HoursUntilSun();
}

void FirstChain::WorkOn(Player &player, int task) {
	// The order is that of the task numbers, counted from FirstTask; the bridge takes up two tasks
	// and so stands here twice.
	constexpr void (*Steps[])(Player &) = {CollectFeathers, RubPicture,    TrackButterflies, CloseLocks,
	                                       FightBean,       FeedConsole,   RepairBridge,     RepairBridge,
	                                       FillAltar,       FightTortoise, CatchTheSun};
	if (task <= LastTask) return Steps[task - FirstTask](player);
	// The beads have done their work, and he may dress as he likes again.
	player.keepsHisClothes = false;
	if (Sees(player, "MapElement/PlayTips_3/Stone")) Tap(InTheSun + "Stone");
}
