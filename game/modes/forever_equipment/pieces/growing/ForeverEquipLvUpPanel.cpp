/*
 * Shows the next step of a piece, a level or a grade, with its attributes before and after and
 * what it costs. ResetInfo decides which step is due and fills `used` with an automatic choice of
 * pieces for a grade; the player may replace either half through ChooseUsePropPanel, which answers
 * with SetUsed. OnClickTrueBtn asks before pieces are used up, and Grow spends them. After a
 * success Init starts over with the grown piece, so the two kinds of step follow each other on the
 * same screen.
 */
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipLvUpPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/PieceViews.h"
#include "game/modes/forever_equipment/pieces/growing/ChooseUsePropPanel.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipInfoPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/forever_equipment_def.h"

#include <algorithm>

COMPONENT_NAME(ForeverEquipLvUpPanel)
SCREEN(ForeverEquipLvUpPanel, .taps = Screen::Guided)

void ForeverEquipLvUpPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("TrueBtn", [this] { OnClickTrueBtn(); });
}

void ForeverEquipLvUpPanel::Init(const PieceBag::Piece &equip) {
	equipInfo = equip;
	ResetInfo();
}

void ForeverEquipLvUpPanel::ResetInfo() {
	enum { LevelUp = 1869, RaiseLevel = 1889, RaiseGrade };
	bool isGrade = PieceGrowth::GetEventType(*equipInfo) == PieceGrowth::装备升阶;
	PieceViews::ShowTop(*node, *equipInfo);
	SetText("Title", Word(isGrade ? RaiseGrade : RaiseLevel));
	SetText("TrueBtn/Text", Word(isGrade ? Words::Breakthrough : LevelUp));
	// Choices of the former step must not be spent in this one. A level step leaves both empty,
	// which OnClickTrueBtn takes as nothing to ask about.
	for (auto &choice : used) choice.clear();
	if (isGrade) {
		// Elsewhere `used` is indexed by kind, so SameID has to be 0 and AnyID 1.
		used[0] = PieceGrowth::Choose(*equipInfo, PieceGrowth::SameID, {});
		// The first choice is passed as reserved so that no piece is counted for both needs; it
		// therefore has to be made first.
		used[1] = PieceGrowth::Choose(*equipInfo, PieceGrowth::AnyID, used[0]);
	}
	InitEquipAttrib();
	InitMaterial();
}

void ForeverEquipLvUpPanel::InitEquipAttrib() {
	enum { AfterGrade = 1887, AfterLevel };
	// A grade ends at (Advance + 1) * LevelsAGrade: a piece of grade 0 gains levels until it has
	// LevelsAGrade of them, and its next step is then grade 1.
	bool isLevel = equipInfo->Lv < (equipInfo->Advance + 1) * PieceGrowth::LevelsAGrade;
	SetText("Attrib/Next/Title/Text", Word(isLevel ? AfterLevel : AfterGrade));
	std::vector<std::string> now, next;
	if (auto *row = CSV::forever_equipment_def::Get(equipInfo->ID))
		for (int id : row->equipment_attribute_ids()) {
			if (!id) continue;
			// The flags serve as numbers here: one more level and no grade, or no level and one
			// more grade.
			float then = ForeverEquipment::GetNextEquipAttrib(*equipInfo, id, isLevel, !isLevel, 0);
			now.push_back(PieceViews::AttributeLine(id, ForeverEquipment::GetEquipAttrib(*equipInfo, id)));
			next.push_back(PieceViews::AttributeLine(id, then));
		}
	PieceViews::ShowLines(At("Attrib/Now"), At("AttribItem"), now);
	PieceViews::ShowLines(At("Attrib/Next"), At("AttribItem"), next);
}

// What it takes

void ForeverEquipLvUpPanel::InitMaterial() {
	SetText("MaterialNull", PieceViews::GrowthHint(*equipInfo));
	ShowAsReady(At("TrueBtn"), PieceViews::GrowthHint(*equipInfo).empty());
	Find<CostList>("Material")->Show(PieceGrowth::Materials(*equipInfo));
	// Pieces shown for a grade step have to go even when a level step follows, which adds none.
	Util::RemoveChildren(At("Pieces"));
	if (PieceGrowth::GetEventType(*equipInfo) != PieceGrowth::装备升阶) return;
	AddPieces(PieceGrowth::SameID);
	AddPieces(PieceGrowth::AnyID);
}

