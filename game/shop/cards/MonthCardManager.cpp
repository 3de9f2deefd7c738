#include "game/shop/cards/MonthCardManager.h"

#include "game/save/GameInfoData.h"

std::vector<int> MonthCardManager::FittedSkills() {
	NotYet(); // read them from the card's own record
	std::vector<int> skills;
	for (const Json &id : GameInfoData::Me->monthCardManager["MonthCardSkillIDs"].Elements()) skills.push_back(id.Int());
	return skills;
}
