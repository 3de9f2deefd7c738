#pragma once

#include <utility>
#include <vector>

namespace CSV {
class debris_collection_attribute_def;
}
struct DebrisCollectSystem;

/// The collections of fragments. A fragment that is put into one stays in the bag as well, and raises attributes of the
/// hero for good.
class DebrisCollectModule {
public:
	/// What they add to a hero's attribute.
	static int GetAddAttrib(int AttribID);
	/// Gives back fragments that were lost.
	static void ReissueProp();
	/// Whether an item was put into a collection for good.
	static bool PropIsUse(int type, int id);
	static bool PropIsUse(int module, int type, int id); ///< into that one
	/// Whether a collection can be activated, and whether the player holds something that one of them lacks.
	static bool IsHaveActivateModule();
	static bool ModuleIsHaveProp(int module);
	/// Whether he holds any fragment of that one.
	static bool ModuleIsActivate(int module);

	/// The record of a collection; one that he has seen for the first time is made.
	static DebrisCollectSystem &Of(int module);
	/// Puts a fragment into a free place. False when he does not hold it, or it lies in a collection already.
	static bool Insert(int module, int place, const CSV::debris_collection_attribute_def &fragment);
	static bool CanInsert(const CSV::debris_collection_attribute_def &fragment);
	/// What the fragments of a collection (0: of all) add, by attribute.
	static std::vector<std::pair<int, int>> Bonuses(int module);
};
