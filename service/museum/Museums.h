#pragma once

#include "service/players/Rivals.h"

namespace CSV {
class museum_resource_machine;
}

/// The museums of players, and of thirty of the rivals: what the neighbours of one can see of it.
namespace Service::Museums {

/// What the game calls its "config": content/service/museum.json.
const Json &Rules();

/// Answers about museums have "data" also when they refuse.
inline Json Refuse(int code) { return Answer(code).Set("data", Json::Object()); }
inline Json Done(const Json &data = Json::Object()) { return Answer(Code::Done).Set("data", data); }

/// The receipt of whatever counts once between museums. Each file takes back its own part of it.
constexpr const char *OfRaid = "museum raid";

// The machines

struct Machine {
	int id = 0, lv = 0, minutes = 0;
	int64_t updated = 0; ///< the last moment at which it could add minutes
	const CSV::museum_resource_machine *row = nullptr;

	bool IsFull() const;
};
const CSV::museum_resource_machine *RowOf(int id, int lv);
/// As it is at that time; nothing when he has no such machine, or the tables no such level.
std::optional<Machine> FindMachine(State &state, int64_t user, int id, int64_t time);
std::vector<Machine> MachinesOf(State &state, int64_t user, int64_t time);
void Keep(State &state, int64_t user, const Machine &machine);
/// Every machine of the tables that he does not have yet, at its lowest level.
void AddMachines(State &state, int64_t user);
Json Describe(const Machine &machine);
/// "resourceMachineInfo"
Json DescribeMachines(State &state, int64_t user);

// What stands there

/// The rivals who have a museum, the weakest first, and what each is worth.
struct Neighbour {
	int number = 0;
	int score = 0;
};
const std::vector<Neighbour> &Neighbours();
/// Null for a player, and for a rival without one.
const Neighbour *FindNeighbour(int64_t user);
/// The collection value of a rival's museum; 0 for one without.
int ScoreOf(const Rivals::Rival &rival);
/// All in the area of a player who can be visited, but himself.
std::vector<int64_t> Others(State &state, int64_t user);

/// A museum as its game has sent it, for visitors; null without one.
Json LayoutOf(State &state, int64_t user);
/// The showrooms, packed as the game does it; empty without any.
std::string ShowroomOf(State &state, int64_t user);
/// The exhibits in them, such as "1_710210".
std::vector<std::string> ExhibitsOf(State &state, int64_t user);

// Who guards it

/// The line-ups as their game has sent them, packed; null for none.
Json DefenceOf(State &state, int64_t user);
void KeepDefence(State &state, int64_t user, const Json &defence);
/// How many of the three there are.
int GuardsOf(const Json &defence);
/// The combat power of all of them; 0 for none.
int StrengthOf(State &state, int64_t user);

} // namespace Service::Museums
