/*
 * Collects what the service tells of another player's museum and says which parts have aged.
 * Answers may be partial: Init passes each part to its own holder, and NeedUpdate judges the parts
 * by separate clocks.
 */
#include "game/modes/museum/raids/records/OtherUserData.h"

#include "game/app/Log.h"
#include "game/modes/museum/Museum.h"
#include "game/save/files/FileEncryption.h"

namespace Museum {

void OtherUserData::Init(const Json &data) {
	for (const char *part : {"userInfo", "museumData"})
		if (data[part].IsObject()) museumData_V1.Set(part, data[part]);
	museumBaseInfo.Init(data["resourceBaseInfo"]);
	if (data.Has("resourceMachineInfo")) museumResourceMachine.Init(data["resourceMachineInfo"]);
	museumIntrusionMark.Init(data["intrusionMarkInfo"]);
	museumSpoilsInfo.Init(data["spoilsInfo"]);
	museumStolenInfo.Init(data["stolenInfo"]);
	if (data.Has("showroomInfo")) InitShowroom(data["showroomInfo"]);
	time = Now();
}

void OtherUserData::InitShowroom(const Json &packed) {
	auto showroom = Unpacked(packed);
	if (!showroom || !showroom->IsObject()) return Log::Error("somebody's showroom cannot be read");
	try {
		ReadSaved(museumShowroom, *showroom);
		// Reached only when ReadSaved has not thrown, so a failed reading does not make the
		// showroom look fresh.
		showroomTime = Now();
	} catch (const SaveError &error) {
		Log::Error("somebody's showroom cannot be read: {0}", error.what());
	}
}

OtherUserData::Stale OtherUserData::NeedUpdate() const {
	// Base data may age 600 seconds, the showroom 30. Any one of three causes marks the exhibits.
	return {.baseInfo = IsOlder(time, 600),
	        .machines = museumResourceMachine.OthersNeedUpdate(),
	        .exhibits = museumSpoilsInfo.NeedUpdate() || museumStolenInfo.NeedUpdate() || IsOlder(showroomTime, 30)};
}

}