/// Pieces that are used up: the best of the chosen ones stands for all. A tap chooses others.
void ForeverEquipLvUpPanel::AddPieces(PieceGrowth::Kind kind) {
	enum { SamePiece = 16200, OfGrade };
	int need = PieceGrowth::Need(*equipInfo, kind), chosen = PieceGrowth::Sum(used[kind]), star = 0;
	// A kind that this grade does not call for gets no entry at all.
	if (!need) return;
	for (auto &one : used[kind]) star = std::max(star, one.stack->AddStar);
	bool isEnough = chosen >= need, isSame = kind == PieceGrowth::SameID;
	NodeRef item = Util::CloneObj(At("PieceItem"), At("Pieces"));
	item->name = AsText(kind);
	item->At("Image")->Show(isSame);
	// While too few are chosen, the icon falls back to 0 stars or to "Null_0". Pictures for other
	// pieces are numbered one above the best star, so a best of 2 gives "Null_3", and a best of 0
	// gives "Null_1" and still differs from too few.
	item->Find<Image>("Icon")->sprite = isSame ? PieceViews::IconOf(equipInfo->ID, isEnough ? star : 0)
	                                           : LoadSprite::GetCommen("Null_" + AsText(isEnough ? star + 1 : 0));
	item->Find<Text>("Name")->text = isSame ? Word(SamePiece) : Format(Word(OfGrade), equipInfo->Advance);
	item->Find<Text>("Num")->text = HaveAndNeed(chosen, need);
	item->Find<Button>("Icon")->click.Set([this, kind] { OnClickUse(kind); });
}

void ForeverEquipLvUpPanel::OnClickUse(PieceGrowth::Kind kind) {
	// What the other kind holds goes along as reserved, so that the player cannot use one piece
	// for both needs.
	int other = kind == PieceGrowth::SameID ? PieceGrowth::AnyID : PieceGrowth::SameID;
	if (auto panel = Open<ChooseUsePropPanel>())
		panel->Init(*equipInfo, Find<Text>("Title")->text, kind, used[kind], used[other]);
}

// Draws only the materials again, because ResetInfo would replace the player's choice with an
// automatic one.
void ForeverEquipLvUpPanel::SetUsed(PieceGrowth::Kind kind, PieceGrowth::Choice choice) {
	// Whatever is not SameID goes to the second place, so the index stays within the two.
	used[kind == PieceGrowth::SameID ? PieceGrowth::SameID : PieceGrowth::AnyID] = std::move(choice);
	InitMaterial();
}

void ForeverEquipLvUpPanel::OnClickTrueBtn() {
	enum { UsesUpGrown = 9000, UsesUpGraded = 4910, UsesUpPlain };
	if (!equipInfo) return;
	if (std::string hint = PieceViews::GrowthHint(*equipInfo); !hint.empty()) return Toast(hint);
	const auto &[same, any] = used;
	// A level uses up no pieces, and when CanGrow refuses, Grow is left to report it, so neither
	// case asks a question.
	if ((same.empty() && any.empty()) || !PieceGrowth::CanGrow(*equipInfo, same, any)) return Grow();
	std::vector<std::string> pieces;
	int usesUp = UsesUpPlain; // nothing was spent on those
	// Every chosen stack is named, even plain ones, unlike in the star panel, which names only
	// those with levels.
	for (const auto *choice : {&same, &any})
		for (const auto &[stack, count] : *choice) {
			pieces.push_back(PieceViews::LineOf(*stack, count));
			// Without their grade they would no longer do, so graded ones are not to be reset first.
			if (stack->Lv > 0) usesUp = stack->Advance > 0 ? UsesUpGraded : UsesUpGrown;
		}
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Format(Word(usesUp), InRed(Join(pieces, "\n"))), [self = Ref(this)] {
			if (self) self->Grow();
		});
}

void ForeverEquipLvUpPanel::Grow() {
	auto grown = PieceGrowth::Grow(equipInfo, used[PieceGrowth::SameID], used[PieceGrowth::AnyID]);
	if (!grown) return Toast(Costs::NotEnough);
	Toast(Words::Strengthened);
	// The pieces in `used` are spent now, so Init also has to choose afresh.
	Init(grown);
	if (ForeverEquipInfoPanel::Me) ForeverEquipInfoPanel::Me->InitBagEquip(grown);
}
