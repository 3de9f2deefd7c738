#pragma once

#include "engine/scene/Component.h"

#include <cstdint>
#include <optional>

/// Runs the service of service/ inside the game, on the game's date, and points the game's addresses at it.
class LocalService : public Component {
public:
	/// Before the game starts. Does nothing when the build names a game service of its own; when ours cannot start,
	/// there is no network. With a seed time is made up: the service follows the seed, and frames wait for its answers.
	static void Start(std::optional<uint64_t> seed);
	/// Called some time before, it lets the service get ready beside the main thread.
	static void Prepare(std::optional<uint64_t> seed);

	void Frame() override;
};
