/*
 * Lets the player pick pets to set free, shows what they would bring back and, once a question is
 * confirmed, hands the picks to PetRelease. Listing and picking run in the base, which calls back
 * here for the candidates and to fill the refund row. The mark at the All button is also the state
 * of that toggle, so whatever hides it decides what the next tap does.
 */
#include "game/pets/house/parting/BuddyCabinFreePanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/pets/PetWorth.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/mainscreen/MainPanel.h"

COMPONENT_NAME(BuddyCabinFreePanel)

namespace {
enum : int { NobodyToFree = 1436, SetThemFree = 2410, SetValuedFree = 2923 };
}

void BuddyCabinFreePanel::Created() {
	PetPickPanel::Created();
	Find<Button>("SearchBtn")->click.Add([this] { At("All/Mark")->Show(false); });
	OnClick("All", &BuddyCabinFreePanel::OnClickAllButton);
	OnClick("True", &BuddyCabinFreePanel::OnClickTrueBtn);
	OnClick("VIPHint", [] { RightOffer::OpenCardPage(); });
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { ShowPicked(); }); // the card doubles what comes back
	TalkingDataMoudle::GameMonitorByKeyValuePair("伙伴放生", "进入", "*");
}

/// Those that travel come first, where the player will notice them.
Records<Pet> BuddyCabinFreePanel::Candidates() {
	Records<Pet> pets;
	// Travelling pets are inserted at the front one by one, so among themselves they stand in
	// reverse: A, C, B with A and B travelling becomes B, A, C.
	for (const auto &pet : PlayerData::GetPetHouse())
		if (PetWorth::MayGo(*pet)) pets.insert(PetDuty::Travels(*pet) ? pets.begin() : pets.end(), pet);
	return pets;
}

int BuddyCabinFreePanel::TextForNone() const { return NobodyToFree; }

void BuddyCabinFreePanel::ShowRefund(PetStrip &row) {
	At("All/Mark")->Show(false);
	SetText("NoRefund", picked.empty() ? Word(Words::None) : "");
	ShowAsReady(At("True"), !picked.empty());
	ShowReward(row, picked);
}

void BuddyCabinFreePanel::ShowReward(PetStrip &row, const Records<Pet> &pets) {
	PetRefund reward = PetRelease::RewardOf(pets);
	// RewardOf leaves the factor out, so the caption adds it, in 64 bits: 1500000000 doubled would
	// not fit an int.
	for (size_t i = 0; i < reward.nums.size(); i++)
		row.AddItem(reward.types[i], reward.ids[i], reward.nums[i])
		    ->SetCaption(AsText(int64_t(reward.nums[i]) * PetRelease::Factor()));
}

void BuddyCabinFreePanel::OnClickAllButton() {
	if (grid->Pets().empty()) return Toast(whyNone);
	// Read before ShowPicked, which hides the mark by way of ShowRefund. A tap while it is shown
	// drops all picks, also those made by hand.
	bool wereAll = At("All/Mark")->Shown();
	if (wereAll) picked.clear();
	for (const auto &pet : grid->Pets())
		if (!wereAll && PetRelease::IsPlain(*pet) && !Util::ArrayContain(picked, pet)) picked.push_back(pet);
	ShowPicked();
	// Has to follow ShowPicked, or the mark would be hidden again at once.
	At("All/Mark")->Show(!wereAll && !picked.empty());
	if (!wereAll && picked.size() < grid->Pets().size()) Toast(PetWords::ValuedLeftOut);
}

void BuddyCabinFreePanel::OnClickTrueBtn() {
	if (picked.empty()) return Toast(grid->Pets().empty() ? whyNone : Word(PetWords::NoneChosen));
	bool arePlain = std::ranges::all_of(picked, [](const auto &pet) { return PetRelease::IsPlain(*pet); });
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note),
		               Word(arePlain ? SetThemFree : SetValuedFree) + "\n" + Word(Words::PartComesBack),
		               [self = Ref(this)] {
			               if (self) self->Release();
		               });
}

void BuddyCabinFreePanel::Release() {
	PetRelease::Release(picked);
	// The picks still hold the pets that have just left; Init drops them and lists the house anew.
	Init();
	if (MainPanel::Me) MainPanel::Me->CheckPetAwakenRedPointHint();
}
