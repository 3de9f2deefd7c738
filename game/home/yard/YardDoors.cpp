/*
 * Maps each tappable object of the yard, by its path in the picture, to the action behind it. All
 * builds that list, and Enter runs the first door whose path matches. Most actions just open a
 * screen, but some first look at the player's progress and answer with a toast or go to another
 * map instead. The wait for the egg is worked out here too, and it decides which of two panels the
 * egg opens.
 */
#include "game/home/yard/YardDoors.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/campaign/NewFightTowerPanel.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomeTestPanel.h"
#include "game/home/invasion/levels/HomeInvasinEntryPanel.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/yard/Homecoming.h"
#include "game/modes/handymen/ScienceCityPanel.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/remademap/MapMaster.h"
#include "game/modes/tournament/PeakPVPPanel.h"
#include "game/pets/house/BuddyCabinPanel.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/adverts/rewards/OwlPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "tables/function_open_def.h"
#include "tables/instance_def.h"

using namespace WorldRecords;

namespace {

enum {
	BuildTheWorkshopFirst = 1925,
	TileGameIsShut = 2608,
	ArenaIsShut = 2612,
	TournamentIsShut = 3365,
	FirstClear = 11541
};

// Gives Open the plain form without arguments or result that a Door can hold.
template<class Screen> void Show() { Open<Screen>(); }

/// By name, for screens that lie deeper in their mode's folder.
std::function<void()> To(const char *panel) {
	return [panel] { LoadPanel::AddPanel(panel); };
}

/// A function that is still shut, and the place that opens it.
void SayWhatOpens(int function, int refusal) {
	constexpr int ScenePassed = 1;
	auto *row = CSV::function_open_def::Find(function);
	// The scene is named only if the function opens by passing one and the tables have it. In the
	// other cases, and when that scene is already passed, the bare refusal is shown.
	auto *scene =
	    row && row->function_open_type() == ScenePassed ? CSV::instance_def::Find(row->function_open_para1()) : nullptr;
	if (!scene || IsPassed(scene->id())) return Toast(refusal); // it is announced at the next return
	Toast(Format(Word(FirstClear), Word(refusal), DescFormat::GetDesc(scene->instance_name())));
}

std::function<void()> To(const char *panel, int function, int refusal) {
	// The lock is tested at the tap and not when the list is built, so a list made earlier stays
	// right after the function opens. The cast to void gives both branches the same type.
	return [=] {
		HomeFunction::IsUnlocked(function) ? void(LoadPanel::AddPanel(panel)) : SayWhatOpens(function, refusal);
	};
}

/// The first tap starts the wait for the first invasion and leads straight to its map, as does every tap while one is on.
void Defend() {
	constexpr int FirstMap = 1001, FirstLevel = 101;
	if (!BuildGenerate::GetFunctionBuildByType(DeviceType::DefenceWorkshop)) return Toast(BuildTheWorkshopFirst);
	// This comes before the look at IsCleanTower, so a running invasion leads to its map whatever
	// that flag says.
	if (InvasionRecords::IsRunning()) return MapJumpModule::MapJump(MapIds::InvadedHome, true);
	if (Progress().IsCleanTower) return Show<HomeInvasinEntryPanel>();
	// The flag is set before the map and the level are tested. If one of them is shut, this tap
	// ends without a screen, and the next one opens the entry panel unless an invasion is running
	// by then.
	Progress().IsCleanTower = true;
	HomeInvasionModule::InitInvasion();
	if (!HomeInvasionModule::IsMapOpen(FirstMap) || !HomeInvasionModule::IsLevelOpen(FirstLevel)) return;
	HomeInvasionModule::Choose(FirstMap, FirstLevel);
	MapJumpModule::MapJump(MapIds::InvadedHome, true);
}

void Egg() {
	// A start time of 0 means that no wait is being counted, so the test panel opens without
	// asking for the time left. While a wait runs, the offer to shorten it opens instead.
	if (PlayerData::Me->HomeEggsInfo->StateStartTime == 0 || YardDoors::EggWaitLeft() <= 0)
		Open<HomeTestPanel>();
	else if (auto offer = Open<AdFunctionPanel>())
		offer->Init(AdvertisementType::家园试炼加速);
}

void Summit() {
	HomeFunction::IsUnlocked(HomeFunction::Tournament) ? PeakPVP::PeakPVPPanel::Enter()
	                                                   : SayWhatOpens(HomeFunction::Tournament, TournamentIsShut);
}

/// There is no way from there into this yard, but its own screen leads back.
void OtherIsland() { RemakeMap::MapMaster::JumpMap(RemakeMap::MapType::主线重做, 1); }

} // namespace

double YardDoors::EggWaitLeft() {
	constexpr double Hour = 3600;
	EggsInfo &egg = *PlayerData::Me->HomeEggsInfo;
	// The table's wait is in hours. With 2 hours, begun 1800 seconds ago, 7200 - 1800 = 5400
	// seconds are left.
	return HomeInvasionModule::GetHomeTestWaitTime(egg.StateID) * Hour - TimeFormat::Since(egg.StateStartTime);
}

// Built at program start, so it holds functions that look up the player when they are called, not
// a pointer to his data. The first returns the address of the start time, through which that time
// can be changed.
static const Aids::Of hatching(AdvertisementType::家园试炼加速,
                               {.start = [] { return &PlayerData::Me->HomeEggsInfo->StateStartTime; },
                                .left = YardDoors::EggWaitLeft});

// The whole path has to match, upper and lower case included. An unknown path does nothing.
void YardDoors::Enter(std::string_view path) {
	for (const Door &door : All())
		if (door.path == path) return door.open();
}

// YardObjects binds a tap to every path in this list, so a path must name a node that exists in
// the home's picture.
std::vector<YardDoors::Door> YardDoors::All() {
	return {
	    {"Defend", Defend},
	    {"Egg", Egg},
	    {"LostLand", LostLandExplorePanel::Enter},
	    {"RemakeMap", OtherIsland},
	    {"Museum", [] { Museum::Museum::OpenMuseumPanel(); }},
	    {"PetHouse", Show<BuddyCabinPanel>},
	    {"ScienceCity", Show<ScienceCityPanel>},
	    {"HandyMan", To("HandymanPanel")},
	    {"ArtifactShow", To("ArtifactShowPanel")},
	    {"NewFight", Show<NewFightTowerPanel>},
	    {"Owl/Icon", Show<OwlPanel>},
	    {"ThreeConsumer", To("ThreeConsumerGamePanel", HomeFunction::TileGame, TileGameIsShut)},
	    {"Billboard", To("WildKingMainPanel", HomeFunction::Arena, ArenaIsShut)},
	    {"PeakPVP", Summit},
	    {"Tree/Menu/Couplet", To("CoupletPanel")},
	    {"Tree/Menu/Shop", To("SpringFestivalExchangePanel")},
	    {"Tree/Menu/Kumquat", To("KumquatPanel")},
	};
}
