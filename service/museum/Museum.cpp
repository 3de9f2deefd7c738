// The museum: the game to which it belongs, its machines, what visitors are to see of it, and the diamonds for its
// collection value. content/service/museum.json has its rules.

#include "engine/base/Texts.h"
#include "service/contests/Matches.h"
#include "service/museum/Loans.h"
#include "service/museum/Museums.h"
#include "service/museum/Raids.h"
#include "service/museum/Visitors.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "tables/free_diamonds.h"
#include "tables/museum_rank_list_reward.h"
#include "tables/museum_resource_machine.h"
#include "tables/museum_reward.h"

#include <algorithm>
#include <functional>

namespace Service {

using Museums::Machine;

namespace {

// A museum has one row per player, with the game file that it is bound to and since when. A row in
// museum_rewards means that the reward has been claimed, and its key prevents a second one.
constexpr const char *MuseumTables = R"(
	CREATE TABLE IF NOT EXISTS museums (
		user INTEGER PRIMARY KEY, file INTEGER NOT NULL, bound INTEGER NOT NULL, layout TEXT, showroom TEXT);
	CREATE TABLE IF NOT EXISTS museum_rewards (user INTEGER NOT NULL, id INTEGER NOT NULL, PRIMARY KEY (user, id)))";

enum MuseumRefusal { TakenAlready = 11602, StaysBound = 17615, BoundElsewhere = 17617 };

// The machines

std::optional<Machine> MachineOf(Call &call, int id) {
	return Museums::FindMachine(call.state, call.user, id, call.state.Now());
}

constexpr const char *OfMachine = "museum machine"; ///< begins its receipts

std::optional<Json> Earlier(Call &call, int id) { return Receipts::Earlier(call, Format("{0} {1}", OfMachine, id)); }

/// What this request has changed on a machine; gives what it has collected.
Json KeepReceipt(Call &call, const Machine &machine, int levels, int minutes) {
	// `minutes` is the change to what waits in the machine, so collecting 30 is recorded as -30
	// and reported as an output of 30. Levels and minutes are kept as differences for UndoWork.
	Json collected = Json::Object().Set("ID", machine.id).Set("lv", machine.lv).Set("outputTime", -minutes);
	return Receipts::Keep(call, Format("{0} {1}", OfMachine, machine.id), collected,
	                      Json::Object().Set("id", machine.id).Set("levels", levels).Set("minutes", minutes));
}

Json Collect(Call &call) {
	Json taken = Json::Array();
	for (const Json &id : call.data["resourceIDList"].Elements()) {
		auto machine = MachineOf(call, id.Int());
		// Each machine has its own receipt. When a request comes again, what it collected the
		// first time is listed once more, and nothing is taken from the machine.
		auto collected = Earlier(call, id.Int());
		if (!machine) continue;
		if (!collected) {
			// An empty machine is left out and gets no receipt.
			if (machine->minutes == 0) continue;
			// The receipt needs the number of minutes, so it is written before they are set to 0.
			collected = KeepReceipt(call, *machine, 0, -machine->minutes);
			// Has to be asked before the minutes are cleared. A full machine begins anew from now,
			// while any other keeps its time and so loses nothing of a minute already begun.
			if (machine->IsFull()) machine->updated = call.state.Now();
			machine->minutes = 0;
			Museums::Keep(call.state, call.user, *machine);
		}
		taken.Add(*collected);
	}
	return Answer(Code::Done)
	    .Set("data", Json::Object()
	                     .Set("resourceMachineInfo", Museums::DescribeMachines(call.state, call.user))
	                     .Set("stolenInfo", Loans::Stolen(call.state, call.user))
	                     .Set("receiveData", taken));
}

/// Carries out once what a request does to one machine, and describes it.
Json Work(Call &call, bool (*change)(Call &call, Machine &machine)) {
	Visitors::ComeHere(call.state, call.user); // or who came before would take of what is paid for now
	auto machine = MachineOf(call, call.data["resourceID"].Int());
	if (!machine) return Museums::Refuse(Code::Faulty);
	// A repeated request skips the change and is shown the machine as it is now.
	if (!Earlier(call, machine->id)) {
		Machine before = *machine;
		// Nothing has been stored at this point, so a refused change leaves no trace.
		if (!change(call, *machine)) return Museums::Refuse(Code::Soft);
		Museums::Keep(call.state, call.user, *machine);
		// From level 3 to 4 with the same minutes, the receipt holds 1 level and 0 minutes.
		KeepReceipt(call, *machine, machine->lv - before.lv, machine->minutes - before.minutes);
	}
	return Museums::Done(Json::Object().Set("resourceMachine", Museums::Describe(*machine)));
}

Json Upgrade(Call &call) {
	return Work(call, [](Call &, Machine &machine) {
		// The highest level has no row after it, and the upgrade is refused.
		if (!Museums::RowOf(machine.id, machine.lv + 1)) return false;
		machine.lv++;
		return true;
	});
}

Json SpeedUp(Call &call) {
	return Work(call, [](Call &, Machine &machine) {
		// Fills the machine up to its limit; minutes beyond that are not cut.
		machine.minutes = std::max(machine.minutes, machine.row->max_time());
		return true;
	});
}

void UndoWork(Call &call, const Json &done, Json &) {
	auto machine = MachineOf(call, done["id"].Int());
	if (!machine) return;
	// Differences are taken back instead of restoring old values, so that later changes to the
	// machine survive.
	machine->lv -= done["levels"].Int();
	// If 60 minutes were added and have been collected since, 0 - 60 ends at 0. Undoing a
	// collection of 30 adds them again, because -30 was recorded.
	machine->minutes = std::clamp(machine->minutes - done["minutes"].Int(), 0, machine->row->max_time());
	Museums::Keep(call.state, call.user, *machine);
}

// The game to which it belongs

/// None once it was freed.
constexpr int NoFile = -1;

Json MuseumOf(Call &call) { return call.state.store.Row("SELECT * FROM museums WHERE user = ?", {call.user}); }

bool CanChange(Call &call, const Json &museum, const Json &rules) {
	// With a bindFileCD of 24, a museum bound at noon can change from noon of the next day.
	return call.state.Now() >= museum["bound"].Int64() + rules["bindFileCD"].Int64() * Hour;
}

Json RefuseBinding(int code, const Json &museum, const Json &rules) {
	return Answer(code).Set("data",
	                        Json::Object().Set("bindTime", museum["bound"]).Set("bindFileCD", rules["bindFileCD"]));
}

Json Enter(Call &call) {
	// A missing file reads as NoFile and is refused along with other negative numbers, so a
	// request cannot pass for a freed museum.
	int file = call.data["fileID"].Int(NoFile);
	if (file <= NoFile) return Museums::Refuse(Code::Faulty);
	Json museum = MuseumOf(call), rules = Museums::Rules();
	// The first visit creates the row that later updates rely on. Coming with the same file
	// changes nothing, and does not start the waiting time again.
	if (museum.IsNull())
		call.state.store.Run("INSERT INTO museums (user, file, bound) VALUES (?, ?, ?)",
		                     {call.user, file, call.state.Now()});
	else if (museum["file"].Int() != file) {
		// A freed museum takes any file at once; one that is bound elsewhere has to wait until its
		// time is over.
		if (museum["file"].Int() != NoFile && !CanChange(call, museum, rules))
			return RefuseBinding(BoundElsewhere, museum, rules);
		call.state.store.Run("UPDATE museums SET file = ?, bound = ? WHERE user = ?",
		                     {file, call.state.Now(), call.user});
	}
	Museums::AddMachines(call.state, call.user);
	museum = MuseumOf(call);
	// Visitors come before the machines are described, so that the answer shows what they have
	// left.
	Visitors::ComeHere(call.state, call.user);
	Json data = Json::Object().Set("hasDefenseFormation", !Museums::DefenceOf(call.state, call.user).IsNull());
	data.Set("isMaintain", false);
	Raids::DescribeOwn(call.state, call.user, data);
	data.Set("resourceMachineInfo", Museums::DescribeMachines(call.state, call.user))
	    .Set("nickName", Players::NameOf(call.state, call.user));
	if (call.data["firstRequst"].Bool()) data.Set("config", rules);
	return Answer(Code::Done).Set("data", data);
}

Json Free(Call &call) {
	Json museum = MuseumOf(call), rules = Museums::Rules();
	// Freeing is subject to the same waiting time as changing, or it would be a way round it. A
	// player without a museum just gets Done.
	if (!museum.IsNull() && !CanChange(call, museum, rules)) return RefuseBinding(StaysBound, museum, rules);
	call.state.store.Run("UPDATE museums SET file = ? WHERE user = ?", {NoFile, call.user});
	return Museums::Done();
}

// What visitors see

Json KeepLayout(Call &call) {
	Json layout = call.Deciphered("museumData2");
	if (!layout.IsObject()) return Answer(Code::Faulty);
	// A new layout clears the showroom, so the showroom has to be reported after the layout, not
	// before. Without a row from Enter, nothing is stored.
	call.state.store.Run("UPDATE museums SET layout = ?, showroom = NULL WHERE user = ?", {layout.Write(), call.user});
	return Answer(Code::Done);
}

Json KeepShowroom(Call &call) {
	call.state.store.Run("UPDATE museums SET showroom = ? WHERE user = ?",
	                     {call.data["showroomInfo"].AsText(), call.user});
	return Museums::Done();
}

// The diamonds for its collection value

constexpr const char *OfReward = "museum reward"; ///< begins its receipts

// Either the score or the place decides: a place of 0 means that the score does.
struct Prize {
	int diamonds = 0;
	int score = 0; ///< the collection value that it takes,
	int place = 0; ///< or the place in the museums' list
};

/// The reward that asks for this number: the first of its set that is diamonds.
std::optional<Prize> FindPrize(int type, int receiveID) {
	constexpr int Diamonds = 2000;
	// The three lists run in parallel. With types {5, 2000}, ids {7, 31} and counts {1, 50}, the
	// second entry is taken, and 50 is the result if row 31 of free_diamonds has the wanted type
	// and number. Otherwise it is 0.
	auto in = [=](CSV::Ints types, CSV::Ints ids, CSV::Ints counts) {
		auto first = std::ranges::find(types, Diamonds);
		if (first == types.end()) return 0;
		int at = int(std::ranges::distance(types.begin(), first));
		auto *row = CSV::free_diamonds::Find(ids[at]);
		return row && row->type() == type && row->receive_id() == receiveID ? counts[at] : 0;
	};
	// The score tiers, each with two sets of rewards, are searched before the goals of the
	// ranking.
	for (auto &tier : CSV::museum_reward::ms_table)
		for (int diamonds : {in(tier.item_type(), tier.item_id(), tier.item_num()),
		                     in(tier.item_type_2(), tier.item_id_2(), tier.item_num_2())})
			if (diamonds > 0) return Prize{.diamonds = diamonds, .score = tier.score()};
	for (auto &goal : CSV::museum_rank_list_reward::ms_table)
		if (int diamonds = in(goal.item_type(), goal.item_id(), goal.item_num()))
			return Prize{.diamonds = diamonds, .place = goal.rank()};
	return {};
}

bool IsDue(Call &call, const Prize &prize) {
	if (!prize.place) return call.data["score"].Int() >= prize.score;
	int best = Matches::BestPlace(call.state, call.user, Matches::Running(call.state, Matches::Museum));
	// Lower places are better: a prize for place 10 is due with a best place of 3. A best place of
	// 0 means none and earns nothing.
	return best && best <= prize.place;
}

/// What that reward pays to this request: 0 when another one had it, and nothing when it is not due.
std::optional<int> Claim(Call &call, int receiveID) {
	std::string what = Format("{0} {1}", OfReward, receiveID);
	// Asked before the table of claimed rewards, so that a repeated request hears the amount it
	// was paid and not 0.
	if (auto before = Receipts::Earlier(call, what)) return before->Int();
	Store &store = call.state.store;
	if (!store.Row("SELECT 1 FROM museum_rewards WHERE user = ? AND id = ?", {call.user, receiveID}).IsNull()) return 0;
	auto prize = FindPrize(call.data["type"].Int(), receiveID);
	if (!prize || !IsDue(call, *prize)) return {};
	// The row is what makes later requests get 0; PutRewardBack deletes it again.
	store.Run("INSERT INTO museum_rewards VALUES (?, ?)", {call.user, receiveID});
	Diamonds::Credit(call.state, call.user, prize->diamonds, what, call.Token());
	return Receipts::Keep(call, what, prize->diamonds, Json::Object().Set("id", receiveID)).Int();
}

Json TellClaim(Call &call, int code, int diamonds) {
	Json data = Answer(code).Set("diamond", diamonds).Set("diamonds", Diamonds::Balance(call.state, call.user));
	// The outer answer is Done in each case; the real result is the code within the enciphered
	// part.
	return Answer(Code::Done).Set("data", call.state.keys.Encipher(data));
}

Json ClaimOne(Call &call) {
	auto diamonds = Claim(call, call.data["id"].Int());
	// No value means unknown or not due, a positive number was paid, and 0 means that an earlier
	// request had it.
	return TellClaim(call,
	                 !diamonds       ? int(Code::Faulty)
	                 : *diamonds > 0 ? int(Code::Done)
	                                 : int(TakenAlready),
	                 diamonds.value_or(0));
}

Json ClaimAll(Call &call) {
	int diamonds = 0;
	// Rewards that are not due or already taken add 0 and do not stop the others.
	for (const Json &id : call.data["IDList"].Elements()) diamonds += Claim(call, id.Int()).value_or(0);
	return TellClaim(call, Code::Done, diamonds);
}

void PutRewardBack(Call &call, const Json &done, Json &) {
	call.state.store.Run("DELETE FROM museum_rewards WHERE user = ? AND id = ?", {call.user, done["id"]});
}

// A binding later than ?1 is moved to it, or the waiting time in CanChange would grow by the
// difference.
const Added museum({
    .tables = MuseumTables,
    .setBack = {"UPDATE museums SET bound = ?1 WHERE bound > ?1"},
    .routes = {{"/match/getMuseumInfo", Enter, Packed},
               {"/match/unbindMuseumFileID", Free, Packed},
               {"/match/receiveMuseumResource", Collect, Packed},
               {"/match/upgradeMuseumResourceMachine", Upgrade, Packed},
               {"/match/resourceMachineAccelerated", SpeedUp, Packed},
               {"/match/reportMuseumData", KeepLayout},
               {"/match/reportMuseumShowroomInfo", KeepShowroom, Packed},
               {"/pay/claimFreeDiamonds", ClaimOne},
               {"/pay/claimFreeDiamondsList", ClaimAll}},
    .undo = {{OfMachine, UndoWork}, {OfReward, PutRewardBack}},
});

} // namespace

} // namespace Service
