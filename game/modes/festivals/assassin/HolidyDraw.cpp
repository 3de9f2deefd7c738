#include "game/modes/festivals/assassin/HolidyDraw.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/holiday_draw_def.h"

#include <algorithm>

namespace IslandAssassin {

const CSV::holiday_draw_def *HolidyDraw::Row() const { return CSV::holiday_draw_def::Get(DrawTableID); }

void HolidyDraw::Init(int activityID, int drawTableID) {
	if (activityID == ActivityID) return;
	ActivityID = activityID;
	DrawTableID = drawTableID;
}

Costs HolidyDraw::Price(int times) const {
	auto *row = Row();
	return row ? Costs::Of(row->draw_ticket_type(), row->draw_ticket_id(), row->draw_ticket_num()).Times(times)
	           : Costs();
}

std::string HolidyDraw::GetItemKey(int index) const {
	auto *row = Row();
	return Format("{0}_{1}_{2}", row->draw_type()[index], row->draw_id()[index], row->draw_num()[index]);
}

int HolidyDraw::ItemInventory(int index) const {
	CSV::Ints limits = Row()->item_draw_limit();
	if (index >= limits.size() || limits[index] <= 0) return -1;
	const int *won = DrawRecord.Find(GetItemKey(index));
	return std::max(limits[index] - (won ? *won : 0), 0);
}

std::vector<DrawItem> HolidyDraw::GetDrawTool() const {
	std::vector<DrawItem> prizes;
	auto *row = Row();
	for (int i = 0; row && i < row->draw_type().size(); i++)
		if (int left = ItemInventory(i); left != 0)
			prizes.push_back({i, row->draw_type()[i], row->draw_id()[i], row->draw_num()[i], row->draw_pr()[i], left});
	return prizes;
}

std::vector<DrawItem> HolidyDraw::Draw(int times) {
	std::vector<DrawItem> won;
	if (!Price(times).AreMet()) return won;
	for (int i = 0; i < times; i++) {
		// A prize may have reached its limit with the draw before.
		std::vector<DrawItem> prizes = GetDrawTool();
		int total = 0;
		for (const DrawItem &prize : prizes) total += prize.probablilty;
		int roll = total > 0 ? RandomUtil::Range(0, total) : 0;
		auto hit = std::ranges::find_if(prizes, [&](const DrawItem &prize) { return (roll -= prize.probablilty) < 0; });
		if (hit == prizes.end() || !Price(1).Pay()) break;
		DrawRecord[GetItemKey(hit->index)]++;
		won.push_back(*hit);
		won.back().num = IslandAssassin::Arriving(hit->type, hit->id, hit->num);
		// The wheel still has to turn: that it was doubled is told afterwards.
		DropModule::AddAsItIs(hit->type, hit->id, won.back().num, DropPropWay::其他);
		TalkingDataMoudle::GameMonitorByKeyValuePair("孤岛刺客", "轮盘抽取",
		                                             PropModule::GetPropName(hit->type, hit->id));
	}
	if (!won.empty()) TimeSchedule::KeepGains(); // luck like that may not come twice
	return won;
}

} // namespace IslandAssassin
