#pragma once

namespace NetServices {

/// The game service's requests.
class GameHttpService {
public:
	static void reportLogout(int logtype) {}
};

}
