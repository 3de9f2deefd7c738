/*
 * Shows one side of a fight record on a formation board and opens a card for a tapped unit.
 * Created looks up the board and card that Show relies on, and a snapshot is first turned into a
 * record so that both ways end in Show. The record and the chosen side are kept, because taps and
 * the total power read them later.
 */
#include "game/fight/snapshots/SideBoard.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/replay/views/FormationBoard.h"
#include "game/fight/replay/views/UnitCard.h"
#include "game/modes/arena/PVPModule.h"
#include "game/ui/Screen.h"
#include "game/units/Attributes.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(SideBoard)
SCREEN(SideBoard, .taps = Screen::Free)

void SideBoard::Created() {
	board = Find<FormationBoard>("Square");
	card = Find<UnitCard>("UnitInfo");
	At("Square/Versus")->Show(false);
}

// Middle lies halfway between the first and last column: with 5 columns, two box widths from
// MonsterStartX.
void SideBoard::Show(std::shared_ptr<NewFightData> fight, bool players) {
	// The middle of a side, from the middle of both.
	constexpr float Middle = FightGrid::MonsterStartX + FightGrid::BoxXSize * (FightGrid::MaxColumn - 1) / 2;
	data = std::move(fight);
	ofPlayer = players;
	board->showsHp = players; // he takes his wounds into the fight
	// An open card would still describe a unit of the line-up shown before.
	card->Close();
	At("Square")->SetLocalPos(Vec2{Middle, 0});
	At("Square/EnemyCells")->Show(false);
	board->Show(data, players, "_1", [this](NodeRef view, const std::shared_ptr<FightUnit> &unit) {
		// Others' units stand as they do for their owner, or who copies a line-up would build it back to front.
		NodeRef item = view->Parent();
		// Only x is replaced, by that of the player's columns; y stays as the board set it.
		item->SetLocalPos(Vec2{FightGrid::GetPositionByBox(unit->ColumnNum, 0).x, item->LocalPos().y});
		view->At("Icon")->scale.x = -1;
		// The handler shares ownership of the unit, so the record it refers to outlives any change
		// of the side's lists.
		view->Add<Button>()->click.Set([this, view, unit] { OnClickUnit(view, *unit); });
	});
}

void SideBoard::ShowSnapshot(const Json &snapshot) {
	auto fight = std::make_shared<NewFightData>();
	PVPModule::AnalysisSquareData(*fight, snapshot);
	// Has to follow the reading, which puts units into columns but writes no grid.
	NewFightUnitCode::InitMatrices(*fight);
	Show(fight, false);
}

// 0 until something has been shown.
int SideBoard::CombatPower() const { return data ? PVPModule::GetAllCombat(*data, data->Side(ofPlayer)) : 0; }

void SideBoard::OnClickUnit(NodeRef view, FightUnit &unit) {
	if (GuidePanel::Me || !card->Toggle(view)) return;
	UnitCard::Values values = UnitCard::ValuesOf(*data, unit);
	values.name += "    " + AsText(PVPModule::GetCombat(*data, unit));
	// Replaces the hit points from ValuesOf with the unit's Hp attribute, cut to a whole number.
	values.hp = Truncate(NewFightTypeModule::GetUnitAttrib(*data, unit, Attributes::Hp));
	card->ShowValues(values);
	card->ShowSkills(unit, values.attack);
}
