#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

/// Opens a list below itself, of which the player chooses one. Its child "Label" shows the choice.
class Choice : public Component {
public:
	std::vector<std::string> items;
	Signal<int> changed;
	FIELDS(items, index)

	int Index() const { return index; }
	void Set(int next);
	void SetQuiet(int next);

	void Click(const PointerEvent &) override;

private:
	int index = 0;
};
