#pragma once

#include "game/modes/arcane_weapons/ArcaneWeapon.h"

namespace Entry {

/// The arcane weapons that the player owns and wears, and what he has bought and exchanged for them.
class ArcaneWeaponWarehouse : public InSlot<ArcaneWeaponWarehouse> {
public:
	using Weapon = std::shared_ptr<ArcaneWeapon>;
	using Weapons = Records<ArcaneWeapon>;
	static constexpr int Limit = 128, Places = 5; ///< so many are kept, and worn on each totem

	int Count() const { return int(weapons.size()); }
	bool WarehouseIsFull() const { return Count() >= Limit; }
	/// Keeps a weapon; without room for it the player gets what it would yield.
	void AddWeapon(const Weapon &weapon);
	/// With its abilities, and off the totem.
	void DeleteWeapon(const std::string &code);
	Weapon GetWeapon(const std::string &code) const;
	std::vector<std::string> GetAllEntryCodes() const;

	/// Those in the places of a totem, null where one is empty.
	Weapons GetWearedWeapon(int type) const;
	int GetWearedCount(int type) const;
	bool EquipIsWear(const ArcaneWeapon &weapon) const;
	/// Whether its totem has not got as many of the kind as it takes. Tells the player when it has.
	bool IsCanWear(const ArcaneWeapon &weapon) const;
	/// Into the first free place of its totem, or into that one.
	bool Wear(const ArcaneWeapon &weapon);
	bool Wear(const ArcaneWeapon &weapon, int place);
	void UnWear(const ArcaneWeapon &weapon);
	/// The combinations of elements on the totem of fights, a line for each.
	std::vector<std::string> CheckTriggerAiois() const;
	/// What the weapons on a totem do.
	std::vector<std::string> StatisticsWearData(int type) const;

	/// What they add to the units that come of a recipe: a number (isPercent 0) or a share (1).
	float GetMakePropEffectValue(int type, int deviceType, int recipe, int isPercent) const;
	/// What the worn ones do for something, added up: a number (isPercent 0), or a share such as 0.1 (1). Type 2 is for
	/// the hero's attributes.
	float GetWearEffectValue(int type, int param, int isPercent) const;

	/// By type, and by element or grade, where 0 is for all.
	Weapons FilterWeapons_3(int type, int fivePhasesType) const;
	Weapons FilterWeapons_4(int type, int Quality) const;
	/// Those that pass a filter of grades and effects ("3_12"), where an empty list lets all through. Without
	/// isIgnoreLock locked and worn ones are left out.
	Weapons FilterWeapons(int type, const std::vector<int> &level, const std::vector<std::string> &effects,
	                      bool isIgnoreLock) const;
	/// The parameters of all effects of a type on his weapons of a type, each once.
	std::vector<int> EffectStatistics(int weaponType, int effectType) const;

	/// Purchases that raise the chances of arcane weapons for some hours.
	static bool IsBuy5001() { return SecondsLeft(5001) > 0; }
	static bool IsBuy5002() { return SecondsLeft(5002) > 0; }
	/// By the goods, 5001 or 5002: they last so many hours longer, or begin now.
	static void AddHours(int goods, int hours);
	static int64_t SecondsLeft(int goods);

	/// The fragments for the exchange of totems come three a day, until it is done.
	bool CheckDropIsLimit();
	int CheckDropMaxNum();
	void AddDebrisDropNum(int num) { DebrisDropNumOneDay += num; }
	/// Whether nothing more can be exchanged there.
	bool IsExchangShopLimit() const { return ExchangeShopNum >= 1; }
	int GetShopExchageNum(int ID) const;
	void AddShopExchageNum(int ID, int num);

	double Buy5001Time = 0, Buy5002Time = 0;
	double Buy5001Before = 0, Buy5002Before = 0; ///< see TimeSystem::Left
	int Buy5001Num = 0, Buy5002Num = 0;          ///< hours
	int MythSynthesisAddtionalNum = 0;           ///< each legendary synthesis that fails makes the next one likelier
	int ExchangeShopNum = 0, DebrisDropNumOneDay = 0, DebrisDropDay = 0;
	bool IsShowed = false;      ///< the exchange of totems has been shown
	bool IsShowRedPoint = true; ///< it has not been looked at since the game began
	/// By type of weapon.
	OrderedMap<std::string, std::vector<int>> BreakDownFilterLevel, SynthesisFilterLevel;
	OrderedMap<std::string, std::vector<std::string>> BreakDownFilterEffect, SynthesisFilterEffect;

	SAVED(Buy5001Time, Buy5002Time, Buy5001Num, Buy5002Num, MythSynthesisAddtionalNum, ExchangeShopNum,
	      DebrisDropNumOneDay, DebrisDropDay, IsShowed, weapons, WearTotem, BreakDownFilterLevel, BreakDownFilterEffect,
	      SynthesisFilterLevel, SynthesisFilterEffect, ShopExchangeDic, (Buy5001Before, UnlessEmpty),
	      (Buy5002Before, UnlessEmpty))
	void Loaded();
	ArcaneWeaponWarehouse() { Loaded(); }

private:
	std::vector<std::string> &Totem(int type) { return WearTotem[std::to_string(type)]; }
	const std::vector<EntryWarehouse::Ability> &WornAbilities() const;

	RecordMap<ArcaneWeapon> weapons;
	OrderedMap<std::string, std::vector<std::string>> WearTotem; ///< codes by totem, empty where nothing is worn
	Counts ShopExchangeDic;

	/// The abilities of what is worn, which every look at the hero asks for, and for which state of the store they
	/// hold.
	mutable std::vector<EntryWarehouse::Ability> wornAbilities;
	mutable int wornAt = -1;
};

/// That of the present game.
inline ArcaneWeaponWarehouse &Store() { return *ArcaneWeaponWarehouse::Instance; }

} // namespace Entry
