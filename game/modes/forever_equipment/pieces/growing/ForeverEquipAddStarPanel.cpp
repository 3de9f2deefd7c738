/*
 * Shows a piece as it is beside the same piece with one more star, and the copies which that star
 * costs. Init fills the whole screen and is run again with the grown piece after each success, so
 * every part has to replace what it showed before. A tap on the button goes through
 * OnClickTrueBtn, which may ask first, to AddStar, which leaves the spending to PieceGrowth and
 * then refreshes this panel and the info panel, if that is open.
 */
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipAddStarPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/modes/forever_equipment/pieces/PieceViews.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipInfoPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/forever_equipment_def.h"

#include <algorithm>

COMPONENT_NAME(ForeverEquipAddStarPanel)
SCREEN(ForeverEquipAddStarPanel, .taps = Screen::Guided)

void ForeverEquipAddStarPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("TrueBtn", [this] { OnClickTrueBtn(); });
}

void ForeverEquipAddStarPanel::Init(const PieceBag::Piece &equip) {
	enum { Level = 1875, HighestGrade = 1908 };
	// Compare and InitMaterial read equipInfo, so it has to be set before they run.
	equipInfo = equip;
	// With all stars there is no next one, and both sides show the same number of stars.
	int next = std::min(equip->AddStar + 1, int(ForeverEquipment::MostStars));
	Compare(At("Top/Now/Icon"), At("Attrib/Now"), equip->AddStar);
	Compare(At("Top/Next/Icon"), At("Attrib/Next"), next);
	SetText("Top/Now/Icon/Lv", Word(Level) + PieceViews::LevelOf(equip->Advance, equip->Lv));
	// The highest grade equals the number of stars: going from 2 to 3 stars, this side shows grade
	// 3 and level 3 * LevelsAGrade.
	SetText("Top/Next/Icon/Lv", Word(HighestGrade) + PieceViews::LevelOf(next, next * PieceGrowth::LevelsAGrade));
	InitMaterial();
}

/// The piece as it is with so many stars.
void ForeverEquipAddStarPanel::Compare(NodeRef icon, NodeRef lines, int star) {
	constexpr int Quality = 1865;
	icon->Find<Image>("")->sprite = PieceViews::IconOf(equipInfo->ID, star);
	icon->Find<Text>("Star")->text = Word(Quality) + ForeverEquipment::GetQualityName(star);
	auto *row = CSV::forever_equipment_def::Get(equipInfo->ID);
	if (!row) return;
	std::vector<std::string> attributes;
	// The last argument is the number of stars to add: going from 3 to 4 it is 0 for the left side
	// and 1 for the right. An ID of 0 is no attribute and is skipped.
	for (int id : row->equipment_attribute_ids())
		if (id)
			attributes.push_back(PieceViews::AttributeLine(
			    id, ForeverEquipment::GetNextEquipAttrib(*equipInfo, id, 0, 0, star - equipInfo->AddStar)));
	for (int element : row->element_ids())
		if (element) attributes.push_back(ForeverEquipment::GetElementName(element) + " + " + AsText(star));
	PieceViews::ShowLines(lines, At("AttribItem"), attributes);
}

void ForeverEquipAddStarPanel::InitMaterial() {
	// The old slots go first, even when the piece has all its stars and no new ones follow.
	Util::RemoveChildren(At("Material"));
	bool isDone = equipInfo->AddStar >= ForeverEquipment::MostStars;
	SetText("MaterialNull", isDone ? Word(PieceViews::HasAllStars) : "");
	ShowAsReady(At("TrueBtn"), !isDone);
	if (isDone) return;
	int have = PieceGrowth::Sum(PieceGrowth::Offered(*equipInfo, PieceGrowth::SameStar, {}));
	// Each slot asks for one copy. With 2 copies and a need of 3, slots 0 and 1 show 1 of 1, and
	// slot 2 shows 0 of 1.
	for (int i = 0, need = PieceGrowth::Need(*equipInfo, PieceGrowth::SameStar); i < need; i++) {
		NodeRef item = Util::CloneObj(At("Item"), At("Material"));
		item->name = AsText(i);
		item->Find<Image>("Icon")->sprite = PieceViews::IconOf(equipInfo->ID, equipInfo->AddStar);
		item->Find<Text>("Text")->text = HaveAndNeed(i < have, 1);
		item->Find<Button>("Icon")->click.Set([this, have] {
			if (auto info = Open<PropInfoPanel>())
				info->InitForeverEquip(PropType::ForeverEquipment, equipInfo->ID, equipInfo->AddStar, have);
		});
	}
}

/// Copies that have grown are used up, too, but only when the player says so.
void ForeverEquipAddStarPanel::OnClickTrueBtn() {
	constexpr int UsesUp = 10651;
	if (!equipInfo) return;
	if (equipInfo->AddStar >= ForeverEquipment::MostStars) return Toast(PieceViews::HasAllStars);
	// AddStar passes on only the piece and not this list, so the question names the right copies
	// only while PieceGrowth::AddStar picks them as Choose does.
	auto copies = PieceGrowth::Choose(*equipInfo, PieceGrowth::SameStar, {});
	bool isEnough = PieceGrowth::Sum(copies) >= PieceGrowth::Need(*equipInfo, PieceGrowth::SameStar);
	std::vector<std::string> grown;
	for (const auto &[stack, count] : copies)
		if (stack->Lv > 0) grown.push_back(PieceViews::LineOf(*stack, count));
	// With too few copies there is nothing to confirm, and AddStar is left to report the lack.
	if (!isEnough || grown.empty()) return AddStar();
	// The panel may be gone by the time the question is answered, so the answer goes through a Ref
	// that is tested first.
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Format(Word(UsesUp), InRed(Join(grown, "\n"))), [self = Ref(this)] {
			if (self) self->AddStar();
		});
}

void ForeverEquipAddStarPanel::AddStar() {
	auto grown = PieceGrowth::AddStar(equipInfo);
	if (!grown) return Toast(Costs::NotEnough);
	Toast(Words::Strengthened);
	// The next star has to be counted from the grown piece, so it replaces equipInfo before
	// anything else is tapped.
	Init(grown);
	if (ForeverEquipInfoPanel::Me) ForeverEquipInfoPanel::Me->InitBagEquip(grown);
}
