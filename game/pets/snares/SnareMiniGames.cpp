/*
 * Opens the mini game that was drawn for an escaping pet and hands it its parameters and
 * callbacks. A win is wrapped so that it is also reported, while a loss is passed on as it is. The
 * caller gets the panel's name and can watch by it whether the game is still open.
 */
#include "game/pets/snares/SnareMiniGames.h"

#include "engine/base/Texts.h"
#include "game/modes/exploration/OutMapJigsawPanel.h"
#include "game/modes/minigames/CommonSudokuPanel.h"
#include "game/modes/minigames/CommonTurntablePanel.h"
#include "game/modes/minigames/RandomMazePanel.h"
#include "game/modes/minigames/ThreeConsumerGamePanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/world/riddles/boards/WaterPipePanel.h"
#include "tables/nine_cells_sudoku.h"

using namespace ThreeConsumerGames;

namespace {

using enum SnareResults::MiniGame::Type;

// Stands in the order of MiniGame::Type, which begins at 1: Turntable is 2 and finds entry 1. A
// new type needs its entry at the same place.
constexpr struct {
	const char *panel, *label;
} Games[] = {
    {"RandomMazePanel", "迷宫"},   {"CommonTurntablePanel", "转盘"}, {"ThreeConsumerGamePanel", "三消"},
    {"OutMapJigsawPanel", "拼图"}, {"CommonSudokuPanel", "数独"},    {"WaterPipePanel", "水管"},
};

} // namespace

std::string_view SnareMiniGames::Start(const SnareResults::MiniGame &game, Action win, Action lose) {
	// The type comes from a table, and one outside 1..6 would read beyond Games.
	if (game.type < RandomMaze || game.type > WaterPipes) return {};
	// The type is copied, since the game is only a reference and may be gone when the win comes.
	auto won = [win, type = game.type] {
		win();
		TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "小游戏胜利", Games[type - 1].label);
		if (type == Sudoku || type == WaterPipes) LoadPanel::ClosePanel(Games[type - 1].panel);
	};
	TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "小游戏进入", AsText(game.type));
	if (game.type == Turntable) {
		if (auto wheel = Open<MiniGame_Common::CommonTurntablePanel>())
			wheel->Init(game.para1, won, lose, game.winningSpin, game.spins);
	} else if (game.type == Tiles) {
		if (auto tiles = Open<ThreeConsumerGamePanel>())
			tiles->Init(game.para1, IntoType::解迷入口, won, game.para2, lose);
	} else if (game.type == RandomMaze) {
		if (auto maze = Open<Maze::RandomMazePanel>()) maze->Init(game.para1, game.para2, won, lose);
	} else if (game.type == Sudoku) {
		auto *row = CSV::nine_cells_sudoku::Get(game.para1);
		// Without a row no panel is opened, and the empty Ref skips Init.
		auto sums = row ? Open<MiniGame_Common::CommonSudokuPanel>() : Ref<MiniGame_Common::CommonSudokuPanel>();
		if (sums) sums->Init({row->sudoku().begin(), row->sudoku().end()}, game.para2, won, lose);
	} else if (game.type == WaterPipes) {
		if (auto pipes = Open<WaterPipePanel>()) pipes->Init(game.para1, won, game.para2, lose, true);
	} else if (auto jigsaw = Open<NewMap_2::OutMapJigsawPanel>()) {
		// Only Jigsaw is left here, after the range check and the branches above.
		jigsaw->Init(game.para1, won, NewMap_2::JigsawType::解迷, lose, game.para2);
	}
	// Given even when the panel did not open. The caller then finds no active panel of that name
	// and takes the game as lost.
	return Games[game.type - 1].panel;
}
