#pragma once

#include "game/modes/lost_land/LostLandInfo.h"

namespace CSV {
class raffle_def;
}

/// The spins of a wheel that waits on the map: first those for free, then some for diamonds. Whatever comes of one is
/// counted and given before the wheel turns.
class WheelOfFortune {
public:
	explicit WheelOfFortune(std::shared_ptr<EventInfo> event) : event(std::move(event)) {}

	/// Its prizes; null for an event that is no wheel.
	const CSV::raffle_def *Row() const;
	int FreeSpins() const { return event->UseTimes; }
	int PaidSpins() const;
	/// What has been won on it so far, a line for each spin.
	std::string Winnings() const;

	/// Gives the number of the field that won, from 0 on.
	int SpinForFree();
	int SpinForDiamonds();

private:
	int Spin();

	std::shared_ptr<EventInfo> event;
};
