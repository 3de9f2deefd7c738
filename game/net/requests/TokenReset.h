#pragma once

#include <functional>

namespace NetServices {

/// Renews the access token, once for all who find it expired at the same time.
class TokenReset {
public:
	/// Begins a renewal unless one runs. `isOfAreas`: the account has logged in, but its player not yet.
	static void Await(bool isOfAreas, std::function<void(bool isRenewed)> ended);
	static bool IsRunning();
	/// The last one was: the password has been changed on another device. Only a new login helps.
	static bool IsRefused();
	/// Where WeChat's own token has run out too, the renewal waits for the host to fetch another. Now it is there.
	static void WeChatHasAnswered();
};

} // namespace NetServices
