/*
 * Shows the price of an area and opens that area once it is paid. Init must come first, as it sets
 * the area and the costs that the "True" button uses; an area without a row closes the dialog at
 * once.
 */
#include "game/modes/museum/grid/MuseumAreaUnlockPanel.h"

#include "game/items/costs/CostLine.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/collection/MuseumPayment.h"
#include "game/modes/museum/scene/MuseumScene.h"
#include "tables/museum_area.h"

namespace Museum {

COMPONENT_NAME(MuseumAreaUnlockPanel)

void MuseumAreaUnlockPanel::Created() {
	OnClick("True", &MuseumAreaUnlockPanel::OnClickTrue);
	OnClick("False", &MuseumAreaUnlockPanel::OnClose);
}

void MuseumAreaUnlockPanel::Init(int area) {
	areaID = area;
	auto row = CSV::museum_area::Get(area);
	if (!row) return OnClose();
	costs = Costs::Of(row->unlock_item_type(), row->unlock_item_id(), row->unlock_item_num());
	// Entries with a count below 1 ask for nothing, so they are neither shown nor paid.
	std::erase_if(costs, [](const Cost &cost) { return cost.count < 1; });
	Find<CostList>("Material")->Show(costs);
}

void MuseumAreaUnlockPanel::OnClickTrue() {
	// The area is copied and self is tested, so a paid area is opened even if the dialog has gone
	// meanwhile.
	PayCosts(costs, "博物馆解锁区域", [area = areaID, self = Ref<MuseumAreaUnlockPanel>(this)] {
		MuseumPlacing::UnlockArea(area);
		if (MuseumScene::Me) MuseumScene::Me->ShowArea();
		if (self) self->OnClose();
	});
}

}
