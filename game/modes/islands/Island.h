#pragma once

#include "engine/base/Json.h"

#include <string>
#include <vector>

namespace CSV {
class island_def;
}

namespace IslandsPlunder {

/// The service's milliseconds as seconds of the game's calendar. What lies ahead counts as now.
double CalendarTime(const Json &milliseconds);

/// One island of one channel, as the game service told it last. Screens hold it, and see it change.
class Island {
public:
	static constexpr int Nobody = -1;

	int id = 0;            ///< channel × 1000 + row of island_def
	int plunderUserID = 0; ///< who holds it
	std::string plunderNickname; ///< perhaps in all languages, as are all names of the islands
	Json plunderHead;        ///< his "head" and "headRing"; null when not told
	Json battleFormation;    ///< his line-up; null when not told
	Json stageData;          ///< his run in the special waters; null for none
	double plunderTime = 0;  ///< since when, on the game's calendar
	int occupyingUserID = 0; ///< who is fighting for it right now
	double occupyStartTime = 0;
	int combat = 0; ///< the holder's strength, in the special waters his time in milliseconds; -1 when not told
	int channel = 0;
	std::vector<Json> candidate; ///< who waits for it, in their order
	bool isAwaited = false;      ///< the player has fought for it, and nobody knows yet what the service says to that

	/// Takes what an answer tells. False, and nothing has changed, when something that it needs is missing.
	bool Init(const Json &json);

	/// Null for an island that no table knows.
	const CSV::island_def *Row() const;
	std::string Name() const;
	bool IsHeld() const { return plunderUserID > 0; }
	bool IsOwn() const;
	/// Seconds for which nobody can attack it yet; below 1 when anybody can.
	double ProtectionLeft() const;
	/// Whether its holder has been there for as long as he may: it is only the service that must still say so.
	bool IsStayOver() const;
	bool IsProtected() const { return IsHeld() && ProtectionLeft() > 0; }
	/// Whether one can still fight for a place in its queue, which ends a while before the protection does.
	bool TakesCandidates() const;
	/// The picture of its state; null for a free one.
	const struct Sprite *GetStateSprite() const;
};

} // namespace IslandsPlunder
