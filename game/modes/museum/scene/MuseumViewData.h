#pragma once

#include "game/modes/museum/flags/MuseumFlag.h"
#include "game/modes/museum/raids/records/OtherUserData.h"

namespace Museum {

/// The museum on the screen: the player's own, or somebody else's, whom he visits.
class MuseumViewData {
public:
	/// Null for the player's own.
	std::shared_ptr<OtherUserData> owner;
	int userID = -1, like = -1, score = -1;
	std::string nickName;
	int dataVersion = 3; ///< of the layout; only from 2 on it can be raided

	bool IsOwn() const { return !owner; }
	/// Whose it is, for the titles of screens.
	std::string Title() const;
	const Records<PlacedInfo> &Placed(PlaceType type) const;
	const std::vector<MuseumFlag> &Flags() const;
	MuseumBaseInfo &BaseInfo() const;
	MuseumResourceMachine &Machines() const;
	MuseumIntrusionMark &Marks() const;
	MuseumShowroom &Showroom() const;
	MuseumSpoilsInfo &Spoils() const;
	MuseumStolenInfo &Stolen() const;

	/// The flag for which a decoration stands; null for others.
	const MuseumFlag *GetFlag(int decorationID) const;
	bool IsProtectedState() const { return owner && BaseInfo().IsProtectedState(); }
	/// Whether its showroom can be entered from the map.
	bool PlaceShowroomDecoration() const;

	/// Reads somebody else's layout; nothing when it cannot be shown.
	static std::shared_ptr<MuseumViewData> ParseReportData(const std::shared_ptr<OtherUserData> &owner);

private:
	OrderedMap<PlaceType, Records<PlacedInfo>> placed; ///< of somebody else
	std::vector<MuseumFlag> museumFlagList;
};

}
