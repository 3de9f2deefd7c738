#pragma once

#include "game/items/PropInfo.h"

/// What a row of drop_def may bring, for screens that tell it beforehand: the least of what is sure to come, and what
/// takes luck without a count.
Records<PropInfo> DropPreview(int dropID, int factor = 1);
