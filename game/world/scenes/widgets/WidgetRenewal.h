#pragma once

#include <optional>
#include <string>

class MapWidgetNature;
namespace CSV {
class part_respond_event_def;
}

/// A widget that was used comes back after a while of the world's time or the real one, as often as its row allows.
class WidgetRenewal {
public:
	static bool ComesBack(const MapWidgetNature &state, const CSV::part_respond_event_def &row);
	/// Whether it waits on the real clock, so that an advert can shorten that.
	static bool CanBeHurried(const MapWidgetNature &state, const CSV::part_respond_event_def &row);
	/// How long it still takes, as the map shows it; nothing when it is due.
	static std::optional<std::string> TimeLeft(MapWidgetNature &state, const CSV::part_respond_event_def &row);
	static void Renew(MapWidgetNature &state);
};
