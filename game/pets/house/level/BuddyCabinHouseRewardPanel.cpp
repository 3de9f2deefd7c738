/*
 * Lists the house levels that carry a reward and lets the player claim them singly or together.
 * Created makes the rows once, and Init only refreshes their state, which it asks of
 * PetHouseWorks. After a claim, HasClaimed redraws this panel and the house panel beneath it.
 */
#include "game/pets/house/level/BuddyCabinHouseRewardPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/pets/house/PetHouseLevel.h"
#include "game/pets/house/level/BuddyCabinHousePanel.h"
#include "game/pets/house/level/PetHouseWorks.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/pet_home_strengthen_def.h"

COMPONENT_NAME(BuddyCabinHouseRewardPanel)

using enum PetHouseWorks::Reward;

namespace {

enum : int {
	NothingToClaim = 1446,
	RewardLevel = 1447,
	RewardFactor = 1448,
	SlotsAre = 1449,
	HouseTooSmall = 1477,
	ClaimedBefore = 1478,
	JustClaimed = 1479
};

} // namespace

void BuddyCabinHouseRewardPanel::Created() {
	OnClick("All", &BuddyCabinHouseRewardPanel::OnClickGetAllReward);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (const auto &level : CSV::pet_home_strengthen_def::ms_table) {
		// A level without a reward gets no row.
		if (level.level_up_reward_type().empty() || level.level_up_reward_type()[0] == 0) continue;
		NodeRef row = PanelUtil::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		// The name carries the level: Init and FirstFrame turn it back into a number to ask for
		// the state, so it must stay a plain number.
		row->name = AsText(level.id());
		row->Find<Text>("Level")->text = AsText(level.id());
		row->Find<Text>("Desc")->text = DescFormat::GetDesc(level.reward_desc());
		// The number is copied into the closure, which runs long after the loop has ended.
		row->Find<Button>("Button")->click.Add([this, id = level.id()] { OnClickReward(id); });
	}
}

/// It begins with what has not been claimed yet.
void BuddyCabinHouseRewardPanel::FirstFrame() {
	Init();
	// Levels that are still too high count as well: with 1 to 3 claimed and 4 out of reach, the
	// list begins at 4.
	BringFirstIntoView(At("Scroll View/Viewport/Content"),
	                   [](const Node &row) { return PetHouseWorks::RewardOf(ToInt(row.name)) != Taken; });
}

void BuddyCabinHouseRewardPanel::Init() {
	int level = PetHouseWorks::Level();
	SetText("Level", Word(RewardLevel) + AsText(level));
	SetText("Factor", Word(RewardFactor) + AsText(PetHouseWorks::AssistFactor(level)));
	SetText("Slots", Word(SlotsAre) + AsText(PetHouseLevel::GetPetAssistLimit()));
	bool anyWaits = false;
	for (const NodeRef &row : At("Scroll View/Viewport/Content")->Children()) {
		auto reward = PetHouseWorks::RewardOf(ToInt(row->name));
		// Each row is in one of three states, and only a waiting reward gets the dot and a ready
		// button.
		row->Find<Text>("Button/Text")->text = Word(reward == TooHigh ? Words::Locked
		                                            : reward == Taken ? Words::Claimed
		                                                              : Words::Claim);
		row->At("Button/RedPoint")->Show(reward == Waits);
		ShowAsReady(row->At("Button"), reward == Waits);
		// Gathers over all rows whether something waits, which decides if the All button is ready.
		anyWaits |= reward == Waits;
	}
	ShowAsReady(At("All"), anyWaits);
}

void BuddyCabinHouseRewardPanel::OnClickReward(int level) {
	// Claim refuses unless the reward waits, so after a refusal only two reasons are left, and
	// RewardOf tells them apart.
	if (!PetHouseWorks::Claim(level))
		return Toast(PetHouseWorks::RewardOf(level) == TooHigh ? HouseTooSmall : ClaimedBefore);
	Toast(JustClaimed);
	HasClaimed();
}

void BuddyCabinHouseRewardPanel::OnClickGetAllReward() {
	Toast(PetHouseWorks::ClaimAll() ? JustClaimed : NothingToClaim); // some only make room in the house
	HasClaimed();
}

void BuddyCabinHouseRewardPanel::HasClaimed() {
	Init();
	// Claimed rewards can open room shown there too, but that panel need not be open, and then Me
	// is null.
	if (BuddyCabinHousePanel::Me) BuddyCabinHousePanel::Me->Init();
}
