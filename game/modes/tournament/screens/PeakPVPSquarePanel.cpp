/*
 * Runs the line-up screen before a tournament battle. Init sets the limits, takes out a player
 * without allowed pets, and asks for the opponent. The fight button or the end of the countdown
 * leads to Send, which stores the line-up and sends it; TakeAnswer then keeps the screen, lets him
 * send again, or closes it. isReady holds back a second sending. OnClose asks before QuitGame
 * tells the service, while GiveWayToWaiting closes the screen without giving up.
 */
#include "game/modes/tournament/screens/PeakPVPSquarePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/screens/BattleLines.h"
#include "game/modes/tournament/screens/PeakPVPAwaitPanel.h"
#include "game/net/SensitiveWords.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPSquarePanel)
SCREEN(PeakPVPSquarePanel, .hidesHealth = true, .hasMusic = true)

using namespace NetServices;

namespace {

enum : int { OpponentWaits = 3299, TimeLeft = 3300, GiveUp = 3314, HasLeft = 3320, TooFewPets = 3324, Opponent = 3349 };
constexpr int Times = 3, LongestCountdown = 60;

void Note(const char *what) {
	int stage = PeakPVP::Instance->peakPVPBaseInfo.matchStage;
	TalkingDataMoudle::GameMonitorByKeyValuePair("巅峰对决", what, PeakPVPBaseInfo::GetStageName(stage));
}

std::string Left(int text) {
	int seconds = PeakPVP::Instance->peakPVPBaseInfo.intoBattleCountDown;
	// The seconds are held within 0 and 60 for display: 75 reads 60, and -1 reads 0.
	return Format(Word(text), std::clamp(seconds, 0, LongestCountdown));
}

} // namespace

void PeakPVPSquarePanel::Init() {
	const PeakPVPBaseInfo &cup = PeakPVP::Instance->peakPVPBaseInfo;
	newFightType = NewFightType::巅峰对决;
	projectionType = PetProjectionType::巅峰对决;
	isFullHP = true;
	heroPart = HeroPart::Absent;
	lineUp.PetLimitNum = 5;
	InitAstrictPetID(cup.allowedUsedPets);
	InitFightData();
	SetText("Level", Join({BattleLines::Stage(), BattleLines::Count()}, "    ")); // its rounds are told with the fight
	// Without one allowed pet he cannot fight, so he quits at once and is not asked.
	if (cup.GetAllowedUsedPetCount() < 1) {
		Toast(TooFewPets);
		Notice(TooFewPets);
		return QuitGame();
	}
	if (lineUp.All().empty()) OnClickSquareBtn();
	PeakPVP::Instance->FindOpponent([self = Ref(this)](const std::string &name) {
		if (self) self->SetText("OpponentNickname", Word(Opponent) + Word(Words::Colon) + name);
	});
	Note("进入布阵界面");
}

bool PeakPVPSquarePanel::MayPlace(const Member &member) const {
	// A member is refused when another one with the same ID is already placed. The member himself
	// does not count, so he can still be moved.
	return member && std::ranges::none_of(lineUp.All(), [&](const LineUp::Placed &placed) {
		       return placed.member && placed.member != member && placed.member->ID == member->ID;
	       });
}

int PeakPVPSquarePanel::WhyNobodyElse() const {
	constexpr int OneOfEachKind = 17822;
	bool isAnybodyLeft =
	    std::ranges::any_of(*PetList, [this](auto &pet) { return IsListed(*pet) && !lineUp.Find(pet); });
	// If somebody listed is not placed, the rule of one of each kind is given as the reason;
	// otherwise the base class finds its own.
	return isAnybodyLeft ? OneOfEachKind : SquareBase::WhyNobodyElse();
}

