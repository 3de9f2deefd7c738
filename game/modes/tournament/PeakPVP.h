#pragma once

#include "engine/base/Signal.h"
#include "game/app/Singleton.h"
#include "game/modes/tournament/DisconnectObject.h"
#include "game/modes/tournament/PeakPVPBaseInfo.h"
#include "game/modes/tournament/PeakPVPBattleData.h"
#include "game/modes/tournament/PeakPVPEnrollInfo.h"

#include <functional>

namespace PeakPVP {

/// The player's side of the tournament: what the service has told of it, asked for anew now and then, and the
/// connection that he needs as long as he takes part. From its first use on it lives as long as the program. What the
/// service tells by itself is heard in PeakPVPEvents.
class PeakPVP : public Singleton<PeakPVP> {
public:
	static constexpr int RankType = 100000;
	static constexpr float UpdateTime = 300;

	/// The service has told anew how the cup stands.
	static Global<Signal<>> updated;

	PeakPVPBaseInfo peakPVPBaseInfo;
	PeakPVPUser myPeakPVPInfo;
	PeakPVPEnrollInfo enrollInfo;
	PeakPVPBattleData battleData;
	DisconnectObject disconnectObject;
	bool inMaintain = false; ///< the service is closed; from then on nothing is asked
	bool isFirstInto = true; ///< the main screen has not been loaded yet
	bool todayFirstMatchUpdateInfo = false;

	/// Takes over an answer's "matchInfo".
	void Init(const Json &info);
	/// Asks how the cup stands. The callback learns whether an answer came; it is dropped while another is awaited.
	void UpdateInfo(std::function<void(bool isTold)> callback = {});
	/// The same in the next frame.
	void GetPeakPVPInfo_Immediately() { updateInfoTimer = UpdateTime; }
	void ResetUpdateInfoTimer() { updateInfoTimer = 0; }
	bool IsUpdating() const { return isUpdateInfo; }

	bool IsReady() const { return init && !inMaintain; }
	/// He is ready for the evening, and still in.
	bool TakesPart() const;
	/// He sits before its screen and is ready: the evening's battles do not wait for him.
	static bool IsAwaited();
	bool IsNeedToMaintainConnection() const;
	bool IsNeedReportHeartbeat() const;
	bool IsNeedOpenAwaitPanel() const;
	/// Something may still come for him this evening.
	bool IsInBattles() const;
	void SetTimedDisconnection() const;
	void ReportHeartbeat(bool force);
	bool GameVersionAbleEnroll() const;

	/// Closes all of the tournament but its main screen.
	static void CloseOtherPanel();
	/// The same, and asks at once how the cup stands.
	void Leave();
	/// The main screen as well, for one whose connection is too bad.
	void ForceExitPeakPVP();

	/// Sends a fight that this game has simulated to the server. The hit points that are left count out of 10000.
	void PreloadFightProgressFinish(int fightResult, int roundNum, int selfHP, int opponentHP, Json fightData);
	/// Asks for the name of the one whom the player meets.
	void FindOpponent(std::function<void(const std::string &name)> callback);
	/// The player has seen how his battle ended.
	void FightEnd();

	void Created() override;
	void Frame() override;

private:
	Task CheckTimedDisconnection();
	bool TakesPartNow() const;
	void FollowLogin();

	bool init = false, isNeedToMaintainConnection_ServerData = false;
	bool isUpdateInfo = false, heartbeating = false;
	float updateInfoTimer = 0, updateStateTimer = 0, updateInfoTimeOutTimer = 0, heartbeatTimer = 0;
};

/// A message that only wants to be read.
void Notice(std::string text, std::function<void()> then = {});
void Notice(int word, std::function<void()> then = {});

} // namespace PeakPVP
