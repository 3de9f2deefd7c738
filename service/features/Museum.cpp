// The museum: the game to which it belongs, its machines, what visitors are to see of it, and the diamonds for its
// collection value. content/service/museum.json has its rules.

#include "engine/base/Texts.h"
#include "service/features/Diamonds.h"
#include "service/features/Matches.h"
#include "service/features/Museums.h"
#include "service/features/Players.h"
#include "service/features/Raids.h"
#include "tables/free_diamonds.h"
#include "tables/museum_rank_list_reward.h"
#include "tables/museum_resource_machine.h"
#include "tables/museum_reward.h"

#include <algorithm>
#include <functional>

namespace Service {

using namespace Museums;

namespace {

/// A receipt says what a request has changed, so that it changes it once, and can be undone.
constexpr const char *Tables = R"(
	CREATE TABLE IF NOT EXISTS museums (
		user INTEGER PRIMARY KEY, file INTEGER NOT NULL, bound INTEGER NOT NULL, layout TEXT, showroom TEXT);
	CREATE TABLE IF NOT EXISTS museum_receipts (
		user INTEGER NOT NULL, token TEXT NOT NULL, id INTEGER NOT NULL, lv INTEGER NOT NULL, levels INTEGER NOT NULL,
		minutes INTEGER NOT NULL, PRIMARY KEY (user, token, id));
	CREATE TABLE IF NOT EXISTS museum_claims (
		user INTEGER NOT NULL, id INTEGER NOT NULL, diamonds INTEGER NOT NULL, token TEXT NOT NULL,
		PRIMARY KEY (user, id)))";

enum Refusal { TakenAlready = 11602, StaysBound = 17615, BoundElsewhere = 17617 };

// The machines

std::optional<Machine> Find(Call &call, int id) { return FindMachine(call.state, call.user, id); }

/// What a request has changed on a machine before; null for a new one.
Json ReceiptOf(Call &call, int id) {
	return call.state.store.Row("SELECT * FROM museum_receipts WHERE user = ? AND token = ? AND id = ?",
	                            {call.user, call.Token(), id});
}

/// Only the latest can still be asked for again, or undone.
void KeepReceipt(Call &call, const Machine &machine, int levels, int minutes) {
	constexpr int Kept = 20;
	Store &store = call.state.store;
	store.Run("INSERT OR REPLACE INTO museum_receipts VALUES (?, ?, ?, ?, ?, ?)",
	          {call.user, call.Token(), machine.id, machine.lv, levels, minutes});
	store.Run("DELETE FROM museum_receipts WHERE user = ? AND rowid NOT IN (SELECT rowid FROM museum_receipts WHERE "
	          "user = ? ORDER BY rowid DESC LIMIT ?)",
	          {call.user, call.user, Kept});
}

Json Collect(Call &call) {
	Json taken = Json::Array();
	for (const Json &id : call.data["resourceIDList"].Elements()) {
		Json receipt = ReceiptOf(call, id.Int());
		auto machine = Find(call, id.Int());
		if (!machine) continue;
		if (receipt.IsNull()) {
			if (machine->minutes == 0) continue;
			KeepReceipt(call, *machine, 0, -machine->minutes);
			receipt = ReceiptOf(call, id.Int());
			if (machine->IsFull()) machine->updated = call.state.Now();
			machine->minutes = 0;
			Keep(call.state, call.user, *machine);
		}
		taken.Add(Json::Object()
		              .Set("ID", receipt["id"])
		              .Set("lv", receipt["lv"])
		              .Set("outputTime", -receipt["minutes"].Int()));
	}
	return Answer(Code::Done)
	    .Set("data", Json::Object()
	                     .Set("resourceMachineInfo", DescribeMachines(call.state, call.user))
	                     .Set("stolenInfo", Raids::Stolen(call.state, call.user))
	                     .Set("receiveData", taken));
}

/// Carries out once what a request does to one machine, and describes it.
Json Work(Call &call, bool (*change)(Call &call, Machine &machine)) {
	auto machine = Find(call, call.data["resourceID"].Int());
	if (!machine) return Answer(Code::Faulty).Set("data", Json::Object());
	if (ReceiptOf(call, machine->id).IsNull()) {
		Machine before = *machine;
		if (!change(call, *machine)) return Answer(Code::Soft).Set("data", Json::Object());
		Keep(call.state, call.user, *machine);
		KeepReceipt(call, *machine, machine->lv - before.lv, machine->minutes - before.minutes);
	}
	return Answer(Code::Done).Set("data", Json::Object().Set("resourceMachine", Describe(*machine)));
}

Json Upgrade(Call &call) {
	return Work(call, [](Call &, Machine &machine) {
		if (!RowOf(machine.id, machine.lv + 1)) return false;
		machine.lv++;
		return true;
	});
}

Json SpeedUp(Call &call) {
	return Work(call, [](Call &, Machine &machine) {
		machine.minutes = std::max(machine.minutes, machine.row->max_time());
		return true;
	});
}

void UndoWork(Call &call, const std::string &token) {
	Store &store = call.state.store;
	for (const Json &receipt :
	     store.Rows("SELECT * FROM museum_receipts WHERE user = ? AND token = ?", {call.user, token})) {
		auto machine = Find(call, receipt["id"].Int());
		if (!machine) continue;
		machine->lv -= receipt["levels"].Int();
		machine->minutes = std::clamp(machine->minutes - receipt["minutes"].Int(), 0, machine->row->max_time());
		Keep(call.state, call.user, *machine);
	}
	store.Run("DELETE FROM museum_receipts WHERE user = ? AND token = ?", {call.user, token});
}

// The game to which it belongs

/// None once it was freed.
constexpr int NoFile = -1;

Json MuseumOf(Call &call) { return call.state.store.Row("SELECT * FROM museums WHERE user = ?", {call.user}); }

bool CanChange(Call &call, const Json &museum, const Json &rules) {
	return call.state.Now() >= museum["bound"].Int64() + rules["bindFileCD"].Int64() * Hour;
}

Json Refuse(int code, const Json &museum, const Json &rules) {
	return Answer(code).Set("data",
	                        Json::Object().Set("bindTime", museum["bound"]).Set("bindFileCD", rules["bindFileCD"]));
}

Json Enter(Call &call) {
	int file = call.data["fileID"].Int(NoFile);
	if (file <= NoFile) return Answer(Code::Faulty).Set("data", Json::Object());
	Json museum = MuseumOf(call), rules = Rules();
	if (museum.IsNull())
		call.state.store.Run("INSERT INTO museums (user, file, bound) VALUES (?, ?, ?)",
		                     {call.user, file, call.state.Now()});
	else if (museum["file"].Int() != file) {
		if (museum["file"].Int() != NoFile && !CanChange(call, museum, rules))
			return Refuse(BoundElsewhere, museum, rules);
		call.state.store.Run("UPDATE museums SET file = ?, bound = ? WHERE user = ?",
		                     {file, call.state.Now(), call.user});
	}
	AddMachines(call.state, call.user);
	museum = MuseumOf(call);
	Raids::ComeHere(call.state, call.user);
	Json data = Json::Object().Set("hasDefenseFormation", !DefenceOf(call.state, call.user).IsNull());
	data.Set("isMaintain", false);
	Raids::DescribeOwn(call.state, call.user, data);
	data.Set("resourceMachineInfo", DescribeMachines(call.state, call.user))
	    .Set("nickName", Players::NameOf(call.state, call.user));
	if (call.data["firstRequst"].Bool()) data.Set("config", rules);
	return Answer(Code::Done).Set("data", data);
}

Json Free(Call &call) {
	Json museum = MuseumOf(call), rules = Rules();
	if (!museum.IsNull() && !CanChange(call, museum, rules)) return Refuse(StaysBound, museum, rules);
	call.state.store.Run("UPDATE museums SET file = ? WHERE user = ?", {NoFile, call.user});
	return Answer(Code::Done).Set("data", Json::Object());
}

// What visitors see

Json KeepLayout(Call &call) {
	Json layout = call.Deciphered("museumData2");
	if (!layout.IsObject()) return Answer(Code::Faulty);
	call.state.store.Run("UPDATE museums SET layout = ? WHERE user = ?", {layout.Write(), call.user});
	return Answer(Code::Done);
}

Json KeepShowroom(Call &call) {
	call.state.store.Run("UPDATE museums SET showroom = ? WHERE user = ?",
	                     {call.data["showroomInfo"].AsText(), call.user});
	return Answer(Code::Done).Set("data", Json::Object());
}

// The diamonds for its collection value

struct Prize {
	int diamonds = 0;
	int score = 0; ///< the collection value that it takes,
	int place = 0; ///< or the place in the museums' list
};

/// The reward that asks for this number: the first of its set that is diamonds.
std::optional<Prize> FindPrize(int type, int receiveID) {
	constexpr int Diamonds = 2000;
	auto in = [=](CSV::Ints types, CSV::Ints ids, CSV::Ints counts) {
		auto first = std::ranges::find(types, Diamonds);
		if (first == types.end()) return 0;
		int at = int(std::ranges::distance(types.begin(), first));
		auto *row = CSV::free_diamonds::Find(ids[at]);
		return row && row->type() == type && row->receive_id() == receiveID ? counts[at] : 0;
	};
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
	return best && best <= prize.place;
}

/// What that reward pays to this request: 0 when another one had it, and nothing when it is not due.
std::optional<int> Claim(Call &call, int receiveID) {
	Store &store = call.state.store;
	Json claim = store.Row("SELECT * FROM museum_claims WHERE user = ? AND id = ?", {call.user, receiveID});
	if (!claim.IsNull())
		return !call.Token().empty() && claim["token"].AsText() == call.Token() ? claim["diamonds"].Int() : 0;
	auto prize = FindPrize(call.data["type"].Int(), receiveID);
	if (!prize || !IsDue(call, *prize)) return {};
	store.Run("INSERT INTO museum_claims VALUES (?, ?, ?, ?)", {call.user, receiveID, prize->diamonds, call.Token()});
	Diamonds::Credit(call.state, call.user, prize->diamonds, Format("museum reward {0}", receiveID), call.Token());
	return prize->diamonds;
}

Json Tell(Call &call, int code, int diamonds) {
	Json data = Answer(code).Set("diamond", diamonds).Set("diamonds", Diamonds::Balance(call.state, call.user));
	return Answer(Code::Done).Set("data", call.state.keys.Encipher(data));
}

Json ClaimOne(Call &call) {
	auto diamonds = Claim(call, call.data["id"].Int());
	return Tell(call,
	            !diamonds       ? int(Code::Faulty)
	            : *diamonds > 0 ? int(Code::Done)
	                            : int(TakenAlready),
	            diamonds.value_or(0));
}

Json ClaimAll(Call &call) {
	int diamonds = 0;
	for (const Json &id : call.data["IDList"].Elements()) diamonds += Claim(call, id.Int()).value_or(0);
	return Tell(call, Code::Done, diamonds);
}

void Undo(Call &call, const std::string &token, Json &) {
	UndoWork(call, token);
	call.state.store.Run("DELETE FROM museum_claims WHERE user = ? AND token = ?", {call.user, token});
}

const Added museum({
    .tables = Tables,
    .setBack = {"UPDATE museums SET bound = ?1 WHERE bound > ?1"},
    .routes = {{"/match/getMuseumInfo", Enter, Packed},
               {"/match/unbindMuseumFileID", Free, Packed},
               {"/match/receiveMuseumResource", Collect, Packed},
               {"/match/upgradeMuseumResourceMachine", Upgrade, Packed},
               {"/match/resourceMachineAccelerated", SpeedUp, Packed},
               {.path = "/match/reportMuseumData", .answer = KeepLayout, .uploads = 1 << 20},
               {"/match/reportMuseumShowroomInfo", KeepShowroom, Packed},
               {"/pay/claimFreeDiamonds", ClaimOne},
               {"/pay/claimFreeDiamondsList", ClaimAll}},
    .cancelled = Undo,
});

} // namespace

} // namespace Service
