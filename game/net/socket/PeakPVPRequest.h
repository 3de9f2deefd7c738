#pragma once

#include "game/net/socket/GameRequests.h"

namespace NetServices {

/// The tournament's own requests. Two of them spare the server for a minute after a good answer.
class PeakPVPRequest : public GameRequests {
public:
	PeakPVPRequest(RequestMethod request, CheckConnectHandle checkConnect);

	/// Within that minute the callback gets {"code": 10000} alone, unless the connection had to be made anew.
	void GetPeakPVPInfo(Callback callback, int times);
	/// The next one asks the server.
	void ClearCache() { lastGetPeakPVPInfoTime.reset(); }
	/// Within that minute the callback gets the same answer again.
	void PeakPVPGetNoEliminateUserList(Callback callback, int times);

	void PeakPVPReportBattleResult(std::shared_ptr<const Json> battleData, Callback callback, int times);
	void PeakPVPUserBattleEnd(Callback callback, int times);
	void PeakPVPGetOpponentInfo(Callback callback, int times);

private:
	void AskForInfo(Callback callback, int times);

	std::optional<double> lastGetPeakPVPInfoTime, lastGetNoEliminateUserTime; ///< real seconds
	Json noEliminateUserCahce;
};

} // namespace NetServices
