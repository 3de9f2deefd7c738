#include "game/modes/islands/IslandYield.h"

#include "game/app/RandomUtil.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "tables/island_def.h"

#include <algorithm>

namespace IslandsPlunder {

static const CSV::island_def *Row(int islandID) { return CSV::island_def::Find(islandID % 1000); }

int IslandYield::RateOf(int islandID) {
	int rate = Row(islandID) ? std::max(Row(islandID)->mine_rate(), 0) : 0;
	// Half as long again, rounded up
	return islandID / 1000 == IslandsPlunder::SpecialChannelID ? (rate * 3 + 1) / 2 : rate;
}

Records<PropInfo> IslandYield::Goods(int islandID, int minutes) {
	Records<PropInfo> goods;
	int rate = RateOf(islandID);
	if (rate < 1 || minutes < rate) return goods;
	const CSV::island_def &row = *Row(islandID);
	int kinds = std::min({row.item_type().size(), row.item_id().size(), row.mine_rate_para1().size()});
	for (int i = 0; i < kinds; i++) {
		int count = NumFormat::Count(int64_t(minutes / rate) * row.mine_rate_para1()[i]);
		auto item = count > 0 ? PropModule::CreatProp(row.item_type()[i], row.item_id()[i], count) : nullptr;
		if (item) goods.push_back(item);
	}
	return goods;
}

Records<PropInfo> IslandYield::Grant(int islandID, int minutes) {
	Records<PropInfo> goods = Goods(islandID, minutes);
	for (const auto &item : goods) DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
	return goods;
}

int IslandYield::RandomDrop(int islandID, int minutes) {
	const CSV::island_def *row = Row(islandID);
	if (!row || row->drop_time() < 1 || minutes < row->drop_time()) return -1;
	if (row->other_drop_type().empty() || row->other_drop_type()[0] < 1) return -1;
	int kinds = std::min(row->other_drop_type().size(), row->probability().size()), sum = 0;
	for (int i = 0; i < kinds; i++) sum += row->probability()[i];
	int drawn = sum > 0 ? RandomUtil::Range(0, sum) : 0;
	for (int i = 0; i < kinds; i++)
		if ((drawn -= row->probability()[i]) < 0) return i;
	return -1;
}

std::shared_ptr<PropInfo> IslandYield::OtherDrop(int islandID, int index) {
	const CSV::island_def *row = Row(islandID);
	if (!row || index < 0 || index >= row->other_drop_type().size()) return nullptr;
	return PropModule::CreatProp(row->other_drop_type()[index], row->other_drop_id()[index],
	                             row->other_drop_num()[index]);
}

} // namespace IslandsPlunder
