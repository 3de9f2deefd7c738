/*
 * Turns one kind of piece that a growth step uses up into a question for a StackChooser, and hands
 * the answer to the level panel. The stacks that PieceGrowth offers go in under their index, and
 * confirmed indices are turned back into stacks for ForeverEquipLvUpPanel::SetUsed. Nothing is
 * spent here; the level panel keeps the choice for its own Grow.
 */
#include "game/modes/forever_equipment/pieces/growing/ChooseUsePropPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/dialogs/StackChooser.h"
#include "game/modes/forever_equipment/pieces/PieceValues.h"
#include "game/modes/forever_equipment/pieces/PieceViews.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipLvUpPanel.h"

COMPONENT_NAME(ChooseUsePropPanel)

static std::string SayNeed(const ForeverEquipInfo &piece, PieceGrowth::Kind kind) {
	enum { OfQuality = 1891, OfGrade, SameOfGrade };
	int need = PieceGrowth::Need(piece, kind);
	std::string quality = PieceValues::GetQualityName(piece.AddStar);
	// Copies of equal stars are asked for by quality alone, so this text takes two values; the
	// other two take the grade between them.
	if (kind == PieceGrowth::SameStar) return Format(Word(OfQuality), need, quality);
	return Format(Word(kind == PieceGrowth::SameID ? SameOfGrade : OfGrade), need, piece.Advance, quality);
}

void ChooseUsePropPanel::Init(const ForeverEquipInfo &piece, const std::string &title, PieceGrowth::Kind kind,
                              const PieceGrowth::Choice &now, const PieceGrowth::Choice &reserved) {
	PieceGrowth::Choice offered = PieceGrowth::Offered(piece, kind, reserved);
	constexpr int UsedUp = 15940;
	StackChooser::Question question{.title = title,
	                                .hint = Format(Word(UsedUp), SayNeed(piece, kind)),
	                                .need = PieceGrowth::Need(piece, kind),
	                                .none = SayNeed(piece, kind),
	                                .enough = Words::Enough,
	                                .nothingChosen = 1961};
	StackChooser::Chosen chosen;
	for (int i = 0; i < int(offered.size()); i++) {
		const ForeverEquipInfo &stack = *offered[i].stack;
		question.stacks.push_back({i, offered[i].count, PieceViews::IconOf(stack.ID, stack.AddStar),
		                           PieceViews::LevelOf(stack.Advance, stack.Lv)});
		// Stacks with a count of 0 stay out of the map, so only what was chosen before starts out
		// as chosen.
		if (int count = PieceGrowth::CountOf(now, stack)) chosen[i] = count;
	}
	// The offer is captured by value because the answer comes after Init has returned. Its order
	// must stay as it is, since i is a place in it: an entry of 2 with count 3 means three pieces
	// of offered[2].
	question.confirm = [offered, kind](const StackChooser::Chosen &chosen) {
		PieceGrowth::Choice choice;
		for (auto [i, count] : chosen) choice.push_back({offered[size_t(i)].stack, count});
		if (ForeverEquipLvUpPanel::Me) ForeverEquipLvUpPanel::Me->SetUsed(kind, std::move(choice));
	};
	question.closed = [this] { LoadPanel::ClosePanel(node); };
	node->All<StackChooser>().at(0)->Ask(std::move(question), std::move(chosen));
}
