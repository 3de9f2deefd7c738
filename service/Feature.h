#pragma once

#include "service/core/State.h"

#include <vector>

namespace Service {

/// The codes that many answers share.
namespace Code {
constexpr int Done = 10000;
constexpr int Soft = 20000;   ///< not now
constexpr int Faulty = 10001; ///< the request makes no sense
constexpr int Accepted = 200; ///< accounts, backups and the login say this for Done
constexpr int Expired = 403;  ///< the access token is not, or no longer, this user's
constexpr int Broken = 500;
} // namespace Code

/// An answer with nothing but its code so far.
inline Json Answer(int code) { return Json::Object().Set("code", code); }

/// One request, while it is being answered; or something that is due.
struct Call {
	State &state;
	Json body;
	Json data; ///< the object that came enciphered in "data", "parameters" or "reqData", or that State::At got
	int64_t account = 0; ///< who asks, once that was checked
	int64_t user = 0;    ///< the account's player in an area

	/// The request's own token, which a signed answer echoes.
	std::string Token() const { return (data.Has("token") ? data : body)["token"].AsText(); }
	/// The object that came enciphered in another member; null without one.
	Json Deciphered(std::string_view member) const { return state.keys.Decipher(body[member].Text()); }
	/// To the player on his game connection, after the answer.
	void Push(std::string route, Json message) const { state.Push(user, std::move(route), std::move(message)); }
};

/// Who may ask.
enum class Access { Anyone, Account, Player };

/// How the game checks an answer. Routes give theirs in the clear; the form is put on afterwards, refusals included.
struct Form {
	enum Kind { Plain, Packed, Whole, Member } kind = Plain;
	const char *member = "data"; ///< the object that is packed, or signed
};
constexpr Form Packed{Form::Packed}, SignedWhole{Form::Whole}, SignedData{Form::Member};

struct Route {
	std::string_view path;
	Json (*answer)(Call &call);
	Form form = {};
	Access access = Access::Player;
	size_t uploads = 0; ///< so many bytes from somebody with a token, where the usual 64 KB are too few
	/// For anyone; and no change itself, but makes some, so that nobody waits while it works something out in between.
	bool inSteps = false;
};

/// A request on the game connection, by its "requestCode".
struct GameRequest {
	int requestCode;
	Json (*answer)(Call &call);
};

/// What happens by itself, at its time (State::At).
struct Due {
	std::string_view name;
	void (*run)(Call &call);
};

/// Takes back what a request got once (Receipts), if that was a thing whose name begins so. `done` is what was kept for
/// this; the answer goes to the game that never knew of it.
struct Undo {
	std::string_view what;
	void (*run)(Call &call, const Json &done, Json &answer);
};

/// Something to fetch below a path, which ends in '/'.
struct Download {
	std::string_view path;
	std::optional<std::string> (*fetch)(State &state, const std::string &name);
};

/// The rest of a play's line, word by word.
class Words {
public:
	explicit Words(std::string_view line) : rest(line) {}
	std::string Next();
	std::string Rest() const;

private:
	std::string_view rest;
};

using Problem = std::optional<std::string>;
/// What tests and plays can do behind the game's back: "service NAME …".
struct Command {
	std::string_view name;
	Problem (*run)(State &state, Words words);
};

struct Order;

/// What one subject adds to the service, from a file of its own: `const Added mail({.tables = …, .routes = …});`
struct Feature {
	const char *tables = ""; ///< SQL that makes what is not there yet; it runs at every start
	/// SQL for what earlier versions kept elsewhere; it runs at every start, once all tables are there.
	const char *takesOver = "";
	/// SQL for after the clock was set back, with ?1 for the present time and ?2 for today: moments and days that lie
	/// in the future now become the present ones. `UPDATE tries SET day = ?2 WHERE day > ?2`
	std::vector<const char *> setBack;
	std::vector<Route> routes;
	std::vector<GameRequest> gameRequests;
	std::vector<Due> due;
	std::vector<Undo> undo;
	std::vector<Download> downloads;
	std::vector<Command> commands;
	/// A player has entered an area for the first time.
	void (*created)(Call &call) = nullptr;
	/// Adds members to the login data.
	void (*login)(Call &call, Json &loginData) = nullptr;
	/// An order was paid; once for each.
	void (*paid)(State &state, const Order &order) = nullptr;
	/// Adds to the answer that confirms a paid order, as often as the game asks.
	void (*confirmed)(Call &call, const Order &order, Json &answer) = nullptr;

	static const std::vector<const Feature *> &All();
};

/// Makes a feature a part of the service.
class Added {
public:
	explicit Added(Feature feature);

private:
	Feature feature;
};

} // namespace Service
