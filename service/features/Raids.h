#pragma once

#include "service/Feature.h"

/// Raids on museums: what they change on both sides, and what each side is told of it.
namespace Service::Raids {

/// What a day allows only so often.
enum class Try { Attack, Revenge, Steal, Team };
int Left(State &state, int64_t user, Try kind);
void Take(State &state, int64_t user, Try kind);

/// One that is over.
struct Raid {
	int64_t attacker = 0, defender = 0;
	int stars = 0;
	int64_t time = 0; ///< of its record; no other one of these two has the same
	double multiple = 1;
	int shares = 100; ///< percent of the points that the attacker gets
};
/// A moment from that one on that no record of a museum has yet.
int64_t FreeTime(State &state, int64_t user, int64_t time);
/// Minutes, points, the mark and the protection change hands. Gives "plunderInfo", "intrusionIntegral",
/// "intrusionMark", and under "undo" what takes all of it back.
Json Settle(State &state, const Raid &raid);

enum RecordKind { Made = 1, Suffered, OfTeam };
void AddRecord(State &state, int64_t user, RecordKind kind, const Json &record);
/// As the game reads it: with the other side's name.
Json Describe(State &state, int64_t other, const Raid &raid, const Json &plunder);
/// Texts, the latest last.
Json Records(State &state, int64_t user, RecordKind kind);

/// "resourceBaseInfo"
Json BaseInfo(State &state, int64_t user);
/// That, the marks, the exhibits that are away or borrowed, the team and its records, into an answer's data.
void DescribeOwn(State &state, int64_t user, Json &data);
/// "stolenInfo" and "spoilsInfo"
Json Stolen(State &state, int64_t user);
Json Spoils(State &state, int64_t user);
Json Marks(State &state, int64_t user);

/// Rivals who have come while nobody looked. Nothing runs by itself, so requests begin with this.
void ComeHere(State &state, int64_t user);

} // namespace Service::Raids
