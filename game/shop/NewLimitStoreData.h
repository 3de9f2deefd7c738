#pragma once

#include <functional>

/// The limited store, whose goods the game service chooses.
class NewLimitStoreData {
public:
	/// Asks for them, at most once a minute.
	static void UpdateRequest(std::function<void()> loading = nullptr, std::function<void()> callback = nullptr) {}
};
