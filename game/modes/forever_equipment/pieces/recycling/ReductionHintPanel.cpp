/*
 * Shows what the given pieces would return and holds the list until the player answers: consent
 * passes it to the reward panel with 装备还原, refusal just closes.
 */
#include "game/modes/forever_equipment/pieces/recycling/ReductionHintPanel.h"

#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/recycling/RecastRewardPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(ReductionHintPanel)
SCREEN(ReductionHintPanel, .parts = {{"Staying", Screen::Guided}})

void ReductionHintPanel::Created() {
	for (const char *button : {"Ret", "FalseBtn"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	OnClick("TrueBtn", [this] {
		// The exchange empties the member, so a second tap could not hand over the same pieces.
		if (auto result = Open<RecastRewardPanel>())
			result->Init(std::exchange(equipInfoList, {}), PieceGrowth::装备还原);
		LoadPanel::ClosePanel(node);
	});
}

void ReductionHintPanel::Init(Records<ForeverEquipInfo> foreverEquipInfos) {
	// Filled first, because both arguments below read the member.
	equipInfoList = std::move(foreverEquipInfos);
	RecastRewardPanel::ShowGains(*node, ForeverEquipment::EquipReduction(equipInfoList), equipInfoList);
}
