/*
 * Runs the main screen of the tournament. Init hides the content and asks the service for the
 * cup's info; TakeInfo hands the answer to the PeakPVP singleton, fills the screen and claims
 * rewards. From then on each signal of PeakPVP::updated fills it again, and Frame rewrites the
 * hint about once a second. isLoading holds both back until the answer is there. A closed service
 * or a failed request ends in a notice that closes the panel when it is dismissed.
 */
#include "game/modes/tournament/PeakPVPPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/PeakPVPData.h"
#include "game/modes/tournament/PeakPVPEntry.h"
#include "game/modes/tournament/TournamentRewards.h"
#include "game/modes/tournament/screens/PeakPVPAwaitPanel.h"
#include "game/modes/tournament/screens/PeakPVPRankListPanel.h"
#include "game/modes/tournament/screens/PeakPVPUserListPanel.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/net/SensitiveWords.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/pets/house/BuddyCabinBookPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/clock/UpdateChains.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPPanel)
SCREEN(PeakPVPPanel,
    .parts = {{"Content/RightButton", Screen::Pausing}, {"Content/RightButton/MyMatch", Screen::Free}},
    .world = [] { return 0.001f; })

using Info = PeakPVPBaseInfo;

namespace {

enum : int {
	NoConnection = 2573,
	IsClosed = 2936,
	Title = 3269,
	Champions = 3270,
	NoChampions = 3271,
	BestPlace = 3272,
	Store = 3273,
	CupNumberIs = 3275,
	OpensIn = 3282,
	ClosesIn = 3283,
	UnderWay = 3284,
	StartsIn = 3285,
	IsOver = 3286,
	DoEnter = 3287,
	DoWithdraw = 3288,
	DoGetReady = 3289,
	IsReady = 3290,
	TooManyLosses = 3317,
	EveningOver = 3318,
	WhoMayPlay = 3325,
	Rules = 3328,
	IsThrough = 3339,
	IsOut = 3340,
	CupNumber = 3341,
	HasEntered = 3342,
	HasNotEntered = 3343,
	EntryIsOver = 3345,
	WhoIsIn = 3352,
	TimeToGetReady = 3354,
	NotReady = 3355,
	NowReady = 3356,
	EntryIsOpen = 3366,
	NextMatchIn = 6260,
	WinnersOf = 16080,
	GoesOnTonight = 16081
};

// Gives nothing once no seconds are left, so the whole line goes away instead of showing zero. The
// line break is part of the text, and callers that add their own get an empty line between.
std::string Countdown(int text, int seconds) {
	return seconds > 0 ? "\n" + ColorUtil::GetHDRedString(Format(Word(text), StageClock::Left(seconds))) : "";
}

} // namespace

void PeakPVPPanel::Enter() {
	if (auto panel = Open<PeakPVPPanel>()) panel->Init({});
}

void PeakPVPPanel::Created() {
	Singleton_Simple::Created();
	auto showRules = [] {
		if (auto rules = Open<LongHintPanel>()) rules->Init(Word(Words::Note), Word(Rules));
	};
	OnClick("Content/RightButton/RankList", [] { Open<PeakPVPRankListPanel>(); });
	OnClick("Content/RightButton/Exchange", [] {
		if (auto store = Open<BossOfWorldExchangePanel>()) store->Init(ThePointsStoreType::巅峰对决, true);
	});
	OnClick("Content/RightButton/AllowedUsedPet", [] {
		if (auto book = Open<BuddyCabinBookPanel>())
			book->Init_Selected(Word(WhoMayPlay), PeakPVP::Instance->peakPVPBaseInfo.allowedUsedPets);
	});
	OnClick("Content/RightButton/Help", showRules);
	OnClick("Content/RightButton/UserList", [] { Open<PeakPVPUserListPanel>(); });
	OnClick("Content/RightButton/MyMatch", PeakPVPEntry::OnClickMyMatch);
	OnClick("Content/Ret", &PeakPVPPanel::Close);

	const std::pair<const char *, int> Captions[] = {
	    {"Title", Title},
	    {"Honor/NoInfo", NoChampions},
	    {"RightButton/RankList/Text", Words::Rankings},
	    {"RightButton/Exchange/Text", Store},
	    {"RightButton/AllowedUsedPet/Text", WhoMayPlay},
	    {"RightButton/Help/Text", Words::Help},
	    {"RightButton/UserList/Text", WhoIsIn},
	};
	for (auto [path, word] : Captions) SetText(Format("Content/{0}", path), Word(word));
	PeakPVP::updated->Add(*this, [this] {
		// TakeInfo does the same work with the answer, so an update in between would fill a screen
		// that is still hidden.
		if (isLoading) return;
		InitContent();
		ClaimRewards();
	});
	// The hint depends on the day of the week, so a new date asks the service for the state anew.
	UpdateChains::dateChanged->Add(*this, [] { PeakPVP::Instance->GetPeakPVPInfo_Immediately(); });
}

