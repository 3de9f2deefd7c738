/*
 * Removes the named children of a node that fail a test. The public methods differ only in that
 * test: one exact name, one of several names, or a part of the name.
 */
#include "game/ui/widgets/DeleteNoUsePanel.h"

#include <algorithm>

template<class Test> static void DeleteUnless(const NodeRef &parent, Test keep) {
	for (const NodeRef &child : parent->Children()) {
		// A node without a name belongs to the look of the list.
		if (child->name.empty() || keep(child->name)) continue;
		child->name = "Delete";
		child->Remove();
	}
}

void DeleteNoUsePanel::DeleteChild(NodeRef parTrans, std::string_view NoDelName) {
	DeleteUnless(parTrans, [&](const std::string &name) { return name == NoDelName; });
}

void DeleteNoUsePanel::DeleteChild(NodeRef parTrans, std::initializer_list<std::string_view> NoDelName) {
	DeleteUnless(parTrans, [&](const std::string &name) {
		return std::find(NoDelName.begin(), NoDelName.end(), name) != NoDelName.end();
	});
}

// "Item" also keeps "Item12". An empty text is found in every name, so here it removes nothing,
// unlike in DeleteChild.
void DeleteNoUsePanel::DeleteChild2(NodeRef parTrans, std::string_view NoDelName) {
	DeleteUnless(parTrans, [&](const std::string &name) { return name.find(NoDelName) != std::string::npos; });
}
