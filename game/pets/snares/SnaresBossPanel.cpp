#include "game/pets/snares/SnaresBossPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/pets/snares/SnareResults.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/ui/Screen.h"
#include "game/units/Monster.h"
#include "tables/group_monster_grow.h"

COMPONENT_NAME(SnaresBossPanel)
static const Screen::Of<SnaresBossPanel> screen({.isFight = true});

void SnaresBossPanel::Created() {
	OnClick("True", &SnaresBossPanel::OnClickTrueBtn);
	OnClick("Ret", &SnaresBossPanel::OnClose);
}

void SnaresBossPanel::Init(std::shared_ptr<Snares> caught) {
	snares = std::move(caught);
	boss = snares && !snares->PetList.empty() ? SnareBoss::Of(snares->PetList[0]->ID) : std::nullopt;
	if (!boss) return OnClose();
	snares->BossID = boss->ID();
	At("Picture")->Show(boss->Picture() != 0);
	if (boss->Picture() != 0) Find<Image>("Picture")->sprite = LoadSprite::GetUnitPicture(boss->Picture());
	SetText("Desc", boss->Desc());
}

void SnaresBossPanel::OnClickTrueBtn() {
	if (boss) boss->Formation() ? FightFormation() : FightBeast();
}

/// The fight closes this dialog when it is over.
void SnaresBossPanel::FightBeast() {
	auto skills = Open<SkillSetPanel>();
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
	lineUp->Init_Common(
	    0, boss->Formation()->monster_gather_id(), PetProjectionType::陷阱挑战, NewFightType::陷阱挑战,
	    [self = Ref(this), level](int result) { self->FormationWasFought(result, level); }, {}, true, boss->ID(), level,
	    MostPets);
}

void SnaresBossPanel::FormationWasFought(int result, int level) {
	if (result == 1) {
		auto items = boss->WinAgainstFormation(level);
		if (auto rewards = Open<ShowRewardPanel>()) rewards->Init(items);
	} else {
		SnareResults::OfferFailDrops(*snares);
	}
	LoadPanel::ClosePanel("NewFightPanel");
	OnClose();
}

void SnaresBossPanel::OnClose() {
	SnareResults::DismissBoss();
	LoadPanel::ClosePanel(node);
}
