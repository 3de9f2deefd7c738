/*
 * Claims what finished cups have paid and books it for the player. Claim asks the service about a
 * list of matches; Take reads the answer, lets Grant add the items of each reward, takes over the
 * coins told, clears what marks the rewards as waiting, and opens the panel last.
 */
#include "game/modes/tournament/TournamentRewards.h"

#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/screens/PeakPVPRankRewardPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/save/PlayerData.h"
#include "game/save/RecordModule.h"
#include "game/ui/LoadPanel.h"
#include "tables/rank_list_def.h"

#include <algorithm>

namespace PeakPVP {

using NetServices::Payload;

using TournamentRewards::Reward;

namespace {

// 0 stands for a cup that is not in the history; the reward panel then hides its heading.
int StageOf(int match) {
	const auto &history = PeakPVP::Instance->peakPVPBaseInfo.historyRankList;
	auto cup = std::ranges::find(history, match, &PeakPVPBaseInfo::HistoryRankData::matchID);
	return cup == history.end() ? 0 : cup->stage;
}

Records<PropInfo> ItemsOf(int level) {
	auto *list = CSV::rank_list_def::Get(PeakPVP::RankType);
	// Levels count from 1 and the list from 0, so level 3 reads drop()[2]. A level outside the
	// list gives no items.
	if (!list || level < 1 || level > list->drop().size()) return {};
	return DropModule::AnalysisDrop_6(list->drop()[level - 1], 1);
}

Reward Grant(const Json &told) {
	Reward reward{.stage = StageOf(ToInt(told["matchID"].AsText())),
	              .rank = ToInt(told["rank"].AsText()),
	              .items = ItemsOf(ToInt(told["level"].AsText()))};
	DropModule::AddDropProp(reward.items, false, 1);
	// Without a known coin the record carries 0 as the amount held.
	auto coin = RankLists::CoinOf(RankLists::Tournament);
	for (const auto &item : reward.items)
		RecordModule::AddRecord(
		    RecordModule::RecordGroupName::排行榜货币,
		    Format("获得#{0}#{1}#{2}", PeakPVP::RankType, coin ? BackpackModule::GetPropNum(*coin) : 0, item->Num));
	using Bounties = IslandAssassin::IslandAssassin;
	Bounties::BountyOrderDrop(Bounties::BountyOrderDropType::巅峰对决, reward.rank);
	return reward;
}

void Take(const Json &answer, const std::vector<int> &matches) {
	// Without a reward list nothing is cleared, so the cups can be claimed again.
	if (!answer.Has("rewardList")) return;
	std::vector<Reward> rewards;
	const Json lists = Payload::Unquoted(answer["rewardList"]);
	for (const Json &reward : Payload::ListIn(lists[0]["reward"])) rewards.push_back(Grant(reward));
	RankLists::TakeToldCoins(RankLists::Tournament, lists[0]);
	PeakPVP::Instance->peakPVPBaseInfo.rewards = Json::Array();
	// The ranking panel claims whenever a kept ranking still lists rewards, so they are cleared
	// for each match asked about, even if nothing was paid.
	for (int match : matches)
		if (auto *list = PlayerData::Me->rankListByMatchIDDic.Find(match); list && *list) (*list)->Rewards = Json();
	if (rewards.empty()) return;
	if (auto panel = Open<PeakPVPRankRewardPanel>()) panel->Init(std::move(rewards));
}

} // namespace

void TournamentRewards::Claim(const std::vector<int> &matches) {
	if (matches.empty()) return;
	Json ids = Json::Array();
	for (int match : matches) ids.Add(match);
	Json list = Json::Object().Set("matchType", PeakPVP::RankType).Set("matchIDList", ids);
	// The matches are copied into the callback, since the caller's list may be gone when the
	// answer comes.
	ServicesDataMethod::GetRewardList(Json::Array().Add(list),
	                                  [matches](const Json &answer) { Take(answer, matches); });
}

} // namespace PeakPVP
