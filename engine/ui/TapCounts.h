#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Node.h"

#include <functional>

/// Whether a tap on a button counts. Asked once for each, before a handler hears of it; until somebody answers, every tap
/// does.
extern Global<std::function<bool(const NodeRef &button)>> tapCounts;
