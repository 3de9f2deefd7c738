#pragma once

#include <cstdint>
#include <memory>

class MapWidgetNature;

/// Those who look in at the home. They are elements of its map that come back by a rule of their own, some hours after
/// the player has dealt with them.
class Visitors {
public:
	/// Rows of part_respond_event_def.
	enum : int { AdOwl = 100051, SnowSculpture = 100054, Mike, HiddenFigure, MysteryMan };
	static constexpr int CollectionEvent = 12; ///< a type of element

	/// Made, and unlocked, when it is first asked for; null without a row.
	static std::shared_ptr<MapWidgetNature> StateOf(int WidgetID);
	/// Lets one come back whose time has come. Null while he is away.
	static std::shared_ptr<MapWidgetNature> GetMapWidgetNature(int WidgetID);
	/// Seconds until then, on the clock of his first rule.
	static int64_t GetUpdateNeedTime(int WidgetID);
	/// Gives one that stands at no event the first of his chain.
	static void BeginEvents(MapWidgetNature &visitor);
};
