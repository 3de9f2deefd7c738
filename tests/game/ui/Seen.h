#pragma once

#include "engine/scene/Node.h"

#include <map>
#include <string>

/// What is to be seen of a node and all in it: by path, its text, its picture, and whether its button can be used.
using Seen = std::map<std::string, std::string>;
Seen See(const Node &node);
