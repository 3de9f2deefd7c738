#pragma once

#include "game/app/Singleton.h"
#include "game/net/socket/EventCode.h"
#include "game/net/socket/PeakPVPRequest.h"

namespace NetServices {

enum class MatchType : int { ThreeConsumer = 1, peakPVP = 100000 };

/// The requests of live matches and competitions.
class NetworkRequestManager : public GameRequests, public Singleton_Normal<NetworkRequestManager> {
public:
	std::optional<PeakPVPRequest> peakPVPRequest;

	/// Only the first call counts. Before it nothing is sent.
	void Init(RequestMethod request, CheckConnectHandle checkConnect);

	void Match(MatchType matchType, Callback callback, int times);
	void CancelMatch(MatchType matchType, Callback callback, int times);
	void GetMatch(MatchType matchType, Callback callback, int times);
	void QuitMatch(MatchType matchType, int matchID, Callback callback, int times);
	/// Without a target it goes to all.
	void SendEvent(EventCode eventCode, std::string target, std::string content, Callback callback, int times);

	void EnrollCompetition(MatchType matchType, Callback callback, int times);
	void CancelEnrollCompetition(MatchType matchType, Callback callback, int times);
	void Prepare(MatchType matchType, Callback callback, int times);
	void CancelPrepare(MatchType matchType, Callback callback, int times);
	void PlayerReady(MatchType matchType, Json readyData, Callback callback, int times);
	void QuitGame(MatchType matchType, Callback callback, int times);
	void ConfirmOnline(MatchType matchType, Callback callback, int times);
	void ReportHeartbeat(MatchType matchType, Callback callback, int times);
};

} // namespace NetServices
