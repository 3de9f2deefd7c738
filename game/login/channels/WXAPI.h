#pragma once

#include "game/app/NotYet.h"

/// Login and payment through WeChat.
class WXAPI {
public:
	/// Asks again what became of the last order.
	static void ResetPayQuery() { NotYet(); }
};
