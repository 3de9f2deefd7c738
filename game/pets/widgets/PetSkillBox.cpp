/*
 * Shows one of two things in the same box: the formation skill of a pet, or the manner of one that
 * stays at home. Show decides which of them applies and Fill writes it; when there is neither, a
 * text takes the place of the box.
 */
#include "game/pets/widgets/PetSkillBox.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/SkillGroupInfoPanel.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/PetData.h"
#include "tables/group_skill_set_def.h"
#include "tables/pet_def.h"

COMPONENT_NAME(PetSkillBox)
SCREEN(PetSkillBox, .taps = Screen::Free)

static constexpr int NoSkill = 2417; // a text

void PetSkillBox::Show(const std::shared_ptr<Pet> &pet, bool isOwned) {
	auto *species = CSV::pet_def::Find(pet->ID);
	bool guards = PetDuty::StaysAtHome(*pet);
	// A pet that stays at home gets no skill here even if its species has one. As a manner is read
	// only for such pets, at most one of the two is ever set.
	auto *skill = species && !guards ? CSV::group_skill_set_def::Find(species->group_skill_set()) : nullptr;
	int manner = species && guards ? species->pet_ai_type() : 0;
	// A manner of 0 counts as none.
	At("Skill")->Show(skill || manner);
	SetText("Null", skill || manner ? "" : Word(NoSkill));
	if (skill)
		Fill(LoadSprite::GetNewFightSkillPic(skill->res_id()), DescFormat::GetDesc(skill->name()),
		     DescFormat::GetDesc(skill->desc()));
	if (manner)
		Fill(LoadSprite::GetPetAIIcon(manner), PetData::GetAIDesc(manner), DescFormat::GetDesc(species->pet_ai_desc()));
	// Set replaces the handler of the pet shown before, so showing another pet does not leave two
	// handlers on the button. The captured pointer keeps this pet alive for as long as the button
	// may open its pop-up.
	Find<Button>("Skill/InfoBtn")->click.Set([pet, isOwned] {
		if (auto info = Open<SkillGroupInfoPanel>()) info->Init(pet, isOwned);
	});
}

void PetSkillBox::Fill(const Sprite *icon, std::string name, std::string desc) {
	Find<Image>("Skill/Icon")->sprite = icon;
	SetText("Skill/Name", std::move(name));
	SetText("Skill/Desc", std::move(desc));
}
