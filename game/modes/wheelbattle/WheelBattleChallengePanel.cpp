#include "game/modes/wheelbattle/WheelBattleChallengePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/rewards/DropPreview.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRewards.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/wheelbattle/StageRewardsPanel.h"
#include "game/modes/wheelbattle/SuggestBrowserPanel.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelBattleRankListPanel.h"
#include "game/modes/wheelbattle/WheelBattleSquarePanel.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/wheel_battle_def.h"

namespace WheelBattle {

COMPONENT_NAME(WheelBattleChallengePanel)
SCREEN(WheelBattleChallengePanel, .taps = Screen::Pausing, .hidesHealth = true)

namespace {

enum : int {
	Fight = 2641,
	TheWheel = 2734,
	AboutIt = 2735,
	OthersLineUps = 2736,
	AllCleared = 2746,
	NextFight = 2747,
	LeftThisWeek = 2770,
	Rules = 2771,
	LeftOfTwelve = 3364,
	AllBeaten = 16082,
	SeeYouNextWeek = 16083
};
constexpr double GoodFor = 600; ///< seconds

} // namespace

void WheelBattleChallengePanel::Created() {
	WheelBattle &battle = *WheelBattle::Instance;
	battle.WeeklyUpdate();
	battle.DayUpdate();
	battle.MonthUpdata();
	const std::pair<const char *, int> Captions[] = {
	    {"Title", TheWheel},
	    {"Content/Left/Desc", AboutIt},
	    {"Content/Right/Rank/Text", Words::Rankings},
	    {"Content/Right/Suggest/Text", OthersLineUps},
	    {"Content/Right/Challenge/Text", Fight},
	};
	for (auto [path, word] : Captions) SetText(path, Word(word));
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/Help", [] {
		if (auto help = Open<SystemHelpHintPanel>()) help->Init(Word(Words::Note), Word(Rules));
	});
	OnClick("Content/Right/Rank", [] { Open<WheelBattleRankListPanel>(); });
	OnClick("Content/Right/Suggest", [this] {
		if (WheelBattle::Instance->suggestions.IsLoaded()) return void(Open<SuggestBrowserPanel>());
		std::string offline = NetServices::HttpRequest::WhyUnknown();
		offline.empty() ? AskForSuggestions(true) : Toast(offline);
	});
	OnClick("Content/Right/Challenge", [this] { OnClickChallenge(); });
	RankLists::loaded->Add(*this, [](int list) {
		if (list == RankLists::WheelBattle) RankRewards::Claim(list);
	});
	UpdateChains::dateChanged->Add(*this, [this] { FirstFrame(); }); // also for last week's reward
}

void WheelBattleChallengePanel::FirstFrame() {
	ShowStage();
	AskForSuggestions(false);
}

void WheelBattleChallengePanel::AskForSuggestions(bool thenShows) {
	Suggestions::GetWheelBattleData([self = Ref(this), thenShows](const std::vector<Suggestions::Earned> &earned) {
		if (!earned.empty())
			if (auto rewards = Open<StageRewardsPanel>()) rewards->Init(earned);
		if (!self) return;
		if (thenShows && WheelBattle::Instance->suggestions.IsLoaded()) Open<SuggestBrowserPanel>();
		if (Ranking::IsFresh(Ranking::Of(RankLists::WheelBattle), GoodFor))
			return RankRewards::Claim(RankLists::WheelBattle);
		if (!WheelBattle::Instance->suggestions.IsLoaded()) return; // there is no service
		Open<LoadingPanel>();
		ServicesDataMethod::GetRankList(RankLists::WheelBattle);
	});
}

void WheelBattleChallengePanel::ShowStage() {
	const WheelBattle &battle = *WheelBattle::Instance;
	auto *stage = battle.IsCleared() ? nullptr : WheelStages::GetTab(battle.currentLayer, battle.currentLevel);
	SetText("Content/Right/Title", Word(stage ? NextFight : AllBeaten));
	SetText("Content/Right/LevelName", stage ? WheelStages::NameOf(*stage) : Word(SeeYouNextWeek));
	ShowAsReady(At("Content/Right/Challenge"), stage);
	Find<RewardList>("Content/Right/Rewards")
	    ->Show(stage ? DropPreview(stage->drop_id(), stage->drop_coefficient()) : Records<PropInfo>());
}

void WheelBattleChallengePanel::Frame() {
	const WheelBattle &battle = *WheelBattle::Instance;
	std::string left = Word(LeftThisWeek) + Word(Words::Colon) + battle.RefreshCountdown2(),
	            round = battle.MonthRefreshCountdown2();
	SetText("Content/Time",
	        round.empty() ? left : Format("{0}\n{1}{2}{3}", left, Word(LeftOfTwelve), Word(Words::Colon), round));
}

void WheelBattleChallengePanel::OnClickChallenge() {
	if (WheelBattle::Instance->IsCleared()) return Toast(AllCleared);
	if (auto lineUp = Open<WheelBattleSquarePanel>()) lineUp->Init();
}

Vec3 WheelBattleChallengePanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case 3101: return PositionOf(At("Content/Help"));
	case 3103: return PositionOf(At("Content/Right/Rank"));
	case 3105: return PositionOf(At("Content/Right/Suggest"));
	case 3108: return StageRewardsPanel::Me ? PositionOf(StageRewardsPanel::Me->node->At("Ret")) : PositionOf({});
	case 3111: return PositionOf(At("Content/Right/Challenge"));
	default: return SuggestBrowserPanel::Me ? SuggestBrowserPanel::Me->GetGuidePosition(GuideID) : PositionOf({});
	}
}

} // namespace WheelBattle
