#pragma once

#include "engine/base/Global.h"
#include "engine/base/OrderedMap.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// Raises the levels of the home's buildings.
class BuildLvUpPanel : public Panel {
public:
	static inline Global<Ref<BuildLvUpPanel>> Me;

	/// Lets texts rise from the buildings that produced something.
	void AddDropHintText(const OrderedMap<int, std::vector<std::string>> &texts) { NotYet(); }
};
