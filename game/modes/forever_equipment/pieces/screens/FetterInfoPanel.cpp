/*
 * Lists bonds under titles that fold and unfold, all as rows of one scroll view. A tap on a title
 * changes OpenList and then rebuilds the whole view, so rows hold no state of their own. The
 * rebuild goes from the lists to their titles and, where a list is unfolded, on to its bonds.
 */
#include "game/modes/forever_equipment/pieces/screens/FetterInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "tables/forever_equipment_fetters_def.h"
#include "tables/forever_equipment_fetters_list.h"

COMPONENT_NAME(FetterInfoPanel)

static constexpr const char *Bonuses = "Scroll View/Viewport/Content";

void FetterInfoPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	InitFetterList();
}

void FetterInfoPanel::InitFetterList() {
	Util::RemoveChildren(At(Bonuses));
	// Two passes over the table: lists with an active bond first, then the rest, each pass in
	// table order. Progress of 0, 2 and 1 puts the second list on top, then the third, then the
	// first.
	for (bool hasActive : {true, false})
		for (const CSV::forever_equipment_fetters_list &list : CSV::forever_equipment_fetters_list::ms_table)
			if (int active = ForeverEquipment::GetBondListProgress(list.id()); hasActive == (active > 0))
				AddList(list, active);
}

void FetterInfoPanel::AddList(const CSV::forever_equipment_fetters_list &list, int active) {
	constexpr int Active = 1873;
	NodeRef row = Util::CloneObj(At("TitleItem"), At(Bonuses));
	row->name = "Title_" + AsText(list.id());
	row->Find<Text>("Name")->text = DescFormat::GetDesc(list.name());
	row->Find<Text>("Text")->text = Word(Active) + AsText(active) + "/" + AsText(list.fetters_ids().size());
	row->Find<Image>("")->color.a = active ? 1 : 0.5f;
	row->Find<Button>("")->click.Add([this, id = list.id()] { OnClickTitleItem(id); });
	if (!OpenList.contains(list.id())) return;
	for (bool isActive : {true, false})
		for (int id : list.fetters_ids())
			if (ForeverEquipment::BondIsActivate(id) == isActive) AddFetter(id, isActive);
}

void FetterInfoPanel::AddFetter(int id, bool isActive) {
	auto *bond = CSV::forever_equipment_fetters_def::Get(id);
	// An id without a row gets no entry, though the total in the title still counts it.
	if (!bond) return;
	NodeRef row = Util::CloneObj(At("Item"), At(Bonuses));
	row->name = AsText(id);
	row->Find<Text>("Name")->text = ForeverEquipment::NeedsOf(id);
	std::vector<std::string> lines;
	for (auto line : bond->fetters_effect_desc()) lines.push_back(DescFormat::GetDesc(line));
	row->Find<Text>("Text")->text = Join(lines, "\n");
	row->Find<Image>("")->color.a = isActive ? 1 : 0.3f;
}

void FetterInfoPanel::OnClickTitleItem(int list) {
	// erase returns how many ids it removed. 0 means the list was folded, so it is added instead.
	if (!OpenList.erase(list)) OpenList.insert(list);
	InitFetterList();
}
