/*
 * Keeps track of which fragments lie in which collection and adds up the attributes they raise.
 * Each collection has a record in the save, found by its number as text, and that record maps a
 * place to the id of the fragment's row. Insert only writes into this map and takes nothing out of
 * the bag, so holding a fragment and having placed it are two separate questions, asked through
 * IsHeld and PropIsUse. The bonuses are added up from the map at each call.
 */
#include "game/modes/forever_equipment/DebrisCollectModule.h"

#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/forever_equipment/DebrisCollectSystem.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/save/GameInfoData.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/debris_collection_attribute_def.h"
#include "tables/debris_collection_overview_def.h"

#include <algorithm>

using Fragment = CSV::debris_collection_attribute_def;

static RecordMap<DebrisCollectSystem> &Collections() { return GameInfoData::Me->DebrisCollectDic; }
static bool IsHeld(const Fragment &row) {
	return BackpackModule::GetPropNum(row.auxiliary_type(), row.auxiliary_id()) > 0;
}

// Places hold row ids, while callers ask by item type and id, so each place is looked up in the
// table. An id without a row matches nothing.
static bool IsIn(const DebrisCollectSystem &collection, int type, int id) {
	return std::ranges::any_of(collection.CollectProgressDic, [=](auto &place) {
		auto *row = Fragment::Find(place.second);
		return row && row->auxiliary_type() == type && row->auxiliary_id() == id;
	});
}

bool DebrisCollectModule::PropIsUse(int type, int id) {
	return std::ranges::any_of(Collections(), [=](auto &entry) { return IsIn(*entry.second, type, id); });
}

bool DebrisCollectModule::PropIsUse(int module, int type, int id) {
	auto *collection = Collections().Find(AsText(module));
	return collection && IsIn(**collection, type, id);
}

bool DebrisCollectModule::ModuleIsHaveProp(int module) {
	return std::ranges::any_of(Fragment::ms_table, [module](const Fragment &row) {
		int own = row.corresponding_collection_id();
		// Module 0 asks about all collections. A fragment counts only while it is held and not yet
		// placed in the collection it belongs to.
		return (!module || module == own) && IsHeld(row) && !PropIsUse(own, row.auxiliary_type(), row.auxiliary_id());
	});
}

bool DebrisCollectModule::ModuleIsActivate(int module) {
	return std::ranges::any_of(Fragment::ms_table, [module](const Fragment &row) {
		return row.corresponding_collection_id() == module && IsHeld(row);
	});
}

bool DebrisCollectModule::IsHaveActivateModule() {
	return std::ranges::any_of(Fragment::ms_table, [](const Fragment &row) {
		// Find is used so that asking makes no record. A collection without one counts as not
		// shown yet, and a held fragment of it is enough for true.
		auto *collection = Collections().Find(AsText(row.corresponding_collection_id()));
		return !(collection && (*collection)->IsShowRedPoint) && IsHeld(row);
	});
}

/// Calls with each attribute that a fragment in its place raises, and by how much.
template<class Add> static void ForBonuses(const DebrisCollectSystem &collection, Add add) {
	for (auto &[place, id] : collection.CollectProgressDic) {
		// An id that the table no longer has adds nothing. The lists of attributes and amounts run
		// in parallel.
		auto *row = Fragment::Find(id);
		for (int i = 0; row && i < row->grade_attribute_id().size(); i++)
			add(row->grade_attribute_id()[i], row->grade_attribute_num()[i]);
	}
}

std::vector<std::pair<int, int>> DebrisCollectModule::Bonuses(int module) {
	std::vector<std::pair<int, int>> totals;
	for (auto &[key, collection] : Collections())
		if (!module || key == AsText(module))
			ForBonuses(*collection, [&](int attribute, int num) {
				auto total = std::ranges::find(totals, attribute, &std::pair<int, int>::first);
				// The insertion may move the vector's memory, so the iterator it returns replaces
				// the old one. Amounts of 10 and 20 for one attribute end up as a single pair with
				// 30, in the order in which attributes are first met.
				if (total == totals.end()) total = totals.insert(total, {attribute, 0});
				total->second += num;
			});
	return totals;
}

int DebrisCollectModule::GetAddAttrib(int AttribID) {
	int sum = 0;
	for (auto &[key, collection] : Collections())
		ForBonuses(*collection, [&](int attribute, int num) { sum += attribute == AttribID ? num : 0; });
	return sum;
}

void DebrisCollectModule::ReissueProp() {
	constexpr int Beach = 1001, Crab = 20021, BirdCollection = 1;
	constexpr const char *WeevilsGame = "20010";
	// The event must be passed, a start of that level recorded, and below also the chest on the
	// beach in use, before anything is given.
	if (!WorldRecords::Has(WorldRecords::Progress().PassEventID, Crab) ||
	    !GameInfoData::Me->threeConsumerData->ThreeConsumerLevelStartNmDic.Contains(WeevilsGame))
		return;
	auto *chest = MapInfoModule::GetMapWidgetNature(MapInfoModule::OnScene, Beach, WidgetIds::WeevilChest);
	if (!chest || !chest->IsUse()) return;
	for (const Fragment &row : Fragment::ms_table)
		if (!IsHeld(row) && !PropIsUse(BirdCollection, row.auxiliary_type(), row.auxiliary_id()))
			DropModule::AddDropProp(row.auxiliary_type(), row.auxiliary_id(), 1, DropPropWay::其他);
}

DebrisCollectSystem &DebrisCollectModule::Of(int module) {
	// An unknown number gets an empty entry here, which is filled at once, so the reference is
	// always to a real record. Calling this therefore changes the save's map, unlike Find.
	auto &collection = Collections()[AsText(module)];
	if (!collection) collection = std::make_shared<DebrisCollectSystem>(DebrisCollectSystem{.ID = module});
	return *collection;
}

bool DebrisCollectModule::CanInsert(const Fragment &fragment) {
	// This looks through all collections and not just the fragment's own. Since a placed fragment
	// stays in the bag, this check is what stops it from being placed twice.
	return IsHeld(fragment) && !PropIsUse(fragment.auxiliary_type(), fragment.auxiliary_id());
}

bool DebrisCollectModule::Insert(int module, int place, const Fragment &fragment) {
	auto *row = CSV::debris_collection_overview_def::Get(module);
	Counts &places = Of(module).CollectProgressDic;
	// Places count from 0, so a collection with five positions takes 0 to 4. A taken place is
	// refused and never overwritten, and the fragment must belong to this very collection.
	if (!row || place < 0 || place >= row->position_x().size() || places.Contains(AsText(place)) ||
	    fragment.corresponding_collection_id() != module || !CanInsert(fragment))
		return false;
	places[AsText(place)] = fragment.id();
	return true;
}
