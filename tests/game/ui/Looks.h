#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

/// What a player would stumble over on a screen as it is now: texts that do not fit, buttons too small for a finger,
/// under others or beyond the edge. One line for each, with the widget's path.
std::vector<std::string> Blemishes(NodeRef panel);

/// Writes what is on the screen as a picture into the folder that the environment variable GALLERY names, if it does.
void TakePicture(const std::string &name);
