#pragma once

#include "game/net/requests/Requests.h"

#include <functional>
#include <string>

namespace Museum {

/// One request of the museum's, behind the loading panel, which the answer closes. `done` gets the answer's data, with
/// its code as "__returnCode__". A refusal is told, unless `refused` takes it upon itself. One with a purpose counts
/// once, whatever happens to its answer: `done` grants, and saves the game.
struct Asking {
	std::function<void(const Json &data)> done;
	std::string purpose = {};
	std::function<bool(const std::string &code, const Json &data)> refused = {};
	/// No answer came; the same request can be sent again.
	std::function<void()> lost = {};
	bool isSentAgain = false;          ///< as for HttpRequest
	std::function<bool()> isMoot = {}; ///< the same

	void Send(NetServices::Request row, const Json &data) const;

	/// What every request begins with.
	static Json Data();
};

/// Tells the player something that he has to confirm.
void Tell(std::string text);

}
