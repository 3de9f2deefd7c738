/*
 * Runs the island's map by building the components for elements, herds, snares, tasks and buttons
 * and handing the map's calls on to them. FirstFrame settles which scenes are passed and open
 * before it fills the lists, since their filters ask for just that. Frame then drives the
 * components and writes the map's position back into the saved state. A tap goes through
 * OnClickWidget, which chooses between the vineyard, a hint about refilling, a riddle's screen and
 * the ordinary use of an element.
 */
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"

#include "engine/ui/Image.h"
#include "game/app/text/SetLanguage.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/VolcanicIsland_ViticulturePanel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_ExchangeShopPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/world/WorldRecords.h"
#include "game/world/elements/MapWidgetDescPanel.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapMove.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/SceneOverloadPanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/controls/SceneButtons.h"
#include "game/world/scenes/controls/SceneEntrances.h"
#include "game/world/scenes/controls/SceneSnares.h"
#include "game/world/scenes/herds/MonsterSignsShow.h"
#include "game/world/scenes/herds/SceneHerds.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/tasks/ScenePassHintPanel.h"
#include "game/world/scenes/tasks/SceneTaskStrip.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "game/world/scenes/widgets/MapWidgets.h"
#include "game/world/scenes/widgets/WidgetClicks.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/part_respond_event_def.h"

#include <algorithm>
#include <map>

using namespace WorldRecords;
using Island = VolcanicIsland::VolcanicIsland;

COMPONENT_NAME(VolcanicIslandMapPanel)
SCREEN(VolcanicIslandMapPanel, .parts = {{"FunctionBtn", Screen::Pausing}, {"TaskData/Image", Screen::Guided}},
       .isMap = true, .isQuiet = true, .stays = true, .under = "PlayerHandPanel")

static constexpr SceneRange Scenes{Island::FirstInstanceTabID, Island::LastInstanceTabID};

void VolcanicIslandMapPanel::Created() {
	map = At("Image");
	widgets = node->Add<MapWidgets>();
	widgets->Begin(MapInfoModule::OnScene, Scenes, At("Image/WidgetList"), At("Image/WidgetItem"));
	widgets->isOpen = [](int scene) { return Island::Instance->IsOpen(scene); };
	widgets->tapped.Add([this](int id) { OnClickWidget(id); });
	widgets->groupTapped.Add(WidgetClicks::OnClickEventMultiple);
	herds = node->Add<SceneHerds>();
	herds->Begin(Scenes, [](const CSV::instance_event_def &event) {
		// An event needs all three: an open scene, the right herds about, and the conditions of
		// its own table row.
		return Island::Instance->IsOpen(event.instance_id()) && Island::EventIsShow(event.id()) &&
		       EventDispCondition::EventIsDisp(event, OperationPlace::Normal, true);
	});
	snares = node->Add<SceneSnares>();
	strip = node->Add<SceneTaskStrip>();
	buttons = node->Add<SceneButtons>();
	OnClick("Image/Manuscripts", SceneEntrances::OnClickManuscriptsTrans);
	SetLanguage::changed->Add(*this, [this] { ResetWidgetName(); });
}

void VolcanicIslandMapPanel::FirstFrame() {
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ShowIcon(false);
	// All scenes share this one map, so entering it counts as entering each of them.
	for (int scene = Scenes.first; scene <= Scenes.last; scene++) AddOnce(Progress().IntoSceneID, scene);
	// The exchange sets the flag and returns its old value, so the first herds are added once per
	// saved game and beaten ones do not come back with each visit.
	if (!std::exchange(Island::Instance->init, true))
		for (int herd : {15091, 15104, 15105, 15106, 15107, 15108, 15110, 15109}) Monster::AddRace(herd);
	Find<Image>("Image")->NativeSize();
	SetStartPosition();
	// Both steps must come before the lists. ScenePassHint may open further scenes, and AddPatch
	// asks whether the last one is passed, which may have become true just now.
	ScenePassHint();
	AddPatch();
	herds->SetEventIDList();
	SetWidgetIDList();
	InitEventList();
	InitWidgetList();
	Hero::InitLiftAttrrib();
	InitTaskData();
	Run(WaitSceneOverload());
}

