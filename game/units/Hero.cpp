/*
 * Makes heroes, keeps gold and worn equipment, and serves the attribute rules of the other island.
 * Both ways of making a hero run Begin for the common fields and Heal for the starting values. The
 * rules reach shared state through PlayerData::GetHero and HeroInfo::EquipArray, so they act on
 * the hero and the equipment of the present world.
 */
#include "game/units/Hero.h"

#include "engine/base/Texts.h"
#include "game/modes/remademap/MapStores.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/WornTime.h"
#include "tables/equipment_def.h"
#include "tables/instance_def.h"

/// Fills what is the same for every new hero.
static void Begin(HeroInfo &hero, int ID) {
	constexpr int StartPlace = 1000;
	hero.ID = ID;
	hero.AttribList.assign(36, "0");
	hero.AttribParaList.assign(36, "0");
	hero.MoveState.DestinationID = hero.MoveState.StartPlaceID = StartPlace;
	if (auto *place = CSV::instance_def::Get(StartPlace)) {
		hero.MoveState.Position_x = AsText(place->coordinate_x());
		hero.MoveState.Position_y = AsText(place->coordinate_y());
	}
}

static void Heal(HeroInfo &hero, int hp, int vigour, int food) {
	hero.Hp = hero.OldHpLimit = hp;
	hero.Vigor = hero.OldVigorLimit = vigour;
	hero.Food = hero.OldFoodLimit = food;
}

void Hero::CreateHero(int mapType, int ID, std::string_view Name) {
	HeroInfo &hero = *PlayerData::GetHero();
	Begin(hero, ID);
	hero.Name = Name;
	InitPropChangeAttrib(); // nothing that an earlier hero ate counts for him
	HeroInfo::EquipArray() = {};
	// Comes last, because the limits are read from the present hero, whose role, eaten bonuses and
	// equipment were just reset.
	Heal(hero, Truncate(GetHeroAttrib(Attributes::Hp)), Truncate(GetHeroAttrib(Attributes::Vigour)),
	     Truncate(GetHeroAttrib(Attributes::Food)));
}

HeroInfo Hero::CreateHero(int mapType, int ID) {
	HeroInfo hero;
	Begin(hero, ID);
	auto attribute = [&](int id) {
		// Type 1 takes the role's base values; a type other than 0 or 1 starts at 0.
		return Truncate(mapType == 0 ? GetHeroAttrib(id) : mapType == 1 ? GetRoleBaseAttrib(ID, id) : 0);
	};
	Heal(hero, attribute(Attributes::Hp), attribute(Attributes::Vigour), attribute(Attributes::Food));
	EquipManager::Me().ClearMapEquip(mapType);
	return hero;
}

void Hero::ChangeGold(int Num) {
	int &gold = PlayerData::GetHero()->Gold;
	// Added in 64 bits, since 2,000,000,000 + 500,000,000 would overflow an int; here it ends at
	// 2,100,000,000.
	gold = int(std::clamp<int64_t>(int64_t(gold) + Num, 0, 2100000000));
}

PropInfo *Hero::FindEquipByID(int EquipID) {
	constexpr int BurntOut = 13880;
	auto *equipment = CSV::equipment_def::Find(EquipID);
	if (!equipment || equipment->equip_type() < 1 || equipment->equip_type() > 7) return nullptr;
	// Type n is worn in slot n - 1, hence the check for 1 to 7 above.
	PropInfo &piece = HeroInfo::EquipArray()[equipment->equip_type() - 1];
	if (piece.ID != EquipID) return nullptr;
	// The search itself takes a burnt-out torch away, which is all that BurnTorch calls it for.
	if (EquipID == WornTime::Torch && WornTime::Of(piece) > WornTime::TorchBurnsFor) {
		piece = {};
		UpdateCacheHeroEquipAttribute();
		GetTemState(); // it warmed him
		Toast(BurntOut);
		return nullptr;
	}
	return &piece;
}

void Hero::BurnTorch() { FindEquipByID(WornTime::Torch); }

void Hero::SaveOtherPetProjectionData(PetProjectionType type, const std::vector<std::string> &keyParas) {
	HeroInfo &hero = *PlayerData::GetHero();
	std::string key = Join(keyParas, "_");
	// Without a present placement an older copy under the key is erased rather than left behind.
	if (auto *place = hero.ProjectionDataDic.Find(AsText(int(type))))
		hero.otherProjectionDataDic[key] = *place;
	else
		hero.otherProjectionDataDic.Erase(key);
}

float Hero::GetRemakeMapHeroAttrib(int AttribID) {
	return GetRemakeMapHeroBaseAttrib(AttribID) + GetRemakeMapEquipAttrib(AttribID);
}

float Hero::GetRemakeMapHeroBaseAttrib(int AttribID) { return GetRoleBaseAttrib(PlayerData::GetHero()->ID, AttribID); }

float Hero::RemakeMapEquipDefend(float BaseDamage) {
	bool dressed = false;
	for (const PropInfo &piece : HeroInfo::EquipArray()) dressed |= piece.ID != 0;
	// A blow above 0 passes unchanged; with something worn, one below 0 becomes 0.
	return BaseDamage <= 0 && dressed ? 0 : BaseDamage;
}

void Hero::RemakeMapUpdate() {
	HeroInfo &hero = *PlayerData::GetHero();
	auto bound = [](double &value, int AttribID) {
		float highest = GetRemakeMapHeroAttrib(AttribID);
		// A highest value of 0 or less sets no upper bound.
		if (highest > 0) value = std::min(value, double(highest));
		value = std::max(value, 0.0);
	};
	bound(hero.Hp, Attributes::Hp);
	bound(hero.Vigor, Attributes::Vigour);
	bound(hero.Food, Attributes::Food);
}
