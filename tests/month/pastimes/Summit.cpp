/*
 * Takes him through the week of the cup: he enters on Monday or Tuesday and fights on the evenings
 * from Wednesday to Saturday. IsOffered decides from the day and the state of the cup whether a
 * visit is worthwhile, and Play goes to its screen and presses the one button that serves both
 * purposes. On an evening of battles, Fight then stays until the last of them is settled.
 */
#include "game/app/text/TimeFormat.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/PeakPVPData.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

// Wednesday is 3, so the range up to Saturday takes in Thursday and Friday without naming them.
enum Weekday : int { Monday = 1, Tuesday, Wednesday, Saturday = 6 };
constexpr char MyMatch[] = "PeakPVPPanel/Content/RightButton/MyMatch";

PeakPVP::PeakPVP &Cup() { return *PeakPVP::PeakPVP::Instance; }
bool HasEntered() { return Cup().enrollInfo.isEnroll; }
bool IsEveningOfBattles() {
	int day = TimeFormat::GetNowWeeks();
	return day >= Wednesday && day <= Saturday;
}

bool IsTimeOfEntry() {
	int day = TimeFormat::GetNowWeeks();
	return day == Monday || day == Tuesday;
}

/// Until his last battle of the evening has been settled.
void Fight(Player &player) {
	constexpr double LongestEvening = 3600;
	constexpr const char *Buttons[] = {"PeakPVPSquarePanel/FightBtn", "PeakPVPSettlePanel/Normal/Button",
	                                   "SmallHintPanel/True"};
	bool hasFought = false;
	for (double end = Clock::Date() + LongestEvening; Clock::Date() < end; Pass(1)) {
		using Info = PeakPVP::PeakPVPBaseInfo;
		int state = Cup().peakPVPBaseInfo.state;
		// Before his first battle the state may look just as it does after the last one, so
		// hasFought has to be true before he may leave.
		if (hasFought && state != Info::Battles && state != Info::Preparation && Screens::TopDialog() == "PeakPVPPanel")
			return player.Note("has had his battles for this evening");
		// At most one button a round, the first that is visible; after a second he looks at the
		// screen afresh.
		for (const char *button : Buttons) {
			if (!See(button)) continue;
			if (button == Buttons[0]) player.fights++, hasFought = true;
			Tap(button);
			break;
		}
	}
	throw Interrupted("the evening on the Summit does not end");
}

} // namespace

bool Summit::IsOffered() {
	constexpr int SceneBefore = 1008;
	if (!WorldRecords::IsPassed(SceneBefore) || !Arena::IsGoalReached()) return false;
	// Until the cup has its data, nobody can tell whether he has entered, so he goes there to find
	// out.
	bool isKnown = Cup().IsReady(); // he has looked since the program began
	if (IsEveningOfBattles()) return !isKnown || (HasEntered() && !Cup().myPeakPVPInfo.eliminate);
	return IsTimeOfEntry() && (!isKnown || !HasEntered());
}

bool Summit::IsUrgent() { return IsEveningOfBattles() && IsOffered(); }

bool Summit::Play(Player &player) {
	if (player.Recover() || player.GoTo(MapIds::Home)) return false;
	Tap("HomeFunctionPanel/Image/PeakPVP");
	Do("until PeakPVPPanel 20");
	StayOn("PeakPVPPanel");
	// Outside the evenings of battles, entering is all there is to do.
	if (!IsEveningOfBattles() && HasEntered()) throw EnoughForToday("he is in the cup");
	constexpr double UntilEight = 20 * 60; // he can get ready some minutes before
	// Without this wait, a visit that starts early would end at the next line for want of the
	// button.
	if (IsEveningOfBattles() && HasEntered()) WaitFor([] { return bool(See(MyMatch)); }, UntilEight);
	if (!See(MyMatch)) throw EnoughForToday("there is nothing to do on the Summit");
	Tap(MyMatch);
	StayOn("PeakPVPPanel");
	if (IsEveningOfBattles()) {
		// The tap above was to get him ready; if it has not, there is no battle to wait for.
		if (!Cup().enrollInfo.isPreparation) throw EnoughForToday("he is not fit for the Summit");
		return Fight(player), true;
	}
	// Asked again after the tap, and this time it tells whether the entry has worked.
	if (!HasEntered()) throw EnoughForToday("he cannot enter the cup");
	player.Note("enters the cup");
	return true;
}

bool Summit::IsGoalReached() { return PeakPVP::PeakPVPData::Instance->historyHighestRank > 0; }
