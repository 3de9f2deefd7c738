/*
 * Feeds pets from the backpack, and heals or recalls the defenders of the home. A cost lowers
 * FoodValue and may set off AutomaticFeedFightPet, which goes through Eat or, with no food at
 * hand, opens an offer. The offer's target waits in the player's ThisAdvertisementInfo, where
 * GiveFood looks it up later, so PetType and `p` have to be left alone until the gift arrives.
 * Healing works on one map at a time, and its price has to be asked before TreatAllPet, since
 * whole pets cost nothing.
 */
#include "game/pets/PetCare.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/config/GamePara.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_map.h"
#include "tables/game_para.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <cmath>

using enum PetProjectionType;

// Without a match the caller gets a new pet instead of null. GetHungry tells it by its ID; changes
// made to it are lost.
std::shared_ptr<Pet> PetCare::GetFightPet(OperationPlace operationPlace) {
	bool isHome = operationPlace == OperationPlace::Normal;
	std::string key = KeyOf(isHome ? 出战 : 新副本出战);
	const auto &pets = isHome ? PlayerData::GetPetHouse() : OutMapSystem::Instance->outBackpack.petList;
	for (const auto &pet : pets)
		if (pet->ProjectionDataDic->Contains(key)) return pet;
	return std::make_shared<Pet>();
}

/// Takes food from the pet that follows the hero; it eats again when less than `least` is left.
static void GetHungry(int (CSV::pet_def::*reduce)() const, int least) {
	auto pet = PetData::GetFightPet();
	auto *kind = pet->ID ? CSV::pet_def::Get(pet->ID) : nullptr;
	if (!kind) return;
	pet->FoodValue -= (kind->*reduce)();
	// Judged before the value is raised to 0, so that a cost beyond what was there still shows: 3
	// left and a cost of 5 give -2, which is below a `least` of 0.
	bool isHungry = pet->FoodValue < least;
	pet->FoodValue = std::max(pet->FoodValue, 0);
	if (isHungry) PetData::AutomaticFeedFightPet(*pet);
}

// Nothing is less than INT_MIN, so a new day never sets off a meal. A fight does at 0 or below, a
// death only when the cost was more than the pet had.
void PetCare::ReduceFoodForDay() { GetHungry(&CSV::pet_def::food_reduce_day, INT_MIN); }
void PetCare::ReduceFoodForFight() { GetHungry(&CSV::pet_def::food_reduce_each, 1); }
void PetCare::ReduceFoodForDie() { GetHungry(&CSV::pet_def::food_reduce_die, 0); }

static constexpr int FoodType = 1;

static int FoodAtHand(const Pet &pet) {
	auto *kind = CSV::pet_def::Get(pet.ID);
	return kind ? BackpackModule::GetPropNum(FoodType, kind->feed_item()) : 0;
}

/// Lets a pet eat until it has enough, `most` pieces at the most.
static bool Eat(Pet &pet, int most, const std::function<void()> &Callback) {
	auto *kind = CSV::pet_def::Get(pet.ID);
	auto *enough = CSV::game_para::Get(54);
	if (!kind || !enough) return false;
	// Rounded up, so the last piece may pass the mark: with a mark of 80, 55 in the pet and 10 a
	// piece, 2.5 becomes 3 and the pet ends at 85, if food_load allows it. At the mark or above
	// nothing is taken.
	int missing = int(std::ceil((enough->para() - float(pet.FoodValue)) / float(PetData::GetFeedUnitNum())));
	int pieces = std::min(missing, most);
	if (pieces <= 0) return false;
	pet.FoodValue = std::min(kind->food_load(), pet.FoodValue + PetData::GetFeedUnitNum() * pieces);
	BackpackModule::DeleteProp(FoodType, kind->feed_item(), pieces);
	if (Callback) Callback();
	Toast(Format(Word(2589), PropModule::GetPropName(FoodType, kind->feed_item()), pieces));
	return true;
}

static void OfferFood(PetProjectionType PetType) {
	PlayerData::Me->ThisAdvertisementInfo->PetType = int(PetType);
	if (auto panel = Open<AdFunctionPanel>()) panel->Init(AdvertisementType::伙伴饱食);
}

/// The one for which food was offered last.
static std::shared_ptr<Pet> HungryPet() {
	// For pets on the way, a null `p` means the first in the house that is out and still below the
	// mark, looked for only when the gift comes.
	const AdvertisementInfo &offer = *PlayerData::Me->ThisAdvertisementInfo;
	if (offer.PetType == int(出战)) return PetData::GetFightPet();
	if (offer.PetType != int(外出布阵)) return nullptr;
	auto *enough = CSV::game_para::Get(54);
	if (offer.p || !enough) return offer.p;
	for (const auto &pet : PlayerData::GetPetHouse())
		if (pet->ProjectionDataDic->Contains(KeyOf(外出布阵)) && pet->FoodValue < enough->para()) return pet;
	return nullptr;
}

static void GiveFood(int value, Aids::Way) {
	constexpr int PetsFed = 2590;
	if (auto pet = HungryPet()) pet->FoodValue += value;
	Toast(Word(PetsFed) + AsText(value));
}
static void GiveRations(int value, Aids::Way) {
	if (auto &pet = PlayerData::Me->ThisAdvertisementInfo->p) pet->FoodValue += value;
}
static const Aids::Of food(AdvertisementType::伙伴饱食, {.give = GiveFood});
static const Aids::Of rations(AdvertisementType::伙伴口粮不足, {.give = GiveRations});

