#pragma once

#include "game/net/requests/Request.h"

namespace NetServices {

/// Base of those who build requests for the game server. `times` is how often one is sent at the most: it is repeated
/// only while no answer comes, or the server cannot take it in, and the callback gets what came last.
class GameRequests {
public:
	using RequestMethod = std::function<void(Json message, Callback callback)>;
	using CheckConnectHandle = std::function<void(bool isReconnecting, Callback callback)>;

	/// The wrapped form of a body, with the date unless it has one.
	static Json FormatRequstData(Json message);
	/// Nothing for a damaged one.
	static std::optional<Json> FormatRespondData(const Json &message);

protected:
	static bool IsUnheard(const Json &answer);
	/// Adds the request's own members; anew for each sending.
	using Members = std::function<void(Json &body)>;
	/// Without a request method nothing is sent, and nothing called back.
	void Send(int requestCode, Members members, Callback callback, int times) const;

	RequestMethod requestMethod;
	CheckConnectHandle checkConnectHandle;
};

} // namespace NetServices
