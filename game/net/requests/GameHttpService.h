#pragma once

#include "engine/base/Json.h"
#include "engine/scene/Task.h"
#include "game/app/NotYet.h"

#include <functional>
#include <string>

namespace NetServices {

/// The game service's requests: JSON to a path below the address of the build's settings.
class GameHttpService {
public:
	/// Gets the answer: null when it was empty, or {"code": what went wrong} when there was none.
	using Callback = std::function<void(const Json &answer)>;

	/// Whether this build has a game service.
	static bool Exists();

	/// The service's time.
	static void getServerTime(Callback callback);
	/// Tells that the player is still there.
	static void reportHeartbeat(Callback callback);
	static void reportLogout(int logtype) { NotYet(); }

private:
	/// What every request begins with: who is logged in.
	static Json Login();
	static void Send(std::string path, Json request, Callback callback);
	static Task Exchange(std::string path, Json request, Callback callback);
};

}
