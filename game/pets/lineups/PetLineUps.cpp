#include "game/pets/lineups/PetLineUps.h"

#include "engine/base/Texts.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/ShareLeft.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <cmath>

using enum PetProjectionType;

/// The first pet of the pet house that stands in a line-up and is the right one; null when there is none.
template<class Right> static std::shared_ptr<Pet> FindPet(PetProjectionType type, Right &&right) {
	std::string key = KeyOf(type);
	for (const auto &pet : PlayerData::GetPetHouse())
		if (std::string *place = pet->ProjectionDataDic->Find(key); place && right(*pet, *place)) return pet;
	return nullptr;
}

static std::string Place(int x, int y) { return Format("{0}_{1}", x, y); }

void PetLineUps::PetUp(Pet &p, PetProjectionType petProjectionType, int x, int y) {
	PetUp(p, petProjectionType, Place(x, y));
}

void PetLineUps::PetUp(Pet &p, PetProjectionType petProjectionType, const std::string &ValueString) {
	auto serves = [&](PetProjectionType type) { return p.ProjectionDataDic->Contains(KeyOf(type)); };
	if (petProjectionType <= 家园防守 && (serves(出战) || serves(助战) || serves(家园防守))) return;
	p.ProjectionDataDic->Add(KeyOf(petProjectionType), ValueString);
}

void PetLineUps::TakeDown(Pet &pet, PetProjectionType type) {
	if (pet.ProjectionDataDic->Erase(KeyOf(type)) && type != 博物馆进攻) pet.ProjectionHpDataDic->Erase(KeyOf(type));
}

void PetLineUps::PetDown(PetProjectionType type, const std::string &Value) {
	if (auto pet = NewFightPet(type, Value)) TakeDown(*pet, type);
}

void PetLineUps::ClearPetUpData() {
	for (const auto &pet : PlayerData::GetPetHouse()) ClearPetUpData(*pet);
}

void PetLineUps::ClearPetUpData(Pet &pet) {
	pet.ProjectionDataDic->Clear();
	pet.otherProjectionDataDic->Clear();
}

/// Sets the highest hit points, and that part of them.
static void SetHp(Pet &unit, double part) {
	unit.MaxHp = Truncate(PetData::GetBaseAttrib(unit, Attributes::Hp, true));
	unit.Hp = HpOfShare(part, unit.MaxHp);
}

std::shared_ptr<Pet> PetLineUps::UnitAt(const std::string &place, const Pet &pet, double hp) {
	auto parts = Split(place, "_");
	if (parts.size() < 2) return nullptr;
	auto unit = std::make_shared<Pet>(pet);
	unit->NewFightColumnNum = ToInt(parts[0]);
	unit->NewFightStartPoint = ToInt(parts[1]);
	if (auto *kind = CSV::pet_def::Get(pet.ID)) unit->NewFightSzie = kind->group_grid();
	SetHp(*unit, hp);
	return unit;
}

double PetLineUps::PartOfHp(const Pet &unit) { return unit.MaxHp < 1 ? 0 : double(unit.Hp) / unit.MaxHp; }

double PetLineUps::HpLeft(Pet &pet, PetProjectionType type) {
	std::string *text = pet.ProjectionHpDataDic->Find(KeyOf(type));
	if (!text) return 1;
	if (auto left = ReadDouble(*text)) return *left;
	*text = "0"; // older games wrote "NaN" for a pet without any hit points
	return 0;
}

void PetLineUps::GetNewFightPetProjection(Records<Pet> &PetList, PetProjectionType type) {
	PetList.clear();
	PetData::ClearPetErrorData();
	std::string key = KeyOf(type);
	for (const auto &pet : PlayerData::GetPetHouse()) {
		const std::string *place = pet->ProjectionDataDic->Find(key);
		if (!place) continue;
		if (auto unit = UnitAt(*place, *pet, type == 外出布阵 ? HpLeft(*pet, type) : 1)) PetList.push_back(unit);
	}
}

void PetLineUps::NewFightPetDown(PetProjectionType type, int Clumon, int StartPoint) {
	PetDown(type, Place(Clumon, StartPoint));
}

std::shared_ptr<Pet> PetLineUps::NewFightPet(PetProjectionType type, const std::string &OldValue) {
	return FindPet(type, [&](const Pet &, const std::string &place) { return place == OldValue; });
}