void PeakPVPPanel::Init(std::function<void()> callback) {
	constexpr int Times = 3;
	closeCallback = std::move(callback);
	// Shown again only by TakeInfo after a good answer. Frame takes hidden content without a
	// running request as the sign that the panel has to close.
	At("Content")->Show(false);
	// Maintain sets this flag itself, so as long as it stays set the panel opens to the notice
	// without asking the service.
	if (PeakPVP::Instance->inMaintain) return Maintain();
	if (PeakPVP::Instance->disconnectObject.disconnectCount >= DisconnectObject::maxDisconnectCount) {
		Notice(TooManyLosses);
		return Close();
	}
	Open<LoadingPanel>();
	// Raised before the request goes out, so that the answer, however soon it comes, is what
	// lowers it.
	isLoading = true;
	// The panel may be gone before the answer arrives. The loading panel is closed in either case,
	// and the answer is used only if the reference still holds.
	NetServices::NetworkRequestManager::Instance->peakPVPRequest->GetPeakPVPInfo(
	    [self = Ref(this)](const Json &answer) {
		    LoadPanel::ClosePanel("LoadingPanel");
		    if (self) self->TakeInfo(answer);
	    },
	    Times);
}

void PeakPVPPanel::TakeInfo(const Json &answer) {
	constexpr int Times = 3;
	isLoading = false;
	std::string code = NetServices::CodeOf(answer);
	if (code == "30000") return Maintain();
	// An empty code is worded as no connection, any other as an error with its code. The content
	// stays hidden, since nothing was loaded to fill it.
	if (code != NetServices::Codes::Done)
		return CloseAfter(code.empty() ? Word(NoConnection) : Word(Words::ErrorCode) + code);
	At("Content")->Show(true);
	PeakPVP::Instance->Init(answer["matchInfo"]);
	// Already at the limit, so the next Frame writes the hint at once instead of leaving it blank
	// for a second.
	updateHintTextTimer = 1;
	InitContent();
	ClaimRewards();
	PeakPVP::Instance->SetTimedDisconnection();
	// The flag is spent by the first good answer, even if there is no need to wait then. Opening
	// the panel again later therefore does not go on to the waiting panel from here.
	if (!std::exchange(PeakPVP::Instance->isFirstInto, false) || !PeakPVP::Instance->IsNeedOpenAwaitPanel()) return;
	Open<PeakPVPAwaitPanel>();
	// A killed game may have been showing a fight, for whose end all others wait, or have been about to begin it.
	PeakPVP::Instance->FightEnd();
	using namespace NetServices;
	// Nothing depends on the answer, so no callback is given.
	NetworkRequestManager::Instance->ConfirmOnline(MatchType::peakPVP, {}, Times);
}

void PeakPVPPanel::Maintain() {
	PeakPVP::Instance->inMaintain = true;
	CloseAfter(Word(IsClosed));
}

// Holds a guarded reference, since the panel can be closed by other means while the notice is
// still open.
void PeakPVPPanel::CloseAfter(std::string text) {
	Notice(std::move(text), [self = Ref(this)] {
		if (self) self->Close();
	});
}

void PeakPVPPanel::Close() {
	// The callback is taken out before it is called, so if it leads back to Close it does not run
	// twice.
	if (auto callback = std::exchange(closeCallback, {})) callback();
	Close_External();
}

// Closes without running closeCallback, for callers that do not want what was to follow.
void PeakPVPPanel::Close_External() { LoadPanel::ClosePanel(node); }

void PeakPVPPanel::InitContent() {
	constexpr float ReadingTime = 5;
	InitHonor();
	InitRightButton();
	// This runs with every update, so rules that are already open are not opened again. The flag
	// falls in the rules' callback and not on opening; until then a later update can show them
	// once more.
	if (PeakPVPData::Instance->isFirstEnroll && !LongHintPanel::Me)
		if (auto rules = Open<LongHintPanel>())
			rules->Init(
			    Word(Words::Note), Word(Rules), [] { PeakPVPData::Instance->isFirstEnroll = false; }, false,
			    ReadingTime);
	// The order of the two tests matters: somebody who has not entered does not use up the flag,
	// and is offered the buffs after he enters.
	if (PeakPVP::Instance->enrollInfo.isEnroll && !std::exchange(IsShowDailyBuff, true))
		DailyBuff::DailyBuffModule::PushDailyBuff(DailyBuff::PushUIEnum::登峰对决);
}

