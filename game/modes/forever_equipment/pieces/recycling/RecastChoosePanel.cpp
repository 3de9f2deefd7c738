/*
 * Narrows the bag down to the stacks that can be recycled in the given way, asks a StackChooser
 * how many of each, and opens the hint panel for that way with the answer. A list kept beside the
 * question leads from an index in the answer back to its stack. Nothing leaves the bag here.
 */
#include "game/modes/forever_equipment/pieces/recycling/RecastChoosePanel.h"

#include "game/app/Words.h"
#include "game/items/dialogs/StackChooser.h"
#include "game/modes/forever_equipment/pieces/PieceViews.h"
#include "game/modes/forever_equipment/pieces/recycling/RecastHintPanel.h"
#include "game/modes/forever_equipment/pieces/recycling/ReductionHintPanel.h"
#include "game/save/GameInfoData.h"

COMPONENT_NAME(RecastChoosePanel)

bool RecastChoosePanel::IsShow(PieceGrowth::ForevrEquipEventType eventType, const ForeverEquipInfo &piece) {
	// Recycling::GetDecomposesNum yields nothing for fewer than two stars, so such a piece would
	// be used up for no gain.
	constexpr int LeastStars = 2;
	if (eventType == PieceGrowth::装备还原) return piece.Lv > 0;
	return eventType == PieceGrowth::装备重铸 && piece.AddStar >= LeastStars;
}

void RecastChoosePanel::Init(PieceGrowth::ForevrEquipEventType eventType) {
	bool isRecast = eventType == PieceGrowth::装备重铸;
	StackChooser::Question question{.title = Word(isRecast ? 1863 : 1864),
	                                .none = Word(isRecast ? 1871 : 1872),
	                                .nothingChosen = isRecast ? 1904 : 1905};
	Records<ForeverEquipInfo> offered;
	for (auto &piece : GameInfoData::Me->foreverEquipSystem->ForeverEquipBag) {
		if (!IsShow(eventType, *piece)) continue;
		// The index is the place in `offered`, not in the bag: when the bag's first stack is left
		// out, the second one gets 0.
		question.stacks.push_back({int(offered.size()), piece->Num, PieceViews::IconOf(piece->ID, piece->AddStar),
		                           PieceViews::LevelOf(piece->Advance, piece->Lv)});
		offered.push_back(piece);
	}
	question.confirm = [offered, isRecast](const StackChooser::Chosen &chosen) {
		Records<ForeverEquipInfo> pieces;
		for (auto [i, count] : chosen) {
			const ForeverEquipInfo &stack = *offered[size_t(i)];
			// A separate record carries the chosen count; writing it to the stack would change
			// what the bag holds.
			pieces.push_back(PieceBag::CreatForeverEquip(stack.ID, stack.Advance, stack.Lv, stack.AddStar));
			pieces.back()->Num = count;
		}
		if (isRecast) {
			if (auto panel = Open<RecastHintPanel>()) panel->Init(pieces);
		} else if (auto panel = Open<ReductionHintPanel>()) {
			panel->Init(pieces);
		}
	};
	question.closed = [this] { LoadPanel::ClosePanel(node); };
	node->All<StackChooser>().at(0)->Ask(std::move(question));
}
