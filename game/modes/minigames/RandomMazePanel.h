#pragma once

#include "game/modes/minigames/MazeScreen.h"
#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class maze_random_def;
}

namespace Maze {

/// A maze that is new each time, with finds along the way and a way out at the upper edge.
class RandomMazePanel : public Dialog<RandomMazePanel, MazeScreen> {
public:
	/// A row of maze_random_def, and seconds for it, or 0.
	void Init(int MazeID, int limitTime, Action action, Action failCallBack);

	void Created() override;

private:
	void FillGrid(const CSV::maze_random_def &row);
	void EventDelivery(const CSV::maze_random_def &row, const std::vector<Coordinate> &rooms);
	void EventTrigger(MazeBoxData &box) override;
	void OfferFind(int dropID, std::function<void()> taken) const;
	void Finish();
};

} // namespace Maze
