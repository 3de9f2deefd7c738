#pragma once

#include "engine/scene/Node.h"

/// Moves the list in which an entry stands, no further than it takes to see it. It may have been filled just now.
void BringIntoView(const NodeRef &entry);

/// The same for the first entry of a list of which that is true, such as one whose reward waits.
template<class Test> void BringFirstIntoView(const NodeRef &list, Test isIt) {
	for (const NodeRef &entry : list->Children())
		if (!entry->Dying() && isIt(*entry)) return BringIntoView(entry);
}
