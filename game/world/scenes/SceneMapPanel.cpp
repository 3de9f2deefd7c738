/*
 * Builds the screen of one scene and passes what the game asks of it on to the component
 * concerned. Created adds the components; FirstFrame places the picture, fills in herds, widgets
 * and tasks, passes the scene if its tasks are done, and starts Arrive, which tells the stories in
 * turn once the screen is free. Frame then keeps herds, snares, puzzles and buttons up to date.
 */
#include "game/world/scenes/SceneMapPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/SetLanguage.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapMove.h"
#include "game/world/scenes/SceneOverloadPanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/controls/SceneButtons.h"
#include "game/world/scenes/controls/SceneEntrances.h"
#include "game/world/scenes/controls/SceneSnares.h"
#include "game/world/scenes/herds/MonsterSignsShow.h"
#include "game/world/scenes/herds/SceneHerds.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/story/ScenePuzzles.h"
#include "game/world/scenes/tasks/ScenePassHintPanel.h"
#include "game/world/scenes/tasks/SceneTaskStrip.h"
#include "game/world/scenes/widgets/MapWidgets.h"
#include "game/world/scenes/widgets/WidgetClicks.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/instance_def.h"

using namespace WorldRecords;

COMPONENT_NAME(SceneMapPanel)
SCREEN(SceneMapPanel, .parts = {{"FunctionBtn", Screen::Pausing}, {"TaskData/Image", Screen::Guided}}, .isMap = true,
       .isQuiet = true, .stays = true, .under = "PlayerHandPanel")

void SceneMapPanel::Created() {
	// Read once: the screen keeps this scene even if the whereabouts change while it is still
	// open.
	scene = Whereabouts().MapID;
	map = At("Image");
	widgets = node->Add<MapWidgets>();
	widgets->Begin(MapInfoModule::OnScene, scene, At("Image/WidgetList"), At("Image/WidgetItem"));
	widgets->tapped.Add(WidgetClicks::OnClickWidget);
	widgets->groupTapped.Add(WidgetClicks::OnClickEventMultiple);
	herds = node->Add<SceneHerds>();
	snares = node->Add<SceneSnares>();
	puzzles = node->Add<ScenePuzzles>();
	strip = node->Add<SceneTaskStrip>();
	buttons = node->Add<SceneButtons>();
	node->Add<SceneEntrances>();
	SetLanguage::changed->Add(*this, [this] { ResetWidgetName(); });
	TaskbarModule::UpdateTaskbarState_Type77();
}

void SceneMapPanel::FirstFrame() {
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ShowIcon(false);
	// Puts up what stands on the map before the scene is tried and the stories begin, since those
	// may refresh or use it.
	Init();
	Hero::InitLiftAttrrib();
	// The last task may have been finished elsewhere. This runs before InitTaskData, which looks
	// at whether the scene is passed.
	ScenePassModule::PassScene(scene);
	InitTaskData();
	puzzles->Begin();
	Run(Arrive());
}

void SceneMapPanel::Init() {
	auto *row = CSV::instance_def::Get(scene);
	// Without a row there is no picture, and neither herds nor widgets are set up.
	if (!row) return;
	// AddOnce is true only for a scene that was not in the list, so the statistics hear of the
	// first visit alone.
	if (AddOnce(Progress().IntoSceneID, scene))
		TalkingDataMoudle::GameEventMonitor(GetSceneInfo::GetSceneName(scene) + "_开启");
	auto picture = Find<Image>("Image");
	picture->sprite = LoadSprite::GetMap(row->instance_resource());
	// Has to come before Covering, which works with the size of this picture.
	picture->NativeSize();
	// Moving the picture against the entrance's coordinates brings the entrance to the middle:
	// (300, -100) asks for (-300, 100), which Covering then limits to keep the canvas covered.
	map->SetLocalPos(
	    MapMove::Covering(*map, -Vec2{float(row->enter_coordinate_x()), float(row->enter_coordinate_y())}));
	herds->SetEventIDList();
	SetWidgetIDList();
	InitEventList();
	InitWidgetList();
}

void SceneMapPanel::Frame() {
	herds->CheckPresses();
	herds->Update();
	snares->UpdateSnares();
	puzzles->ShowGuideArrow();
	buttons->Update();
}

