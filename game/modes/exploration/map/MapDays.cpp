/*
 * Keeps the calendar of a visit to an exploration map. Begin fixes the world second from which
 * days are counted and sets up the weather; Frame then updates the day count, the events and the
 * night. The start is stored as text in the player's data, so a visit that is resumed reads the
 * same start again. Begin needs the map panel and the hero to exist, as it reads both.
 */
#include "game/modes/exploration/map/MapDays.h"

#include "engine/base/Report.h"
#include "engine/scene/Clock.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/weather/WeatherMoudle.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_instance_event.h"

namespace NewMap_2 {

static constexpr int64_t Day = 86400;

static int64_t Now() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }

/// "day_hour_minute_second", or -1 for anything else.
static int64_t ReadTime(const std::string &text) {
	auto parts = Split(text, "_");
	int64_t time = 0;
	constexpr int64_t Units[] = {Day, 3600, 60, 1};
	// Exactly four parts are needed. "1_2_3_4" gives 86400 + 7200 + 180 + 4 = 93784.
	if (parts.size() != std::size(Units)) return -1;
	for (size_t i = 0; i < parts.size(); i++) {
		auto part = ReadInt64(parts[i]);
		// One part that is no number, or is negative, spoils the whole time.
		if (!part || *part < 0) return -1;
		time += *part * Units[i];
	}
	return time;
}

void MapDays::Begin(bool isEnterMap) {
	std::string &intoTime = OutMapSystem::Instance->playerData.intoTime;
	// The start is moved back by the days already lived: entering on day 10 with 3 behind him sets
	// it to day 7, so the count goes on at 3.
	if (isEnterMap) // days elsewhere do not count, those of earlier visits do
		intoTime =
		    TimeFormat::GetTimeFormat_2(Now() - OutMapSystem::Instance->playerData.liveDay * Day, "日时分秒", "_");
	// Read back from the text in both cases, so a new visit and a resumed one take the same path.
	begin = ReadTime(intoTime);
	// The visit goes on without a start, but Frame then counts no days and refreshes no events.
	if (begin < 0) ReportError("The visit began at no time: " + intoTime);
	UpdateEnvironment(isEnterMap);
	ShowNight();
}

void MapDays::UpdateEnvironment(bool isEnterMap) {
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	int season = NewSceneMapPanel::Me->survive_Instance_Def->start_season();
	// A season of 0 in the row leaves the world's own, and a resumed visit does not set it again.
	if (isEnterMap && season != 0) world.SeasonID = season;
	// The old weather is cleared before UpdateWeather runs.
	world.WeatherID = 0;
	WeatherMoudle::UpdateWeather();
	if (AudioPanel::Me) AudioPanel::Me->InitWeatherSound();
	WeatherMoudle::GetTempIn();
	WeatherMoudle::GetTempOut();
}

void MapDays::Frame() {
	if (begin >= 0) CountDays();
	ShowNight();
}

void MapDays::CountDays() {
	OutMapPlayerData &player = OutMapSystem::Instance->playerData;
	// Only whole days count: 86399 seconds after the start are still 0 days, 86400 are 1.
	int days = PastDay(begin, Now());
	// Stands before the return below, which leaves on each frame where the number of days is
	// unchanged. Events go by the world's day and the real one, not by days since the start.
	UpdateEventCD();
	// Stores the new count and reports it only when it differs from the last.
	if (std::exchange(player.liveDay, days) == days) return;
	TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", "生存天数_" + AsText(player.MapID), AsText(days));
	if (NewSceneMapPanel::Me->MapID == MapIds::LavaMap)
		TalkingDataMoudle::GameMonitorByKeyValuePair("熔岩", "生存天数", AsText(days));
}

void MapDays::UpdateEventCD() {
	enum Refresh { EachWorldDay = 1, EachRealDay };
	// Events are renewed only on maps with this setting; on others they stay as they are.
	if (NewSceneMapPanel::Me->survive_Instance_Def->quit_reset_def() != 1) return;
	OutMapData &map = *NewSceneMapPanel::Me->outMapData;
	bool isNewDay = std::exchange(map.EventUpdateDay, TimeSchedule::GetDay()) != map.EventUpdateDay;
	bool isNewRealDay = std::exchange(map.EventUpdateRealDay, TimeFormat::GetNowDay()) != map.EventUpdateRealDay;
	if (!isNewDay && !isNewRealDay) return;
	for (auto &[id, unit] : OutMapSystem::Instance->EventDataDic) {
		auto *event = CSV::survive_instance_event::Find(unit->ID);
		// An event without a row gets 0, which matches neither kind of refresh, so it keeps its
		// state.
		int refresh = event ? event->refresh_def() : 0;
		if (!(refresh == EachWorldDay && isNewDay) && !(refresh == EachRealDay && isNewRealDay)) continue;
		// Puts the event back to unused: no waiting, not dead, no uses counted and no health lost.
		unit->IsCDState = unit->IsDead = false;
		unit->UseTimes = unit->UnitLossHp = 0;
	}
}

/// The torch lights as long as it is worn.
void MapDays::ShowNight() {
	bool isAutumn = NewSceneMapPanel::Me->MapID == MapIds::AutumnMap;
	NodeRef night = node->At("Map/Night"), light = node->At("Map/Torch");
	night->Show(isAutumn && PlayerData::GetWorldInfo()->TimeInterval == 0);
	// The light follows the hero each frame, even while it is hidden, so it is in place when it
	// shows.
	light->SetLocalPos(RoleController::Me->GetDownLocalPosition());
	// The worn gear is searched only about once a second. The timer starts at 1, so the first call
	// already looks; after that, putting on or taking off the torch may take up to a second to
	// show.
	if ((torchTimer += Clock::Step()) < 1) return;
	torchTimer = 0;
	light->Show(isAutumn && Hero::FindEquipByID(MapItems::Torch));
}

} // namespace NewMap_2
