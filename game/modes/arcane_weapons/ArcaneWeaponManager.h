#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/items/PropInfo.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include <functional>

namespace Entry {

struct TotemFightData;

/// What is done with arcane weapons: finding, combining, refining and breaking them down; and how their elements stand
/// to each other.
class ArcaneWeaponManager {
public:
	using Weapon = ArcaneWeaponWarehouse::Weapon;
	using Weapons = ArcaneWeaponWarehouse::Weapons;

	static Global<bool> IsShowRedPoint; ///< there is something new to see
	static bool IsEnable();
	/// Makes as many new weapons of a row of addition_attribute_equipment_def.
	static void DropWeapon(int id, int num);
	/// Such weapons have come, from a shop or wherever else.
	static Global<Signal<>> came;

	/// Breaks weapons down, but for locked and worn ones. Gives what came of them, an entry for each item.
	static Records<PropInfo> Salvage(const Weapons &weapons);
	static Records<PropInfo> preSalvage(const Weapons &weapons);

	/// How many weapons of each quality go into one of that quality, from 1 on.
	static std::vector<int> SetQualityCount(int Quality);
	static Costs SynthesisMaterials(int Quality);
	/// Combines weapons into one of that quality or the one below; a legendary one may be chosen. Null, and nothing is
	/// taken, when something is missing.
	static Weapon Synthesis(int Type, int Quality, int TargetID, const Weapons &used);
	/// Two weapons into one, which keeps the effects that they share.
	static Weapon Synthesis(const std::string &code1, const std::string &code2);
	static std::vector<std::string> SameEffectEntryCodes(const ArcaneWeapon &one, const ArcaneWeapon &other);
	/// Of 100, how often the quality is reached. Each legendary weapon that has failed since the last one adds 1.
	static int Chance(int Quality);
	static int Chance(int Quality, int mythFailures);
	static std::string SynthesisProbability(int Quality);
	static std::string GetQualityName(int Quality);
	/// A random row, 0 when there is none.
	static int FindWeaponIDs(int type, int Quality);

	/// Draws new abilities for those that are not locked. These cost diamonds, 20 each. Calls back once it is paid; the
	/// weapon keeps them beside its own, as `refined`, until ReplaceEntry.
	static void Refine(const Weapon &weapon, std::function<void()> done);
	static int RefiningDiamonds(const ArcaneWeapon &weapon) { return 20 * weapon.LockedEntries(); }

	static std::string GetFivePhasesTypeName(int type);
	static int GetRestrainFivePhasesType(int type);
	static int GetBeRestrainFivePhasesType(int type);
	/// How many worn weapons of a totem are of that element, and of that quality unless it is 0.
	static int CheckHasFivePhases(int type, int fivePhasesType, int Quality = 0);
	/// How many on the totem of fights are of the element that this one restrains.
	static int CheckHasRestraint(int fivePhasesType);
	/// Sets what the elements of each side gain against those of the other.
	static void CheckRestraintRelationship(TotemFightData &data1, TotemFightData &data2);
	/// What the totems of a side do, line by line; nothing when it wears none.
	static std::vector<std::string> StatisticsWearData(const TotemFightData &data);

	/// The worn ones first, the best of these in front.
	static void Sort(Weapons &weapons);
	/// Abilities in the store that no weapon has, by their codes.
	static std::vector<std::string> GetUseLessEntryCodes();
};

} // namespace Entry
