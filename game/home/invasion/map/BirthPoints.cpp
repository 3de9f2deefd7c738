/*
 * Decides in which order and at which points the monsters enter, and shows this on the map's
 * markers. InitMonsterPosirion collects the cells and has to come first, because points are
 * indexes into MPosition. SetMonsterBirthDic then makes the schedule and counts the waiting
 * monsters per point. Enter takes one off for each arrival, and Frame turns the counts into lights
 * and numbers.
 */
#include "game/home/invasion/map/BirthPoints.h"

#include "engine/base/Random.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/ui/flickers/ImageFlicker.h"
#include "game/world/WorldRecords.h"
#include "tables/animal_attack_device.h"

#include <algorithm>

using namespace InvasionRecords;

namespace {
enum AppearType { InTurn = 1, OneLitAtATime };
} // namespace
static constexpr int Markers = 3;

std::vector<BirthPoints::Entry> BirthPoints::Schedule(int monsters, std::vector<int> points, int appearType) {
	std::vector<Entry> entries;
	int count = int(points.size());
	if (count == 0) return entries;
	// Index of a block's first monster; the remainder goes one each to the first blocks. 8
	// monsters on 3 points start at 0, 3 and 6, and block 3 gives 8 as the end, so the sizes are
	// 3, 3 and 2.
	auto firstOf = [&](int block) { return block * (monsters / count) + std::min(block, monsters % count); };
	if (appearType == InTurn) {
		// Takes one monster from each block per round and waits only after a full round. For 8
		// monsters on 3 points the order is 0, 3, 6, wait, 1, 4, 7, wait, 2, 5.
		for (int i = 0; i < monsters; i++)
			entries.push_back({firstOf(i % count) + i / count, points[size_t(i % count)], i % count == count - 1});
		return entries;
	}
	// Other types send whole blocks one after another, with a wait after each monster. A drawn
	// point is erased from the local copy, so no entry of the list is drawn twice.
	for (int block = 0; block < count; block++) {
		auto drawn = points.begin() + Random::Range(0, int(points.size()));
		for (int i = firstOf(block); i < firstOf(block + 1); i++) entries.push_back({i, *drawn, true});
		points.erase(drawn);
	}
	return entries;
}

void BirthPoints::InitMonsterPosirion() {
	MPosition.clear();
	auto *map = CurrentMap();
	for (int i = 0; map && i < map->device_id().size(); i++) {
		auto *device = CSV::animal_attack_device::Find(map->device_id()[i]);
		if (!device || device->device_type() != BirthPoint) continue;
		Cell cell = MPosition.emplace_back(Cell{map->device_position_x()[i], map->device_position_y()[i]});
		// Points past the third get no marker but stay in MPosition, so monsters can still enter
		// there.
		if (MPosition.size() > Markers) continue;
		for (const char *list : {"BirthPoint", "BirthPointHint"}) {
			NodeRef marker = At(list)->At(AsText(int(MPosition.size())));
			marker->Show(true);
			marker->SetLocalPos(Lattice::MiddleOf(cell));
		}
		auto icon = At("BirthPoint")->At(AsText(int(MPosition.size())))->Find<Image>("Icon");
		icon->sprite = LoadSprite::GetHomeBuild(device->res_id());
		icon->node->scale.x = cell.x > Lattice::Columns() / 2 ? -1 : 1;
	}
}

// The table counts points from 1, the result from 0. With two points on the map, {1, 3} gives {0}
// and a report about 3.
std::vector<int> BirthPoints::PointsInUse() const {
	std::vector<int> points;
	if (auto *level = CurrentLevel())
		for (int number : level->monster_appear()) {
			if (number >= 1 && number <= int(MPosition.size()))
				points.push_back(number - 1);
			else
				ReportOnce(Format("Map {0} has no birth point {1}", Invasion().MapID, number));
		}
	return points;
}

std::vector<BirthPoints::Entry> BirthPoints::SetMonsterBirthDic() {
	auto entries = Schedule(int(Invaders().size()), PointsInUse(),
	                        CurrentLevel() ? CurrentLevel()->monster_appear_type() : InTurn);
	waiting.clear();
	for (const Entry &entry : entries) waiting[entry.point]++;
	return entries;
}

// Call it once per scheduled entry, or the waiting count no longer fits. It also remembers the
// point as the one last used, which Frame needs for blinking.
Cell BirthPoints::Enter(const Entry &entry) {
	waiting[UseBirthPoint = entry.point]--;
	return MPosition[size_t(entry.point)];
}

void BirthPoints::Frame() {
	constexpr int CountIs = 1757;
	auto used = PointsInUse();
	for (int point = 0; point < std::min(int(MPosition.size()), Markers); point++) {
		// Before a run all points of the level are lit; during it, only those where monsters still
		// wait.
		bool isLit = WorldRecords::Has(used, point) && (!IsRunning() || waiting[point] > 0);
		// A lit point comes from PointsInUse, which is empty without a level, so CurrentLevel() is
		// not null once isLit holds. With OneLitAtATime only the point last used blinks.
		bool blinks =
		    isLit && IsRunning() && (CurrentLevel()->monster_appear_type() != OneLitAtATime || point == UseBirthPoint);
		auto light = At("BirthPoint")->At(AsText(point + 1))->Find<ImageFlicker>("Icon/Image");
		light->node->Show(isLit);
		light->FlickerTimes = blinks ? -1 : 0;
		At("BirthPointHint")->At(AsText(point + 1))->Find<Text>("Text")->text =
		    isLit && IsRunning() ? Word(CountIs) + AsText(waiting[point]) : "";
	}
}
