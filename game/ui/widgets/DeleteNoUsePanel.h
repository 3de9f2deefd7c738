#pragma once

#include "engine/scene/Node.h"

#include <initializer_list>
#include <string_view>

/// Empties a list before it is filled anew. What goes is called "Delete" until the end of the frame, so that nobody
/// finds it any more.
class DeleteNoUsePanel {
public:
	/// Removes all children but those with that name; all of them for an empty one.
	static void DeleteChild(NodeRef parTrans, std::string_view NoDelName);
	static void DeleteChild(NodeRef parTrans, std::initializer_list<std::string_view> NoDelName);
	/// Keeps those whose names contain that text.
	static void DeleteChild2(NodeRef parTrans, std::string_view NoDelName);
};
