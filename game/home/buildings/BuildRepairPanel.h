#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

struct FunctionBuild;

/// Repairs a building.
class BuildRepairPanel : public Dialog<BuildRepairPanel> {
public:
	void Init(FunctionBuild *build) { NotYet(); }
};
