/*
 * Serves the places for travelling pets of two modes behind one interface: the type given at
 * construction decides which saved list of unlocked places, which list of pets and which state on
 * a pet is read or changed. The object holds nothing else, so copies are cheap and agree with each
 * other. Callers count places from 0, while the tables and the saved lists count from 1; the code
 * adds one wherever it crosses over. Add and Remove end in Refresh, which brings the lists up to
 * date.
 */
#include "game/modes/expedition/outing/TravelSlots.h"

#include "game/app/text/DescFormat.h"
#include "game/items/dialogs/CommonUnLockPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "tables/instance_slot_def.h"
#include "tables/survive_slot_def.h"

#include <algorithm>

namespace {

constexpr int AlwaysOpen = 0, TakesItems = 5; ///< types of conditions

GoOutConfigurationData &Outing() { return *GameInfoData::Me->goOutConfigurationData; }

/// Both tables have the same columns, and number the places from 1.
template<class Answer>
auto Ask(ScenarioType type, int place, Answer &&answer) -> decltype(answer(*CSV::instance_slot_def::Get(1))) {
	if (type == ScenarioType::新副本) {
		if (auto *row = CSV::survive_slot_def::Find(place + 1)) return answer(*row);
	} else if (auto *row = CSV::instance_slot_def::Find(place + 1)) {
		return answer(*row);
	}
	// Without a row the answer is the empty value of its type: such a place is not open by itself,
	// not for sale, and Refresh takes it off the list.
	return {};
}

} // namespace

// Places

std::vector<int> &TravelSlots::Unlocked() const {
	return IsExpedition() ? OutMapSystem::Instance->UnLockSlotList : Outing().UnLockSlotList;
}

bool &TravelSlots::IsArranged() const {
	return IsExpedition() ? OutMapSystem::Instance->outBackpack.PetIsPort : Outing().PetIsPort;
}

void TravelSlots::Refresh() const {
	IsExpedition() ? PetData::NewMapPetUp() : PetData::OutPetUp();
	for (int place = 0; place < Count; place++) {
		// A place that was bought must stay, whatever its conditions say now, so the ones for sale
		// are left out. The others are judged afresh and can also close again.
		if (IsForSale(place)) continue;
		bool isOpen = Ask(type, place, [](const auto &row) {
			return UnLcokCondition::ConditionIsFinish(row.unlock_type(), row.unlock_para1(), row.unlock_para2(),
			                                          row.unlock_para3(), row.unlock_type_is_all(),
			                                          OperationPlace::Normal);
		});
		if (isOpen)
			Unlock(place);
		else
			std::erase(Unlocked(), place + 1);
	}
}

bool TravelSlots::IsOpen(int place) const {
	bool isAlways = Ask(
	    type, place, [](const auto &row) { return !row.unlock_type().empty() && row.unlock_type()[0] == AlwaysOpen; });
	// Place 2 is looked up as 3 in the saved list.
	return isAlways || WorldRecords::Has(Unlocked(), place + 1);
}

bool TravelSlots::IsForSale(int place) const {
	return Ask(type, place, [](const auto &row) { return std::ranges::count(row.unlock_type(), TakesItems) > 0; });
}

std::string TravelSlots::UnlockDesc(int place) const {
	std::string text;
	// The text leaves through the captured variable; the returned true merely gives Ask a type of
	// answer. A missing row leaves the text empty.
	Ask(type, place, [&](const auto &row) {
		text = DescFormat::GetDesc(row.unlock_desc());
		return true;
	});
	return text;
}

void TravelSlots::OfferUnlocking(int place, std::function<void()> unlocked) const {
	Ask(type, place, [&](const auto &row) {
		// The purchase is confirmed later, when this object may be gone, so the handler keeps a
		// copy of it.
		if (auto offer = Open<CommonUnLockPanel>())
			offer->Init(row, row.id(), [self = *this, place, unlocked](int) {
				self.Unlock(place);
				unlocked();
			});
		return true;
	});
}

void TravelSlots::Unlock(int place) const { WorldRecords::AddOnce(Unlocked(), place + 1); }

// Pets

Records<Pet> &TravelSlots::Pets() const {
	return IsExpedition() ? OutMapSystem::Instance->outBackpack.petList : Outing().PetList;
}

int TravelSlots::GetUpPetNum() const {
	return int(std::ranges::count_if(Pets(), [](const auto &pet) { return pet->ID > 0; }));
}

bool TravelSlots::Travels(const Pet &pet) const { return pet.ProjectionDataDic->Contains(KeyOf(LineUpKey())); }

std::shared_ptr<Pet> TravelSlots::Traveller(int place) const {
	for (const auto &pet : PlayerData::GetPetHouse()) {
		const PetStateData &state = IsExpedition() ? pet->petStateData2 : pet->petStateData;
		if (pet->ID > 0 && state.StateType != 0 && state.SlotIndex == place && Travels(*pet)) return pet;
	}
	return nullptr;
}

bool TravelSlots::Add(const std::shared_ptr<Pet> &pet) const {
	enum States : int { OnOuting = 1, OnExpedition };
	for (int place = 0; place < Count; place++) {
		// The first place that is open and free is taken: with 0 to 2 open and 0 taken, the pet
		// gets place 1. Its state must say so, because Traveller finds it by that.
		if (!IsOpen(place) || Traveller(place)) continue;
		(IsExpedition() ? pet->petStateData2 : pet->petStateData) = {IsExpedition() ? OnExpedition : OnOuting, place};
		PetData::PetUp(*pet, LineUpKey(), 0, 0);
		IsArranged() = false;
		Refresh();
		return true;
	}
	return false;
}

void TravelSlots::Remove(int place) const {
	IsExpedition() ? PetData::NewMapPetDown(place) : PetData::OutPetDown(place);
	Refresh();
}
