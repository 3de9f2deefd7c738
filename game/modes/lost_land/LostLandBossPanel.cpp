/*
 * Prepares a fight against a single monster: Init creates and shows it with its possible rewards,
 * and OnClickFight passes it on to the fight, or to a question first.
 */
#include "game/modes/lost_land/LostLandBossPanel.h"

#include "game/fight/encounters/FightEventPanel.h"
#include "game/fight/encounters/popups/IntoEventHintPanel.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/ui/Screen.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"

COMPONENT_NAME(LostLandBossPanel)
SCREEN(LostLandBossPanel, .world = Screen::Still, .isFight = true)

void LostLandBossPanel::Init(int monster, const Records<PropInfo> &rewards, FightType fightType) {
	HandyManModule::SetMonsterAddon(fightType, monster); // its health is worked out once
	// Without a monster to show, neither the number nor the rewards are filled in.
	if (!Show(Monster::CreateMonster(monster, 0, 1, false, false, 1), fightType)) return;
	SetMonsterMaxNum(1);
	Find<RewardList>("Reward")->Show(rewards);
}

/// With a hungry companion the player is asked first.
void LostLandBossPanel::OnClickFight() {
	auto pet = PetData::GetFightPet();
	// An ID of 0 skips the question. Otherwise food below 1 hands the same fight to the hint
	// panel, and FightHasBegun is not called here.
	if (pet->ID != 0 && pet->FoodValue < 1) {
		if (auto question = Open<IntoEventHintPanel>())
			question->Init(0, MInfo, AutomaticFightNum(), false, false, ThisFightType);
		return;
	}
	if (auto fight = Open<FightEventPanel>()) fight->Init(0, MInfo, false, false, AutomaticFightNum(), ThisFightType);
	FightHasBegun();
}
