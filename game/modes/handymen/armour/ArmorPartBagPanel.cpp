/*
 * Fills a list with the armour parts in the backpack that fit one form and, if asked, one place of
 * the suit. Init gathers the matching table rows, sorts them by stars, copies the "Item" template
 * for each and lets a click open the part's details. The panel keeps no state of its own, so
 * another call to Init builds the list anew.
 */
#include "game/modes/handymen/armour/ArmorPartBagPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/modes/handymen/BestFirst.h"
#include "game/modes/handymen/armour/ArmorInfoPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/armour_parts_def.h"

COMPONENT_NAME(ArmorPartBagPanel)
SCREEN(ArmorPartBagPanel, .taps = Screen::Guided)

void ArmorPartBagPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void ArmorPartBagPanel::Init(int form, int place) {
	enum : int { NoParts = 2081, NoneForPlace = 17780 };
	std::vector<const CSV::armour_parts_def *> parts;
	for (auto &prop : PlayerData::GetbackpackInfo()->PropList) {
		// Props of another type, and ids without a row in the parts table, both end up null here
		// and are skipped.
		auto *row = prop->Type == PropType::ArmourPart ? CSV::armour_parts_def::Find(prop->ID) : nullptr;
		if (row && row->form_type() == form && (!place || row->part_type() == place)) parts.push_back(row);
	}
	BestFirst(parts, [](auto *part) { return part->parts_star(); });
	NodeRef list = At("List/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	for (auto *part : parts) {
		int id = part->id();
		NodeRef cell = PanelUtil::CloneObj(At("Item"), list);
		cell->name = AsText(id);
		cell->Find<Image>("Image")->sprite = LoadSprite::GetArmorComponents(part->res());
		cell->Find<Text>("Num")->text = AsText(BackpackModule::GetPropNum(PropType::ArmourPart, id));
		cell->Find<Text>("Name")->text = DescFormat::GetDesc(part->name());
		// The click runs long after this loop, so it holds the id by value.
		cell->Find<Button>("")->click.Set([id] {
			if (auto info = Open<ArmorInfoPanel>()) info->Init(id, ArmorInfoPanel::InBag);
		});
	}
	SetText("Null", parts.empty() ? Word(place ? NoneForPlace : NoParts) : "");
}
