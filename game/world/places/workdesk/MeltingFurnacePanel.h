#pragma once

#include "game/items/PropInfo.h"
#include "game/world/places/PlacePanel.h"

/// The melting furnace with its gauges, and the choice of what goes into it.
class MeltingFurnacePanel : public PlaceDialog<MeltingFurnacePanel> {
public:
	void Created() override;

private:
	void ShowGauges();
	void OnClickAddEquipBtn();
	void AddEntry(int index, const std::shared_ptr<PropInfo> &piece);
	void ShowPreview();
	void OnClickMake();

	Records<PropInfo> ClickPropList; ///< the chosen pieces
};
