/*
 * Gathers the records of many separate systems into one object, so that a slot can save them
 * together. Members names the fields that go into the file, and File() joins that list with the
 * file's name, token and owner. A new field therefore needs two entries, its declaration and its
 * place in Members; without the second it is not saved. Most records are held through wrappers
 * around types that are only declared here, which keeps the systems' own headers out of this one.
 */
#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/InSlot.h"
#include "game/save/RecordModule.h"
#include "game/save/Records.h"
#include "game/save/files/FileToken.h"

// Declarations are enough for the wrappers below. Code that looks inside a record has to include
// that record's own header.
struct AccumulatedRechargeExchangeData;
struct ArmorSystem;
struct AutomaticAcquisitionMapData;
struct ChallengesSystemData;
struct CodexMessage;
struct DayOrWeekTaskMassage;
struct DebrisCollectSystem;
struct CrackChallenge;
struct EventSpeedUpInfo;
struct Festival;
struct ForeverEquipSystem;
struct GameEventData;
struct GoOutConfigurationData;
struct MiningSystem;
struct NewFightTypeSystem;
struct ShareMassage;
struct SlotFile;
struct SystemGrowsData;
struct TalismanSystem;
struct TechnologySystem;
struct TodayActivityRecord;
class ChapterIIOptimizationData;
class EquipManager;
class FunctionPropManager;
class MainTaskInfo;
class MonthCardManager;
class NewLimitStoreData;
class NewRecommendModule;
class NoviceBenefit;
class OrderRecords;
class RankRecord;
class Salvage;
class ShopData;
class ThreeConsumerData;
namespace Dead {
class Inheritance;
}

/// The second half of the game that is being played: the records of its modes, shops and events, all in the slot's
/// file GameFile.txt.
class GameInfoData {
public:
	static Global<GameInfoData> Me;

	RecordMap<MainTaskInfo> SideTaskDic;
	RecordMap<AutomaticAcquisitionMapData> AutomaticAcquisitionMapDatas; ///< by scene
	// Two records of one type, told apart in the saved form only by their member names;
	// DayTaskMessage and WeekTaskMessage are paired in the same way.
	Shared<TodayActivityRecord> todayActivityRecord, weekActivityRecord;
	Shared<ArmorSystem> armorSystem;
	Shared<MiningSystem> miningSystem;
	Shared<TechnologySystem> technologySystem;
	Shared<ForeverEquipSystem> foreverEquipSystem;
	Shared<DayOrWeekTaskMassage> DayTaskMessage, WeekTaskMessage;
	Shared<CodexMessage> codexMessage;
	Shared<ShareMassage> shareMassage;
	Shared<NewFightTypeSystem> newFightTypeSystem;
	RecordMap<EventSpeedUpInfo> eventSpeedUpInfoDic;
	Shared<Salvage> salvage;
	Shared<Festival> festival;
	Shared<MonthCardManager> monthCardManager;
	// The text repeats the member's name, as it does for each SlotRecord in this class. Keep the
	// two alike when one is added or copied from another.
	SlotRecord outMapSystem{"outMapSystem"};
	Shared<GoOutConfigurationData> goOutConfigurationData;
	RecordMap<GameEventData> gameEventData;
	RecordMap<ChallengesSystemData> ChallengesSystemDataDic;
	RecordMap<DebrisCollectSystem> DebrisCollectDic;
	Shared<ThreeConsumerData> threeConsumerData;
	Shared<CrackChallenge> crackChallenge;
	Shared<TalismanSystem> talismanSystem;
	SlotRecord wheelBattle{"wheelBattle"};
	Records<SystemGrowsData> systemGrowsDatas;
	SlotRecord volcanicIsland{"volcanicIsland"};
	Shared<AccumulatedRechargeExchangeData> accumulatedRechargeExchangeData_6;
	// Plain Json, so it needs no type of its own. It stays in Members so that saving the slot
	// again does not drop it.
	Json accumulatedRechargeExchangeData_5; ///< of an earlier edition: kept as it is
	Shared<NoviceBenefit> noviceBenefit;
	Shared<ShopData> shopData;
	SlotRecord springFestivalData{"springFestivalData"};
	Shared<NewLimitStoreData> newLimitStoreData;
	SlotRecord IslandEliminateData{"IslandEliminateData"}, LavaRelicManager{"LavaRelicManager"};
	// GameSystem has a list of the same name, which is saved with the device's settings. This one
	// goes with the slot, so an entry in one says nothing about the other.
	std::vector<int> receiveLocalMailList; ///< mails that came with the game, received in this slot
	SlotRecord islandsPlunder{"islandsPlunder"};
	// The leading :: names the global type, because the member has the same name and hides it
	// inside the class. EquipManager, ChapterIIOptimizationData and FunctionPropManager need it
	// for the same reason.
	Shared<::OrderRecords> OrderRecords;
	Shared<::EquipManager> EquipManager;
	Shared<NewRecommendModule> newRecommendModule;
	Shared<RankRecord> rankRecord;
	SlotRecord IslandAssassin{"IslandAssassin"}, DailyBuffModule{"DailyBuffModule"};
	Shared<::ChapterIIOptimizationData> ChapterIIOptimizationData;
	Shared<Dead::Inheritance> Inheritance;
	SlotRecord EntryWarehouse{"EntryWarehouse"}, ArcaneWeaponWarehouse{"ArcaneWeaponWarehouse"};
	// This and the next four are held by value, not through Shared, so their full definitions must
	// be included above; a forward declaration would not compile.
	RemakeMap::MapManager MapManager;
	RemakeMap::HeroDataManager HeroDataManager;
	RemakeMap::BackpackManager BackpackManager;
	RemakeMap::PetHouseManager PetHouseManager;
	RemakeMap::EnvironmentDataManager EnvironmentDataManager;
	Shared<::FunctionPropManager> FunctionPropManager;
	RecordModule recordModule;

