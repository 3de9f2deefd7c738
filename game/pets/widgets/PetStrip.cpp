/*
 * Appends cells to a scrolling row, one call for each, and gives them a tap handler that opens the
 * details of what they show. Callers clear the row first when they fill it anew; AddPet and
 * AddItem both build on Add, which names the cell by its place.
 */
#include "game/pets/widgets/PetStrip.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Pet.h"

#include <algorithm>

COMPONENT_NAME(PetStrip)

static constexpr const char *Cells = "Scroll View/Viewport/Content";

void PetStrip::Clear() { DeleteNoUsePanel::DeleteChild(At(Cells), ""); }

Ref<PetCell> PetStrip::Add() {
	// Cells that are being removed may still be among the children. Leaving them out lets the
	// names start at "0" again right after Clear.
	auto place = std::ranges::count_if(At(Cells)->Children(), [](const NodeRef &cell) { return !cell->Dying(); });
	NodeRef cell = PanelUtil::CloneObj(At("Item"), At(Cells));
	cell->name = AsText(int(place));
	return cell->Get<PetCell>();
}

void PetStrip::Fill(PetCell &cell, const std::shared_ptr<Pet> &pet) {
	cell.Show(*pet);
	cell.OnTap([pet] {
		if (auto info = Open<PropInfoPanel>()) info->InitHomePet(pet);
	});
}

Ref<PetCell> PetStrip::AddPet(const std::shared_ptr<Pet> &pet) {
	auto cell = Add();
	Fill(*cell, pet);
	return cell;
}

Ref<PetCell> PetStrip::AddItem(int type, int id, int count) {
	auto cell = Add();
	cell->ShowOther(LoadSprite::GetMaterialSprite(type, id), "", AsText(count));
	cell->OnTap([=] { PropInfoPanel::Show(type, id, count); });
	return cell;
}

void PetStrip::Arrange() {
	// Cells 300 wide in a row of 400 give -100, the spare width; cells 500 wide give 0, as nothing
	// is left to centre.
	if (centred) At("Scroll View")->size.x = std::min(At(Cells)->Size().x - node->Size().x, 0.0f);
}
