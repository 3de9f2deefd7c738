/*
 * Keeps a player's connection to the tournament alive. CheckConnection runs each frame, notices a
 * loss, notes how things stood and starts a reconnection; once that succeeds, the state is fetched
 * anew and compared with the note to decide what to show. Losses in the evening are counted, and
 * too many take the player out. A flag keeps reconnections from overlapping, and a token makes
 * older fetches give up.
 */
#include "game/modes/tournament/DisconnectObject.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/PeakPVPPanel.h"
#include "game/modes/tournament/screens/PeakPVPAwaitPanel.h"
#include "game/modes/tournament/screens/PeakPVPSquarePanel.h"
#include "game/modes/tournament/screens/PeakPVPStartPanel.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/socket/GameServerService.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"

namespace PeakPVP {

using Info = PeakPVPBaseInfo;
using NetServices::GameServerService;

namespace {

enum : int { OutAt = 3296, BackToMatch = 3297, Lost = 3319, HasLeft = 3320, EveningIsOver = 3322, BackAgain = 3333 };

bool IsEvening(int state) { return state == Info::Preparation || state == Info::Battles; }

void Await() {
	if (auto panel = Open<PeakPVPAwaitPanel>()) panel->Init(Word(BackToMatch));
}

} // namespace

void DisconnectObject::CheckConnection() {
	constexpr int Times = 3;
	PeakPVP &client = *PeakPVP::Instance;
	if (*PeakPVPPanel::Instance && (*PeakPVPPanel::Instance)->isLoading) return;
	// A new day starts the count again, which also lifts the stop below.
	if (int today = TimeFormat::GetNowDay(); disconnectDay != today) {
		disconnectDay = today;
		disconnectCount = 0;
	}
	// Whoever was taken out stays out, although the service still counts on him this evening.
	if (disconnectCount >= maxDisconnectCount || !client.IsNeedToMaintainConnection()) return;
	bool isConnected = GameServerService::Instance->Connected();
	// Only the change from connected to lost is told, not each frame without a connection.
	if (!isConnected && previousFrameIsConnected) Toast(Lost);
	previousFrameIsConnected = isConnected;
	if (!Network::Reachable()) {
		bool isCovered = LoadPanel::PanelIsActive(2, {"LoadingPanel", "LoadingPanel_2"});
		// Opens the panel once per outage, and only if no other loading panel is up. Only a panel
		// opened here is closed again later.
		if (!std::exchange(toldOffline, true) && !isCovered) isCovering = bool(Open<LoadingPanel>());
		return;
	}
	toldOffline = false;
	if (std::exchange(isCovering, false)) LoadPanel::ClosePanel("LoadingPanel"); // or it would stay
	if (isConnected || isReconnecting) return;

	isReconnecting = true;
	// One who has not enrolled has nothing to compare and no losses to count.
	if (!client.enrollInfo.isEnroll) return Reconnect(Times);
	if (PeakPVPSquarePanel::Me) PeakPVPSquarePanel::Me->Disconnect();
	client.enrollInfo.tmp_OnConfirming = client.enrollInfo.onConfirm = false;
	Disconnect();
	// Losses count only in preparation or battles, and only for one who is still in.
	bool counts = IsEvening(client.peakPVPBaseInfo.state) && !client.myPeakPVPInfo.eliminate && !client.enrollInfo.quit;
	// The ninth loss of the day still reconnects; the tenth makes the count 10 and falls through
	// to the exit.
	if (!counts || ++disconnectCount < maxDisconnectCount) return Reconnect(Times);
	isReconnecting = false;
	client.ForceExitPeakPVP();
}

// The note has to be taken before the state is fetched again, as HandleReconnect tells from it
// what changed in between.
void DisconnectObject::Disconnect() {
	const PeakPVP &client = *PeakPVP::Instance;
	disconnectIsEnroll = client.enrollInfo.isEnroll;
	stateWhenDisconnected = client.peakPVPBaseInfo.state;
	eliminateWhenDisconnected = client.myPeakPVPInfo.eliminate;
}

// The number limits failed fetches, not failed connections. From 3, each fetch that fails connects
// again with one less, and the third failure arrives here with 0 and ends it.
void DisconnectObject::Reconnect(int times) {
	if (times < 1) return PeakPVP::Instance->ForceExitPeakPVP();
	GameServerService::Instance->CheckConnect(true, [this, left = times - 1](const Json &outcome) {
		isReconnecting = false;
		// With the flag cleared, CheckConnection starts the next attempt by itself in a later
		// frame.
		if (outcome.Has("fail")) return;
		Toast(BackAgain);
		PeakPVP::Instance->ReportHeartbeat(true);
		TalkingDataMoudle::GameMonitorByKeyValuePair("巅峰对决", "断网重连成功", "*");
		PeakPVP::Instance->Run(Synchronise(left, ++disconnectSyncDataToken));
	});
}

/// Only the newest reconnection goes on.
Task DisconnectObject::Synchronise(int left, int token) {
	while (PeakPVP::Instance->IsUpdating()) co_await NextFrame();
	// Asked here after the wait and again when the answer comes, since a newer reconnection can
	// begin during either.
	if (token != disconnectSyncDataToken) co_return;
	PeakPVP::Instance->UpdateInfo([this, left, token](bool isTold) {
		if (token != disconnectSyncDataToken) return;
		isTold ? HandleReconnect() : Reconnect(left);
	});
}

void DisconnectObject::HandleReconnect() {
	PeakPVP &client = *PeakPVP::Instance;
	int state = client.peakPVPBaseInfo.state;
	// Nothing was missed unless he was enrolled, lost the connection in the evening, and the
	// battles have at least begun. The comparisons rely on the states being numbered in order.
	if (!disconnectIsEnroll || !IsEvening(stateWhenDisconnected) || state < Info::Battles) return;
	if (state > Info::Battles) {
		Toast(EveningIsOver);
		return client.Leave();
	}
	// Being eliminated is news only if he was not yet so at the loss.
	bool isOut = client.enrollInfo.quit || (!eliminateWhenDisconnected && client.myPeakPVPInfo.eliminate == 1);
	if (!isOut) return StillIn();
	PeakPVP::CloseOtherPanel();
	int rank = client.myPeakPVPInfo.rank;
	Notice(rank < 1 ? Word(HasLeft) : Format(Word(OutAt), rank));
}

void DisconnectObject::StillIn() {
	// He left during preparation and the battles are now on, so he is sent to wait for the match.
	if (stateWhenDisconnected == Info::Preparation) return Await();
	if (*PeakPVPStartPanel::Instance || !PeakPVPSquarePanel::Me) return;
	// With a battle team set the square carries on; with -1 it is closed and the waiting panel
	// takes its place.
	if (PeakPVP::Instance->enrollInfo.currentBattleTeamID != -1) return PeakPVPSquarePanel::Me->Reconnected();
	LoadPanel::ClosePanel("PeakPVPSquarePanel");
	Await();
}

} // namespace PeakPVP
