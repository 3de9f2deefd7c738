#pragma once

#include "game/app/NotYet.h"

#include <functional>

/// The limited store, whose goods the game service chooses.
class NewLimitStoreData {
public:
	/// The way to it is always there.
	static bool ChestIsShow() { return NotYet(true); }
	/// Asks for them, at most once a minute.
	static void UpdateRequest(std::function<void()> loading = nullptr, std::function<void()> callback = nullptr) {
		NotYet();
	}
};
