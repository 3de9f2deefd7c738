/*
 * Goes round the festival's dotted tabs, takes what their pages offer and fights a beast when one
 * is there. Without a dot on the main screen the player works on the first unlocked task instead;
 * `IsOffered` must have held just before, as it is what ensures that there is one. The id from
 * `Beasts` ties the fights to their rewards and to the goal.
 */
#include "engine/base/Texts.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/holiday/FestivalChallenge.h"
#include "game/modes/festivals/holiday/FestivalTasks.h"
#include "game/save/GameInfoData.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"

using namespace Finger;
using Type = FestivalActivitiesType;

namespace {

constexpr char Dot[] = "MainPanel/UpLeft/Festival/RedPoint";
Festival &Record() { return *GameInfoData::Me->festival; }
int Beasts() { return FestivalModule::GetHolidyActShopID(int(Type::挑战)); }

/// Against the beast that the open page proposes.
void FightBeast(Player &player) {
	Tap("FestivalPanel/Fight/Fight");
	player.fights++;
	Screens::AcceptChallenge();
	WaitFor([] { return See("FightEventPanel/Ret") || See("FightEventPanel/Fail"); }, 300);
	player.Note(See("FightEventPanel/Ret") ? "sees a beast of the festival home" : "is seen home by a beast");
	StayOn("FestivalPanel");
}

/// Takes and does what has a dot on the page of that tab.
void Visit(Player &player, const std::string &tab) {
	constexpr int MostTaps = 20;
	constexpr double LongestSpin = 20;
	Tap("FestivalPanel/Tabs/Viewport/Content/" + tab);
	// The tab's name begins with the number of its type: one that starts with 3 gives `Type(3)`,
	// whatever follows.
	Type type = Type(ToInt(tab.substr(0, 1)));
	if (type == Type::挑战 && FestivalModule::IsHaveFightUnit(Beasts())) FightBeast(player);
	for (const char *page : {"Shop", "Trade", "Fight", "Task", "Wheel"})
		for (int taps = 0; taps < MostTaps && TapDot(std::string("FestivalPanel/") + page); taps++) {
			if (type == Type::抽奖) Pass(LongestSpin);
			StayOn("FestivalPanel");
			// Leaves this page, not the tab, once no beast's reward waits, even if a dot still
			// shows.
			if (type == Type::挑战 && !FestivalModule::IsHaveFightReward(Beasts())) break;
		}
}

} // namespace

bool Festivals::IsOffered() {
	return See("MainPanel/UpLeft/Festival") &&
	       (See(Dot) || FirstUnfinished(Record().FestivalTaskDic, FestivalTasks::IsUnlocked));
}

bool Festivals::Play(Player &player) {
	if (!See(Dot)) return player.WorkOn(*FirstUnfinished(Record().FestivalTaskDic, FestivalTasks::IsUnlocked)), false;
	// Comes before the panel is opened; when no beast waits, recovery is skipped.
	if (FestivalModule::IsHaveFightUnit(Beasts()) && player.Recover()) return false;
	Tap("MainPanel/UpLeft/Festival");
	Do("until FestivalPanel/Tabs 20");
	std::vector<std::string> tabs;
	// Names are copied before the first visit, so dots that go out or light up on the way do not
	// change the round.
	for (const NodeRef &tab : Dotted("FestivalPanel/Tabs")) tabs.push_back(tab->name);
	for (const std::string &tab : tabs) Visit(player, tab);
	Tap("FestivalPanel/Ret");
	player.Note("has been to the festival");
	return true;
}

/// A beast has gone home, and its thanks are taken.
bool Festivals::IsGoalReached() { return FestivalChallenge(Beasts()).State(0) == FestivalChallenge::Rewarded; }
