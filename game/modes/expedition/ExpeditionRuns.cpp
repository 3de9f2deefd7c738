/*
 * Carries a visit between the live OutMapSystem and the records stored for each map. IntoMap loads
 * a stored visit, jumps and saves; ClearMapData stores it, moves the hero back and saves. For a
 * kept map the visit goes into both records and is read back from the backup, for another it is
 * simply dropped. Vitals are noted before a move and put back after it, because their upper limits
 * depend on where the hero is.
 */
#include "game/modes/expedition/ExpeditionRuns.h"

#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/config/GamePara.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/GainToast.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/pictures/ScratchCard.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/survive_instance_def.h"

namespace {

constexpr int ExpeditionMap = 4;      ///< a type of map jumps
constexpr int ShareOfFallenHero = 53; ///< a game parameter: of his full health

std::shared_ptr<OutMapData> Of(RecordMap<OutMapData> &maps, int mapID) {
	// A new key gives an empty pointer, which is filled below, so callers get a record even for a
	// map that was not entered before.
	auto &map = maps[AsText(mapID)];
	if (!map) {
		map = std::make_shared<OutMapData>();
		map->MapID = mapID;
		map->updateDay = TimeFormat::GetNowDay();
	}
	return map;
}

/// What belongs to a visit, wherever it is kept, without the bag.
template<class To, class From> void CopyVisit(To &to, const From &from) {
	to.EventDataDic = from.EventDataDic;
	to.sceneTaskList = from.sceneTaskList;
	to.PassEventID = from.PassEventID;
	to.outMapBuildDatas = from.outMapBuildDatas;
	to.outMapPresetsBuildDatas = from.outMapPresetsBuildDatas;
	to.playerData = from.playerData;
}

void CopyBag(OutBackpack &to, const OutBackpack &from) {
	// The bag's weight is not among these and stays as it is in the receiving bag.
	to.petList = from.petList;
	to.propList = from.propList;
	to.rewardPropList = from.rewardPropList;
}

/// The hero's health, vigour and food. A map has its own gear, and so its own highest values: what is kept counts where
/// he had it, and is put back only when he is there again.
struct Vitals {
	static constexpr struct {
		int attribute;
		double HeroInfo::*value;
	} All[] = {
	    {Attributes::Hp, &HeroInfo::Hp}, {Attributes::Vigour, &HeroInfo::Vigor}, {Attributes::Food, &HeroInfo::Food}};

	static void Keep(OrderedMap<std::string, double> &in) {
		for (auto [attribute, value] : All) in[AsText(attribute)] = (*PlayerData::GetHero()).*value;
	}
	/// What is not there is at its highest.
	static void PutBack(const OrderedMap<std::string, double> &from) {
		HeroInfo &hero = *PlayerData::GetHero();
		for (auto [attribute, value] : All) {
			double highest = Hero::GetHeroAttrib(attribute);
			const double *kept = from.Find(AsText(attribute));
			// With 80 kept and a highest value of 60 now, he gets 60.
			hero.*value = kept ? std::min(*kept, highest) : highest;
		}
		// Keep may have noted 0 for a hero who fell on a kept map; that becomes 1 here.
		hero.Hp = std::max(hero.Hp, 1.0); // nobody comes back dead
		if (!MainPanel::Me) return;
		MainPanel::Me->UpdateAttrib_Food(-1);
		MainPanel::Me->UpdateAttrib_Hp(-1);
		MainPanel::Me->UpdateAttrib_Vigor(-1);
	}
};

constexpr int64_t Hour = 3600, Day = 24 * Hour;

/// What is left of something in whole units; the last one counts as a whole.
int Left(const std::string &start, int length, int64_t unit) {
	int64_t left = ReadInt64(start).value_or(0) + length * unit - PlayerData::GetWorldInfo()->TheWorldTimeLong;
	// 200000 seconds left are 2 days, 100000 are 1, and a time that has already run out still
	// gives 1, not 0 or less.
	return left < 2 * unit ? 1 : int(left / unit);
}

/// On the map the weather is its own; the island's goes on afterwards. On the way there it may still have changed.
void KeepWeather(OutMapData &map) {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	map.oldSeasonID = world.SeasonID;
	map.oldSeasonContinueTime = Left(world.SeasonStartTime, world.SeasonContinueTime, Day);
	map.oldWeatherID = world.WeatherID;
	map.oldWeatherContinueTime = Left(world.WeatherStartTime, world.WeatherContinueTime, Hour);
	map.oldNextWeatherID = world.NextWeatherID;
	map.oldNextWeatherContinueTime = world.NextWeatherContinueTime;
}

void Report(int mapID) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", "进入副本", AsText(mapID));
	if (mapID == MapIds::LavaMap) TalkingDataMoudle::GameMonitorByKeyValuePair("熔岩", "进入副本", AsText(mapID));
}

void Save() {
	if (MainApp::Me) MainApp::Me->SaveFile(false);
}

} // namespace

std::shared_ptr<OutMapData> ExpeditionRuns::GetOutMapData(int mapID) {
	return Of(OutMapSystem::Instance->OutMapDic, mapID);
}

std::shared_ptr<OutMapData> ExpeditionRuns::GetOutMapBackupData(int mapID) {
	return Of(OutMapSystem::Instance->OutMapDic_Backup, mapID);
}

bool ExpeditionRuns::IsKept(int mapID) {
	auto *map = CSV::survive_instance_def::Get(mapID);
	return map && map->quit_reset_def() == 1;
}

void ExpeditionRuns::CoverWithFog(int mapID) {
	ScratchCard::Forget(AsText(OutMapUtil::GetFogWayImageName(mapID)));
}

