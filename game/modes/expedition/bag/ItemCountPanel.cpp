/*
 * Fills the inherited quantity dialog with one item's name, picture, weight and details, and puts
 * a check on the count between its answer and the caller's move.
 */
#include "game/modes/expedition/bag/ItemCountPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoMain.h"
#include "game/modes/expedition/bag/Packing.h"

COMPONENT_NAME(ItemCountPanel)

void ItemCountPanel::Ask(const std::shared_ptr<PropInfo> &item, bool intoBag, std::function<void(int)> move) {
	constexpr int WeightEach = 2521;
	auto panel = Open<ItemCountPanel>();
	if (!panel) return;
	// Equipment taken out goes by single pieces; into the bag, both the stock and the free room
	// limit the count.
	int most = intoBag ? Packing::FitsIn(*item) : item->Type == PropType::Equipment ? 1 : item->Num;
	// The dialog offers at least 1 even when nothing fits. With a most of 0, confirming 1 fails
	// the check below and shows the no-room message.
	panel->Init(PropModule::GetPropName(item->Type, item->ID), 1, 1, std::max(most, 1),
	            [=](int count) { count <= most ? move(count) : Packing::TellNoRoom(*item); });
	panel->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(item->Type, item->ID, -1);
	panel->SetText("Kind", Word(Words::Kind) + PropModule::GetPropTypeDesc(item->Type));
	panel->SetText("Weight",
	               Word(WeightEach) + Word(Words::Colon) + AsText(PropModule::GetPropWeight(item->Type, item->ID)));
	PropInfoMain::ShowAny(panel->At("Sheet"), item->Type, item->ID);
}
