/*
 * Shows a guard pet with its life, its attributes and the price of healing or reviving it, and
 * does either on a tap. InitHomePet has to hand over the pet before the texts and the Use button
 * can work. Healing costs gold; revival costs items, or diamonds while an invasion is running.
 * PetRevive is static and is given its pet, because a payment may end after the dialog has closed.
 */
#include "game/home/invasion/guards/HomePetInfoPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/care/DiamondPrice.h"
#include "game/home/invasion/care/TreatPanel.h"
#include "game/home/invasion/guards/GuardTexts.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/items/currency/DiamondCount.h"
#include "game/pets/widgets/PetCell.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <algorithm>

COMPONENT_NAME(HomePetInfoPanel)
SCREEN(HomePetInfoPanel, .world = InvasionRecords::HoldRun)

using namespace InvasionRecords;
using InvasionTexts::AttributeLine;
using InvasionTexts::InBrackets;
using InvasionTexts::ShowLines;

namespace {
enum {
	FirstHelp = 861,
	AboutCompanions = 865,
	HealingCosts = 1727,
	IsDown,
	Revived = 1730,
	ReviveIt = 1734,
	HealIt,
	IsWell = 1780,
	LifeIs = 1790,
	RevivedFor = 1971,
	Healed = 12780,
	Gifts = 19401
};
} // namespace
// The item type under which names and descriptions of pets are looked up, with the pet's ID as
// item id.
static constexpr int PetItem = 103;

void HomePetInfoPanel::Created() {
	InvasionDialog::Created();
	// The dialog can be uncovered before it has a pet, and SetBtn reads the pet unchecked.
	Uncovered::screens->Add(*this, [this] {
		if (ThisPet) SetBtn();
	});
	// Both help buttons share the HelpHintUI block, so each one writes its title and text anew.
	OnClick("HelpBtn", &HomePetInfoPanel::InitHintUI);
	OnClick("LookAIBtn", &HomePetInfoPanel::InitAIHintUI);
	OnClick("HelpHintUI/True", [this] { At("HelpHintUI")->Show(false); });
}

void HomePetInfoPanel::Frame() {
	SetText("Gold/Num", AsText(BackpackModule::GetPropNum(Items::Gold)));
	SetText("Diamond/Num", DiamondCount::Text());
}

void HomePetInfoPanel::InitHomePet(std::shared_ptr<Pet> pet) {
	ThisPet = std::move(pet);
	OnClick("Use", &HomePetInfoPanel::OnClickUse);
	InitTop();
	InitMain_4();
	SetBtn();
}

void HomePetInfoPanel::InitTop() {
	Pet &pet = *ThisPet;
	// Has to come before the life is read, here and then in SetBtn.
	HomeGuards::KeepWounds(pet);
	SetText("Title", PetTexts::Name(pet.ID));
	ShowPetIcon(At("Icon"), pet);
	SetText("Kind", Word(Words::Type) + Word(Words::Colon) + PropModule::GetPropTypeDesc(PetItem) +
	                    InBrackets(GuardTexts::Role(pet)));
	SetText("Life", Word(LifeIs) + InvasionTexts::Life(pet.Hp, pet.MaxHp));
}

void HomePetInfoPanel::InitMain_4() {
	Pet &pet = *ThisPet;
	auto value = [&](int id) { return PetData::GetBaseAttrib(pet, id, true); };
	auto plain = [&](int id) { return GuardTexts::Attribute(pet, id); };
	// The chance lies under id and its factor under id + 1, both in hundredths: 1500 and 200 read
	// as 15.0% and 2-fold.
	auto chance = [&](int id) {
		return AttributeLine(id, Fixed(value(id) / 100, 1) + "%") +
		       InBrackets(AsText(value(id + 1) / 100) + Word(Words::Fold));
	};
	ShowLines(At("Main/Viewport/Content/Home"),
	          {GuardTexts::Gift(pet), GuardTexts::Patrol(pet), plain(Attributes::Hp), GuardTexts::Defence(pet),
	           plain(Attributes::AttackSpeed),
	           InvasionTexts::AttackType(CSV::pet_def::Find(pet.ID)->home_attack_type()), plain(Attributes::HomeVision),
	           plain(Attributes::HomeAttack)});
	std::vector<std::string> attacks;
	for (int id = Attributes::FirstAttack; id <= Attributes::LastAttack; id++) attacks.push_back(plain(id));
	ShowLines(At("Main/Viewport/Content/Normal"), attacks);
	// Ids 18, 21 and 24 do appear: they are the factors that chance adds to 17, 20 and 23.
	ShowLines(At("Main/Viewport/Content/Top"),
	          {plain(15), plain(16), chance(17), plain(19), chance(20), plain(22), chance(23), plain(25)});
	SetText("Main/Viewport/Content/Desc", PropModule::GetPropDesc(PetItem, pet.ID));
}

