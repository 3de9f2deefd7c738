/*
 * Awakens one pet with materials that the player puts into its slots by hand. ShowList fills the
 * grid, and Choose makes a pet current and resets `slots` and `fillings`, which run in parallel. A
 * tapped slot opens the chooser with a plan of the other slots, and the answer goes into
 * `fillings` and redraws them. Once none is empty, OnClickAwaken makes a plan of them, asks first
 * if a trained pet is in it, and Awaken carries it out and refreshes the page.
 */
#include "game/pets/growth/awakening/SingleAwakening.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/pets/PetOrder.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetGains.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/PetData.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"

#include <cmath>
#include <map>

COMPONENT_NAME(SingleAwakening)

namespace {

enum : int {
	Takes = 136,
	LevelCap = 2356,
	Attack = 2358,
	Defence = 2359,
	Health = 2360,
	FullyAwakened = 2364,
	OnlyAtHome = 2745,
	Comma = 5702
};

/// Of the pets that could be awakened now, the most levelled one of each species and level.
Records<Pet> WorthALook(const Records<Pet> &pets) {
	std::map<std::pair<int, int>, std::shared_ptr<Pet>> strongest;
	for (const auto &pet : pets) {
		// A new group starts as null and stays so if none of its pets can be awakened, hence the
		// test below.
		auto &best = strongest[{pet->awakenLv, pet->ID}];
		// IsAwaken searches the house, so it comes last and only for a pet that would win. With
		// strengthening levels 10, 30 and 20, where the 30 cannot be awakened, the 20 is kept.
		if ((!best || pet->StarStrengthenLV > best->StarStrengthenLV) && AwakenPlans::IsAwaken(pet)) best = pet;
	}
	Records<Pet> notable;
	for (const auto &[group, pet] : strongest)
		if (pet) notable.push_back(pet);
	return notable;
}

std::string CostText(const Pet &pet, const std::vector<AwakenSlot> &slots) {
	std::vector<std::string> materials;
	// A slot without words is left out, or the joined text would have a stray comma.
	for (const AwakenSlot &slot : slots)
		if (std::string asked = AwakenPlans::AskedBy(pet, slot); !asked.empty()) materials.push_back(asked);
	return PetTexts::Labelled(Word(Takes), Join(materials, Word(Comma)));
}

void ShowAtLevel(PetCell &cell, int petID, int awakenLv) {
	cell.ShowOther(LoadSprite::GetMaterialSprite(PropType::Pet, petID), "", PetTexts::AwakeningName(awakenLv),
	               PetData::GetPetColor(awakenLv));
}

} // namespace

void SingleAwakening::Created() {
	grid = Find<PetGrid>("Pets");
	grid->tapped = [this](const auto &pet) { Choose(pet); };
	OnClick("Right/Down/Awaken", &SingleAwakening::OnClickAwaken);
}

void SingleAwakening::Begin(std::shared_ptr<Pet> pet) {
	ShowList();
	// This is the list that ShowList has just put into the grid, so that call has to come first.
	const Records<Pet> &listed = grid->Pets();
	if (!pet && !listed.empty()) pet = listed.front();
	// A pet that is not listed, such as a fully awakened one, is not chosen; the page then opens
	// with none.
	Choose(Util::ArrayContain(listed, pet) ? pet : nullptr);
	grid->Reveal(currentSelectPet);
}

void SingleAwakening::ShowList() {
	Records<Pet> pets = PlayerData::GetPetHouse();
	PetOrder::ForAwakening(pets);
	std::erase_if(pets,
	              [](const auto &pet) { return pet->awakenLv >= AwakenPlans::Full || !CSV::pet_def::Find(pet->ID); });
	grid->Show(pets, PetTexts::WhyNone(PetWords::NoneToAwaken));
	grid->Blink(WorthALook(pets));
}

