#include "service/features/Raids.h"

#include "engine/base/Texts.h"
#include "service/features/Diamonds.h"
#include "service/features/Matches.h"
#include "service/features/MuseumTeams.h"
#include "service/features/Museums.h"
#include "service/features/Players.h"
#include "service/features/Receipts.h"
#include "service/features/Rivals.h"
#include "tables/element_def.h"
#include "tables/element_pet_def.h"
#include "tables/museum_plunder_assessment.h"
#include "tables/museum_resource_machine.h"

#include <algorithm>
#include <cmath>

namespace Service {

using namespace Raids;
using Museums::Minute;

namespace {

/// `output` are the minutes for which borrowed exhibits have not been paid yet, and `visit` is when the next rival
/// comes.
constexpr const char *Tables = R"(
	CREATE TABLE IF NOT EXISTS museum_sides (
		user INTEGER PRIMARY KEY, protected INTEGER NOT NULL DEFAULT 0, stars INTEGER NOT NULL DEFAULT 0,
		output INTEGER NOT NULL DEFAULT 0, visit INTEGER NOT NULL DEFAULT 0);
	CREATE TABLE IF NOT EXISTS museum_tries (
		user INTEGER NOT NULL, day INTEGER NOT NULL, kind INTEGER NOT NULL, used INTEGER NOT NULL,
		PRIMARY KEY (user, day, kind));
	CREATE TABLE IF NOT EXISTS museum_marks (
		user INTEGER NOT NULL, place INTEGER NOT NULL, raider INTEGER NOT NULL, start INTEGER NOT NULL,
		minutes INTEGER NOT NULL, PRIMARY KEY (user, place));
	CREATE TABLE IF NOT EXISTS museum_loans (
		owner INTEGER NOT NULL, exhibit TEXT NOT NULL, thief INTEGER NOT NULL, place INTEGER NOT NULL,
		start INTEGER NOT NULL, minutes INTEGER NOT NULL, paid INTEGER NOT NULL, PRIMARY KEY (owner, exhibit));
	CREATE TABLE IF NOT EXISTS museum_records (
		user INTEGER NOT NULL, kind INTEGER NOT NULL, time INTEGER NOT NULL, record TEXT NOT NULL,
		PRIMARY KEY (user, time));
	CREATE TABLE IF NOT EXISTS museum_likes (
		owner INTEGER NOT NULL, user INTEGER NOT NULL, day INTEGER NOT NULL, PRIMARY KEY (owner, user, day)))";

constexpr const char *OfRaid = "museum raid"; ///< the receipt of whatever counts once here

enum Refusal {
	NoAttackLeft = 17605,
	NoRevengeLeft = 17606,
	NotThere = 17619,
	IsProtected = 17621,
	NoTeam = 17634,
	IsTeammate = 17637,
	LentAlready = 17638,
	NoTeamAttackLeft = 17639
};

constexpr int MostStars = 9;

Json Refuse(int code) { return Answer(code).Set("data", Json::Object()); }
Json Done(const Json &data) { return Answer(Code::Done).Set("data", data); }

Json SideOf(State &state, int64_t user) {
	state.store.Run("INSERT OR IGNORE INTO museum_sides (user) VALUES (?)", {user});
	return state.store.Row("SELECT * FROM museum_sides WHERE user = ?", {user});
}

// The tries of a day

const char *NameOf(Try kind) {
	switch (kind) {
	case Try::Attack: return "dayTimes";
	case Try::Revenge: return "dayRevengeTimes";
	case Try::Steal: return "dayStealTimes";
	case Try::Team: return "dailyTeamTimes";
	}
	return "";
}

void Count(State &state, int64_t user, int day, Try kind, int more) {
	state.store.Run("INSERT INTO museum_tries VALUES (?, ?, ?, ?) "
	                "ON CONFLICT DO UPDATE SET used = used + excluded.used",
	                {user, day, int(kind), more});
}

// Points: of the week and of the month

constexpr int PointLists[] = {308, 309};

/// Rivals have theirs without having raided anybody.
int PointsOf(State &state, int64_t user, int list) {
	Match match = Matches::Running(state, list);
	if (!Rivals::Find(user)) return Matches::Score(state, user, match);
	auto standings = Matches::Standings(state, user, match);
	auto own = std::ranges::find(standings, user, &Standing::user);
	return own == standings.end() ? 0 : own->score;
}

/// Adds to `undo` what has really changed: nobody has less than none, and the next week has a list of its own.
void AddPoints(State &state, int64_t user, int points, Json &undo) {
	for (int list : PointLists) {
		Match match = Matches::Running(state, list);
		int before = PointsOf(state, user, list), now = std::max(before + points, 0);
		Matches::SetScore(state, user, match, now);
		undo.Add(
		    Json::Object().Set("user", user).Set("list", list).Set("period", match.period).Set("points", now - before));
	}
}

// Marks

std::optional<int> FreeMark(State &state, int64_t user) {
	constexpr int Marks = 10;
	state.store.Run("DELETE FROM museum_marks WHERE user = ? AND start + minutes * ? <= ?",
	                {user, Minute, state.Now()});
	for (int place = 1; place <= Marks; place++)
		if (state.store.Row("SELECT 1 FROM museum_marks WHERE user = ? AND place = ?", {user, place}).IsNull())
			return place;
	return {};
}

std::string TextOf(State &state, const Json &mark) {
	return Format("{0}_{1}_{2}_{3}", mark["raider"].Int64(), Players::NameOf(state, mark["raider"].Int64()),
	              mark["start"].Int64(), mark["minutes"].Int());
}

// Loans

/// What borrowed exhibits have brought since they were last paid. Those whose time is over are back where they belong.
void PayLoans(State &state, int64_t thief) {
	Json rules = Museums::Rules(), side = SideOf(state, thief);
	int output = side["output"].Int();
	for (const Json &loan : state.store.Rows("SELECT * FROM museum_loans WHERE thief = ?", {thief})) {
		int64_t end = loan["start"].Int64() + loan["minutes"].Int64() * Minute;
		int64_t minutes = std::max<int64_t>(0, (std::min(end, state.Now()) - loan["paid"].Int64()) / Minute);
		output = int(std::min<int64_t>(output + minutes, rules["maxSpoilsRewardTime"].Int()));
		if (end <= state.Now())
			state.store.Run("DELETE FROM museum_loans WHERE owner = ? AND exhibit = ?",
			                {loan["owner"], loan["exhibit"]});
		else
			state.store.Run("UPDATE museum_loans SET paid = paid + ? WHERE owner = ? AND exhibit = ?",
			                {minutes * Minute, loan["owner"], loan["exhibit"]});
	}
	state.store.Run("UPDATE museum_sides SET output = ? WHERE user = ?", {output, thief});
}

/// Everybody who holds something of this museum's is paid first.
std::vector<Json> LoansFrom(State &state, int64_t owner) {
	for (const Json &loan : state.store.Rows("SELECT DISTINCT thief FROM museum_loans WHERE owner = ?", {owner}))
		PayLoans(state, loan["thief"].Int64());
	return state.store.Rows("SELECT * FROM museum_loans WHERE owner = ? ORDER BY start", {owner});
}

Json Describe(State &state, const Json &loan, const char *other) {
	return Json::Object()
	    .Set("index", loan["place"])
	    .Set("userID", loan[other])
	    .Set("nickName", Players::NameOf(state, loan[other].Int64()))
	    .Set("ID", loan["exhibit"])
	    .Set("startTime", loan["start"])
	    .Set("time", loan["minutes"])
	    .Set("updateTime", loan["paid"]);
}

/// All levels of an exhibit are one thing.
std::string FamilyOf(const std::string &exhibit) {
	auto parts = Split(exhibit, "_");
	int kind = ToInt(parts[0]), id = parts.size() > 1 ? ToInt(parts[1]) : 0;
	auto *element = kind == 1 ? CSV::element_def::Find(id) : nullptr;
	auto *pet = kind == 2 ? CSV::element_pet_def::Find(id) : nullptr;
	return Format("{0}_{1}", kind, element ? element->type_id() : pet ? pet->type_id() : 0);
}

bool IsLent(const std::vector<Json> &loans, const std::string &exhibit) {
	return std::ranges::any_of(
	    loans, [&](const Json &loan) { return FamilyOf(loan["exhibit"].AsText()) == FamilyOf(exhibit); });
}

/// The first of the shelf's places that is free; 0 for none.
int FreePlace(State &state, int64_t thief) {
	int places = Museums::Rules()["spoilsCount"].Int();
	for (int place = 1; place <= places; place++)
		if (state.store.Row("SELECT 1 FROM museum_loans WHERE thief = ? AND place = ?", {thief, place}).IsNull())
			return place;
	return 0;
}

void Lend(State &state, int64_t owner, int64_t thief, const std::string &exhibit, int place, int64_t start,
          int minutes) {
	state.store.Run("INSERT OR REPLACE INTO museum_loans VALUES (?, ?, ?, ?, ?, ?, ?)",
	                {owner, exhibit, thief, place, start, minutes, start});
}

double MultipleFor(const Json &multiples, double ratio) {
	for (const Json &step : multiples.Elements())
		if (step["key"].Double() <= ratio) return step["value"].Double();
	return 1;
}

/// How much stronger the museum's guards are than who has beaten them.
double RatioOf(State &state, int64_t defender, int64_t combat) {
	return double(Museums::StrengthOf(Museums::DefenceOf(state, defender))) / double(std::max<int64_t>(combat, 1));
}

/// Minutes of a loan; 0 when there were too few stars.
int LoanFor(int stars, double ratio) {
	Json rules = Museums::Rules();
	return int(rules["stealData"][AsText(stars)].Int() * MultipleFor(rules["stealTimeMultiple"], ratio));
}

// What the game asks

bool IsProtectedNow(State &state, int64_t user) {
	return SideOf(state, user)["protected"].Int64() + Museums::Rules()["protectedMinutes"].Int64() * Minute >
	       state.Now();
}

void DescribeOpponent(State &state, int64_t user, Json &data) {
	data.Set("opponentResourceBaseInfo", BaseInfo(state, user))
	    .Set("opponentResourceMachineInfo", Museums::DescribeMachines(state, user));
}

Json TellMuseum(Call &call) {
	State &state = call.state;
	int64_t owner = call.data["otherUserID"].Int64();
	Json layout = Museums::LayoutOf(state, owner);
	if (!layout.IsObject()) return Refuse(Code::Soft);
	Json likes = state.store.Value("SELECT count(*) FROM museum_likes WHERE owner = ?", {owner});
	return Done(
	    Json::Object()
	        .Set("userInfo",
	             Json::Object().Set("nickName", Players::NameOf(state, owner)).Set("like", likes).Set("userID", owner))
	        .Set("museumData", layout)
	        .Set("resourceBaseInfo", BaseInfo(state, owner))
	        .Set("resourceMachineInfo", Museums::DescribeMachines(state, owner))
	        .Set("intrusionMarkInfo", Marks(state, owner))
	        .Set("spoilsInfo", Spoils(state, owner))
	        .Set("stolenInfo", Stolen(state, owner))
	        .Set("showroomInfo", Museums::ShowroomOf(state, owner)));
}

Json DescribeFor(State &state, int64_t user) {
	return Json::Object()
	    .Set("userID", user)
	    .Set("nickName", Players::NameOf(state, user))
	    .Set("totalCombat", Museums::StrengthOf(Museums::DefenceOf(state, user)))
	    .Set("score", Museums::LayoutOf(state, user)["score"]);
}

/// Those of about his own strength, the weakest first.
Json Recommend(Call &call) {
	constexpr size_t Most = 10;
	State &state = call.state;
	int64_t own = Museums::StrengthOf(Museums::DefenceOf(state, call.user));
	std::vector<std::pair<int64_t, int64_t>> others;
	for (int64_t user : Museums::Others(state, call.user))
		others.emplace_back(Museums::StrengthOf(Museums::DefenceOf(state, user)), user);
	std::ranges::sort(others, {}, [=](auto &other) { return std::abs(other.first - own); });
	others.resize(std::min(others.size(), Most));
	std::ranges::sort(others);
	Json users = Json::Array();
	for (auto [strength, user] : others) users.Add(DescribeFor(state, user));
	return Answer(Code::Done).Set("recommendUser", users);
}

Json Search(Call &call) {
	constexpr size_t Most = 10;
	std::string wanted = ToLower(std::string(Trim(call.data["keyWord"].AsText())));
	Json found = Json::Array();
	for (int64_t user : Museums::Others(call.state, call.user)) {
		const Rivals::Rival *rival = Rivals::Find(user);
		std::string name = ToLower(rival ? rival->name : Players::NameOf(call.state, user));
		if (!wanted.empty() && found.Size() < Most && name.find(wanted) != name.npos)
			found.Add(DescribeFor(call.state, user));
	}
	return Done(Json::Object().Set("searchResult", found));
}

Json TakeLike(Call &call) {
	int64_t owner = call.body["likeUserID"].Int64();
	if (owner == call.user || Museums::LayoutOf(call.state, owner).IsNull()) return Answer(Code::Faulty);
	call.state.store.Run("INSERT OR IGNORE INTO museum_likes VALUES (?, ?, ?)", {owner, call.user, call.state.Today()});
	return Answer(Code::Done);
}

Json TakeDefence(Call &call) {
	constexpr int64_t FirstVisit = 10 * Minute;
	const Json &defence = call.data["defenseFormation"];
	if (!defence["battleFormation"].IsObject()) return Refuse(Code::Faulty);
	Museums::KeepDefence(call.state, call.user, defence);
	if (SideOf(call.state, call.user)["visit"].Int64() == 0)
		call.state.store.Run("UPDATE museum_sides SET visit = ? WHERE user = ?",
		                     {call.state.Now() + FirstVisit, call.user});
	return Done(Json::Object().Set("resourceBaseInfo", BaseInfo(call.state, call.user)));
}

/// It is asked twice before one raid, and changes nothing.
Json TellOpponent(Call &call) {
	State &state = call.state;
	int64_t opponent = call.data["intrusionUserID"].Int64();
	Json defence = Museums::DefenceOf(state, opponent);
	if (!defence.IsObject() || opponent == call.user) return Refuse(Code::Soft);
	Json data = Json::Object()
	                .Set("isProtectedState", IsProtectedNow(state, opponent))
	                .Set("defenseFormation", defence)
	                .Set("spoilsInfo", Spoils(state, opponent))
	                .Set("stolenInfo", Stolen(state, opponent))
	                .Set("showroomInfo", Museums::ShowroomOf(state, opponent))
	                .Set("teamInfo", MuseumTeams::Describe(state, call.user));
	DescribeOpponent(state, opponent, data);
	if (auto team = MuseumTeams::Of(state, call.user); team.mate)
		data.Set("teamFormation", Museums::DefenceOf(state, team.mate));
	return Done(data);
}

/// Why he may not, or nothing.
std::optional<int> RefusalOf(Call &call, int64_t opponent, bool isRevenge, bool isTeam) {
	State &state = call.state;
	auto team = MuseumTeams::Of(state, call.user);
	if (Left(state, call.user, Try::Attack) < 1) return NoAttackLeft;
	if (isRevenge && Left(state, call.user, Try::Revenge) < 1) return NoRevengeLeft;
	if (isTeam && Left(state, call.user, Try::Team) < 1) return NoTeamAttackLeft;
	if (IsProtectedNow(state, opponent)) return IsProtected;
	if (isTeam && !team.mate) return NoTeam;
	if (isTeam && team.mate == opponent) return IsTeammate;
	return {};
}

Json TakeRaid(Call &call) {
	State &state = call.state;
	if (auto before = Receipts::Earlier(call, OfRaid)) return *before;
	const Json &result = call.data["intrusionResult"];
	bool isRevenge = call.data["isRevenge"].Bool(), isTeam = call.data["isTeam"].Bool();
	int64_t opponent = call.data["intrusionUserID"].Int64();
	if (opponent == call.user || !Museums::DefenceOf(state, opponent).IsObject()) return Refuse(Code::Faulty);
	if (auto refusal = RefusalOf(call, opponent, isRevenge, isTeam)) return Refuse(*refusal);

	std::vector<Try> tries{Try::Attack};
	if (isRevenge) tries.push_back(Try::Revenge);
	if (isTeam) tries.push_back(Try::Team);
	for (Try kind : tries) Take(state, call.user, kind);
	Json rules = Museums::Rules();
	Raid raid{.attacker = call.user,
	          .defender = opponent,
	          .stars = std::clamp(result["star"].Int(), 0, MostStars),
	          .time = FreeTime(state, call.user, state.Now()),
	          .multiple =
	              MultipleFor(rules["rewardMultiple"], RatioOf(state, opponent, result["totalCombat"].Int64()))};
	Json data = Settle(state, raid), undo = data["undo"];
	data.Erase("undo");
	Json kinds = Json::Array();
	for (Try kind : tries) kinds.Add(int(kind));
	undo.Set("day", state.Today()).Set("tries", kinds);

	Json record = Describe(state, opponent, raid, data["plunderInfo"]);
	auto team = MuseumTeams::Of(state, call.user);
	if (isTeam) {
		record.Set("type", 1)
		    .Set("teammateUserID", team.mate)
		    .Set("teammateNickName", Players::NameOf(state, team.mate))
		    .Set("rewardPercent", team.leads ? team.percent : 100 - team.percent)
		    .Set("intrusionIntegral", data["intrusionIntegral"]);
		data.Set("teamRecord", record);
	} else {
		data.Set("intrusionRecord", record);
	}
	AddRecord(state, call.user, isTeam ? OfTeam : Made, record);
	if (isRevenge) data.Set("revengePara", rules["revengePara"]);
	data.Set("rewardMultiple", raid.multiple)
	    .Set("teamInfo", MuseumTeams::Describe(state, call.user))
	    .Set("resourceBaseInfo", BaseInfo(state, call.user));
	DescribeOpponent(state, opponent, data);
	return Receipts::Keep(call, OfRaid, Done(data), undo);
}

Json DescribeLoan(Call &call, int64_t opponent, int points) {
	State &state = call.state;
	return Json::Object()
	    .Set("intrusionIntegral", points)
	    .Set("spoilsInfo", Spoils(state, call.user))
	    .Set("stolenInfo", Stolen(state, call.user))
	    .Set("resourceBaseInfo", BaseInfo(state, call.user))
	    .Set("opponentStolenInfo", Stolen(state, opponent))
	    .Set("opponentSpoilsInfo", Spoils(state, opponent));
}

/// An own exhibit comes back from who has borrowed it.
Json GetBack(Call &call, int64_t thief, const std::string &exhibit, int stars) {
	State &state = call.state;
	Json rules = Museums::Rules();
	LoansFrom(state, call.user);
	Json loan = state.store.Row("SELECT * FROM museum_loans WHERE owner = ? AND thief = ? AND exhibit = ?",
	                            {call.user, thief, exhibit});
	if (loan.IsNull()) return Refuse(NotThere);
	if (stars < rules["minRecaptureStar"].Int())
		return Receipts::Keep(call, OfRaid, Answer(Code::Soft).Set("data", DescribeLoan(call, thief, 0)),
		                      Json::Object());
	int points = rules["stolenReduceintegral"].Int();
	state.store.Run("DELETE FROM museum_loans WHERE owner = ? AND exhibit = ?", {call.user, exhibit});
	Json undo = Json::Array();
	AddPoints(state, call.user, points, undo);
	return Receipts::Keep(call, OfRaid, Done(DescribeLoan(call, thief, points)),
	                      Json::Object().Set("loan", loan).Set("points", undo));
}

Json TakeLoan(Call &call) {
	State &state = call.state;
	if (auto before = Receipts::Earlier(call, OfRaid)) return *before;
	int64_t owner = call.data["intrusionUserID"].Int64();
	std::string exhibit = call.data["stealID"].AsText();
	int stars = std::clamp(call.data["fightStar"].Int(), 0, MostStars);
	if (owner == call.user || !Museums::DefenceOf(state, owner).IsObject()) return Refuse(Code::Faulty);
	if (call.data["isRecapture"].Bool()) return GetBack(call, owner, exhibit, stars);

	std::vector<std::string> shown = Museums::ExhibitsOf(state, owner);
	PayLoans(state, call.user);
	int place = FreePlace(state, call.user);
	if (Left(state, call.user, Try::Steal) < 1 || !place) return Refuse(NoAttackLeft);
	if (std::ranges::count(shown, exhibit) == 0) return Refuse(NotThere);
	if (IsLent(LoansFrom(state, owner), exhibit)) return Refuse(LentAlready);

	Take(state, call.user, Try::Steal);
	Json undo = Json::Object().Set("day", state.Today()).Set("tries", Json::Array().Add(int(Try::Steal)));
	int minutes = LoanFor(stars, RatioOf(state, owner, call.data["myTotalCombat"].Int64()));
	if (minutes < 1)
		return Receipts::Keep(call, OfRaid, Answer(Code::Soft).Set("data", DescribeLoan(call, owner, 0)), undo);
	int loss = Museums::Rules()["stolenReduceintegral"].Int();
	Lend(state, owner, call.user, exhibit, place, state.Now(), minutes);
	Json points = Json::Array();
	AddPoints(state, owner, -loss, points);
	undo.Set("lent", Json::Object().Set("owner", owner).Set("exhibit", exhibit)).Set("points", points);
	return Receipts::Keep(call, OfRaid, Done(DescribeLoan(call, owner, 0)), undo);
}

Json TellRecords(Call &call) {
	State &state = call.state;
	int64_t user = ToInt(call.data["userID"].AsText());
	if (user == call.user) ComeHere(state, user);
	MuseumTeams::Of(state, user);
	return Done(Json::Object()
	                .Set("intrusionRecord", Records(state, user, Made))
	                .Set("defenseRecord", Records(state, user, Suffered))
	                .Set("teamRecord", Records(state, user, OfTeam)));
}

Json WipeMark(Call &call) {
	if (auto before = Receipts::Earlier(call, OfRaid)) return *before;
	Json mark = call.state.store.Row("DELETE FROM museum_marks WHERE user = ? AND place = ? RETURNING *",
	                                 {call.user, call.data["index"].Int()});
	return Receipts::Keep(call, OfRaid, Done(Json::Object()),
	                      mark.IsNull() ? Json::Object() : Json::Object().Set("mark", mark));
}

/// Whole intervals are paid, and the rest goes on waiting.
Json PaySpoils(Call &call) {
	State &state = call.state;
	if (auto before = Receipts::Earlier(call, OfRaid)) return *before;
	PayLoans(state, call.user);
	int interval = std::max(Museums::Rules()["spoilsRewardInterval"].Int(), 1);
	int output = SideOf(state, call.user)["output"].Int(), paid = output - output % interval;
	state.store.Run("UPDATE museum_sides SET output = output - ? WHERE user = ?", {paid, call.user});
	Json data = Json::Object().Set("outputTime", paid).Set("spoilsInfo", Spoils(state, call.user));
	return Receipts::Keep(call, OfRaid, Done(data), Json::Object().Set("output", paid));
}

Json GiveBack(Call &call) {
	State &state = call.state;
	PayLoans(state, call.user);
	Json loan = state.store.Row("DELETE FROM museum_loans WHERE thief = ? AND place = ? RETURNING owner",
	                            {call.user, call.data["spoilsIndex"].Int()});
	Json data = Json::Object().Set("spoilsInfo", Spoils(state, call.user));
	if (!loan.IsNull()) data.Set("opponentStolenInfo", Stolen(state, loan["owner"].Int64()));
	return Answer(loan.IsNull() ? Code::Soft : Code::Done).Set("data", data);
}

Json BuyAttack(Call &call) {
	State &state = call.state;
	if (auto before = Receipts::Earlier(call, OfRaid)) return *before;
	constexpr int TooFewDiamonds = 10775;
	int price = Museums::Rules()["addTimesDiamonds"].Int();
	if (!Diamonds::Spend(state, call.user, price, "museum attack", call.Token())) return Refuse(TooFewDiamonds);
	Count(state, call.user, state.Today(), Try::Attack, -1);
	return Receipts::Keep(call, OfRaid, Done(Json::Object().Set("resourceBaseInfo", BaseInfo(state, call.user))),
	                      Json::Object().Set("day", state.Today()).Set("bought", 1));
}

/// The game never saved what this request has brought, so all of it is as before. Diamonds come back by the ledger.
void TakeBack(Call &call, const Json &done, Json &) {
	State &state = call.state;
	Store &store = state.store;
	int day = done["day"].Int();
	for (const Json &kind : done["tries"].Elements()) Count(state, call.user, day, Try(kind.Int()), -1);
	if (done.Has("bought")) Count(state, call.user, day, Try::Attack, 1);
	for (const Json &change : done["points"].Elements()) {
		Match match{change["list"].Int(), change["period"].Int()};
		int64_t user = change["user"].Int64();
		Matches::SetScore(state, user, match, Matches::Score(state, user, match) - change["points"].Int());
	}
	for (auto &[id, minutes] : done["minutes"].Members())
		if (auto machine = Museums::FindMachine(state, done["defender"].Int64(), ToInt(id))) {
			machine->minutes = std::min(machine->minutes + minutes.Int(), machine->row->max_time());
			Museums::Keep(state, done["defender"].Int64(), *machine);
		}
	if (done.Has("time")) {
		store.Run("DELETE FROM museum_records WHERE time = ? AND user IN (?, ?)",
		          {done["time"], call.user, done["defender"]});
		store.Run("DELETE FROM museum_marks WHERE user = ? AND start = ?", {done["defender"], done["time"]});
		store.Run("UPDATE museum_sides SET protected = 0 WHERE user = ? AND protected = ?",
		          {done["defender"], done["time"]});
	}
	if (const Json &lent = done["lent"]; lent.IsObject())
		store.Run("DELETE FROM museum_loans WHERE owner = ? AND exhibit = ?", {lent["owner"], lent["exhibit"]});
	if (const Json &loan = done["loan"]; loan.IsObject())
		Lend(state, loan["owner"].Int64(), loan["thief"].Int64(), loan["exhibit"].AsText(), loan["place"].Int(),
		     loan["start"].Int64(), loan["minutes"].Int());
	if (const Json &mark = done["mark"]; mark.IsObject())
		store.Run("INSERT OR IGNORE INTO museum_marks VALUES (?, ?, ?, ?, ?)",
		          {mark["user"], mark["place"], mark["raider"], mark["start"], mark["minutes"]});
	if (done.Has("output"))
		store.Run("UPDATE museum_sides SET output = output + ? WHERE user = ?", {done["output"], call.user});
}

// Rivals who come

/// Somebody with as many guards as the player has line-ups, so that he can take revenge, and of about his strength.
int64_t ChooseVisitor(State &state, int64_t user) {
	constexpr int Around = 5;
	Json own = Museums::DefenceOf(state, user);
	int guards = std::max(Museums::GuardsOf(own), 1);
	int64_t strength = Museums::StrengthOf(own);
	std::vector<std::pair<int64_t, int64_t>> visitors; // by how far they are from him
	for (int64_t other : Museums::Others(state, user)) {
		Json defence = Rivals::Find(other) ? Museums::DefenceOf(state, other) : Json();
		if (defence.IsObject() && Museums::GuardsOf(defence) <= guards)
			visitors.emplace_back(std::abs(Museums::StrengthOf(defence) - strength), other);
	}
	std::ranges::sort(visitors);
	if (visitors.empty()) return 0;
	return visitors[size_t(state.Roll(0, std::min(Around, int(visitors.size()))))].second;
}

void Visit(State &state, int64_t user, int64_t visitor, int stars, int64_t time) {
	Raid raid{.attacker = visitor, .defender = user, .stars = stars, .time = FreeTime(state, user, time)};
	Json plunder = Settle(state, raid)["plunderInfo"];
	AddRecord(state, user, Suffered, Describe(state, visitor, raid, plunder));
}

/// One of the exhibits that are there, if he has room for it.
bool Borrow(State &state, int64_t user, int64_t visitor, int stars, int64_t time) {
	std::vector<Json> loans = LoansFrom(state, user);
	std::vector<std::string> there = Museums::ExhibitsOf(state, user);
	std::erase_if(there, [&](const std::string &exhibit) { return IsLent(loans, exhibit); });
	PayLoans(state, visitor);
	int place = FreePlace(state, visitor), minutes = LoanFor(std::max(stars, 2), 1);
	if (there.empty() || !place || minutes < 1) return false;
	Lend(state, user, visitor, there[size_t(state.Roll(0, int(there.size())))], place, time, minutes);
	return true;
}

/// "raid 5": a rival comes now, and wins so many stars. "borrow": one takes an exhibit.
Problem LetVisit(State &state, Words words) {
	int64_t user = Players::Last(state), visitor = user ? ChooseVisitor(state, user) : 0;
	auto stars = ReadInt(words.Next());
	if (!user) return Players::NobodyYet;
	if (!stars || *stars < 0 || *stars > MostStars) return "raid STARS";
	if (!visitor) return "there is no neighbour who could come";
	Visit(state, user, visitor, *stars, state.Now());
	return {};
}

Problem LetBorrow(State &state, Words) {
	int64_t user = Players::Last(state), visitor = user ? ChooseVisitor(state, user) : 0;
	if (!user) return Players::NobodyYet;
	if (!visitor || !Borrow(state, user, visitor, MostStars, state.Now())) return "there is nothing to borrow";
	return {};
}

/// "calm": from now on no rival comes by himself, until "calm off".
constexpr const char *Calm = "calm museums";
Problem KeepCalm(State &state, Words words) {
	state.Keep(Calm, words.Next() != "off");
	return {};
}

/// "season": what the museum's lists hold now is their last period's.
Problem EndSeason(State &state, Words) {
	for (int list : {305, 307, 308, 309})
		state.store.Run("UPDATE OR REPLACE match_scores SET period = period - 1 WHERE list = ? AND period = ?",
		                {list, Matches::Running(state, list).period});
	return {};
}

const Added raids({
    .tables = Tables,
    .setBack = {"UPDATE museum_loans SET start = min(start, ?1), paid = min(paid, ?1) WHERE max(start, paid) > ?1",
                "UPDATE museum_marks SET start = ?1 WHERE start > ?1",
                "UPDATE museum_sides SET protected = ?1 WHERE protected > ?1",
                "UPDATE museum_sides SET visit = ?1 + 14400000 WHERE visit > ?1 + 14400000"}, // four hours ahead
    .routes =
        {{"/match/getMuseumOtherUserData_2", TellMuseum, Packed},
         {"/match/getRecommendMuseumData", Recommend},
         {"/match/searchMuseumPlayer", Search, Packed},
         {"/match/museumLike", TakeLike},
         {.path = "/match/changedMuseumDefenseFormation", .answer = TakeDefence, .form = Packed, .uploads = 1 << 20},
         {"/match/museumIntrusionPlayer", TellOpponent, Packed},
         {"/match/reportMuseumIntrusionResult", TakeRaid, Packed},
         {"/match/reportMuseumStealResult", TakeLoan, Packed},
         {"/match/getMuseumRecord", TellRecords, Packed},
         {"/match/deleteIntrusionMarkInfo", WipeMark, Packed},
         {"/match/receiveMuseumSpoilsReward", PaySpoils, Packed},
         {"/match/returnMuseumExhibits", GiveBack, Packed},
         {"/match/buyIntrusionTimes", BuyAttack, Packed}},
    .undo = {{OfRaid, TakeBack}},
    .commands = {{"raid", LetVisit}, {"borrow", LetBorrow}, {"calm", KeepCalm}, {"season", EndSeason}},
});

} // namespace

