#pragma once

/// What may leave a box behind.
enum class GameEventType : int {
	战斗,             ///< a fight with a herd
	砍伐,             ///< felling
	挖掘,             ///< digging
	采集,             ///< cutting plants
	拾取,             ///< picking something up
	路途受伤,         ///< an accident on the way
	睡眠,             ///< a sleep
	首领挑战,         ///< the world boss
	迷失之地正常结算, ///< an exploration of the Lost Land that came to its end
	迷失之地挑战boss, ///< a camp of the Lost Land
	迷失之地事件boss, ///< an event of the Lost Land
	帮工历练,         ///< the handymen's giant boss
	帮工试炼          ///< their trial
};

/// Boxes that the player sometimes finds after a fight, a day's work or a sleep.
class BoxDropModule {
public:
	static void EventHappen(GameEventType eventType);
	/// Rolls whether a row of box_drop gives a box, and opens it.
	static void ShowBoxDrop(int wayID);
};