	// Left out of Members together with gameFileUserID: File() passes both on separately, each
	// under its own name.
	FileToken gameFileFileToken; ///< the save and the owner that the file last had
	std::string gameFileUserID;

	// Also missing from Members, and here that is what keeps it out of the slot's file.
	OrderedMap<int, Json> PVPOpponentDataDic; ///< other players as the game service describes them; this run only

	SAVED_FORM(Members, SideTaskDic, AutomaticAcquisitionMapDatas, todayActivityRecord, weekActivityRecord, armorSystem,
	           miningSystem, technologySystem, foreverEquipSystem, DayTaskMessage, WeekTaskMessage, codexMessage,
	           shareMassage, newFightTypeSystem, eventSpeedUpInfoDic, salvage, festival, monthCardManager, outMapSystem,
	           goOutConfigurationData, gameEventData, ChallengesSystemDataDic, DebrisCollectDic, threeConsumerData,
	           crackChallenge, talismanSystem, wheelBattle, systemGrowsDatas, volcanicIsland,
	           accumulatedRechargeExchangeData_6, accumulatedRechargeExchangeData_5, noviceBenefit, shopData,
	           springFestivalData, newLimitStoreData, IslandEliminateData, LavaRelicManager, receiveLocalMailList,
	           islandsPlunder, OrderRecords, EquipManager, newRecommendModule, rankRecord, IslandAssassin,
	           ChapterIIOptimizationData, DailyBuffModule, Inheritance, EntryWarehouse, ArcaneWeaponWarehouse,
	           MapManager, HeroDataManager, BackpackManager, PetHouseManager, EnvironmentDataManager,
	           FunctionPropManager, recordModule)

	GameInfoData();
	// SlotFile is only declared above, which suffices for this declaration; a caller must include
	// its header to use the result. The function is static and works on Me, not on some other
	// GameInfoData.
	static SlotFile File();
};
