/*
 * Holds the pieces until the player confirms, then hands them to RecastRewardPanel, whose Init
 * does the recasting.
 */
#include "game/modes/forever_equipment/pieces/recycling/RecastHintPanel.h"

#include "game/modes/forever_equipment/pieces/recycling/RecastRewardPanel.h"

COMPONENT_NAME(RecastHintPanel)

void RecastHintPanel::Created() {
	for (const char *button : {"Ret", "FalseBtn"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	OnClick("TrueBtn", [this] {
		// The list is moved out, so a second tap before the panel closes would pass on no pieces.
		if (auto result = Open<RecastRewardPanel>()) result->Init(std::exchange(RecastList, {}), PieceGrowth::装备重铸);
		LoadPanel::ClosePanel(node);
	});
}

void RecastHintPanel::Init(Records<ForeverEquipInfo> equipList) { RecastList = std::move(equipList); }
