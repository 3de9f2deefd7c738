#pragma once

#include "game/items/costs/Costs.h"
#include "game/tasks/pass/Prize.h"

namespace CSV {
class holiday_exchange_def;
}

/// One offer of a festival's exchange: what it takes and gives, how often it was made, and whether the player wants to
/// be reminded when he can afford it.
class HolidayExchange {
public:
	explicit HolidayExchange(const CSV::holiday_exchange_def &row) : row(&row) {}
	/// The offers of the task screen. The first look at them in a season ticks all reminders; what is sold out loses
	/// its own.
	static std::vector<HolidayExchange> Listed();

	int Id() const;
	Costs Price() const;
	std::vector<Prize> Goods() const;

	bool IsLimited() const;
	int Limit() const;
	int Left() const; ///< of the limit
	bool IsSoldOut() const { return Limit() > 0 && Left() <= 0; }
	/// How often it can be made now.
	int GetExchangeMaxNum() const;
	/// Makes it so many times; or not at all, and false.
	bool Make(int times) const;

	bool IsWatched() const;
	void Watch(bool on) const;

private:
	const CSV::holiday_exchange_def *row;
};
