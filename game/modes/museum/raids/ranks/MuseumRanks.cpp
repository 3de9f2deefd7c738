/*
 * Pays what the museum's rank lists owe, in two ways. Claim gathers what waits in the four lists,
 * asks for it in one request, and Take puts the answer into the bag before a panel shows it.
 * Receive pays once for each reached row of the best-place table, by way of Grant. CheckRaids and
 * LoadAfter find out which list has to be loaded again.
 */
#include "game/modes/museum/raids/ranks/MuseumRanks.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/ranks/MuseumRankRewardPanel.h"
#include "game/modes/museum/rewards/FreeDiamonds.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameSystem.h"
#include "game/save/RecordModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/museum_rank_list_reward.h"

#include <algorithm>

namespace Museum {

void MuseumRanks::CheckRaids() {
	const MuseumBaseInfo &own = Museum::Instance->museumBaseInfo;
	// The |= can only raise the flag: equal points do not clear one that was set before.
	for (auto [list, points] : {std::pair(Raids, own.weekIntegrate), std::pair(RaidsOfMonth, own.monthIntegrate)})
		Ranking::Of(list).hasGrown |= Ranking::Of(list).FightGrades != points;
}

// Lets a caller go through the lists one request at a time by handing back the last result: from 0
// it may get 305, then 307, 308 and 309, and 0 again at the end. "After" means a greater id, so
// rankIDList has to stay in ascending order.
int MuseumRanks::LoadAfter(int list) {
	constexpr double GoodFor = 300; // seconds
	CheckRaids();
	auto isDue = [=](int id) { return id > list && !Ranking::IsFresh(Ranking::Of(id), GoodFor); };
	auto next = std::ranges::find_if(rankIDList, isDue);
	if (next == std::end(rankIDList)) return 0;
	ServicesDataMethod::GetRankList(*next);
	return *next;
}

/// Puts what a list has paid into the bag.
static MuseumRanks::Reward Take(int list, const Json &rewards) {
	MuseumRanks::Reward taken{.rankType = list};
	// Several periods may be paid at once. The goods of all are gathered, while rank and score are
	// those of the last element.
	for (const Json &reward : rewards.Elements()) {
		taken.rank = reward["rank"].Int();
		taken.score = reward["score"].Int();
		Museum::ReceivedRank(list, taken.rank);
		MuseumResourceMachine::Combine(taken.propInfos, RankLists::RewardOf(list, reward["level"].Int()));
	}
	for (auto &prop : taken.propInfos) {
		DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
		RecordModule::AddRecord(
		    RecordModule::RecordGroupName::排行榜货币,
		    Format("获得#{0}#{1}#{2}", list, BackpackModule::GetPropNum(Items::Diamond), prop->Num));
	}
	// Emptied so that the next Claim finds no match here and does not ask for the same ones again.
	Ranking::Of(list).Rewards = {};
	return taken;
}

void MuseumRanks::Claim() {
	static Global<std::weak_ptr<int>> underWay; // several screens ask, and it comes once
	if (!underWay->expired()) return;
	Json asked = Json::Array();
	// Each list with something waiting adds one object, such as matchType 308 with matchIDList
	// [12, 13]. Without any, no request is sent.
	for (int list : rankIDList) {
		Json matches = Json::Array();
		for (const Json &reward : Ranking::Of(list).Rewards.Elements()) matches.Add(reward["matchID"].Int());
		if (matches.Size() > 0) asked.Add(Json::Object().Set("matchType", list).Set("matchIDList", matches));
	}
	if (asked.Size() == 0) return;
	// The callback owns this pointer and underWay only watches it. While the callback exists,
	// further calls turn back at the top; once it is gone, underWay expires by itself and no flag
	// has to be reset.
	auto held = std::make_shared<int>();
	underWay = held;
	ServicesDataMethod::GetRewardList(asked, [held](const Json &answer) {
		std::vector<Reward> taken;
		// The answer is packed twice: rewardList is a text of JSON, and so is the reward of each
		// element. If the outer text cannot be parsed nothing is taken; an inner one that cannot
		// be parsed is passed over.
		auto lists = Json::Parse(answer["rewardList"].AsText());
		if (!lists) return;
		for (const Json &list : lists->Elements())
			if (auto rewards = Json::Parse(list["reward"].AsText()); rewards && rewards->Size() > 0)
				taken.push_back(Take(list["matchType"].Int(), *rewards));
		if (taken.empty()) return;
		if (auto panel = Open<MuseumRankRewardPanel>()) panel->Init(std::move(taken));
	});
}

// For the best place ever held

bool MuseumRanks::IsReached(const CSV::museum_rank_list_reward &row) {
	// A smaller number is a better place: a best of 8 reaches the rows for 10 and 8, but not the
	// one for 5. Below 1 no place was held, and no row is reached.
	int best = Museum::Instance->highestRank_305;
	return best >= 1 && row.rank() >= best;
}

bool MuseumRanks::IsReceived(int id) { return Util::ArrayContain(Museum::Instance->receiveMuseumRankListReward, id); }

bool MuseumRanks::IsAnyReceivable() {
	return std::ranges::any_of(CSV::museum_rank_list_reward::ms_table,
	                           [](auto &row) { return IsReached(row) && !IsReceived(row.id()); });
}

static void Grant(const CSV::museum_rank_list_reward &row, int diamonds,
                  const std::function<void(const Records<PropInfo> &)> &then) {
	// Tested again, since another claim of the same row may have been granted after Receive
	// looked.
	if (MuseumRanks::IsReceived(row.id())) return;
	Museum::Instance->receiveMuseumRankListReward.push_back(row.id());
	// IsReceived reads the museum's list alone. This second one may hold the id already, so it is
	// searched before the id is added.
	auto &ofAccount = FileSaveData::Me->GSystem.receiveMuseumRankListReward;
	if (!Util::ArrayContain(ofAccount, row.id())) ofAccount.push_back(row.id());
	Records<PropInfo> got;
	auto add = [&](int type, int id, int count) {
		MuseumResourceMachine::Combine(got,
		                               {std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = count})});
	};
	if (diamonds > 0) {
		add(Items::Diamond.type, Items::Diamond.id, diamonds);
		RecordModule::AddRecord(RecordModule::RecordGroupName::博物馆最高排名钻石,
		                        Format("{0}_{1}", diamonds, row.id()));
	}
	// The entry for free diamonds is left out, because what it brought has been added from
	// `diamonds` above.
	for (int i = 0; i < row.item_type().size(); i++)
		if (row.item_type()[i] > 0 && row.item_type()[i] != FreeDiamonds::ItemType)
			add(row.item_type()[i], row.item_id()[i], row.item_num()[i]);
	for (auto &prop : got) DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
	// Comes after both the mark and the goods, so that a save has the two together.
	PurchaseDropModule::SaveNow();
	TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "最高排名奖励", Format("到达第{0}名", row.rank()));
	then(got);
}

void MuseumRanks::Receive(int id, std::function<void(const Records<PropInfo> &)> then) {
	auto *row = CSV::museum_rank_list_reward::Find(id);
	// An unknown id, a claimed row or one out of reach ends here, and `then` is not called.
	if (!row || IsReceived(id) || !IsReached(*row)) return;
	auto grant = [=](int diamonds) { Grant(*row, diamonds, then); };
	CSV::Ints types = row->item_type();
	auto free = std::ranges::find(types, int(FreeDiamonds::ItemType));
	if (free == types.end()) return grant(0);
	// The place among the types also finds the id: with free diamonds second of three types, `at`
	// is 1 and item_id()[1] is claimed. The number granted comes back as the argument of grant.
	int at = int(std::ranges::distance(types.begin(), free));
	FreeDiamonds::Claim(row->item_id()[at], Museum::Instance->maxScore, grant);
}

}
