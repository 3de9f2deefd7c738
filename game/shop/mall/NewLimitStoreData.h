#pragma once

#include <functional>

/// The limited store, whose goods the game service chooses.
class NewLimitStoreData {
public:
	/// The way to it is always there.
	static bool ChestIsShow() { return true; }
	/// Asks for them, at most once a minute.
	static void UpdateRequest(std::function<void()> loading = nullptr, std::function<void()> callback = nullptr) {}
};
