#pragma once

/// What may leave a box behind.
enum class GameEventType : int {
	战斗,
	砍伐,
	挖掘,
	采集,
	拾取,
	路途受伤,
	睡眠,
	首领挑战,
	迷失之地正常结算,
	迷失之地挑战boss,
	迷失之地事件boss,
	帮工历练,
	帮工试炼
};

/// Boxes that the player sometimes finds after a fight, a day's work or a sleep.
class BoxDropModule {
public:
	static void EventHappen(GameEventType eventType);
	/// Rolls whether a row of box_drop gives a box, and opens it.
	static void ShowBoxDrop(int wayID);
};