void SingleAwakening::Choose(std::shared_ptr<Pet> pet) {
	currentSelectPet = std::move(pet);
	grid->Select({currentSelectPet});
	At("Right")->Show(bool(currentSelectPet));
	// An empty grid already says why it is empty, so the hint to choose appears only when there is
	// something to choose from.
	SetText("Null", currentSelectPet || grid->Pets().empty() ? "" : Word(PetWords::NoneChosen));
	if (!currentSelectPet) return;

	auto asked = AwakenPlans::Slots(*currentSelectPet);
	slots = asked.value_or(std::vector<AwakenSlot>());
	// One empty filling per slot: the same index means the same slot in both lists and in the
	// strip. Earlier fillings are dropped, as they were picked for another pet or level.
	fillings.assign(slots.size(), {});
	bool isHome = AwakenPlans::HeroIsHome(), isFull = currentSelectPet->awakenLv >= AwakenPlans::Full;
	SetText("Right/Notice", !isHome ? Word(OnlyAtHome) : isFull ? Word(FullyAwakened) : "");
	At("Right/Down")->Show(isHome && asked);
	ShowPet();
	ShowGains();
	ShowSlots();
}

void SingleAwakening::ShowPet() {
	const Pet &pet = *currentSelectPet;
	auto portrait = Find<PetPortrait>("Right/Pet");
	portrait->Show(pet);
	portrait->SetName(PetTexts::AwakeningName(pet.awakenLv) + "·" + PetTexts::Name(pet.ID));
	At("Right/Step")->Show(pet.awakenLv < AwakenPlans::Full);
	// A fully awakened pet has no next level to draw.
	if (pet.awakenLv >= AwakenPlans::Full) return;
	ShowAtLevel(*Find<PetCell>("Right/Step/Now"), pet.ID, pet.awakenLv);
	ShowAtLevel(*Find<PetCell>("Right/Step/Next"), pet.ID, pet.awakenLv + 1);
}

void SingleAwakening::ShowGains() {
	Pet &pet = *currentSelectPet;
	// Never beyond Full: level 4 gives 5, and level 5 gives 5 again. In that second case `next`
	// equals the present level, and `gain` leaves out the later value.
	int next = std::min(pet.awakenLv, AwakenPlans::Full - 1) + 1;
	auto [attack, defence] = PetDuty::BonusOf(pet);
	auto gain = [&](int word, float now, float then) {
		return PetGain(PetTexts::Bare(word), now, next > pet.awakenLv ? std::optional(then) : std::nullopt);
	};
	auto attribute = [&](int word, int id, float (*whole)(float)) { // as the list of companions shows it
		// Star, growth and strengthening level are passed on as they are, so the difference shown
		// comes from awakening alone.
		float now = PetData::GetBaseAttrib(pet, id, true);
		return gain(word, whole(now),
		            whole(PetData::GetNextLvFightBaseAttrib(pet, pet.StarStrengthenLV, pet.StarLv,
		                                                    ToFloat(pet.StarGrowVauleString), next, id, true)));
	};
	std::vector gains{gain(LevelCap, float(PetData::GetPetLvUpperLimit(pet, pet.awakenLv)),
	                       float(PetData::GetPetLvUpperLimit(pet, next)))};
	if (!PetDuty::StaysAtHome(pet)) {
		// The reach is worked out from a whole pet, so the later value needs a copy with the level
		// raised.
		Pet awakened = pet;
		awakened.awakenLv = next;
		gains.push_back(gain(PetWords::Reach, float(PetData::GetPetGroupAttackVision(pet)),
		                     float(PetData::GetPetGroupAttackVision(awakened))));
	}
	// The same bonus is added on both sides and so does not alter the difference.
	gains.push_back(gain(Attack, PetData::GetPetAtt(pet, true) + attack, PetData::GetPetNextAwakenAtt(pet) + attack));
	gains.push_back(
	    gain(Defence, PetData::GetPetDefend(pet, true) + defence, PetData::GetPetNextAwakenDefend(pet) + defence));
	gains.push_back(attribute(Health, Attributes::Hp, std::trunc));
	gains.push_back(attribute(PetWords::AttackSpeed, Attributes::AttackSpeed, std::round));
	Find<PetGains>("Right/Gains")->Show(gains);
}

// The materials

void SingleAwakening::ShowSlots() {
	// Asked once for all slots, because it searches the house. It ignores what the player has
	// already put in.
	bool couldBeFilled = AwakenPlans::IsAwaken(currentSelectPet).has_value();
	auto strip = Find<PetStrip>("Right/Down/Slots");
	strip->Clear();
	for (size_t i = 0; i < slots.size(); i++) {
		auto cell = strip->Add();
		ShowSlot(*cell, i, couldBeFilled);
		cell->OnTap([this, i] { OnClickSlot(i); });
	}
	SetText("Right/Down/Cost", CostText(*currentSelectPet, slots));
	// Redrawn with the slots, since each filling can change whether anything still stands in the
	// way.
	ShowAsReady(At("Right/Down/Awaken"), !WhyNotAwaken());
}

