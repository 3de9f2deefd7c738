// The real name behind an account, and the account's way to its deletion.

#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "service/Feature.h"

namespace Service {

namespace {

/// An identity number has 18 characters, with the day of birth as yyyyMMdd from the seventh on. It is not kept.
std::optional<int> AgeOf(const std::string &idNo, int64_t now) {
	constexpr int Oldest = 150;
	auto born = idNo.size() == 18 ? ReadInt(idNo.substr(6, 8)) : std::nullopt;
	DateTime today = DateTime::From(double((now + Zone) / Second));
	int age = born ? (today.year * 10000 + today.month * 100 + today.day - *born) / 10000 : 0;
	return age > 0 && age <= Oldest ? std::optional(age) : std::nullopt;
}

Json NoteRealName(Call &call) {
	auto age = AgeOf(call.body["idNo"].AsText(), call.state.Now());
	std::string name = call.body["name"].AsText();
	if (!age || name.empty()) return Answer(Code::Faulty);
	call.state.store.Run("UPDATE accounts SET real_name = ?, age = ? WHERE id = ?", {name, *age, call.account});
	return Answer(Code::Done).Set("age", *age);
}

Json LeavingSince(Call &call) {
	return call.state.store.Value("SELECT leaving_since FROM accounts WHERE id = ?", {call.account});
}

/// Deleted for good: all others have a name, if only that of their device.
bool IsGone(Call &call) {
	return call.state.store.Value("SELECT name FROM accounts WHERE id = ?", {call.account}).IsNull();
}

/// Whoever has not heard that it was deleted can't take that back any more.
Json SetLeaving(Call &call, const Json &since) {
	if (IsGone(call)) return Answer(Code::Faulty);
	call.state.store.Run("UPDATE accounts SET leaving_since = ? WHERE id = ?", {since, call.account});
	return Answer(Code::Done);
}

Json TellLeaving(Call &call) {
	Json answer = Answer(Code::Done), since = LeavingSince(call);
	if (!since.IsNull())
		answer.Set("unregisterInfo", Json::Object().Set("preUnregTime", since).Set("unregFlag", IsGone(call)));
	return answer;
}

/// Nothing leads to the account any more, and its name is free for a new one. Until a day after it was asked for the
/// player can still take it back. Whoever has heard no answer can ask again.
Json Delete(Call &call) {
	Json since = LeavingSince(call);
	if (since.IsNull() || call.state.Now() - since.Int64() < Day) return Answer(Code::Faulty);
	Store &store = call.state.store;
	store.Run("UPDATE accounts SET name = NULL, email = NULL, hash = NULL, recovery_hash = NULL, real_name = NULL "
	          "WHERE id = ?",
	          {call.account});
	store.Run("UPDATE players SET nickname = NULL, ticket = NULL WHERE account = ?", {call.account});
	store.Run("UPDATE tokens SET ends = min(ends, ?) WHERE account = ?",
	          {call.state.Now() + 10 * Minute, call.account});
	return Answer(Code::Done);
}

const Added identity({
    .routes =
        {{"/user/auth", NoteRealName, {}, Access::Account},
         {"/user/getUnregisterInfo", TellLeaving, {}, Access::Account},
         {"/user/preUnregister", [](Call &call) { return SetLeaving(call, call.state.Now()); }, {}, Access::Account},
         {"/user/cancelPreUnregister", [](Call &call) { return SetLeaving(call, {}); }, {}, Access::Account},
         {"/user/unregister", Delete, {}, Access::Account}},
});

} // namespace

} // namespace Service
