#include "game/modes/islands/IslandEliminateData.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/Items.h"
#include "game/items/costs/Costs.h"
#include "game/world/clock/DateRule.h"
#include "tables/island_triple_pet_def.h"

namespace IslandsPlunder {

static const IslandEliminateData::Key tilesKey("IslandEliminateData");

/// Only who was called can play.
void IslandEliminateData::Loaded() {
	for (int &pet : Lineup)
		if (!PetIsInHouse(pet)) pet = 0;
}

// Today's cards

int IslandEliminateData::GetCallPetIDByIndex(int index) const {
	return index >= 0 && index < GetCallPetCount() ? CallList[size_t(index)] : 0;
}

bool IslandEliminateData::CardIsUnLock(int index) const { return Util::ArrayContain(UnLockCallCards, index); }

void IslandEliminateData::AddUnLockCallCards(int index) {
	if (!CardIsUnLock(index)) UnLockCallCards.push_back(index);
}

void IslandEliminateData::ResetCallPetByTime() {
	if (TimeFormat::DaysSince(CallUpdateDay)) ResetCallList();
}

static const DateRule cards([] { TimeFormat::DaysSince(IslandEliminateData::Instance->CallUpdateDay); });

void IslandEliminateData::ResetCallList() {
	IsDraw = false;
	CallList.clear();
	UnLockCallCards.clear();
	ClickCallListIndexs.clear();
	CallUpdateDay = TimeFormat::GetNowDay();
	std::vector<int> others;
	for (auto &pet : CSV::island_triple_pet_def::ms_table)
		if (!PetIsInHouse(pet.id())) others.push_back(pet.id());
	for (int card = 0; card < Applicants && !others.empty(); card++) {
		auto drawn = others.begin() + RandomUtil::Range(0, int(others.size()));
		CallList.push_back(*drawn);
		others.erase(drawn);
	}
}

std::string IslandEliminateData::ResetCallTime() {
	constexpr int Day = 24 * 60;
	int left = Day - TimeFormat::GetNowHour() * 60 - Truncate(TimeFormat::GetNowMinutes());
	return TimeFormat::SetDoubleDigit(left / 60) + ":" + TimeFormat::SetDoubleDigit(left % 60);
}

bool IslandEliminateData::IsAnybodyLeft() const {
	return !std::ranges::all_of(CSV::island_triple_pet_def::ms_table,
	                            [&](auto &pet) { return PetIsInHouse(pet.id()); });
}

static bool Pay() { return Costs{{Items::Gold.type, Items::Gold.id, IslandEliminateData::Price}}.Pay(); }

bool IslandEliminateData::CallPet(int index) {
	int petID = GetCallPetIDByIndex(index);
	if (petID == 0 || PetIsInHouse(petID) || !Pay()) return false;
	AddPetToHouse(petID);
	IsDraw = true;
	return true;
}

bool IslandEliminateData::BuyOtherCards() {
	if (!HasOtherCards() || !Pay()) return false;
	ResetCallList();
	return true;
}

bool IslandEliminateData::PetIsInHouse(int PetID) const { return Util::ArrayContain(PetHouse, PetID); }

void IslandEliminateData::AddPetToHouse(int PetID) {
	if (!PetIsInHouse(PetID)) PetHouse.push_back(PetID);
}

// Who plays

const CSV::island_triple_pet_def *IslandEliminateData::LineUpPet(int index) const {
	int petID = GetLineUpPetByIndex(index);
	return petID == 0 ? nullptr : CSV::island_triple_pet_def::Get(petID);
}

bool IslandEliminateData::AddLineup(int petID) {
	auto place = std::ranges::find(Lineup, 0);
	if (place == Lineup.end()) return false;
	*place = petID;
	return true;
}

bool IslandEliminateData::PetIsLineUp(int petID) const { return Util::ArrayContain(Lineup, petID); }

} // namespace IslandsPlunder
