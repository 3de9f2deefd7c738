/*
 * Shows units of a map as panels and runs the ring of action buttons around a creature. Init ties
 * a creature's panel to its unit and fills it, then taps open and close the ring in turn. One flag
 * blocks taps while the buttons move, so each way through the animations has to clear it.
 */
#include "game/modes/remademap/views/MapUnitManager.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/tweens/AlphaChanges.h"
#include "game/ui/tweens/PositionChanges.h"

namespace RemakeMap {

static constexpr float RingTime = 0.5f; ///< seconds

void MapUnitManager::Init(MapUnit &mapUnit) {
	_mapUnit = &mapUnit;
	// The unit can outlive its panel, so the callback checks that the panel is still there.
	mapUnit.OnUnitStateChange = [self = Ref(this)](MapUnitStateType state) {
		if (self) self->UnitStateCahnge(state);
	};
	InitContent();
}

// Creatures

void MapBiologyManager::Created() { OnClick("Content/Image", &MapBiologyManager::OnClickUnit); }

void MapBiologyManager::Init(MapUnit &mapUnit) {
	// Must come before the base Init, which calls InitContent, and that needs the creature. For a
	// unit of another kind it is null and nothing is filled in.
	mapEvent = std::dynamic_pointer_cast<MapEvent>(mapUnit.mapUnit);
	MapUnitManager::Init(mapUnit);
}

void MapBiologyManager::InitContent() {
	if (!mapEvent) return;
	SetText("Content/Name", mapEvent->name);
	Find<Image>("Content/Image")->sprite = LoadSprite::GetUnitPicture(mapEvent->id);
	for (const MapUnitFunction &function : mapEvent->unitFunctions) {
		NodeRef button = Util::CloneObj(At("Content/FunctionItem"), At("Content/Function"));
		button->SetLocalPos(function.PlacementPosition);
		button->Find<Image>("")->sprite = LoadSprite::GetUnitFunctionIcon(function.type);
	}
	At("Content/Function")->Show(false);
}

void MapBiologyManager::OnClickUnit() {
	// Sets the flag and drops the tap if it was already set.
	if (std::exchange(isClick, true)) return;
	At("Content/Function")->Shown() ? HideFunction() : ShowFunction();
}

void MapBiologyManager::ShowFunction() {
	NodeRef ring = At("Content/Function");
	ring->Show(true);
	// Without buttons no animation would end and clear the flag, and the creature would ignore
	// taps from then on.
	if (ring->Count() == 0) isClick = false;
	for (const NodeRef &button : ring->Children()) {
		// Each button flies from the middle to the place it has now, which is why HideFunction has
		// to put it back there.
		button->Find<PositionChanges>("")->Init({}, button->LocalPos(), RingTime, 1, [this] { isClick = false; });
		button->Find<AlphaChanges>("")->Stop();
		button->Find<AlphaChanges>("")->Init(0, 1, RingTime);
	}
}

/// The last button to come back closes it. Each then waits in its own place for the next time.
void MapBiologyManager::HideFunction() {
	NodeRef ring = At("Content/Function");
	// Shared, because the callbacks count it down after this method has returned.
	auto left = std::make_shared<int>(ring->Count());
	auto close = [this, ring] {
		ring->Show(false);
		isClick = false;
	};
	if (*left == 0) close();
	for (const NodeRef &button : ring->Children()) {
		Vec3 place = button->LocalPos();
		button->Find<PositionChanges>("")->Init(place, {}, RingTime, 1, [=] {
			if (--*left == 0) close();
			// Left in the middle, the button would have the middle as its target at the next
			// opening.
			button->SetLocalPos(place);
		});
		button->Find<AlphaChanges>("")->Init(1, 0, RingTime);
	}
}

// Things

void MapThingManager::Init(MapUnit &mapUnit) {
	_mapUnit = &mapUnit;
	mapThing = std::dynamic_pointer_cast<MapThing>(mapUnit.mapUnit);
}

void MapThingManager::InitContent() {
	if (!mapThing) return;
	Find<Image>("Content/Image")->sprite = LoadSprite::GetPartRespond(mapThing->res);
	SetText("Content/Name", mapThing->name);
}

} // namespace RemakeMap
