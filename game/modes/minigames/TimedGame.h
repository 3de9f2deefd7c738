#pragma once

#include "engine/ui/Panel.h"

#include <functional>

/// A small game that somebody has opened. He hears once how it ended, however that came about. There may be a limit of
/// time; when it is reached, the player is offered more.
class TimedGame : public Panel {
public:
	using Action = std::function<void()>;

	/// 0 before its time runs, then 1, and one more each time that more was paid for.
	int Begun() const { return begun; }
	/// Asks about a pet that has run, and is lost with the game.
	static void AskToLetGo(Action agreed);

protected:
	/// Seconds, or 0 for no limit. Both actions may be empty.
	void Await(Action won, int limitTime, Action lost);
	bool HearsOfWin() const { return bool(won); }
	bool HearsOfLoss() const { return bool(lost); }
	/// From now on the time runs, and is shown in that text.
	void StartClock(std::string_view text);
	void StopClock() { Stop("clock"); }
	/// Time does not count while the game is held up.
	void Hold(bool on);

	/// Tells the opener, and leaves the screen open.
	void Won();
	/// Given up, or out of time: tells the opener and closes.
	virtual void Leave();
	/// The player's way out. Whoever would lose something by it is asked first.
	void AskToLeave();
	/// The text that asks him, or 0. Against the clock he plays for a pet that has run.
	virtual int WhatIsLost() const;

private:
	Task Countdown();
	void ShowTime(double left);
	void OverTime();
	/// The action, once; from then on the opener has heard all there is to hear.
	Action Tell(Action TimedGame::*outcome);

	Action won, lost;
	Ref<Text> time;
	int begun = 0;
	double limit = 0, endTime = 0; ///< the second in game time
	double heldSince = 0;
};
