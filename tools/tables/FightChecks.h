#pragma once

#include "engine/base/Json.h"

#include <functional>

/// What the rows of formation fights must keep to beyond their schema.
namespace FightChecks {

using Complain = std::function<void(int id, std::string_view column, const std::string &text)>;

/// Looks at all rows of a table; other tables than those of skills and of enemy line-ups pass.
void Run(std::string_view table, const std::vector<const Json *> &rows, const Complain &complain);

} // namespace FightChecks
