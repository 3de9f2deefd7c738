/*
 * Shows one prize by name and picture and fades the picture in. Init chooses between the large
 * picture of a pet and the common icon, and makes it transparent; Frame then raises its opacity to
 * 1.
 */
#include "game/shop/cards/MonthCardGrandPrizePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/ItemTint.h"
#include "game/ui/LoadPanel.h"
#include "tables/pet_def.h"

COMPONENT_NAME(MonthCardGrandPrizePanel)

void MonthCardGrandPrizePanel::Created() {
	OnClick("True", [] { LoadPanel::ClosePanel("MonthCardGrandPrizePanel"); });
}

void MonthCardGrandPrizePanel::Init(int pType, int pID, int count) {
	// A pet without a row in the table falls back to the icon.
	auto *pet = pType == PropType::Pet ? CSV::pet_def::Find(pID) : nullptr;
	At("Picture")->Show(pet != nullptr);
	At("Icon")->Show(pet == nullptr);
	shown = Find<Image>(pet ? "Picture" : "Icon");
	shown->sprite = pet ? LoadSprite::GetUnitPicture(pet->res_id()) : LoadSprite::GetMaterialSprite(pType, pID);
	shown->color = ItemTint(pType, pID);
	// Must follow the tint, which sets the whole colour.
	shown->color.a = 0;
	SetText("Name", PropModule::GetPropName(pType, pID) + (count > 1 ? "*" + AsText(count) : ""));
}

void MonthCardGrandPrizePanel::Frame() {
	// Until Init has run there is no picture to fade. Adding the seconds passed makes the fade
	// last one second.
	if (shown) shown->color.a = std::min(1.0f, shown->color.a + float(Clock::Step()));
}
