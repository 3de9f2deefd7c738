#pragma once

#include "engine/scene/Node.h"

struct PropSubject;

/// The upper part of the item pop-up: name, icon, and what kind of thing it is.
class PropInfoTop {
public:
	static void Show(NodeRef panel, const PropSubject &subject);
};
