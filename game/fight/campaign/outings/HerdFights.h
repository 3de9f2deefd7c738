#pragma once

#include "game/save/Records.h"

struct PropInfo;
struct RaceModelInfo;

/// Formation fights against the herd that an outing has attacked: what a win brings, and who comes next.
namespace HerdFights {

/// The attacked team of that herd; null when there is none, or the fight has no event.
RaceModelInfo *Troop(int eventID);
/// Whether anybody is left there to fight.
bool CanGoOn(int eventID);

struct Yield {
	std::vector<std::string> rolled; ///< drop texts, before any bonus
	Records<PropInfo> given;
};
/// Gives the event's drop and takes one from the herd. Without an event nothing happens. Toasts tell of what no
/// settlement lists.
Yield Win(int eventID, bool isListed = false);

} // namespace HerdFights
