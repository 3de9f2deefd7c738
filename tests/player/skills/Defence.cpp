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

constexpr int Workshop = 1003;
constexpr ItemKind Tower{302, 2200};
/// Around the tutorial's tower, in the order in which he fills them.
constexpr const char *Sites[] = {"23 15", "26 20", "26 15", "20 22", "20 14"};

int TowersPlaced() { return std::max(DefendBuildModule::GetBuildNum(Invasion().MapID, Tower.id) - 1, 0); }

/// One more for each try.
int TowersToPlace(const Player &player) {
	return std::min<int>(player.invasions + 1, std::size(Sites)) - TowersPlaced();
}

bool EnterYard(Player &player) {
	if (See("HomePanel")) return true;
	if (player.GoTo(MapIds::Home)) return false;
	player.Note("climbs the watchtower");
	Tap("HomeFunctionPanel/Image/Defend");
	if (See("HomeInvasinEntryPanel")) Tap("HomeInvasinEntryPanel/Right/TrueBtn");
	Pass(1);
	return false;
}

void PlaceTower(Player &player) {
	const char *site = Sites[TowersPlaced()];
	player.Note(Format("places a tower at {0}", site));
	if (!See("HomeBuildPlacePanel/1/BuildList")) Tap("HomeBuildPlacePanel/1/Image");
	Tap("HomeBuildPlacePanel/1/BuildList/Tips/3");
	Tap(Format("HomeBuildPlacePanel/1/BuildList/Scroll View/Viewport/Content/{0}/Image", Tower.id));
	Do(Format("cell {0}", site));
	Tap("HomePanel/Image/OperationModel/VirtualList/ModelTrue/True");
	Tap("HomeBuildPlacePanel/1/True");
}

} // namespace

bool Defence::IsWon(int level) { return HomeInvasionModule::LvMaxStar(level) >= HomeInvasionModule::StarsToPass; }

void Defence::Begin(Player &player) {
	if (!player.Build(Workshop) && EnterYard(player)) Hold(player);
}

void Defence::Hold(Player &player) {
	if (player.Obtain(Tower, TowersToPlace(player)) || !EnterYard(player)) return;
	if (TowersToPlace(player) > 0) return PlaceTower(player);
	if (!HomeInvasionModule::IsReady()) return player.Linger("the invasion");
	player.Note(Format("lets level {0} come", Invasion().Lv));
	player.invasions++;
	Tap("HomePanel/FunctionBtn/Start");
	WaitFor(InvasionRecords::IsRunning, 10);
}

bool Defence::Watch() {
	if (!See("HomePanel") || !InvasionRecords::IsRunning()) return false;
	Pass(1);
	return true;
}
