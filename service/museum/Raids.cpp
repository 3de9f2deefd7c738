/*
 * Answers three requests of the game: a look at an opponent's museum, the report of a finished
 * raid, and the list of records. A report passes the receipt check and the refusals and pays with
 * its tries before Raids::Settle moves minutes and points; then the attacker's record is written,
 * and the answer is kept in a receipt together with an undo object. Settle fills that object and
 * UndoRaid reads the same keys from it, so the two must change together. Settle also writes the
 * defender's record, because raids by rivals reach it without passing through TakeRaid.
 */
#include "service/museum/Raids.h"

#include "engine/base/Texts.h"
#include "service/museum/Loans.h"
#include "service/museum/MuseumTeams.h"
#include "service/museum/Museums.h"
#include "service/museum/RaidMarks.h"
#include "service/museum/RaidTries.h"
#include "service/museum/Sides.h"
#include "service/museum/Visitors.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "tables/museum_plunder_assessment.h"
#include "tables/museum_resource_machine.h"

#include <algorithm>

namespace Service {

using Raids::Raid;

namespace {

// The key has no kind in it, so a player has one record at most for a moment, whether he raided or
// was raided. That is why a raid's time goes through FreeTime first.
constexpr const char *RecordTables = R"(
	CREATE TABLE IF NOT EXISTS museum_records (
		user INTEGER NOT NULL, kind INTEGER NOT NULL, time INTEGER NOT NULL, record TEXT NOT NULL,
		PRIMARY KEY (user, time)))";

enum RaidRefusal { IsProtected = 17621, NoTeam = 17634, IsTeammate = 17637 };

/// All are called as they are now, in the language of whoever reads it.
Json Renamed(State &state, const Json &record) {
	Json told = Json::Parse(record.AsText()).value_or(Json());
	// The name in a stored record is the one of the day it was written. An ID that is missing or 0
	// leaves its name alone.
	for (auto [user, name] : {std::pair("userID", "nickName"), std::pair("teammateUserID", "teammateNickName")})
		if (int64_t id = told[user].Int64()) told.Set(name, Players::NameOf(state, id));
	// The object goes back as text, the form in which it was stored, and what does not parse as an
	// object is handed on untouched.
	return told.IsObject() ? Json(told.Write()) : record;
}

/// Texts, the latest last.
Json RecordsOf(State &state, int64_t user, Raids::RecordKind kind) {
	Json records = Json::Array();
	for (const Json &kept : state.store.Rows(
	         "SELECT record FROM museum_records WHERE user = ? AND kind = ? ORDER BY time", {user, int(kind)}))
		records.Add(Renamed(state, kept["record"]));
	return records;
}

/// Null when he has none of that time.
Json RecordAt(State &state, int64_t user, Raids::RecordKind kind, int64_t time) {
	// User and time already name one row. Asking for the kind as well keeps a raid that he made
	// from passing for one that he suffered.
	Json record = state.store.Value("SELECT record FROM museum_records WHERE user = ? AND kind = ? AND time = ?",
	                                {user, int(kind), time});
	return Json::Parse(record.AsText()).value_or(Json());
}

// Used before a raid and after it. TakeRaid calls it once Settle is through, so the game then sees
// the machines without what was plundered.
void DescribeOpponent(State &state, int64_t user, Json &data) {
	data.Set("opponentResourceBaseInfo", Sides::BaseInfo(state, user))
	    .Set("opponentResourceMachineInfo", Museums::DescribeMachines(state, user));
}

/// It is asked twice before one raid, and changes nothing.
Json TellOpponent(Call &call) {
	State &state = call.state;
	int64_t opponent = call.data["intrusionUserID"].Int64();
	Json defence = Museums::DefenceOf(state, opponent);
	// Without posted guards there is nothing to fight, and nobody raids himself. TakeRaid checks
	// both again, since a report can come without this request before it.
	if (!defence.IsObject() || opponent == call.user) return Museums::Refuse(Code::Soft);
	Json data = Json::Object()
	                .Set("isProtectedState", Sides::IsProtected(state, opponent, state.Now()))
	                .Set("defenseFormation", defence)
	                .Set("spoilsInfo", Loans::Spoils(state, opponent))
	                .Set("stolenInfo", Loans::Stolen(state, opponent))
	                .Set("showroomInfo", Museums::ShowroomOf(state, opponent))
	                .Set("teamInfo", MuseumTeams::Describe(state, call.user));
	DescribeOpponent(state, opponent, data);
	// This is the team as it is now, while TakeRaid asks for the one at the time the raid began.
	if (auto team = MuseumTeams::Of(state, call.user); team.mate)
		data.Set("teamFormation", Museums::DefenceOf(state, team.mate));
	return Museums::Done(data);
}

/// Why he may not, or nothing. Whoever came while he was fighting there takes nothing from him.
std::optional<int> WhyNotRaid(Call &call, int64_t opponent, int64_t began, bool isRevenge, bool isTeam,
                              const MuseumTeams::Team &team) {
	State &state = call.state;
	// The order decides which reason the player is told when several hold. Every raid needs an
	// Attack left, whatever else it is.
	if (RaidTries::Left(state, call.user, RaidTry::Attack) < 1) return RaidTries::NoAttackLeft;
	if (isRevenge && RaidTries::Left(state, call.user, RaidTry::Revenge) < 1) return RaidTries::NoRevengeLeft;
	if (isTeam && RaidTries::Left(state, call.user, RaidTry::Team) < 1) return RaidTries::NoTeamAttackLeft;
	// Protection is judged at the start of the fight. With `began` at 1000 and a protection that
	// starts at 1500 the raid still counts; at 1500 or just after, it is refused.
	if (Sides::IsProtected(state, opponent, began)) return IsProtected;
	if (isTeam && !team.mate) return NoTeam;
	if (isTeam && team.mate == opponent) return IsTeammate;
	return {};
}

Json TakeRaid(Call &call) {
	State &state = call.state;
	// This has to come before anything is changed: a report that is sent again would otherwise
	// cost another try and plunder the machines once more.
	if (auto before = Receipts::Earlier(call, Museums::OfRaid)) return *before;
	const Json &result = call.data["intrusionResult"];
	bool isRevenge = call.data["isRevenge"].Bool(), isTeam = call.data["isTeam"].Bool();
	int64_t opponent = call.data["intrusionUserID"].Int64();
	if (opponent == call.user || !Museums::DefenceOf(state, opponent).IsObject()) return Museums::Refuse(Code::Faulty);
	// A report without a start counts as begun now, and a start that lies ahead is cut to now.
	int64_t began = std::min(call.data["began"].Int64(state.Now()), state.Now());
	auto team = MuseumTeams::At(state, call.user, began);
	// Up to here nothing has been taken, so a refused raid costs no tries and leaves no receipt.
	if (auto refusal = WhyNotRaid(call, opponent, began, isRevenge, isTeam, team)) return Museums::Refuse(*refusal);

	// The kinds add up: a revenge that is fought as a team takes one Attack, one Revenge and one
	// Team.
	std::vector<RaidTry> tries{RaidTry::Attack};
	if (isRevenge) tries.push_back(RaidTry::Revenge);
	if (isTeam) tries.push_back(RaidTry::Team);
	Json rules = Museums::Rules(), undo = Json::Object();
	RaidTries::Take(call, tries, undo);
	double ratio = Sides::RatioOf(state, opponent, result["totalCombat"].Int64());
	// Stars are held between 0 and MostStars, so a reported 12 counts as 9. The mate is set for a
	// team raid only, and Settle tells by it which kind of record the defender gets.
	Raid raid{.attacker = call.user,
	          .defender = opponent,
	          .stars = std::clamp(result["star"].Int(), 0, Raids::MostStars),
	          .time = Raids::FreeTime(state, opponent, Raids::FreeTime(state, call.user, state.Now())),
	          .multiple = Sides::MultipleFor(rules["rewardMultiple"], ratio),
	          .mate = isTeam ? team.mate : 0};
	// The attacker's record can only be built after this, as it needs the plunder and the points
	// that have really changed.
	Json data = Raids::Settle(state, raid, undo);

	Json record =
	    Raids::Describe(state, opponent, raid, data["plunderInfo"]).Set("intrusionIntegral", data["intrusionIntegral"]);
	// A revenge without a star has used up its try but gets no "revengePara".
	if (isRevenge && raid.stars >= 1) {
		data.Set("revengePara", rules["revengePara"]);
		// `avenged` is the time of the record that he takes revenge for. When it is no longer
		// there, the answer still has "revengePara" and only the record goes without.
		Json avenged = RecordAt(state, call.user, Raids::Suffered, call.data["avenged"].Int64());
		if (avenged.IsObject())
			record.Set("avengedPlunder", avenged["plunderInfo"]).Set("revengePara", rules["revengePara"]);
	}
	if (isTeam) {
		// Type 1 is the attacker's view of a team raid, and Settle gives the defender's record
		// type 2. With a percent of 60, the one who leads is told 60 and the other one 40.
		record.Set("type", 1)
		    .Set("teammateUserID", team.mate)
		    .Set("teammateNickName", Players::NameOf(state, team.mate))
		    .Set("rewardPercent", team.leads ? team.percent : 100 - team.percent);
		data.Set("teamRecord", record);
	} else {
		data.Set("intrusionRecord", record);
	}
	Raids::AddRecord(state, call.user, isTeam ? Raids::OfTeam : Raids::Made, record);
	// These are read only now so that the tries left, the points and the opponent's protection
	// already include this raid.
	data.Set("rewardMultiple", raid.multiple)
	    .Set("teamInfo", MuseumTeams::Describe(state, call.user))
	    .Set("resourceBaseInfo", Sides::BaseInfo(state, call.user));
	DescribeOpponent(state, opponent, data);
	// The receipt comes last, when `undo` holds both the tries and all that Settle has changed.
	return Receipts::Keep(call, Museums::OfRaid, Museums::Done(data), undo);
}

Json TellRecords(Call &call) {
	State &state = call.state;
	int64_t user = ToInt(call.data["userID"].AsText());
	// Raids that are due happen before the records are read, so they are in this answer. Looking
	// at somebody else's records brings no visitors to him.
	if (user == call.user) Visitors::ComeHere(state, user);
	MuseumTeams::Of(state, user);
	return Museums::Done(Json::Object()
	                         .Set("intrusionRecord", RecordsOf(state, user, Raids::Made))
	                         .Set("defenseRecord", RecordsOf(state, user, Raids::Suffered))
	                         .Set("teamRecord", RecordsOf(state, user, Raids::OfTeam)));
}

/// The raid never was: the plunder is back in its machines, and nobody knows of it.
void UndoRaid(Call &call, const Json &done, Json &) {
	State &state = call.state;
	int64_t defender = done["defender"].Int64();
	for (auto &[id, minutes] : done["minutes"].Members())
		if (auto machine = Museums::FindMachine(state, defender, ToInt(id), state.Now())) {
			// The machine may have filled up since, so it gets back no more than it can hold: 50
			// returned to one with 480 of 500 minutes makes 500. A machine that is not found is
			// passed over.
			machine->minutes = std::min(machine->minutes + minutes.Int(), machine->row->max_time());
			Museums::Keep(state, defender, *machine);
		}
	if (!done.Has("time")) return;
	// Attacker and defender have their records under the same time, so one statement removes both.
	state.store.Run("DELETE FROM museum_records WHERE time = ? AND user IN (?, ?)",
	                {done["time"], call.user, defender});
	// A later raid has set a time of its own, and the protection that came from it stays.
	state.store.Run("UPDATE museum_sides SET protected = 0 WHERE user = ? AND protected = ?", {defender, done["time"]});
}

// Sides adds a second undo under the same OfRaid, which takes back the points; UndoRaid leaves
// those alone.
const Added raids({
    .tables = RecordTables,
    .routes = {{"/match/museumIntrusionPlayer", TellOpponent, Packed},
               {"/match/reportMuseumIntrusionResult", TakeRaid, Packed},
               {"/match/getMuseumRecord", TellRecords, Packed}},
    .undo = {{Museums::OfRaid, UndoRaid}},
});

} // namespace

