#include "game/pets/snares/SnareMiniGames.h"

#include "engine/base/Texts.h"
#include "game/app/NotYet.h"
#include "game/modes/minigames/CommonTurntablePanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/world/riddles/boards/WaterPipePanel.h"

namespace {

enum Type { Maze = 1, Turntable, Tiles, Jigsaw, Sudoku, WaterPipes };

constexpr struct {
	const char *panel, *label;
} Games[] = {
    {"RandomMazePanel", "迷宫"},   {"CommonTurntablePanel", "转盘"}, {"ThreeConsumerGamePanel", "三消"},
    {"OutMapJigsawPanel", "拼图"}, {"CommonSudokuPanel", "数独"},    {"WaterPipePanel", "水管"},
};

} // namespace

std::string_view SnareMiniGames::Start(const SnareResults::MiniGame &game, Action win, Action lose) {
	if (game.type < Maze || game.type > WaterPipes) return {};
	auto won = [win, type = game.type] {
		win();
		TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "小游戏胜利", Games[type - 1].label);
		if (type == Sudoku || type == WaterPipes) LoadPanel::ClosePanel(Games[type - 1].panel);
	};
	TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "小游戏进入", AsText(game.type));
	if (game.type == Turntable) {
		if (auto wheel = Open<MiniGame_Common::CommonTurntablePanel>()) wheel->Init(game.para1, won, lose);
	} else if (game.type == WaterPipes) {
		if (auto pipes = Open<WaterPipePanel>()) pipes->Init(game.para1, won, game.para2, lose, true);
	} else {
		NotYet(); // each of the others takes its level from para1, its seconds from para2, and both actions
	}
	return Games[game.type - 1].panel;
}
