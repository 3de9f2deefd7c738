#pragma once

#include "service/Feature.h"

/// The paths that no feature serves yet. They answer "20000", in the form that their callers check.
namespace Service::Later {

std::optional<Route> Find(std::string_view path);

} // namespace Service::Later
