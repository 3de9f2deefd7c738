/*
 * Runs a maze that is dug anew each time from a table row with its size and its events. Init fills
 * the grid, has the base class draw it, and starts the clock last. When the player reaches a cell
 * that matters, EventTrigger either ends the game at the exit or plays the event there, and the
 * cell turns into floor once that is over.
 */
#include "game/modes/minigames/RandomMazePanel.h"

#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/minigames/maze/Maze.h"
#include "game/shop/adverts/AdDropPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "tables/maze_random_def.h"
#include "tables/survive_instance_event.h"

namespace Maze {

COMPONENT_NAME(RandomMazePanel)
SCREEN(RandomMazePanel, .hidesHealth = true)

namespace {
enum : int { Rules = 3378, FoundOnTheWay = 3389, ForAnAdvert = 3390 };
}

void RandomMazePanel::Created() {
	MazeScreen::Created();
	OnClick("Content/Ret", &RandomMazePanel::AskToLeave);
	OnClick("Content/Help", [] {
		if (auto help = Open<LongHintPanel>()) help->Init(Word(Words::Note), Word(Rules));
	});
}

void RandomMazePanel::Init(int MazeID, int limitTime, Action action, Action failCallBack) {
	Await(std::move(action), limitTime, std::move(failCallBack));
	auto *row = CSV::maze_random_def::Get(MazeID);
	if (!row) return Leave();
	FillGrid(*row);
	CreateMaze();
	StartClock("Content/Time");
}

void RandomMazePanel::FillGrid(const CSV::maze_random_def &row) {
	int width = row.column(), height = row.row();
	// A maze of 21 by 15 starts at {1, 6} and is left at {19, 14}.
	Coordinate start{1, height / 2 - 1}, exit{width - 2, height - 1};
	Maze maze(width, height, start, exit);
	InitGrid(width, height);
	for (MazeBoxData &box : boxes) {
		// The cells above and below the start and the one before the exit are open whatever the
		// maze says, so that neither end is walled in.
		bool isBesideStart = box.x == start.x && std::abs(box.y - start.y) == 1;
		bool isBelowExit = box.x == exit.x && box.y == exit.y - 1;
		bool isOpen = maze.IsOpen({box.x, box.y}) || isBesideStart || isBelowExit;
		box.BoxType = isOpen ? Floor : Wall;
	}
	BoxAt(start)->BoxType = Start;
	BoxAt(exit)->BoxType = Exit;
	EventDelivery(row, maze.PathPoints());
}

/// They lie along the first half of the way that the maze was dug in, and never on the start.
void RandomMazePanel::EventDelivery(const CSV::maze_random_def &row, const std::vector<Coordinate> &rooms) {
	// With 40 rooms and 4 events the step is 40 / 8 = 5, and they lie in rooms 5, 10, 15 and 20.
	// The lower bound of 1 keeps two events from sharing a room in a short maze.
	int count = row.box_event().size(), step = count ? std::max(int(rooms.size()) / (2 * count), 1) : 0;
	for (int i = 0; i < count; i++) {
		size_t room = size_t(i + 1) * size_t(step);
		if (room >= rooms.size()) return Log::Error("random maze {0} has more events than rooms", row.id());
		MazeBoxData &box = *BoxAt(rooms[room]);
		box.BoxType = Event;
		box.BoxEventPara = row.box_event()[i];
		box.IsShow = row.box_event_isshow()[i] == 1;
	}
}

void RandomMazePanel::EventTrigger(MazeBoxData &box) {
	constexpr int Reward = 16; // an event_type
	if (box.BoxType == Exit) return Finish();
	// This may run after the call has returned, so it keeps the cell's place and looks the box up
	// again, and does nothing if the panel is gone.
	auto over = [self = Ref(this), cell = location] {
		if (self) self->Clear(*self->BoxAt(cell));
	};
	auto *event = CSV::survive_instance_event::Get(box.BoxEventPara);
	if (event && event->event_type() == Reward)
		OfferFind(event->drop_id(), over);
	else
		RunEvent(box.BoxEventPara, [over](bool) { over(); });
}

void RandomMazePanel::OfferFind(int dropID, std::function<void()> taken) const {
	if (auto offer = Open<AdDropPanel>())
		offer->Init(DropModule::AnalysisDrop_3(dropID, 1), Word(FoundOnTheWay), Word(ForAnAdvert), std::move(taken));
}

void RandomMazePanel::Finish() {
	constexpr int Relic = 2;
	NewMap_2::LavaMap::LavaRelicManager::Instance->FinishRelic(Relic);
	LoadPanel::ClosePanel(node);
	Won();
}

} // namespace Maze
