/*
 * Plays the map editor with pointer and taps, then reads the saved file back and compares it with
 * the one from before. A second test writes damaged files and enters the causeway with each. Both
 * change the map file on disk, so OwnData has to be declared before Game: the game then loads from
 * the writable folder and is gone before the path is set back.
 */
#include "engine/files/Files.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/expedition/causeway/HexMapFile.h"
#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/ui/LoadPanel.h"
#include "game/world/MapJumpModule.h"
#include "tests/Game.h"

#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>

namespace {

/// What the game came with, in a folder in which the editor may write.
struct OwnData {
	OwnData() {
		// The other entries can be links because nothing writes to them. A write through a link
		// would change the packaged file itself, so MapData_1 is left out here and gets a real
		// copy.
		for (const auto &entry : std::filesystem::directory_iterator(Paths::Packaged()))
			if (entry.path().filename() != "MapData_1")
				std::filesystem::create_symlink(entry.path(), folder.path + "/" + entry.path().filename().string());
		std::filesystem::copy_file(Paths::Packaged() + "/MapData_1", folder.path + "/MapData_1");
		Paths::SetPackaged(folder.path);
	}
	// The body runs before the members are destroyed, so Paths no longer names the folder when
	// that object goes.
	~OwnData() { Paths::SetPackaged(""); }
	TempFolder folder;
};

// The panel must be open: GetPos gives a place within the Map node, which has to go through that
// node's world transform before it becomes a point on the screen.
Vec2 PlaceOf(Coordinate box) {
	NodeRef map = LoadPanel::GetPanelTrans("HexMapEditor")->Child("Map");
	return Canvas::ToScreen(map->ToWorld().Apply(HexagonMap::Me->GetPos(box)));
}

void Click(Vec2 screen) {
	Input::Press(screen);
	Game::Pass(0.1);
	Input::Release();
	Game::Pass(0.1);
}

bool Blocks(const HexMapFile &file, Coordinate box) {
	// Compares text, so a box that the file spells like 3_4 is not found by this.
	return std::ranges::find(file.ObstaclesNodeList, HexagonMap::BoxText(box)) != file.ObstaclesNodeList.end();
}

TEST(MapDataEditors, PaintPlaceRemoveAndSave) {
	OwnData data;
	Game game;
	game.Begin("ashore");
	LoadPanel::AddPanel("HexMapEditor");
	Game::Pass(0.2);
	HexMapFile before = HexMapFile::Read();
	constexpr Coordinate Free{11, 11}, Next{11, 10}, Crabs{13, 9};
	ASSERT_FALSE(Blocks(before, Free) || Blocks(before, Next));

	Input::Press(PlaceOf(Free));
	Game::Pass(0.1);
	Input::Move(PlaceOf(Next));
	Game::Pass(0.1);
	Input::Release();
	Game::Pass(0.1);

	Input::Move(PlaceOf(Crabs) + Vec2{0, 10});
	Input::PressKey(KeyCode::SecondButton, true);
	Game::Pass(0.1);
	Input::PressKey(KeyCode::SecondButton, false);

	constexpr Coordinate Gulls{12, 12};
	PlayHand hand;
	const std::string side = "HexMapEditor/EditorUI/", list = side + "ObjectsList/";
	for (const std::string &tap :
	     {side + "Model", list + "Type/Button", list + "Type/Button/List/1", list + "OBJType/Button",
	      list + "OBJType/Button/List/2", "[" + list + "Scroll View/Viewport/Content/701505]"})
		EXPECT_EQ(hand.Do("tap " + tap), std::nullopt) << tap;
	Click(PlaceOf(Gulls));
	constexpr Coordinate Rock{10, 12};
	ASSERT_FALSE(Blocks(before, Rock));
	for (const std::string &tap :
	     {side + "Model", list + "OBJType/Button/List/1", "[" + list + "Scroll View/Viewport/Content/701551]"})
		EXPECT_EQ(hand.Do("tap " + tap), std::nullopt) << tap;
	Click(PlaceOf(Rock));
	EXPECT_EQ(hand.Do("tap " + side + "Save"), std::nullopt);
	HexMapFile after = HexMapFile::Read();
	EXPECT_TRUE(Blocks(after, Free) && Blocks(after, Next)) << "a stroke paints every box that it touches";
	EXPECT_TRUE(Blocks(after, Rock)) << "the rock lies in the way";
	// Three more: the two boxes of the stroke and the one under the rock.
	EXPECT_EQ(after.ObstaclesNodeList.size(), before.ObstaclesNodeList.size() + 3);
	EXPECT_EQ(after.SundriesList.size(), before.SundriesList.size() + 1);
	EXPECT_EQ(after.EventList.size(), before.EventList.size()) << "no crabs, but gulls";
	// Comparing the two truths checks both ways: the gulls have no row yet, and each other entry
	// must still find its own.
	for (const auto &entry : after.EventList) // new ones get their row of the table later
		EXPECT_EQ(entry->GetMapDataID() == 0, entry->BoxPostion == HexagonMap::BoxText(Gulls)) << entry->Name;
}

TEST(HexMapFiles, LoseNothingButWhatIsDamaged) {
	OwnData data;
	Game game;
	game.Begin("causeway");
	// The numbers are what Read must keep. A value of the wrong kind costs only itself: with 7 for
	// EventList, both obstacles still stay, even the unreadable "?". The last text needs R"x(
	// because its box ends in )" and would close a plain raw string.
	const struct {
		std::string content;
		size_t obstacles, events;
	} Cases[] = {
	    {"", 0, 0},
	    {"\n", 0, 0},
	    {"\n[1, 2", 0, 0},
	    {"no map at all", 0, 0},
	    {R"({"ObstaclesNodeList": ["3_4", "?"], "EventList": 7, "SundriesList": [5, {"Name": {}, "BoxPostion": 3}]})",
	     2, 0},
	    {"\n"
	     R"x({"EventList": [{"Name": "1", "BoxPostion": "(900.00, -7.00)", "Num": -1}, {"Name": "701504", "Num": "x"}]})x",
	     0, 1},
	};
	for (const auto &[content, obstacles, events] : Cases) {
		Files::Write(HexMapFile::Path(), content);
		HexMapFile file = HexMapFile::Read();
		EXPECT_EQ(file.ObstaclesNodeList.size(), obstacles) << content;
		EXPECT_EQ(file.EventList.size(), events) << content;
		MapJumpModule::MapJump(3, CausewayVisit::Causeway);
		Game::Pass(0.2);
		ASSERT_TRUE(NewSceneMapPanel_Backup::Me) << content;
		EXPECT_TRUE(NewSceneMapPanel_Backup::Me->GetWightPostion(701502)) << "the way out is no part of the file";
	}
}

} // namespace
