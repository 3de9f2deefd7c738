/*
 * Keeps the guide's read mark in the shared islandsPlunderGuide flag, which the map checks before
 * offering it.
 */
#include "game/modes/islands/map/IslandsPlunderGuidePanel.h"

#include "game/modes/islands/IslandsPlunder.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderGuidePanel)

bool &IslandsPlunderGuidePanel::WasRead() { return IslandsPlunder::Instance->islandsPlunderGuide; }

} // namespace IslandsPlunder
