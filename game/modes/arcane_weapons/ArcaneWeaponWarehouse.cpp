/*
 * Holds the player's arcane weapons by code, and the two totems as lists of such codes. What is
 * worn is thus looked up in the store each time, and an empty or unknown code counts as a free
 * place. Wearing and taking off reset wornAt, which makes the cached list of worn abilities be
 * built anew. Effect totals are summed from that list, while the filters go through the whole
 * store. The rest keeps the time of purchases, the daily drops and the counts of the exchange.
 */
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/arcane_weapons/TotemFightData.h"
#include "game/save/TimeSystem.h"
#include "game/ui/Toast.h"
#include "tables/Wuxing_def.h"
#include "tables/addition_attribute_effect_def.h"
#include "tables/addition_attribute_equipment_def.h"

#include <algorithm>

static const Entry::ArcaneWeaponWarehouse::Key weaponsKey("ArcaneWeaponWarehouse");

namespace Entry {

void ArcaneWeaponWarehouse::Loaded() {
	// GetWearedWeapon and Wear index up to Places without looking at the length, so both totems
	// must have that size after loading.
	for (int type : {Live, Fight}) Totem(type).resize(Places);
	wornAt = -1;
}

// The store

void ArcaneWeaponWarehouse::AddWeapon(const Weapon &weapon) {
	constexpr int NoRoom = 7550;
	if (!WarehouseIsFull()) {
		weapons.Add(weapon->code, weapon);
		return;
	}
	Toast(NoRoom);
	for (auto &entry : weapon->entryCodes) EntryWarehouse::Instance->RemoveEntry(entry);
	for (const Cost &item : weapon->Yield()) DropModule::AddDropProp(item.type, item.id, item.count, DropPropWay::其他);
}

void ArcaneWeaponWarehouse::DeleteWeapon(const std::string &code) {
	auto weapon = GetWeapon(code);
	if (!weapon) return;
	// Taken off first, so that no totem keeps the code of a weapon that is gone.
	UnWear(*weapon);
	for (auto &entry : weapon->entryCodes) EntryWarehouse::Instance->RemoveEntry(entry);
	weapons.Erase(code);
}

ArcaneWeaponWarehouse::Weapon ArcaneWeaponWarehouse::GetWeapon(const std::string &code) const {
	auto *weapon = weapons.Find(code);
	return weapon ? *weapon : nullptr;
}

std::vector<std::string> ArcaneWeaponWarehouse::GetAllEntryCodes() const {
	std::vector<std::string> codes;
	for (auto &[code, weapon] : weapons)
		codes.insert(codes.end(), weapon->entryCodes.begin(), weapon->entryCodes.end());
	return codes;
}

// The totems

ArcaneWeaponWarehouse::Weapons ArcaneWeaponWarehouse::GetWearedWeapon(int type) const {
	Weapons worn;
	auto *totem = WearTotem.Find(AsText(type));
	for (int place = 0; totem && place < Places; place++) worn.push_back(GetWeapon((*totem)[size_t(place)]));
	return worn;
}

int ArcaneWeaponWarehouse::GetWearedCount(int type) const {
	return int(std::ranges::count_if(GetWearedWeapon(type), [](auto &weapon) { return bool(weapon); }));
}

bool ArcaneWeaponWarehouse::EquipIsWear(const ArcaneWeapon &weapon) const {
	return std::ranges::any_of(WearTotem, [&](auto &totem) { return std::ranges::count(totem.second, weapon.code); });
}

bool ArcaneWeaponWarehouse::IsCanWear(const ArcaneWeapon &weapon) const {
	constexpr int MostOfAKind = 3720;
	auto *row = weapon.Row();
	if (!row) return false;
	auto isSame = [&](auto &worn) { return worn && worn->id == weapon.id; };
	// With a limit of 2, a third weapon of the same id is refused, whatever its code. The refusal
	// shows a toast, so this is more than a silent test.
	if (std::ranges::count_if(GetWearedWeapon(weapon.Type()), isSame) < row->equipment_quantity_limit()) return true;
	Toast(Word(MostOfAKind) + AsText(row->equipment_quantity_limit()));
	return false;
}

bool ArcaneWeaponWarehouse::Wear(const ArcaneWeapon &weapon) {
	constexpr int NoPlace = 3702;
	auto worn = GetWearedWeapon(weapon.Type());
	auto free = std::ranges::find(worn, nullptr);
	// Checked before the search result is used, so a weapon that is worn already does not bring up
	// the message about missing places.
	if (EquipIsWear(weapon) || !IsCanWear(weapon)) return false;
	if (free != worn.end()) return Wear(weapon, int(free - worn.begin()));
	Toast(NoPlace);
	return false;
}

bool ArcaneWeaponWarehouse::Wear(const ArcaneWeapon &weapon, int place) {
	if (place < 0 || place >= Places || EquipIsWear(weapon) || !IsCanWear(weapon)) return false;
	// Whatever was at this place is replaced. It stays in the store and merely counts as unworn
	// from now on.
	Totem(weapon.Type())[size_t(place)] = weapon.code;
	// EntryWarehouse::changes need not move when a weapon is put on, so the cache has to be marked
	// as outdated here.
	wornAt = -1;
	return true;
}

void ArcaneWeaponWarehouse::UnWear(const ArcaneWeapon &weapon) {
	// The place is blanked rather than erased, so the totem keeps its length and the other weapons
	// their places.
	for (auto &[type, totem] : WearTotem) std::ranges::replace(totem, weapon.code, std::string());
	wornAt = -1;
}

std::vector<std::string> ArcaneWeaponWarehouse::CheckTriggerAiois() const {
	TotemFightData totems;
	totems.Init(GetWearedWeapon(Fight));
	std::vector<std::string> lines;
	for (int id : totems.TriggerAiois) {
		auto *row = CSV::Wuxing_def::Get(id);
		lines.push_back(DescFormat::GetDesc(row->name()) + Punctuation::Colon() + DescFormat::GetDesc(row->desc()));
	}
	return lines;
}

std::vector<std::string> ArcaneWeaponWarehouse::StatisticsWearData(int type) const {
	std::vector<std::string> lines;
	for (auto &weapon : GetWearedWeapon(type))
		if (weapon)
			for (auto &line : weapon->EffectDescStatisticsNoColor()) lines.push_back(line);
	return lines;
}

// Builds the list anew only if the abilities have changed since, or if wornAt was reset. The
// reference is to the cache itself, so a later call may replace what it shows.
const std::vector<EntryWarehouse::Ability> &ArcaneWeaponWarehouse::WornAbilities() const {
	if (wornAt == EntryWarehouse::Instance->changes) return wornAbilities;
	wornAt = EntryWarehouse::Instance->changes;
	wornAbilities.clear();
	for (auto &[type, totem] : WearTotem)
		for (auto &code : totem)
			if (auto weapon = GetWeapon(code))
				for (auto &entry : weapon->Entries()) wornAbilities.push_back(entry);
	return wornAbilities;
}

float ArcaneWeaponWarehouse::GetMakePropEffectValue(int type, int deviceType, int recipe, int isPercent) const {
	return GetWearEffectValue(type, deviceType, isPercent);
}

float ArcaneWeaponWarehouse::GetWearEffectValue(int type, int param, int isPercent) const {
	float total = 0;
	// Happens is asked last, and only of abilities that fit. Percentages are summed first and
	// divided once: 5 and 10 give 0.15. isPercent is compared for equality, so it has to be the
	// table's own value.
	for (auto &entry : WornAbilities())
		if (entry->EffectIsSame(type, param) && entry->data->is_percent() == isPercent && entry->Happens())
			total += entry->value;
	return isPercent ? total / 100 : total;
}

// Lists

template<class Passes>
static ArcaneWeaponWarehouse::Weapons Filtered(const RecordMap<ArcaneWeapon> &weapons, Passes passes) {
	ArcaneWeaponWarehouse::Weapons list;
	// Weapons without a row are dropped before the test, so the conditions may rely on the row.
	for (auto &[code, weapon] : weapons)
		if (weapon->Row() && passes(*weapon)) list.push_back(weapon);
	return list;
}

ArcaneWeaponWarehouse::Weapons ArcaneWeaponWarehouse::FilterWeapons_3(int type, int fivePhasesType) const {
	return Filtered(weapons, [=](const ArcaneWeapon &weapon) {
		// A 0 for either argument, which is also the value of 无, lets everything through.
		return (!type || weapon.Type() == type) && (!fivePhasesType || weapon.FivePhases() == fivePhasesType);
	});
}

ArcaneWeaponWarehouse::Weapons ArcaneWeaponWarehouse::FilterWeapons_4(int type, int Quality) const {
	return Filtered(weapons, [=](const ArcaneWeapon &weapon) {
		return (!type || weapon.Type() == type) && (!Quality || weapon.Grade() == Quality);
	});
}

/// What is worn or locked, or has new abilities that wait for the player's choice, is never taken by itself.
static bool IsKept(const ArcaneWeapon &weapon) {
	return weapon.IsLock || weapon.IsBeingRefined() || ArcaneWeaponWarehouse::Instance->EquipIsWear(weapon);
}

ArcaneWeaponWarehouse::Weapons ArcaneWeaponWarehouse::FilterWeapons(int type, const std::vector<int> &level,
                                                                    const std::vector<std::string> &effects,
                                                                    bool isIgnoreLock) const {
	// Unlike in the filters above, the type must match here, and 0 does not mean any. Empty levels
	// or effects set no limit, and one matching effect is enough. An effect such as "3_12" asks
	// for type 3 with parameter 12, and text without exactly two parts matches nothing.
	return Filtered(weapons, [&](const ArcaneWeapon &weapon) {
		auto has = [&](const std::string &effect) {
			auto parts = Split(effect, "_");
			return parts.size() == 2 && weapon.HasEffectEntry(ToInt(parts[0]), ToInt(parts[1]));
		};
		return weapon.Type() == type && (level.empty() || std::ranges::count(level, weapon.Grade())) &&
		       (isIgnoreLock || !IsKept(weapon)) && (effects.empty() || std::ranges::any_of(effects, has));
	});
}

// Lists each parameter once, in the order in which the weapons bring it up. A weaponType of 0
// covers both kinds.
std::vector<int> ArcaneWeaponWarehouse::EffectStatistics(int weaponType, int effectType) const {
	std::vector<int> once;
	for (auto &weapon : FilterWeapons_3(weaponType, 无))
		for (auto &entry : weapon->Entries())
			if (entry->data->effect_type() == effectType && !std::ranges::count(once, entry->data->effect_para1()))
				once.push_back(entry->data->effect_para1());
	return once;
}

// Purchases and the exchange

int64_t ArcaneWeaponWarehouse::SecondsLeft(int goods) {
	ArcaneWeaponWarehouse &store = *Instance;
	double &start = goods == 5001 ? store.Buy5001Time : store.Buy5002Time;
	double &before = goods == 5001 ? store.Buy5001Before : store.Buy5002Before;
	// A start of 0 means that nothing was bought. Any goods other than 5001 are treated as 5002.
	if (start == 0) return 0;
	return Truncate(TimeSystem::Left(start, before, (goods == 5001 ? store.Buy5001Num : store.Buy5002Num) * 3600.0));
}

void ArcaneWeaponWarehouse::AddHours(int goods, int hours) {
	ArcaneWeaponWarehouse &store = *Instance;
	int &bought = goods == 5001 ? store.Buy5001Num : store.Buy5002Num;
	// Once the time has run out, the clock starts now and the hours from 0. Otherwise the start
	// stays and the hours add up: 24 bought and 24 more make 48 from the first purchase.
	if (SecondsLeft(goods) == 0) {
		(goods == 5001 ? store.Buy5001Time : store.Buy5002Time) = TimeFormat::GetNowSecondsTime();
		bought = 0;
	}
	bought = NumFormat::Sum(bought, hours);
}

bool ArcaneWeaponWarehouse::CheckDropIsLimit() { return IsExchangShopLimit() || CheckDropMaxNum() < 1; }

int ArcaneWeaponWarehouse::CheckDropMaxNum() {
	constexpr int ADay = 3;
	// Asking also starts a new day: if the saved day is not today, the count goes back to 0. After
	// 2 drops today 1 is left; after 3 it is 0, and CheckDropIsLimit says so.
	if (int today = TimeFormat::GetNowDay(); today != DebrisDropDay) DebrisDropDay = today, DebrisDropNumOneDay = 0;
	return ADay - DebrisDropNumOneDay;
}

int ArcaneWeaponWarehouse::GetShopExchageNum(int ID) const {
	// Find adds no record for goods that were never exchanged, while the indexing in
	// AddShopExchageNum does.
	auto *count = ShopExchangeDic.Find(AsText(ID));
	return count ? *count : 0;
}

void ArcaneWeaponWarehouse::AddShopExchageNum(int ID, int num) {
	int &count = ShopExchangeDic[AsText(ID)];
	count = NumFormat::Sum(count, num);
}

} // namespace Entry
