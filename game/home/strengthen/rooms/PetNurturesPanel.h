#pragma once

#include "game/home/strengthen/rooms/LineRoom.h"
#include "game/ui/dialogs/Dialog.h"

/// Strengthens pets. An advance may ask for some of one species to be given up.
class PetNurturesPanel : public Dialog<PetNurturesPanel, LineRoom> {
private:
	Manner Ways() const override;
	std::vector<Line> Lines() const override;
	int Kind() const override;
	int FirstTabText() const override;
};
