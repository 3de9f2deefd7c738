#include "game/modes/museum/raids/ranks/MuseumRankRewardPanel.h"

#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/museum/Museum.h"
#include "tables/rank_list_def.h"

namespace Museum {

COMPONENT_NAME(MuseumRankRewardPanel)

void MuseumRankRewardPanel::Init(std::vector<MuseumRanks::Reward> shown) {
	std::ranges::move(shown, std::back_inserter(rewards)); // it may be open already
	ShowPages(rewards.size());
}

/// A good place may have brought patterns for flags, too.
void MuseumRankRewardPanel::OnClose() {
	Records<PropInfo> patterns;
	for (const MuseumProp &pattern : std::exchange(Museum::Instance->newFlagPatternList, {}))
		patterns.push_back(
		    std::make_shared<PropInfo>(PropInfo{.ID = pattern.ID, .Type = pattern.Type, .Num = pattern.Num}));
	RewardPages::OnClose();
	if (patterns.empty()) return;
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), patterns, 0, "", {});
}

void MuseumRankRewardPanel::ShowPage(size_t page) {
	const MuseumRanks::Reward &reward = rewards[page];
	auto *row = CSV::rank_list_def::Get(MuseumRanks::RowOf(reward.rankType));
	SetText("RankInfo/Name", row ? DescFormat::GetDesc(row->name()) : "");
	SetText("RankInfo/Rank", Word(Words::MyPlaceIs) + AsText(reward.rank));
	// Points are what raids bring. A collection has its own score, which the list names.
	std::string score = row ? DescFormat::GetDesc(row->rank_desc()) + Word(Words::Colon) : Word(Words::ScoreIs);
	SetText("RankInfo/Grades", score + AsText(reward.score));
	Find<RewardList>("Material")->Show(reward.propInfos);
}
}
