#pragma once

#include <string>
#include <utility>
#include <vector>

namespace CSV {
class survive_instance_event;
}

namespace NewMap_2 {

/// What an event of a chain asks for before it happens. Things are taken from the bag that the hero has with him.
class EventCosts {
public:
	static bool AreMet(const CSV::survive_instance_event &event);
	/// Tells of each thing.
	static void Take(const CSV::survive_instance_event &event);
	/// What it costs the hero instead when something is missing; he is told that too.
	static void Lose(const CSV::survive_instance_event &event);
	/// How much of what he has lost, in one line.
	static std::string Named(const std::vector<std::pair<int, std::string>> &lost);
};

} // namespace NewMap_2
