/*
 * Shows the rewards it is given, one to a page. Init must store the list before it calls
 * ShowPages, since ShowPage reads its entry from there.
 */
#include "game/modes/tournament/screens/PeakPVPRankRewardPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPRankRewardPanel)

void PeakPVPRankRewardPanel::Init(std::vector<TournamentRewards::Reward> list) {
	rewards = std::move(list);
	ShowPages(rewards.size());
}

void PeakPVPRankRewardPanel::ShowPage(size_t page) {
	enum : int { ResultOf = 3276 };
	const TournamentRewards::Reward &reward = rewards[page];
	// The cup's number and the place stand under one node, so both go when the number is unknown.
	At("RankInfo")->Show(reward.stage >= 1);
	SetText("RankInfo/Title", Format(Word(ResultOf), reward.stage));
	SetText("RankInfo/Rank", Word(Words::MyPlaceIs) + AsText(reward.rank));
	Find<RewardList>("Material")->Show(reward.items);
}

} // namespace PeakPVP
