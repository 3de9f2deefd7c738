#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

/// Told of each widget that something is wrong with, and what.
using Complain = std::function<void(const Node &, const std::string &)>;

/// Letters that hardly differ from what lies behind them, as it is drawn.
void CheckContrast(Node &panel, const Complain &complain);
/// Two texts of which letters stand on each other.
void CheckOverlaps(Node &panel, const Complain &complain);
/// Words that their list cuts: at its side, or through the middle of the last of one or two rows.
void CheckLists(Node &panel, const Complain &complain);
/// One text among others of its kind that had to shrink much more than they.
void CheckLetterSizes(Node &panel, const Complain &complain);
