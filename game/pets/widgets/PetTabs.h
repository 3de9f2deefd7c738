#pragma once

#include "engine/scene/Node.h"

/// Lets a button look like the tab of the page that is shown, or of another.
void ShowAsTab(NodeRef button, bool isActive);
