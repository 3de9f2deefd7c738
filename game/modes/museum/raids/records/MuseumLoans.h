#pragma once

#include "game/modes/museum/collection/PlaceObject.h"
#include "game/modes/museum/reports/MuseumRules.h"

namespace Museum {

/// One exhibit that is away from its museum for a while.
struct MuseumLoan {
	int userID = 0; ///< of the museum where it belongs, or of the one who took it
	std::string nickName;
	std::string instanceID; ///< kind and id, such as "1_710203"
	int type = 0;           ///< 1 for an exhibit, 2 for a companion
	int ID = 0;
	int64_t startTime = 0; ///< the service's millisecond
	int64_t time = 0;      ///< minutes

	/// False, and nothing changed, when something is missing.
	bool Init(const Json &loan);
	int64_t GetSurplusTime() const { return SecondsLeft(startTime, time * 60); }
	std::string GetSurplusTimeString() const { return ClockText(GetSurplusTime()); }

	static std::string InstanceID(int type, int id) { return AsText(type) + "_" + AsText(id); }
};

/// The exhibits that a player has borrowed from others without asking, and what they have brought him.
class MuseumSpoilsInfo {
public:
	struct Spoils : MuseumLoan {
		int index = -1; ///< of its place, from 1 on

		bool Init(const Json &spoils);
		/// As an item, for screens that show one; nothing for an unknown kind.
		std::optional<MuseumProp> GetSpoilsMuseumProp() const;
	};

	int outputTime = 0; ///< minutes that were not paid yet
	Records<Spoils> spoilsList;
	int64_t time = 0; ///< second of the game's clock at which it was read

	void Init(const Json &info);
	bool NeedUpdate() const { return IsOlder(time, 30); }
	/// Forgets what has gone back.
	void OnUpdate();
	bool IsFull() const;
	/// An exhibit from that museum; others may have lent the same one.
	std::shared_ptr<Spoils> GetSpoils(std::string_view instanceID, int owner) const;
};

/// The exhibits of a museum that others have borrowed.
class MuseumStolenInfo {
public:
	using Stolen = MuseumLoan;

	Records<Stolen> stolenList;
	int64_t time = 0; ///< second of the game's clock at which it was read

	void Init(const Json &list);
	/// The same of the player's own. Only what he shows can be away: when he last took something out, the game may
	/// have ended before others heard of it.
	void InitOwn(const Json &list);
	bool NeedUpdate() const { return IsOlder(time, 30); }
	/// Forgets what has come back.
	void OnUpdate();
	/// An exhibit is away at all its levels.
	std::shared_ptr<Stolen> GetStolen(int type, int ID) const;
	bool IsSteal(int type, int ID) const { return GetStolen(type, ID) != nullptr; }
	bool IsSteal(std::string_view instanceID) const;
};

}