void PetLineUps::NewFightPetValueChange(PetProjectionType type, const std::string &OldValue,
                                        const std::string &NewValue) {
	if (auto pet = NewFightPet(type, OldValue)) pet->ProjectionDataDic[KeyOf(type)] = NewValue;
}

void PetLineUps::NewFightPetValueChange(PetProjectionType type, int CodeID, const std::string &NewValue) {
	auto pet = FindPet(type, [&](const Pet &pet, const std::string &) { return pet.CodeID == CodeID; });
	if (pet) pet->ProjectionDataDic[KeyOf(type)] = NewValue;
}

void PetLineUps::PetAllDownByType(PetProjectionType type) { PetAllDownByType(PlayerData::GetPetHouse(), type); }

void PetLineUps::PetAllDownByType(const Records<Pet> &plist, PetProjectionType type) {
	for (const auto &pet : plist) {
		TakeDown(*pet, type);
		// Who fell in the wheel battle is no longer in its line-up, but must recover for the next one.
		if (type == 车轮战) pet->ProjectionHpDataDic->Erase(KeyOf(type));
	}
}

void PetLineUps::RecordHPInfo(const NewFightData &newFightData, PetProjectionType type) {
	for (const auto &[column, units] : newFightData.HeroSquareDic) {
		for (const auto &unit : units) {
			if (unit->UnitType != 2 || size_t(unit->UnitIndex) >= newFightData.UnitList.size()) continue;
			double left = std::nearbyint(double(ShareLeft(*unit)) * 100000) / 100000;
			if (left <= 0.00001) left = 0;
			newFightData.UnitList[unit->UnitIndex]->ProjectionHpDataDic[KeyOf(type)] = AsText(left);
		}
	}
}

std::shared_ptr<Pet> PetLineUps::GetFightPetProjection() {
	auto pet = FindPet(出战, [](const Pet &, const std::string &) { return true; });
	return pet ? std::make_shared<Pet>(*pet) : nullptr;
}

void PetLineUps::FightPetDown(OperationPlace operationPlace) {
	bool isHome = operationPlace == OperationPlace::Normal;
	std::string key = KeyOf(isHome ? 出战 : 新副本出战);
	const auto &pets = isHome ? PlayerData::GetPetHouse() : OutMapSystem::Instance->outBackpack.petList;
	for (const auto &pet : pets)
		if (pet->ProjectionDataDic->Erase(key)) return;
}

void PetLineUps::AssistPetDown(int pIndex) {
	auto pet =
	    FindPet(助战, [&](const Pet &, const std::string &place) { return Split(place, "_")[0] == AsText(pIndex); });
	if (pet) pet->ProjectionDataDic->Erase(KeyOf(助战));
}

int PetLineUps::GetHomePetNum() {
	return int(std::ranges::count_if(
	    PlayerData::GetPetHouse(), [](const auto &pet) { return pet->ProjectionDataDic->Contains(KeyOf(家园防守)); }));
}

void PetLineUps::GetHomePetProjection() {
	auto &defenders = PlayerData::Me->homeInvasion->PlacePetList;
	OrderedMap<std::string, std::shared_ptr<Pet>> known; // by place
	for (const auto &unit : std::exchange(defenders, {}))
		known.Add(Format("{0}_{1}_{2}", unit->placeX, unit->placeY, unit->MapID), unit);

	for (const auto &pet : PlayerData::GetPetHouse()) {
		std::string *place = pet->ProjectionDataDic->Find(KeyOf(家园防守));
		if (!place) continue;
		auto parts = Split(*place, "_");
		if (parts.size() == 2) { // an older save knows only one map
			*place += "_101";
			parts.push_back("101");
		}
		if (parts.size() < 3) continue;
		auto *stands = known.Find(*place);
		auto unit = stands ? *stands : std::make_shared<Pet>();
		double hp = stands ? PartOfHp(*unit) : 1;
		known.Erase(*place);
		*unit = *pet;
		unit->placeX = unit->x = ToInt(parts[0]);
		unit->placeY = unit->y = ToInt(parts[1]);
		unit->MapID = ToInt(parts[2]);
		SetHp(*unit, hp);
		defenders.push_back(unit);
	}
}
