#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Control.h"

#include <string>
#include <vector>

/// Opens a list, of which the player chooses one. Its child "Label" shows the choice; its hidden child "List" is the
/// list, with the hidden button "Item" in it that stands for each entry.
class Choice : public Control {
public:
	std::vector<std::string> items;
	Signal<int> changed;
	FIELDS_AFTER(Control, items, index)

	int Index() const { return index; }
	void Set(int next);
	void SetQuiet(int next); ///< tells nobody

	void Created() override;
	void Hidden() override;
	void Click(const PointerEvent &) override;

private:
	void Open();
	void Close();
	int index = 0;
	NodeRef open; ///< covers the panel, so that a tap elsewhere closes the list
};
