#include "game/fight/encounters/SkillSetPanel.h"

#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/fight/encounters/Encounter.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/fight/encounters/views/SkillList.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Screen.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "game/units/RaceInfo.h"
#include "tables/instance_event_def.h"

COMPONENT_NAME(SkillSetPanel)
SCREEN(SkillSetPanel, .world = Screen::Still, .isFight = true, .haltsHero = true)

/// Below the skills of a herd: those that follow in the same run have none (EventFight::NextMonster).
static constexpr int OnlyTheFirst = 18800, GreyedAreOffAndOnlyTheFirst = 15081;

void SkillSetPanel::Created() {
	FightPreparation::Created();
	for (auto *end : {&*Aids::given, &*Aids::declined})
		end->Add(*this, [this](AdvertisementType help) {
			if (help == AdvertisementType::伙伴饱食) AutomaticFeedCallBack();
		});
}

void SkillSetPanel::Init(std::shared_ptr<MonsterInfo> monster, int EventID, bool IsCryptMonster, bool IsRescoureMonster,
                         FightType fightType) {
	if (!Show(std::move(monster), fightType)) return;
	ThisEventID = EventID;
	MonsterIsCryptMonster = IsCryptMonster;
	MonsterIsRescoure = IsRescoureMonster;
	RaceModelInfo *team =
	    EventKind::IsOfHerd(CSV::instance_event_def::Find(EventID)) ? Encounter::TeamOf(*MInfo) : nullptr;
	int most = team ? std::max(team->Num, 1) : 1;
	SetMonsterMaxNum(most);
	bool hasGreyed = !Find<Text>("MonsterSkill/Hint")->text.empty();
	if (most > 1) SetText("MonsterSkill/Hint", Word(hasGreyed ? GreyedAreOffAndOnlyTheFirst : OnlyTheFirst));
}

void SkillSetPanel::ShowMonster(const MonsterKind &kind) {
	FightPreparation::ShowMonster(kind);
	Find<SkillList>("MonsterSkill")->ShowMonsterSkills(kind.skills, node);
}

/// A hungry pet eats first, and the player presses again. When there is no food it is offered, and the fight begins as
/// that offer closes; without an offer it begins at once.
void SkillSetPanel::OnClickFight() {
	auto pet = PetData::GetFightPet();
	bool isHungry = pet->ID != 0 && pet->FoodValue < 1;
	if (isHungry && (PetData::AutomaticFeedFightPet(*pet) || LoadPanel::PanelIsActive("AdFunctionPanel"))) return;
	AutomaticFeedCallBack();
}

void SkillSetPanel::AutomaticFeedCallBack() {
	if (auto fight = Open<FightEventPanel>())
		fight->Init(ThisEventID, MInfo, MonsterIsCryptMonster, MonsterIsRescoure, AutomaticFightNum(), ThisFightType);
	FightHasBegun();
}
