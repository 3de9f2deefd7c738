#pragma once

#include "game/modes/lost_land/run/Supplies.h"
#include "game/ui/dialogs/Dialog.h"

/// Packing for an exploration: how much of the food and of the three materials comes along.
class ReadjustResourcesPanel : public Dialog<ReadjustResourcesPanel> {
public:
	void Created() override;
	void Hidden() override;

private:
	void Refresh();
	void ChooseFood();
	void ChooseMaterial(int index);
	void SlideMaterial(int index, float share);
	void OnClickGo();

	Supplies supplies;
};