void HomePetInfoPanel::SetBtn() {
	constexpr int SoManyDiamonds = 5904;
	// OnClickUse draws the same line at 1. Change both together, or the button's text and its
	// action will differ.
	bool isDown = ThisPet->Hp < 1;
	std::vector<std::string> costs;
	for (const Cost &cost : HomeGuards::RevivalCosts(*ThisPet))
		costs.push_back(PropModule::GetPropName(cost.type, cost.id) +
		                InBrackets(HaveAndNeed(cost.Owned(), cost.count)));
	// Diamonds replace the whole list during a run, matching what Revive will charge.
	if (IsRunning()) costs = {Format(Word(SoManyDiamonds), DiamondPrice::Shown(HomeGuards::RevivalDiamonds(*ThisPet)))};
	int healing = PetData::GetTreatPetNeedGold(*ThisPet);
	std::string gold = AsText(healing) + Word(Words::GoldUnit);
	if (BackpackModule::GetPropNum(Items::Gold) < healing) gold = InRed(gold);
	// With a MaxHp of 100, an Hp of 0 asks for revival, 40 for healing, and 100 says that the pet
	// is well.
	bool isWell = ThisPet->Hp >= ThisPet->MaxHp;
	SetText("Price", isDown   ? Format(Word(IsDown), Join(costs, Punctuation::Also()))
	                 : isWell ? Word(IsWell)
	                          : Word(HealingCosts) + Word(Words::Colon) + gold);
	SetText("Use/Text", Word(isDown ? ReviveIt : HealIt));
	ShowAsReady(At("Use"), !isWell);
	// A pet that is down outside a run shows neither purse, since the costs already say how much
	// is owned.
	At("Gold")->Show(!isDown);
	At("Diamond")->Show(isDown && IsRunning());
}

void HomePetInfoPanel::OnClickUse() {
	if (ThisPet->Hp < 1) return Revive();
	if (ThisPet->Hp >= ThisPet->MaxHp) return Toast(IsWell);
	// Worked out while the pet is still hurt, because its life is filled before the gold is taken.
	int price = PetData::GetTreatPetNeedGold(*ThisPet);
	if (BackpackModule::GetPropNum(Items::Gold) < price) return Toast(Words::NotEnoughGold);
	ThisPet->Hp = ThisPet->MaxHp;
	Hero::ChangeGold(-price);
	Toast(Format(Word(Healed), PetTexts::Name(ThisPet->ID)));
	OnClose();
	// This pet is whole by now, so the offer to heal all appears only if the map has another one
	// to treat.
	if (!PetData::IsHaveTreatPet(Invasion().MapID)) return;
	if (auto offer = Open<TreatPanel>()) offer->Init(TreatType::宠物);
}

void HomePetInfoPanel::Revive() {
	// Outside a run the result of Pay decides between the revival and the refusal. No sum is
	// passed on, as the toast names one only during a run.
	if (!IsRunning()) return HomeGuards::RevivalCosts(*ThisPet).Pay() ? PetRevive(*ThisPet) : Toast(Costs::NotEnough);
	int price = HomeGuards::RevivalDiamonds(*ThisPet);
	// DiamondPrice::Refuse uses this result to open the top-up shop; here it is dropped.
	if (DiamondPrice::Owned() < price) return void(DiamondCount::Refuse());
	// The copied pointer keeps the pet alive until the payment ends, even if the dialog lets go of
	// it.
	DiamondPrice::Pay(price, "伙伴复活", [pet = ThisPet, price] { PetRevive(*pet, price); });
}

void HomePetInfoPanel::PetRevive(Pet &pet, int diamonds) {
	pet.Hp = pet.MaxHp;
	Toast(IsRunning() ? Format(Word(RevivedFor), diamonds, PetTexts::Name(pet.ID)) : Word(Revived));
	if (HomePanel::Me) HomePanel::Me->Redraw();
	if (Me) Me->OnClose();
}

void HomePetInfoPanel::InitHintUI() {
	At("HelpHintUI")->Show(true);
	SetText("HelpHintUI/Title", Word(AboutCompanions));
	// Four words in a row, 861 to 864, each a paragraph of its own.
	SetText("HelpHintUI/Desc",
	        Join({Word(FirstHelp), Word(FirstHelp + 1), Word(FirstHelp + 2), Word(FirstHelp + 3)}, "\n\n"));
}

void HomePetInfoPanel::InitAIHintUI() {
	std::vector<std::string> gifts;
	// The order here is the order on the screen, and an id without a row is left out.
	for (int lizard : {11015, 11016, 11017, 11019, 11018}) // one for each gift
		if (auto *row = CSV::pet_def::Get(lizard))
			gifts.push_back(InRed(PetData::GetAIDesc(row->pet_ai_type())) + "\n" +
			                DescFormat::GetDesc(row->pet_ai_desc()));
	At("HelpHintUI")->Show(true);
	SetText("HelpHintUI/Title", Word(Gifts));
	SetText("HelpHintUI/Desc", Join(gifts, "\n"));
}