void PeakPVPPanel::InitHonor() {
	const Info &cup = PeakPVP::Instance->peakPVPBaseInfo;
	const Json &last = cup.rankInfo;
	// Needs both the former cup and its ranking; otherwise the champions give way to the text that
	// there are none.
	bool hasLast = !cup.previousStage.empty() && last.IsObject();
	for (const char *part : {"Text", "RnakName", "Rank"}) At(Format("Content/Honor/{0}", part))->Show(hasLast);
	At("Content/Honor/NoInfo")->Show(!hasLast);
	int best = PeakPVPData::Instance->historyHighestRank;
	SetText("Content/HighestRnak",
	        Word(BestPlace) + Word(Words::Colon) + (best < 1 ? Word(Words::None) : AsText(best)));
	// Emptied first, so that a refresh without a former cup does not leave an old place standing.
	SetText("Content/CurrentRnak", "");
	if (!hasLast) return;

	constexpr int LastWeek = 3089, Places = 3;
	// A rank that is missing or no number becomes -1 and is worded as not ranked. A cup number
	// below 1 falls back to the text for last week.
	int number = ToInt(last["stage"].AsText()), rank = ToInt(last["rank"].AsText(), -1);
	std::string name = number >= 1 ? Format(Word(CupNumber), number) : Word(LastWeek);
	SetText("Content/Honor/Text",
	        Word(Champions) + (cup.stage > 0 ? " (" + Format(Word(CupNumberIs), cup.stage) + ")" : ""));
	SetText("Content/Honor/RnakName", "--" + (number >= 1 ? Format(Word(WinnersOf), number) : name) + "--");
	const auto &champions = last["rankList"].Elements();
	// Places count from 1 and the list from 0. With two champions, places 1 and 2 read entries 0
	// and 1, and place 3 gets a null entry, which hides its slot.
	for (int place = 1; place <= Places; place++)
		ShowChampion(place, place <= int(champions.size()) ? champions[size_t(place) - 1] : Json());
	std::string place = rank < 0 ? Word(Words::NotRanked) : AsText(rank);
	SetText("Content/CurrentRnak", cup.stage < 1 ? Word(Words::MyPlaceIs) + place : name + Word(Words::Colon) + place);
}

void PeakPVPPanel::ShowChampion(int place, const Json &entry) {
	NodeRef slot = At(Format("Content/Honor/Rank/{0}", place));
	slot->Show(!entry.IsNull());
	if (entry.IsNull()) return;
	bool isOwn = entry["userID"].AsText() == FileSaveData::UserID();
	// A missing head falls back to 10. With skin 7 and head 10 the picture is the role skin
	// "7-10"; with skin 0 it is the plain body of head 10.
	int head = ToInt(entry["head"]["head"].AsText(), 10), skin = ToInt(entry["head"]["skinID"].AsText());
	// The star that marks his own entry is added after the filter, so the filter does not touch
	// its colouring.
	slot->Find<Text>("Text")->text =
	    SensitiveWords::BlockSensitiveWords(entry["nickName"].AsText()) + (isOwn ? ColorUtil::GetHDRedString("*") : "");
	slot->Find<Image>("Hero/Image")->sprite =
	    skin ? LoadSprite::GetRoleSkin(Format("{0}-{1}", skin, head)) : LoadSprite::GetRoleBody(head);
}

void PeakPVPPanel::InitRightButton() {
	const Info &cup = PeakPVP::Instance->peakPVPBaseInfo;
	const PeakPVPEnrollInfo &entry = PeakPVP::Instance->enrollInfo;
	constexpr int FirstKnockout = 3, Final = 8;
	bool isKnockout = cup.matchStage >= FirstKnockout && cup.matchStage <= Final;
	At("Content/RightButton/RankList")->Show(!cup.previousStage.empty());
	// Compares states by their order, so the range holds only while the values from Preparation to
	// Between keep their numbering. The list belongs to the knockout, stages 3 to 8.
	At("Content/RightButton/UserList")
	    ->Show(cup.state >= Info::Preparation && cup.state <= Info::Between && isKnockout);

	bool enters = cup.state == Info::Entry;
	bool prepares =
	    cup.state == Info::Preparation && entry.isEnroll && !entry.quit && !PeakPVP::Instance->myPeakPVPInfo.eliminate;
	At("Content/RightButton/MyMatch")->Show(enters || prepares);
	// During entry the button always works, since it both enters and withdraws. On an evening it
	// is locked once he is ready, and stays visible to say so.
	Find<Button>("Content/RightButton/MyMatch")->usable = enters || !entry.isPreparation;
	SetText("Content/RightButton/MyMatch/Text", Word(enters                ? (entry.isEnroll ? DoWithdraw : DoEnter)
	                                                 : entry.isPreparation ? IsReady
	                                                                       : DoGetReady));
}