void SingleAwakening::ShowSlot(PetCell &cell, size_t index, bool couldBeFilled) const {
	constexpr float Faint = 0.45f;
	const auto &[pet, stones] = fillings[index];
	auto [takesCopy, awakenLv] = slots[index];
	if (pet) {
		cell.Show(*pet);
	} else if (stones.id != 0) {
		cell.ShowOther(LoadSprite::GetMaterialSprite(PetData::RaceStoneType, stones.id), "", AsText(stones.num));
	} else {
		const Sprite *wanted = takesCopy ? LoadSprite::GetMaterialSprite(PropType::Pet, currentSelectPet->ID)
		                                 : LoadSprite::GetCommen("Null_" + AsText(awakenLv));
		cell.ShowWanted(wanted, PetData::GetPetColor(awakenLv).WithAlpha(Faint));
		if (couldBeFilled) cell.Blink(true);
	}
	cell.Select(!fillings[index].IsEmpty());
}

// The plan made of all fillings but one. An index past the end leaves none out, which is how
// OnClickAwaken gets the full plan.
AwakenPlan SingleAwakening::PlanWithout(size_t index) const {
	AwakenPlan plan{currentSelectPet};
	for (size_t i = 0; i < fillings.size(); i++) {
		if (i == index) continue;
		if (fillings[i].pet) plan.materials.push_back(fillings[i].pet);
		// Stones of one kind are merged: two slots with 3 each become a single entry of 6, as
		// StoneCount reads only the first match.
		if (fillings[i].stones.id != 0) plan.AddStones(fillings[i].stones);
	}
	return plan;
}

void SingleAwakening::OnClickSlot(size_t index) {
	chooser->Ask(PlanWithout(index), slots[index], fillings[index], [this, index](const AwakenFilling &filling) {
		fillings.at(index) = filling;
		ShowSlots();
	});
}

int SingleAwakening::WhyNotAwaken() const {
	constexpr int PutInFirst = 13560;
	// Zero means ready, and a text otherwise. With no slots at all this holds too.
	if (std::ranges::none_of(fillings, &AwakenFilling::IsEmpty)) return 0;
	// Tells apart materials that are there but not put in from materials that are lacking.
	return AwakenPlans::IsAwaken(currentSelectPet) ? PutInFirst : int(Costs::NotEnough);
}

void SingleAwakening::OnClickAwaken() {
	if (int why = WhyNotAwaken()) return Toast(why);
	AwakenPlan plan = PlanWithout(fillings.size());
	if (!plan.UsesTrained()) return Awaken(plan);
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), AwakenPlans::Question(true), [self = Ref(this), plan] {
			if (self) self->Awaken(plan);
		});
}

void SingleAwakening::Awaken(const AwakenPlan &plan) {
	// Looked up before the awakening raises the level, so the report names the level that was left
	// beside the new number.
	auto *step = CSV::pet_awake_def::Get(plan.pet->awakenLv);
	if (!step || !AwakenPlans::Awaken({&plan, 1})) return Toast(Costs::NotEnough);
	ShowList();
	// Chosen directly and not through Begin, so a pet that has just reached Full stays in view
	// although the list has dropped it.
	Choose(plan.pet);
	Run(Shine());
	Toast(PetWords::Awakened);
	awakened();
	TalkingDataMoudle::GameMonitorByKeyValuePair("伙伴觉醒", PetTexts::ForReports(step->name()),
	                                             AsText(plan.pet->awakenLv));
}

/// Rays spread behind the pet and fade.
Task SingleAwakening::Shine() {
	constexpr float Lasts = 0.9f, Turn = 60;
	auto rays = Find<Image>("Right/Rays");
	// `part` runs from 0 to 1 while the rays last. Halfway, at 0.5, the opacity is 0.75, the scale
	// 1.1 and the turn 30.
	for (float part = 0; part < 1; part += Clock::RealStep() / Lasts) {
		rays->color.a = 1 - part * part;
		rays->node->scale = Vec3(1, 1, 1) * (0.6f + part);
		rays->node->angles.z = Turn * part;
		co_await NextFrame();
	}
	// The last frame drawn has a `part` below 1 and so leaves a faint trace, which this removes.
	rays->color.a = 0;
}