void VolcanicIslandMapPanel::SetStartPosition() {
	Vec2 place{float(Island::Instance->position_X), float(Island::Instance->position_Y)};
	auto *entrance = CSV::instance_def::Find(Scenes.first);
	// One unset coordinate is enough to start at the entrance. The sign turns because the map
	// moves against the point to be seen: an entrance at (500, 300) asks for the map at (-500,
	// -300).
	if (entrance && (place.x == Island::Unset || place.y == Island::Unset))
		place = -Vec2{float(entrance->enter_coordinate_x()), float(entrance->enter_coordinate_y())};
	map->SetLocalPos(MapMove::Covering(*map, place));
}

/// Who left before he was told that a scene is passed hears it now.
void VolcanicIslandMapPanel::ScenePassHint() {
	// Going upwards matters: what one turn opens is already open when the next scene is looked at.
	for (int scene = Scenes.first; scene <= Scenes.last; scene++)
		if (IsPassed(scene) && ScenePassModule::TaskIsFinish(scene)) {
			Island::Instance->Passed(scene);
			if (!Has(Progress().ShowPassUIIDs, scene)) ShowPassUI(scene);
		} else {
			// Reached also by a scene that is marked as passed while its tasks are not finished.
			ScenePassModule::PassScene(scene);
		}
}

/// Who had passed the whole island before some of it was built has all that came later.
void VolcanicIslandMapPanel::AddPatch() {
	enum Milestones : int { FourPigments = 123, ThreeAltars = 124 };
	// The mark is touched only when the last scene is passed, because the first condition returns
	// before it. Until then each visit asks again, and afterwards the additions are made a single
	// time.
	if (!IsPassed(Scenes.last) || std::exchange(Island::Instance->patch_1, true)) return;
	Island::Instance->isOpenSudoku = true;
	// Pigments he has made himself are not listed twice.
	for (int pigment : {44, 45, 46, 47}) AddOnce(Island::Instance->makePigmentList, pigment);
	TaskbarModule::UpdateTaskbarState_Type122_N(FourPigments);
	TaskbarModule::UpdateTaskbarState_Type122_N(ThreeAltars);
}

void VolcanicIslandMapPanel::Frame() {
	herds->CheckPresses();
	updateCase = !updateCase;
	// Only the update of the herds takes turns. Presses are looked at in every frame, since one
	// could fall into a frame that is left out.
	if (updateCase) herds->Update();
	snares->UpdateSnares();
	buttons->Update();
	At("Image/Manuscripts")->Show(SceneEntrances::HasManuscript());
	// Noted all the time, so that the next visit starts where this one ended, however it ended.
	Island::Instance->position_X = Truncate(map->LocalPos().x);
	Island::Instance->position_Y = Truncate(map->LocalPos().y);
}

Task VolcanicIslandMapPanel::WaitSceneOverload() {
	constexpr int FirstSteps = 1109;
	// The story waits until the loading screen is gone. Its flag is set by the callback, so who
	// leaves before that is told it next time.
	co_await Until([] { return !SceneOverloadPanel::Me; });
	if (!Island::Instance->firstIntoMapPlot)
		ArrivalPlots::Tell(FirstSteps, [] { Island::Instance->firstIntoMapPlot = true; });
}

// What stands on the map

void VolcanicIslandMapPanel::SetWidgetIDList() {
	widgets->SetWidgetIDList();
	// The crater can be fed again and again.
	if (auto crater = MapInfoModule::FindMapWidgetNature(WidgetIds::Crater)) crater->SetIsUse(false);
}

void VolcanicIslandMapPanel::InitWidgetList() {
	widgets->InitWidgetList();
	if (NodeRef nest = widgets->Item(WidgetIds::EmberNest)) nest->Find<Image>("Image")->hitAlpha = 0; // eggs all over
	strip->ShowTask(); // what has just happened may count for it
}
void VolcanicIslandMapPanel::InitEventList() { herds->InitEventList(); }