// Steps on one by one: with records at 1000 and 1001, asking for 1000 gives 1002. It looks at the
// records of this one user only.
int64_t Raids::FreeTime(State &state, int64_t user, int64_t time) {
	while (!state.store.Row("SELECT 1 FROM museum_records WHERE user = ? AND time = ?", {user, time}).IsNull()) time++;
	return time;
}

Json Raids::Settle(State &state, const Raid &raid, Json &undo) {
	// A number of stars that the table does not have takes nothing and moves no points.
	auto &rows = CSV::museum_plunder_assessment::ms_table;
	auto row = std::ranges::find(rows, raid.stars, &CSV::museum_plunder_assessment::star);
	int percent = row == rows.end() ? 0 : row->loss_assets_percent();
	int won = row == rows.end() ? 0 : row->intrusion_integral(), lost = row == rows.end() ? 0 : row->defense_integral();
	Json data = Json::Object(), plunder = Json::Object(), minutes = Json::Object(), points = Json::Array();
	for (Museums::Machine &machine : Museums::MachinesOf(state, raid.defender, raid.time)) {
		// Rounded down: 10 percent of 333 minutes is 33, and of 5 minutes it is 0, which leaves
		// the machine out altogether. The product is made in 64 bits so that it cannot overflow.
		int taken = int(int64_t(machine.minutes) * percent / 100);
		if (taken < 1) continue;
		// The plunder is listed by machine and level, such as "3_2", while the undo needs the
		// machine's ID alone, "3".
		plunder.Set(Format("{0}_{1}", machine.id, machine.lv), taken);
		minutes.Set(AsText(machine.id), taken);
		machine.minutes -= taken;
		Museums::Keep(state, raid.defender, machine);
	}
	// From here on both numbers are what the scores have really changed by, which can be less than
	// the table says, because no score falls below 0.
	won = Sides::AddPoints(state, raid.attacker, won, points);
	lost = Sides::AddPoints(state, raid.defender, lost, points);
	// Called for the row that it creates: the UPDATE below would change nothing for a museum that
	// has none yet.
	Sides::Of(state, raid.defender);
	// A defence that held, with 0 stars, brings neither protection nor a mark.
	if (raid.stars >= 1) {
		state.store.Run("UPDATE museum_sides SET protected = ?, stars = ? WHERE user = ?",
		                {raid.time, raid.stars, raid.defender});
		Json mark = RaidMarks::Leave(state, raid.defender, raid.attacker, raid.stars, raid.time);
		if (!mark.IsNull()) data.Set("intrusionMark", mark);
	}
	undo.Set("defender", raid.defender).Set("minutes", minutes).Set("points", points).Set("time", raid.time);
	// Rivals get no record. A player's names the attacker, and one of a team raid goes to his team
	// records.
	if (!Rivals::Find(raid.defender)) {
		Json record = Describe(state, raid.attacker, raid, plunder).Set("intrusionIntegral", lost);
		if (raid.mate)
			record.Set("type", 2)
			    .Set("teammateUserID", raid.mate)
			    .Set("teammateNickName", Players::NameOf(state, raid.mate))
			    .Set("rewardPercent", 0);
		AddRecord(state, raid.defender, raid.mate ? OfTeam : Suffered, record);
	}
	return data.Set("plunderInfo", plunder).Set("intrusionIntegral", won).Set("defenseIntegral", lost);
}

