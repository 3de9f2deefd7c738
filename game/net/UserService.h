#pragma once

#include "engine/base/Global.h"

namespace NetServices {

/// The service of the players' accounts.
class UserService {
public:
	static inline Global<bool> isGetServer; ///< its server is known
	static void GetServer() { isGetServer = true; }
};

}
