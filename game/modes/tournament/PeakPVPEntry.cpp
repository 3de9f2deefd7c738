/*
 * Handles the player's click on his match: entering, withdrawing, getting ready and taking that
 * back. OnClickMyMatch picks the step from the cup's state and his entry, and local checks refuse
 * what can be refused without asking. Send covers the wait with a loading panel and hands the
 * answer's code to one handler per request. The handlers update enrollInfo and tell the player,
 * leaving codes they do not know to TakeOther.
 */
#include "game/modes/tournament/PeakPVPEntry.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/PeakPVPData.h"
#include "game/modes/tournament/PeakPVPPanel.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/role_attribute_buff.h"

namespace PeakPVP {

using namespace NetServices;

namespace {

enum : int {
	NeedsPlace = 3278,
	YouEntered = 3279,
	TooLateToEnter = 3280,
	HasWithdrawn = 3281,
	YouAreReady = 3290,
	IsNotReady = 3291,
	TooFewPets = 3326,
	EntryRules = 3328,
	StateChanged = 3332,
	Hurt = 3334,
	Tired = 3335,
	Hungry = 3336,
	Injured = 3337,
	StayHere = 3346,
	OldVersion = 3348,
	AskWithdraw = 3371,
	WaitBeforeEntry = 3372
};
constexpr int WorstPlace = 300, Sendings = 3;

void Note(const char *what) { TalkingDataMoudle::GameMonitorByKeyValuePair("巅峰对决", what, "*"); }

using Request = void (NetworkRequestManager::*)(MatchType, Callback, int);

// The handler is a plain function without captures, so it gets at the tournament's state through
// the singletons.
void Send(Request request, void (*take)(const std::string &code, const Json &answer)) {
	LoadPanel::AddPanel("LoadingPanel_2");
	auto answered = [take](const Json &answer) {
		LoadPanel::ClosePanel("LoadingPanel_2");
		take(CodeOf(answer), answer);
		// Runs after the handler, since the button depends on the entry that it has just changed.
		// The handler may also have closed the screen, hence the check at this point.
		if (*PeakPVPPanel::Instance) (*PeakPVPPanel::Instance)->InitRightButton();
	};
	((*NetworkRequestManager::Instance).*request)(MatchType::peakPVP, answered, Sendings);
}

/// The game's picture of the cup is out of date, so the screen has to be opened anew.
void CloseScreen() {
	NetworkRequestManager::Instance->peakPVPRequest->ClearCache();
	if (*PeakPVPPanel::Instance) (*PeakPVPPanel::Instance)->Close();
}

/// Answers that mean the same to every request.
void TakeOther(const std::string &code) {
	if (code.empty()) return Toast(Words::NoAnswer);
	// With the main screen closed, this code falls through to the general error message.
	if (code == "30000" && *PeakPVPPanel::Instance) return (*PeakPVPPanel::Instance)->Maintain();
	if (code == "40000") return Notice(OldVersion);
	Notice(Word(Words::ErrorCode) + code);
}

void Entered(const std::string &code, const Json &answer) {
	if (code == Codes::Done) {
		PeakPVP::Instance->enrollInfo.Init(answer["enrollUserInfo"]);
		Notice(YouEntered);
		return Note("报名");
	}
	if (code == "17521") {
		int &best = PeakPVP::Instance->myPeakPVPInfo.highestRank;
		// Takes over the rank that the service knows, so that the next click is judged by it in
		// AskToEnter. An unreadable number keeps the old one.
		best = ToInt(answer["highestRank"].AsText(), best);
		return Notice(Format(Word(NeedsPlace), WorstPlace));
	}
	if (code == "50000") return Notice(answer.Has("desc") ? answer["desc"].AsText() : Word(Words::NoAnswer));
	// After these two codes the screen is closed, as its picture of the cup no longer holds; other
	// codes leave it open.
	if (code != "20000" && code != "17507") return TakeOther(code);
	if (code == "17507") Toast(StateChanged);
	Toast(code == "17507" ? TooLateToEnter : Words::NoAnswer);
	CloseScreen();
}

void Withdrawn(const std::string &code, const Json &) {
	// All three codes end with the player not entered. Only Done goes on to start the pause before
	// a new entry.
	if (code != Codes::Done && code != "20000" && code != "17510") return TakeOther(code);
	PeakPVP::Instance->enrollInfo.Reset();
	if (code == "17510") {
		Toast(StateChanged);
		return CloseScreen();
	}
	Toast(HasWithdrawn);
	if (code != Codes::Done) return;
	PeakPVPData::Instance->lastCancelEnrollTime = int64_t(TimeFormat::GetNowSecondsTime());
	Note("取消报名");
}

bool TakeReadiness(const std::string &code, const Json &answer) {
	// Refusals bring the entry too, so it is taken over from any answer that has a code. The
	// result is true for Done alone.
	if (!code.empty()) PeakPVP::Instance->enrollInfo.Init(answer["enrollUserInfo"]);
	if (code == Codes::Done) return true;
	if (code != "17503") {
		TakeOther(code);
		return false;
	}
	Toast(StateChanged);
	CloseScreen();
	return false;
}

void Prepared(const std::string &code, const Json &answer) {
	if (!TakeReadiness(code, answer)) return;
	Toast(YouAreReady);
	Notice(StayHere);
	Note("准备");
}

void Unprepared(const std::string &code, const Json &answer) {
	if (!TakeReadiness(code, answer)) return;
	Toast(IsNotReady);
	Note("取消准备");
}

void Enroll() { Send(&NetworkRequestManager::EnrollCompetition, Entered); }

// The checks run from the player's rank to his waiting time, and the first that fails is the one
// he is told of.
void AskToEnter() {
	constexpr int Pause = 180;
	PeakPVPData &saved = *PeakPVPData::Instance;
	int best = PeakPVP::Instance->myPeakPVPInfo.highestRank;
	// A rank of -1 means none. Place 300 may enter, 301 may not.
	if (best == -1 || best > WorstPlace) return Notice(Format(Word(NeedsPlace), WorstPlace));
	if (PeakPVP::Instance->peakPVPBaseInfo.GetAllowedUsedPetCount() < 1) return Notice(TooFewPets);
	if (!PeakPVP::Instance->GameVersionAbleEnroll()) return Notice(OldVersion);
	auto passed = int64_t(TimeFormat::Since(saved.lastCancelEnrollTime));
	// After withdrawing 50 seconds ago he is told to wait another 130.
	if (passed < Pause) return Notice(Format(Word(WaitBeforeEntry), Pause - passed));
	if (!saved.isFirstEnroll) return Enroll();
	if (auto rules = Open<LongHintPanel>())
		rules->Init(Word(Words::Note), Word(EntryRules), [] {
			// Set in the dialog's callback and not when it opens, so the rules come up again until
			// they are confirmed.
			PeakPVPData::Instance->isFirstEnroll = false;
			Enroll();
		});
}

bool HasInjury() {
	Hero::GetInterInjureState();
	Hero::GetOutInjureState();
	const auto &state = PlayerData::GetHero()->lifeAttribState;
	// Zero stands for no injury. One whose table row is missing, or is not marked with is_disp 1,
	// does not keep him from playing.
	for (int injury : {state.Inner_injuryState, state.Outer_injuryState})
		if (auto *row = injury ? CSV::role_attribute_buff::Find(injury) : nullptr; row && row->is_disp() == 1)
			return true;
	return false;
}

void GetReady() {
	// The least values that still pass: 200 hit points are enough, 199 are not.
	constexpr int LeastHp = 200, LeastVigor = 100, LeastFood = 100;
	if (PeakPVP::Instance->peakPVPBaseInfo.GetAllowedUsedPetCount() < 1) return Notice(TooFewPets);
	if (Hero::GetHeroHp() < LeastHp) return Toast(Hurt);
	if (Hero::GetHeroVigor() < LeastVigor) return Toast(Tired);
	if (Hero::GetHeroFood() < LeastFood) return Toast(Hungry);
	if (HasInjury()) return Toast(Injured);
	Send(&NetworkRequestManager::Prepare, Prepared);
}

} // namespace

void PeakPVPEntry::OnClickMyMatch() {
	const PeakPVPEnrollInfo &entry = PeakPVP::Instance->enrollInfo;
	int state = PeakPVP::Instance->peakPVPBaseInfo.state;
	if (state == PeakPVPBaseInfo::Entry) {
		if (!entry.isEnroll) return AskToEnter();
		if (auto question = Open<SmallHintPanel>())
			question->Init_2(Word(Words::Note), Word(AskWithdraw), Word(Words::OK), Word(Words::Cancel),
			                 [] { Send(&NetworkRequestManager::CancelEnrollCompetition, Withdrawn); });
		return;
	}
	// Outside of entry and preparation a click does nothing, nor does it for a player who has not
	// entered, has quit or is eliminated.
	if (state != PeakPVPBaseInfo::Preparation || !entry.isEnroll || entry.quit ||
	    PeakPVP::Instance->myPeakPVPInfo.eliminate)
		return;
	// The same button works both ways. Taking readiness back needs none of the checks in GetReady.
	if (entry.isPreparation)
		Send(&NetworkRequestManager::CancelPrepare, Unprepared);
	else
		GetReady();
}

} // namespace PeakPVP