bool PetCare::AutomaticFeedFightPet(Pet &p, const std::function<void()> &Callback) {
	// Three pieces a meal at the most, while AutomaticFeedOutPet may use up the stock. A pet that
	// has enough gives false here, without an offer.
	if (int have = FoodAtHand(p)) return Eat(p, std::min(have, 3), Callback);
	OfferFood(出战);
	if (!AdFunctionPanel::Me) return false;
	AdFunctionPanel::Me->HoldTime();
	// Whoever is down stays down until the fight is over, however much it gets to eat.
	constexpr int OutOfThisFight = 21050;
	if (p.Hp < 1 && LoadPanel::PanelIsActive("FightEventPanel")) AdFunctionPanel::Me->Say(OutOfThisFight);
	return false;
}

bool PetCare::AutomaticFeedOutPet(const std::shared_ptr<Pet> &p, const std::function<void()> &Callback) {
	if (int have = FoodAtHand(*p)) return Eat(*p, have, Callback);
	// Nobody in particular stands for all that are on the way.
	PlayerData::Me->ThisAdvertisementInfo->p = p->ProjectionDataDic->Contains(KeyOf(外出布阵)) ? nullptr : p;
	OfferFood(外出布阵);
	return false;
}

void PetCare::FeedPet(Pet &p) {
	auto *kind = CSV::pet_def::Get(p.ID);
	if (!kind || kind->food_load() < 1) return;
	p.FoodValue = std::min(kind->food_load(), p.FoodValue + GetFeedUnitNum());
	float fed = float(p.FoodValue) / float(kind->food_load());
	// Food lifts health but never lowers it: with a load of 100 and 200 hp, a pet brought to 50
	// food goes from 60 Hp to 100, while one with 120 keeps them.
	if (float(p.Hp) / float(kind->hp()) < fed) p.Hp = Truncate(fed * float(kind->hp()));
}

float PetCare::GetHpVaule(int TargetUnit) { return float(PetData::PartOfHp(PlayerData::GetHero()->pet)); }

/// The defenders on a map of the home.
static Records<Pet> Defenders(int MapID) {
	// The list is a copy but its pets are shared: healing reaches the real defenders, and
	// RecyclingAllPet can erase from the player's list while walking this one.
	Records<Pet> pets = PlayerData::Me->homeInvasion->PlacePetList;
	std::erase_if(pets, [&](const auto &pet) { return pet->MapID != MapID; });
	return pets;
}
static bool IsHurt(const std::shared_ptr<Pet> &pet) { return pet->Hp > 0 && pet->Hp < pet->MaxHp; }
static bool IsWhole(const std::shared_ptr<Pet> &pet) { return pet->Hp == pet->MaxHp; }

int PetCare::GetTreatPetNeedGold(const Pet &p) {
	if (p.Hp >= p.MaxHp) return 0;
	auto *kind = CSV::pet_def::Get(p.ID);
	// The missing share of the full price, rounded down for each pet: 50 of 200 Hp at a price of
	// 100 costs 75.
	return kind ? Truncate((1 - float(p.Hp) / float(p.MaxHp)) * float(kind->repair_to_gold())) : 0;
}

int PetCare::GetTreatAllPetNeedGold(int MapID) {
	int gold = 0;
	for (const auto &pet : Defenders(MapID))
		if (IsHurt(pet)) gold += GetTreatPetNeedGold(*pet);
	return gold;
}

void PetCare::TreatAllPet(int MapID) {
	for (const auto &pet : Defenders(MapID))
		if (IsHurt(pet)) pet->Hp = pet->MaxHp;
}

bool PetCare::IsHaveTreatPet(int MapID) { return std::ranges::any_of(Defenders(MapID), IsHurt); }

void PetCare::RecyclingAllPet(int MapID) {
	for (const auto &pet : Defenders(MapID)) {
		if (!IsWhole(pet)) continue;
		PetData::PetDown(家园防守, Format("{0}_{1}_{2}", pet->placeX, pet->placeY, pet->MapID));
		std::erase(PlayerData::Me->homeInvasion->PlacePetList, pet);
	}
}

bool PetCare::IsHaveRecyclingPet(int MapID) { return std::ranges::any_of(Defenders(MapID), IsWhole); }

float PetCare::GetReLivePara(const Pet &p) {
	constexpr int FirstRevivalPrice = 39; // of five rows, one for every ten levels
	return GamePara(FirstRevivalPrice + std::clamp((p.StarStrengthenLV - 1) / 10, 0, 4));
}

int PetCare::GetHomePetLimit(int MapID) {
	const HomeInvasionInfo &home = *PlayerData::Me->homeInvasion;
	auto *map = CSV::animal_attack_map::Find(MapID ? MapID : home.MapID);
	if (!map) return 0;
	int added = Truncate(CommonEffectModule::GetAllEffectAddNum(27, map->id(), 0));
	// Bought places and effects add up, but the map's maximum holds: 3 at first, 2 bought and 1
	// added give 5 where the maximum is 5.
	return std::min(map->pet_num_max(), map->initial_pet_num() + home.BuyHomePetLimitTimes + added);
}
