#pragma once

#include "engine/base/Texts.h"
#include "game/app/Util.h"

/// Tells the host of registrations and purchases, on every channel.
class DouYinEvent {
public:
	static void onEventRegister(const std::string &platform) { Util::Communication("onEventRegister", platform); }
	static void onEventPay(const std::string &name, const std::string &id, int price) {
		Util::Communication("onEventPay", name, id, AsText(price));
	}
};
