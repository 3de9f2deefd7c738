/*
 * Offers two potions on the death screen and revives the hero with the chosen one. The chosen
 * index links the steps: Choose sets it, ShowPotions draws by it and Use spends that potion. With
 * none in the backpack Use turns to Buy, which adds the potion once it is paid for and then calls
 * Use again.
 */
#include "game/fight/death/PotionChoice.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/death/DeadPanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/currency/DiamondCount.h"
#include "game/save/FileSaveData.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "tables/item_auxiliary_def.h"

COMPONENT_NAME(PotionChoice)

static constexpr int Potions[] = {0, 10093, 10081};

// The index is 1 or 2, like the nodes Prop/1 and Prop/2. Entry 0 of the table only fills the gap
// before them.
static int Owned(int index) { return BackpackModule::GetPropNum(PropType::Material, Potions[index]); }
static int PriceOf(int index) {
	auto *potion = CSV::item_auxiliary_def::Get(Potions[index]);
	return potion ? int(potion->converted_to_diamonds()) : 0;
}

void PotionChoice::Created() {
	SetText("Title", Word(3708));
	SetText("Use/Text", Word(Words::Use));
	for (int index : {1, 2}) OnClick("Prop/" + AsText(index), [this, index] { Choose(index); });
	OnClick("Use", &PotionChoice::Use);
	OnClick("Ret", [this] { node->Show(false); });
	Uncovered::screens->Add(*this, [this] { ShowPotions(); }); // he may have bought one
}

void PotionChoice::Shown() { ShowPotions(); }

void PotionChoice::ShowPotions() {
	for (int index : {1, 2}) {
		NodeRef entry = At("Prop/" + AsText(index));
		entry->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(PropType::Material, Potions[index], -1);
		entry->Find<Text>("Name")->text = PropModule::GetPropName(PropType::Material, Potions[index]);
		entry->Find<Text>("Num")->text = Word(Words::Count) + Word(Words::Colon) + AsText(Owned(index));
	}
	// Choosing the same potion again brings the price up to date, which is shown only while he
	// owns none.
	Choose(SeletePropIndex);
}

void PotionChoice::Choose(int index) {
	SeletePropIndex = index;
	At("Prop/Click")->SetLocalPos(At("Prop/" + AsText(index))->LocalPos());
	SetText("Desc/Desc", PropModule::GetPropDesc(PropType::Material, Potions[index]));
	std::string price = AsText(PriceOf(index));
	At("Price")->Show(Owned(index) == 0);
	SetText("Price/Num", FileSaveData::Me->GProperty.Diamond < PriceOf(index) ? InRed(price) : price);
}

void PotionChoice::Use() {
	if (!Owned(SeletePropIndex)) return Buy(PriceOf(SeletePropIndex));
	// This potion goes through ComeBack, so a part of the backpack may end up in a box. The other
	// is taken right here and wakes him with everything he carries.
	if (SeletePropIndex == 2) return DeadPanel::ComeBack(DeadPanel::PayPotion, DeadPanel::Revive);
	BackpackModule::DeleteProp(PropType::Material, Potions[1], 1);
	DeadPanel::Revive();
}

void PotionChoice::Buy(int price) {
	if (price > FileSaveData::Me->GProperty.Diamond) {
		if (auto panel = DiamondCount::Refuse() ? Open<ShopPanel>() : Ref<ShopPanel>()) panel->Init(3, 3, 0);
		return;
	}
	// The index is captured now, so the potion added is the one paid for, even if another is
	// chosen meanwhile.
	Purchase::PayDiamonds(price, SeletePropIndex == 1 ? "完美复活药剂" : "复活药剂",
	                      [self = Ref(this), index = SeletePropIndex] {
		                      DropModule::AddDropProp(PropType::Material, Potions[index], 1, DropPropWay::其他);
		                      // If the panel is gone, the bought potion simply stays in the
		                      // backpack.
		                      if (self) self->Use();
	                      });
}
