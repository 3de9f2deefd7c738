/*
 * Stores letters per player, lists those still waiting and pays out their diamonds when they are
 * received. Letters enter through Mail::Send, which the welcome and the "mail" command also use,
 * and their age is checked when they are read. Receiving goes through Receipts, so a repeated
 * request gets its first answer, and the undo handler can make the letter wait again.
 */
#include "service/mail/Mail.h"

#include "engine/base/Texts.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"

namespace Service {

namespace {

constexpr const char *MailTables = R"(
	CREATE TABLE IF NOT EXISTS letters (
		id INTEGER PRIMARY KEY, user INTEGER NOT NULL, date INTEGER NOT NULL, text TEXT NOT NULL, items TEXT NOT NULL,
		received INTEGER NOT NULL DEFAULT 0))";

constexpr const char *OfLetter = "letter"; ///< begins its receipts

constexpr int64_t Life = 15 * Day;
constexpr const char *NoWelcome = "no welcome";
constexpr int NoSuchMail = 11701, ReceivedAlready = 11702;

// Text that cannot be parsed counts as no items.
Json ItemsOf(const Json &mail) { return Json::Parse(mail["items"].Text()).value_or(Json::Array()); }

Json WaitingMail(Call &call) {
	Json list = Json::Array();
	// The same age limit as in Receive, so what is listed can also be received: a letter of
	// exactly 15 days is gone from both.
	for (const Json &mail :
	     call.state.store.Rows("SELECT * FROM letters WHERE user = ? AND NOT received AND date > ? ORDER BY id",
	                           {call.user, call.state.Now() - Life}))
		list.Add(Json::Object()
		             .Set("id", mail["id"])
		             .Set("desc", mail["text"])
		             .Set("date", mail["date"])
		             .Set("propInfo", ItemsOf(mail)));
	return list;
}

Json List(Call &call) {
	std::string info = call.state.keys.Encipher(Json::Object().Set("mailList", WaitingMail(call)));
	return Answer(Code::Done).Set("userID", call.user).Set("mailInfo", info);
}

Json Receive(Call &call) {
	State &state = call.state;
	int64_t id = call.body["mailID"].Int64();
	std::string what = Format("{0} {1}", OfLetter, id);
	// Must come before the check of "received", or a repeated request would be refused for what it
	// did itself.
	if (auto before = Receipts::Earlier(call, what)) return *before;
	Json letter = state.store.Row("SELECT * FROM letters WHERE id = ? AND user = ? AND date > ?",
	                              {id, call.user, state.Now() - Life});
	// An unknown letter, somebody else's and an expired one all get the same answer, as does a
	// request without a token, which the credit needs.
	if (letter.IsNull() || call.Token().empty()) return Answer(NoSuchMail);
	if (letter["received"].Bool()) return Answer(ReceivedAlready);
	state.store.Run("UPDATE letters SET received = 1 WHERE id = ?", {id});
	Json items = ItemsOf(letter);
	int64_t diamonds = 0;
	// Only diamonds are added up here: two such items of 50 and 100 credit 150. Other types are
	// merely shown in the list.
	for (const Json &item : items.Elements())
		if (item["type"].Int() == Diamonds::ItemType) diamonds += item["count"].Int();
	Diamonds::Credit(state, call.user, diamonds, "mail", call.Token());
	return Receipts::Keep(call, what, Answer(Code::Done), Json::Object().Set("id", id));
}

/// For another day at least, however old it is.
void PutLetterBack(Call &call, const Json &done, Json &answer) {
	// A letter 20 days old gets a date 14 days back and waits one more day; one 3 days old keeps
	// its date.
	call.state.store.Run("UPDATE letters SET received = 0, date = max(date, ?) WHERE id = ?",
	                     {call.state.Now() - Life + Day, done["id"]});
	answer.Set("hasMail", true);
}

/// Once for an account, in the first area that it enters.
void Welcome(Call &call) {
	if (call.state.Kept(NoWelcome).Bool()) return;
	// Any player of this account with a login means that it was welcomed before.
	if (!call.state.store.Row("SELECT 1 FROM players WHERE account = ? AND last_login", {call.account}).IsNull())
		return;
	Json letter = State::Content("letters")["welcome"];
	Mail::Send(call.state, call.user, letter["text"].Text(), letter["items"]);
}

/// "mail 200:1:50,100:11:2 Some text": type, id and count of each item.
Problem SendToLast(State &state, Words words) {
	Json items = Json::Array();
	for (const std::string &item : Split(words.Next(), ",")) {
		auto parts = Split(item, ":");
		if (parts.size() != 3) return "mail TYPE:ID:COUNT,… TEXT";
		items.Add(Json::Object().Set("type", ToInt(parts[0])).Set("id", ToInt(parts[1])).Set("count", ToInt(parts[2])));
	}
	if (!Players::Last(state)) return Players::NobodyYet;
	Mail::Send(state, Players::Last(state), words.Rest(), items);
	return {};
}

/// "unwelcomed": no account gets the welcome, and none has it any more.
Problem LeaveOutWelcome(State &state, Words) {
	state.Keep(NoWelcome, true);
	// Letters are found by their text, so this reaches only those sent with the present wording.
	state.store.Run("DELETE FROM letters WHERE text = ?", {State::Content("letters")["welcome"]["text"]});
	return {};
}

const Added mail({
    .tables = MailTables,
    .routes = {{"/mail/getAllMail", List, SignedWhole}, {"/mail/receiveMail", Receive, SignedWhole}},
    .undo = {{OfLetter, PutLetterBack}},
    .commands = {{"mail", SendToLast}, {"unwelcomed", LeaveOutWelcome}},
    .created = Welcome,
    .login = [](Call &call, Json &data) { data.Set("hasMail", WaitingMail(call).Size() > 0); },
});

} // namespace

void Mail::Send(State &state, int64_t user, std::string_view text, const Json &items) {
	state.store.Run("INSERT INTO letters (user, date, text, items) VALUES (?, ?, ?, ?)",
	                {user, state.Now(), text, items.Write()});
}

} // namespace Service
