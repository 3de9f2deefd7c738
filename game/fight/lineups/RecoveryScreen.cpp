/*
 * Fills the list of those who are hurt, one item for each, with icon, name, level and a button
 * that hands the member to OnClickResume. A screen calls ClearHurt first, which empties the list
 * and shows a word instead, and then AddHurt for each member, which takes the word away again. A
 * null member stands for the hero throughout.
 */
#include "game/fight/lineups/RecoveryScreen.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/pets/widgets/PetCell.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"

SCREEN(RecoveryScreen, .taps = Screen::Guided)

std::string RecoveryScreen::NameOf(const Member &member) {
	if (!member) {
		auto *role = CSV::role_def::Get(PlayerData::GetHero()->ID);
		return role ? DescFormat::GetDesc(role->role_name()) : "";
	}
	// A missing table row gives an empty name instead of a failure, here as for the hero above.
	auto *species = CSV::pet_def::Get(member->ID);
	return species ? DescFormat::GetDesc(species->pet_name()) : "";
}

void RecoveryScreen::ClearHurt(int nobody) {
	DeleteNoUsePanel::DeleteChild(At("Scroll View/Viewport/Content"), "");
	SetText("Null", Word(nobody));
}

NodeRef RecoveryScreen::AddHurt(const Member &member) {
	SetText("Null", "");
	NodeRef item = PanelUtil::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
	// Named by species, so two hurt pets of one species get items of the same name.
	item->name = member ? AsText(member->ID) : "Player";
	if (member) {
		ShowPetIcon(item->At("Icon"), *member);
		ShowRace(item->At("Icon/Image2"), member->ID);
		item->Find<Button>("Icon")->click.Set([member] {
			if (auto info = Open<PropInfoPanel>()) info->Init(member);
		});
	} else {
		item->Find<Image>("Icon")->sprite = LoadSprite::GetPlotIcon(Format("10000_{0}", PlayerData::GetHero()->ID));
	}
	item->At("Icon/Image2")->Show(bool(member));
	item->Find<Text>("Name")->text = NameOf(member);
	item->Find<Text>("Lv")->text = member ? Format("Lv{0}", member->StarStrengthenLV) : "";
	item->Find<Button>("Resume")->click.Set([=, this] { OnClickResume(member); });
	return item;
}
