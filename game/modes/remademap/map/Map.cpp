/*
 * Answers questions about a map's building ground and temperature, and writes the map's state as
 * JSON. Names, sizes and temperature tables are not written, only the ID and the three lists.
 */
#include "game/modes/remademap/map/Map.h"

#include "game/modes/remademap/map/EnvironmentData.h"

#include <algorithm>
#include <cmath>

namespace RemakeMap {

// The position is the middle of a part: at x 100 with a width of 40 it reaches from 80 to 120. z
// is ignored.
bool MapArea::CheckPointInBuildArea(Vec3 point) const {
	return std::ranges::any_of(buildAreas, [&](const AreaRectData &part) {
		return std::abs(point.x - part.realPosition.x) <= part.realSize.x / 2 &&
		       std::abs(point.y - part.realPosition.y) <= part.realSize.y / 2;
	});
}

void MapArea::Save(Json &to) const { to.Set("IsUnlocked", IsUnlocked); }
void MapArea::Load(const Json &from) { ReadInto(IsUnlocked, from, "IsUnlocked"); }

// Adds the season's correction for day or night; a season outside the table adds 0.
float Map::GetRedressTemerature() const {
	const EnvironmentData &now = *EnvironmentData::Instance;
	const auto &seasons = now.TimePeriod == 0 ? TemeratureAtDay : TemeratureAtNight;
	return now.Temperature + (size_t(now.Season) < seasons.size() ? seasons[size_t(now.Season)] : 0);
}

template<class T> static void SaveList(Json &to, const char *key, const std::vector<T> &list) {
	if (list.empty()) return;
	Json all = Json::Array();
	for (const T &each : list) {
		Json one = Json::Object();
		each.Save(one);
		all.Add(std::move(one));
	}
	to.Set(key, std::move(all));
}

void Map::Save(Json &to) const {
	to.Set("id", id);
	SaveList(to, "units", units);
	SaveList(to, "areas", areas);
	SaveList(to, "mapBuilds", mapBuilds);
}

} // namespace RemakeMap