int Raids::Left(State &state, int64_t user, Try kind) {
	Json used = state.store.Value("SELECT used FROM museum_tries WHERE user = ? AND day = ? AND kind = ?",
	                              {user, state.Today(), int(kind)});
	return std::max(Museums::Rules()[NameOf(kind)].Int() - used.Int(), 0);
}

void Raids::Take(State &state, int64_t user, Try kind) { Count(state, user, state.Today(), kind, 1); }

int64_t Raids::FreeTime(State &state, int64_t user, int64_t time) {
	Json last = state.store.Value("SELECT max(time) FROM museum_records WHERE user = ? AND time <= ?",
	                              {user, state.Now()}); // later ones are from before the clock was set back
	return std::max(time, last.Int64() + 1);
}

Json Raids::Settle(State &state, const Raid &raid) {
	auto &rows = CSV::museum_plunder_assessment::ms_table;
	auto row = std::ranges::find(rows, raid.stars, &CSV::museum_plunder_assessment::star);
	int percent = row == rows.end() ? 0 : row->loss_assets_percent();
	int won = row == rows.end() ? 0 : row->intrusion_integral(), lost = row == rows.end() ? 0 : row->defense_integral();
	Json data = Json::Object(), plunder = Json::Object(), minutes = Json::Object();
	for (Museums::Machine &machine : Museums::MachinesOf(state, raid.defender)) {
		int taken = int(int64_t(machine.minutes) * percent / 100);
		if (taken < 1) continue;
		plunder.Set(Format("{0}_{1}", machine.id, machine.lv), taken);
		minutes.Set(AsText(machine.id), taken);
		machine.minutes -= taken;
		Museums::Keep(state, raid.defender, machine);
	}
	Json points = Json::Array();
	AddPoints(state, raid.attacker, won, points);
	AddPoints(state, raid.defender, lost, points);
	SideOf(state, raid.defender);
	if (raid.stars >= 1) {
		state.store.Run("UPDATE museum_sides SET protected = ?, stars = ? WHERE user = ?",
		                {raid.time, raid.stars, raid.defender});
		int lasts = Museums::Rules()["addIntrusionMark"][AsText(raid.stars)].Int();
		if (auto place = FreeMark(state, raid.defender); place && lasts > 0) {
			state.store.Run("INSERT INTO museum_marks VALUES (?, ?, ?, ?, ?)",
			                {raid.defender, *place, raid.attacker, raid.time, lasts});
			Json mark =
			    state.store.Row("SELECT * FROM museum_marks WHERE user = ? AND place = ?", {raid.defender, *place});
			data.Set("intrusionMark", Json::Object().Set("index", *place).Set("info", TextOf(state, mark)));
		}
	}
	return data.Set("plunderInfo", plunder)
	    .Set("intrusionIntegral", won)
	    .Set("undo", Json::Object()
	                     .Set("defender", raid.defender)
	                     .Set("minutes", minutes)
	                     .Set("points", points)
	                     .Set("time", raid.time));
}

