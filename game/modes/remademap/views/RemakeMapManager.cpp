/*
 * Lays out a map with its units and buildings, and moves the view between the whole and one area.
 * The map has to be given with Init before units or buildings are made. The scale found at
 * creation is what the view returns to, while focusing on an area works out its own scale, place
 * and drag limits and leaves the movement to the animator.
 */
#include "game/modes/remademap/views/RemakeMapManager.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/modes/remademap/views/MapAnimator.h"
#include "game/modes/remademap/views/MapAreaDragControls.h"
#include "game/modes/remademap/views/MapUnitManager.h"

#include <algorithm>
#include <cmath>

namespace RemakeMap {

COMPONENT_NAME(RemakeMapManager)

static constexpr float GlideTime = 1; ///< seconds

void RemakeMapManager::Created() {
	Singleton_Simple::Created();
	MapSelfAdaptation();
}

void RemakeMapManager::MapSelfAdaptation() {
	NodeRef map = At("Map");
	if (!map->Find<Image>("")->sprite) return;
	Vec2 canvas = Canvas::Size(), size = map->Size();
	// The smaller ratio lets both sides fit: a map of 2000 by 2000 on a canvas of 1000 by 2000
	// gets 0.5, not 1.
	BasePara = std::min(canvas.x / size.x, canvas.y / size.y);
	map->scale = {BasePara, BasePara, 1};
}

void RemakeMapManager::ComeBack() {
	Find<MapAreaDragControls>("Map")->IsEnableDrag = false;
	Find<MapAnimator>("Map")->AnimateMap({}, BasePara, GlideTime);
}

void RemakeMapManager::MapFocusingArea(int SeleteAreaIndex) {
	// A negative index becomes a huge number when converted, so one comparison covers both ends.
	if (!_map || size_t(SeleteAreaIndex) >= _map->areas.size()) return;
	const MapArea &area = _map->areas[size_t(SeleteAreaIndex)];
	Vec2 canvas = Canvas::Size(), size = At("Map")->Size();
	// Half the width of the map fills the canvas: with 2000 and 1000 the scale is 1.
	float scale = canvas.x / (size.x * 0.5f);
	auto within = [](float value, float limit) {
		return std::abs(value) > limit ? std::copysign(limit, value) : value;
	};
	// The map moves against the area to bring it to the middle, but no further than its own edge.
	// With those numbers the limit is 500, so an area at 700 gives -500.
	float x = within(-scale * area.realPosition.x, (size.x * scale - canvas.x) / 2);
	float y = within(scale * area.realPosition.y, (size.y * scale - canvas.y) / 2);
	// An area wider than the canvas is shown from its left end. At 1400 on 1000 the map starts 200
	// to the right, which is just the upper limit that SetRectData gets from the same numbers.
	float aside = std::max(0.0f, (scale * area.realSize.x - canvas.x) / 2);
	Find<MapAnimator>("Map")->AnimateMap({x + aside, y, 0}, scale, GlideTime);
	Find<MapAreaDragControls>("Map")->SetRectData({x, y}, area.realSize * scale);
}

// The panels keep pointers to these elements, so the list must not grow or shrink while they are
// shown.
void RemakeMapManager::InitUnit() {
	for (MapUnit &unit : _map->units) CreateUnit(unit);
}

void RemakeMapManager::CreateUnit(MapUnit &item) {
	NodeRef unit = Util::CloneObj(At("UnitItem"), At("Unit"));
	unit->name = AsText(item.id);
	if (item.mapUnit->type == MapUnitBase::Creature) unit->Add<RemarkBiologyManager>()->Init(item);
	if (item.mapUnit->type == MapUnitBase::Thing) unit->Add<RemarkThingManager>()->Init(item);
	// Comes after Init and so replaces the picture that a creature's panel has just set.
	unit->Find<Image>("Content/Image")->sprite = item.mapUnit->GetSprite();
	if (item.mapUnit->type != MapUnitBase::Ornament) unit->Find<Text>("Content/Name")->text = item.mapUnit->name;
}

void RemakeMapManager::InitBuild() {
	for (const MapBuild &building : _map->mapBuilds) CreateBuild(building);
}

void RemakeMapManager::CreateBuild(const MapBuild &item) {
	Util::CloneObj(At("UnitItem"), At("Map"))->Find<Image>("Content/Image")->sprite = item.GetSprite();
}

void RemakeMapManager::OnUpdate() {
	if (!_map) return;
	for (MapUnit &unit : _map->units) unit.mapUnit->OnUpdate();
	for (MapBuild &building : _map->mapBuilds) building.UpdateFuelState();
}

} // namespace RemakeMap
