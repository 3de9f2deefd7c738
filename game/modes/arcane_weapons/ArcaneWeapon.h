#pragma once

#include "game/items/costs/Costs.h"
#include "game/modes/arcane_weapons/EntryWarehouse.h"

struct Sprite;
namespace CSV {
class addition_attribute_equipment_def;
}

namespace Entry {

enum ArcaneWeaponType { Live = 1, Fight }; ///< of a weapon, and of the totem on which it is worn
enum FivePhasesType {
	无, ///< none
	金, ///< metal
	木, ///< wood
	水, ///< water
	火, ///< fire
	土  ///< earth
};

/// A weapon with abilities of its own. It holds their codes; the abilities lie in the EntryWarehouse.
struct ArcaneWeapon {
	std::string code;
	int id = 0; ///< row of addition_attribute_equipment_def; 0 when it could not be made
	bool IsLock = false;
	std::vector<std::string> entryCodes;
	std::vector<EntryWarehouse::Ability> refined; ///< drawn for it, until the player takes or leaves them

	SAVED(code, id, IsLock, entryCodes, (refined, UnlessEmpty))

	/// With new abilities in all its places.
	static std::shared_ptr<ArcaneWeapon> Make(int id);
	/// The same, but the first ones are those effects, in the form of EffectString.
	static std::shared_ptr<ArcaneWeapon> Make(int id, const std::vector<std::string> &effects);

	const CSV::addition_attribute_equipment_def *Row() const;
	int Grade() const;
	int Type() const;
	int FivePhases() const;
	int EntryLimit() const;
	std::string Name() const;
	const Sprite *GetSprte() const;

	/// Its abilities, without those that are lost.
	std::vector<EntryWarehouse::Ability> Entries() const;
	int LockedEntries() const;
	/// Whether its player has locked abilities for that, or is still to choose between old and new ones.
	bool IsBeingRefined() const { return LockedEntries() > 0 || !refined.empty(); }
	bool HasEffectEntry(int type, int param) const;
	std::vector<std::string> EffectDescStatistics() const;
	std::vector<std::string> EffectDescStatisticsNoColor() const;

	/// Refining: the locked abilities with new ones beside them, which are kept only by ReplaceEntry.
	std::vector<EntryWarehouse::Ability> preReBuildEntry() const;
	void ReplaceEntry(std::vector<EntryWarehouse::Ability> entries);
	Costs GetRefinedMaterial() const;
	/// What it gives when it is broken down.
	Costs Yield() const;

private:
	EntryWarehouse::Ability Roll() const;
	void AddEntry();
};

} // namespace Entry
