#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <set>

namespace IslandsPlunder {

class Island;

/// Lists the islands of the present channel that meet all chosen conditions. One that is tapped opens as on the map.
class IslandsPlunderSerchPanel : public Dialog<IslandsPlunderSerchPanel> {
public:
	enum Condition { Own = 1, Free, Open, Protected, Awaited };
	static bool Meets(const Island &island, int condition);
	void Created() override;

private:
	void InitIslands();

	std::set<int> conditions;
};

} // namespace IslandsPlunder
