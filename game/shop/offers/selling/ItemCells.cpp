/*
 * Builds lists by copying a template node next to itself, and fills such copies with an item's
 * icon, count, race badge and click. Show clears the old copies and adds one filled cell per item;
 * other screens call Clear and Add themselves and change the cells afterwards.
 */
#include "game/shop/offers/selling/ItemCells.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/rewards/ItemTint.h"
#include "game/pets/PetKinds.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/pet_add_attribute.h"

// Pets, handymen and the types within two ranges, ends included, show no number, even when a count
// is given.
static bool IsCounted(int type) {
	using namespace PropType;
	return type != PropType::Pet && type != Handyman && type != GrownPet && (type < Right || type > HomeDecoration) &&
	       (type < GameTalent || type > GameHomeSkin);
}

void ItemCells::Clear(NodeRef pattern) { DeleteNoUsePanel::DeleteChild(pattern->Parent(), pattern->name); }

NodeRef ItemCells::Add(NodeRef pattern, std::string name) {
	NodeRef entry = PanelUtil::CloneObj(pattern, pattern->Parent());
	entry->name = std::move(name);
	return entry;
}

void ItemCells::Fill(NodeRef cell, int type, int id, int count) {
	auto icon = cell->Find<Image>("Icon");
	icon->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
	icon->color = ItemTint(type, id);
	cell->Find<Text>("Count")->text = IsCounted(type) && count > 0 ? AsText(count) : "";

	auto *grown = type == PropType::GrownPet ? CSV::pet_add_attribute::Find(id) : nullptr;
	// A grown pet's race comes from its table row, another pet's from its id. Other types, and a
	// grown pet without a row, get 0 and thus no badge.
	int race = grown ? grown->pet_race() : type == PropType::Pet ? PetKinds::GetPetRaceID(id) : 0;
	auto badge = cell->Find<Image>("Race");
	badge->sprite = race ? LoadSprite::GetPetRaceIcon(race) : nullptr;
	badge->node->Show(badge->sprite != nullptr);
	// Replaces the former click, so a cell can be filled again. Whoever wants a further action has
	// to add it after this.
	cell->Get<Button>()->click.Set([=] { PropInfoPanel::Show(type, id, count); });
}

NodeRef ItemCells::Add(NodeRef pattern, int type, int id, int count) {
	NodeRef cell = Add(pattern, Format("{0}|{1}|{2}", type, id, count));
	Fill(cell, type, id, count);
	return cell;
}

void ItemCells::Show(NodeRef pattern, const Records<PropInfo> &items) {
	Clear(pattern);
	for (auto &item : items) Add(pattern, item->Type, item->ID, item->Num);
}
