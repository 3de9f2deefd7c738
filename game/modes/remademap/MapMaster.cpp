/*
 * Moves the player between the island and the remade main line, and advances the clock of the
 * latter while he is there. JumpMap starts Jump as a task, which waits for running work, switches
 * the map type and then opens the other island's screen or brings its belongings home.
 * IsNeedUpdate lets Frame work at all and TimeIsRun lets it count time; death clears the second
 * until the player revives. PlayerData answers for the world that is current at the moment, so the
 * order around SwichMapType matters.
 */
#include "game/modes/remademap/MapMaster.h"

#include "engine/scene/Clock.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/remademap/RemakeMapPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/mainscreen/MainPanel.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

namespace RemakeMap {

static double PlayedTime() { return Clock::Real() * MapMaster::TimeSpeed; }

// St is set to the present, so that the real time before this call does not become world time. The
// day, hour and minute are noted too; otherwise the first count could take an old hour for a
// change and run HourTask.
void MapMaster::TimeStart() {
	MapMaster &master = *Instance;
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	master.TimeIsRun = true;
	master.St = PlayedTime();
	master.tinfo.LastUpdateDay = world.Day();
	master.tinfo.LastUpdateHour = world.Hour();
	master.tinfo.LastUpdateMin = world.Minute();
}

void MapMaster::TimeStop() { Instance->TimeIsRun = false; }

void MapMaster::StartInRemakeMap() {
	constexpr int NobodyThere = 14681;
	Open<RemakeMapPanel>();
	LoadPanel::CloseAll(&Screen::isMap, "RemakeMapPanel");
	LoadPanel::SetMainPanel();
	Toast(NobodyThere);
	Instance->IsNeedUpdate = true;
	TimeStart();
}

// The flag is set before the task starts and cleared by Jump after the switch, so a second tap
// during the wait does nothing.
void MapMaster::JumpMap(MapType type, int mapID) {
	if (!std::exchange(Instance->isJumping, true)) Instance->Run(Instance->Jump(type, mapID));
}

/// Whoever comes for the first time has the same role there, in the best of health.
static void MakeHero(MapType type) {
	int role = PlayerData::GetHero()->ID;
	if (type == MapType::主线重做 && HeroDataManager::GetHeroData(type)->ID == 0)
		HeroDataManager::AddHeroData(type, Shared<HeroInfo>(Hero::CreateHero(int(type), role)));
}

/// No screen shows what the hero of the other island owns. What has come there is the player's all the same.
static void BringBelongingsHome() {
	constexpr MapType There = MapType::主线重做;
	// Each store is emptied by the same step that reads it, so that a later visit home cannot
	// bring the same gold, pets or props twice.
	if (int gold = std::exchange(HeroDataManager::GetHeroData(There)->Gold, 0)) {
		DropModule::ShowHint(PropType::Gold, 0, gold);
		Hero::ChangeGold(gold);
	}
	for (const auto &pet : std::exchange(*PetHouseManager::GetPetHouse(There), {})) {
		DropModule::ShowHint(PropType::Pet, pet->ID, 1);
		PetData::TakeIn(pet);
	}
	Backpack &left = *BackpackManager::GetBackpack(There);
	left.Weight = 0;
	for (const auto &prop : std::exchange(left.PropList, {})) { // as it is: it has counted when it came
		DropModule::ShowHint(prop->Type, prop->ID, prop->Num);
		BackpackModule::PutInBackpack(prop);
	}
}

// Runs over several frames behind the loading panel. The island's schedule stands still from
// before the wait until after the switch, so it starts nothing new between two worlds.
Task MapMaster::Jump(MapType type, int mapID) {
	LoadPanel::AddPanel("LoadingPanel_2");
	TimeSchedule::Me->StopTimeRun();
	co_await NextFrame();
	co_await Until([] { return !UpdateChains::AreAtWork(); });
	// Must come before the switch: the role is read from the hero of the world that is being left.
	MakeHero(type);
	// A copy, taken before the switch, because GetWorldInfo gives the other world's record
	// afterwards.
	const WorldBaseInfo here = *PlayerData::GetWorldInfo();
	MapManager::SwichMapType(type, mapID);
	WorldBaseInfo &there = *PlayerData::GetWorldInfo();
	// The main screen waits behind the other island, and shows them.
	if (there.SeasonID == 0) std::tie(there.SeasonID, there.WeatherID) = std::tie(here.SeasonID, here.WeatherID);
	co_await NextFrame();
	isJumping = false;
	TimeSchedule::Me->TimeStartRun();
	LoadPanel::ClosePanel("LoadingPanel_2");
	if (type == MapType::主线重做) {
		StartInRemakeMap();
	} else {
		LoadPanel::ClosePanel("RemakeMapPanel");
		MapJumpModule::MapJump(mapID, true);
		BringBelongingsHome();
		LoadPanel::SetMainPanel();
		// Comes after the belongings, so that the main screen is reset when they are already
		// there.
		if (MainPanel::Me) MainPanel::Me->ResetData();
		StopAll();
	}
}

/// Whether the clock stands because the hero is dead.
static Global<bool> awaitsRevival;

// Does nothing until StartInRemakeMap sets IsNeedUpdate, and clears it by itself once the player
// is in the other world.
void MapMaster::Frame() {
	if (!IsNeedUpdate) return;
	if (MapManager::GetMapType() != MapType::主线重做) {
		Log::Info("新副本停止刷新");
		IsNeedUpdate = false;
	} else if (TimeIsRun) {
		CountTime();
		if (PlayerData::GetHero()->Hp <= 0) AskToRevive();
	} else if (*awaitsRevival && PlayerData::GetHero()->Hp <= 0 && !SmallHintPanel::Me) {
		AskToRevive(); // a late answer has taken the dialog over
	}
}

// Turns real time into world time. Awake, the factor is capped at 1, so the two parameters can
// only slow the clock; asleep, it is multiplied by 8 and capped at 10. With both parameters at 1,
// a real second gives 180 world seconds awake and 1440, or 24 minutes, asleep.
void MapMaster::CountTime() {
	constexpr float Asleep = 8, FastestAsleep = 10;
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	bool isAsleep = PlayerData::GetHero()->heroState.IsSleep;
	TimeSpeedPara = std::clamp(TimeSpeedPara, 0.0f, 100.0f);
	float factor = UITimeSpeedPara * TimeSpeedPara * (isAsleep ? Asleep : 1);
	factor = std::min(factor, isAsleep ? FastestAsleep : 1);
	world.TimeSpeed = TimeSpeed;
	Et = std::trunc(PlayedTime());
	auto pass = int64_t(factor * (Et - St));
	if (pass < 1) return; // what is less than a second adds up
	world.TheWorldTimeLong += pass;
	St = Et;
	NoticeChanges();
}

/// Nothing belongs to a day or a minute there yet.
void MapMaster::NoticeChanges() {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	tinfo.LastUpdateDay = world.Day();
	tinfo.LastUpdateMin = world.Minute();
	// The hour is compared for being different, not greater, so the step from 23 to 0 counts as
	// well.
	if (std::exchange(tinfo.LastUpdateHour, world.Hour()) != world.Hour()) Run(HourTask());
}

Task MapMaster::HourTask() {
	co_await Seconds(0.1f);
	Hero::RemakeMapUpdate();
	co_await Seconds(0.1f);
	Hero::RemakeMapEquipUpdate();
}

void MapMaster::AskToRevive() {
	enum : int { YouAreDead = 8301, Revive };
	auto revive = [] {
		HeroInfo &hero = *PlayerData::GetHero();
		hero.Hp = Hero::GetHeroAttrib(Attributes::Hp, true);
		hero.Vigor = Hero::GetHeroAttrib(Attributes::Vigour, true);
		hero.Food = Hero::GetHeroAttrib(Attributes::Food, true);
		Instance->TimeIsRun = true;
		*awaitsRevival = false;
	};
	// Stopping the clock also keeps Frame from asking again in every frame; awaitsRevival tells
	// this stop from one by TimeStop, after which no question is due.
	TimeIsRun = false;
	*awaitsRevival = true;
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Word(YouAreDead), Word(Revive), "", revive);
}

} // namespace RemakeMap
