/*
 * Takes back the levels or the awakenings of picked pets, for diamonds where PetReset names a
 * price. The tab sets the kind in `reset`, and the candidates, the preview, the price and the
 * reset itself all follow from it. A reset without a price is carried out at once; otherwise a
 * question comes first, then the payment, and the reset runs as what the payment delivers.
 */
#include "game/pets/house/parting/BuddyCabinResetPanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/items/BackpackModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/pets/PetOrder.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetSearch.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Pet.h"
#include "game/world/ExplorationSchedule.h"

COMPONENT_NAME(BuddyCabinResetPanel)

namespace {

enum : int {
	Total = 414,
	NobodyToReset = 2388,
	AwakeningReset = 2432,
	AllComesBack = 2434,
	StartsAfresh = 2435,
	AboutLevels = 2436,
	AboutAwakenings = 2437,
	LevelReset = 8560,
	AwakeningComesBack = 16480,
};

std::string Title(PetReset::Kind kind) { return Word(kind == PetReset::Level ? LevelReset : AwakeningReset); }

/// What the diamonds are paid for.
std::string Effect(PetReset::Kind kind) {
	return kind == PetReset::Level ? Word(AllComesBack) + "\n" + Word(StartsAfresh) : Word(AwakeningComesBack);
}

/// For the game service and for reports.
std::string Purpose(PetReset::Kind kind) { return kind == PetReset::Level ? "重置伙伴强化等级" : "重置伙伴觉醒等级"; }

} // namespace

void BuddyCabinResetPanel::Created() {
	PetPickPanel::Created();
	PlayerData::Me->explorationSchedule->IsLookPetReset = true;
	SetText("LevelTop/Text", Title(PetReset::Level));
	OnClick("LevelTop", [this] { OnClickTab(PetReset::Level); });
	OnClick("AwakenTop", [this] { OnClickTab(PetReset::Awakening); });
	OnClick("True", &BuddyCabinResetPanel::OnClickTrueBtn);
	// Sets only the tab; the list follows in FirstFrame, where the base calls Init.
	ShowTab(PetReset::Level);
	// The base lists anew only when the pets differ, but the price also depends on the diamonds,
	// which another screen may have changed.
	Uncovered::screens->Add(*this, [this] { ShowPrice(); });
}

void BuddyCabinResetPanel::ShowTab(PetReset::Kind kind) {
	// Comes before Init in OnClickTab, because Candidates asks `reset` which pets have something
	// to take back.
	reset.kind = kind;
	bool isLevel = kind == PetReset::Level;
	ShowAsTab(At("LevelTop"), isLevel);
	ShowAsTab(At("AwakenTop"), !isLevel);
	SetText("Hint", Word(isLevel ? AboutLevels : AboutAwakenings));
}

void BuddyCabinResetPanel::OnClickTab(PetReset::Kind kind) {
	ShowTab(kind);
	search->Clear();
	Init();
}

// Picking

Records<Pet> BuddyCabinResetPanel::Candidates() {
	// Replaces the order by strength that Listed has just made. The house itself is ordered, while
	// the erasing below works on a copy, so no pet is lost from the house.
	PetOrder::ByLineUp(PlayerData::GetPetHouse());
	Records<Pet> pets = PlayerData::GetPetHouse();
	std::erase_if(pets, [&](const auto &pet) { return !reset.AppliesTo(*pet); });
	return pets;
}

int BuddyCabinResetPanel::TextForNone() const { return NobodyToReset; }

void BuddyCabinResetPanel::OnClickPetItem(const std::shared_ptr<Pet> &pet) {
	// With three picked, a tap on a fourth is refused, but a tap on one of the three still passes,
	// so that it can be unpicked.
	if (picked.size() >= PetReset::MostPets && !Util::ArrayContain(picked, pet)) return Toast(Words::Enough);
	PetPickPanel::OnClickPetItem(pet);
}

void BuddyCabinResetPanel::ShowRefund(PetStrip &row) {
	for (const auto &pet : picked) {
		// The row shows altered copies; the pets themselves stay as they are until CarryOut.
		auto after = reset.After(*pet);
		auto cell = row.AddPet(after);
		if (reset.kind == PetReset::Awakening) cell->SetCaption(PetTexts::AwakeningName(after->awakenLv));
	}
	PetRefund refund = reset.RefundOf(picked);
	for (const auto &pet : refund.pets) row.AddPet(pet)->SetCaption(PetTexts::Name(pet->ID));
	for (size_t i = 0; i < refund.nums.size(); i++) row.AddItem(refund.types[i], refund.ids[i], refund.nums[i]);
	// The base comes through here after each change of the picks, which keeps the price in step
	// with them.
	ShowPrice();
}

void BuddyCabinResetPanel::ShowPrice() {
	int price = reset.PriceOf(picked);
	// A price of -1 disables the button and hides the price, 0 enables it without showing a price,
	// and more than 0 shows it, in red when the player has fewer diamonds.
	ShowAsReady(At("True"), !picked.empty() && price >= 0);
	At("Price")->Show(price > 0);
	bool isTooDear = price > BackpackModule::GetPropNum(Items::Diamond);
	SetText("Price/Num", isTooDear ? InRed(AsText(price)) : AsText(price));
	SetText("Diamond/Num", DiamondCount::Text());
}

// Resetting

bool BuddyCabinResetPanel::HasDiamonds() const {
	bool has = BackpackModule::GetPropNum(Items::Diamond) >= reset.PriceOf(picked);
	if (!has) DiamondCount::Refuse();
	return has;
}

void BuddyCabinResetPanel::OnClickTrueBtn() {
	if (picked.empty()) return Toast(grid->Pets().empty() ? whyNone : Word(PetWords::NoneChosen));
	int price = reset.PriceOf(picked);
	if (price < 0) return; // the table lacks it
	// Nothing to pay, as when no picked pet is above the free level: the reset happens without a
	// question.
	if (price < 1) {
		reset.CarryOut(picked);
		Init();
		return TalkingDataMoudle::GameEventMonitor(Purpose(reset.kind));
	}
	if (!HasDiamonds()) return;
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	question->Init(Title(reset.kind),
	               Word(Total) + AsText(price) + Word(Words::DiamondsUnit) + "\n" + Effect(reset.kind),
	               [self = Ref(this)] {
		               if (self) self->PayAndReset();
	               });
	question->ShowDiamonds();
}

void BuddyCabinResetPanel::PayAndReset() {
	// Asked again, since diamonds may have been spent while the question was open.
	if (!HasDiamonds()) return;
	// What is paid for happens also when the screen has gone by then.
	auto paid = [self = Ref(this), reset = reset, pets = picked] {
		// These are copies of the kind and the picks, so a change of tab or picks before the
		// payment is through does not alter what was paid for.
		reset.CarryOut(pets);
		if (self) self->Init();
	};
	Purchase::PayDiamonds(reset.PriceOf(picked), Purpose(reset.kind), paid);
	TalkingDataMoudle::GameEventMonitor("钻石" + Purpose(reset.kind));
}
