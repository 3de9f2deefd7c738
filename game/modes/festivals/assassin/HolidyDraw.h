#pragma once

#include "game/items/costs/Costs.h"
#include "game/save/Records.h"

namespace CSV {
class holiday_draw_def;
}

namespace IslandAssassin {

/// A prize on the turntable.
struct DrawItem {
	int index = 0; ///< its place in the table's row
	int type = 0, id = 0, num = 0;
	int probablilty = 0;
	int inventory = -1; ///< how often it can still be won; -1 without a limit
};

/// The event's turntable. Prizes that cannot be won any more leave it.
class HolidyDraw {
public:
	int ActivityID = 0;
	int DrawTableID = 0; ///< row of holiday_draw_def
	int DrawTimes = 0;   ///< kept, and not counted
	Counts DrawRecord;   ///< how often each prize was won, by type, id and count

	SAVED(ActivityID, DrawTableID, DrawTimes, DrawRecord)

	void Init(int activityID, int drawTableID);
	Costs Price(int times) const;
	std::vector<DrawItem> GetDrawTool() const;
	/// Draws, pays and gives so many times. Ends early when there is nothing left to win; empty without enough tickets.
	std::vector<DrawItem> Draw(int times);

private:
	const CSV::holiday_draw_def *Row() const;
	std::string GetItemKey(int index) const;
	int ItemInventory(int index) const;
};

} // namespace IslandAssassin
