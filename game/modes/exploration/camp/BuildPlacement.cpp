/*
 * Runs two modes that exclude each other: placing a new building and taking old ones down. While
 * placing, a finger on the model leads through DragMoveBuild to Put, which moves model, plan and
 * buttons together and colours the model by IsBlocked. Confirming turns the plan into shared data,
 * which the map's system and the new OutMapBuildController both hold. Nothing leaves the bag
 * before that, so giving up costs nothing.
 */
#include "game/modes/exploration/camp/BuildPlacement.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/exploration/MapController.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/OutMapBuildController.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/scenes/MapMoveByPosition.h"
#include "tables/autumn_fire_button.h"

#include <algorithm>

namespace NewMap_2 {

Global<Ref<BuildPlacement>> BuildPlacement::Me;

namespace {

/// Lets a finger move the model of what is being placed.
class ModelDrag : public Component {
public:
	void Drag(const PointerEvent &) override {
		// The model's picture lies two levels below the node in whose coordinates boxes are
		// counted, so the pointer goes from the canvas to the world and then into that node's own
		// space.
		NodeRef objects = node->Parent()->Parent();
		BuildPlacement::Me->DragMoveBuild(objects->ToWorld().Inverse().Apply(Canvas::ToWorld(Input::Pointer())));
	}
};

NewSceneMapPanel &Map() { return **NewSceneMapPanel::Me; }
NodeRef Buttons() { return Map().node->At("Map/BuildFunctionBtn"); }

} // namespace

/// A building of even width has its middle between two boxes.
NodeRef BuildPlacement::AddModel(int BuildID, Coordinate box) {
	constexpr int Sunken = 70034;
	constexpr float HalfABox = 30;
	NodeRef item = Map().AddObject("BuildItem", box);
	item->name = Format("Build_{0}", BuildID);
	auto picture = item->Find<Image>("Image");
	picture->sprite = LoadSprite::GetNewMapBuildImage(BuildID);
	picture->NativeSize();
	auto *row = CSV::autumn_fire_button::Find(BuildID);
	// A width of 2 moves the picture by 30 to the middle between two boxes; a width of 3 leaves it
	// where it is.
	Vec2 shift{row && row->cover_area_x() % 2 == 0 ? HalfABox : 0, BuildID == Sunken ? -HalfABox : 0};
	picture->node->SetLocalPos(picture->node->LocalPos() + Vec3(shift));
	return item;
}

void BuildPlacement::PlaceBuild(std::shared_ptr<OutMapBuildData> data) {
	AddModel(data->BuildID, {data->PlaceBoxX, data->PlaceBoxY})->Add<OutMapBuildController>()->Init(data);
}

// A new one

void BuildPlacement::PlaceBuild(int BuildID) {
	if (!CSV::autumn_fire_button::Get(BuildID)) return;
	// Both modes end before the flag is set: closing clears IsPlaceBuild and removes the model of
	// an earlier plan, which would otherwise stay on the map.
	ClosePlaceBuildMode();
	CloseRecoveryMode();
	IsPlaceBuild = true;
	Map().node->Find<MapController>("Map")->isCanMove = false;
	Map().ShowGrid();
	PlaceBuildObj = AddModel(BuildID, Map().GetPlayerBox());
	PlaceBuildObj->At("Image")->Add<ModelDrag>();
	plan = {};
	plan.BuildID = BuildID;
	Buttons()->Show(true);
	Buttons()->Find<Button>("True")->click.Set([this] { OnClickTruePlace(); });
	Buttons()->Find<Button>("False")->click.Set([this] { ClosePlaceBuildMode(); });
	Put(Map().GetPlayerBox());
	constexpr float Time = 2;
	Map().CameraMoveToPosition(PlaceBuildObj->LocalPos(), Time);
}

void BuildPlacement::DragMoveBuild(Vec2 place) {
	// A finger outside the map leaves the model at its last box.
	if (IsPlaceBuild && AStarFindPath::BoxIsInMap(place)) Put(AStarFindPath::GetBoxCoordinate(place));
}

void BuildPlacement::Put(Coordinate box) {
	plan.PlaceBoxX = box.x;
	plan.PlaceBoxY = box.y;
	// The list belongs to the former box, so it is emptied whenever the plan moves.
	plan.BuildRoundBox.clear();
	PlaceBuildObj->SetLocalPos(AStarFindPath::GetBoxPosition(box));
	Map().SetTransSiblingIndex();
	PlaceBuildObj->Find<Image>("Image")->color = IsBlocked() ? Color{1, 0, 0, 1} : Color();
	Buttons()->SetWorldPos(PlaceBuildObj->At("FunctionBtn")->WorldPos());
}

bool BuildPlacement::IsBlocked() const {
	// The copy lets this const method call GetBuildRoundBox, and whatever that does to the copy
	// leaves the plan as it is.
	OutMapBuildData there = plan;
	return std::ranges::any_of(there.GetBuildRoundBox(), [](Coordinate box) {
		// One bad box is enough to block the building. The test for the map comes first, so the
		// other two see only boxes that lie on it.
		return !AStarFindPath::BoxIsInMap(box) || AStarFindPath::BoxIsObstacles(box) ||
		       Map().UnitObstaclesNodeList.contains(box);
	});
}

void BuildPlacement::OnClickTruePlace() {
	// A blocked place leaves the mode on, so the player can drag the model elsewhere and confirm
	// again.
	if (IsBlocked()) return Toast(DescFormat::GetDesc("位置不对#位置不對#Not here"));
	OutBackpack &bag = OutMapSystem::Instance->outBackpack;
	if (bag.GetPropCount(MapItems::Plan, plan.BuildID) > 0) {
		bag.DeleteProp(MapItems::Plan, plan.BuildID, 1);
		auto data = std::make_shared<OutMapBuildData>(plan);
		OutMapSystem::Instance->outMapBuildDatas.push_back(data);
		PlaceBuild(data);
		TaskbarModule::UpdateTaskbarState_Type246(data->BuildID);
	}
	ClosePlaceBuildMode();
	RoleController::Me->InvokeMoveListener();
}

void BuildPlacement::ClosePlaceBuildMode() {
	// Clearing the flag here makes a second call do nothing, so callers may close without asking
	// whether anything is being placed.
	if (!std::exchange(IsPlaceBuild, false)) return;
	Map().node->Find<MapController>("Map")->isCanMove = true;
	Map().ClearGrid();
	Buttons()->Show(false);
	if (PlaceBuildObj) PlaceBuildObj->Remove();
	PlaceBuildObj = {};
}

// Taking down

void BuildPlacement::SwitchRecoveryMode() {
	constexpr int TapIt = 8534;
	ClosePlaceBuildMode();
	// Read before StopMove, so that the switch goes by the mode at the time of the tap even if
	// stopping the hero ends it.
	bool wasOn = IsRecoveryMode;
	RoleController::Me->StopMove(); // a step would end it
	IsRecoveryMode = !wasOn;
	if (!IsRecoveryMode) return Map().ClearGrid();
	Map().ShowGrid();
	Toast(TapIt);
}

} // namespace NewMap_2
