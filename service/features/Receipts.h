#pragma once

#include "service/Feature.h"

/// For what is given only once. A game that has heard no answer asks again with the same token, and is told the same.
namespace Service::Receipts {

/// Notes that this request has got `what`.
void Keep(Call &call, std::string_view what);
/// Whether it is the one that got it last.
bool IsRepeated(Call &call, std::string_view what);
/// Forgets the receipt of a cancelled request if it was for a `what` that begins so, and gives that; else nothing.
std::optional<std::string> Cancel(Call &call, const std::string &token, std::string_view beginning);

} // namespace Service::Receipts
