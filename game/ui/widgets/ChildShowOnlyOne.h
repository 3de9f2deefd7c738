#pragma once

#include "engine/scene/Node.h"

#include <string_view>

/// Shows one child at a time. No layout of the game carries it.
class ChildShowOnlyOne : public Component {
public:
	void ShowOnlyOne(std::string_view name) {
		for (const NodeRef &child : node->Children()) child->Show(child->name == name);
	}
};
