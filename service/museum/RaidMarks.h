#pragma once

#include "service/Feature.h"

/// The marks that raiders leave on a museum, until they fade or its owner wipes them off.
namespace Service::RaidMarks {

/// "intrusionMarkInfo"
Json Of(State &state, int64_t owner);
/// That of a raid with so many stars: "intrusionMark". Null when it leaves none, or there is no room for one more.
Json Leave(State &state, int64_t owner, int64_t raider, int stars, int64_t time);

} // namespace Service::RaidMarks
