#pragma once

#include "service/Feature.h"

/// Letters with items. Each is received once, and its diamonds are credited then.
namespace Service::Mail {

/// The text may hold all languages. An item is {"type", "id", "count"}, and more for what has a level.
void Send(State &state, int64_t user, std::string_view text, const Json &items);

} // namespace Service::Mail
