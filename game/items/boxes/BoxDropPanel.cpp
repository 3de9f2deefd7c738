/*
 * Rolls what a found box holds, shows it and gives it to the player. All of this happens in Init,
 * so the buttons only close the panel or tell about the item. DropType and DropID carry the result
 * from the roll to the drawing and to a tap on the icon, and a DropType of 0 stands for an empty
 * box throughout.
 */
#include "game/items/boxes/BoxDropPanel.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "engine/ui/Image.h"
#include "game/app/RandomUtil.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/ui/PutAside.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/box_def.h"
#include "tables/box_drop.h"

COMPONENT_NAME(BoxDropPanel)
SCREEN(BoxDropPanel, .haltsHero = true)
static const PutAside::Notice keptFind("BoxDropPanel"); // automatic gathering may bring several at once

void BoxDropPanel::Created() {
	OnClick("Icon", &BoxDropPanel::OnClickIcon);
	OnClick("TrueBtn", &BoxDropPanel::OnClose);
}

void BoxDropPanel::Init(int WayID) {
	constexpr int MoreInBoxes = 24; // the kind of effect
	// Only whole extras count: effects that sum up to 1.8 give 1 + 1 = 2 items, and no effect
	// gives 1.
	int count = Truncate(CommonEffectModule::GetAllEffectAddNum(MoreInBoxes, 0, 0)) + 1;
	DropType = DropID = 0;
	auto *box = CSV::box_drop::Get(WayID);
	// One roll is held against each range in turn, lower end included and upper end not. With 0 to
	// 3000 and 3000 to 7000, a roll of 3000 takes the second item and 8000 takes none.
	int random = RandomUtil::Range(0, 10000);
	for (int i = 0; box && i < box->item_type().size() && DropType == 0; i++) {
		if (random < box->min_rand_pos()[i] || random >= box->max_rand_pos()[i]) continue;
		DropType = box->item_type()[i];
		DropID = box->item_id()[i];
	}
	SetText("Desc", GetDescString());
	SetText("TrueBtn/Text", Word(Words::Confirm));
	ShowProp(count);
	// An empty box still shows its text, but there is nothing to announce or to add.
	if (DropType == 0) return;
	Toast(PropModule::GetPropName(DropType, DropID) + "*" + AsText(count));
	DropModule::AddDropProp(DropType, DropID, count, DropPropWay::其他);
}

void BoxDropPanel::ShowProp(int count) {
	auto icon = Find<Image>("Icon");
	icon->node->Show(DropType != 0);
	SetText("Name", DropType ? PropModule::GetPropName(DropType, DropID) + "*" + AsText(count) : "");

	// Only chest fragments have stars; for any other item the count stays 0 and the loop below
	// hides them all.
	auto *chest = DropType == PropType::ChestFragment ? CSV::box_def::Get(DropID) : nullptr;
	int stars = chest ? chest->star() : 0;
	for (int i = 1; i <= At("Star")->Count(); i++) {
		NodeRef star = At("Star/" + AsText(i));
		star->Show(i <= stars);
		Vec3 place = star->LocalPos();
		// Centres the visible stars around 0, 22 apart: three lie at -22, 0 and 22, two at -11 and
		// 11.
		star->SetLocalPos({float(11 - 11 * stars + 22 * (i - 1)), place.y, place.z});
	}
	if (DropType == 0) return;
	icon->sprite =
	    chest ? LoadSprite::GetBoxIcon(chest->res_id()) : LoadSprite::GetMaterialSprite(DropType, DropID, -1);
	icon->NativeSize();
}

std::string BoxDropPanel::GetDescString() { return Word(Whim::Range(1642, 1645)); }

void BoxDropPanel::OnClickIcon() {
	if (DropType) PropModule::ShowPropInfo(DropType, DropID, 1);
}

void BoxDropPanel::OnClose() { LoadPanel::ClosePanel(node); }
