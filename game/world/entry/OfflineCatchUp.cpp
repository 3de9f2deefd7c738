#include "game/world/entry/OfflineCatchUp.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameEnd.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/places/workdesk/WorkDesk.h"
#include "game/world/worldmap/ResourceMapInfo.h"

#include <algorithm>
#include <utility>

Global<OfflineCatchUp::Sleep> OfflineCatchUp::slept;
static const GameEnd forgetSleep([] { *OfflineCatchUp::slept = {}; });

/// In minutes. Month cards buy a longer time, for which one has to run when the player leaves.
static int Longest(int64_t since) {
	constexpr int Day = 86400;
	return MonthCardManager::RanOn(int(since / Day)) ? 300 : 120;
}

/// Moves a moment that a record keeps as text; one that never was stays so.
static void Move(std::string &moment, int64_t seconds) {
	if (auto time = ReadInt64(moment)) moment = AsText(*time + seconds);
}

static void MoveTimers(int64_t passed) {
	PlayerData &game = *PlayerData::Me;
	for (auto &[id, herd] : game.RaceDic) Move(herd->DeadTime, -passed);
	for (auto &monster : game.ResourceMonsterInfoList) Move(monster->UpdateTime, -passed);
	for (auto *time : {&game.resourceMapInfo->Map_1_UpdateTime, &game.resourceMapInfo->Map_2_UpdateTime})
		if (*time != "0") Move(*time, -passed);
	Move(game.progressInfo->passTime, passed);
}

OfflineCatchUp::Away OfflineCatchUp::CatchUp() {
	HeroInfo &hero = *PlayerData::Me->hero;
	if (std::exchange(hero.showOfflineTime, true)) return {};
	// A game that is killed soon was left now.
	std::string now = AsText(int64_t(TimeFormat::GetNowSecondsTime()));
	auto since = ReadInt64(std::exchange(hero.lastOfflineTime, now));
	return since ? CatchUp(*since, int64_t(TimeFormat::Since(*since))) : Away();
}

OfflineCatchUp::Away OfflineCatchUp::CatchUp(int64_t since, int64_t seconds) {
	if (seconds < Shortest) return {};
	int realMinute = int(std::min<int64_t>(seconds / 60, INT32_MAX));
	int minute = std::min(realMinute, Longest(since));
	// The normal world ages by its own clock, wherever he is.
	const auto place = std::exchange(GameInfoData::Me->MapManager, {});
	MoveTimers(minute * WorldSecondsPerMinute);
	WorkDesk::Skip(0); // all that it has made meanwhile comes together, and is told as one sum
	for (int growths = std::max(minute / 60, 1); growths > 0; growths--) Monster::MonsterGrow();
	GameInfoData::Me->MapManager = place;
	return {since, minute, realMinute};
}
