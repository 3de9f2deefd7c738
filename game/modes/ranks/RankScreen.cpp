/*
 * Takes a rank list from loading to drawing. GetRankList() reports scores that the service lacks,
 * judges whether the record at hand will do, draws it at once through Init() and ShowPeriod(), and
 * asks the service if needed. The end of the loading comes back through RankLists::loaded to
 * Finish(), which claims rewards and draws again. In between isLoading is set, and with it an
 * empty list keeps quiet as long as the loading panel is up.
 */
#include "game/modes/ranks/RankScreen.h"

#include "engine/App.h"
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/results/TaskChallengePanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRewardShowPanel.h"
#include "game/modes/ranks/RankRewards.h"
#include "game/modes/ranks/RankRows.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/rank_list_def.h"

namespace {
enum : int { PlaceHeading = 1318, Name = 1319, LastPeriod = 1323, ThisPeriod = 8101 };
}

SCREEN(RankScreen, .taps = Screen::Guided)

void RankScreen::Created() {
	// The signal serves all lists. The end of one that he has left meanwhile must not end the
	// loading of the one shown.
	RankLists::loaded->Add(*this, [this](int list) {
		if (list == ListID()) Finish();
	});
	UpdateChains::dateChanged->Add(*this, [this] { GetRankList(); });
	App::Paused().Add(*this, [this](bool isPaused) {
		if (!isPaused) Run(FollowAfterSleep(), "FollowAfterSleep");
	});
	Uncovered::screens->Add(*this, [this] { // he waits no longer for an answer that is late
		if (isLoading) ShowPeriod(showsLast);
	});
	OnClick("Content/Ret", [this] { OnClose(); });
	OnClick("Content/LastWeekRank", [this] { ShowPeriod(!showsLast); });
	OnClick("Content/RewardInfo", [this] { ShowRewards(); });
}

/// The others went on while the device slept. Another day tells so itself.
Task RankScreen::FollowAfterSleep() {
	co_await NextFrame(); // by then the date has moved on
	bool isSameDay = Ranking::Of(ListID()).GetRankListDay == TimeFormat::GetNowDay();
	// After a change of day, dateChanged reloads the list, and doing it here too would ask twice.
	// During a fight nothing is loaded.
	if (isSameDay && !Screen::AnyOpen(&Screen::isFight)) GetRankList();
}

void RankScreen::ShowRewards() {
	if (auto rewards = Open<RankRewardShowPanel>()) rewards->InitRewardList(Row());
}

const CSV::rank_list_def *RankScreen::Def() const { return CSV::rank_list_def::Get(Row()); }
int RankScreen::ListID() const { return Def() ? Def()->rank_list_id() : 0; }

void RankScreen::GetRankList() {
	bool hasUntold = Ranking::HasUntold(ListID());
	if (hasUntold) ServicesDataMethod::reportAllScore(); // the list waits for the answer
	// An untold score forces a load, however new the record is. Otherwise age decides: with the
	// usual 300 seconds, a list loaded 200 seconds ago is shown as it is.
	isLoading = hasUntold || !Ranking::IsFresh(Ranking::Of(ListID()), GoodFor());
	// Opened before Init(), because ShowPeriod() looks whether this panel is up.
	if (isLoading) Open<LoadingPanel>();
	Init();
	// After a load Finish() claims the rewards. Without one it is not called, so a screen that
	// wants them claimed gets that here.
	if (isLoading)
		ServicesDataMethod::GetRankList(ListID());
	else if (ClaimsAnyway())
		ClaimRewards();
}

void RankScreen::ClaimRewards() { RankRewards::Claim(ListID()); }

void RankScreen::Finish() {
	isLoading = false;
	// A period that has just begun does not know of him yet.
	bool isNews = Ranking::IsFresh(Ranking::Of(ListID()), 1) && Ranking::HasUntold(ListID());
	// The one second above tells a new answer from a failed loading, which leaves the old time in
	// the record. toldTo allows one more round for a list: for list 102 the exchange first gives 0
	// and the list is loaded again, the next time it gives 102 and the screen goes on. Without
	// that, a score that the service does not take would keep it loading forever.
	if (isNews && std::exchange(toldTo, ListID()) != ListID()) return GetRankList();
	ClaimRewards();
	Init();
}

void RankScreen::Init() {
	const CSV::rank_list_def *def = Def();
	if (!def) return;
	SetText("Content/Title", DescFormat::GetDesc(def->name()));
	SetText("Content/TitleBG/1", Word(PlaceHeading));
	SetText("Content/TitleBG/2", Word(Name));
	SetText("Content/TitleBG/3", DescFormat::GetDesc(def->rank_desc()));
	SetText("Content/RewardInfo/Text", Word(Words::Rewards));
	SetText("Content/Hint", HasPeriods() ? DescFormat::GetDesc(def->resetting_desc()) : "");
	for (const char *button : {"Content/LastWeekRank", "Content/RewardInfo"}) At(button)->Show(HasPeriods());
	// A list without periods has no button to switch back, so a view of the last period left from
	// another list is dropped here.
	ShowPeriod(showsLast && HasPeriods());
}

void RankScreen::ShowPeriod(bool last) {
	const CSV::rank_list_def *def = Def();
	if (!def) return;
	showsLast = last;
	LoadRankInfo &list = Ranking::Of(ListID());
	// Before its own place is told, which the rows may know better.
	std::vector<RankRow> rows = last ? Ranking::Last(list) : Ranking::Now(list);
	// A mode may turn scores into words, so this waits until Ranking has compared them as numbers.
	for (RankRow &row : rows) row.score = ScoreText(row.score);
	SetText("Content/WeekHint", HasPeriods() ? Word(last ? LastPeriod : ThisPeriod) : "");
	// The button names the period that it leads to, not the one shown.
	SetText("Content/LastWeekRank/Text", Word(last ? ThisPeriod : LastPeriod));
	SetText("Content/MyRank", Word(Words::MyPlaceIs) + (last ? Ranking::MyLastPlace(list) : Ranking::MyPlace(list)));
	SetText("Content/MyGrades",
	        DescFormat::GetDesc(def->rank_desc()) + Word(Words::Colon) +
	            (!Ranking::IsKnown(list) ? "–" : ScoreText(AsText(last ? list.LastFightGrades : list.FightGrades))));
	Find<RankRows>("Content/List")->Show(rows, [this](NodeRef item, const RankRow &row) { ShowRow(item, row); });
	// Both are needed: isLoading stays set when the loading panel has gone before a late answer,
	// and then the reason is to be shown.
	bool isAwaited = isLoading && LoadPanel::PanelIsActive("LoadingPanel");
	// Show() has just written that nobody is ranked. That cannot be said of a list that was never
	// told, so the text is replaced.
	if (rows.empty() && !Ranking::IsKnown(list))
		SetText("Content/List/Null", isAwaited ? "" : NetServices::HttpRequest::WhyUnknown(false));
}

void RankScreen::OnClose() {
	LoadPanel::ClosePanel(node);
	if (TaskChallengePanel::Me) TaskChallengePanel::Me->OnClose();
}
