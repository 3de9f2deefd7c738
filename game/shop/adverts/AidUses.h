#pragma once

namespace CSV {
class aid_continue_def;
}

/// The ways to come by a help.
enum class AccessType { Diamond, Ad, Share, Shop };

/// How often a day each way gives each help.
class AidUses {
public:
	/// Forgets the uses of an earlier day.
	static void BeginDay();
	/// Below 0 without end; 0 for a way that is not offered.
	static int GetMaxTimes(const CSV::aid_continue_def &aid, AccessType way);
	/// Those that are left today; below 0 without end.
	static int GetHaveTimes(const CSV::aid_continue_def &aid, AccessType way);
	static void Count(const CSV::aid_continue_def &aid, AccessType way);
};
