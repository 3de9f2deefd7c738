#pragma once

#include <functional>

class Json;

namespace Museum {

/// How two players come to raid together: one invites, another one accepts. Part of Museum.
class MuseumTeams {
public:
	using Then = std::function<void()>;

	/// Brings the open invitations up to date.
	static void GetMuseumunTeamRequestList(Then then);
	/// Invites everybody; the player keeps so many percent of the goods.
	static void LaunchMuseumTeamRequest(int rewardPercent, int totalCombat, Then then);
	static void CancelMuseumTeamRequest(Then then);
	static void AcceptMuseumTeamRequest(int teammateUserID, const Json &teamFormation, int totalCombat, Then then);
	static void QuitMuseumTeam(Then then);
	/// The other one's line-ups, unpacked; null when he has none.
	static void SeeMuseumTeammateFormation(std::function<void(const Json &formation)> then);
};

}
