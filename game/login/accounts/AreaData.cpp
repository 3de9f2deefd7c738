/*
 * Turns the service's list into a map from area to user id, and from that map makes the lists for
 * the three tags.
 */
#include "game/login/accounts/AreaData.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"

bool AreaData::Fill(const Json &data) {
	// Filled aside, so that a bad entry halfway leaves the old map whole.
	OrderedMap<int, int> areas;
	for (const auto &[name, info] : data["allAreaInfo"].Members()) {
		auto area = ReadInt(name), user = ReadInt(info["userID"].AsText());
		if (!area || !user) return false;
		areas[*area] = *user;
	}
	if (data["allAreaInfo"].Members().empty()) return false;
	areaDic = std::move(areas);
	// Without "recent", a single area with a role counts as the recent one; with none or several,
	// both fields keep their values.
	if (auto played = AreasWithRole(); data.Has("recent") || played.size() == 1)
		recent = currentSelectAreaID = data.Has("recent") ? data["recent"].Int(-1) : played.front();
	return true;
}

std::vector<int> AreaData::AreasWithRole() const {
	std::vector<int> areas;
	for (const auto &[area, user] : areaDic)
		if (user > 0) areas.push_back(area);
	return areas;
}

std::vector<int> AreaData::Choose(Tag tag) {
	std::vector<int> areas = AreasWithRole();
	if (tag == Recent) {
		currentSelectAreaID = std::max(recent, -1);
		return areaDic.Contains(recent) ? std::vector{recent} : std::vector<int>();
	}
	if (tag == WithRole) {
		currentSelectAreaID = areas.empty() ? -1 : recent;
		return areas;
	}
	bool hasNoChoice = areas.empty() || currentSelectAreaID == -1;
	areas.clear();
	// Inserting at the front reverses the map's order, so its last area heads the list.
	for (const auto &[area, user] : areaDic) areas.insert(areas.begin(), area);
	if (hasNoChoice && !areas.empty()) currentSelectAreaID = areas.front();
	return areas;
}
