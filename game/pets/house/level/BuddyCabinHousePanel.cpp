/*
 * Shows the house level with its assist factor and lets the player pay for the next one. Init
 * draws everything from PetHouseWorks, and OnClickLvUp calls it again after a success, while Frame
 * keeps the reward dot current by itself.
 */
#include "game/pets/house/level/BuddyCabinHousePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/costs/CostLine.h"
#include "game/pets/house/PetHouseLevel.h"
#include "game/pets/house/assist/AssistSlots.h"
#include "game/pets/house/level/BuddyCabinHouseRewardPanel.h"
#include "game/pets/house/level/PetHouseWorks.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"

COMPONENT_NAME(BuddyCabinHousePanel)

namespace {
enum : int { LevelIs = 1442, FactorIs = 1444, NextFactorIs = 1445, HasGrown = 1505 };
}

void BuddyCabinHousePanel::Created() {
	OnClick("LvUp", &BuddyCabinHousePanel::OnClickLvUp);
	OnClick("Reward", [] { Open<BuddyCabinHouseRewardPanel>(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	Uncovered::screens->Add(*this, [this] { Init(); });
}

void BuddyCabinHousePanel::Init() {
	int level = PetHouseWorks::Level();
	SetText("Level", Word(LevelIs) + AsText(level));
	SetText("Factor", Word(FactorIs) + AsText(PetHouseWorks::AssistFactor(level)));
	auto costs = PetHouseWorks::CostOfNextLevel();
	// No costs means that there is no next level. The same test empties this line and the cost
	// list, shows the notice of the highest level and makes LvUp not ready.
	SetText("NextFactor", costs ? Word(NextFactorIs) + AsText(PetHouseWorks::AssistFactor(level + 1)) : "");
	Find<CostList>("Costs")->Show(costs.value_or(Costs()));
	SetText("Max", costs ? "" : Word(Words::AtHighestLevel));
	ShowAsReady(At("LvUp"), costs.has_value());
	Find<AssistSlots>("Assist")->Show();
}

void BuddyCabinHousePanel::Frame() { At("Reward/RedPoint")->Show(PetHouseLevel::PetHouseHaveReward()); }

void BuddyCabinHousePanel::OnClickLvUp() {
	// LevelUp also fails at the highest level, so this has to be ruled out first; what then fails
	// is the payment, and the message about costs fits.
	if (!PetHouseWorks::CostOfNextLevel()) return Toast(Words::AtHighestLevel);
	if (!PetHouseWorks::LevelUp()) return Toast(Costs::NotEnough);
	Init();
	Toast(HasGrown);
}
