/*
 * Answers what a museum holds, what its machines have gathered and who guards it, for players and
 * rivals alike. A player's layout, showroom and line-ups are read from the store, while a rival's
 * are built anew from the content file on request. FindNeighbour decides between the two: it is
 * null for a player. Machines are stored for both, as a count of minutes and the moment it was
 * valid. FindMachine brings that forward in memory, and the result is stored once a caller hands
 * it to Keep.
 */
#include "service/museum/Museums.h"

#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Compress.h"
#include "service/players/Players.h"
#include "tables/museum_resource_machine.h"

#include <algorithm>
#include <cmath>

namespace Service {

using Museums::Machine, Museums::Neighbour;

namespace {

// The strength repeats the total inside line_ups, so that comparing many players needs no parsing.
// KeepDefence writes both in one statement, which keeps them in step.
constexpr const char *MachineTables = R"(
	CREATE TABLE IF NOT EXISTS museum_machines (
		user INTEGER NOT NULL, id INTEGER NOT NULL, lv INTEGER NOT NULL, updated INTEGER NOT NULL,
		minutes INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (user, id));
	CREATE TABLE IF NOT EXISTS museum_guards (
		user INTEGER PRIMARY KEY, strength INTEGER NOT NULL, line_ups TEXT NOT NULL))";

/// Earlier versions kept them without their strength.
constexpr const char *OldDefences = R"(
	CREATE TABLE IF NOT EXISTS museum_defences (user, line_ups);
	INSERT OR IGNORE INTO museum_guards SELECT user, CASE WHEN json_valid(line_ups)
		THEN max(CAST(coalesce(json_extract(line_ups, '$.totalCombat'), 0) AS INTEGER), 0) ELSE 0 END, line_ups
		FROM museum_defences;
	DROP TABLE museum_defences)";

std::string Pack(const Json &value) { return Ciphers::ToBase64(Compress::Gzip(value.Write())); }

// Undoes Pack from the outside in: base64, gzip, JSON. A step that fails leaves a null value
// instead of an error. Gunzip is given 1 << 20, that is 1048576 bytes, as its bound.
Json Unpack(std::string_view text) {
	constexpr size_t Most = 1 << 20;
	auto bytes = Ciphers::FromBase64(text);
	if (bytes) bytes = Compress::Gunzip(*bytes, Most);
	auto value = bytes ? Json::Parse(*bytes) : std::nullopt;
	return value ? *value : Json();
}

/// The museums of the rivals, the poorest first.
const std::vector<Json> &Files() {
	// Static because FileOf hands out pointers into this list. Its order also matters: Neighbours
	// is built from it one by one, and GuardsOfRival takes a later place for a stronger museum.
	static const std::vector<Json> files = State::Content("museums").Elements();
	return files;
}

// The distance of the neighbour from the start of its list is also the index of its file. Sorting
// or filtering one list without the other would give a rival somebody else's museum.
const Json *FileOf(int64_t user) {
	auto *neighbour = Museums::FindNeighbour(user);
	return neighbour ? &Files()[size_t(neighbour - Museums::Neighbours().data())] : nullptr;
}

int CombatOf(const Json &unit) { return ToInt(unit["combat"].AsText()); }
// A negative total counts as 0, just as in the statement that takes over the old table.
int StrengthIn(const Json &defence) { return std::max(defence["totalCombat"].Int(), 0); }

