#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

struct FunctionBuild;

/// Makes food, medicine, tools and defences.
class DrugHousePanel : public Dialog<DrugHousePanel> {
public:
	void Init() { NotYet(); }
	void Init(FunctionBuild *info) { NotYet(); }
	void UpdateLeftAttrib() { NotYet(); }
};
