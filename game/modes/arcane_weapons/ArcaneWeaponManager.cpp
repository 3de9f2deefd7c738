/*
 * Carries out what happens to arcane weapons as a whole: they drop, are broken down, combined and
 * refined, and their elements are weighed against each other. The weapons themselves live in the
 * ArcaneWeaponWarehouse, reached through Store(), and this code keeps little more than the red
 * point and the signal for new arrivals. Operations that use up weapons first check and work out
 * the result, then delete, then add or pay out. Deleting a weapon also removes its abilities, so
 * whatever depends on them is read beforehand.
 */
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/arcane_weapons/TotemFightData.h"
#include "game/save/GameEnd.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/addition_attribute_synthesis_def.h"

#include <algorithm>
#include <set>
#include <tuple>

namespace Entry {

Global<bool> ArcaneWeaponManager::IsShowRedPoint;
static const GameEnd forgetNewWeapons([] { ArcaneWeaponManager::IsShowRedPoint = false; });
Global<Signal<>> ArcaneWeaponManager::came;

bool ArcaneWeaponManager::IsEnable() {
	constexpr int ArcaneWeapons = 8;
	return WorldRecords::Has(WorldRecords::Progress().OpenFunctionList, ArcaneWeapons);
}

void ArcaneWeaponManager::DropWeapon(int id, int num) {
	for (int i = 0; i < num; i++) {
		auto weapon = ArcaneWeapon::Make(id);
		// An id that makes no weapon ends the whole drop, and came is not sent. With num at 0 or
		// below, nothing is made but came is still sent.
		if (!weapon) return;
		Store().AddWeapon(weapon);
		IsShowRedPoint = true;
	}
	(*came)();
}

// Breaking down

Records<PropInfo> ArcaneWeaponManager::preSalvage(const Weapons &weapons) {
	Records<PropInfo> items;
	for (auto &weapon : weapons)
		for (const Cost &item : weapon->Yield()) {
			// Items of the same type and id are added up in one record. Two weapons that yield 3
			// and 5 of an item give a single entry of 8.
			auto same =
			    std::ranges::find_if(items, [&](auto &prop) { return prop->Type == item.type && prop->ID == item.id; });
			if (same == items.end())
				items.push_back(
				    std::make_shared<PropInfo>(PropInfo{.ID = item.id, .Type = item.type, .Num = item.count}));
			else
				(*same)->Num = NumFormat::Sum((*same)->Num, item.count);
		}
	return items;
}

// Only weapons that are in the store as this very object, unlocked, not worn and not yet listed
// are broken down. Others are passed over silently, so the result may be smaller than what
// preSalvage gave for the same list.
Records<PropInfo> ArcaneWeaponManager::Salvage(const Weapons &weapons) {
	Weapons broken;
	for (auto &weapon : weapons)
		if (Store().GetWeapon(weapon->code) == weapon && !weapon->IsLock && !Store().EquipIsWear(*weapon) &&
		    !std::ranges::count(broken, weapon))
			broken.push_back(weapon);
	// Yields are counted before the loop below deletes the weapons together with their abilities.
	Records<PropInfo> items = preSalvage(broken);
	for (auto &weapon : broken) {
		TalkingDataMoudle::GameMonitorByKeyValuePair("图腾", "分解", "等级：" + AsText(weapon->Grade()));
		Store().DeleteWeapon(weapon->code);
	}
	for (auto &item : items) DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
	return items;
}

// Combining

std::vector<int> ArcaneWeaponManager::SetQualityCount(int Quality) {
	// Index 0 stands for quality 1. For quality 5, {0, 1, 1, 3} means none of quality 1, one each
	// of 2 and 3, and three of 4. An empty list means that the quality cannot be made by
	// combining.
	switch (Quality) {
	case 2: return {2};
	case 3: return {1, 2};
	case 4: return {1, 1, 2};
	case 5: return {0, 1, 1, 3};
	default: return {};
	}
}

Costs ArcaneWeaponManager::SynthesisMaterials(int Quality) {
	auto *row = CSV::addition_attribute_synthesis_def::Get(Quality);
	if (!row) return {};
	return Costs::Of(row->synthetic_material_type(), row->synthetic_material_id(), row->synthetic_material_num());
}

int ArcaneWeaponManager::Chance(int Quality) { return Chance(Quality, Store().MythSynthesisAddtionalNum); }

int ArcaneWeaponManager::Chance(int Quality, int mythFailures) {
	constexpr int Chances[] = {0, 0, 40, 25, 10, 2};
	if (Quality < 2 || Quality > 5) return 0;
	// With 7 failures and IsBuy5002 true, quality 5 comes to 2 + 5 + 7 = 14. Failures count for
	// quality 5 alone, and the sum stops at 100.
	int chance = Chances[Quality] + (ArcaneWeaponWarehouse::IsBuy5002() ? 5 : 0);
	return std::min(Quality == 5 ? chance + mythFailures : chance, 100);
}

int ArcaneWeaponManager::FindWeaponIDs(int type, int Quality) {
	std::vector<int> ids;
	for (const CSV::addition_attribute_equipment_def &row : CSV::addition_attribute_equipment_def::ms_table)
		if (row.type() == type && row.grade() == Quality) ids.push_back(row.id());
	return ids.empty() ? 0 : ids[size_t(RandomUtil::Range(0, int(ids.size())))];
}

/// Whether these are the weapons that the quality takes, each once and in the store.
static bool AreThere(int type, int quality, const ArcaneWeaponManager::Weapons &used) {
	std::vector<int> missing = ArcaneWeaponManager::SetQualityCount(quality);
	std::set<std::string> once;
	for (auto &weapon : used) {
		// A null weapon gets an index just past the end, and grade 0 wraps round to a huge one, so
		// the range check below refuses both.
		size_t own = weapon ? size_t(weapon->Grade() - 1) : missing.size();
		if (own >= missing.size() || weapon->Type() != type || !once.insert(weapon->code).second ||
		    Store().GetWeapon(weapon->code) != weapon)
			return false;
		missing[own]--;
	}
	// The counts must end at exactly 0. One weapon too few leaves 1 and one too many leaves -1,
	// and both are refused. For quality 4, {1, 1, 2} takes four weapons in any order.
	return !missing.empty() && std::ranges::all_of(missing, [](int count) { return count == 0; });
}

// Everything that can refuse comes before the first change, so a null result has cost nothing.
// TargetID counts only on success, and 0 leaves the choice to chance. Here only its row has to
// exist, so the caller answers for its type and quality. On failure a random weapon of the quality
// below is made.
ArcaneWeaponManager::Weapon ArcaneWeaponManager::Synthesis(int Type, int Quality, int TargetID, const Weapons &used) {
	constexpr int Legendary = 5, All = 100;
	if (!AreThere(Type, Quality, used) || !SynthesisMaterials(Quality).AreMet()) return nullptr;
	// A chance of 40 succeeds with draws from 60 up. It is read here, before the count of failures
	// changes below.
	bool succeeds = RandomUtil::Range(0, All) >= All - Chance(Quality);
	int id = succeeds && TargetID ? TargetID : FindWeaponIDs(Type, succeeds ? Quality : Quality - 1);
	if (!CSV::addition_attribute_equipment_def::Get(id)) return nullptr;

	if (Quality == Legendary) Store().MythSynthesisAddtionalNum = succeeds ? 0 : Store().MythSynthesisAddtionalNum + 1;
	SynthesisMaterials(Quality).Take();
	// The used weapons go first, so that their places are free when the new one is added. A full
	// store would break it down at once.
	for (auto &weapon : used) Store().DeleteWeapon(weapon->code);
	auto made = ArcaneWeapon::Make(id);
	Store().AddWeapon(made);
	TalkingDataMoudle::GameMonitorByKeyValuePair("图腾", "合成目标等级：" + AsText(Quality), AsText(id));
	return made;
}

// Gives effect strings, not the codes of abilities, in the form that ArcaneWeapon::Make takes.
// They keep the order of the first weapon, and an effect that occurs twice is listed once.
std::vector<std::string> ArcaneWeaponManager::SameEffectEntryCodes(const ArcaneWeapon &one, const ArcaneWeapon &other) {
	std::vector<std::string> shared;
	for (auto &entry : one.Entries()) {
		std::string effect = entry->EffectString();
		bool isShared = std::ranges::any_of(other.Entries(), [&](auto &its) { return its->EffectString() == effect; });
		if (isShared && !std::ranges::count(shared, effect)) shared.push_back(effect);
	}
	return shared;
}

ArcaneWeaponManager::Weapon ArcaneWeaponManager::Synthesis(const std::string &code1, const std::string &code2) {
	constexpr float StepUp[] = {0, 0.2f, 0.1f, 0.05f, 0, 0};
	auto one = Store().GetWeapon(code1), other = Store().GetWeapon(code2);
	if (!one || !other || one == other || !one->Row()) return nullptr;
	float chance = StepUp[std::clamp(one->Grade(), 0, 5)] + (ArcaneWeaponWarehouse::IsBuy5002() ? 0.1f : 0);
	// The comparison adds 0 or 1 to the grade. At grade 2, a chance of 0.1 makes 10, so draws from
	// 0 to 9 step up to grade 3, and the others stay at 2.
	int quality = one->Grade() + (chance * 100 > float(RandomUtil::Range(0, 100)));
	auto &rows = CSV::addition_attribute_equipment_def::ms_table;
	// Takes the first fitting row of the table, not a random one. If there is none, both weapons
	// are still in the store.
	auto row = std::find_if(rows.begin(), rows.end(),
	                        [&](auto &row) { return row.type() == one->Type() && row.grade() == quality; });
	if (row == rows.end()) return nullptr;
	// The shared effects must be read before the deletions, which remove the abilities of both
	// weapons from the EntryWarehouse.
	auto made = ArcaneWeapon::Make((*row).id(), SameEffectEntryCodes(*one, *other));
	Store().DeleteWeapon(code1);
	Store().DeleteWeapon(code2);
	Store().AddWeapon(made);
	return made;
}

std::string ArcaneWeaponManager::GetQualityName(int Quality) {
	auto *row = CSV::addition_attribute_synthesis_def::Find(Quality);
	return row ? DescFormat::GetDesc(row->name()) : "";
}

std::string ArcaneWeaponManager::SynthesisProbability(int Quality) {
	constexpr int BothChances = 7574;
	if (SetQualityCount(Quality).empty()) return "";
	int chance = Chance(Quality);
	return Format(Word(BothChances), GetQualityName(Quality - 1), 100 - chance, GetQualityName(Quality), chance);
}

// Refining

void ArcaneWeaponManager::Refine(const Weapon &weapon, std::function<void()> done) {
	Costs materials = weapon->GetRefinedMaterial();
	if (!materials.AreMet()) return Toast(Costs::NotEnough);
	int diamonds = RefiningDiamonds(*weapon);
	// Holds its own copies of the weapon, the costs and the callback, so that it can still run
	// after Refine has returned.
	auto refine = [weapon, materials, diamonds, done = std::move(done)] {
		materials.Take();
		// New abilities go into refined only, replacing any that were waiting there. The weapon's
		// own stay as they are until the player chooses.
		weapon->refined = weapon->preReBuildEntry();
		done();
		TalkingDataMoudle::GameMonitorByKeyValuePair("图腾", diamonds ? "洗练:锁定词条" : "洗练",
		                                             "等级：" + AsText(weapon->Grade()));
	};
	if (!diamonds) return refine();
	if (Purchase::CheckDiamonds(diamonds)) Purchase::PayDiamonds(diamonds, "洗练", refine);
}

// The five phases

std::string ArcaneWeaponManager::GetFivePhasesTypeName(int type) {
	constexpr int BeforeFirst = 1840;
	return type >= 金 && type <= 土 ? Word(BeforeFirst + type) : "";
}

int ArcaneWeaponManager::GetRestrainFivePhasesType(int type) {
	// Indexed by FivePhasesType, with 无 at 0. This table and the one in
	// GetBeRestrainFivePhasesType are inverses: 金 restrains 木, and 木 is restrained by 金. A change
	// to one needs the same change in the other.
	constexpr int Restrains[] = {无, 木, 土, 火, 金, 水};
	return type >= 金 && type <= 土 ? Restrains[type] : 无;
}

int ArcaneWeaponManager::GetBeRestrainFivePhasesType(int type) {
	constexpr int RestrainedBy[] = {无, 火, 金, 土, 水, 木};
	return type >= 金 && type <= 土 ? RestrainedBy[type] : 无;
}

int ArcaneWeaponManager::CheckHasFivePhases(int type, int fivePhasesType, int Quality) {
	return int(std::ranges::count_if(ArcaneWeaponWarehouse::Instance->GetWearedWeapon(type), [=](const Weapon &weapon) {
		// GetWearedWeapon gives null for an empty place, which does not count.
		auto *row = weapon ? weapon->Row() : nullptr;
		return row && row->wuxing() == fivePhasesType && (!Quality || row->grade() == Quality);
	}));
}

int ArcaneWeaponManager::CheckHasRestraint(int fivePhasesType) {
	return CheckHasFivePhases(Fight, GetRestrainFivePhasesType(fivePhasesType));
}

// Handles one direction only, so the caller runs it once for each side. Say own has 3 of 金, and
// other has 2 of 木 and 1 of 火. Then weaker is 2 and stronger is 1, so own gains 3 - 1 = 2 attack
// and the defence of other changes by 2 - 3 = -1.
static void Restrain(TotemFightData &own, TotemFightData &other) {
	auto of = [&](int element) {
		auto found = other.fivePhasesTypeCount.find(element);
		return found == other.fivePhasesTypeCount.end() ? 0 : found->second;
	};
	for (auto [element, count] : own.fivePhasesTypeCount) {
		int weaker = of(ArcaneWeaponManager::GetRestrainFivePhasesType(element));
		int stronger = of(ArcaneWeaponManager::GetBeRestrainFivePhasesType(element));
		// An element counts only if the other side has something it restrains, and if it
		// outnumbers what restrains it.
		if (weaker < 1 || count - stronger < 1) continue;
		own.AtkAdd += float(count - stronger);
		other.DefAdd += float(weaker - count);
	}
}

void ArcaneWeaponManager::CheckRestraintRelationship(TotemFightData &data1, TotemFightData &data2) {
	data1.AtkAdd = data1.DefAdd = data2.AtkAdd = data2.DefAdd = 0; // a fight that is simulated again
	// Sides with equal counts, or a side with no elements, keep the zeros set above.
	if (data1.fivePhasesTypeCount.empty() || data2.fivePhasesTypeCount.empty()) return;
	if (data1.fivePhasesTypeCount == data2.fivePhasesTypeCount) return;
	Restrain(data1, data2);
	Restrain(data2, data1);
}

std::vector<std::string> ArcaneWeaponManager::StatisticsWearData(const TotemFightData &data) {
	std::vector<std::string> lines;
	for (const Totem &totem : data.wearFightTotems)
		for (const EntryData &entry : totem.entryDatas) lines.push_back(entry.EffectDescNoColor());
	return lines;
}

// Order

void ArcaneWeaponManager::Sort(Weapons &weapons) {
	// Unworn weapons all get the same key, so the stable sort leaves them in their former order
	// behind the worn ones. Those are ordered by falling grade, then by element. No weapon in the
	// list may be null.
	std::ranges::stable_sort(weapons, std::less(), [](const Weapon &weapon) {
		bool isWorn = Store().EquipIsWear(*weapon);
		return std::tuple(!isWorn, isWorn ? -weapon->Grade() : 0, isWorn ? weapon->FivePhases() : 0);
	});
}

std::vector<std::string> ArcaneWeaponManager::GetUseLessEntryCodes() {
	auto used = Store().GetAllEntryCodes();
	// The set makes each lookup quick, since every code in the EntryWarehouse is checked against
	// those of all weapons.
	std::set<std::string> known(used.begin(), used.end());
	auto codes = EntryWarehouse::Instance->GetAllEntryCode();
	std::erase_if(codes, [&](auto &code) { return known.contains(code); });
	return codes;
}

} // namespace Entry