/// The weakest leave one companion at home, which a hero who comes alone can beat. Others stand guard themselves, with
/// their companions, and in the end in three line-ups.
Json GuardsOfRival(const State &state, int64_t user, const Rivals::Rival &rival) {
	constexpr int Guards = 3;
	// The user must have a museum, since a null neighbour has no distance from the start of the
	// list. DefenceOf checks that first.
	size_t place = size_t(Museums::FindNeighbour(user) - Museums::Neighbours().data());
	// Integer division cuts the list into thirds. Of thirty neighbours, places 0 to 9 get one
	// guard, 10 to 19 get two and 20 to 29 get three.
	size_t guards = place * Guards / Museums::Neighbours().size() + 1;
	const auto &pets = rival.snapshot["petList"].Elements();
	Json lineUps = Json::Object();
	int total = 0;
	for (size_t guard = 0; guard < Guards; guard++) {
		Json lineUp = Json::Object(), standing = Json::Array();
		int combat = 0;
		// A weakest rival without any companion falls through to the next branch, and the hero
		// stands guard after all.
		if (guard == 0 && guards == 1 && !pets.empty()) {
			const Json &weakest = *std::ranges::min_element(pets, {}, CombatOf);
			standing.Add(weakest);
			combat = CombatOf(weakest);
		} else if (guard == 0) {
			lineUp.Set("hero", Pack(rival.snapshot["hero"]));
			combat = CombatOf(rival.snapshot["hero"]);
		}
		for (size_t i = 0; i < pets.size(); i++) {
			// The companions are dealt out in turn to the line-ups behind the hero's. With three
			// guards, indices 0, 2, 4 go to the second line-up and 1, 3, 5 to the third; with two,
			// i % 1 is 0 and the second gets them all. The test of guard >= guards has to come
			// before the remainder, which would divide by zero when there is one guard.
			if (guard == 0 || guard >= guards || i % (guards - 1) != guard - 1) continue;
			standing.Add(pets[i]);
			combat += CombatOf(pets[i]);
		}
		// An empty line-up is still listed, with a combat of 0 but without "petList". GuardsOf
		// tells by the missing keys that nobody stands there.
		if (standing.Size() > 0) lineUp.Set("petList", Pack(standing));
		lineUp.Set("combat", combat).Set("dailyBuffUpDays", state.Today());
		lineUps.Set(AsText(int(guard) + 1), lineUp);
		total += combat;
	}
	const Json &hero = rival.snapshot["hero"];
	return Json::Object()
	    .Set("battleFormation", lineUps)
	    .Set("totalCombat", total)
	    .Set("monthCardSkillIDList", Json::Array())
	    .Set("head", Json::Object()
	                     .Set("heroID", hero["heroID"])
	                     .Set("headRing", hero["headRing"])
	                     .Set("skinID", hero["heroSkinID"]));
}

// A moment later than ?1 is moved back to it. Otherwise FindMachine would count no steps until the
// clock had caught up with that moment.
const Added museums({.tables = MachineTables,
                     .takesOver = OldDefences,
                     .setBack = {"UPDATE museum_machines SET updated = ?1 WHERE updated > ?1"}});

} // namespace

const Json &Museums::Rules() {
	static const Json rules = State::Content("museum");
	return rules;
}

// The machines

bool Machine::IsFull() const { return minutes >= row->max_time(); }

// Rows without a positive interval are passed over because FindMachine divides by it.
const CSV::museum_resource_machine *Museums::RowOf(int id, int lv) {
	for (auto &row : CSV::museum_resource_machine::ms_table)
		if (row.resource_machine_id() == id && row.lv() == lv && row.output_interval() > 0) return &row;
	return nullptr;
}

// Replaces the whole row, so the minutes and the moment must belong together, as FindMachine
// returns them.
void Museums::Keep(State &state, int64_t user, const Machine &machine) {
	state.store.Run("INSERT OR REPLACE INTO museum_machines VALUES (?, ?, ?, ?, ?)",
	                {user, machine.id, machine.lv, machine.updated, machine.minutes});
}

