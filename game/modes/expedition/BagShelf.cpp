/*
 * Shows the things of a bag in a grid of cells that are used again. `listed` leads from a cell to
 * its place in `bag`: with {2, 5}, cell 1 shows bag[5]. ShowTabs picks the first fitting tab but
 * draws no things, so Show has to follow it, while Choose filters the same bag anew. Cells that
 * are not needed are hidden and kept, and both Show and Frame add missing ones through AddCells.
 */
#include "game/modes/expedition/BagShelf.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/lineups/UnitHandle.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutBackpack.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/survive_tab_def.h"

#include <algorithm>

COMPONENT_NAME(BagShelf)
SCREEN(BagShelf, .taps = Screen::Guided)

static constexpr size_t NewCellsPerFrame = 100;

std::string WeightOf(const OutBackpack &bag) {
	return Format("{0}{1}{2}/{3}", Word(Words::Weight), Word(Words::Colon), bag.GetPropWeight(), bag.GetLoadWeight());
}

void BagShelf::ShowTabs(bool isBeforeFight) {
	constexpr int Page = 101, ForFights = 4; // rows of survive_tab_def
	chosenTab = 0;
	Util::RemoveChildren(At("Tabs"));
	for (const auto &row : CSV::survive_tab_def::ms_table) {
		if (row.is_show() != 1 || row.page_id() != Page || (isBeforeFight && row.id() != ForFights)) continue;
		if (chosenTab == 0) chosenTab = row.id();
		NodeRef tab = PanelUtil::CloneObj(At("Tab"), At("Tabs"));
		tab->name = AsText(row.id());
		tab->Find<Text>("Text")->text = DescFormat::GetDesc(row.name());
		tab->Get<Button>()->click.Add([this, id = row.id()] { Choose(id); });
		ShowAsTab(tab, row.id() == chosenTab);
	}
}

void BagShelf::Choose(int tab) {
	chosenTab = tab;
	for (const NodeRef &other : At("Tabs")->Children()) ShowAsTab(other, other->name == AsText(tab));
	// The bag is moved out and Show moves it back in, so the list is not copied.
	Show(std::move(bag));
}

void BagShelf::Show(Records<PropInfo> items) {
	bag = std::move(items);
	listed.clear();
	auto *tab = CSV::survive_tab_def::Find(chosenTab);
	// A tab without a row, or one whose row names no types, lets everything through.
	for (size_t place = 0; place < bag.size(); place++)
		if (!tab || tab->types().empty() || Util::ArrayContain(tab->types(), bag[place]->Type)) listed.push_back(place);
	At("Null")->Show(listed.empty());
	for (size_t i = 0; i < cells.size(); i++) {
		cells[i]->Show(i < listed.size());
		if (i < listed.size()) Fill(i);
	}
	AddCells();
}

void BagShelf::Frame() { AddCells(); }

void BagShelf::AddCells() {
	// With 250 things and no cells yet, the calls end at 100, 200 and 250: the first comes from
	// Show, the others from the next frames.
	for (size_t end = std::min(listed.size(), cells.size() + NewCellsPerFrame); cells.size() < end;) {
		size_t i = cells.size();
		NodeRef cell = cells.emplace_back(PanelUtil::CloneObj(At("Item"), At("Scroll View/Viewport/Content")));
		auto handle = cell->Add<UnitHandle>();
		handle->isInList = true;
		// Keeps the cell's number and not its thing, so a cell that is used again acts on what it
		// shows by then.
		auto act = [this, i](const auto &handler) {
			auto item = bag[listed[i]]; // the handler may show another bag
			if (handler && Screen::TakesTap(node) && taps.IsMeant(i, item.get())) handler(item);
		};
		handle->tapped = [=, this] { act(tapped); };
		// Looked at just when the cell is made, so `held` must be set before the first Show,
		// whereas `tapped` is read at each tap.
		if (held) handle->held = [=, this] { act(held); };
		Fill(i);
	}
}

void BagShelf::Fill(size_t i) {
	const PropInfo &item = *bag[listed[i]];
	cells[i]->name = AsText(int(listed[i]));
	cells[i]->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(item.Type, item.ID, -1);
	cells[i]->Find<Text>("Num")->text = AsText(item.Type == PropType::Equipment ? item.Durable : item.Num);
}
