#pragma once

#include "game/items/PropInfo.h"

#include <memory>
#include <string>
#include <vector>

namespace CSV {
class tar_pits_event;
}
struct MonsterInfo;

/// What the suit comes upon, once it is deeper than that: fights, finds, places that it must break through, and things
/// to gather for some minutes, one at a time. Part of ArmorMiningModule.
class MiningEvents {
public:
	enum Kind { Fight = 1, Reward, BreaksThrough, Gathering };

	static const CSV::tar_pits_event *Row(int EventID);
	static bool IsFinished(int EventID);
	/// Those that are open, in the order of the table.
	static std::vector<int> GetMiningEventList();
	static bool IsHaveEvent() { return !GetMiningEventList().empty(); }
	/// Whether that one closes the present layer, or has something to fetch.
	static bool IsUrgent(int EventID);
	/// The monster of a fight; null when there is none.
	static std::shared_ptr<MonsterInfo> Opponent(int EventID);

	/// A fight was lost: it cannot be tried again for a while.
	static void EventFail(int EventID);
	/// Seconds until it can; 0 or below when it can be tried now.
	static double GetFailNowCDTime(int EventID);

	/// Gives the reward of one that asks for nothing.
	static void Claim(int EventID);
	/// The chance to break through, in percent; and the attempt. Who fails breaks the suit.
	static int BreakThroughChance(int EventID);
	static bool BreakThrough(int EventID);

	static bool IsGathering(int EventID);
	static void MiningEvent4Start(int EventID);
	/// Seconds that gathering takes, or that are left of it.
	static double GetEvent4NeedTime(int EventID);
	static int GetMiningEvent4FinishNum(int EventID);
	/// Gives what was gathered, when the time is over. False before that.
	static bool UpdateEvent4State();
	/// Some suits shorten these waits. Called before another is worn, this keeps those that are over as they are.
	static void KeepDone();
};
