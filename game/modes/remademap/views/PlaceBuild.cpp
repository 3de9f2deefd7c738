/*
 * Holds a chosen building and the model that stands for it while it is dragged. The building is
 * set apart from the model, and Place only hands it to the callback; Remove is what drops both.
 * The second class remembers an action and its target and reports the target when the action ends.
 */
#include "game/modes/remademap/views/PlaceBuild.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/ui/gestures/ListenClickEventType.h"

namespace RemakeMap {

void PlaceBuild::CreateBuildModel(const MapBuild &build) {
	buildModel = Util::CloneObj(modelItem, modelParent);
	auto picture = buildModel->Find<Image>("Image");
	// Without a sprite the model keeps the picture of the template.
	if (const Sprite *sprite = build.GetSprite()) {
		picture->sprite = sprite;
		picture->NativeSize();
	}
	buildModel->Add<ListenClickEventType>()->DragMoveEvent.Add(
	    [](NodeRef model, Vec3 place) { model->SetWorldPos(place); });
}

void PlaceBuild::Place() {
	if (PlaceCallback) PlaceCallback(mapBuild);
}

void PlaceBuild::Remove() {
	mapBuild = nullptr;
	if (buildModel) buildModel->Remove();
}

void RemakePlayerManager::ToDo(PlayerBehaviorType type, NodeRef what) {
	currentBehaviorType = type;
	target = std::move(what);
}

void RemakePlayerManager::BehaviorEnd() {
	if (BehaviorEndCallback) BehaviorEndCallback(target);
}

} // namespace RemakeMap