// Counts whole intervals and leaves the rest for later. With an interval of 10 minutes and 25 gone
// by, there are 2 steps: 20 minutes are added, the moment moves on by 20, and the other 5 count
// next time. A full machine's moment moves on too, so time spent full is not made up for after
// emptying it.
std::optional<Machine> Museums::FindMachine(State &state, int64_t user, int id, int64_t time) {
	Json kept = state.store.Row("SELECT * FROM museum_machines WHERE user = ? AND id = ?", {user, id});
	Machine machine{id, kept["lv"].Int(), kept["minutes"].Int(), kept["updated"].Int64()};
	machine.row = RowOf(id, machine.lv);
	if (!machine.row) return {};
	int64_t interval = machine.row->output_interval();
	// A time before the last update gives no steps, so asking about the past takes nothing away.
	int64_t steps = std::max<int64_t>(time - machine.updated, 0) / (interval * Minute);
	machine.updated += steps * interval * Minute;
	// The sum is made in 64 bits and capped before the cast, so a long absence cannot overflow the
	// int.
	machine.minutes = int(std::min<int64_t>(machine.minutes + steps * interval, machine.row->max_time()));
	return machine;
}

std::vector<Machine> Museums::MachinesOf(State &state, int64_t user, int64_t time) {
	// Reading a rival's machines can thus write to the store. Later calls change nothing, as
	// existing rows are ignored.
	if (FindNeighbour(user)) AddMachines(state, user);
	std::vector<Machine> machines;
	for (const Json &kept : state.store.Rows("SELECT id FROM museum_machines WHERE user = ?", {user}))
		if (auto machine = FindMachine(state, user, kept["id"].Int(), time)) machines.push_back(*machine);
	return machines;
}

/// A rival's have been at work for half a day when they are looked at for the first time.
void Museums::AddMachines(State &state, int64_t user) {
	int64_t since = state.Now() - (FindNeighbour(user) ? Day / 2 : 0);
	for (auto &row : CSV::museum_resource_machine::ms_table) {
		// The lowest level is looked up rather than taken to be 1. A machine he already has keeps
		// its level and minutes, because the insert ignores a row with the same user and ID.
		bool isLowest = std::ranges::none_of(CSV::museum_resource_machine::ms_table, [&](auto &other) {
			return other.resource_machine_id() == row.resource_machine_id() && other.lv() < row.lv();
		});
		if (isLowest)
			state.store.Run("INSERT OR IGNORE INTO museum_machines VALUES (?, ?, ?, ?, 0)",
			                {user, row.resource_machine_id(), row.lv(), since});
	}
}

Json Museums::Describe(const Machine &machine) {
	return Json::Object()
	    .Set("ID", machine.id)
	    .Set("lv", machine.lv)
	    .Set("updateTime", machine.updated)
	    .Set("outputTime", machine.minutes);
}

Json Museums::DescribeMachines(State &state, int64_t user) {
	Json all = Json::Object();
	for (const Machine &machine : MachinesOf(state, user, state.Now()))
		all.Set(Format("resource_{0}", machine.id), Describe(machine));
	return all;
}

// What stands there

/// They are spread over all rivals.
const std::vector<Neighbour> &Museums::Neighbours() {
	static const std::vector<Neighbour> all = [] {
		std::vector<Neighbour> neighbours;
		// Numbers run from 1 to the count of rivals. With 30 files and 100 rivals the step is 99 /
		// 29, about 3.41, which gives 1, 4, 8 and finally 100. The max avoids dividing by zero
		// when there is a single file. Numbers stay distinct as long as there are no fewer rivals
		// than files.
		double last = double(Files().size()) - 1, step = (double(Rivals::All().size()) - 1) / std::max(last, 1.0);
		for (const Json &file : Files())
			neighbours.push_back({int(std::lround(double(neighbours.size()) * step)) + 1, file["score"].Int()});
		return neighbours;
	}();
	return all;
}

// Returns a pointer into the static list itself, not to a copy, because FileOf and GuardsOfRival
// subtract the start of the list from it.
static const Neighbour *NeighbourAt(int number) {
	auto found = std::ranges::find(Museums::Neighbours(), number, &Neighbour::number);
	return found == Museums::Neighbours().end() ? nullptr : &*found;
}

const Neighbour *Museums::FindNeighbour(int64_t user) {
	const Rivals::Rival *rival = Rivals::Find(user);
	return rival ? NeighbourAt(rival->number) : nullptr;
}

