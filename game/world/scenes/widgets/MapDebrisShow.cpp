/*
 * Removes its node as soon as the player's VolumeIDList holds the number in the node's name.
 */
#include "game/world/scenes/widgets/MapDebrisShow.h"

#include "game/app/Util.h"
#include "game/save/PlayerData.h"

COMPONENT_NAME(MapDebrisShow)

void MapDebrisShow::Frame() {
	if (Util::ArrayContain(PlayerData::Me->VolumeIDList, ToInt(node->name))) node->Remove();
}
