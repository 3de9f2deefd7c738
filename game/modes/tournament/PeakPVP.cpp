/*
 * Keeps the player's picture of the tournament up to date and holds the connection open while he
 * needs it. Frame drives it: timers, a due change of state or a changed login lead to UpdateInfo,
 * whose answer goes through Init into the cup, the player and his entry, after which updated
 * fires. The predicates in the middle read those three together with the open screens, and decide
 * on disconnection and heartbeats. The fight methods at the end pass requests and reports on to
 * the service.
 */
#include "game/modes/tournament/PeakPVP.h"

#include "engine/App.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/fight/replay/FightReportPanel.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/BackpackModule.h"
#include "game/modes/arena/WildKingMainPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/tournament/ExternePeakPVPBaseInfo.h"
#include "game/modes/tournament/PeakPVPEvents.h"
#include "game/modes/tournament/PeakPVPPanel.h"
#include "game/modes/tournament/screens/PeakPVPAwaitPanel.h"
#include "game/modes/tournament/screens/PeakPVPPreheatPanel.h"
#include "game/modes/tournament/screens/PeakPVPSettlePanel.h"
#include "game/modes/tournament/screens/PeakPVPSquarePanel.h"
#include "game/modes/tournament/screens/PeakPVPStartPanel.h"
#include "game/modes/tournament/screens/PeakPVPUserListPanel.h"
#include "game/net/SensitiveWords.h"
#include "game/net/socket/GameServerService.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/dialogs/SmallHintPanel.h"

