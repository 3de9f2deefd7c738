#include "game/modes/tournament/screens/PeakPVPRankRewardPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/ui/LoadPanel.h"

#include <algorithm>

namespace PeakPVP {

COMPONENT_NAME(PeakPVPRankRewardPanel)

void PeakPVPRankRewardPanel::Created() {
	enum Texts : int { Rewards = 1328, Received = 1338, Next = 3044 };
	Singleton_Simple::Created();
	SetText("Title", Word(Received));
	SetText("Material/Title", Word(Rewards));
	SetText("Button/Text", Word(Words::Confirm));
	SetText("Next/Text", Word(Next));
	OnClick("Button", &PeakPVPRankRewardPanel::OnClose);
	for (const char *button : {"Next", "Right"}) OnClick(button, [this] { Turn(1); });
	OnClick("Left", [this] { Turn(-1); });
}

void PeakPVPRankRewardPanel::Init(std::vector<TournamentRewards::Reward> list) {
	if (list.empty()) return OnClose();
	rewards = std::move(list);
	page = 0;
	hasSeenAll = false;
	InitReward();
}

void PeakPVPRankRewardPanel::InitReward() {
	enum Texts : int { MyPlaceIs = 1321, ResultOf = 3276 };
	const TournamentRewards::Reward &reward = rewards[size_t(page)];
	int pages = int(rewards.size());
	hasSeenAll = hasSeenAll || page + 1 == pages;
	At("RankInfo")->Show(reward.stage >= 1);
	SetText("RankInfo/Title", Format(Word(ResultOf), reward.stage));
	SetText("RankInfo/Rank", Word(MyPlaceIs) + AsText(reward.rank));
	Find<RewardList>("Material/List")->Show(reward.items);
	SetText("Page", Format("{0} / {1}", page + 1, pages));
	At("Button")->Show(hasSeenAll);
	At("Next")->Show(!hasSeenAll);
	for (const char *part : {"Page", "Left", "Right"}) At(part)->Show(pages > 1);
}

void PeakPVPRankRewardPanel::Turn(int pages) {
	int next = std::clamp(page + pages, 0, int(rewards.size()) - 1);
	if (std::exchange(page, next) != next) InitReward();
}

void PeakPVPRankRewardPanel::OnClose() { LoadPanel::ClosePanel(node); }

} // namespace PeakPVP
