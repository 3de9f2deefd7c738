/*
 * Shows the boss of a caught pet and leads to the fight: a beast goes through SkillSetPanel, a
 * formation through AutumnSquarePanel. The end of a formation fight arrives in two steps.
 * FormationIsDecided settles the win and frees the slot, then WasFought shows the spoils or offers
 * the consolation and closes the dialog.
 */
#include "game/pets/snares/SnaresBossPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/pets/snares/SnareResults.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/Monster.h"
#include "tables/group_monster_grow.h"

COMPONENT_NAME(SnaresBossPanel)
SCREEN(SnaresBossPanel, .isFight = true)

void SnaresBossPanel::Created() {
	OnClick("True", &SnaresBossPanel::OnClickTrueBtn);
	OnClick("Ret", &SnaresBossPanel::OnClose);
}

void SnaresBossPanel::Init(std::shared_ptr<Snares> caught) {
	snares = std::move(caught);
	boss = snares && !snares->PetList.empty() ? SnareBoss::Of(snares->PetList[0]->ID) : std::nullopt;
	// OnClose also frees the slot, which would otherwise stay taken by a snare that has no boss to
	// wait for.
	if (!boss) return OnClose();
	snares->BossID = boss->ID();
	At("Picture")->Show(boss->Picture() != 0);
	if (boss->Picture() != 0) Find<Image>("Picture")->sprite = LoadSprite::GetUnitPicture(boss->Picture());
	SetText("Desc", boss->Desc());
}

void SnaresBossPanel::OnClickTrueBtn() {
	if (PlayerData::Me->snaresSystem->NowClickTrapID == 0) return OnClose(); // it was fought
	if (boss) boss->Formation() ? FightFormation() : FightBeast();
}

/// The fight closes this dialog when it is over.
void SnaresBossPanel::FightBeast() {
	auto skills = Open<SkillSetPanel>();
	// Nothing has been changed yet, so the button can be pressed again.
	if (!skills) return;
	HandyManModule::SetMonsterAddon(FightType::陷阱Boss, boss->ID());
	skills->Init(Monster::CreateMonster(boss->ID(), 0, boss->Level(), false, false), 0, false, false,
	             FightType::陷阱Boss);
}

void SnaresBossPanel::FightFormation() {
	constexpr int MostPets = 5;
	int level = boss->Level();
	auto lineUp = Open<AutumnSquarePanel>();
	if (!lineUp) return;
	// The dialog may be gone when the result comes. The Ref shows that, and the fight screen is
	// closed either way.
	auto watched = [self = Ref(this)](int result) {
		LoadPanel::ClosePanel("NewFightPanel");
		// Without a fight FormationIsDecided has not freed the slot, so it is done here.
		if (result == AutumnSquarePanel::NotFought) SnareResults::DismissBoss();
		if (self) self->WasFought(result != FightProgress::Won);
	};
	lineUp->Init_Common(0, boss->Formation()->monster_gather_id(), PetProjectionType::陷阱挑战, NewFightType::陷阱挑战,
	                    watched, {}, true, boss->ID(), level, MostPets);
}

void SnaresBossPanel::FormationIsDecided(bool isWon) {
	// Level still gives the level that was fought, since the count rises only inside
	// WinAgainstFormation. The spoils wait here for WasFought.
	if (isWon) spoils = boss->WinAgainstFormation(boss->Level());
	SnareResults::DismissBoss();
}

void SnaresBossPanel::WasFought(bool isLost) {
	// The slot is free by now, but the dialog's own pointer keeps the snare.
	if (isLost) SnareResults::OfferFailDrops(*snares);
	// The player has the spoils already, and they are only shown here. After a defeat there are
	// none and no panel opens.
	if (auto rewards = spoils.empty() ? Ref<ShowRewardPanel>() : Open<ShowRewardPanel>()) rewards->Init(spoils);
	LoadPanel::ClosePanel(node);
}

void SnaresBossPanel::OnClose() {
	SnareResults::DismissBoss();
	LoadPanel::ClosePanel(node);
}
