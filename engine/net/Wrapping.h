#pragma once

#include "engine/base/Json.h"

#include <optional>
#include <string_view>

/// The form in which the bodies of a game connection travel: one member "__data__" with their packed text, and eight
/// characters of filler at fixed places in it. It takes no key.
namespace Wrapping {

constexpr size_t FillerLength = 8;

Json Wrap(const Json &body, std::string_view filler);
/// The wrapped members in the place of "__data__"; of two with one name the later holds. A message without that member
/// comes back as it is; nothing for a damaged one.
std::optional<Json> Unwrap(const Json &message);

} // namespace Wrapping
