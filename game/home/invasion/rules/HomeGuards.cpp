/*
 * Places pets as guards, takes them back, and works out what reviving, strengthening and housing
 * them costs. A guard's post is named by its cell and map; Deploy signs the pet up under that name
 * and Withdraw signs it off, so placeX, placeY and MapID must not change in between. Regroup
 * returns units that have moved to these same fields. Prices and limits come from tables and are
 * worked out anew at each call.
 */
#include "game/home/invasion/rules/HomeGuards.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/home/invasion/rules/InvasionRebuild.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/BackpackModule.h"
#include "game/items/costs/Costs.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_def.h"
#include "tables/animal_attack_items.h"
#include "tables/increase_limit_def.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <array>

using namespace InvasionRecords;

static constexpr auto OnGuard = PetProjectionType::家园防守;

static std::string PostOf(const Pet &pet) { return Format("{0}_{1}_{2}", pet.placeX, pet.placeY, pet.MapID); }

int HomeGuards::RoleOf(const Pet &pet) {
	auto *row = CSV::pet_def::Find(pet.ID);
	return row ? row->type() : 0;
}

bool HomeGuards::IsFree(const Pet &pet) {
	return std::ranges::none_of(std::array{"1", "2", "3"},
	                            [&](auto duty) { return pet.ProjectionDataDic->Contains(duty); });
}

// The cell and the map are set before PetUp, because PostOf reads them: cell 3, 7 on map 2 gives
// "3_7_2". The pet starts with full life, cut to a whole number.
void HomeGuards::Deploy(Pet &pet, int x, int y) {
	pet.Hp = pet.MaxHp = Truncate(PetData::GetBaseAttrib(pet, Attributes::Hp, true));
	pet.x = pet.placeX = x;
	pet.y = pet.placeY = y;
	pet.MapID = Invasion().MapID;
	InvasionRebuild::SetPlacePetInObList(pet.ID, x, y);
	PetData::PetUp(pet, OnGuard, PostOf(pet));
}

// Takes the pointer by value: a reference into PlacePetList would change while std::erase shifts
// the list, and the copy also keeps the pet alive until the end.
void HomeGuards::Withdraw(std::shared_ptr<Pet> pet) {
	PetData::PetDown(OnGuard, PostOf(*pet));
	std::erase(Invasion().PlacePetList, pet);
}

void HomeGuards::Regroup() {
	Invasion().PhantomsPetList.clear();
	for (const auto &pet : Invasion().PlacePetList) {
		pet->x = pet->placeX;
		pet->y = pet->placeY;
		pet->IsSkillUse = false;
		pet->SkillTriggerTime = 0;
		pet->Phantoms = -1;
		pet->sustainedBuff = {};
	}
}

// With 50 of 100 life and a new maximum of 150, the pet ends with 75 of 150. Hp must be worked out
// before MaxHp changes, as LifeShare divides by the old maximum. If the maximum has not grown, the
// record keeps it.
void HomeGuards::KeepWounds(Pet &pet) {
	pet.Hp = std::max(pet.Hp, 0);
	int life = Truncate(PetData::GetBaseAttrib(pet, Attributes::Hp, true));
	if (pet.MaxHp >= life) return;
	pet.Hp = Truncate(LifeShare(pet) * float(life));
	pet.MaxHp = life;
}

Costs HomeGuards::RevivalCosts(const Pet &pet) {
	auto *row = CSV::pet_def::Get(pet.ID);
	if (!row) return {};
	Costs costs = Costs::Of(row->revival_items_type(), row->revival_items_id(), row->revival_items_num());
	// Each cost is cut to a whole number on its own.
	for (Cost &cost : costs) cost.count = Truncate(PetData::GetReLivePara(pet) * float(cost.count));
	return costs;
}

// Prices the first entry of the revival costs that is the home-pet item 101 and passes over other
// entries. Without such an entry the result is 0. The product is cut to a whole number once, after
// both factors.
int HomeGuards::RevivalDiamonds(const Pet &pet) {
	constexpr int PricedItem = 101;
	auto *row = CSV::pet_def::Get(pet.ID);
	auto *rules = CSV::animal_attack_def::Get(1);
	if (!row || !rules) return 0;
	for (auto [type, id, count] :
	     Costs::Of(row->revival_items_type(), row->revival_items_id(), row->revival_items_num()))
		if (type == ItemType && id == PricedItem)
			return Truncate(PetData::GetReLivePara(pet) * float(count) * rules->revival_exchange_rate());
	return 0;
}

bool HomeGuards::PetIsCanUseProp(const Pet &pet, int itemID) {
	auto *item = CSV::animal_attack_items::Find(itemID);
	auto *row = CSV::pet_def::Get(pet.ID);
	// A 0 in pet_object admits pets of every pet_ai_type.
	return item && row &&
	       (Util::ArrayContain(item->pet_object(), 0) || Util::ArrayContain(item->pet_object(), row->pet_ai_type()));
}

bool HomeGuards::EffectIsMax(const Pet &pet, int itemID) {
	constexpr int PatrolRange = 14;
	auto *item = CSV::animal_attack_items::Find(itemID);
	auto *row = CSV::pet_def::Get(pet.ID);
	return item && row && row->home_patrol_range() == -1 && Util::ArrayContain(item->effect_ids(), PatrolRange);
}

int HomeGuards::Allowance(const Pet &pet, int itemID) {
	auto *item = CSV::animal_attack_items::Find(itemID);
	const int *taken = pet.UseStrengthenPropDic.Find(AsText(itemID));
	// A pet that has taken none yet has no entry and may take the full use_max. If the table's
	// maximum is below what was taken, the result is 0 and not negative.
	return item ? std::max(item->use_max() - (taken ? *taken : 0), 0) : 0;
}

int HomeGuards::GetMaxNum(const Pet &pet, int itemID) {
	return std::min(Allowance(pet, itemID), BackpackModule::GetPropNum(ItemType, itemID));
}

// Does not check the count itself; GetMaxNum gives the bound. The table of used items is copied
// into the function after the addition, so what it writes already includes these.
void HomeGuards::Strengthen(Pet &pet, int itemID, int count) {
	BackpackModule::DeleteProp(ItemType, itemID, count);
	pet.UseStrengthenPropDic[AsText(itemID)] += count;
	PetData::Change(pet, [used = pet.UseStrengthenPropDic](Pet &each) { each.UseStrengthenPropDic = used; });
}

// With a limit of 5, five guards are not too many here, since one more place makes room; six are.
bool HomeGuards::IsOverfull() { return int(Invasion().PlacePetList.size()) > PetData::GetHomePetLimit(); }

bool HomeGuards::CanBuyPlace() {
	auto *row = CSV::increase_limit_def::Get(1);
	// A negative limit_num means that there is no end to buying.
	return row && (row->limit_num() < 0 || Invasion().BuyHomePetLimitTimes < row->limit_num());
}

// The price grows with the square of the purchase's number. With parameters 2, 3 and 5 and one
// place already bought, next is 2 and the price 2*4 + 3*2 + 5 = 19.
int HomeGuards::PlacePrice() {
	auto *row = CSV::increase_limit_def::Get(1);
	int next = Invasion().BuyHomePetLimitTimes + 1;
	return row ? int(row->price_para1()) * next * next + int(row->price_para2()) * next + int(row->price_para3()) : 0;
}
