/*
 * Fills the panel beside the pet list from one pet's record and the table row of its species. Show
 * is the only way in: it looks up the row, caps the growth value, and then hands pet and row to
 * three helpers for attributes, facts and kinds, before it sets the portrait, skill and lock
 * itself. Nothing is kept between calls, so a changed pet has to be shown again.
 */
#include "game/pets/house/PetDetails.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/AttributeNames.h"
#include "game/pets/growth/PetFeeding.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetCell.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/pets/widgets/PetSkillBox.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/Uncovered.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

COMPONENT_NAME(PetDetails)

namespace {
enum : int { Size = 2404, ReachAtHome = 2438, SizeAtHome = 2443 };
}

void PetDetails::Show(const std::shared_ptr<Pet> &pet, PetProjectionType fighting) {
	auto *species = CSV::pet_def::Get(pet->ID);
	// Without a table row nothing is touched, and the panel goes on showing what it showed before.
	if (!species) return;
	// Growth is stored as text, so it is compared as a number and written back as text. This
	// changes the pet itself and not just the display: with a limit of 1.5, a stored 1.62 becomes
	// 1.5. It must come before ShowFacts, which prints the stored text.
	if (ToFloat(pet->StarGrowVauleString) > species->grow_limit())
		pet->StarGrowVauleString = AsText(species->grow_limit());
	ShowAttributes(*pet, *species, fighting);
	ShowFacts(pet, *species);
	ShowKinds(*species);
	Find<PetPortrait>("Pet")->Show(*pet);
	Find<PetSkillBox>("Skill")->Show(pet, true);
	Find<Image>("Lock/Icon")->sprite = LoadSprite::GetCommen(pet->IsLock ? "Lock_1" : "Lock_2");
}

void PetDetails::ShowFacts(const std::shared_ptr<Pet> &pet, const CSV::pet_def &species) {
	SetText("Growth", Word(PetWords::GrowthIs) + Format("{0}/{1}", pet->StarGrowVauleString, species.grow_limit()));
	// The closure owns what it reads, a shared pointer and a copied number, so it does not lean on
	// the species reference of this call.
	Uncovered::Keep(Find<Text>("Food"), [pet, most = species.food_load()] {
		return PetTexts::Labelled(Word(PetWords::Food), Format("{0}/{1}", pet->FoodValue, most)) +
		       Word(Words::OpenBracket) +
		       PetTexts::Labelled(Word(PetWords::Fodder), AsText(PetFeeding::FodderAtHand(*pet))) +
		       Word(Words::CloseBracket);
	});
	SetText("Weight", PetTexts::Labelled(Word(PetWords::Carries), AsText(PetData::GetPetWeight(*pet))));
}

void PetDetails::ShowKinds(const CSV::pet_def &species) {
	Find<Image>("AttackKind/Icon")->sprite = LoadSprite::GetPetAtkTypeIcon(species.atk_type());
	// The kind is added to the first word's number, so these words must stand in the order of the
	// atk_type values.
	SetText("AttackKind/Text", Word(PetWords::AttackKinds + species.atk_type()));
	Find<Image>("Kind/Icon")->sprite = LoadSprite::GetPetTypeIcon(species.type());
	SetText("Kind/Text", PetData::GetPetTypeDesc(species.id()));
	ShowRace(At("Race/Icon"), species.id());
	SetText("Race/Text", PetData::GetPetRaceName(species.id()));
}

void PetDetails::ShowAttributes(Pet &pet, const CSV::pet_def &species, PetProjectionType fighting) {
	auto value = [&](int id) { return PetData::GetBaseAttrib(pet, id, true); };
	// The bonus depends on the line-up passed in and is added to attack and defence alone.
	auto [attack, defence] = PetDuty::BonusOf(pet, fighting);
	// Decides the last two lines: a pet that stays at home shows its home vision and an area of x
	// by y, another its group attack vision and a size of 1 by group_grid.
	bool guards = PetDuty::StaysAtHome(pet);
	const std::pair<std::string, std::string> lines[] = {
	    {AttributeName(Attributes::Hp), AsText(Truncate(value(Attributes::Hp)))},
	    {AttributeName(Attributes::AttackSpeed), Fixed(value(Attributes::AttackSpeed), 0)},
	    {PetTexts::Bare(PetWords::AttackIs), Fixed(attack + PetData::GetPetAtt(pet, true), 0)},
	    {PetTexts::Bare(PetWords::DefenceIs), Fixed(defence + PetData::GetPetDefend(pet, true), 0)},
	    guards ? std::pair(Word(ReachAtHome), Fixed(value(Attributes::HomeVision), 0))
	           : std::pair(Word(PetWords::Reach), AsText(PetData::GetPetGroupAttackVision(pet))),
	    guards
	        ? std::pair(Word(SizeAtHome), Format("{0}×{1}", species.operation_scope_x(), species.operation_scope_y()))
	        : std::pair(Word(Size), Format("1×{0}", species.group_grid())),
	};
	// The text nodes are named "1" to "6", so the order of the lines above decides where each
	// appears.
	int place = 1;
	for (const auto &[label, text] : lines)
		At("Attributes")->Find<Text>(AsText(place++))->text = PetTexts::Labelled(label, text);
}
