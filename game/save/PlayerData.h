#pragma once

#include "engine/base/Global.h"
#include "game/save/InSlot.h"
#include "game/save/Records.h"
#include "game/save/files/FileToken.h"

struct AdvertisementInfo;
struct ArtifactBag;
struct Backpack;
struct DefenseBuild;
struct EventHappenTimes;
struct ExplorationSchedule;
struct FileShopInfo;
struct FirstChargeData;
struct FullMoon;
struct FunctionBuild;
struct GameStrengthenInfo;
struct HandyManSystem;
struct HeroInfo;
struct HomeInvasionInfo;
struct LoadRankInfo;
struct LostLandInfo;
struct MonsterCryptInfo;
struct MonsterInfo;
struct Pet;
struct ProgressInfo;
struct RaceInfo;
struct RankInfo;
struct ResourceMapInfo;
struct ResourceMonsterInfo;
struct SkinInfo;
struct SlotFile;
struct SnaresSystem;
struct TaskbarNature;
struct TimeUpadteInfo;
class EggsInfo;
class MainTaskInfo;
class MapWidgetNature;
class WorldBaseInfo;
namespace Warehouse {
class WarehouseSystem;
}

/// The game that is being played: the hero and all that he has, his world, home and tasks. It is one of the save
/// slots, written to and read from the slot's files together with GameInfoData and PetRecords. Rules change the
/// records in place; include a record's own header to use it.
class PlayerData {
public:
	static Global<PlayerData> Me;

	/// The remade world has a hero, backpack, pet house and environment of its own. These give those of the world in
	/// which the player is, and are the only way to them.
	static HeroInfo *GetHero();
	static Backpack *GetbackpackInfo();
	static Records<Pet> &GetPetHouse();
	static WorldBaseInfo *GetWorldInfo();
	static WorldBaseInfo *GetWorldInfo(int mapType); ///< 0 the normal world, 1 the remade one

	/// HeroFile.txt
	Shared<HeroInfo> hero;
	Shared<Backpack> backpackInfo;
	Shared<ArtifactBag> artifactBag;
	Shared<Records<Pet>> PetHouse;
	Shared<Warehouse::WarehouseSystem> WarehouseSystem;
	RecordMap<Pet> AssistFightingPetDic; ///< of older saves

	/// GameInfo.txt
	int StayTime = 0; ///< seconds on the present map
	Shared<WorldBaseInfo> WorldInfo;
	Shared<HandyManSystem> handyManSystem;
	Shared<EggsInfo> HomeEggsInfo;
	Shared<EventHappenTimes> eventHappenTimes;
	Shared<SnaresSystem> snaresSystem;
	Shared<AdvertisementInfo> ThisAdvertisementInfo;
	Shared<LostLandInfo> ThisLostLandInfo;
	Shared<GameStrengthenInfo> GStregthen;
	Shared<MonsterCryptInfo> monsterCryptInfo;
	Shared<ResourceMapInfo> resourceMapInfo;
	Shared<MainTaskInfo> mainTaskInfo;
	Shared<ProgressInfo> progressInfo;
	Shared<SkinInfo> THisSkinInfo;
	Shared<FileShopInfo> ThisFileShopInfo;
	Shared<HomeInvasionInfo> homeInvasion;
	Shared<TimeUpadteInfo> timeUpdateInfo;
	Records<ResourceMonsterInfo> ResourceMonsterInfoList;
	Records<FunctionBuild> FunctonBuildList;
	Records<RankInfo> RankInfoList; ///< scores to report
	Records<DefenseBuild> DefenseBuildList;
	OrderedMap<std::string, Records<DefenseBuild>> DefenseBuildDic;
	Records<MonsterInfo> HomeInvasionMonster;
	std::vector<int> VolumeIDList;        ///< fragments found
	std::vector<int> InitialPurchaseDrop; ///< purchases delivered to this slot
	std::vector<int> EscapeProps;         ///< items gathered for the escape
	Shared<FullMoon> fullMoon;
	RecordMap<TaskbarNature> TaskbarDic;
	std::vector<int> TalentSkillList;
	Shared<ExplorationSchedule> explorationSchedule;
	Counts PropMakeTimesDic; ///< how often each item was made
	Counts ArtifactShowDic;
	SlotRecord Museum{"Museum"};
	std::vector<int> receivedAccumulatedRechargeList_6;
	Shared<FirstChargeData> firstChargeData;
	SlotRecord peakPVPData{"peakPVPData"};
	Records<Pet> HomePet; ///< of older saves

	/// MonsterRace.txt: the herds
	RecordMap<RaceInfo> RaceDic;

	/// MapWidget.txt: what stands on the maps, by map and by its own key
	OrderedMap<std::string, RecordMap<MapWidgetNature>> MapWidgetDic;

	/// The save and the owner that each file last had.
	FileToken heroFileFileToken, gameInfoFileToken, monsterRaceFileToken, mapWidgetFileToken;
	std::string heroFileUserID, gameInfoUserID, monsterRaceUserID, mapWidgetUserID;

	/// This run only.
	OrderedMap<int, std::shared_ptr<LoadRankInfo>> LoadRankDic, rankListByMatchIDDic; ///< by list, and by match
	bool IsOpenServiceSystem = true;
	bool isPaying = false;            ///< a payment goes through the store channel
	bool isHaveAbleAwakenPet = false; ///< the main screen hints at it
	bool IsStartGame = false;         ///< the start screen has come up

	SAVED_FORM(HeroFileMembers, hero, backpackInfo, artifactBag, PetHouse, (AssistFightingPetDic, NotWritten),
	           WarehouseSystem)
	SAVED_FORM(GameInfoMembers, StayTime, WorldInfo, handyManSystem, HomeEggsInfo, eventHappenTimes, snaresSystem,
	           ThisAdvertisementInfo, ThisLostLandInfo, GStregthen, monsterCryptInfo, resourceMapInfo, mainTaskInfo,
	           progressInfo, THisSkinInfo, ThisFileShopInfo, homeInvasion, timeUpdateInfo, ResourceMonsterInfoList,
	           FunctonBuildList, RankInfoList, DefenseBuildList, DefenseBuildDic, (HomePet, NotWritten),
	           HomeInvasionMonster, VolumeIDList, InitialPurchaseDrop, EscapeProps, fullMoon, TaskbarDic,
	           TalentSkillList, explorationSchedule, PropMakeTimesDic, ArtifactShowDic, Museum,
	           receivedAccumulatedRechargeList_6, firstChargeData, peakPVPData)
	SAVED_FORM(MonsterRaceMembers, RaceDic)
	SAVED_FORM(MapWidgetMembers, MapWidgetDic)

	PlayerData();

	/// Begins anew with nothing of the game played before, in all roots of the slot. What belongs to this run stays.
	static void Clear();

	/// Writes the device file and the six files of a slot's folder, so that they survive a power cut. A given token
	/// marks them as one save. False when a file could not be written; those before it are.
	static bool Save(int folder, const FileToken *save = nullptr);
	/// Reads a slot's folder into the present game, or its twin when the folder is damaged; that one then counts as the
	/// slot's last complete save. False when the files belong to somebody else, which the player has been told.
	/// Throws a SaveError when both folders are damaged. Clear first what another game left.
	static bool Load(int folder);

	static std::vector<SlotFile> SlotFiles();

	/// The document in a save file; null when it is as good as empty. Throws a SaveError when it is damaged.
	static Json ReadData(const std::string &path);
	static bool WriteData(const Json &json, const std::string &path);
};
