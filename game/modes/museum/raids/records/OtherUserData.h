#pragma once

#include "game/modes/museum/raids/records/MuseumIntrusionMark.h"
#include "game/modes/museum/raids/records/MuseumLoans.h"
#include "game/modes/museum/showroom/MuseumShowroom.h"

namespace Museum {

/// All that the game service has told of somebody else's museum.
class OtherUserData {
public:
	int64_t time = 0;   ///< second of the game's clock at which it was read
	Json museumData_V1; ///< "userInfo" and "museumData", the layout as it was sent
	MuseumBaseInfo museumBaseInfo;
	MuseumResourceMachine museumResourceMachine;
	MuseumIntrusionMark museumIntrusionMark;
	MuseumShowroom museumShowroom;
	int64_t showroomTime = 0;
	MuseumSpoilsInfo museumSpoilsInfo;
	MuseumStolenInfo museumStolenInfo;

	/// Takes what the answer has.
	void Init(const Json &data);
	void InitShowroom(const Json &packed);

	struct Stale {
		bool baseInfo = true, machines = true, exhibits = true;
		bool Any() const { return baseInfo || machines || exhibits; }
	};
	/// What is too old by now.
	Stale NeedUpdate() const;
};

}
