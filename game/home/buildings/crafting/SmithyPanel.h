#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

struct FunctionBuild;

/// Makes equipment.
class SmithyPanel : public Dialog<SmithyPanel> {
public:
	void Init(FunctionBuild *info) { NotYet(); }
	void UpdateLeftAttrib() { NotYet(); }
};
