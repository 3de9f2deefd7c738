/*
 * Keeps what the hero carries on an expedition: a list of items with weight, a list of companions
 * who raise the limit, and a separate list of rewards that is not weighed. Putting in does not
 * test the weight, so callers that mind it ask GetRoomFor or CanCarry first. Where filled vessels
 * are taken out, ReturnContainer puts the empty ones back through DropProp_OutMap.
 */
#include "game/modes/expedition/OutBackpack.h"

#include "engine/base/Random.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropTables.h"
#include "game/items/ItemProtection.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/ListenMouseClick.h"
#include "game/units/PetData.h"
#include "game/world/clock/TimeSchedule.h"

#include <algorithm>
#include <cmath>

namespace {

/// Drinking leaves the vessel.
constexpr ItemKind FilledVessel{PropType::Food, 318}, EmptyVessel{8, 70018};
/// Weights are tenths, and sums of them are off by less than this: 199.8 and 0.2 are 200.
constexpr float Rounding = 0.01f;

auto Is(int type, int id) {
	return [=](const std::shared_ptr<PropInfo> &prop) { return prop->Type == type && prop->ID == id; };
}

} // namespace

// How much it holds

float OutBackpack::GetLoadWeight() const {
	float load = float(weight);
	// A companion that has fallen still adds to the limit, since only its ID is tested.
	for (const auto &pet : petList)
		if (pet->ID > 0) load += float(PetData::GetPetWeight(*pet));
	return load;
}

float OutBackpack::GetPropWeight() const {
	float load = 0;
	for (const auto &prop : propList) load += PropModule::GetPropWeight(prop->Type, prop->ID) * float(prop->Num);
	return load;
}

int OutBackpack::GetRoomFor(int type, int id) const {
	// With 199.8 of 200 used, a piece of 0.2 finds a room of about 0.21 and fits once; without the
	// allowance a float error could make that 0. An overloaded bag gives 0.
	float each = PropModule::GetPropWeight(type, id), room = GetLoadWeight() - GetPropWeight() + Rounding;
	if (each <= 0) return NumFormat::Largest;
	return std::max(Truncate(std::floor(room / each)), 0);
}

bool OutBackpack::CanCarry(float more) const {
	// Something weightless may be added even to an overloaded bag.
	return more < Rounding || GetPropWeight() + more < GetLoadWeight() + Rounding;
}

int OutBackpack::GetPropCount(int type, int id) const {
	if (type == PropType::Pet) return int(std::ranges::count(petList, id, &Pet::ID));
	int count = 0;
	for (const auto &prop : propList)
		if (Is(type, id)(prop)) count = NumFormat::Sum(count, std::max(prop->Num, 0));
	return count;
}

// Putting in

void OutBackpack::DropProp_OutMap(int type, int ID, int count) {
	if (count < 1) return;
	// Each gets a record of its own, as two pieces can be worn differently: three pieces make
	// three entries, not one with Num 3.
	if (type == PropType::Pet || type == PropType::Equipment) {
		for (int i = 0; i < count; i++)
			if (auto one = PropModule::CreatProp(type, ID, 1)) DropProp_OutMap(one);
	} else if (auto prop = PropModule::CreatProp(type, ID, count)) {
		DropProp_OutMap(prop);
	}
}

void OutBackpack::DropProp_OutMap(const std::shared_ptr<PropInfo> &propInfo) {
	if (propInfo->Type == PropType::Gold) return OutMapUtil::DropReward(propInfo->Type, propInfo->ID, propInfo->Num);
	if (propInfo->Type == PropType::Pet) {
		for (int i = 0; i < propInfo->Num; i++)
			if (auto pet = PetData::CreatPet(propInfo->ID)) petList.push_back(pet);
	} else if (propInfo->Type != PropType::Equipment && propInfo->Num > 0) {
		// Amounts are merged into a stack that is already there, and the record passed in is then
		// not the one in the bag.
		auto same = std::ranges::find_if(propList, Is(propInfo->Type, propInfo->ID));
		if (same == propList.end())
			propList.push_back(propInfo);
		else
			(*same)->Num = NumFormat::Sum((*same)->Num, propInfo->Num);
	} else if (propInfo->Durable > 0) {
		// A piece of equipment without durability is not put in.
		propList.push_back(propInfo);
	}
	TaskbarModule::UpdateTaskbarState_Type5(propInfo->Type, propInfo->ID, propInfo->Num);
	TimeSchedule::KeepGains();
}

// Taking out

void OutBackpack::DeleteProp(int type, int id, int count) {
	ListenMouseClick::NoteCost();
	int left = count;
	std::erase_if(propList, [&](const auto &prop) {
		if (left <= 0 || !Is(type, id)(prop)) return false;
		int taken = std::clamp(prop->Num, 0, left);
		left -= taken;
		return (prop->Num -= taken) <= 0;
	});
	// Only what was really taken counts: 5 asked for and 3 there give 3 vessels. This can add to
	// propList, so it has to wait until erase_if is done.
	ReturnContainer(type, id, count - left);
}

bool OutBackpack::DeleteProp(std::shared_ptr<PropInfo> propInfo, int count) {
	ListenMouseClick::NoteCost();
	// Equipment is matched by the very record and goes whatever the count; other items are matched
	// by type and ID.
	if (propInfo->Type == PropType::Equipment) return std::erase(propList, propInfo) > 0;
	auto found = std::ranges::find_if(propList, Is(propInfo->Type, propInfo->ID));
	if (found == propList.end()) return false;
	int taken = std::clamp(count, 0, std::max((*found)->Num, 0));
	if (((*found)->Num -= taken) < 1) propList.erase(found);
	ReturnContainer(propInfo->Type, propInfo->ID, taken);
	return true;
}

void OutBackpack::ReturnContainer(int type, int id, int count) {
	if (ItemKind{type, id} == FilledVessel) DropProp_OutMap(EmptyVessel.type, EmptyVessel.id, count);
}

Records<PropInfo> OutBackpack::LossShop() {
	constexpr int Most = 5;
	Records<PropInfo> lost, candidates;
	std::ranges::copy_if(propList, std::back_inserter(candidates), [](const auto &prop) {
		return prop->Num > 0 && ItemProtection::CanBeLost(prop->Type, prop->ID);
	});
	for (int i = 0; i < Most && !candidates.empty(); i++) {
		// The draw goes by stack, so a single item is as likely as a pile of 50. Candidates share
		// their records with the bag, so the bag's amount falls as well.
		auto prop = candidates[size_t(Random::Range(0, int(candidates.size())))];
		DropTables::Merge(lost, {.ID = prop->ID, .Type = prop->Type, .Num = 1});
		if (--prop->Num < 1) std::erase(candidates, prop);
	}
	std::erase_if(propList, [](const auto &prop) { return prop->Num < 1; });
	// The vessels come after the draw, so those returned here cannot be among the lost.
	for (const auto &prop : lost) ReturnContainer(prop->Type, prop->ID, prop->Num);
	return lost;
}

void OutBackpack::Drop(int type, int ID, int count) {
	DropTables::Merge(rewardPropList, {.ID = ID, .Type = type, .Num = count});
	TimeSchedule::KeepGains();
}
