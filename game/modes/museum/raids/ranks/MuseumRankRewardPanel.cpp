#include "game/modes/museum/raids/ranks/MuseumRankRewardPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/museum/Museum.h"
#include "tables/rank_list_def.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumRankRewardPanel)

void MuseumRankRewardPanel::Created() {
	OnClick("Button", [this] { OnClose(); });
	OnClick("Left", [this] { Turn(-1); });
	for (const char *button : {"Right", "Next"}) OnClick(button, [this] { Turn(1); });
}

void MuseumRankRewardPanel::Init(std::vector<MuseumRanks::Reward> shown) {
	rewards = std::move(shown);
	page = 0;
	At("Button")->Show(false);
	InitReward();
}

/// A good place may have brought patterns for flags, too.
void MuseumRankRewardPanel::OnClose() {
	constexpr int Congratulations = 2476;
	Records<PropInfo> patterns;
	for (const MuseumProp &pattern : std::exchange(Museum::Instance->newFlagPatternList, {}))
		patterns.push_back(
		    std::make_shared<PropInfo>(PropInfo{.ID = pattern.ID, .Type = pattern.Type, .Num = pattern.Num}));
	LoadPanel::ClosePanel(node);
	if (patterns.empty()) return;
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Congratulations), patterns, 0, "", {});
}

void MuseumRankRewardPanel::Turn(int pages) {
	page = std::clamp(page + pages, 0, int(rewards.size()) - 1);
	InitReward();
}

/// Once the last page was reached, it can be closed.
void MuseumRankRewardPanel::InitReward() {
	enum Texts { MyPlaceIs = 1321, ScoreIs = 1322 };
	const MuseumRanks::Reward &reward = rewards[size_t(page)];
	auto *row = CSV::rank_list_def::Get(MuseumRanks::RowOf(reward.rankType));
	SetText("RankInfo/Name", row ? DescFormat::GetDesc(row->name()) : "");
	SetText("RankInfo/Rank", Word(MyPlaceIs) + AsText(reward.rank));
	SetText("RankInfo/Grades", Word(ScoreIs) + AsText(reward.score));
	Find<RewardList>("Material")->Show(reward.propInfos);
	SetText("Page", Format("{0} / {1}", page + 1, rewards.size()));
	if (page + 1 == int(rewards.size())) At("Button")->Show(true);
	At("Next")->Show(!At("Button")->Shown());
	for (const char *arrow : {"Left", "Right"}) At(arrow)->Show(rewards.size() > 1);
}

}
