/*
 * Spends what has been earned on pets: levels first, then stars, then awakening. The same three
 * questions decide whether there is something to do and, once the player is home, what it is,
 * because the answer may have changed on the way. One call of `Play` serves one pet, or awakens at
 * one grade.
 */
#include "engine/base/Texts.h"
#include "game/fight/snapshots/CombatPower.h"
#include "game/pets/growth/advance/PetStarUp.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/pets/growth/levelup/PetLevelUp.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

/// Of his six strongest.
std::shared_ptr<Pet> Find(const std::function<bool(const Pet &)> &isSo) {
	constexpr size_t Team = 6;
	Records<Pet> pets = PlayerData::GetPetHouse();
	std::ranges::sort(pets, std::greater(), [](const auto &pet) { return CombatPower::GetCombat(*pet, false); });
	// `min` leaves a smaller house as it is: four pets stay four, where a plain resize to six
	// would append empty pointers for the search below to dereference.
	pets.resize(std::min(pets.size(), Team));
	// The list runs by falling combat power, so the match is the strongest that will do.
	auto found = std::ranges::find_if(pets, [&](const auto &pet) { return isSo(*pet); });
	return found == pets.end() ? nullptr : *found;
}

std::shared_ptr<Pet> WhoCanGrow() {
	return Find([](const Pet &pet) { return PetLevelUp::ToMax(pet).levels > 0; });
}

std::shared_ptr<Pet> WhoCanHaveAStar() {
	return Find([](const Pet &pet) {
		auto costs = PetStarUp::CostOfNext(pet);
		return costs && costs->AreMet();
	});
}

/// The first grade at which somebody can awaken without the loss of one that he has trained.
std::optional<int> GradeToAwaken() {
	// Grade 0 is a valid answer: callers ask whether the optional holds a value, not whether the
	// number is zero.
	for (int grade = 0; grade < AwakenPlans::Full; grade++)
		if (std::ranges::any_of(AwakenPlans::ForAllAt(grade), [](auto &plan) { return !plan.UsesTrained(); }))
			return grade;
	return {};
}

void Awaken(Player &player, int grade) {
	player.Note("awakens companions");
	if (!See("MainPanel/RightDown/List2/Awaken")) Tap("MainPanel/RightDown/Pet");
	Tap("MainPanel/RightDown/List2/Awaken");
	Tap("AwakenPanel/OneKeyTop");
	// Steps count from 1 on the panel and grades from 0, so grade 2 is step 3.
	Tap(Format("AwakenPanel/OneKey/Steps/{0}", grade + 1));
	Tap("AwakenPanel/OneKey/Down/All");
	Tap("AwakenPanel/OneKey/Down/Awaken");
	Tap("SmallHintPanel/True");
}

} // namespace

bool Companions::IsOffered() { return WhoCanGrow() || WhoCanHaveAStar() || GradeToAwaken(); }

/// What he has earned he puts to use at once.
bool Companions::IsUrgent() { return IsOffered(); }

bool Companions::Play(Player &player) {
	if (player.GoTo(MapIds::Home)) return false;
	if (auto pet = WhoCanGrow())
		Companion::Strengthen(player, pet);
	else if (auto pet = WhoCanHaveAStar())
		Companion::AddStar(player, pet);
	else if (auto grade = GradeToAwaken()) // somebody may have been set free or fed to another meanwhile
		Awaken(player, *grade);
	return true;
}

bool Companions::IsGoalReached() {
	return std::ranges::any_of(PlayerData::GetPetHouse(), [](const auto &pet) { return pet->awakenLv > 0; });
}
