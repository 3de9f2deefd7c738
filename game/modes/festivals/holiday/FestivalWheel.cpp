/*
 * Draws places on a festival's wheel by their chances, takes the tickets, gives the prizes and
 * returns the places.
 */
#include "game/modes/festivals/holiday/FestivalWheel.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/RandomUtil.h"
#include "game/items/DropModule.h"
#include "game/modes/festivals/Festival.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/holiday_draw_def.h"

#include <algorithm>

FestivalWheel::FestivalWheel(int id) : row(CSV::holiday_draw_def::Find(id)) {}

// Limits the prizes to the places of the wheel; a missing row has none.
int FestivalWheel::Count() const { return row ? std::min<int>(row->draw_type().size(), Places) : 0; }

Costs FestivalWheel::Price(int times) const {
	if (!row || row->draw_ticket_type().empty()) return {};
	return Costs{{row->draw_ticket_type()[0], row->draw_ticket_id()[0], row->draw_ticket_num()[0]}}.Times(times);
}

int FestivalWheel::Roll() const {
	// Each chance is taken off the roll until it drops below 0. With chances of 3000 and 7000, a
	// roll of 4500 goes to 1500, then to -5500, and lands on place 1.
	int roll = RandomUtil::Range(0, 10000);
	for (int place = 0; place < Count(); place++)
		if ((roll -= row->draw_pr()[place]) < 0) return place;
	Log::Error("wheel {0}: the chances add up to less than 10000", row->id());
	return -1;
}

std::vector<int> FestivalWheel::Draw(int times) const {
	constexpr int Reported = 49;
	std::vector<int> drawn;
	if (Count() == 0 || !Price(times).AreMet()) return drawn;
	for (int i = 0; i < times; i++)
		if (int place = Roll(); place >= 0) drawn.push_back(place);
	// Only rolls that hit a place are paid for: 9 hits out of 10 cost 9 tickets' price.
	Price(int(drawn.size())).Take();
	for (int place : drawn)
		DropModule::AddDropProp(row->draw_type()[place], row->draw_id()[place], row->draw_num()[place],
		                        DropPropWay::其他);
	int &counted = GameInfoData::Me->festival->DrawTimes;
	// The total before the draw decides: 45 and 10 more reports 55, after which counting stops.
	if (!drawn.empty() && counted <= Reported) {
		counted += int(drawn.size());
		TalkingDataMoudle::GameEventMonitor("轮盘抽奖累积次数：" + AsText(counted));
	}
	if (!drawn.empty()) TimeSchedule::KeepGains(); // luck like that may not come twice
	return drawn;
}