void ExpeditionRuns::CountTripsAnew() {
	for (auto &[id, map] : OutMapSystem::Instance->OutMapDic) {
		// The day is compared before it is stamped anew; the other way round no count would go
		// back to 0.
		if (TimeFormat::DaysSince(map->updateDay)) map->dayIntoCount = 0;
		map->updateDay = TimeFormat::GetNowDay();
	}
}

void ExpeditionRuns::IntoMap(int mapID) {
	constexpr int FoodOfEntry = 49; // a game parameter
	auto map = GetOutMapData(mapID);
	KeepWeather(*map);
	Hero::ChangeHeroFood(-GamePara(FoodOfEntry));
	map->intoMapRealTime = TimeFormat::GetNowDay();
	// The count stands in the first operand, which is evaluated on each entry; as the second it
	// could be skipped.
	if (map->challengeCount++ == 0 || !IsKept(mapID)) CoverWithFog(mapID); // whoever was here before
	map->dayIntoCount++;

	// These values are for a fresh visit; when a kept one goes on, LoadMapData lays its own
	// playerData over them.
	OutMapPlayerData &player = OutMapSystem::Instance->playerData;
	if (player.intoTime == OutMapPlayerData().intoTime)
		player.intoTime = TimeFormat::GetTimeFormat_2(PlayerData::GetWorldInfo()->TheWorldTimeLong, "日时分秒", "_");
	player.lastSleepDay = 0;
	player.heroState = {};
	LoadMapData(mapID);

	if (IsKept(mapID)) Vitals::Keep(map->OutPlayerAttrib);
	MapJumpModule::MapJump(ExpeditionMap, mapID);
	if (IsKept(mapID)) Vitals::PutBack(map->PlayerAttrib);
	Save();
	Report(mapID);
}

/// What goes on elsewhere, or nowhere, is not kept twice.
static void Forget(OutMapData &kept) {
	// An empty OutMapData clears the visit but leaves the entry counts, weather and vitals of the
	// record, which CopyVisit does not touch.
	CopyVisit(kept, OutMapData());
	CopyBag(kept.outBackpack, {});
}

void ExpeditionRuns::LoadMapData(int mapID) {
	auto map = GetOutMapData(mapID);
	if (map->IsSaveData && IsKept(mapID)) {
		auto visit = GetOutMapBackupData(mapID);
		CopyVisit(*OutMapSystem::Instance, *visit);
		CopyBag(OutMapSystem::Instance->outBackpack, visit->outBackpack);
		OutMapSystem::Instance->Loaded();
		Forget(*visit);
	}
	Forget(*map);
	// With the flag down, a second load without a store between them does not lay the emptied
	// record over the live visit.
	map->IsSaveData = false;
}

void ExpeditionRuns::StoreMapData(int mapID) {
	constexpr int SleepsLeft = 1;
	OutMapSystem &visit = *OutMapSystem::Instance;
	if (IsKept(mapID)) {
		OutMapPlayerData &player = visit.playerData;
		if (player.MapID == 0) player.MapID = mapID;
		if (player.maxSleepTimes == 0) player.maxSleepTimes = SleepsLeft;
		if (auto tent = OutMapUtil::GetNearTent()) {
			// The cell is cut to whole numbers and kept as text, so (3, 4) becomes "3_4". Without
			// a tent the old position stays.
			Vec2 beside = tent->BuildNearBox();
			player.BoxPosition = Coordinate{int(beside.x), int(beside.y)}.Text();
		}
		// The list is emptied before the bag is copied, so what is handed out here is not stored
		// and given again at the next leave.
		for (const auto &reward : std::exchange(visit.outBackpack.rewardPropList, {}))
			DropModule::AddDropProp(reward->Type, reward->ID, reward->Num, DropPropWay::其他);
		for (const auto &kept : {GetOutMapData(mapID), GetOutMapBackupData(mapID)}) {
			CopyVisit(*kept, visit);
			CopyBag(kept->outBackpack, visit.outBackpack);
		}
		GetOutMapData(mapID)->IsSaveData = true;
	}
	// The live visit is emptied on both kinds of map, and only after the copies were taken.
	visit.outBackpack = {};
	CopyVisit(visit, OutMapData());
}

void ExpeditionRuns::ClearMapData(int mapID) {
	auto map = GetOutMapData(mapID);
	if (IsKept(mapID))
		Vitals::Keep(map->PlayerAttrib);
	else
		EquipManager::Me().ClearMapEquip(mapID);
	StoreMapData(mapID);
	// The highest values can change with this move, so the vitals have to be noted above and put
	// back below it.
	Hero::IntoMap(PlayerData::GetHero()->MoveState.OldMapID);
	if (IsKept(mapID))
		Vitals::PutBack(map->OutPlayerAttrib);
	else if (HeroInfo &hero = *PlayerData::GetHero(); hero.Hp <= 0) // he fell there, and does not die again
		hero.Hp = Hero::GetHeroAttrib(Attributes::Hp) * GamePara(ShareOfFallenHero);
	Save();
}

void ExpeditionRuns::DropReward(int type, int ID, int count) {
	constexpr int GoesHome = 9100;
	GainToast::Tell(Format(Word(GoesHome), PropModule::GetPropName(type, ID)), count);
	// On a map that is not kept this list is a mere record: the next line gives the item at once,
	// and StoreMapData later drops the list without handing it out.
	OutMapSystem::Instance->outBackpack.Drop(type, ID, count);
	if (!IsKept(OutMapSystem::Instance->playerData.MapID)) DropModule::AddDropProp(type, ID, count, DropPropWay::其他);
}
