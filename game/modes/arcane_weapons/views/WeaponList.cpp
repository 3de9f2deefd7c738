/*
 * Builds one cloned item for each weapon in a scrolling list, and keeps the choice of type and
 * element that decides which weapons match. The filter touches no list: it reports a tap through
 * changed, and Matches() then gives the weapons for the current choice. Marks for lock and wear
 * are set when an item is built and again whenever the list is uncovered.
 */
#include "game/modes/arcane_weapons/views/WeaponList.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>

namespace Entry {

COMPONENT_NAME(WeaponList)
COMPONENT_NAME(WeaponFilter)

static void ShowState(const NodeRef &item, const ArcaneWeapon &weapon) {
	item->At("Lock")->Show(weapon.IsLock);
	item->At("Wear")->Show(ArcaneWeaponWarehouse::Instance->EquipIsWear(weapon));
}

/// A weapon can be locked while the player reads about it.
void WeaponList::Created() {
	// Each item bears its weapon's code as its name, so the marks can be read afresh without
	// rebuilding the list. An item whose weapon is no longer found keeps its old marks.
	Uncovered::screens->Add(*this, [this] {
		for (const NodeRef &item : At("Scroll View/Viewport/Content")->Children())
			if (auto weapon = ArcaneWeaponWarehouse::Instance->GetWeapon(item->name)) ShowState(item, *weapon);
	});
}

void WeaponList::Show(const ArcaneWeaponWarehouse::Weapons &weapons, const ArcaneWeaponWarehouse::Weapons &chosen) {
	NodeRef list = At("Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	SetText("Null", weapons.empty() ? ::Word(Words::None) : "");
	for (auto &weapon : weapons) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = weapon->code;
		item->Find<Image>("Image")->sprite = weapon->GetSprte();
		item->At("Click")->Show(std::ranges::count(chosen, weapon) > 0);
		ShowState(item, *weapon);
		// held is looked at only while the items are built, so set it before Show; with it, tapped
		// must be set too, as the gestures call it unchecked.
		if (!held) {
			item->Find<Button>("Image")->click.Set([this, weapon] {
				if (tapped) tapped(weapon);
			});
			continue;
		}
		auto gestures = item->At("Image")->Add<ListenClickEventType>();
		gestures->ClickOBJEvent.Add([this, weapon](const NodeRef &) {
			if (Screen::TakesTap(node)) tapped(weapon);
		});
		gestures->LongClickOBJEvent.Add([this, weapon](const NodeRef &) {
			if (Screen::TakesTap(node)) held(weapon);
		});
	}
}

void WeaponFilter::Created() {
	OnClick("1", [this] {
		type = type == Fight ? Live : Fight;
		ShowChoice();
		if (changed) changed();
	});
	for (int element = 金; element <= 土; element++) {
		SetText(AsText(element + 1) + "/Text", ArcaneWeaponManager::GetFivePhasesTypeName(element));
		OnClick(AsText(element + 1), [this, element] {
			// A second tap on the chosen element takes the choice back, which lets all elements
			// through again.
			fivePhases = fivePhases == element ? int(无) : element;
			ShowChoice();
			if (changed) changed();
		});
	}
	Begin();
}

ArcaneWeaponWarehouse::Weapons WeaponFilter::Matches() const {
	// The element stays remembered while the other type is shown, and counts again after switching
	// back.
	return ArcaneWeaponWarehouse::Instance->FilterWeapons_3(type, type == Fight ? fivePhases : int(无));
}

void WeaponFilter::Begin() {
	type = ArcaneWeaponWarehouse::Instance->GetWearedCount(Fight) ? Fight : Live;
	ShowChoice();
}

void WeaponFilter::BeginFor(int weaponType) {
	type = weaponType, fivePhases = 无;
	At("1")->Show(false);
	// Without the type button, only the elements could be chosen, and those exist for Fight alone,
	// so the whole panel goes for the other type.
	node->Show(type == Fight);
	ShowChoice();
}

void WeaponFilter::ShowChoice() {
	constexpr int BeforeFirst = 3646;
	SetText("1/Text", ::Word(BeforeFirst + type));
	for (int element = 金; element <= 土; element++) {
		At(AsText(element + 1))->Show(type == Fight);
		ShowAsTab(At(AsText(element + 1)), fivePhases == element);
	}
}

} // namespace Entry
