#include "game/world/scenes/MapInfoModule.h"

#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/world/scenes/MapWidgetNature.h"

MapWidgetNature *MapInfoModule::GetMapWidgetNature(int MapType, int MapID, int wightID) {
	auto *map = PlayerData::Me->MapWidgetDic.Find(MapType == 0 ? AsText(MapID) : Format("{0}_{1}", MapType, MapID));
	auto *widget = map ? map->Find(AsText(wightID)) : nullptr;
	return widget ? widget->get() : nullptr;
}
