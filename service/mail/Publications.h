#pragma once

#include "service/Feature.h"

/// What every player is to get: the notice, and a newer set of tables.
namespace Service::Publications {

/// A zip archive with the table files in its folder "Tab". Logins with another version are told to fetch it.
void PublishTables(State &state, const std::string &version, std::string_view archive);

} // namespace Service::Publications
