#pragma once

#include "engine/base/Json.h"

#include <functional>

/// How the player hears of requests that the islands' service has refused.
namespace IslandsPlunder::Refusals {

/// Whether the fight that was asked for may begin, or the island was given up.
bool MayFight(const Json &answer);
/// Whether the service has judged a report. If it could not, the same one can be sent again.
bool IsJudged(const Json &answer);
/// Says why not: a toast for what the player can understand, else the code in a dialog.
void Tell(const Json &answer);
/// Only the dialog. That nobody answered has been told.
void TellCode(const Json &answer, std::function<void()> closed = {});

} // namespace IslandsPlunder::Refusals
