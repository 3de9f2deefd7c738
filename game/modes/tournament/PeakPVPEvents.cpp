/*
 * Turns the tournament messages that the game server pushes into state of the PeakPVP singleton
 * and into opened or closed panels. Listen ties one handler to each event code; a handler gets the
 * push's content, stores what it tells and then decides which screen fits. Two fields of the
 * battle data act as latches: battleSyncData and roundResult_BattleResult are reset by the
 * countdown to a battle, and while they are filled a second sync or result is ignored. Results
 * that come during a fight are stored here and shown later, when the fight screen settles.
 */
#include "game/modes/tournament/PeakPVPEvents.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/PeakPVPPanel.h"
#include "game/modes/tournament/screens/PeakPVPAwaitPanel.h"
#include "game/modes/tournament/screens/PeakPVPCanvas.h"
#include "game/modes/tournament/screens/PeakPVPPreheatPanel.h"
#include "game/modes/tournament/screens/PeakPVPSettlePanel.h"
#include "game/modes/tournament/screens/PeakPVPSquarePanel.h"
#include "game/modes/tournament/screens/PeakPVPStartPanel.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/socket/GameServerService.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"

namespace PeakPVP {

using namespace NetServices;
using Info = PeakPVPBaseInfo;

namespace {

// Numbers of texts, resolved by Word or handed straight to Notice and Toast, so they have to agree
// with the text table.
enum : int {
	TooFewEntered = 3292,
	NoRank = 3293,
	Place = 3294,
	PlaceInFinal = 3295,
	OutInRound = 3296,
	NotFought = 3315,
	WentWrong = 3316,
	CupIsOver = 3318,
	WasAway = 3330
};
constexpr int Times = 3;

// Gives a reference, so the handlers write into the singleton's own info and other screens see the
// change at once.
Info &Cup() { return PeakPVP::Instance->peakPVPBaseInfo; }
void StopLoading() { LoadPanel::ClosePanel("LoadingPanel"); }

/// What a push does not tell, or tells as no number, stays as it was.
void Take(int &value, const Json &content, const char *member) { value = ToInt(content[member].AsText(), value); }
void TakeBattleCount(const Json &content) {
	Take(Cup().stageBattleCount, content, "sbc");
	Take(Cup().stageNeedBattleCount, content, "snbc");
}
void TakeStage(const Json &content) {
	Take(Cup().matchStage, content, "ms");
	Take(Cup().targetMatchStage, content, "tms");
}

void Event_UpdatePreparationCountDown(const Json &content) {
	if (!content.IsObject()) return;
	Cup().state = Info::Preparation;
	// Lowered here so that the first start countdown after a preparation fetches the cup's info
	// anew; the later ones find it raised and do not.
	PeakPVP::Instance->todayFirstMatchUpdateInfo = false;
	Take(Cup().preparationCountDownSeconds, content, "time");
	// Shows the stored value and not the pushed one, so a push without a time repeats the last
	// known countdown.
	PeakPVPCanvas::SetPreparationCountDown(Cup().preparationCountDownSeconds);
}

// Sent at most once at a time: tmp_OnConfirming is up while a request is under way, and onConfirm
// once the service has accepted. The start countdown calls this on its pushes, so without both
// flags requests would pile up. After any answer but Done only the first flag falls, and the next
// push tries again. onConfirm is tested first, so a confirmed player does not raise the other flag
// with nothing left to lower it.
void ConfirmOnline() {
	PeakPVPEnrollInfo &entry = PeakPVP::Instance->enrollInfo;
	if (entry.onConfirm || std::exchange(entry.tmp_OnConfirming, true)) return;
	auto answered = [](const Json &answer) {
		PeakPVP::Instance->enrollInfo.tmp_OnConfirming = false;
		if (CodeOf(answer) == Codes::Done) PeakPVP::Instance->enrollInfo.onConfirm = true;
	};
	NetworkRequestManager::Instance->ConfirmOnline(MatchType::peakPVP, answered, Times);
}

/// Who is not at the main screen when it begins is out.
void Withdraw() {
	// Shares its flag with ConfirmOnline, so neither of the two sends while a request of the other
	// is still unanswered.
	if (std::exchange(PeakPVP::Instance->enrollInfo.tmp_OnConfirming, true)) return;
	TalkingDataMoudle::GameMonitorByKeyValuePair("巅峰对决", "比赛开始时未打开巅峰对决界面", "*");
	auto answered = [](const Json &answer) {
		constexpr const char *WasOut = "17525";
		PeakPVP::Instance->enrollInfo.tmp_OnConfirming = false;
		// Without a code, or if he was out already, there is nothing to tell him. Any other code,
		// Done included, refreshes the info, closes the tournament's screens and explains why.
		if (CodeOf(answer).empty() || CodeOf(answer) == WasOut) return;
		PeakPVP::Instance->GetPeakPVPInfo_Immediately();
		LoadPanel::ClosePanel("WildKingMainPanel");
		LoadPanel::ClosePanel("PeakPVPCanvas");
		Notice(WasAway);
	};
	NetworkRequestManager::Instance->QuitGame(MatchType::peakPVP, answered, Times);
}

void Event_UpdateStartCountDownSeconds(const Json &content) {
	if (!content.IsObject()) return;
	PeakPVPEnrollInfo &entry = PeakPVP::Instance->enrollInfo;
	Cup().state = Info::Battles;
	Take(Cup().startCountDownSeconds, content, "time");
	// Starts from the stored token, so a push without one compares equal below and leaves the
	// confirmation alone.
	int token = entry.confirmToken;
	Take(token, content, "confirmToken");
	// A new token asks for a new confirmation. With 4 stored and 5 pushed, the exchange returns 4,
	// which differs from 5, and onConfirm falls; the next push with 5 changes nothing.
	if (std::exchange(entry.confirmToken, token) != token) entry.onConfirm = false;
	if (!std::exchange(PeakPVP::Instance->todayFirstMatchUpdateInfo, true))
		PeakPVP::Instance->GetPeakPVPInfo_Immediately();
	// Has to come before the start panel and the confirmation, or somebody who is not at the main
	// screen would be confirmed as present.
	if (!*PeakPVPPanel::Instance) return Withdraw();
	LoadPanel::ClosePanel("PeakPVPAwaitPanel");
	Open<PeakPVPStartPanel>();
	LoadPanel::ClosePanel("SmallHintPanel");
	ConfirmOnline();
}

// Answers the service's own question whether he is there. Unlike ConfirmOnline it looks at no
// flag, so every such push is answered. A push about the battle team also clears his readiness and
// the last result, which lets TakeResult accept a new one.
void Event_ConfirmOnline(const Json &content) {
	if (content["type"].AsText() == "battleTeam") {
		PeakPVP::Instance->enrollInfo.readly = false;
		PeakPVP::Instance->battleData.roundResult_BattleResult = PeakPVPBattleData::NoResult;
	}
	LoadPanel::ClosePanel("NewFightPanel");
	Open<LoadingPanel>();
	auto answered = [](const Json &answer) {
		Take(PeakPVP::Instance->myPeakPVPInfo.isParticipate, answer, "isParticipate");
	};
	NetworkRequestManager::Instance->ConfirmOnline(MatchType::peakPVP, answered, Times);
}

void Event_IntoBattleCountDown(const Json &content) {
	StopLoading();
	// After a restart the cup's info, which names who may play, can come later. The next second calls again.
	if (!content.IsObject() || !PeakPVP::Instance->IsReady()) return;
	Take(Cup().intoBattleCountDown, content, "time");
	TakeStage(content);
	TakeBattleCount(content);
	// Opens both latches for the next battle: Event_SyncBattle refuses a push while sync data is
	// held, and TakeResult refuses one while a result is held.
	PeakPVP::Instance->battleData.battleSyncData = Json();
	PeakPVP::Instance->battleData.roundResult_BattleResult = PeakPVPBattleData::NoResult;
	Cup().state = Info::Battles;
	if (*PeakPVPSettlePanel::Instance) (*PeakPVPSettlePanel::Instance)->OnClose();
	for (const char *panel :
	     {"PeakPVPStartPanel", "PeakPVPAwaitPanel", "PeakPVPUserListPanel", "NewFightPanel", "FightReportPanel"})
		LoadPanel::ClosePanel(panel);
	// With the line-up already open only its countdown is brought up to date. The closing below
	// thus happens when it first opens and does not shut what he opens over it later.
	if (PeakPVPSquarePanel::Me) return PeakPVPSquarePanel::Me->SyncIntoBattleCountDown();
	// The line-up would cover a notice, and its own question could not be answered. What he was reading would lie over
	// the word that he waits for the next battle.
	for (const char *panel : {"SmallHintPanel", "BuddyCabinInfoPanel", "BuddyCabinBookPanel", "RankRewardShowPanel",
	                          "PeakPVPRankListPanel", "BossOfWorldExchangePanel", "LongHintPanel"})
		LoadPanel::ClosePanel(panel);
	if (auto lineUp = Open<PeakPVPSquarePanel>()) lineUp->Init();
	// The exchange returns the stage of the battle before. If that was 3 and now it is 4, the new
	// stage is announced; a second battle in stage 4 stays silent.
	if (std::exchange(Cup().lastBattleMatchStage, Cup().matchStage) != Cup().matchStage)
		Toast(Info::GetStageName(Cup().matchStage));
}

/// Both sides are shown, and then what they fight.
void Meet(bool (PeakPVPBattleData::*fight)() const) {
	if (auto preheat = Open<PeakPVPPreheatPanel>())
		preheat->Init([fight] {
			// The pointer is either Fight or Replay and is called once the preheat panel is done.
			// If it reports false, the waiting panel takes the place of the fight, so he is not
			// left without a screen.
			if (!(PeakPVP::Instance->battleData.*fight)()) Open<PeakPVPAwaitPanel>();
		});
}

void Event_IntoBattle(const Json &content) {
	if (!content.IsObject()) return;
	PeakPVP::Instance->battleData.Init_IntoBattle(content);
	TakeBattleCount(content);
	// With no battle to show, the loading panel stays up until a later push, such as the sync or
	// the next countdown, takes it away.
	if (!PeakPVP::Instance->battleData.battle) return void(Open<LoadingPanel>());
	StopLoading();
	// With what he has opened over it: whether to give up, and how somebody fights.
	for (const char *panel : {"PeakPVPSquarePanel", "SmallHintPanel", "PropInfoPanel"}) LoadPanel::ClosePanel(panel);
	// A repeated push must not start a second preheat over one that is open or over a running
	// fight.
	if (!*PeakPVPPreheatPanel::Instance && !NewFightPanel::Me) Meet(&PeakPVPBattleData::Fight);
}

void Event_BattleEnd(const Json &content);

void Event_SyncBattle(const Json &content) {
	StopLoading();
	LoadPanel::ClosePanel("PeakPVPSquarePanel");
	PeakPVPBattleData &battle = PeakPVP::Instance->battleData;
	// Checked after the loading panel and the line-up are closed, so even a repeated or empty push
	// still clears those two away.
	if (!content.IsObject() || !battle.battleSyncData.IsNull()) return;
	battle.Init_SyncBattleData(content);
	TakeBattleCount(content);
	if (content["playFight"].Bool()) {
		LoadPanel::ClosePanel("NewFightPanel");
		Meet(&PeakPVPBattleData::Replay);
		// The result travels inside the sync. It goes in after Meet has asked for the preheat
		// panel, so the result of a fought battle is stored but not shown ahead of the fight.
		if (content["battleResult"].IsObject()) Event_BattleEnd(content["battleResult"]["content"]);
		return;
	}
	bool isBusy = NewFightPanel::Me || *PeakPVPPreheatPanel::Instance || *PeakPVPSettlePanel::Instance ||
	              PeakPVPSquarePanel::Me || *PeakPVPStartPanel::Instance;
	// With no fight to play, only somebody who is at the main screen with nothing else going on is
	// sent to wait and reports his fight as ended.
	if (!*PeakPVPPanel::Instance || isBusy) return;
	Open<PeakPVPAwaitPanel>();
	PeakPVP::Instance->FightEnd();
}

/// Only the first result of a battle counts.
bool TakeResult(const Json &content) {
	PeakPVPBattleData &battle = PeakPVP::Instance->battleData;
	if (battle.roundResult_BattleResult != PeakPVPBattleData::NoResult || !content.IsObject()) return false;
	battle.Init_BattleResult(content);
	TakeStage(content);
	TakeBattleCount(content);
	// Copied after TakeStage, so the result keeps the stage that came with it even when later
	// pushes move the cup on.
	battle.matchStage_BattleResult = Cup().matchStage;
	return true;
}

void ShowResult() {
	// No fight screen stands behind this call, so the panel gets no fight data; after a watched
	// fight Settle passes the data on.
	if (auto result = Open<PeakPVPSettlePanel>()) result->Init({});
}

void Event_Wheelbase(const Json &content) {
	StopLoading();
	if (!TakeResult(content)) return;
	LoadPanel::ClosePanel("PeakPVPStartPanel");
	// Counts as a battle of this stage, so the next line-up announces a stage only if it differs
	// from this one.
	Cup().lastBattleMatchStage = Cup().matchStage;
	ShowResult();
}

void Event_BattleEnd(const Json &content) {
	constexpr int FirstWithoutFight = 2;
	constexpr float ReadingTime = 5;
	if (!TakeResult(content)) return;
	int result = PeakPVP::Instance->battleData.roundResult_BattleResult;
	// It is shown after the fight. Who has not watched that to its end waits for the result.
	bool isWaiting = *PeakPVPAwaitPanel::Instance && !*PeakPVPPreheatPanel::Instance && !NewFightPanel::Me;
	// Results below 2 come from a fight. With 1 and the fight still on screen the result is merely
	// kept; with 1 in the waiting panel it is shown now. From 2 on there is no fight to wait for:
	// 5 reads as not fought, while 7 reads as an error with its number.
	if (result < FirstWithoutFight) return isWaiting ? ShowResult() : void();
	StopLoading();
	PeakPVP::CloseOtherPanel();
	Open<PeakPVPAwaitPanel>();
	ShowResult();
	bool wasNotFought = result == 2 || result == 5 || result == 6;
	Notice(wasNotFought ? Word(NotFought) : Word(WentWrong) + Punctuation::Colon() + AsText(result));
	// The notice may not have opened, so it is looked up again before it is told to close by
	// itself.
	if (SmallHintPanel::Me) SmallHintPanel::Me->SetAutoClose(true, ReadingTime);
}

void Event_TodayCompetitionEnd(const Json &content) {
	Take(Cup().state, content, "state");
	TakeStage(content);
	// Whoever still looks at his result learns it there, and the waiting panel knows that nothing comes any more.
	PeakPVP::Instance->enrollInfo.isPreparation = false;
	PeakPVP::Instance->GetPeakPVPInfo_Immediately();
	// State and stage are stored for everybody, but only somebody in the waiting panel is taken
	// out of the tournament here.
	if (!*PeakPVPAwaitPanel::Instance) return;
	StopLoading();
	PeakPVP::Instance->Leave();
	Toast(CupIsOver);
	Notice(CupIsOver);
}

/// The cup is over for him.
void End(std::string text) {
	StopLoading();
	PeakPVP::Instance->Leave();
	if (!text.empty()) Notice(std::move(text));
}

// Content that is no object gives an empty text, and End then leaves without a notice.
std::string WithRank(int text, const Json &content) {
	return content.IsObject() ? Format(Word(text), ToInt(content["rank"].AsText())) : "";
}

void Event_Eliminate(const Json &content) { End(WithRank(OutInRound, content)); }
void Event_CompetitionEnd(const Json &content) { End(WithRank(PlaceInFinal, content)); }

void Event_EnrollUserTooLittle(const Json &content) {
	Take(Cup().state, content, "state");
	End(Word(TooFewEntered));
}

void Event_TooFewParticipants(const Json &content) {
	constexpr int Final = 8;
	// Both stay -1 if the push does not tell them, and a rank below 1 is worded as no rank. Rank 5
	// from stage 8 uses the text for the final; rank 5 from stage 4 uses the general one.
	int rank = -1, stage = -1;
	Take(rank, content, "rank");
	Take(stage, content, "originMatchStage");
	Take(Cup().state, content, "state");
	End(rank < 1 ? Word(NoRank) : Format(Word(stage == Final ? PlaceInFinal : Place), rank));
}

} // namespace

void PeakPVPEvents::Listen() {
	using enum EventCode;
	constexpr std::pair<EventCode, void (*)(const Json &)> Handlers[] = {
	    {peakPVP_PreparationCountDown, Event_UpdatePreparationCountDown},
	    {peakPVP_StartCountDown, Event_UpdateStartCountDownSeconds},
	    {peakPVP_ConfirmOnline, Event_ConfirmOnline},
	    {peakPVP_IntoBattleCountDown, Event_IntoBattleCountDown},
	    {peakPVP_IntoBattle, Event_IntoBattle},
	    {peakPVP_SyncBattle, Event_SyncBattle},
	    {peakPVP_Wheelbase, Event_Wheelbase},
	    {peakPVP_BattleEnd, Event_BattleEnd},
	    {peakPVP_TodayCompetitionEnd, Event_TodayCompetitionEnd},
	    {peakPVP_Eliminate, Event_Eliminate},
	    {peakPVP_EnrollUserTooLittle, Event_EnrollUserTooLittle},
	    {peakPVP_TooFewParticipants, Event_TooFewParticipants},
	    {peakPVP_CompetitionEnd, Event_CompetitionEnd},
	};
	std::map<EventCode, Callback> events;
	// The handler is captured by value, so the callback does not depend on the loop variable.
	// Handlers see the inner content alone, not the whole push.
	for (auto [code, handler] : Handlers) events[code] = [handler](const Json &push) { handler(push["content"]); };
	GameServerService::Instance->AddListener("onEvent", events);
}

} // namespace PeakPVP
