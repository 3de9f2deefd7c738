#pragma once

#include "engine/base/Json.h"
#include "engine/scene/Task.h"
#include "game/net/requests/RequstToken.h"

#include <functional>
#include <optional>
#include <vector>

namespace NetServices {

/// Gets an answer: null when there was none, or {"code": what went wrong} when the transfer failed.
using Callback = std::function<void(const Json &answer)>;

/// One row of the table of requests (Requests.h): what is sent, and how the facade treats the answer.
struct Request {
	/// What shows that the answer is the service's, and meant for this request.
	enum Proof {
		Trusted,
		Packed,      ///< "data" is packed and signed, whatever the code
		Inner,       ///< "data" is signed, when the code says "done"
		InnerAlways, ///< the same whatever the code
		Whole,       ///< all of it is signed, whatever the code
		IslandInfo,  ///< "userIslandInfo" is signed, when the code says "done"
		Island,      ///< "island" is signed, also for a soft refusal
	};
	/// What the player sees of it. Only of an unseen one he is not told that it failed.
	enum Cover {
		Unseen,
		Asked,        ///< the loading panel is the caller's business
		Closes,       ///< the caller opens the loading panel, the answer closes it
		Opens,        ///< the request opens it too
		OpensQuietly, ///< the same with the panel that shows only when it takes long
	};
	/// What "403" does.
	enum Expiry {
		Refused,      ///< it is a refusal like any other
		Renewed,      ///< that too, but the access token is renewed for the next request
		Repeated,     ///< the request is sent again after that, with the same token of its own
		RepeatedAnew, ///< with a new one
		Queued,       ///< as Repeated; and the request is not sent in the first place while a renewal runs
	};
	/// What any code but "done" does.
	enum Refusal {
		Handed,  ///< the caller gets it, and null for no answer
		Shown,   ///< the failure dialog
		Dropped, ///< nothing
	};
	/// What it does at the service. Whoever waits for an answer that only tells him something may go on without it;
	/// what changes something is heard out, however late it is.
	enum Effect { Changes, OnlyAsks };
	enum Sender { Player, Account, Anybody }; ///< who must have logged in

	const char *path;
	/// The body's members in their order, separated by blanks:
	///
	///     name         the next argument           name=$2      the argument at that place, from 0 on
	///     name=1       that JSON value             name=upper   the next argument, changed (RequestBody.cpp)
	///     name{ … }    an enciphered object        name< … >    the same with the service's public key
	///     @name        what the game knows itself  *            all members of the next argument
	///     _            passes over an argument
	const char *members;
	Proof proof = Trusted;
	Cover cover = Unseen;
	Expiry expiry = Refused;
	Refusal refusal = Handed;
	Effect effect = Changes;
	Sender sender = Player;
	/// The codes besides "done" with which it has been carried out, separated by blanks. Without them the next request
	/// for the same purpose is the same one once more.
	const char *counted = "";

	using Arguments = std::vector<Json>;
	/// Nothing when a part of it cannot be enciphered.
	std::optional<std::string> Body(const Arguments &arguments, const RequstToken *token = nullptr) const;
	bool HasCounted(std::string_view code) const;
	/// Whether there is a network, a service, and the login that it needs. Otherwise it fails in the next frame.
	bool CanBeSent() const;
	/// Sends it and hands the answer on as it is.
	Task Exchange(Arguments arguments, std::optional<RequstToken> token, Callback callback) const;
	/// The same as a task that lasts as long as the game.
	void Send(Arguments arguments, std::optional<RequstToken> token, Callback callback) const;
};

/// A row that is called like a function with such arguments; with "@token" among its members, after its token.
template<class... Args> struct Sends : Request {
	void operator()(Args... args, Callback callback = {}) const { Send({Json(args)...}, {}, std::move(callback)); }
	void operator()(const RequstToken &token, Args... args, Callback callback) const {
		Send({Json(args)...}, token, std::move(callback));
	}
};

/// The same for a request whose task the caller runs, so that it ends with him.
template<class... Args> struct Exchanges : Request {
	Task operator()(Args... args, Callback callback) const {
		return Exchange({Json(args)...}, {}, std::move(callback));
	}
	Task operator()(const RequstToken &token, Args... args, Callback callback) const {
		return Exchange({Json(args)...}, token, std::move(callback));
	}
};

/// Codes of answers, which are compared as text.
namespace Codes {
inline constexpr std::string_view Done = "10000", Soft = "20000", Expired = "403";
inline constexpr std::string_view Accepted = "200"; ///< accounts, backups and the login say this for Done
inline constexpr std::string_view Broken = "500";   ///< the service could not say yes or no
} // namespace Codes
inline std::string CodeOf(const Json &answer) { return answer["code"].AsText(); }

} // namespace NetServices