// Runs when the language changes. Names already on the screen keep their old words until each
// component writes them anew.
void VolcanicIslandMapPanel::ResetWidgetName() {
	widgets->ResetWidgetName();
	for (auto &team : node->All<MonsterSignsShow>())
		if (team->Active()) team->ShowName();
	buttons->ShowCaptions();
	strip->ShowTask();
}

std::optional<Vec3> VolcanicIslandMapPanel::GetWightPostion(int ID) const { return widgets->PositionOf(ID); }

std::optional<Vec3> VolcanicIslandMapPanel::GetMonsterPostion(int eventID, int monsterID, bool isLocalPosition) const {
	return herds->PositionOf(eventID, monsterID, isLocalPosition);
}

bool VolcanicIslandMapPanel::UseSpecialProp(int type, int id) { return herds->UseSpecialProp(type, id); }

/// Elements with a screen of their own, which opens after a look at them.
static const std::map<int, const char *> Riddles = {
    {500000, "VolcanicIsland_StelePanel"},   {500001, "VolcanicIsland_DetonatorPanel"},
    {500012, "VolcanicIsland_BoulderPanel"}, {500013, "VolcanicIsland_OreCrusher"},
    {500014, "VolcanicIsland_Barrel"},       {500015, "VolcanicIsland_Puzzle"},
    {500016, "VolcanicIsland_OakBarrel"},    {500017, "VolcanicIsland_SpectrumPanel"},
    {500022, "VolcanicIsland_SudokuPanel"},  {500024, "VolcanicIsland_ExchangeShopPanel"},
};

// The order of the checks decides. The vineyard comes first, as it opens whatever its state says.
// Then come used things that fill up again, then riddles not solved yet, and all the rest goes to
// WidgetClicks.
void VolcanicIslandMapPanel::OnClickWidget(int id) {
	if (!TakesTap()) return;
	if (id == WidgetIds::Vineyard) {
		Open<VolcanicIsland::VolcanicIsland_ViticulturePanel>();
		return;
	}
	auto state = MapInfoModule::FindMapWidgetNature(id);
	// HowToRefill gives 0 for things that do not fill up again, and the tap goes on below. A used
	// ember nest with its herd about shows text 14120 and stops here.
	if (int refill = state && state->IsUse() ? Island::HowToRefill(id) : 0) return Toast(refill);
	auto riddle = Riddles.find(id);
	// A riddle's screen opens only while its element is unused. Afterwards, or without a state,
	// the tap is handled like that of a plain element.
	if (!state || state->IsUse() || riddle == Riddles.end()) return WidgetClicks::Use(state);
	state->IsClicked = true;
	auto enter = [id, screen = riddle->second] {
		LoadPanel::AddPanel(screen);
		// The trader's screen must be told which element was tapped. The others are opened by name
		// alone, and then there is no trader to tell.
		if (auto &trader = VolcanicIsland::VolcanicIsland_ExchangeShopPanel::Me; *trader) (*trader)->Init(id);
	};
	if (auto description = Open<MapWidgetDescPanel>()) description->Init(id, enter, nullptr);
}

// The tasks of its scenes

void VolcanicIslandMapPanel::InitTaskData() {
	// A passed scene may still have rewards to be taken.
	int scene = Scenes.first;
	while (scene < Island::Instance->currentSceneID && !SceneTasks::HasRewards(scene)) scene++;
	// The first scene with rewards left wins, otherwise the furthest open one. With four open and
	// rewards waiting in the second, the strip shows the second.
	strip->SetScene(scene);
	strip->InitTaskData();
}

void VolcanicIslandMapPanel::SetTaskRedPoint() { strip->SetTaskRedPoint(); }

// Started as a task of its own, so the caller does not wait for the hint. ScenePassHint can
// therefore ask for several in one go.
void VolcanicIslandMapPanel::ShowPassUI(int scene) { Run(ScenePassHintPanel::TellWhenFree(scene)); }
