/*
 * Refuses a tap that follows an accepted one within 0.3 seconds on the same place but meets
 * another entry.
 */
#include "game/ui/gestures/EntryTaps.h"

#include "engine/scene/Clock.h"

bool EntryTaps::IsMeant(size_t nextPlace, const void *nextEntry) {
	constexpr double Hasty = 0.3;
	double now = Clock::Real();
	// A refused tap leaves the time as it was, so hasty tapping does not lengthen the wait.
	if (time >= 0 && now - time < Hasty && nextPlace == place && nextEntry != entry) return false;
	place = nextPlace;
	entry = nextEntry;
	time = now;
	return true;
}
