#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Markup.h"

/// Makes nodes with their components out of elements that the theme has expanded. What is wrong is complained of and
/// left out.
class LayoutBuilder {
public:
	/// Without the game's components they are left out in silence.
	LayoutBuilder(const class Theme &theme, Complaints &complaints, bool gameIsThere = true)
	    : theme(theme), complaints(complaints), gameIsThere(gameIsThere) {}

	void Build(Node &node, const Markup &element);

private:
	void AddComponent(Node &node, std::string_view name, const Markup::Place &place);
	bool SetField(Component &component, const Markup::Attribute &attribute);
	void SetField(Node &node, const Markup::Attribute &attribute);
	void SetPlace(Node &node, const Markup &element);

	const Theme &theme;
	Complaints &complaints;
	const bool gameIsThere;
};
