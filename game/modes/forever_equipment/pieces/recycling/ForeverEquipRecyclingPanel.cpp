/*
 * Opens one and the same chooser for both ways of recycling, told apart only by the event type
 * that each button passes on.
 */
#include "game/modes/forever_equipment/pieces/recycling/ForeverEquipRecyclingPanel.h"

#include "game/modes/forever_equipment/pieces/PieceBag.h"
#include "game/modes/forever_equipment/pieces/recycling/RecastChoosePanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(ForeverEquipRecyclingPanel)
SCREEN(ForeverEquipRecyclingPanel, .taps = Screen::Guided)

void ForeverEquipRecyclingPanel::Created() {
	// The chooser lists the bag in the order it finds, so the sorting comes before any button can
	// be tapped.
	PieceBag::SORT();
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	auto choose = [](PieceGrowth::ForevrEquipEventType way) {
		if (auto panel = Open<RecastChoosePanel>()) panel->Init(way);
	};
	OnClick("RecastBtn", [choose] { choose(PieceGrowth::装备重铸); });
	OnClick("ReductionBtn", [choose] { choose(PieceGrowth::装备还原); });
}
