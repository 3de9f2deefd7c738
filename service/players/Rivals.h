#pragma once

#include "service/Feature.h"

/// Those who are always there: 98 players who stand in every area beside the real ones, in its lists and as opponents.
/// They come from content/service/rivals.json, which the game writes by its own rules (docs/service.md), so the service
/// reckons no strength.
namespace Service::Rivals {

struct Rival {
	int number;       ///< from 1, the weakest
	std::string name; ///< in all languages
	int role;         ///< his hero, and so his picture
	int strength;     ///< the combat power of his line-up; each has more than the one before
	Json snapshot;    ///< the line-up, as the game would upload it, but for "userID" and "date"
};

/// The weakest first.
const std::vector<Rival> &All();
/// Null when the player is a real one.
const Rival *Find(int64_t user);
/// His player in an area; below those of all real players, and in the order of the numbers.
int64_t IDIn(int area, const Rival &rival);
/// A whole snapshot of him, written now.
Json Snapshot(const State &state, int64_t user);

} // namespace Service::Rivals
