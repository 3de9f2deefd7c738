#pragma once

#include "service/Feature.h"

/// Raids on museums: what they change on both sides, and what each side is told of it.
namespace Service::Raids {

constexpr int MostStars = 9;

/// One that is over.
struct Raid {
	int64_t attacker = 0, defender = 0;
	int stars = 0;
	int64_t time = 0; ///< of its record; no other one of these two has the same
	double multiple = 1;
	int64_t mate = 0; ///< who went with the attacker
};
/// A moment from that one on that no record of a museum has yet.
int64_t FreeTime(State &state, int64_t user, int64_t time);
/// Minutes, points, the mark and the protection change hands, and who was raided gets a record of it. Gives
/// "plunderInfo", "intrusionMark", and "intrusionIntegral" and "defenseIntegral", the points of both sides, and in
/// `undo` what takes all of it back.
Json Settle(State &state, const Raid &raid, Json &undo);

enum RecordKind { Made = 1, Suffered, OfTeam };
void AddRecord(State &state, int64_t user, RecordKind kind, const Json &record);
/// As the game reads it: with the other side's name.
Json Describe(State &state, int64_t other, const Raid &raid, const Json &plunder);

/// All that a player's museum has of raids, into an answer's data.
void DescribeOwn(State &state, int64_t user, Json &data);

} // namespace Service::Raids
