#pragma once

#include "game/items/costs/Costs.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// Tells what it takes to open an area of the museum's map, and opens it.
class MuseumAreaUnlockPanel : public Dialog<MuseumAreaUnlockPanel> {
public:
	void Init(int area);
	void Created() override;

private:
	void OnClickTrue();
	void OnClose() { LoadPanel::ClosePanel(node); }

	int areaID = 0;
	Costs costs;
};

}
