#pragma once

#include "game/modes/expedition/Coordinate.h"
#include "game/modes/minigames/TimedGame.h"

class Rocker;
class Scroll;

namespace Maze {

/// What a cell of a maze is. `maze_def` gives these numbers.
enum BoxType : int { Floor, Wall, Start, Exit, Event, Widget, Door };

struct MazeBoxData {
	int x = 0, y = 0;
	int BoxType = Floor;
	int BoxEventPara = 0; ///< the event, the element or the kind of door
	bool IsShow = false;  ///< an event or element that can be seen from afar
};

/// A maze that is walked with the joystick, one cell after the other. The view follows the player, and can come nearer.
class MazeScreen : public TimedGame {
public:
	void Created() override;
	void Frame() override;

	const MazeBoxData *Box(Coordinate cell) const;
	Coordinate GetLocation() const { return location; }
	/// Whether one is open without an expedition around it, so that its finds go into the backpack.
	static bool IsPlayedNearHome();

protected:
	/// All floor.
	void InitGrid(int columns, int rows);
	MazeBoxData *BoxAt(Coordinate cell);
	/// Draws what there is, and puts the player onto the start.
	void CreateMaze();
	/// None where nothing is drawn.
	NodeRef Item(const MazeBoxData &box) const;
	/// Its event is over: it is floor from now on.
	void Clear(MazeBoxData &box);
	void ReturnTo(Coordinate cell);
	/// `nearness` 1 shows the whole maze.
	void SetMazeSize(float nearness);

	/// The player has come there.
	virtual void EventTrigger(MazeBoxData &box) = 0;
	/// Fights what lies there, or takes it. `won` hears whether it was a fight, as soon as what it brings is the
	/// player's, though a window still tells of it. False for no such event. Whoever turns away from a fight stands
	/// before it again.
	bool RunEvent(int eventID, std::function<void(bool wasFight)> won);

	std::vector<MazeBoxData> boxes;   ///< row by row
	Coordinate oldLocation, location; ///< the cell before the present one; they differ on a closed door

private:
	void Walk(Vec2 direction);
	void Moving();
	void Follow();
	Vec2 GetBoxPosition(Coordinate cell) const;
	void AddItem(const MazeBoxData &box);

	int width = 0, height = 0;
	Ref<Rocker> rocker;
	NodeRef player;
	Coordinate target, cameFrom;
	bool isMoving = false;
	bool isHeldUp = false; ///< something has happened: the joystick must be let go first
	float mapSize = 1;
};

} // namespace Maze
