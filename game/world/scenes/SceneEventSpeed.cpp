/*
 * Notes which speeds are unlocked for each row of speed_ratio_def and looks up the factor that was
 * chosen. UpdateSpeed tests the conditions of the rows through IsUnlock and raises UnLockIndex in
 * the saved records; GetSpeedPara reads SetIndex from the same records. Both count from 1, so that
 * 0 can stand for no speed beyond the normal one.
 */
#include "game/world/scenes/SceneEventSpeed.h"

#include "engine/draw/Sprite.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/save/GameInfoData.h"
#include "game/shop/FileShopInfo.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/GameEventData.h"
#include "game/world/WorldRecords.h"
#include "tables/speed_ratio_def.h"

#include <algorithm>

using namespace WorldRecords;

bool SceneEventSpeed::IsUnlock(int type, int para) {
	switch (type) {
	// The task itself has to be behind the player, while a chapter or a tower layer counts as soon
	// as it is reached.
	case ByMainTask: return PlayerData::Me->mainTaskInfo->TaskID > para;
	case ByChapter: return PlayerData::GetHero()->NowOpenChapterID >= para;
	case ByBoss: return IsKilled(para);
	case ByTowerLayer: return NewFightTowerModule::GetNowLayerID() >= para;
	case ByScene: return IsPassed(para);
	case ByTalent: return Has(PlayerData::Me->ThisFileShopInfo->TalentList, para);
	default: return false;
	}
}

void SceneEventSpeed::UpdateSpeed(int type) {
	for (auto &row : CSV::speed_ratio_def::ms_table)
		for (int step = 0; step < row.speed_open_type().size(); step++) {
			int way = row.speed_open_type()[step];
			// ByAnything tests every step, each in its own way; another type leaves out the steps
			// that unlock differently.
			if ((type != ByAnything && type != way) || !IsUnlock(way, row.speed_open_para()[step])) continue;
			auto &speeds = GameInfoData::Me->eventSpeedUpInfoDic[AsText(row.id())];
			if (!speeds) speeds = std::make_shared<EventSpeedUpInfo>(EventSpeedUpInfo{.SpeedUpEventType = row.id()});
			// The highest step that is met counts, and the index never sinks: with steps 0 and 2
			// met it becomes 3, even if step 1 is not.
			speeds->UnLockIndex = std::max(speeds->UnLockIndex, step + 1);
		}
}

float SceneEventSpeed::GetSpeedPara(int EventType) {
	auto *speeds = GameInfoData::Me->eventSpeedUpInfoDic.Find(AsText(EventType));
	int chosen = speeds ? (*speeds)->SetIndex : 0;
	auto *row = chosen > 0 ? CSV::speed_ratio_def::Get(EventType) : nullptr;
	// A choice of 2 reads entry 1. One beyond the end of the row's list falls back to normal
	// speed.
	return row && chosen <= row->speed_ratio().size() ? row->speed_ratio()[chosen - 1] : 1;
}

Color SceneEventSpeed::GetSpeedStateColor(int state) {
	return state == 1 ? Color::Hex(0xC9BFAE) : state == 2 ? Color::Hex(0xFFD076) : Color{};
}

const Sprite *SceneEventSpeed::GetSpeedStateSprite(int state) {
	return LoadSprite::GetCommen(state == 2 || state == 3 ? "Speed_2" : "Speed_1");
}
