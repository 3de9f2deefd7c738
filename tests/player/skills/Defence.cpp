// Defending the home against an invasion.
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/world/MapIds.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;
using InvasionRecords::Invasion;

namespace {

// Readies the home for an invasion and lets it come. Begin sees to the workshop and the yard, Hold
// obtains and places towers until there are enough for this try, and LetThemCome starts the
// attack. Most calls do one step and return, so the caller has to come back until the invasion
// runs, and then call Watch while it lasts. The number of tries in player.invasions decides how
// many towers he wants.
constexpr int Workshop = 1003;
constexpr ItemKind Tower{302, 2200};
/// Around the tutorial's tower, in the order in which he fills them.
constexpr Cell Sites[] = {{23, 15}, {26, 20}, {26, 15}, {20, 22}, {20, 14}};

constexpr const char *ModelButton = "HomePanel/Image/OperationModel/VirtualList/ModelTrue/True";

// One tower is taken off because it stood there before his own: three on the map are two of his.
// With none at all the result stays at 0, since it also serves as an index into Sites.
int TowersPlaced() { return std::max(DefendBuildModule::GetBuildNum(Invasion().MapID, Tower.id) - 1, 0); }

/// One more for each try.
int TowersToPlace(const Player &player) {
	// On the first try this is min(1, 5) - 0, so one tower; on the third, with two placed, it is
	// again one. From the fifth try on the five sites are the limit.
	return std::min<int>(player.invasions + 1, std::size(Sites)) - TowersPlaced();
}

} // namespace

// True only if the yard is open already. Otherwise he takes a step towards it and the caller has
// to ask again.
bool Defence::EnterYard(Player &player) {
	if (See("HomePanel")) return true;
	if (player.GoTo(MapIds::Home)) return false;
	player.Note("climbs the watchtower");
	Tap("HomeFunctionPanel/Image/Defend");
	if (See("HomeInvasinEntryPanel")) Tap("HomeInvasinEntryPanel/Right/TrueBtn");
	Pass(1);
	return false;
}

void Defence::Place(Player &player, int building, Cell site) {
	constexpr int PetTab = 5; // between spikes and traps
	int type = DefendBuildModule::TypeOf(building);
	player.Note(Format("places building {0} at {1} {2}", building, site.x, site.y));
	Do("bring HomePanel/Image/Function/Defend"); // the watchtower stands in the middle of what is to be held
	if (!See("HomeBuildPlacePanel/1/BuildList")) Tap("HomeBuildPlacePanel/1/Image");
	// The pet tab sits among the others, so types from 5 on move up by one: type 4 is at tab 4,
	// type 5 at tab 6.
	Tap(Format("HomeBuildPlacePanel/1/BuildList/Tips/{0}", type < PetTab ? type : type + 1));
	Tap(Format("HomeBuildPlacePanel/1/BuildList/Scroll View/Viewport/Content/{0}/Image", building));
	Tap("HomeBuildPlacePanel/1/BuildList/Close"); // it covers a third of the map
	Do(Format("cell {0} {1}", site.x, site.y));
	if (See(ModelButton)) Tap(ModelButton);
	Tap("HomeBuildPlacePanel/1/True");
}

bool Defence::IsWon(int level) { return HomeInvasionModule::LvMaxStar(level) >= HomeInvasionModule::StarsToPass; }

void Defence::Begin(Player &player) {
	if (!player.Build(Workshop) && EnterYard(player)) Hold(player);
}

void Defence::Hold(Player &player) {
	// The towers are obtained before he enters, as getting them may lead him out of the yard.
	if (player.Obtain(Tower, TowersToPlace(player)) || !EnterYard(player)) return;
	// The sites are filled in order, so the number placed is also the index of the next free one.
	if (TowersToPlace(player) > 0) return Place(player, Tower.id, Sites[TowersPlaced()]);
	LetThemCome(player);
}

void Defence::LetThemCome(Player &player) {
	if (!HomeInvasionModule::IsReady()) return player.Linger("the invasion");
	player.Note(Format("lets level {0} come", Invasion().Lv));
	// Counted at the start and not at the end, so that a lost or broken-off try also earns him one
	// more tower.
	player.invasions++;
	Tap("HomePanel/FunctionBtn/Start");
	// Watch takes an invasion that is not running for one that is over, so the record has to show
	// it before he returns.
	WaitFor(InvasionRecords::IsRunning, 10);
}

bool Defence::Watch() {
	if (!See("HomePanel") || !InvasionRecords::IsRunning()) return false;
	Pass(1);
	return true;
}
