#include "game/modes/forever_equipment/pieces/recycling/ForeverEquipRecyclingPanel.h"

#include "game/modes/forever_equipment/pieces/PieceBag.h"
#include "game/modes/forever_equipment/pieces/recycling/RecastChoosePanel.h"
#include "game/ui/gestures/GuardedTap.h"

COMPONENT_NAME(ForeverEquipRecyclingPanel)

void ForeverEquipRecyclingPanel::Created() {
	PieceBag::SORT();
	OnGuardedTap(*node, "Ret", [this] { LoadPanel::ClosePanel(node); });
	auto choose = [](PieceGrowth::ForevrEquipEventType way) {
		if (auto panel = Open<RecastChoosePanel>()) panel->Init(way);
	};
	OnGuardedTap(*node, "RecastBtn", [choose] { choose(PieceGrowth::装备重铸); });
	OnGuardedTap(*node, "ReductionBtn", [choose] { choose(PieceGrowth::装备还原); });
}
