/*
 * Looks at the scenes, the tables behind them and the dialogs around them for things a player
 * could not reach, read or finish. OnEachScreen enters one scene after another with all its herds
 * present and hands its picture to a check, which compares places in the picture's own coordinates
 * or by what a tap would hit. The other tests compare table rows with each other, or set up some
 * progress and show the dialogs at two screen sizes.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/world/MapIds.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapMove.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/controls/ExitPanel.h"
#include "game/world/scenes/tasks/ScenePassHintPanel.h"
#include "game/world/scenes/tasks/SceneTaskPanel.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "game/world/worldmap/ChapterSceneListPanel.h"
#include "game/world/worldmap/SceneInfoPanel.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/maintask_def.h"
#include "tables/monster_def.h"
#include "tables/monster_nameplate.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <gtest/gtest.h>

#include <functional>

using namespace WorldRecords;

namespace {

class MapLooksTest : public OnTheMaps {
protected:
	/// With all its herds, whatever the hour.
	void OnEachScreen(const std::function<void(int scene, const NodeRef &map)> &look);
};

std::vector<int> Scenes() {
	std::vector<int> scenes;
	for (auto &scene : CSV::instance_def::ms_table)
		if (!HeroMoveState::IsHome(scene.id())) scenes.push_back(scene.id());
	return scenes;
}

/// Those of the volcanic island share one.
std::vector<int> Screens() {
	std::vector<int> screens = Scenes();
	// MapIds::Volcano itself stays in the list and stands for the ids above it up to
	// LastOfVolcano, so the shared screen is visited once.
	std::erase_if(screens, [](int scene) { return scene > MapIds::Volcano && scene <= MapIds::LastOfVolcano; });
	return screens;
}

/// Whether the map can be dragged so that a finger reaches that.
bool CanBeReached(const NodeRef &map, const NodeRef &marker) {
	// The marker's place on the picture is taken once, before the picture moves, and so holds for
	// all three tries. On an unscaled picture, a marker at x 400 wanted at 150 asks for a shift of
	// -250. The other two spots help a marker that something fixed covers in the middle. The
	// picture is left where the last try put it.
	Vec2 place = map->ToWorld().Inverse().Apply(marker->WorldPos());
	for (Vec2 spot : {Vec2{0, 0}, {150, 0}, {-100, 0}}) {
		map->SetLocalPos(MapMove::Covering(*map, spot - place));
		if (NodeRef top = Input::HitTop(Canvas::ToScreen(marker->WorldPos())); top && top->Inside(*marker)) return true;
	}
	return false;
}

/// Rows with which all herds of a scene are there, whatever the hour.
std::string AllHerdsOf(int scene) {
	// The volcano's rows include those of its further scenes, since they share its screen. A scene
	// without events gives "[]", which changes nothing.
	std::string always;
	for (auto &event : CSV::instance_event_def::ms_table)
		if (event.instance_id() == scene ||
		    (scene == MapIds::Volcano && VolcanicIsland::VolcanicIsland::IsScene(event.instance_id())))
			always += Format(
			    R"({0}{"id": {1}, "disp_condition_type": 2, "disp_condition": [1], "disp_condition_para1": [0], "disp_condition_para2": [0],
			"disp_condition_para3": [0], "disp_condition_para4": [0], "disp_condition_para5": [0]})",
			    always.empty() ? "" : ",", event.id());
	return "[" + always + "]";
}

void MapLooksTest::OnEachScreen(const std::function<void(int scene, const NodeRef &map)> &look) {
	VolcanicIsland::VolcanicIsland::Instance->currentSceneID = MapIds::LastOfVolcano;
	for (int scene : Screens()) {
		// Made before Enter so that the scene is built from these rows, and kept until look has
		// returned.
		ChangedRows events(CSV::instance_event_def::ms_table, AllHerdsOf(scene));
		Enter(scene);
		game.Pass(0.7);
		Tidy();
		look(scene, OpenMap::Me->node->At("Image"));
	}
}

TEST_F(MapLooksTest, ASignShowsTheBeastBesideIt) {
	for (auto &sign : CSV::monster_nameplate::ms_table) {
		auto *herd = CSV::instance_event_def::Find(sign.id());
		// A sign carries the id of its event. Signs without an event, and events whose target is
		// no monster, are passed over.
		auto *beast = herd ? CSV::monster_def::Find(herd->event_target()) : nullptr;
		if (beast) EXPECT_EQ(sign.res_id(), beast->res_id()) << sign.id();
	}
}

TEST_F(MapLooksTest, EverythingOnASceneCanBeReachedAndStandsClearOfTheRest) {
	OnEachScreen([&](int scene, const NodeRef &map) {
		TakePicture(Format("scene-{0}", scene));
		// A name stands beside its picture, and may lie beneath something else; it must not cover that.
		std::vector<NodeRef> markers;
		for (auto &button : map->All<Button>())
			if (button->node->Visible() && button->node->name != "Name") markers.push_back(button->node);
		for (const NodeRef &marker : markers) {
			EXPECT_TRUE(CanBeReached(map, marker)) << scene << " " << marker->Path();
			// Compares each pair in world units. CanBeReached has shifted the whole picture by
			// now, but that moves all markers alike and leaves their distances as they were.
			for (const NodeRef &other : markers)
				EXPECT_TRUE(marker == other || Distance(marker->WorldPos(), other->WorldPos()) > 0.6f)
				    << marker->Path() << " " << other->Path();
		}
	});
	EXPECT_EQ(errors, std::vector<std::string>{});
}

/// Where something of that size lies on the scene's picture.
static Rect PlaceOn(const NodeRef &map, const NodeRef &node, Vec2 size) {
	// Going through the picture's own coordinates makes the result independent of how far it is
	// dragged. The node's position is taken as the middle: (100, 50) with size 40 by 20 gives a
	// box from (80, 40).
	Vec2 middle = map->ToWorld().Inverse().Apply(node->WorldPos());
	return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

static bool Meet(const Rect &a, const Rect &b) {
	// Strict comparisons, so boxes that merely touch do not meet: one from 0 to 10 and one from 10
	// to 20 are clear of each other.
	return a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
}

TEST_F(MapLooksTest, TheLineThatTellsWhenAHerdIsBackLiesBehindNoPicture) {
	OnEachScreen([&](int scene, const NodeRef &map) {
		for (const NodeRef &herd : map->At("MonsterList")->Children()) {
			auto line = herd->Find<Text>("Image/ReLiveTime");
			line->text = "Gone for now: 23h 59min of island time"; // longer than in Chinese
			// The box comes from the width the new text wants and the font size as height, not
			// from the node's own size, which need not fit the longer text.
			Rect written = PlaceOn(map, line->node, {line->PreferredWidth(), line->size});
			for (const NodeRef &widget : map->At("WidgetList")->Children()) {
				NodeRef picture = widget->At("Image");
				Vec2 size = picture->Size() * widget->scale.x * picture->scale.x;
				EXPECT_FALSE(picture->Visible() && Meet(written, PlaceOn(map, picture, size)))
				    << scene << " " << herd->name << " " << widget->name;
			}
		}
	});
}

TEST_F(MapLooksTest, TheMarksOfASceneAreItsTasks) {
	for (int id : Scenes()) {
		const auto &scene = *CSV::instance_def::Get(id);
		// Collected in table order, and the comparison with mark_event respects that order. A
		// scene whose first mark is 0 has no marks to compare, but still needs at least one task
		// in use.
		std::vector<int> events;
		for (auto &task : CSV::maintask_def::ms_table)
			if (task.goal_id() == id && task.is_use() == 1) events.push_back(task.type_para1());
		EXPECT_FALSE(events.empty()) << id << " can never be passed";
		if (scene.mark_event()[0] != 0) EXPECT_EQ(events, std::vector<int>(scene.mark_event())) << id;
	}
}

TEST_F(MapLooksTest, TheDialogsFitInEachLanguage) {
	// Gives the dialogs a mixture to show: passed scenes, events that are done and a task already
	// handed in. This has to happen before the map is entered and the dialogs are filled.
	Progress().PassSceneID = {1001, 1002, 1003};
	Happened().PuzzelEventStart = {2};
	for (int event : {9, 10}) ScenePassModule::EventPass(event);
	SceneTasks::HandIn(*MapInfoModule::FindSceneTask(1001, 1100100));
	Enter(MapIds::WorldMap);
	const Exhibit exhibits[] = {
	    {"SceneTaskPanel", "tasks", [] { SceneTaskPanel::Me->Init(1001); }},
	    {"SceneInfoPanel", "info", [] { SceneInfoPanel::Me->Init(1005); }},
	    {"ChapterSceneListPanel", "list", [] { ChapterSceneListPanel::Me->Init(1); }},
	    {"ExitPanel", "exit", [] { ExitPanel::Me->Init(1001); }},
	    {"ScenePassHintPanel", "passed", [] { ScenePassHintPanel::Me->Init(1001); }},
	};
	for (auto [width, height, language] : {std::tuple{1024, 768, 0}, {1920, 1080, 2}}) {
		UseScreen(width, height, language);
		game.Pass(1);
		Tidy();
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("maps-{0}-{1}", exhibit.name, language));
	}
}

} // namespace
