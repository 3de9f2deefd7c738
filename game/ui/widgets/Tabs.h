#pragma once

#include "engine/scene/Node.h"

/// Lets a button look like the tab of the page that is shown, orange with white letters, or like that of another.
void ShowAsTab(NodeRef button, bool isActive);
/// The same for what the player most likely wants.
inline void ShowAsMain(NodeRef button, bool isMain) { ShowAsTab(std::move(button), isMain); }
/// Greys a button that would only tell why nothing comes of it.
void ShowAsReady(NodeRef button, bool isReady);
