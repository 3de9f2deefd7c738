/*
 * Rates a won run and hands out what its stars bring. Count looks for the best star whose table
 * row is satisfied, and Win then uses that number to pay the row's drop; MopUp pays for the top
 * star without a run. Both close the map's run through Finish, which also empties the list of
 * rewards found on the way.
 */
#include "game/modes/exploration/leaving/RunStars.h"

#include "game/items/DropModule.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/units/HeroInfo.h"
#include "tables/standard_def.h"

#include <algorithm>

namespace NewMap_2 {

static const CSV::standard_def *RowOf(int mapID, int star) {
	for (const auto &row : CSV::standard_def::ms_table)
		if (row.map_id() == mapID && row.star() == star) return &row;
	return nullptr;
}

bool RunStars::ConditionsMet(CSV::Ints type, CSV::Ints para1, CSV::Ints para2, CSV::Ints para3,
                             const Records<PropInfo> &usePropList) {
	enum Conditions { FewRevivals = 1, GrownBoss, FewItems, NotWorn };
	// The four columns run side by side: entry i of each makes one condition. The first that fails
	// decides, no conditions at all count as met, and an unknown type is passed over.
	for (int i = 0; i < type.size(); i++) {
		int a = para1[i], b = para2[i], c = para3[i];
		// The limit itself is still allowed: with c at 2, using 2 is fine and 3 is too much. Each
		// record is judged alone; amounts are not added up.
		auto isTooMuch = [&](const auto &item) { return item->Type == a && item->ID == b && item->Num > c; };
		auto isWorn = [&](const PropInfo &piece) { return piece.ID == a; };
		// With a at 0, a single revival fails this.
		if (type[i] == FewRevivals && OutMapSystem::Instance->playerData.reliveTimes > a) return false;
		if (type[i] == GrownBoss && OutMapUtil::GetOutMapData(OutMapSystem::Instance->playerData.MapID)->bossLV < a)
			return false;
		if (type[i] == FewItems && std::ranges::any_of(usePropList, isTooMuch)) return false;
		if (type[i] == NotWorn && std::ranges::any_of(HeroInfo::EquipArray(), isWorn)) return false;
	}
	return true;
}

int RunStars::Count(int mapID, const Records<PropInfo> &usePropList) {
	// Each star is judged by its own row alone, so three stars do not require the conditions for
	// two. One star is never tested: it is what remains when the others fail or have no row.
	for (int star = Most; star > 1; star--) {
		auto *row = RowOf(mapID, star);
		if (row && ConditionsMet(row->condition_type(), row->condition_parameter1(), row->condition_parameter2(),
		                         row->condition_parameter3(), usePropList))
			return star;
	}
	return 1;
}

static void Give(int dropID, Records<PropInfo> &given) {
	if (dropID == 0) return;
	// Each item is both granted and merged into the list, so the list shows what was really given.
	for (const auto &item : DropModule::AnalysisDrop_3(dropID, 1)) {
		DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
		DropModule::Merge(given, *item);
	}
}

/// What the run has brought was given when it was found.
static Records<PropInfo> Finish(OutMapData &map) {
	map.isFinish = true;
	map.finishCount++;
	// Taking the list out leaves the bag's own empty, so the same finds are not listed for a later
	// run.
	return std::exchange(OutMapSystem::Instance->outBackpack.rewardPropList, {});
}

Records<PropInfo> RunStars::Win(int mapID, int stars) {
	auto map = OutMapUtil::GetOutMapData(mapID);
	Records<PropInfo> rewards = Finish(*map);
	// The best result stays: after 3 stars a run with 2 leaves 3, though the drop paid is that for
	// 2.
	map->Explorability = std::max(map->Explorability, stars);
	if (auto *row = RowOf(mapID, stars)) Give(row->drop_id(), rewards);
	return rewards;
}

Records<PropInfo> RunStars::MopUp(int mapID) {
	auto map = OutMapUtil::GetOutMapData(mapID);
	map->dayIntoCount++;
	Records<PropInfo> rewards = Finish(*map);
	if (auto *row = RowOf(mapID, Most))
		for (int drop : row->drop2_id()) Give(drop, rewards);
	return rewards;
}

} // namespace NewMap_2
