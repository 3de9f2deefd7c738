#pragma once

#include "game/home/strengthen/rooms/LineRoom.h"
#include "game/ui/dialogs/Dialog.h"

/// Strengthens equipment. An advance may have to be fed pieces of one kind.
class EquipNurturesPanel : public Dialog<EquipNurturesPanel, LineRoom> {
private:
	Manner Ways() const override;
	std::vector<Line> Lines() const override;
	int Kind() const override;
	int FirstTabText() const override;
};