void Raids::AddRecord(State &state, int64_t user, RecordKind kind, const Json &record) {
	constexpr int Kept = 50; // many more than the shares that can wait to be paid
	// `record` must have its "time", which becomes part of the key. A record of the same user and
	// time is replaced, even one of another kind.
	state.store.Run("INSERT OR REPLACE INTO museum_records VALUES (?, ?, ?, ?)",
	                {user, int(kind), record["time"], record.Write()});
	// Each kind is trimmed by itself: the 51st raid that he made drops the oldest of those and
	// none that he suffered.
	state.store.Run("DELETE FROM museum_records WHERE user = ? AND kind = ? AND time NOT IN (SELECT time FROM "
	                "museum_records WHERE user = ? AND kind = ? ORDER BY time DESC LIMIT ?)",
	                {user, int(kind), user, int(kind), Kept});
}

Json Raids::Describe(State &state, int64_t other, const Raid &raid, const Json &plunder) {
	return Json::Object()
	    .Set("userID", other)
	    .Set("nickName", Players::NameOf(state, other))
	    .Set("star", raid.stars)
	    .Set("time", raid.time)
	    .Set("plunderInfo", plunder)
	    .Set("rewardMultiple", raid.multiple);
}

// Of the records only those of teams are in here; the other two kinds come with TellRecords.
void Raids::DescribeOwn(State &state, int64_t user, Json &data) {
	data.Set("teamInfo", MuseumTeams::Describe(state, user))
	    .Set("teamRecord", RecordsOf(state, user, OfTeam))
	    .Set("resourceBaseInfo", Sides::BaseInfo(state, user))
	    .Set("intrusionMarkInfo", RaidMarks::Of(state, user))
	    .Set("spoilsInfo", Loans::Spoils(state, user))
	    .Set("stolenInfo", Loans::Stolen(state, user));
}

} // namespace Service