void Raids::AddRecord(State &state, int64_t user, RecordKind kind, const Json &record) {
	constexpr int Kept = 50; // many more than the shares that can wait to be paid
	state.store.Run("INSERT OR REPLACE INTO museum_records VALUES (?, ?, ?, ?)",
	                {user, int(kind), record["time"], record.Write()});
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

Json Raids::Records(State &state, int64_t user, RecordKind kind) {
	Json records = Json::Array();
	for (const Json &kept : state.store.Rows(
	         "SELECT record FROM museum_records WHERE user = ? AND kind = ? ORDER BY time", {user, int(kind)}))
		records.Add(kept["record"]);
	return records;
}

Json Raids::BaseInfo(State &state, int64_t user) {
	Json side = SideOf(state, user), museum = state.store.Row("SELECT * FROM museums WHERE user = ?", {user});
	Json info = Json::Object()
	                .Set("updateDay", state.Today())
	                .Set("protectedTime", Museums::Rules()["protectedMinutes"])
	                .Set("protectedStartTime", side["protected"])
	                .Set("hitStar", side["stars"])
	                .Set("dayTimes", Left(state, user, Try::Attack))
	                .Set("revengeTimes", Left(state, user, Try::Revenge))
	                .Set("stealTimes", Left(state, user, Try::Steal))
	                .Set("teamTimes", Left(state, user, Try::Team))
	                .Set("totalCombat", Museums::StrengthOf(Museums::DefenceOf(state, user)))
	                .Set("dataVersion", 3);
	for (auto [list, name] : {std::pair(308, "weekScore"), std::pair(309, "monthScore")})
		info.Set(name, PointsOf(state, user, list));
	if (!museum.IsNull()) info.Set("bindFileID", museum["file"]).Set("bindTime", museum["bound"]);
	return info;
}

Json Raids::Stolen(State &state, int64_t user) {
	Json list = Json::Array();
	for (const Json &loan : LoansFrom(state, user)) list.Add(Service::Describe(state, loan, "thief"));
	return list;
}

Json Raids::Spoils(State &state, int64_t user) {
	PayLoans(state, user);
	Json list = Json::Array();
	for (const Json &loan : state.store.Rows("SELECT * FROM museum_loans WHERE thief = ? ORDER BY place", {user}))
		list.Add(Service::Describe(state, loan, "owner"));
	return Json::Object().Set("outputTime", SideOf(state, user)["output"]).Set("spoilsList", list);
}

Json Raids::Marks(State &state, int64_t user) {
	Json marks = Json::Object();
	FreeMark(state, user); // those whose time is over are gone then
	for (const Json &mark : state.store.Rows("SELECT * FROM museum_marks WHERE user = ? ORDER BY place", {user}))
		marks.Set(AsText(mark["place"].Int()), TextOf(state, mark));
	return marks;
}

void Raids::DescribeOwn(State &state, int64_t user, Json &data) {
	data.Set("teamInfo", MuseumTeams::Describe(state, user))
	    .Set("teamRecord", Records(state, user, OfTeam))
	    .Set("resourceBaseInfo", BaseInfo(state, user))
	    .Set("intrusionMarkInfo", Marks(state, user))
	    .Set("spoilsInfo", Spoils(state, user))
	    .Set("stolenInfo", Stolen(state, user));
}

void Raids::ComeHere(State &state, int64_t user) {
	constexpr int MostAtOnce = 3, BetweenLeast = 180, BetweenMost = 240; // minutes
	int64_t visit = SideOf(state, user)["visit"].Int64();
	if (visit == 0 || visit > state.Now() || state.Kept(Calm).Bool()) return;
	for (int i = 0; i < MostAtOnce && visit <= state.Now(); i++) {
		if (int64_t visitor = ChooseVisitor(state, user)) {
			double ratio =
			    1 / std::max(RatioOf(state, user, Museums::StrengthOf(Museums::DefenceOf(state, visitor))), 0.01);
			int stars = std::clamp(int(ratio * 5 + 0.5), 1, MostStars);
			Visit(state, user, visitor, stars, visit);
			Borrow(state, user, visitor, stars, visit);
		}
		visit += state.Roll(BetweenLeast, BetweenMost) * Minute;
	}
	// What would have happened in a long absence has not.
	if (visit <= state.Now()) visit = state.Now() + state.Roll(BetweenLeast, BetweenMost) * Minute;
	state.store.Run("UPDATE museum_sides SET visit = ? WHERE user = ?", {visit, user});
}

} // namespace Service
