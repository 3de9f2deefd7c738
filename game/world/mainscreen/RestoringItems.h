#pragma once

#include "engine/ui/Panel.h"
#include "game/items/OperationPlace.h"

/// Food and medicine that restore one of the hero's values, listed where that value is explained: what he has first.
class RestoringItems : public Panel {
public:
	/// 1 health, 2 vigour, 3 food.
	void Init(int kind, OperationPlace operationPlace);

private:
	void AddCell(int type, int id, int count);
	void Open(int type, int id, int count);
	void Use(int type, int id, int count);

	OperationPlace place = OperationPlace::Normal;
};
