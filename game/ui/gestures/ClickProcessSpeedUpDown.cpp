/*
 * Writes the chosen pace straight into the player's progress, so PlayerData::Me and its
 * progressInfo must exist.
 */
#include "game/ui/gestures/ClickProcessSpeedUpDown.h"

#include "game/home/ProgressInfo.h"
#include "game/save/PlayerData.h"

COMPONENT_NAME(ClickProcessSpeedUpDown)

void ClickProcessSpeedUpDown::Set(bool faster) { PlayerData::Me->progressInfo->IsSeedUp = faster; }
