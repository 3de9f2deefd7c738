#pragma once

#include "game/items/PropInfo.h"
#include "game/items/PropType.h"

/// Whether both are one thing to the player, who would not want to see it listed twice. Gold has no kinds: the tables
/// give it any id.
inline bool IsSameItem(const PropInfo &a, const PropInfo &b) {
	return a.Type == b.Type && (a.ID == b.ID || a.Type == PropType::Gold);
}
