/*
 * Keeps the hero's carried cards in step with the passive skills that he and his pet have. The
 * role's row says which cards exist for him, and the hero's record says which he has unlocked and
 * carries. Toggle changes the card list and both skill lists together, while TeachPet builds the
 * pet's list anew from the cards.
 */
#include "game/fight/encounters/rules/SkillCards.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/config/GamePara.h"
#include "game/fight/encounters/rules/SkillModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/role_def.h"
#include "tables/skill_card_def.h"
#include "tables/system_mall_function_def.h"

#include <algorithm>

/// A list that begins with 0 is none.
static std::vector<int> Listed(CSV::Ints ids) { return ids.empty() || ids[0] == 0 ? std::vector<int>() : ids; }

static void AddSkills(std::vector<int> &skills, CSV::Ints ids) {
	// Adds a skill even if it is there already. Two cards with skill 7 put it in twice, so that
	// setting one aside still leaves the other's.
	for (int id : Listed(ids)) skills.push_back(id);
}

/// One of each: another card may give the same skill.
static void RemoveSkills(std::vector<int> &skills, CSV::Ints ids) {
	for (int id : Listed(ids))
		if (auto found = std::ranges::find(skills, id); found != skills.end()) skills.erase(found);
}

std::vector<int> SkillCards::All() {
	auto *role = CSV::role_def::Get(PlayerData::GetHero()->ID);
	std::vector<int> cards = role ? Listed(role->skill_card_id()) : std::vector<int>();
	// Cards without a row of their own are left out, so whoever shows the list can look each one
	// up.
	std::erase_if(cards, [](int card) { return !CSV::skill_card_def::Get(card); });
	return cards;
}

bool SkillCards::IsUsable(int card) {
	const HeroInfo &hero = *PlayerData::GetHero();
	auto *role = CSV::role_def::Get(hero.ID);
	for (int i = 0; role && i < role->skill_card_id().size(); i++)
		if (role->skill_card_id()[i] == card)
			return role->skill_card_is_use()[i] == 1 || Util::ArrayContain(hero.UnLockSkillCardList, card);
	return false;
}

bool SkillCards::IsCarried(int card) { return Util::ArrayContain(PlayerData::GetHero()->AssembleSkillCardList, card); }

int SkillCards::Carried() { return int(PlayerData::GetHero()->AssembleSkillCardList.size()); }

float SkillCards::Limit() {
	constexpr int CardSlots = 15;
	return GamePara(CardSlots) + float(FileSaveData::Me->GProperty.functionAccess.CardLimit);
}

std::string SkillCards::Description(const CSV::skill_card_def &card) {
	constexpr int Mastered = 11200;
	std::string text = DescFormat::GetDesc(card.desc());
	auto *mastery = CSV::system_mall_function_def::Find(card.mall_function_id());
	bool isBought =
	    std::ranges::any_of(Listed(card.role_skill_id()), [](int id) { return PassiveSkill(id).IsBought(); });
	// The extra line needs both one bought skill among the hero's skills of this card and a row
	// that describes the purchase.
	return isBought && mastery ? text + "\n" + Format(Word(Mastered), DescFormat::GetDesc(mastery->desc())) : text;
}

void SkillCards::Toggle(int card) {
	auto *row = CSV::skill_card_def::Get(card);
	if (!row) return;
	HeroInfo &hero = *PlayerData::GetHero();
	auto pet = PetData::GetFightPet();
	// The erase tells by its count whether the card was carried, so one step both tests and
	// removes it.
	if (std::erase(hero.AssembleSkillCardList, card)) {
		RemoveSkills(hero.SkillList, row->role_skill_id());
		RemoveSkills(pet->SkillList, row->pet_skill_id());
	} else if (float(Carried()) < Limit()) {
		hero.AssembleSkillCardList.push_back(card);
		AddSkills(hero.SkillList, row->role_skill_id());
		AddSkills(pet->SkillList, row->pet_skill_id());
	}
}

void SkillCards::TeachPet() {
	auto pet = PetData::GetFightPet();
	// Cleared first, so that skills do not pile up when this is called again. The hero's own list
	// is left alone.
	pet->SkillList.clear();
	for (int card : PlayerData::GetHero()->AssembleSkillCardList)
		if (auto *row = CSV::skill_card_def::Get(card)) AddSkills(pet->SkillList, row->pet_skill_id());
}
