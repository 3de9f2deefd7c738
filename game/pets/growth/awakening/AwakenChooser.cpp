/*
 * Lists the fillings that one awakening slot accepts and hands the picked one to a callback. Ask
 * rebuilds the list from the plan of the other slots: the present filling, then stones, then pets.
 * Add gives each entry a cell whose tap goes through Mark, so a cell's number must stay the index
 * of its entry.
 */
#include "game/pets/growth/awakening/AwakenChooser.h"

#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/pets/PetOrder.h"
#include "game/pets/widgets/PetCell.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/units/PetData.h"

COMPONENT_NAME(AwakenChooser)

namespace {

enum : int { NoMaterial = 2373, NoCopy = 15401, NoRelative }; // texts
constexpr const char *Cells = "Scroll View/Viewport/Content";

int StonesLeft(int id, const AwakenPlan &others) {
	return BackpackModule::GetPropNum(PetData::RaceStoneType, id) - others.StoneCount(id);
}

} // namespace

void AwakenChooser::Created() {
	OnClick("True", &AwakenChooser::OnClickConfirm);
	OnClick("Ret", &AwakenChooser::Close);
}

void AwakenChooser::Ask(const AwakenPlan &others, const AwakenSlot &slot, const AwakenFilling &present,
                        std::function<void(const AwakenFilling &)> callback) {
	chosen = std::move(callback);
	node->Show(true);
	entries.clear();
	Util::RemoveChildren(At(Cells));
	if (!present.IsEmpty()) Add(present, others);

	const Pet &pet = *others.pet;
	int need = PetData::GetRaceNeedStoneCount(pet);
	// The present stones were listed above, so their kind is skipped. The max keeps out kinds with
	// nothing left even if the need is 0.
	for (int id : AwakenPlans::StoneKinds(pet))
		if (!slot.takesCopy && id != present.stones.id && StonesLeft(id, others) >= std::max(need, 1))
			Add({.stones = {id, need}}, others);

	Records<Pet> pets = PlayerData::GetPetHouse();
	// The present pet is not part of `others`, so without its own test it would be listed twice.
	std::erase_if(pets, [&](const auto &other) {
		return other == present.pet || others.Takes(other) || !AwakenPlans::Fits(pet, slot, *other);
	});
	PetOrder::AsMaterial(pets);
	for (const auto &other : pets) Add({other}, others);

	std::string asked = AwakenPlans::AskedBy(pet, slot);
	SetText("Null", entries.empty() ? Format(Word(slot.takesCopy ? NoCopy : NoRelative), asked, need) : "");
	// The first entry is the present filling if there is one, so confirming at once keeps it.
	Mark(0);
}

void AwakenChooser::Add(const AwakenFilling &filling, const AwakenPlan &others) {
	auto cell = Util::CloneObj(At("Item"), At(Cells))->Get<PetCell>();
	cell->node->name = AsText(int(entries.size()));
	if (auto [id, need] = filling.stones; filling.pet)
		cell->Show(*filling.pet);
	else
		cell->ShowOther(LoadSprite::GetMaterialSprite(PetData::RaceStoneType, id),
		                PropModule::GetPropName(PetData::RaceStoneType, id),
		                Format("{0}/{1}", StonesLeft(id, others), need));
	// Taken before the push_back below, the size is the index that the new entry gets.
	cell->OnTap([this, place = entries.size()] { Mark(place); });
	entries.push_back({filling, cell});
}

void AwakenChooser::Mark(size_t place) {
	marked = place;
	for (size_t i = 0; i < entries.size(); i++) entries[i].cell->Select(i == marked);
}

void AwakenChooser::OnClickConfirm() {
	Close();
	if (entries.empty()) return Toast(NoMaterial);
	chosen(entries[marked].filling);
}
