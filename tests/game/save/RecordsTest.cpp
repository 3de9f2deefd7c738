/*
 * Guards the save format of the listed records: each is read from a JSON file of told values,
 * written again and compared in text and order. KINDS turns a plain list of types into a table of
 * names and functions, so one test can walk through all of them without code for each type. Before
 * the comparison the test makes sure that the told values cover every member a new record writes
 * and that none equals its default, as otherwise a member that is not read could go unnoticed.
 */
#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/death/Inheritance.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/strengthen/GameStrengthenInfo.h"
#include "game/items/Backpack.h"
#include "game/items/using/FunctionPropManager.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/exploration/OutMapPlaceObjectsData.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/DebrisCollectSystem.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/modes/tournament/PeakPVPData.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/GameProperty.h"
#include "game/save/GameSystem.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/offers/FirstChargeData.h"
#include "game/shop/offers/NewRecommendModule.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarNature.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/units/TalismanSystem.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/GameEventData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/riddles/collection/ProcedureData.h"
#include "game/world/riddles/station/EvolveData.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tests/SourceFolder.h"
#include "tests/game/save/ExpectBack.h"

#include <gtest/gtest.h>

namespace {

/// Reads a record and writes it again.
template<class T> Json Again(const Json &from) {
	// Begins with the defaults of T, and reading changes only what is named in the text. An empty
	// object therefore gives the record as it is when new.
	T record;
	ReadSaved(record, from);
	// Parsed again so that members can be compared one by one; text that is no valid JSON makes
	// value() throw and the test fail.
	return Json::Parse(SavedText(record)).value();
}

using Kinds = std::vector<std::pair<std::string, Json (*)(const Json &from)>>;
// KINDS(A, B) arrives here as the types A and B and the text "A, B", and becomes {"A", Again<A>},
// {"B", Again<B>}. There must be as many names as types, because the iterator is not checked
// against the end.
template<class... Records> Kinds KindsOf(std::string_view names) {
	auto split = Split(names, ", ");
	auto name = split.begin();
	// The parts of a braced list are evaluated from left to right, so each name++ meets the type
	// at the same place.
	return {{*name++, Again<Records>}...};
}
// Writing the list once keeps types and names together. Line breaks in it become single spaces in
// the text, but each comma needs a space or a break after it: "A,B" would stay one name. A type
// with ", " inside its own angle brackets would be cut in two and shift the names after it.
#define KINDS(...) KindsOf<__VA_ARGS__>(#__VA_ARGS__)

// A new record needs an entry here and one in records.json, spelled the same, namespace included.
// The order is free, as the file is searched by name. The table is filled before main runs, but it
// holds only functions, so no record is built until the test calls them.
const Kinds All = KINDS(
    DefenseBuild, FunctionBuild, MeltingCastingInfo, ProgressInfo, SkinInfo, EggsInfo, SkillInfo, HomeBuildInfo,
    StorageStrength, HomeRecyclingInfo, HomeInvasionInfo, StrengthenAttrib, OutputBuildInfo, GameStrengthenInfo,
    Backpack, PropInfo, Dead::Inheritance, FunctionPropManager, EquipManager, ChallengesSystemData, OutBackpack,
    OutMapBuildData, OutMapPresetsBuildData, OutMapData, OutMapPlaceObjectsData, OutMapPlayerData, OutMapSystem,
    GoOutConfigurationData, OutMapUnitData, FestivalShop, Festival, ArtifactInfo, ArtifactBag, DebrisCollectSystem,
    ForeverEquipInfo, ForeverEquipSystem, Handyman, HandyManDelegateData, HandyManSystem, ProjectsSystem, TopicsSystem,
    TechnologySystem, ArmorSystem, MiningSystem, LostLandExploreState, LosLandShop, LostLandAltars, EventInfo,
    LostLandInfo, ThreeConsumerData, RankRecord, RankInfo, BossOfWorld, Snares, SnaresSystem, VIPInfo, FunctionAccess,
    GameProperty, GameAchievement, FileNature, UserInformation, LogoutState, GameSystem, reissueUnitMsg, reissueMsg,
    VersionInfo, PicturePoint, AdvertisementInfo, CurrencyExchangeInfo, FileShopInfo, ShareMassage, ShoppingInformation,
    recommendUnit, recommendMsg, fixedRecommendMsg, loginRecommendMsg, Recommend, FirstChargeData, NewRecommendPack,
    NewRecommendModule, NoviceBenefitShopInfo, NoviceBenefit, Salvage, EventHappenTimes, MainTaskInfo,
    DayOrWeekTaskMassage, CodexMessage, TodayActivityRecord, TaskbarNature, TalismanInfo, TalismanSystem,
    CrackChallenge, ExplorationSchedule, GameEventData, EventSpeedUpInfo, SystemGrowsData, EvolveData,
    Puzzle::ProcedureData, PyramidData, PuzzleProgress, MapWidgetNature, ResourceMapInfo, ResourceMonsterInfo,
    MonsterCryptInfo, WorldBaseInfo, TimeUpadteInfo, FullMoon, JigsawInfo, CodeDoorInfo, SpectrumInfo, SudokuInfo,
    EnergyDetectoinInfo, TurtlesInfo, NewMap_2::LavaMap::LavaRelicData, NewMap_2::LavaMap::LavaRelicManager,
    IslandsPlunder::IslandEliminateData, IslandsPlunder::IslandsPlunder, IslandsPlunder::IslandsPlunderRecord,
    Museum::Museum, Museum::MuseumFlag, Museum::MuseumPreset, Museum::MuseumShowroom, Museum::PlacedInfo,
    Museum::MuseumProp, PeakPVP::PeakPVPData, WheelBattle::WheelBattle, SpringFestival::SpringFestivalData,
    SpringFestival::KumquatData, IslandAssassin::IslandAssassin, IslandAssassin::HolidyDraw, IslandAssassin::HolidyMall,
    IslandAssassin::HolidyTaskBook, VolcanicIsland::VolcanicIsland, VolcanicIsland::Viticulture,
    VolcanicIsland::Viticulture::PlantUnit);

}

// The file tells every member of every record in the order of the save files, with a value that differs from the first.
TEST(Records, ComeBackAsTheyWereSaved) {
	Json file = Json::Parse(Files::Read(SourceFolder() + "/tests/game/save/records.json").value()).value();
	// The test looks up only names from the table, so a record told in the file but not listed
	// here would show up in this count alone.
	EXPECT_EQ(file.Size(), All.size());
	for (const auto &[name, again] : All) {
		SCOPED_TRACE(name);
		const Json &told = file[name];
		Json fresh = again(Json::Object());
		// A member that was added to a record but not to the file shows here. Being an ASSERT, it
		// ends the whole test, and the kinds after this one are not looked at.
		ASSERT_EQ(told.Size(), fresh.Size());
		// A value equal to the default would come back even if it were never read. A record inside
		// this one is compared as a whole, so one differing member in it is enough.
		for (const auto &[key, value] : told.Members()) EXPECT_NE(value.Write(), fresh[key].Write()) << key;
		// ExpectBack passes over members that are written but not told. At this level the count
		// above catches them; inside a nested record they show only at that record's own entry.
		ExpectBack(told, again(told), name);
	}
}
