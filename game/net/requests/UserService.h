#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/scene/Task.h"

#include <functional>
#include <string>

namespace NetServices {

/// The service of the players' accounts.
class UserService {
public:
	static inline Global<bool> isGetServer; ///< its server is known
	static void GetServer() { isGetServer = true; }
	/// Logs in again, for a new access token.
	static Task UserResetToken(std::string name, std::string pwd, int bindindType,
	                           std::function<void(const Json &answer)> callback) {
		co_return;
	}
};

}
