/*
 * Compares the loaded save with the date, the tables and the other modules, and writes the
 * differences back. The steps share no state of their own except the balances in currency; they
 * work on PlayerData, FileSaveData and GameInfoData, which must be loaded before. Many of them
 * test first whether their work is done, so that entering again on the same day neither counts nor
 * gives twice.
 */
#include "game/world/entry/EntryUpdates.h"

#include "engine/base/Texts.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/login/news/StartGameRewardPanel.h"
#include "game/modes/exploration/Leaving.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/entry/EntryNotices.h"
#include "game/world/weather/WeatherMoudle.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/achievement_role_function.h"
#include "tables/role_def.h"

Global<Json> EntryUpdates::currency;

// Days

void EntryUpdates::RecordLoginGame() {
	EventHappenTimes &times = *PlayerData::Me->eventHappenTimes;
	// Days are counted, not the distance between them: after five days away the counter still
	// rises by one.
	if (TimeFormat::DaysSince(times.lastLogineDays) == 0) return;
	times.logineDays++;
	times.lastLogineDays = TimeFormat::GetNowDay();
}

void EntryUpdates::CountStartDay() {
	GameAchievement &reached = FileSaveData::Me->GAchievement;
	// Both days compared here are Beijing days, unlike in RecordLoginGame. NewGame calls this as
	// well; the second call on a day returns without counting.
	int today = TimeFormat::GetNowBeijingDayTime();
	if (TimeFormat::DaysSince(reached.LastStartDay, today) == 0) return;
	reached.Cumulative++;
	reached.LastStartDay = today;
}

void EntryUpdates::UpdateNewMapData() {
	constexpr int SnowFell = 8900; ///< a text
	auto &maps = OutMapSystem::Instance->OutMapDic;
	HeroInfo &hero = *PlayerData::GetHero();
	if (hero.MoveState.OnSurvivalMap()) {
		// A map without a record only sends the hero to the world map. The winter map is closed
		// properly and the player told, as soon as the day differs from the one on which he
		// entered.
		auto *map = maps.Find(AsText(hero.MoveState.MapID));
		if (!map) {
			hero.MoveState.MapID = MapIds::WorldMap;
		} else if ((*map)->MapID == MapIds::WinterMap && TimeFormat::DaysSince((*map)->intoMapRealTime)) {
			TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", "副本过期",
			                                             AsText(OutMapSystem::Instance->playerData.MapID));
			NewMap_2::Leaving::NewMapFinish();
			hero.MoveState.MapID = MapIds::WorldMap;
			WeatherMoudle::GetTempIn();
			WeatherMoudle::GetTempOut();
			EntryNotices::Tell(DescFormat::GetWorldStockDesc(SnowFell));
		}
	}
	// Asks for the map again, because the block above may just have moved the hero. Away from home
	// and the exploration maps he does not stay asleep.
	if (!hero.MoveState.OnSurvivalMap() && hero.MoveState.MapID != MapIds::Home) hero.heroState.IsSleep = false;
}

// Tasks

void EntryUpdates::InitTaskDic() {
	// Adds only rows whose ID is missing, so progress already made is kept while achievements new
	// in the table reach older saves too.
	for (auto &row : CSV::achievement_role_function::ms_table)
		if (!PlayerData::Me->TaskbarDic.Contains(AsText(row.id())))
			PlayerData::Me->TaskbarDic.Add(AsText(row.id()),
			                               std::make_shared<TaskbarNature>(TaskbarNature{.TaskbarID = row.id()}));
}

void EntryUpdates::InitSideTask() {
	TaskbarModule::SideTipsTrigger();
	TaskbarModule::OpenOldSideTask();
}

void EntryUpdates::UpdateDayTask() { TaskbarModule::AddUnlockedTasks(*GameInfoData::Me->DayTaskMessage, 1); }
void EntryUpdates::UpdateWeekTask() { TaskbarModule::AddUnlockedTasks(*GameInfoData::Me->WeekTaskMessage, 2); }

// What the account and the service know

void EntryUpdates::ReadCurrency() {
	// Pairs the number of a balance at the service with the token that shows it here: a member
	// "102" with the value "30" gives 30 for token 16004. Other numbers and unreadable counts are
	// passed over.
	struct {
		int number, item;
	} balances[] = {{101, 16002}, {102, 16004}, {105, 16006}, {100000, 16014}};
	for (auto &[key, value] : currency->Members())
		for (auto [number, item] : balances)
			if (auto count = ReadInt(value.AsText()); count && ReadInt(key) == number)
				BackpackModule::ResetPropNum(PropType::Token, item, *count);
	// Each login's balances are used once; read again later, they would undo what was spent or
	// earned since.
	currency = Json();
}

void EntryUpdates::ResetRoleList() {
	constexpr int Functions = 2;
	auto &roles = FileSaveData::Me->GProperty.RoleList;
	// Built anew from the purchase counts, so a role no longer counted as bought disappears. Roles
	// with a pay ID of 0 are not listed.
	roles.clear();
	for (auto &role : CSV::role_def::ms_table)
		if (int goods = role.initial_role_pay_id(); goods && PurchaseDropModule::GetBuyNum(Functions, goods) > 0)
			roles.push_back(role.id());
}

void EntryUpdates::GetStartReward() {
	GameSystem &system = FileSaveData::Me->GSystem;
	if (FileSaveData::Me->Platform != "VIVO" || !system.IsStartFromGameCenter) return;
	if (StartGameRewardPanel::IsTaken()) return;
	if (auto panel = Open<StartGameRewardPanel>()) panel->Init(2);
}

void EntryUpdates::InitHamdyMan() {
	// He comes from task 32 on, and only while PlaceHandyman has no entry "10001", so he is not
	// given again at later entries.
	constexpr int First = 10001, LastTaskAlone = 31;
	if (PlayerData::Me->mainTaskInfo->TaskID > LastTaskAlone &&
	    !PlayerData::Me->handyManSystem->PlaceHandyman.Contains(AsText(First)))
		DropModule::AddDropProp(PropType::Handyman, First, 1, DropPropWay::其他);
}

void EntryUpdates::RecordScores() {
	constexpr int Artifacts = 6, MonsterCrypt = 7;
	// A score of zero is not recorded, here or for the crypt below.
	if (int stars = ArtifactModule::GetArtifactStart(); stars > 0)
		LeaderboardMoudle::RecordsScoreOfRow(Artifacts, stars);
	if (int level = PlayerData::Me->monsterCryptInfo->Lv; level > 0)
		LeaderboardMoudle::RecordsScoreOfRow(MonsterCrypt, level);
}

// Sounds

void EntryUpdates::InitAduio() {
	if (!AudioPanel::Me) return;
	AudioPanel::Me->SetBGAudio("BG");
	AudioPanel::Me->SetWeatherAudio(PlayerData::GetWorldInfo()->WeatherID);
	AudioPanel::Me->InitWeatherSound();
}