namespace PeakPVP {

Global<Signal<>> PeakPVP::updated;

COMPONENT_NAME(PeakPVP)

using namespace NetServices;

static Global<std::string> toldAccount; ///< the account of which the service has told last

static bool IsFighting() {
	return NewFightPanel::Me && NewFightPanel::Me->fight &&
	       NewFightPanel::Me->fight->fightType == NewFightType::巅峰对决;
}

void PeakPVP::Created() {
	Singleton<PeakPVP>::Created();
	PeakPVPEvents::Listen();
	App::Paused().Add(*this, [this](bool isPaused) {
		if (!isPaused) GetPeakPVPInfo_Immediately(); // an evening may have passed meanwhile
	});
	Run(CheckTimedDisconnection());
}

// Screens open and close without telling this class, so the answer of IsNeedToMaintainConnection
// is looked up anew every ten seconds.
Task PeakPVP::CheckTimedDisconnection() {
	constexpr float Period = 10;
	for (;;) {
		co_await Seconds(Period);
		SetTimedDisconnection();
	}
}

// Anything but an object leaves all as it was. A number missing from "peakPVPInfo" throws before
// init is set, so IsReady stays false until a first complete answer.
void PeakPVP::Init(const Json &info) {
	if (!info.IsObject()) return;
	updateInfoTimer = 0;
	toldAccount = FileSaveData::UserID();
	peakPVPBaseInfo.Init(info["peakPVPInfo"]);
	ExternePeakPVPBaseInfo::Init(info["peakPVPInfo"]);
	init = true;
	if (info.Has("PeakPVPCoin")) RankLists::TakeCoins(RankLists::Tournament, ToInt(info["PeakPVPCoin"].AsText()));
	if (info.Has("userMatchInfo")) myPeakPVPInfo.Init(info["userMatchInfo"]);
	// An answer without this member means that the player has not entered. Reset clears isEnroll
	// alone, which is enough since the checks here ask for it along with the other flags.
	if (info.Has("enrollUserInfo"))
		enrollInfo.Init(info["enrollUserInfo"]);
	else
		enrollInfo.Reset();
	int state = peakPVPBaseInfo.state;
	// Worked out only when an answer arrives and kept until the next one. Being eliminated counts
	// during the battles but not during the preparation.
	isNeedToMaintainConnection_ServerData =
	    enrollInfo.isEnroll && enrollInfo.isPreparation &&
	    (state == PeakPVPBaseInfo::Preparation || (state == PeakPVPBaseInfo::Battles && !myPeakPVPInfo.eliminate));
	if (auto date = ReadDouble(info["date"].AsText())) TimeSystem::Me().SetServerTime(*date);
}

// While another request is under way, or without a connection, nothing is sent and the callback is
// never called. The timer starts over even then, so Frame tries again after UpdateTime.
void PeakPVP::UpdateInfo(std::function<void(bool)> callback) {
	constexpr int Times = 3;
	updateInfoTimer = 0;
	if (isUpdateInfo) return;
	if (!GameServerService::Instance->Connected()) return SetTimedDisconnection();
	updateInfoTimeOutTimer = 0;
	isUpdateInfo = true;
	auto &requests = *NetworkRequestManager::Instance->peakPVPRequest;
	requests.ClearCache();
	auto answered = [self = Ref(this), callback](const Json &answer) {
		if (!self) return;
		// Cleared before Init, which may throw on a missing number, so that a bad answer does not
		// hold up the next request.
		self->isUpdateInfo = false;
		self->updateInfoTimer = 0;
		// An answer can be Done and still lack "matchInfo". The callback then hears true although
		// Init has not run and updated has not fired.
		bool isTold = CodeOf(answer) == Codes::Done;
		if (isTold && answer.Has("matchInfo")) {
			self->Init(answer["matchInfo"]);
			(*updated)();
		}
		if (callback) callback(isTold);
		// Comes after Init because the new state decides whether the connection is still needed.
		self->SetTimedDisconnection();
	};
	requests.GetPeakPVPInfo(answered, Times);
}

/// Another account's entry is not this one's.
void PeakPVP::FollowLogin() {
	// An empty account means that nothing has been told yet, or that this reset has already run.
	// Clearing it below keeps the reset from repeating in each frame until Init notes the new
	// account.
	if (toldAccount->empty() || *toldAccount == FileSaveData::UserID()) return;
	toldAccount->clear();
	myPeakPVPInfo = {};
	// Replaced whole where Init would only call Reset, so that the confirmation token and a
	// pending confirmation go as well.
	enrollInfo = {};
	isNeedToMaintainConnection_ServerData = false;
	disconnectObject.disconnectCount = 0;
	NetworkRequestManager::Instance->peakPVPRequest->ClearCache();
	GetPeakPVPInfo_Immediately();
}

void PeakPVP::Frame() {
	constexpr float StateTime = 10, LongestUpdate = 30;
	FollowLogin();
	if (!IsReady()) return;
	// The timer runs on past ten seconds while nothing is due, so a change that falls due later is
	// noticed in that very frame. Once it has asked, it waits ten seconds before it asks again,
	// should the service still tell the old state.
	if ((updateStateTimer += Clock::Step()) >= StateTime && StageClock::IsDue(peakPVPBaseInfo.state)) {
		updateStateTimer = 0;
		GetPeakPVPInfo_Immediately();
	}
	// GetPeakPVPInfo_Immediately sets this timer to its limit, so a request made by the check
	// above goes out in the same frame.
	if ((updateInfoTimer += Clock::Step()) >= UpdateTime) UpdateInfo();
	// A request without an answer for thirty seconds no longer blocks the next one. Should its
	// answer come later, it is still taken over.
	if (isUpdateInfo && (updateInfoTimeOutTimer += Clock::Step()) >= LongestUpdate) {
		updateInfoTimeOutTimer = 0;
		isUpdateInfo = false;
	}
	disconnectObject.CheckConnection();
	ReportHeartbeat(false);
}

// The connection

bool PeakPVP::TakesPart() const {
	return IsReady() && enrollInfo.isEnroll && enrollInfo.isPreparation && !myPeakPVPInfo.eliminate;
}

// TakesPart alone holds on any day of the cup; this narrows it to the preparation and the battles.
bool PeakPVP::TakesPartNow() const {
	int state = peakPVPBaseInfo.state;
	return (state == PeakPVPBaseInfo::Preparation || state == PeakPVPBaseInfo::Battles) && TakesPart();
}

bool PeakPVP::IsAwaited() { return *PeakPVPPanel::Instance && Instance->TakesPartNow(); }

bool PeakPVP::IsNeedToMaintainConnection() const {
	if (!IsReady()) return false;
	// One reason is enough. The flag from the last answer comes first, then the player's own
	// state, then the screens that need the service while they are open.
	return isNeedToMaintainConnection_ServerData || TakesPartNow() || *PeakPVPPanel::Instance || IsFighting() ||
	       *PeakPVPStartPanel::Instance || PeakPVPSquarePanel::Me || *PeakPVPAwaitPanel::Instance ||
	       *PeakPVPPreheatPanel::Instance;
}

bool PeakPVP::IsNeedReportHeartbeat() const {
	// Taking part is not enough: the battles must be running and one of the tournament's screens
	// or its fight must be open.
	return TakesPart() && GameServerService::Instance->Connected() &&
	       peakPVPBaseInfo.state == PeakPVPBaseInfo::Battles &&
	       (IsFighting() || *PeakPVPStartPanel::Instance || PeakPVPSquarePanel::Me || *PeakPVPAwaitPanel::Instance ||
	        *PeakPVPSettlePanel::Instance || *PeakPVPPreheatPanel::Instance);
}

bool PeakPVP::IsInBattles() const {
	return TakesPart() && !enrollInfo.quit && peakPVPBaseInfo.state == PeakPVPBaseInfo::Battles;
}

bool PeakPVP::IsNeedOpenAwaitPanel() const { return IsInBattles() && GameServerService::Instance->Connected(); }

// The argument is the opposite of the need: true lets the service drop the connection.
void PeakPVP::SetTimedDisconnection() const {
	GameServerService::Instance->TimedDisconnection(!IsNeedToMaintainConnection());
}

// Meant to be called once a frame, as each call adds a frame's step to the timer. With force the
// interval is skipped, but not the wait for a pending answer nor the conditions of
// IsNeedReportHeartbeat.
void PeakPVP::ReportHeartbeat(bool force) {
	constexpr float Interval = 10;
	constexpr int Times = 3;
	heartbeatTimer += Clock::Step();
	if (heartbeating || !IsNeedReportHeartbeat() || (heartbeatTimer < Interval && !force)) return;
	heartbeating = true;
	auto answered = [self = Ref(this)](const Json &) {
		if (!self) return;
		self->heartbeating = false;
		// The interval counts from the answer and not from the sending: with an answer after 2
		// seconds, the next heartbeat goes out 12 seconds after the last. A failed answer counts
		// as well.
		self->heartbeatTimer = 0;
	};
	NetworkRequestManager::Instance->ReportHeartbeat(MatchType::peakPVP, answered, Times);
}

// A minimum that cannot be read as a number refuses the entry. A minimum of 73000 lets this
// version in, 73001 does not.
bool PeakPVP::GameVersionAbleEnroll() const {
	constexpr int Version = 73000;
	auto least = ReadInt(peakPVPBaseInfo.minClientVersion);
	return least && Version >= *least;
}

// Leaving

void PeakPVP::CloseOtherPanel() {
	// Panels are closed by name, so one that is renamed or added must be changed here too.
	// PeakPVPPanel is left out, as Leave returns to it.
	for (const char *panel : {"PeakPVPAwaitPanel", "PeakPVPPreheatPanel", "PeakPVPSettlePanel", "PeakPVPSquarePanel",
	                          "PeakPVPStartPanel", "PeakPVPUserListPanel", "NewFightPanel", "FightReportPanel"})
		LoadPanel::ClosePanel(panel);
}

void PeakPVP::Leave() {
	CloseOtherPanel();
	GetPeakPVPInfo_Immediately();
}

void PeakPVP::ForceExitPeakPVP() {
	constexpr int ConnectionIsBad = 3321; // a text
	CloseOtherPanel();
	if (*PeakPVPPanel::Instance) {
		(*PeakPVPPanel::Instance)->Close_External();
		LoadPanel::ClosePanel("WildKingMainPanel");
	}
	GameServerService::CloseClient();
	Notice(ConnectionIsBad);
	TalkingDataMoudle::GameMonitorByKeyValuePair("巅峰对决", "网络环境太差强行踢出", "*");
}

// The fight

/// A battle of which the service hears nothing is lost.
void PeakPVP::PreloadFightProgressFinish(int fightResult, int roundNum, int selfHP, int opponentHP, Json fightData) {
	constexpr int Times = 30;
	battleData.battleData = std::make_shared<const Json>(
	    battleData.Report(fightResult == PeakPVPBattleData::Won, roundNum, selfHP, opponentHP, std::move(fightData)));
	// The report is null when either side is unknown, and then nothing is sent.
	if (!battleData.battleData->IsNull())
		NetworkRequestManager::Instance->peakPVPRequest->PeakPVPReportBattleResult(battleData.battleData, {}, Times);
}

// The callback runs once for each listed user other than the player, with the name already
// filtered. On a failed answer it does not run at all.
void PeakPVP::FindOpponent(std::function<void(const std::string &)> callback) {
	constexpr int Times = 3;
	auto answered = [callback](const Json &answer) {
		if (CodeOf(answer) != Codes::Done) return;
		for (const Json &user : answer["userList"].Elements())
			if (user["userID"].AsText() != FileSaveData::UserID())
				callback(SensitiveWords::BlockSensitiveWords(user["nickname"].AsText()));
	};
	NetworkRequestManager::Instance->peakPVPRequest->PeakPVPGetOpponentInfo(answered, Times);
}

void PeakPVP::FightEnd() {
	constexpr int Times = 30;
	NetworkRequestManager::Instance->peakPVPRequest->PeakPVPUserBattleEnd({}, Times);
}

// If the panel does not open, the text is not shown and then is not called.
void Notice(std::string text, std::function<void()> then) {
	if (auto hint = Open<SmallHintPanel>())
		hint->Init_2(Word(Words::Note), std::move(text), Word(Words::OK), "", std::move(then));
}
void Notice(int word, std::function<void()> then) { Notice(Word(word), std::move(then)); }

} // namespace PeakPVP
