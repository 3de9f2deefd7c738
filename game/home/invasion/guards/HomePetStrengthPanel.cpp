/*
 * Lists the backpack items a guard can take, and lets the player choose how many of one to give.
 * Tapping an item stores it in chosenItem and opens the UseUI picker; the confirm button checks
 * again, applies the items through HomeGuards and runs Init once more to redraw everything.
 * Refusal, InitPropEffect and OnClickUseBtn all read chosenItem, so it has to be set before them.
 */
#include "game/home/invasion/guards/HomePetStrengthPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/home/invasion/guards/GuardTexts.h"
#include "game/home/invasion/guards/HomePetListPanel.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/costs/ItemList.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/units/Attributes.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_items.h"

COMPONENT_NAME(HomePetStrengthPanel)

namespace {
enum {
	YouHave = 1770,
	NoneLeft = 1772,
	NotThatMany,
	CanStillTake = 1794,
	EffectIs,
	NotForThisPet = 1810,
	RangeAtLimit = 1831,
	HasTaken = 15903
};
} // namespace
static constexpr int ItemType = HomeGuards::ItemType;

void HomePetStrengthPanel::Init(std::shared_ptr<Pet> pet) {
	// The parameter is a shared copy, so OnClickUseBtn can pass ThisPet itself and have the same
	// pet moved back in.
	ThisPet = std::move(pet);
	OnClick("UseUI/True", &HomePetStrengthPanel::OnClickUseBtn);
	OnClick("UseUI/False", [this] { At("UseUI")->Show(false); });
	Find<CountControl>("UseUI/Count")->changed.Set([this](int) { InitPropEffect(); });
	Find<PetPortrait>("Portrait")->Show(*ThisPet);
	InitAttrib();
	InitPropList();
}

void HomePetStrengthPanel::InitAttrib() {
	Pet &pet = *ThisPet;
	std::vector lines{GuardTexts::Gift(pet),       GuardTexts::Patrol(pet),
	                  GuardTexts::AttackKind(pet), GuardTexts::Attribute(pet, Attributes::Hp),
	                  GuardTexts::Attack(pet),     GuardTexts::Defence(pet)};
	for (int id = Attributes::FirstDefence; id <= Attributes::LastDefence; id++)
		lines.push_back(GuardTexts::Attribute(pet, id));
	// Looks for the first attack attribute with a table value above zero. If there is none, own
	// ends one past LastAttack and the IsAttack test keeps the line out.
	int own = Attributes::FirstAttack;
	while (own <= Attributes::LastAttack && PetData::GetTabAttrib(pet.ID, own) <= 0) own++;
	if (Attributes::IsAttack(own)) lines.push_back(GuardTexts::Attribute(pet, own));
	InvasionTexts::ShowLines(At("Attrib"), lines);
}

void HomePetStrengthPanel::InitPropList() {
	NodeRef list = At("Scroll View/Viewport/Content");
	// Init runs again after each use, so the old slots must go first or the items would be listed
	// twice.
	Util::RemoveChildren(list);
	for (const auto &item : PlayerData::GetbackpackInfo()->PropList) {
		if (item->Type != ItemType || !HomeGuards::PetIsCanUseProp(*ThisPet, item->ID)) continue;
		NodeRef slot = Util::CloneObj(At("Item"), list);
		slot->name = AsText(item->ID);
		slot->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(ItemType, item->ID);
		slot->Find<Text>("Text")->text = AsText(item->Num);
		// Captures the ID by value, so the click does not depend on the backpack entry, which may
		// be gone by then.
		slot->Find<Button>("")->click.Set([this, id = item->ID] { OnClickDropItem(id); });
	}
	At("Null")->Show(list->Count() == 0);
}

int HomePetStrengthPanel::Refusal() const {
	// The first reason that applies wins. The result is a text number, and 0 can mean "usable"
	// because none of these texts has that number.
	if (HomeGuards::GetMaxNum(*ThisPet, chosenItem) < 1) return NoneLeft;
	if (HomeGuards::EffectIsMax(*ThisPet, chosenItem)) return RangeAtLimit;
	return HomeGuards::PetIsCanUseProp(*ThisPet, chosenItem) ? 0 : NotForThisPet;
}

void HomePetStrengthPanel::OnClickDropItem(int itemID) {
	// Set before the check, because Refusal judges chosenItem and would otherwise speak of the
	// item tapped before.
	chosenItem = itemID;
	if (int refusal = Refusal()) return Toast(refusal);
	At("UseUI")->Show(true);
	SetText("UseUI/Title", PropModule::GetPropName(ItemType, itemID));
	Find<Image>("UseUI/Icon")->sprite = LoadSprite::GetMaterialSprite(ItemType, itemID);
	SetText("UseUI/Desc",
	        Format("{0}\n{1}{2}{3}\n{4}{5}/{6}", PropModule::GetPropDesc(ItemType, itemID), Word(YouHave),
	               Word(Words::Colon), BackpackModule::GetPropNum(ItemType, itemID), Word(CanStillTake),
	               HomeGuards::Allowance(*ThisPet, itemID), CSV::animal_attack_items::Find(itemID)->use_max()));
	// The range comes before the count, and both before InitPropEffect, which reads the count back
	// from the control to describe the gain.
	Find<CountControl>("UseUI/Count")->SetRange(1, HomeGuards::GetMaxNum(*ThisPet, itemID));
	Find<CountControl>("UseUI/Count")->Set(1);
	InitPropEffect();
}

void HomePetStrengthPanel::InitPropEffect() {
	auto gains = PetData::GetGetStrengthenPropAddDesc(*ThisPet, chosenItem, Find<CountControl>("UseUI/Count")->Count());
	SetText("UseUI/Hint", Word(EffectIs) + Join(gains, Punctuation::Also()));
}

void HomePetStrengthPanel::OnClickUseBtn() {
	// Asked again because the picker has been open since the first check. A refusal here leaves it
	// open, while a bad count below closes it.
	if (int refusal = Refusal()) return Toast(refusal);
	int count = Find<CountControl>("UseUI/Count")->Count();
	At("UseUI")->Show(false);
	// With a maximum of 3, a count of 4 or 0 ends here and nothing is used.
	if (count < 1 || count > HomeGuards::GetMaxNum(*ThisPet, chosenItem)) return Toast(NotThatMany);
	HomeGuards::Strengthen(*ThisPet, chosenItem, count);
	Init(ThisPet);
	// The list may lie beneath with the same pet shown, and its own handler ignores changes within
	// a pet.
	if (HomePetListPanel::Me) HomePetListPanel::Me->InitRight();
	Toast(Word(HasTaken) + Listed(Costs{{ItemType, chosenItem, count}}));
}
