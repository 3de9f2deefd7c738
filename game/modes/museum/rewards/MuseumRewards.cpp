/*
 * Decides which rewards of the highest collection value can be taken, and hands them out. A claim
 * first asks FreeDiamonds for the diamonds that the service gives, if the set names such, and then
 * marks the set as taken, collects its items and gives them in one go. Because the service answers
 * later, Take checks again whether the set is still open. What was taken is noted both in the
 * museum and for the account.
 */
#include "game/modes/museum/rewards/MuseumRewards.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/rewards/FreeDiamonds.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameProperty.h"
#include "game/save/GameSystem.h"
#include "game/save/RecordModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/museum_reward.h"

#include <algorithm>

namespace Museum {

// Works for the museum as well as for the account's record, since both have the same two lists.
// The reference lets Take append to them.
static std::vector<int> &ReceivedIn(auto &record, MuseumRewards::Set set) {
	return set == MuseumRewards::Normal ? record.receiveMuseumNormalReward : record.receiveMuseumSeniorReward;
}

// The limit counts as reached: a step of 500 opens at exactly 500.
bool MuseumRewards::IsReached(const CSV::museum_reward &row) { return Museum::Instance->maxScore >= row.score(); }

bool MuseumRewards::IsReceived(Set set, int id) { return Util::ArrayContain(ReceivedIn(*Museum::Instance, set), id); }

bool MuseumRewards::HasCollectionCard() { return FileSaveData::Me->GProperty.functionAccess.collectionCard; }

Records<PropInfo> MuseumRewards::Items(Set set, const CSV::museum_reward &row) {
	bool isNormal = set == Normal;
	// The three lists run in parallel: entry i of each makes one item. A type of 0 or less marks
	// an empty place, so types 1, 0, 3 give two items, from entries 0 and 2.
	CSV::Ints types = isNormal ? row.item_type() : row.item_type_2(), ids = isNormal ? row.item_id() : row.item_id_2(),
	          counts = isNormal ? row.item_num() : row.item_num_2();
	Records<PropInfo> items;
	for (int i = 0; i < types.size(); i++)
		if (types[i] > 0)
			items.push_back(std::make_shared<PropInfo>(PropInfo{.ID = ids[i], .Type = types[i], .Num = counts[i]}));
	return items;
}

std::vector<int> MuseumRewards::Receivable(Set set) {
	std::vector<int> ids;
	// Without the card no senior set can be taken, however high the score.
	if (set == Senior && !HasCollectionCard()) return ids;
	for (const CSV::museum_reward &row : CSV::museum_reward::ms_table)
		if (IsReached(row) && !IsReceived(set, row.id())) ids.push_back(row.id());
	return ids;
}

/// The diamonds of a set: the first entry of their kind. 0 for none.
static int FreeDiamondsIn(MuseumRewards::Set set, int id) {
	// The result is the id of a row in free_diamonds, not an amount. How many diamonds come is
	// known only from the service's answer.
	for (auto &item : MuseumRewards::Items(set, *CSV::museum_reward::Find(id)))
		if (item->Type == FreeDiamonds::ItemType) return item->ID;
	return 0;
}

// Merges equal items, so 5 and then 3 of the same type and id become one entry of 8.
static void Add(Records<PropInfo> &got, int type, int id, int count) {
	auto same = std::ranges::find_if(got, [=](auto &prop) { return prop->Type == type && prop->ID == id; });
	if (same == got.end())
		got.push_back(std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = count}));
	else
		(*same)->Num = NumFormat::Sum((*same)->Num, count);
}

/// Marks a set as taken, and adds what is in it. False when it was taken meanwhile.
static bool Take(MuseumRewards::Set set, int id, Records<PropInfo> &got) {
	// With two claims under way for the same set, the second answer stops here, and its items are
	// not given twice.
	if (MuseumRewards::IsReceived(set, id)) return false;
	ReceivedIn(*Museum::Instance, set).push_back(id);
	auto &ofAccount = ReceivedIn(FileSaveData::Me->GSystem, set);
	if (!Util::ArrayContain(ofAccount, id)) ofAccount.push_back(id);
	auto &row = *CSV::museum_reward::Find(id);
	// Entries for free diamonds are left out, because the caller has already added the number that
	// the service reported.
	for (auto &item : MuseumRewards::Items(set, row))
		if (item->Type != FreeDiamonds::ItemType) Add(got, item->Type, item->ID, item->Num);
	const char *action = set == MuseumRewards::Normal ? "最高收藏值奖励_普通奖励" : "最高收藏值奖励_高级奖励";
	TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", action, Format("需要{0}收藏值", row.score()));
	return true;
}

static void Give(const Records<PropInfo> &got, const MuseumRewards::Then &then) {
	// Everything is in the bag before the one save, and the callback comes last, so it sees the
	// finished state.
	for (auto &prop : got) DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
	PurchaseDropModule::SaveNow();
	if (then) then(got);
}

static std::string Joined(const std::vector<int> &ids) {
	std::vector<std::string> texts;
	for (int id : ids) texts.push_back(AsText(id));
	return Join(texts, "|");
}

static void Record(int diamonds, std::string_view what) {
	RecordModule::AddRecord(RecordModule::RecordGroupName::博物馆收藏值钻石, Format("{0}_{1}", diamonds, what));
}

void MuseumRewards::Receive(Set set, int id, Then then) {
	if (!Util::ArrayContain(Receivable(set), id)) return;
	// Captures copies, as it may run long after this call has returned. With no free diamonds in
	// the set it runs at once, with 0.
	auto grant = [=](int diamonds) {
		Records<PropInfo> got;
		if (diamonds > 0) {
			Add(got, Items::Diamond.type, Items::Diamond.id, diamonds);
			Record(diamonds, Format("{0}_{1}", set == Normal ? "普通奖励" : "高级奖励", id));
		}
		if (Take(set, id, got)) Give(got, then);
	};
	int free = FreeDiamondsIn(set, id);
	free > 0 ? FreeDiamonds::Claim(free, Museum::Instance->maxScore, grant) : grant(0);
}

void MuseumRewards::ReceiveAll(Then then) {
	std::vector<int> normal = Receivable(Normal), senior = Receivable(Senior), free;
	// The value called diamonds here is again a row id. A row that several sets name is asked for
	// once.
	for (Set set : {Normal, Senior})
		for (int id : set == Normal ? normal : senior)
			if (int diamonds = FreeDiamondsIn(set, id); diamonds > 0 && !Util::ArrayContain(free, diamonds))
				free.push_back(diamonds);
	if (normal.empty() && senior.empty()) return;
	// With an empty list this calls back at once with 0, and the items are still given. The sets
	// are those open at the time of asking; Take leaves out what was claimed since.
	FreeDiamonds::Claim(free, Museum::Instance->maxScore, [=](int diamonds) {
		Records<PropInfo> got;
		if (diamonds > 0) {
			Add(got, Items::Diamond.type, Items::Diamond.id, diamonds);
			Record(diamonds, Format("一键领取_{0}_{1}", Joined(normal), Joined(senior)));
		}
		for (int id : normal) Take(Normal, id, got);
		for (int id : senior) Take(Senior, id, got);
		Give(got, then);
	});
}

}
