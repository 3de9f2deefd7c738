/*
 * Keeps IsSeedUp set while pressed; hiding clears it too, in case no release follows.
 */
#include "game/world/places/workdesk/ClickProcessSpeedUpDown.h"

#include "game/save/PlayerData.h"
#include "game/world/places/ProgressInfo.h"

COMPONENT_NAME(ClickProcessSpeedUpDown)

void ClickProcessSpeedUpDown::Set(bool faster) { PlayerData::Me->progressInfo->IsSeedUp = faster; }
