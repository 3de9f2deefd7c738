#pragma once

#include "service/Feature.h"

/// What a request gives or takes counts once. A game that has heard no answer asks again with the same token, and hears
/// what it was told. One whose save never knew of it has it taken back, by the feature's `undo`.
namespace Service::Receipts {

/// What this request was told when it got `what`; nothing when it has not. The same token can come again for another
/// thing, as when a player who heard nothing turns to the next machine: so each has a name of its own.
std::optional<Json> Earlier(Call &call, std::string_view what);
/// Gives the answer. `what` begins with the name of the undo that `done` is for.
Json Keep(Call &call, std::string_view what, const Json &answer, const Json &done = Json::Object());
/// Takes back all that the request with this token has got.
void Undo(Call &call, const std::string &token, Json &answer);

} // namespace Service::Receipts
