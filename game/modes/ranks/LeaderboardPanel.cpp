/*
 * Shows four leaderboards of the game centre on tabs. Init resets the screen, stops an earlier
 * Load and starts a new one, which waits for the sign-in, has GameCenterManager fetch the board
 * and goes on when its signal has set isLoaded. Then the rows and the player's own line are filled
 * in from that manager. Without a network, or on other platforms than iOS, only the titles appear.
 */
#include "game/modes/ranks/LeaderboardPanel.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/modes/ranks/GameCenterManager.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/FileSaveData.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"

COMPONENT_NAME(LeaderboardPanel)

namespace {

// Numbers of texts. Survival and Days begin a run of three, so board 2 takes 396 and 392; board 4
// lies outside it and uses Score and Points.
enum : int {
	Place = 389,
	Player = 390,
	Days = 391,
	Title = 394,
	Survival = 395,
	MyPlace = 398,
	NoAnswer = 400,
	Score = 652,
	Points = 653
};
constexpr int Boards = 4;
constexpr double Patience = 30, DotTime = 0.2;

bool HasBoards() { return Network::Reachable() && Stores::Is({"IOS"}); }

} // namespace

void LeaderboardPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Help", [this] { At("HelpUI")->Show(true); });
	OnClick("HelpUI/Ret", [this] { At("HelpUI")->Show(false); });
	// Hides the waiting picture only after 30 seconds, when the text already says that there is no
	// answer. Load is not stopped by it and may still fill the list.
	OnClick("Load/Image", [this] {
		if (Clock::Real() - since >= Patience) At("Load")->Show(false);
	});
	SetText("HelpUI/Title", Word(Words::Help));
	SetText("HelpUI/Desc", Word(Words::Help));
	for (int board = 1; board <= Boards; board++) {
		std::string tab = Format("Tips/{0}", board);
		SetText(tab + "/Text", Word(board == Boards ? int(Score) : Survival + board - 1));
		OnClick(tab, [this, board] { Init(board); });
	}
	// Only sets a flag and leaves the drawing to Load, so the rows are filled in one place.
	GameCenterManager::GetInstance().loaded.Add(*this, [this] { isLoaded = true; });
}

void LeaderboardPanel::Init(int ID) {
	RankType = ID;
	SetText("Title", Word(Title));
	SetText("RankTitle/1", Word(Place));
	SetText("RankTitle/2", Word(Player));
	SetText("RankTitle/3", Word(RankType == Boards ? int(Points) : Days + RankType - 1));
	SetText("MyRank/Title", Word(MyPlace));
	SetText("MyRank/NoMyRank", Word(Words::NotRanked));
	At("MyRank/Info")->Show(false);
	At("MyRank/NoMyRank")->Show(true);
	for (int board = 1; board <= Boards; board++) ShowAsTab(At(Format("Tips/{0}", board)), board == RankType);
	DeleteNoUsePanel::DeleteChild(At("Scroll View/Viewport/Content"), "");
	// Ends the Load of the tab that was left, which would otherwise put its rows under the new
	// title.
	StopAll();
	isLoaded = false;
	// Starts the waiting time, and also tells FirstFrame that Init has run, as 0 means it has not.
	since = Clock::Real();
	At("Load")->Show(HasBoards());
	if (HasBoards()) Run(Load());
}

/// Whoever opens it by its name alone wants the first board.
void LeaderboardPanel::FirstFrame() {
	if (since == 0) Init(RankType);
}

/// The player is asked to sign in until he has.
Task LeaderboardPanel::Load() {
	// Tries again each second without a limit; the 30 seconds change only the text and what a tap
	// does.
	while (!GameCentre::Get().LocalPlayer()) {
		GameCentre::Get().SignIn();
		co_await Seconds(1);
	}
	GameCenterManager::GetInstance().ShowScore(LeaderboardMoudle::GetRankName(RankType));
	while (!isLoaded) co_await NextFrame();
	co_await Seconds(1); // the names may come later
	ShowList();
	ShowOwn();
	At("Load")->Show(false);
}

void LeaderboardPanel::Frame() {
	double waited = Clock::Real() - since;
	if (!At("Load")->Shown()) return;
	// One to five dots, one more each 0.2 seconds: after 0.7 seconds three steps have passed,
	// which gives four dots, and after 1 second it starts again with one.
	SetText("Load/Text",
	        waited >= Patience ? Word(NoAnswer) : "Loading" + std::string(1 + int(waited / DotTime) % 5, '.'));
}

void LeaderboardPanel::ShowList() {
	const GameCenterManager &best = GameCenterManager::GetInstance();
	for (size_t i = 0; i < best.m_UserID.size(); i++) {
		NodeRef item = PanelUtil::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		item->Find<Text>("1")->text = AsText(int(i) + 1);
		// Names are loaded apart from the scores and may be missing still, which leaves the field
		// blank. The scores are filled in step with the ids, so they need no such test.
		item->Find<Text>("2")->text = i < best.m_UserName.size() ? best.m_UserName[i] : "";
		item->Find<Text>("3")->text = AsText(best.m_scores[i]);
	}
}

// A player without an entry on the board still sees his name and the number from his own save,
// marked as not ranked.
void LeaderboardPanel::ShowOwn() {
	const GameCenterManager &best = GameCenterManager::GetInstance();
	auto player = GameCentre::Get().LocalPlayer();
	At("MyRank/Info")->Show(true);
	At("MyRank/NoMyRank")->Show(false);
	SetText("MyRank/Info/1", best.UserScore ? AsText(best.UserRank) : Word(Words::NotRanked));
	SetText("MyRank/Info/2", best.UserScore ? best.BestUserName : player ? player->name : "");
	SetText("MyRank/Info/3", best.UserScore ? AsText(best.UserScore->value) : AsText(OwnValue()));
}

int LeaderboardPanel::OwnValue() const {
	const auto &achieved = FileSaveData::Me->GAchievement;
	const int Values[] = {achieved.SurvivalDays, achieved.KillAnimal, achieved.MakeProp, 0};
	// The clamp keeps the index inside the array: a RankType of 0 reads as board 1, and 7 as board
	// 4. No count is kept here for board 4, so it gives 0.
	return Values[std::clamp(RankType, 1, Boards) - 1];
}
