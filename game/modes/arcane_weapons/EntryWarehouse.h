#pragma once

#include "game/modes/arcane_weapons/EntryData.h"
#include "game/save/InSlot.h"
#include "game/save/Records.h"

namespace Entry {

/// All abilities of the player's arcane weapons, by their codes, and how new ones are drawn.
class EntryWarehouse : public InSlot<EntryWarehouse> {
public:
	using Ability = std::shared_ptr<EntryData>;

	/// A new ability that is not kept yet, by its row, or any for a type of weapon at that grade or the one below.
	/// Null, with a line in the log, when no row will do.
	static Ability preCreateEntry(int id);
	static Ability preCreateEntry(int type, int level);
	/// The same effect at another grade; null when there is none.
	static Ability Inherited(const std::string &effect, int level);

	/// Keeps it; one with that code stays as it is. Gives the code.
	std::string AddEntry(const Ability &entry);
	Ability GetEntry(const std::string &code) const;
	bool RemoveEntry(const std::string &code);
	std::vector<std::string> GetAllEntryCode() const;

	int changes = 0; ///< grows when an ability comes or goes

	SAVED((warehouse, UnlessEmpty))

private:
	RecordMap<EntryData> warehouse;
};

} // namespace Entry
