#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

/// Panel layouts: XML files in content/panels, each a tree of named nodes with widgets and components. The styles that
/// they name come from the theme, so that all screens look like one game.
namespace Layouts {

/// A new instance of the layout under a resource path ("UIPanel/ShopPanel"), appended to `parent`, or at the scene's
/// root when none is given. Empty when there is no such layout; that is reported.
NodeRef Make(std::string_view path, NodeRef parent = {});
bool Exists(std::string_view path);
/// Reads it ahead of its first use.
void Preload(std::string_view path);
/// All paths there are, for tests.
std::vector<std::string> All();

} // namespace Layouts
