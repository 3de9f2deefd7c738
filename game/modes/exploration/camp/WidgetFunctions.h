#pragma once

#include <memory>

class MapWidgetNature;
namespace CSV {
class part_respond_event_def;
}

namespace NewMap_2 {

/// What the widgets of the exploration maps open, and what becomes of them afterwards.
class WidgetFunctions {
public:
	static void Use(const std::shared_ptr<MapWidgetNature> &widget);
	/// It has given what it had: it is used up, or only repeats its last words.
	static void Finish(MapWidgetNature &widget);
	/// Whether a map has a camp to sleep and work in.
	static bool HasCamp(int map);
	/// The task that somebody gives; 0 for anything else.
	static int TaskOf(const CSV::part_respond_event_def &row);
};

} // namespace NewMap_2