int Museums::ScoreOf(const Rivals::Rival &rival) {
	const Neighbour *neighbour = NeighbourAt(rival.number);
	return neighbour ? neighbour->score : 0;
}

std::vector<int64_t> Museums::Others(State &state, int64_t user) {
	int area = Players::AreaOf(state, user);
	std::vector<int64_t> others;
	// Numbers start at 1 and the list of rivals at 0, hence the subtraction.
	for (const Neighbour &neighbour : Neighbours())
		others.push_back(Rivals::IDIn(area, Rivals::All()[size_t(neighbour.number) - 1]));
	for (const Json &player : state.store.Rows("SELECT user FROM museums JOIN players ON id = user WHERE layout IS NOT "
	                                           "NULL AND area = ? AND user != ?",
	                                           {area, user}))
		others.push_back(player["user"].Int64());
	return others;
}

Json Museums::LayoutOf(State &state, int64_t user) {
	const Json *file = FileOf(user);
	if (!file) {
		auto layout = Json::Parse(state.store.Value("SELECT layout FROM museums WHERE user = ?", {user}).AsText());
		return layout ? *layout : Json();
	}
	// A rival's parts are packed one by one, as in a layout sent by a game, and empty ones are
	// left out. The date is the present moment in seconds, so it differs from call to call.
	Json layout = Json::Object();
	for (const char *things : {"decoration", "element", "elementPet"})
		if ((*file)[things].Size() > 0) layout.Set(things, Pack((*file)[things]));
	return layout.Set("showroom", Pack((*file)["showroom"]))
	    .Set("score", (*file)["score"])
	    .Set("flagList", (*file)["flagList"])
	    .Set("date", state.Now() / Second)
	    .Set("dataVersion", 3);
}

std::string Museums::ShowroomOf(State &state, int64_t user) {
	if (const Json *file = FileOf(user)) return Pack((*file)["showroom"]);
	// A showroom stored by itself goes before the one inside the layout, which serves when that
	// column is null.
	Json kept = state.store.Value("SELECT showroom FROM museums WHERE user = ?", {user});
	return kept.IsNull() ? LayoutOf(state, user)["showroom"].AsText() : kept.AsText();
}

std::vector<std::string> Museums::ExhibitsOf(State &state, int64_t user) {
	std::vector<std::string> exhibits;
	Json showroom = Unpack(ShowroomOf(state, user));
	// The showcases are nested by kind and then by index. A kind "1" holding 710210 and 0 gives
	// just "1_710210", since IDs below 1 are passed over.
	for (auto &[kind, room] : showroom["showcaseDic"].Members())
		for (auto &[index, id] : room.Members())
			if (id.Int() > 0) exhibits.push_back(Format("{0}_{1}", kind, id.Int()));
	return exhibits;
}

// Who guards it

Json Museums::DefenceOf(State &state, int64_t user) {
	if (const Rivals::Rival *rival = Rivals::Find(user))
		return FindNeighbour(user) ? GuardsOfRival(state, user, *rival) : Json();
	Json kept = state.store.Value("SELECT line_ups FROM museum_guards WHERE user = ?", {user});
	auto defence = Json::Parse(kept.AsText());
	return defence ? *defence : Json();
}

void Museums::KeepDefence(State &state, int64_t user, const Json &defence) {
	state.store.Run("INSERT OR REPLACE INTO museum_guards VALUES (?, ?, ?)",
	                {user, StrengthIn(defence), defence.Write()});
}

int Museums::StrengthOf(State &state, int64_t user) {
	// A rival's strength is added up from his companions each time, as nothing of it is stored.
	if (Rivals::Find(user)) return StrengthIn(DefenceOf(state, user));
	return state.store.Value("SELECT strength FROM museum_guards WHERE user = ?", {user}).Int();
}

int Museums::GuardsOf(const Json &defence) {
	return int(std::ranges::count_if(defence["battleFormation"].Members(), [](const Json::Member &lineUp) {
		return lineUp.second.Has("hero") || lineUp.second.Has("petList");
	}));
}

} // namespace Service
