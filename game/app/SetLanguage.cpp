/*
 * Only "ChineseTraditional" gives 1; every other device language gives 0.
 */
#include "game/app/SetLanguage.h"

#include "engine/Device.h"

int SetLanguage::GetLanguage() { return Device::Language() == "ChineseTraditional" ? 1 : 0; }
