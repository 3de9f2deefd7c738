/*
 * Builds the cells of both halves once in Created, then redraws one side's units whenever Show is
 * called. For a unit, Show clones an item, places it, lets Dress fill its "BG" picture and adds a
 * UnitHintIconShow that keeps the marks on it up to date. The caller's callback comes last, so it
 * receives a finished picture.
 */
#include "game/fight/replay/views/FormationBoard.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/replay/views/UnitHintIconShow.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>

COMPONENT_NAME(FormationBoard)

namespace {

constexpr int Fallen = 2752;                                    // a text
// A unit of size 1 gets an icon of 58, size 2 gets 72 and size 3 gets 86, as long as the card is
// wide enough.
constexpr float IconSize = 58, IconGrowth = 14, IconMargin = 4; ///< for one cell, and for each further one
constexpr float IconRise = 7, IconSizeOverTwoLines = 46, IconRiseOverTwoLines = 12;
constexpr Color Grey{0.5f, 0.5f, 0.5f, 1};

// A null picture hides the node, so a unit without a box or a race shows no empty image there.
void ShowPicture(const NodeRef &view, std::string_view path, const Sprite *picture) {
	view->Find<Image>(path)->sprite = picture;
	view->At(path)->Show(picture != nullptr);
}

void ShowFallen(const NodeRef &view) {
	for (const auto &image : view->All<Image>()) image->color = Grey;
	view->At("Dead")->Show(true);
	view->Find<Text>("Dead")->text = Word(Fallen);
}

} // namespace

void FormationBoard::Created() {
	for (int column = 0; column < FightGrid::MaxColumn; column++)
		for (int line = 0; line < FightGrid::MaxLine; line++)
			for (bool players : {true, false}) {
				NodeRef cell = PanelUtil::CloneObj(At("Cell"), At(players ? "Cells" : "EnemyCells"));
				cell->name = Format("{0}_{1}", column, line);
				cell->SetLocalPos(players ? FightGrid::GetPositionByBox(column, line)
				                          : FightGrid::GetMonsterPositionByBox(column, line));
			}
}

void FormationBoard::Show(const std::shared_ptr<NewFightData> &data, bool players, std::string_view suffix,
                          const Drawn &drawn) {
	NodeRef team = At(players ? "MyTeam" : "MonsterTeam");
	// The items of an earlier call go first, because the loop below only adds.
	DeleteNoUsePanel::DeleteChild(team, "");
	for (const auto &[column, units] : data->Side(players))
		for (size_t index = 0; index < units.size(); index++) {
			NodeRef item = PanelUtil::CloneObj(At("Item"), team), view = item->At("BG");
			// The index is the place in the column's list, not the line on the grid, so it need
			// not match a cell's name. Column 2, index 0 and the suffix "_a" give "2_0_a".
			item->name = Format("{0}_{1}{2}", column, int(index), suffix);
			item->SetLocalPos(UnitLooks::GetUnitPosition(*units[index]));
			Dress(item, *units[index]);
			view->At("Hp")->Show(showsHp);
			// It shares the fight data and the unit instead of copying them, so later changes to
			// the record reach the picture without another Show.
			view->Add<UnitHintIconShow>()->Init(data, units[index]);
			// This has to follow Dress, which sets the card's colour and would undo the grey.
			if (showsHp && units[index]->Hp <= 0) ShowFallen(view);
			if (drawn) drawn(view, units[index]);
		}
}

void FormationBoard::Dress(NodeRef item, const FightUnit &unit) const {
	NodeRef view = item->At("BG"), icon = view->At("Icon");
	Vec2 card = FightGrid::GetFloorSize(unit.Size);
	item->SetSize(card);
	view->Get<Image>()->sprite = LoadSprite::GetNewFightType(Format("ItemBG_{0}", unit.Size));
	FromText(FightGrid::GetColorString(unit.AwakeLv), view->Get<Image>()->color);
	ShowPicture(view, "Box", LoadSprite::GetNewFightType(Format("Box_{0}", unit.Size)));
	ShowPicture(view, "Icon", UnitLooks::Picture(unit));
	ShowPicture(view, "HintIcon/Race", unit.UnitRace > 0 ? LoadSprite::GetPetRaceIcon(unit.UnitRace) : nullptr);
	auto name = view->Find<Text>("Name");
	name->text = UnitLooks::Name(unit);
	// The width is measured only after the text has been set. Larger units never count as crowded.
	bool isCrowded = unit.Size == 1 && name->PreferredWidth() > name->node->Size().x; // its name takes two lines
	// The icon grows with the unit but leaves a margin of 4 on both sides of the card.
	float side = std::min(IconSize + IconGrowth * float(unit.Size - 1), card.x - 2 * IconMargin);
	if (isCrowded) side = IconSizeOverTwoLines;
	icon->SetSize({side, side});
	icon->offset.y = isCrowded ? IconRiseOverTwoLines : IconRise;
	icon->scale.x = unit.IsPlayers() ? -1 : 1; // the drawings look to the left
}

void FormationBoard::CloseBehind(int lastOpenColumn) {
	// Counts the columns after the last open one. With two of them closed the mask is two boxes
	// wide; when the last column is open the width is 0 and the mask is hidden.
	float width = FightGrid::BoxXSize * float(FightGrid::MaxColumn - 1 - lastOpenColumn);
	At("Mask")->Show(width >= 1);
	At("Mask")->SetSize({width, At("Mask")->Size().y});
}

void FormationBoard::ShowCells(bool on) {
	for (const char *cells : {"Cells", "EnemyCells"}) At(cells)->Show(on);
}
