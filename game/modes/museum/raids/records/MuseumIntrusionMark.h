#pragma once

#include "game/modes/museum/reports/MuseumRules.h"

namespace Museum {

/// The marks that raiders left on a museum. While they last, they lower its collection value.
class MuseumIntrusionMark {
public:
	struct IntrusionMark {
		int index = 0; ///< from 1 to 10
		int userID = 0;
		std::string nickname;
		int64_t startTime = 0; ///< the service's millisecond
		int time = 0;          ///< minutes

		int64_t GetSurplusTime() const { return SecondsLeft(startTime, time * int64_t(60)); }
		std::string GetSurplusTimeString() const { return ClockText(GetSurplusTime(), true); }
	};

	OrderedMap<int, IntrusionMark> intrusionMarkDic; ///< by index

	/// Reads all marks: texts of raider, name, start and minutes, such as "77_a_b_5000_30", by their index.
	void Init(const Json &marks);
	/// Replaces one of that index. False for a text that says no such thing.
	bool AddIntrusionMark(int index, std::string_view info);
	void DeleteIntrusionMark(int index) { intrusionMarkDic.Erase(index); }
	/// Forgets those whose time is over.
	void Update();
	/// What those that are left take off the collection value.
	int GetReduceScore();
};

}
