#pragma once

#include "engine/scene/Task.h"

#include <functional>
#include <string>

/// A question for whose answer something waits: it has no other way out than its two buttons. When a message takes the
/// dialog over meanwhile, or it is swept away, it comes back afterwards, as long as the task runs. The back key says
/// no, unless that gives something up.
Task AskUntilAnswered(std::string text, int yes, int no, std::function<void()> onYes, std::function<void()> onNo,
                      bool noGivesUp = false);