// Tells at most what the moment allows, in the order main task, puzzle, side tasks, past events.
// Each wait lets the windows of the step before close, so that two stories do not lie over each
// other.
Task SceneMapPanel::Arrive() {
	co_await Until([] { return !SceneOverloadPanel::Me; });
	// While the guide leads the player, arriving tells nothing.
	if (GuidePanel::Me) co_return;
	TimeSchedule::UpdateFunction();
	co_await Seconds(ArrivalPlots::Pause);
	bool isAsked = false; // after the reward of another task: who has just said no is not asked again
	co_await Until([&] {
		// Looked at on each poll, before the return: behind the && chain it would be skipped as
		// long as the screen is taken, which is just when that panel is open.
		isAsked |= LoadPanel::PanelIsActive("MainTaskPanel");
		return !GuidePanel::Me && !WorldRecords::Progress().IsLookPuzzleAnmation && PopupWindowManager::ScreenIsFree();
	});
	// Either of the two ends the arrival. The puzzles are not asked to lead on when a main task's
	// plot was told.
	if (ArrivalPlots::TellMainTaskPlot() || puzzles->LeadOn()) co_return;
	if (!GuidePanel::Me && !isAsked) { // under its hand nobody could answer what they ask
		ArrivalPlots::TellSideTaskPlots();
		// The side tasks may have opened windows; what happened waits until they are gone.
		if (!PopupWindowManager::ScreenIsFree()) co_await Until([] { return PopupWindowManager::ScreenIsFree(); });
	}
	puzzles->TellWhatHappened();
}

// What stands on the map

void SceneMapPanel::SetWidgetIDList() { widgets->SetWidgetIDList(); }

void SceneMapPanel::InitWidgetList() {
	widgets->InitWidgetList();
	puzzles->ShowPuzzleMapPart();
	strip->ShowTask(); // what has just happened may count for it
}

void SceneMapPanel::ResetWidgetName() {
	widgets->ResetWidgetName();
	// Only the signs that are shown get their names again here.
	for (auto &team : node->All<MonsterSignsShow>())
		if (team->Active()) team->ShowName();
	buttons->ShowCaptions();
	strip->ShowTask();
}

void SceneMapPanel::InitEventList() { herds->InitEventList(); }

std::optional<Vec3> SceneMapPanel::GetWightPostion(int ID) const { return widgets->PositionOf(ID); }

std::optional<Vec3> SceneMapPanel::GetMonsterPostion(int eventID, int monsterID, bool isLocalPosition) const {
	return herds->PositionOf(eventID, monsterID, isLocalPosition);
}

// The strings are paths of node names, so renaming a node of the screen or of a herd breaks the
// step that points to it. An id without a case asks for the position of an empty reference.
Vec3 SceneMapPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case -1: return PositionOf(widgets->Item(WidgetIds::Bottle));
	case 12: return PositionOf(node->Child("Image/MonsterList/9_50000/2/Image"));
	case 16: return PositionOf(At("TaskData/Image"));
	case 20: return PositionOf(At("FunctionBtn/Export"));
	case 2002: return PositionOf(widgets->Item(WidgetIds::FireSocket));
	case 2005: return PositionOf(widgets->Item(WidgetIds::FireFind));
	case 2008: return PositionOf(widgets->Item(WidgetIds::FireRiddle));
	default: return PositionOf({});
	}
}

bool SceneMapPanel::UseSpecialProp(int type, int id) { return herds->UseSpecialProp(type, id); }

void SceneMapPanel::PlayPuzzleAnimation(PuzzleAnimationType type) { puzzles->Play(type); }

// The scene's tasks

void SceneMapPanel::InitTaskData() {
	// The strip has to be filled first, because IsAllTaken below is asked of it.
	strip->InitTaskData();
	// Whoever fell in the fight that cleared the place has not been told.
	bool isCleared = strip->IsAllTaken() || (IsPassed(scene) && ScenePassModule::TaskIsFinish(scene));
	// Not under the guide, and not for a scene that is noted as announced; ClearSceneState removes
	// that note, so a scene played again is announced again.
	if (isCleared && !GuidePanel::Me && !Has(Progress().ShowPassUIIDs, scene)) ShowPassUI(scene);
}

void SceneMapPanel::SetTaskRedPoint() { strip->SetTaskRedPoint(); }

void SceneMapPanel::SetTaskDataTransIsShow(bool IsShow) {
	// Showing fills the strip afresh and may thereby announce that the scene is passed; hiding
	// leaves its contents alone.
	if (IsShow)
		InitTaskData();
	else
		At("TaskData")->Show(false);
}

void SceneMapPanel::ShowPassUI(int) {
	// PassScene and InitTaskData can both ask for this in the first frame; while one announcement
	// waits or runs, a second is dropped.
	if (!tellsPassed.Running()) tellsPassed = Run(ScenePassHintPanel::TellWhenFree(scene));
}
