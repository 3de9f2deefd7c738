/*
 * Titles the dialog by the item's type and leaves picture and words to LookPreview.
 */
#include "game/shop/mall/ShopIntroductionPanel.h"

#include "game/items/PropModule.h"
#include "game/shop/mall/LookPreview.h"

COMPONENT_NAME(ShopIntroductionPanel)

void ShopIntroductionPanel::Init(int type, int id) {
	SetText("Title", PropModule::GetPropTypeDesc(type));
	Find<LookPreview>("Preview")->Show(type, id);
}
