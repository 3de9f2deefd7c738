#pragma once

#include "game/modes/minigames/MazeScreen.h"
#include "game/ui/dialogs/Dialog.h"

#include <string>
#include <vector>

namespace Maze {

/// A maze made by hand, with events, map elements and doors that open to one side only. What is done in it stays done,
/// but the doors of maze 1 close again when the player leaves. That one belongs to the second relic of the lava map;
/// maze 2 lies in the valley, and is seen from near by.
class MazePanel : public Dialog<MazePanel, MazeScreen> {
public:
	/// A row of maze_def. `action` runs when the player has come out at the other end.
	void Init(int MazeID, Action action);

	void Created() override;
	void Frame() override;

private:
	void FillGrid();
	void EventTrigger(MazeBoxData &box) override;
	void RunEventOf(const MazeBoxData &box);
	void EnterExit();
	bool HoldsMore() const;
	void EnterDoor(MazeBoxData &box);
	/// The player goes back to the cell that he came from when he does not want to.
	void Ask(int question, std::function<void()> goOn);
	bool IsCanPassDoor(int kind) const;
	void OnClickWidget(const MazeBoxData &box);
	void ShowWidgets();
	void Finish();

	std::vector<std::string> &FinishEvents() const;
	bool IsFinished(const MazeBoxData &box) const;
	void Complete(MazeBoxData &box);

	int mazeID = 0;
};

} // namespace Maze