void PeakPVPSquarePanel::Frame() {
	constexpr float LongestSilence = 10;
	SetText("Times", Left(isReady ? OpponentWaits : TimeLeft));
	// When an answer fails, isReady is false again, so at 0 the next frame sends anew.
	if (PeakPVP::Instance->peakPVPBaseInfo.intoBattleCountDown == 0 && !isReady) {
		// Send does nothing with an empty line-up, so this comes first.
		if (lineUp.All().empty()) OnClickSquareBtn();
		Send();
	}
	// The silence is counted only after a reconnection. A countdown that arrives clears the flag,
	// so he goes to the waiting panel only if none comes for ten seconds.
	if (reconnected && (closePanelTimer += Clock::Step()) >= LongestSilence) GiveWayToWaiting();
}

void PeakPVPSquarePanel::OnClickFightBtn() { lineUp.All().empty() ? Toast(Words::NobodyFights) : Send(); }

void PeakPVPSquarePanel::Send() {
	if (isReady || lineUp.All().empty()) return;
	// Set before the request goes out, so that neither a click nor the next frame sends a second
	// one.
	isReady = true;
	// GetBattleFormation is handed nothing from this screen, so the line-up must be stored before
	// it is read.
	Commit();
	Json formation = PeakPVPBattleData::GetBattleFormation();
	PeakPVP::Instance->battleData.myBattleFormation = formation;
	LoadPanel::AddPanel("LoadingPanel_2");
	auto answered = [self = Ref(this)](const Json &answer) {
		// The loading panel must go even if this screen is already closed.
		LoadPanel::ClosePanel("LoadingPanel_2");
		if (self) self->TakeAnswer(answer);
	};
	NetworkRequestManager::Instance->PlayerReady(MatchType::peakPVP, formation, answered, Times);
}

void PeakPVPSquarePanel::TakeAnswer(const Json &answer) {
	constexpr const char *HasQuit = "17516";
	PeakPVP &client = *PeakPVP::Instance;
	std::string code = CodeOf(answer);
	if (code.empty() || code == Codes::Broken) { // he is not ready as long as the service does not know it
		isReady = false;
		return Toast(Words::NoAnswer);
	}
	client.enrollInfo.Init(answer["enrollUserInfo"]);
	if (code == Codes::Done) return;
	// Other codes are shown by number, and the screen stays open.
	if (code != "20000" && code != "17525" && code != "17526" && code != HasQuit)
		return Notice(Word(Words::ErrorCode) + code);
	if (code == HasQuit) client.enrollInfo.quit = true;
	// Who is still in waits for the next battle; who has quit or is eliminated is told that he has
	// left.
	if (client.myPeakPVPInfo.eliminate != 1 && !client.enrollInfo.quit) return GiveWayToWaiting();
	PeakPVP::CloseOtherPanel();
	Notice(HasLeft);
}

void PeakPVPSquarePanel::Reconnected() {
	reconnected = true;
	closePanelTimer = 0;
}

void PeakPVPSquarePanel::GiveWayToWaiting() {
	Open<PeakPVPAwaitPanel>();
	// Called by the base's name, because this class's own OnClose would ask whether to give up.
	SquareBase::OnClose();
}

void PeakPVPSquarePanel::OnClose() {
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Word(GiveUp), Word(Words::OK), Word(Words::Cancel), [self = Ref(this)] {
			Note("布阵时主动退出");
			if (self) self->QuitGame();
		});
}

void PeakPVPSquarePanel::QuitGame() {
	auto answered = [self = Ref(this)](const Json &answer) {
		constexpr const char *WasOut = "17525";
		PeakPVP &client = *PeakPVP::Instance;
		// Without an answer nothing is marked and the screen stays, so he can try again.
		if (CodeOf(answer).empty()) return Toast(Words::NoAnswer);
		if (CodeOf(answer) != WasOut) {
			client.enrollInfo.quit = true;
			client.myPeakPVPInfo.eliminate = 1;
		}
		client.GetPeakPVPInfo_Immediately();
		if (self) self->SquareBase::OnClose();
	};
	NetworkRequestManager::Instance->QuitGame(MatchType::peakPVP, answered, Times);
}

} // namespace PeakPVP
