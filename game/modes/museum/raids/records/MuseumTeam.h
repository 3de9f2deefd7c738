#pragma once

#include "game/modes/museum/reports/MuseumRules.h"

namespace Museum {

/// With whom the player raids together at present, if with anybody.
class MuseumTeamInfo {
public:
	enum Identity { Leader = 1, Member = 2 }; ///< the first one has invited, and leads the raids

	bool isSearch = false; ///< an invitation of the player's is open
	bool hasTeam = false;
	int teammateUserID = 0;
	std::string teammateNickName;
	int rewardPercent = 0; ///< of the goods, for the leader; the other one gets the rest
	int totalCombat = 0;
	int64_t teamTime = 0; ///< when it was formed, in the service's milliseconds
	int identity = 0;
	Json teammateFormation; ///< unpacked; null until it was asked for

	void Init(const Json &info);
	/// The player's own share in percent.
	int OwnPercent() const { return identity == Leader ? rewardPercent : 100 - rewardPercent; }
	int64_t GetSurplusTime() const;
	std::string GetSurplusTimeString() const { return ClockText(GetSurplusTime()); }
};

/// The invitations to such a team that are open, of all players.
class MuseumTeamRequestInfo {
public:
	struct TeamRequest {
		int userID = 0;
		int64_t time = 0; ///< when it was made, in the service's milliseconds
		std::string nickName;
		int rewardPercent = 0; ///< that its author keeps
		int totalCombat = 0;

		bool Init(int user, const Json &request);
		int64_t GetSurplusTime() const;
		std::string GetSurplusTimeString() const { return ClockText(GetSurplusTime()); }
		std::string GetLaunchTime() const { return DateText(time); }
	};

	OrderedMap<int, TeamRequest> teamRequestDic; ///< by their authors
	int Version = 0;                             ///< grows with each change
	int64_t time = 0;                            ///< second of the game's clock at which they were read

	void Init(const Json &requests);
	bool NeedUpdate() const { return IsOlder(time, 30); }
	void AddTeamRequest(int userID, const Json &request);
	void DeleteTeamRequest(int userID);
	/// Drops those whose time is over. Whether there were any.
	bool OnUpdate();
};

}
