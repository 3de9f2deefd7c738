#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/minigames/MazeScreen.h"
#include "game/shop/adverts/AdDropPanel.h"

#include <algorithm>
#include <map>

namespace {

using Maze::MazeScreen;

/// The cells from the player to a goal, over what lies about and past all doors. Empty when there is no way.
std::vector<Coordinate> WayTo(const MazeScreen &maze, Coordinate goal) {
	std::map<Coordinate, Coordinate> from{{maze.GetLocation(), maze.GetLocation()}};
	std::vector<Coordinate> reached{maze.GetLocation()};
	for (size_t i = 0; i < reached.size() && !from.contains(goal); i++)
		for (Coordinate step : {Coordinate{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
			Coordinate next{reached[i].x + step.x, reached[i].y + step.y};
			auto *box = maze.Box(next);
			bool isFree = box && ((box->BoxType != Maze::Wall && box->BoxType != Maze::Door) || next == goal);
			if (isFree && from.emplace(next, reached[i]).second) reached.push_back(next);
		}
	std::vector<Coordinate> way;
	for (Coordinate cell = goal; from.contains(cell) && cell != maze.GetLocation(); cell = from[cell])
		way.push_back(cell);
	std::ranges::reverse(way);
	return way;
}

Coordinate ExitOf(const MazeScreen &maze) {
	for (int y = 0; maze.Box({0, y}); y++)
		for (int x = 0; maze.Box({x, y}); x++)
			if (maze.Box({x, y})->BoxType == Maze::Exit) return {x, y};
	return Coordinate::none;
}

/// Pushes the joystick towards a cell beside the player until he is there.
std::optional<std::string> Step(PlayHand &hand, MazeScreen &screen, Coordinate cell) {
	constexpr int MostSteps = 100;
	Ref<MazeScreen> maze(&screen);
	Coordinate from = maze->GetLocation();
	Vec2 middle = Canvas::ToScreen(maze->node->At("Content/Rocker")->WorldPos());
	Vec2 push = Vec2{float(cell.x - from.x), float(cell.y - from.y)} * Canvas::Scale();
	Input::Press(middle);
	for (float distance : {20.0f, 60.0f}) { // the first only begins the drag
		hand.Do("wait 0.02");
		Input::Move(middle + push * distance);
	}
	// He goes on to the next cell by himself, and no further.
	int steps = 0;
	NodeRef player = maze->node->At("Content/Scroll View/Viewport/Content/Box/Player");
	Vec3 place = player->LocalPos();
	while (maze && player->LocalPos() == place && steps++ < MostSteps) hand.Do("wait 0.02");
	Input::Release();
	while (maze && maze->GetLocation() == from && steps++ < MostSteps) hand.Do("wait 0.02");
	hand.Do("wait 0.02");
	return steps > MostSteps ? Format("stuck at {0}", from.Text()) : std::optional<std::string>();
}

/// `maze MazePanel`: walks to the way out with the joystick; `maze MazePanel 3 4` to that cell. It leaves the finds of
/// a random maze alone.
std::optional<std::string> WalkMaze(PlayHand &hand, std::string_view arguments) {
	auto words = Split(Trim(arguments), " ");
	NodeRef panel = Canvas::Node()->Child(words[0]);
	auto maze = panel ? panel->Get<MazeScreen>() : Ref<MazeScreen>();
	if (!maze) return "no maze";
	Coordinate goal = words.size() < 3 ? ExitOf(*maze) : Coordinate{ToInt(words[1]), ToInt(words[2])};
	auto way = WayTo(*maze, goal);
	if (way.empty()) return "no way leads there";
	for (Coordinate cell : way) {
		if (auto problem = Step(hand, *maze, cell)) return problem;
		if (AdDropPanel::Me) hand.Do("tap AdDropPanel/Ret");
		if (!maze) break;
	}
	return hand.Do("wait 0.3");
}

const bool mazeTaught = PlayHand::Teach("maze", WalkMaze);

} // namespace
