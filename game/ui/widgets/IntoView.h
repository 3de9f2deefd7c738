#pragma once

#include "engine/scene/Node.h"

/// Moves the list in which an entry stands, no further than it takes to see it. It may have been filled just now.
void BringIntoView(const NodeRef &entry);
