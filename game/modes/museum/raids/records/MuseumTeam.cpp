/*
 * Keeps the player's present team and the open invitations as the service reports them, and
 * measures how long each still lasts. Version rises with changes to the invitations, so a reader
 * can compare it with the number it last saw instead of comparing lists.
 */
#include "game/modes/museum/raids/records/MuseumTeam.h"

#include "game/modes/museum/Museum.h"
#include "game/net/SensitiveWords.h"

namespace Museum {

static int64_t LeftOf(int64_t time) {
	// The limit is set in hours: 24 would give 86400 seconds. Teams and invitations share it.
	return SecondsLeft(time, Museum::Instance->museumConfig.teamRequestExpire * int64_t(3600));
}

void MuseumTeamInfo::Init(const Json &info) {
	if (!info.IsObject()) return;
	if (!HasAll(info, {"isSearch", "hasTeam", "teammateUserID", "teammateNickName", "rewardPercent", "totalCombat",
	                   "teamTime", "identity"}))
		return;
	int before = teammateUserID;
	isSearch = info["isSearch"].Int() == 1;
	hasTeam = info["hasTeam"].Int() == 1;
	teammateUserID = info["teammateUserID"].Int();
	teammateNickName = SensitiveWords::BlockSensitiveWords(info["teammateNickName"].AsText());
	rewardPercent = info["rewardPercent"].Int();
	totalCombat = info["totalCombat"].Int();
	teamTime = info["teamTime"].Int64();
	identity = info["identity"].Int();
	// The line-up belongs to the teammate. It survives a new reading about the same one and is
	// dropped for another, so that it is asked for again.
	if (teammateUserID != before) teammateFormation = {};
}

int64_t MuseumTeamInfo::GetSurplusTime() const { return LeftOf(teamTime); }

bool MuseumTeamRequestInfo::TeamRequest::Init(int user, const Json &request) {
	if (!HasAll(request, {"time", "nickName", "rewardPercent", "totalCombat"})) return false;
	userID = user;
	time = request["time"].Int64();
	nickName = SensitiveWords::BlockSensitiveWords(request["nickName"].AsText());
	rewardPercent = request["rewardPercent"].Int();
	totalCombat = request["totalCombat"].Int();
	return true;
}

int64_t MuseumTeamRequestInfo::TeamRequest::GetSurplusTime() const { return LeftOf(time); }

void MuseumTeamRequestInfo::Init(const Json &requests) {
	if (!requests.IsObject()) return;
	teamRequestDic.Clear();
	for (auto &[user, request] : requests.Members()) AddTeamRequest(ToInt(user), request);
	time = Now();
	Version++;
}

void MuseumTeamRequestInfo::AddTeamRequest(int userID, const Json &request) {
	TeamRequest added;
	if (!added.Init(userID, request)) return;
	// A second invitation by the same author replaces the first.
	teamRequestDic[userID] = std::move(added);
	Version++;
}

void MuseumTeamRequestInfo::DeleteTeamRequest(int userID) {
	// Version stays when nothing was erased. The team panel calls this every second without an
	// open invitation and would otherwise rebuild its list each time.
	if (teamRequestDic.Erase(userID)) Version++;
}

bool MuseumTeamRequestInfo::OnUpdate() {
	std::vector<int> over;
	for (auto &[user, request] : teamRequestDic)
		if (request.GetSurplusTime() <= 0) over.push_back(user);
	// Erased after the walk, as erasing during it could upset the iteration.
	for (int user : over) teamRequestDic.Erase(user);
	if (!over.empty()) Version++;
	return !over.empty();
}

}
