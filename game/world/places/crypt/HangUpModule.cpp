#include "game/world/places/crypt/HangUpModule.h"

#include "game/save/PlayerData.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/system_chapter2_def.h"

#include <algorithm>

int HangUpModule::GetNowLv() {
	int next = PlayerData::Me->monsterCryptInfo->Lv + 1;
	auto *crypt = CSV::system_chapter2_def::Get(3);
	return crypt ? std::min(next, crypt->storey_max()) : next;
}
