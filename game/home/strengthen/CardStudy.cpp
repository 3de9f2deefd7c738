/*
 * Decides which skill cards the hero may learn, and on Learn takes the price and adds the card to
 * his unlocked list.
 */
#include "game/home/strengthen/CardStudy.h"

#include "game/app/Util.h"
#include "game/fight/encounters/rules/SkillCards.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/role_def.h"
#include "tables/skill_card_def.h"

std::vector<int> CardStudy::OfRole() {
	auto *role = CSV::role_def::Get(PlayerData::GetHero()->ID);
	return role ? role->skill_card_id_unlock() : std::vector<int>();
}

bool CardStudy::IsLearnt(const CSV::skill_card_def &card) {
	// Some he brings along.
	return Util::ArrayContain(PlayerData::GetHero()->UnLockSkillCardList, card.id()) || SkillCards::IsUsable(card.id());
}

bool CardStudy::IsWithinReach(const CSV::skill_card_def &card) {
	return PlayerData::GetHero()->AdvancedLv >= card.study_condition();
}

Costs CardStudy::StudyCosts(const CSV::skill_card_def &card) {
	Costs costs = Costs::Of(card.study_material_type(), card.study_material_id(), card.study_material_num());
	// Only the first cost of the row counts, for display and payment alike.
	if (costs.size() > 1) costs.resize(1);
	return costs;
}

bool CardStudy::Learn(const CSV::skill_card_def &card) {
	// Pay has to stand last: the checks before it cut the condition short, so nothing is taken for
	// a card that is known or out of reach.
	if (IsLearnt(card) || !IsWithinReach(card) || !StudyCosts(card).Pay()) return false;
	PlayerData::GetHero()->UnLockSkillCardList.push_back(card.id());
	return true;
}