// Called after loading and with every update, so the same match can be handed over more than once
// while the cup's info still lists its reward.
void PeakPVPPanel::ClaimRewards() {
	std::vector<int> matches;
	for (const Json &reward : PeakPVP::Instance->peakPVPBaseInfo.rewards.Elements())
		matches.push_back(ToInt(reward["matchID"].AsText()));
	TournamentRewards::Claim(matches);
}

void PeakPVPPanel::Frame() {
	// The notice that would have closed it may have given way to another dialog.
	if (!isLoading && !At("Content")->Shown() && !SmallHintPanel::Me) return Close();
	// The timer stands still while loading. With frames of 0.4 seconds it reaches 0.4, 0.8 and
	// 1.2, writes the hint at the third and starts again from 0.
	if (isLoading || (updateHintTextTimer += Clock::Step()) < 1) return;
	updateHintTextTimer = 0;
	SetText("Content/Hint", HintText());
}

// Builds the hint from the cup's state, and in some states from the clock as well. Being out
// counts only for somebody who entered, so others read that they have not entered.
std::string PeakPVPPanel::HintText() {
	constexpr int Monday = 1, Tuesday = 2, EntryHour = 8, BattleHour = 20;
	const PeakPVPEnrollInfo &entry = PeakPVP::Instance->enrollInfo;
	int state = PeakPVP::Instance->peakPVPBaseInfo.state, rank = PeakPVP::Instance->myPeakPVPInfo.rank;
	int day = TimeFormat::GetNowWeeks(), hour = TimeFormat::GetNowHour();
	bool isOut = entry.isEnroll && PeakPVP::Instance->myPeakPVPInfo.eliminate;
	std::string entered = "\n" + Word(entry.isEnroll ? HasEntered : HasNotEntered);
	switch (state) {
	case Info::BeforeEntry: return day == Monday ? Countdown(OpensIn, StageClock::Until(EntryHour, 0, 0)) : "";
	case Info::Entry:
		// Shown on Monday from 8 o'clock and all of Tuesday. Monday at 7 or any Wednesday gives an
		// empty hint, even if the state still says entry.
		if (day != Tuesday && (day != Monday || hour < EntryHour)) return "";
		return Word(EntryIsOpen) + entered + "\n" + Countdown(ClosesIn, StageClock::Until(23, 59, 59, day == Monday));
	case Info::Closed: return Word(EntryIsOver) + entered + "\n" + Countdown(StartsIn, StageClock::UntilBattles());
	case Info::Preparation:
		return Word(TimeToGetReady) +
		       (!entry.isEnroll       ? Word(HasNotEntered)
		        : isOut               ? "\n" + Word(IsOut)
		        : entry.isPreparation ? "\n" + Word(NowReady)
		                              : "\n" + Word(NotReady)) +
		       "\n" + Countdown(StartsIn, StageClock::UntilBattles());
	case Info::Battles:
		return Word(UnderWay) + (!entry.isEnroll ? "\n\n" + Word(HasNotEntered) : isOut ? "\n\n" + Word(IsOut) : "");
	case Info::Between:
		// Up to 19:59 the text says that it goes on tonight; from 20 o'clock it says that the
		// evening is over.
		return Word(hour < BattleHour ? GoesOnTonight : EveningOver) + "\n" +
		       Word(!entry.isEnroll ? HasNotEntered
		            : isOut         ? IsOut
		                            : IsThrough) +
		       "\n" + Countdown(NextMatchIn, StageClock::UntilBattles());
	case Info::Over: {
		constexpr int ThisWeek = 3090;
		// A rank below 1 means there is no place to tell, and the line is left out.
		return Word(IsOver) + (rank >= 1 ? "\n" + Word(ThisWeek) + Word(Words::Colon) + AsText(rank) : "");
	}
	default: return "";
	}
}

} // namespace PeakPVP
