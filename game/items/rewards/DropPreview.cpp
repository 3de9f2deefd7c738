/*
 * Walks the parallel columns of a drop row and merges its entries into one list, which stays empty
 * for an unknown row.
 */
#include "game/items/rewards/DropPreview.h"

#include "game/app/text/NumFormat.h"
#include "game/items/DropTables.h"
#include "tables/drop_def.h"

Records<PropInfo> DropPreview(int dropID, int factor) {
	constexpr int Certain = 10000;
	Records<PropInfo> items;
	auto *drop = CSV::drop_def::Find(dropID);
	for (int i = 0; drop && i < drop->item_type().size(); i++) {
		// Sure is what spans the whole range: 0 to 10000 with a least number of 2 and factor 3
		// gives 6, while 0 to 5000 gives 0.
		bool isSure = drop->min_rand_pos()[i] <= 0 && drop->max_rand_pos()[i] >= Certain;
		int least = isSure ? NumFormat::Count(int64_t(drop->min_item_num()[i]) * factor) : 0;
		DropTables::Merge(items, {.ID = drop->item_id()[i], .Type = drop->item_type()[i], .Num = least});
	}
	return items;
}
