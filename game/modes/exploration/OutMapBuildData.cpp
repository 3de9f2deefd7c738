/*
 * Combines the table row of a placed building with its own counters for hits and wear, and works
 * out which cells it takes up. Each query looks the row up by BuildID and has an answer ready for
 * a missing one. Covered lays out the cells from the place box; GetBuildRoundBox keeps its result
 * for later calls, and IsNearBuild works on that kept list.
 */
#include "game/modes/exploration/OutMapBuildData.h"

#include "game/modes/exploration/AStarFindPath.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/autumn_fire_button.h"

int OutMapBuildData::GetBuildType() const {
	auto row = CSV::autumn_fire_button::Get(BuildID);
	return row ? row->type_def() : 0;
}

bool OutMapBuildData::IsCanDestory() const {
	auto row = CSV::autumn_fire_button::Get(BuildID);
	return row && row->destroy_def() == 1;
}

int OutMapBuildData::MaxHp() const {
	auto row = CSV::autumn_fire_button::Get(BuildID);
	return row ? row->building_health_def() : 0;
}

void OutMapBuildData::Injured() {
	if (auto row = CSV::autumn_fire_button::Get(BuildID)) InjuredNum += row->health_reduce_def();
}

float OutMapBuildData::InjuredPara() const {
	int health = MaxHp();
	return health ? float(InjuredNum) / float(health) : 0;
}

// Without a row, or with a health of 0, this holds before the first hit, while InjuredPara gives
// 0.
bool OutMapBuildData::IsBreakdown() const { return InjuredNum >= MaxHp(); }

bool OutMapBuildData::BuildIsCanUse() const {
	auto row = CSV::autumn_fire_button::Get(BuildID);
	// A total below 1 means that the building does not wear out.
	return row && (row->total_durability() < 1 || FuelConsumptionNum < row->total_durability());
}

void OutMapBuildData::DeleteDurability() {
	auto row = CSV::autumn_fire_button::Get(BuildID);
	// Weather 55 reads entry 0 and weather 57 entry 2. An id outside the list costs no durability.
	int index = PlayerData::GetWorldInfo()->WeatherID - 55; // the first weather
	if (row && index >= 0 && index < int(row->consume_durability().size()))
		FuelConsumptionNum += row->consume_durability()[index];
}

const std::vector<Coordinate> &OutMapBuildData::GetBuildRoundBox() {
	// Worked out once, so a change of the place box or BuildID afterwards does not reach the list.
	if (BuildRoundBox.empty())
		if (auto row = CSV::autumn_fire_button::Get(BuildID)) BuildRoundBox = Covered(*row, row->cover_area_x());
	return BuildRoundBox;
}

std::vector<Coordinate> OutMapBuildData::GetBuildTouchBox() const {
	auto row = CSV::autumn_fire_button::Get(BuildID);
	return row ? Covered(*row, row->cover_area_x() + 1) : std::vector<Coordinate>();
}

std::vector<Coordinate> OutMapBuildData::Covered(const CSV::autumn_fire_button &row, int width) const {
	std::vector<Coordinate> boxes{{PlaceBoxX, PlaceBoxY}};
	for (int i = 1; i < width / 2; i++) {
		boxes.push_back({PlaceBoxX + i, PlaceBoxY});
		boxes.push_back({PlaceBoxX - i, PlaceBoxY});
	}
	// The odd cell out goes to the side of greater x: at 10 with a width of 4 the row is 10, 11,
	// 9, 12.
	if (width % 2 == 0) boxes.push_back({PlaceBoxX + width / 2, PlaceBoxY});
	// The length of the first row is fixed here because boxes grows while that row is copied to
	// each greater y.
	size_t first = boxes.size();
	for (int line = 1; line < row.cover_area_y(); line++)
		for (size_t i = 0; i < first; i++) boxes.push_back({boxes[i].x, PlaceBoxY + line});
	return boxes;
}

bool OutMapBuildData::IsNearBuild(Coordinate box) {
	// Diagonal neighbours count, too.
	for (Coordinate own : GetBuildRoundBox())
		if (std::abs(own.x - box.x) <= 1 && std::abs(own.y - box.y) <= 1) return true;
	return false;
}

Vec2 OutMapBuildData::BuildNearBox() const {
	auto row = CSV::autumn_fire_button::Get(BuildID);
	int half = row ? row->cover_area_x() / 2 : 0;
	Coordinate left{PlaceBoxX - half - 1, PlaceBoxY}, right{PlaceBoxX + half + 1, PlaceBoxY};
	using NewMap_2::AStarFindPath, NewMap_2::NewSceneMapPanel;
	// Needs the row for its width and the scene panel for SafeZoneList; if either is absent or no
	// such cell is free, the left side is tried, then the right.
	if (row && NewSceneMapPanel::Me) // beside the path of the lava map he would get up to burn
		for (Coordinate box : AStarFindPath::GetRoundBox(Covered(*row, row->cover_area_x())))
			if (NewSceneMapPanel::Me->SafeZoneList.contains(box) && !AStarFindPath::BoxIsObstacles(box))
				return {float(box.x), float(box.y)};
	if (left.x >= 1 && !AStarFindPath::BoxIsObstacles(left)) return {float(left.x), float(left.y)};
	if (AStarFindPath::BoxIsInMap(right) && !AStarFindPath::BoxIsObstacles(right))
		return {float(right.x), float(right.y)};
	return {float(PlaceBoxX), float(PlaceBoxY)};
}
