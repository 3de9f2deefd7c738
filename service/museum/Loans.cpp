/*
 * Keeps track of which raider holds whose exhibit, and pays him one minute of output for each
 * minute that he holds it. There is no timer: PayLoans settles everything up to now and removes
 * loans that are over, so it has to run before loans or shelf places are read or a loan is ended.
 * LoansFrom does that for an owner's side. TakeLoan handles the result of a player's raid, as a
 * new loan or by way of GetBack, and leaves in its receipt what UndoLoans needs to reverse it.
 */
#include "service/museum/Loans.h"

#include "engine/base/Texts.h"
#include "service/museum/Museums.h"
#include "service/museum/RaidTries.h"
#include "service/museum/Raids.h"
#include "service/museum/Sides.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "tables/element_def.h"
#include "tables/element_pet_def.h"

#include <algorithm>

namespace Service {

namespace {

// The key allows one holder for each exhibit of an owner. `place` is the slot on the thief's
// shelf, and `paid` is the time up to which the loan has been paid.
constexpr const char *LoanTables = R"(
	CREATE TABLE IF NOT EXISTS museum_loans (
		owner INTEGER NOT NULL, exhibit TEXT NOT NULL, thief INTEGER NOT NULL, place INTEGER NOT NULL,
		start INTEGER NOT NULL, minutes INTEGER NOT NULL, paid INTEGER NOT NULL, PRIMARY KEY (owner, exhibit)))";

enum LoanRefusal { NotThere = 17619, LentAlready = 17638 };

/// What borrowed exhibits have brought since they were last paid. Those whose time is over are back where they belong.
void PayLoans(State &state, int64_t thief) {
	Json rules = Museums::Rules(), side = Sides::Of(state, thief);
	int output = side["output"].Int();
	for (const Json &loan : state.store.Rows("SELECT * FROM museum_loans WHERE thief = ?", {thief})) {
		int64_t end = loan["start"].Int64() + loan["minutes"].Int64() * Minute;
		// Only whole minutes up to the end count. Paid until 10:00 and asked at 10:12:40, a
		// running loan gives 12 minutes; the 40 seconds stay for the next time, because `paid`
		// moves on by exactly 12 minutes. A `paid` that lies ahead gives 0 rather than a negative
		// number.
		int64_t minutes = std::max<int64_t>(0, (std::min(end, state.Now()) - loan["paid"].Int64()) / Minute);
		// The limit holds for the sum of all loans. What goes beyond it is lost, since `paid`
		// moves on all the same.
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
	// Paying also deletes the loans that are over, so the rows read below are those still running.
	for (const Json &loan : state.store.Rows("SELECT DISTINCT thief FROM museum_loans WHERE owner = ?", {owner}))
		PayLoans(state, loan["thief"].Int64());
	return state.store.Rows("SELECT * FROM museum_loans WHERE owner = ? ORDER BY start", {owner});
}

/// `other` is the column with the other side.
Json DescribeLoan(State &state, const Json &loan, const char *other) {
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
	// An exhibit is "KIND_ID". If the table gives element 205 the type 20, "1_205" belongs to
	// "1_20". Without a row the type is 0.
	auto parts = Split(exhibit, "_");
	int kind = ToInt(parts[0]), id = parts.size() > 1 ? ToInt(parts[1]) : 0;
	auto *element = kind == 1 ? CSV::element_def::Find(id) : nullptr;
	auto *pet = kind == 2 ? CSV::element_pet_def::Find(id) : nullptr;
	return Format("{0}_{1}", kind, element ? element->type_id() : pet ? pet->type_id() : 0);
}

// Compares families, so an exhibit also counts as lent while another level of it is away.
bool IsLent(const std::vector<Json> &loans, const std::string &exhibit) {
	return std::ranges::any_of(
	    loans, [&](const Json &loan) { return FamilyOf(loan["exhibit"].AsText()) == FamilyOf(exhibit); });
}

/// The first of the shelf's places that is free; 0 for none.
int FreePlace(State &state, int64_t thief) {
	// Places count from 1, which leaves 0 to mean a full shelf: with 1 and 3 taken, the answer is
	// 2. A loan that is over still holds its place until PayLoans has run.
	int places = Museums::Rules()["spoilsCount"].Int();
	for (int place = 1; place <= places; place++)
		if (state.store.Row("SELECT 1 FROM museum_loans WHERE thief = ? AND place = ?", {thief, place}).IsNull())
			return place;
	return 0;
}

void Lend(State &state, int64_t owner, int64_t thief, const std::string &exhibit, int place, int64_t start,
          int minutes) {
	// `paid` begins at the start, so that the first payment covers the loan from its first minute.
	state.store.Run("INSERT OR REPLACE INTO museum_loans VALUES (?, ?, ?, ?, ?, ?, ?)",
	                {owner, exhibit, thief, place, start, minutes, start});
}

/// Minutes of a loan; 0 when there were too few stars.
int LoanFor(int stars, double ratio) {
	Json rules = Museums::Rules();
	// Fractions are cut off: 45 minutes with a multiple of 1.5 make 67.
	return int(rules["stealData"][AsText(stars)].Int() * Sides::MultipleFor(rules["stealTimeMultiple"], ratio));
}

// What the game asks

Json DescribeShelves(Call &call, int64_t opponent, int points) {
	State &state = call.state;
	return Json::Object()
	    .Set("intrusionIntegral", points)
	    .Set("spoilsInfo", Loans::Spoils(state, call.user))
	    .Set("stolenInfo", Loans::Stolen(state, call.user))
	    .Set("resourceBaseInfo", Sides::BaseInfo(state, call.user))
	    .Set("opponentStolenInfo", Loans::Stolen(state, opponent))
	    .Set("opponentSpoilsInfo", Loans::Spoils(state, opponent));
}

/// The fight for the exhibit had too few stars.
Json KeepFailure(Call &call, int64_t opponent, const Json &undo) {
	return Receipts::Keep(call, Museums::OfRaid, Answer(Code::Soft).Set("data", DescribeShelves(call, opponent, 0)),
	                      undo);
}

/// An own exhibit comes back from who has borrowed it.
Json GetBack(Call &call, int64_t thief, const std::string &exhibit, int stars) {
	State &state = call.state;
	Json rules = Museums::Rules();
	// Called for its effect: the borrower gets his minutes before the row goes, and a loan that
	// has run out is no longer found below.
	LoansFrom(state, call.user);
	Json loan = state.store.Row("SELECT * FROM museum_loans WHERE owner = ? AND thief = ? AND exhibit = ?",
	                            {call.user, thief, exhibit});
	if (loan.IsNull()) return Museums::Refuse(NotThere);
	// No try was spent on a recapture, so there is nothing to undo.
	if (stars < rules["minRecaptureStar"].Int()) return KeepFailure(call, thief, Json::Object());
	int points = rules["stolenReduceintegral"].Int();
	state.store.Run("DELETE FROM museum_loans WHERE owner = ? AND exhibit = ?", {call.user, exhibit});
	Json undo = Json::Array();
	// The owner regains as many points as TakeLoan takes from him under the same rules.
	Sides::AddPoints(state, call.user, points, undo);
	// The whole row goes into the receipt, because GoOn needs its times to let the loan continue.
	return Receipts::Keep(call, Museums::OfRaid, Museums::Done(DescribeShelves(call, thief, points)),
	                      Json::Object().Set("loan", loan).Set("points", undo));
}

Json TakeLoan(Call &call) {
	State &state = call.state;
	// A report that is sent again gets the first answer, and neither a second loan nor another try
	// is booked.
	if (auto before = Receipts::Earlier(call, Museums::OfRaid)) return *before;
	int64_t owner = call.data["intrusionUserID"].Int64();
	std::string exhibit = call.data["stealID"].AsText();
	int stars = std::clamp(call.data["fightStar"].Int(), 0, Raids::MostStars);
	if (owner == call.user || !Museums::DefenceOf(state, owner).IsObject()) return Museums::Refuse(Code::Faulty);
	if (call.data["isRecapture"].Bool()) return GetBack(call, owner, exhibit, stars);

	std::vector<std::string> shown = Museums::ExhibitsOf(state, owner);
	// Loans that are over must give up their places before FreePlace looks for one.
	PayLoans(state, call.user);
	int place = FreePlace(state, call.user);
	// A full shelf is refused with the same code as a day without tries.
	if (RaidTries::Left(state, call.user, RaidTry::Steal) < 1 || !place)
		return Museums::Refuse(RaidTries::NoAttackLeft);
	if (std::ranges::count(shown, exhibit) == 0) return Museums::Refuse(NotThere);
	// Everything that can be refused has been checked by here, so a refusal costs no try.
	if (IsLent(LoansFrom(state, owner), exhibit)) return Museums::Refuse(LentAlready);

	Json undo = Json::Object(), points = Json::Array();
	RaidTries::Take(call, {RaidTry::Steal}, undo);
	int minutes = LoanFor(stars, Sides::RatioOf(state, owner, call.data["myTotalCombat"].Int64()));
	// A lost fight has still used up the try; the receipt holds it, so that it can be given back.
	if (minutes < 1) return KeepFailure(call, owner, undo);
	Lend(state, owner, call.user, exhibit, place, state.Now(), minutes);
	Sides::AddPoints(state, owner, -Museums::Rules()["stolenReduceintegral"].Int(), points);
	undo.Set("lent", Json::Object().Set("owner", owner).Set("exhibit", exhibit)).Set("points", points);
	return Receipts::Keep(call, Museums::OfRaid, Museums::Done(DescribeShelves(call, owner, 0)), undo);
}

/// Whole intervals are paid, and the rest goes on waiting.
Json PaySpoils(Call &call) {
	State &state = call.state;
	if (auto before = Receipts::Earlier(call, Museums::OfRaid)) return *before;
	PayLoans(state, call.user);
	int interval = std::max(Museums::Rules()["spoilsRewardInterval"].Int(), 1);
	// With an output of 47 and an interval of 10, 40 are paid and 7 stay. The interval is at least
	// 1, or the remainder would divide by zero.
	int output = Sides::Of(state, call.user)["output"].Int(), paid = output - output % interval;
	state.store.Run("UPDATE museum_sides SET output = output - ? WHERE user = ?", {paid, call.user});
	Json data = Json::Object().Set("outputTime", paid).Set("spoilsInfo", Loans::Spoils(state, call.user));
	return Receipts::Keep(call, Museums::OfRaid, Museums::Done(data), Json::Object().Set("output", paid));
}

Json GiveBack(Call &call) {
	State &state = call.state;
	// Minutes held so far are credited before the row disappears. If the loan ran out just now,
	// this has already removed it, and the answer is Soft.
	PayLoans(state, call.user);
	// RETURNING tells the owner, whose list is wanted below, in the same statement that deletes
	// the loan.
	Json loan = state.store.Row("DELETE FROM museum_loans WHERE thief = ? AND place = ? RETURNING owner",
	                            {call.user, call.data["spoilsIndex"].Int()});
	Json data = Json::Object().Set("spoilsInfo", Loans::Spoils(state, call.user));
	if (!loan.IsNull()) data.Set("opponentStolenInfo", Loans::Stolen(state, loan["owner"].Int64()));
	return Answer(loan.IsNull() ? Code::Soft : Code::Done).Set("data", data);
}

/// It goes on as if it had never come back, unless somebody else has the exhibit by now, or the shelf is full.
void GoOn(State &state, const Json &loan) {
	int64_t thief = loan["thief"].Int64();
	PayLoans(state, thief);
	int place = FreePlace(state, thief);
	if (!place || IsLent(LoansFrom(state, loan["owner"].Int64()), loan["exhibit"].AsText())) return;
	// The old times are kept, only the place may be new. A loan ended at its 20th minute and put
	// back at the 30th pays the 10 minutes between at the next PayLoans; if its time has passed
	// meanwhile, it pays the rest and goes.
	state.store.Run("INSERT INTO museum_loans VALUES (?, ?, ?, ?, ?, ?, ?)",
	                {loan["owner"], loan["exhibit"], thief, place, loan["start"], loan["minutes"], loan["paid"]});
}

/// That may come much later, when somebody else has borrowed the same exhibit.
void UndoLoans(Call &call, const Json &done, Json &) {
	Store &store = call.state.store;
	// The thief is part of the condition, so a later loan of the same exhibit to somebody else
	// stays.
	if (const Json &lent = done["lent"]; lent.IsObject())
		store.Run("DELETE FROM museum_loans WHERE owner = ? AND exhibit = ? AND thief = ?",
		          {lent["owner"], lent["exhibit"], call.user});
	if (const Json &loan = done["loan"]; loan.IsObject()) GoOn(call.state, loan);
	if (done.Has("output"))
		store.Run("UPDATE museum_sides SET output = output + ? WHERE user = ?", {done["output"], call.user});
}

// Times later than ?1 are drawn back to it; a `paid` in the future would otherwise bring nothing
// until the clock had caught up.
const Added loans({
    .tables = LoanTables,
    .setBack = {"UPDATE museum_loans SET start = min(start, ?1), paid = min(paid, ?1) WHERE max(start, paid) > ?1"},
    .routes = {{"/match/reportMuseumStealResult", TakeLoan, Packed},
               {"/match/receiveMuseumSpoilsReward", PaySpoils, Packed},
               {"/match/returnMuseumExhibits", GiveBack, Packed}},
    .undo = {{Museums::OfRaid, UndoLoans}},
});

} // namespace

Json Loans::Stolen(State &state, int64_t owner) {
	Json list = Json::Array();
	for (const Json &loan : LoansFrom(state, owner)) list.Add(DescribeLoan(state, loan, "thief"));
	return list;
}

Json Loans::Spoils(State &state, int64_t thief) {
	PayLoans(state, thief);
	Json list = Json::Array();
	for (const Json &loan : state.store.Rows("SELECT * FROM museum_loans WHERE thief = ? ORDER BY place", {thief}))
		list.Add(DescribeLoan(state, loan, "owner"));
	// The output is read after PayLoans, so it already includes the minutes credited just now.
	return Json::Object().Set("outputTime", Sides::Of(state, thief)["output"]).Set("spoilsList", list);
}

// A loan without a player's request: it takes no try, moves no points and leaves no receipt.
bool Loans::Borrow(State &state, int64_t owner, int64_t thief, int stars, int64_t time) {
	std::vector<Json> loans = LoansFrom(state, owner);
	std::vector<std::string> there = Museums::ExhibitsOf(state, owner);
	std::erase_if(there, [&](const std::string &exhibit) { return IsLent(loans, exhibit); });
	PayLoans(state, thief);
	// Fewer than 2 stars count as 2, and a ratio of 1 stands for equal strength.
	int place = FreePlace(state, thief), minutes = LoanFor(std::max(stars, 2), 1);
	if (there.empty() || !place || minutes < 1) return false;
	// The loan starts at `time`, not now; if that lies in the past, the next PayLoans pays the
	// minutes since then.
	Lend(state, owner, thief, there[size_t(state.Roll(0, int(there.size())))], place, time, minutes);
	return true;
}

} // namespace Service
