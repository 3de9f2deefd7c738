/*
 * Plays the assassin's event in two ways. While its panel has something to collect or to draw, a
 * round goes through the pages of the pass, the turntable and the packs; otherwise he works on an
 * unfinished task, which ends no round.
 */
#include "engine/base/Texts.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"

#include <algorithm>

using namespace Finger;

namespace {

constexpr char Main[] = "IslandAssassinMainPanel/";

IslandAssassin::IslandAssassin &Event() { return *IslandAssassin::IslandAssassin::Instance; }
bool CanDraw(int times) { return !Event().holidyDraw.Price(1).empty() && Event().holidyDraw.Price(times).AreMet(); }
const MainTaskInfo *Unfinished() {
	auto &tasks = Event().holidyTaskBook.tasks;
	auto task = std::ranges::find_if(tasks, [](auto &each) { return CanWorkOn(*each); });
	return task == tasks.end() ? nullptr : task->get();
}

void OpenPage(int page) { Tap(Format("{0}Tag/{1}", Main, page)); }
void CloseView() {
	if (See(std::string(Main) + "ReceiveAndView")) Tap(std::string(Main) + "ReceiveAndView/Ret");
	StayOn("IslandAssassinMainPanel");
}

void FollowPass() {
	const std::string pass = std::string(Main) + "LevelPass/";
	OpenPage(2);
	if (Event().holidyTaskBook.DayRewardIsCanReceive()) Tap(pass + "DayPack"), CloseView();
	if (Event().holidyTaskBook.HaveTaskFinish()) {
		Tap(pass + "Tasks");
		// Goes over a copy of the list, so that a tap which changes the tasks cannot upset the
		// loop.
		for (auto &task : Records<MainTaskInfo>(Event().holidyTaskBook.tasks))
			if (task->TaskState == MainTaskInfo::Done)
				Tap(Format("{0}Book/List/Viewport/Content/{1}/True", pass, task->TaskID));
		Tap(pass + "Book/Ret");
	}
	auto &book = Event().holidyTaskBook;
	// Level 3 with two entries in ReceiveLvs taps the free reward in row 3; with three entries
	// nothing is tapped.
	if (book.BookLv > int(book.ReceiveLvs.size())) {
		Tap(Format("{0}Levels/Viewport/Content/{1}/Free", pass, book.BookLv));
		CloseView();
	}
}

void Draw() {
	constexpr double LongestSpin = 20;
	OpenPage(1);
	// Tens come first, and singles use up the rest: if ten cost ten times one, means for 23 draws
	// go as two tens and three singles.
	for (int times : {10, 1})
		while (CanDraw(times)) {
			Tap(Format("{0}Turntable/Draw/{1}", Main, times));
			Do(Format("until {0}ReceiveAndView/All {1}", Main, LongestSpin));
			CloseView();
		}
}

} // namespace

bool Assassin::IsOffered() {
	return See("MainPanel/UpRight/IslandAssassin") &&
	       (!Event().IsLook || Event().holidyTaskBook.IsShowRedHint() || CanDraw(1) || Unfinished());
}

bool Assassin::Play(Player &player) {
	// Unfinished may give null, and is followed here unchecked. That holds only because IsOffered
	// was true just before: with the other three reasons gone, an unfinished task is the one that
	// remains.
	if (Event().IsLook && !Event().holidyTaskBook.IsShowRedHint() && !CanDraw(1))
		return player.WorkOn(*Unfinished()), false;
	Tap("MainPanel/UpRight/IslandAssassin");
	Do("until IslandAssassinMainPanel/Tag 20");
	FollowPass();
	Draw();
	OpenPage(3);
	while (TapDot(std::string(Main) + "Packs")) StayOn("IslandAssassinMainPanel");
	player.Note(Format("has reached level {0} of the assassin's pass", Event().holidyTaskBook.BookLv));
	Tap(std::string(Main) + "Ret");
	return true;
}

bool Assassin::IsGoalReached() {
	return !Event().holidyDraw.DrawRecord.empty() && !Event().holidyTaskBook.ReceiveLvs.empty();
}
