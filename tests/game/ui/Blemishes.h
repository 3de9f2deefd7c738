#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

/// What a player would stumble over on a screen as it is now, one line for each, with the widget's path: texts that do
/// not fit, were not filled in, are Chinese in the English game or can't be read (Readable.h), missing pictures, also
/// of what is held down, bars that differ from their numbers, buttons too small for a finger, under others or beyond
/// the edge. It is also tried in the other usual windows, for which no time passes.
std::vector<std::string> Blemishes(NodeRef panel);
/// Of those, the faults of texts and pictures alone: for maps, which reach beyond the screen and under its buttons.
std::vector<std::string> Misprints(NodeRef panel);

/// Looks in each of those windows that is not the present one. No time passes.
void InOtherWindows(const std::function<void(int width)> &look);
