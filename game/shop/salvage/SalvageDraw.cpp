/*
 * Holds the rules of the salvage pools: when one is open, what it costs, what it gives and what is
 * recorded. Draw pays first, then picks and grants item by item, adds points, writes the log and
 * saves. In the pet pool it also counts towards two rewards, which wait in the record until
 * DrawRarePet or OpenChests hands them out. The odds shown to players are computed apart from the
 * roll, so Chance and GetExtractItem have to change together. Lasting state is in the shared
 * Salvage record; the object itself only refers to a table row.
 */
#include "game/shop/salvage/SalvageDraw.h"

#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/SavedDate.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/rules/Chance.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/salvage/Salvage.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/Toast.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/DateRule.h"
#include "tables/lucky_draw.h"

#include <algorithm>

namespace {

enum { TooFewDiamonds = 2194, Bought = 2321 };
// Group probabilities are shares of 10000, so 250 stands for 2.5 percent.
constexpr int AllChances = 10000, DaysInLog = 15;

/// -1 when no entry has a weight.
int Pick(CSV::Ints weights, int without = -1) {
	// The left-out entry weighs nothing but keeps its place, so the index returned still fits the
	// table's columns. Negative weights count as 0.
	auto weight = [&](int i) { return i == without ? 0 : std::max(weights[i], 0); };
	int sum = 0;
	for (int i = 0; i < weights.size(); i++) sum = NumFormat::Sum(sum, weight(i));
	// Weights 5, 0, 3 sum to 8. A roll of 6 falls to 1, stays 1, then drops to -2, which picks
	// index 2; an entry of weight 0 cannot be hit.
	int roll = RandomUtil::Range(0, sum);
	for (int i = 0; i < weights.size(); i++)
		if ((roll -= weight(i)) < 0) return i;
	return -1;
}

// One round lasts 40 draws: the 20th earns a rare pet, the 40th a chest, and then the count starts
// again from 0.
void CountTowardsRewards() {
	Salvage &record = SalvageDraw::Record();
	record.count = NumFormat::Sum(record.count, 1);
	// Equality matters, as the draws from 21 to 39 must not earn another pet.
	if (record.count == SalvageDraw::RarePetAt) {
		record.RarePetNum++;
		SalvageDraw::Report("第二十次抽奖");
	} else if (record.count >= SalvageDraw::ChestAt) {
		record.GrandPrizeNum++;
		record.count = 0;
		SalvageDraw::Report("第四十次抽奖");
	}
}

} // namespace

Salvage &SalvageDraw::Record() { return *GameInfoData::Me->salvage; }

/// What can be drawn is pointed out once a day, also to who never ends the game.
static const DateRule looksAnew([] { SalvageDraw::Record().IsLookSalvage = false; });

void SalvageDraw::Report(std::string_view key, std::string_view value) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("打捞", key, value);
}

void SalvageDraw::RefreshTime() {
	if (SavedDate::DaysSince(Record().lastExtractTime)) Record().todayCount = 0;
	// Walks over a copy, because lines are erased from the record on the way.
	for (const auto &[time, line] : OrderedMap(Record().salvageRecord))
		if (TimeFormat::GetNowDay() - SavedDate::DayOf(Split(time, "#")[0], "-") >= DaysInLog)
			Record().salvageRecord.Erase(time);
}

bool SalvageDraw::IsOpen() const {
	enum { AtOnce, AfterTask, WithFunction };
	const MainTaskInfo &story = *PlayerData::Me->mainTaskInfo;
	// A pool without a ticket is closed; Tickets reads the first ticket entry and relies on there
	// being one.
	if (row.is_show() != 1 || row.raffle_ticket_type().empty()) return false;
	// The number must be exceeded: a need of 5 opens the pool at a FinishNum of 6.
	if (row.open_type() == AfterTask) return story.TaskType == 0 && story.FinishNum > row.open_need();
	if (row.open_type() == WithFunction)
		return Util::ArrayContain(WorldRecords::Progress().OpenFunctionList, row.open_need());
	return row.open_type() == AtOnce;
}

Cost SalvageDraw::Tickets(int rolls) const {
	// Multiplied in 64 bits, so that the product cannot overflow before it is turned into a count.
	return {row.raffle_ticket_type()[0], row.raffle_ticket_id()[0],
	        NumFormat::Count(int64_t(row.raffle_ticket_num()[0]) * rolls)};
}

int SalvageDraw::TicketPrice() const {
	// The ticket's price stands in the same columns as the ticket, as the entry whose type is
	// diamonds.
	for (int i = 0; i < row.raffle_ticket_type().size(); i++)
		if (row.raffle_ticket_type()[i] == PropType::Diamond) return row.raffle_ticket_num()[i];
	return 0;
}

SalvageDraw::Entries SalvageDraw::Of(int group) const {
	if (group == Common) return {row.group4_weight(), row.group4_type(), row.group4_id(), row.group4_num()};
	if (group == Good) return {row.group3_weight(), row.group3_type(), row.group3_id(), row.group3_num()};
	// Boosted ends up here too, since the boosted thing is an entry of group 2 and BoostedIndex
	// counts in these columns.
	return {row.group2_weight(), row.group2_type(), row.group2_id(), row.group2_num()};
}

int SalvageDraw::BoostedIndex() const {
	int index = Record().upPropDic[AsText(row.id())];
	// An index that no longer fits the table falls back to the first entry.
	return index >= 0 && index < row.group2_type().size() ? index : 0;
}

int SalvageDraw::GetGroupProbability(int group) const {
	const int chances[] = {row.group1_probability(), row.group2_probability(), row.group3_probability(),
	                       row.group4_probability()};
	return group >= Boosted && group <= Common ? chances[group - Boosted] : 0;
}

double SalvageDraw::Chance(int group) const {
	// Common gets what the others leave, as in the roll, where the last group takes whatever
	// remains. With 100, 200 and 3000 for the first three groups, rare is 3, good 30 and common 67
	// percent.
	if (group == Common) return 100 - Chance(Rare) - Chance(Good);
	return (GetGroupProbability(group) + (group == Rare ? GetGroupProbability(Boosted) : 0)) / 100.0;
}

double SalvageDraw::Chance(int group, int index) const {
	double boost = group == Rare ? row.group1_probability() / 100.0 : 0, sum = 0;
	// Without a boost this is -1, which matches no entry, so the whole group is shared by weight.
	int boosted = boost > 0 ? BoostedIndex() : -1;
	if (index == boosted) return boost;
	CSV::Ints weights = Of(group).weights;
	for (int i = 0; i < weights.size(); i++) sum += i == boosted ? 0 : weights[i];
	// The rest of the group is shared among the other entries. With rare at 3 percent, a boost of
	// 1 and weights 10, 30, 10, the first one boosted, the second entry gets 2 * 30 / 40 = 1.5
	// percent.
	return sum > 0 ? (Chance(group) - boost) * weights[index] / sum : 0;
}

std::optional<SalvageDrop> SalvageDraw::GetExtractItem() const {
	// The roll is lowered by one group's share after another until it drops below 0. With shares
	// of 100 and 200, a roll of 250 becomes 150, then -50, and so lands in Rare.
	int roll = RandomUtil::Range(0, AllChances), group = Boosted;
	while (group < Common && (roll -= GetGroupProbability(group)) >= 0) group++;
	Entries entries = Of(group);
	// While there is a boost, the boosted entry has its own group and is left out of the rare
	// ones; otherwise it would be drawn more often than Chance tells.
	int index = group == Boosted
	                ? BoostedIndex()
	                : Pick(entries.weights, group == Rare && row.group1_probability() > 0 ? BoostedIndex() : -1);
	// Catches the -1 of Pick as well as weights that outnumber the things. The roll then gives no
	// drop, though it was paid for and counts for points.
	if (index < 0 || index >= entries.types.size()) return {};
	return SalvageDrop{group, entries.types[index], entries.ids[index], entries.counts[index],
	                   std::string(row.probability_desc())};
}

void SalvageDraw::Grant(const SalvageDrop &drop, Result &result) const {
	if (drop.type != PropType::Handyman)
		return DropModule::AddDropProp(drop.type, drop.id, drop.num, DropPropWay::打捞);
	if (PlayerData::Me->handyManSystem->PlaceHandyman.Contains(AsText(drop.id))) {
		// A handyman already owned is not added again but turned into points, which Draw credits
		// after the last roll.
		result.pointsForRepeats += row.exp_repetition();
		if (std::string note = DescFormat::GetDesc(drop.repeatDesc); !note.empty()) Toast(note);
	} else {
		DropModule::AddDropProp(drop.type, drop.id, drop.num, DropPropWay::其他);
		Toast(Word(Words::YouGetThese) + PropModule::GetPropName(drop.type, drop.id));
	}
}

void SalvageDraw::Note(int rolls) const {
	DateTime now = TimeFormat::GetBeijingTime();
	// Milliseconds make the key finer, so that two draws within one second get separate lines in
	// the log.
	int milliseconds = int(int64_t(TimeFormat::GetNowSecondsTime() * 1000) % 1000);
	Record().lastExtractTime = SavedDate::Today();
	Record().salvageRecord.Add(Format("{0}-{1}-{2}#{3}:{4}:{5}:{6}", now.year, now.month, now.day, now.hour, now.minute,
	                                  now.second, milliseconds),
	                           Format("Type:{0}_Count:{1}", row.id(), rolls));
	Record().todayCount++;
	const char *kind = rolls == 1 ? "单抽" : "十连抽";
	TalkingDataMoudle::GameEventMonitor(Format("{0}：{1}", kind, Substring(row.name(), 0, 1)));
	Report("抽奖_" + Split(row.name(), "#")[0], kind);
}

std::optional<SalvageDraw::Result> SalvageDraw::Draw(int rolls) const {
	// Paying comes before everything else, so a refusal leaves the record untouched.
	if (!Costs{Tickets(rolls)}.Pay()) return {};
	Result result{.rolls = rolls};
	for (int i = 0; i < rolls; i++) {
		if (row.id() == PetPool) CountTowardsRewards();
		// The drop is stored first and granted from its stored place. There can be fewer drops
		// than rolls.
		if (auto drop = GetExtractItem()) Grant(result.drops.emplace_back(*drop), result);
	}
	int &points = Record().residualIntegralDic[AsText(row.id())];
	// Each roll is worth a point: 10 rolls with two repeats of 5 points give 20.
	points = NumFormat::Sum(points, rolls + result.pointsForRepeats);
	Note(rolls);
	// Saved after payment, grants, points and log are done, so that the save holds them together.
	PurchaseDropModule::SaveNow();
	return result;
}

void SalvageDraw::BuyTickets(int count, std::function<void()> bought) const {
	int64_t price = int64_t(TicketPrice()) * count;
	// A price of 0 means that the pool sells no tickets, and it is refused in the same way as too
	// few diamonds. The check also bounds the price by an int, which the narrowing below needs.
	if (price < 1 || price > BackpackModule::GetPropNum(Items::Diamond))
		return void(DiamondCount::Refuse(TooFewDiamonds));
	Cost ticket = Tickets(1);
	// Captures by value, as the purchase may call it after this method has returned.
	auto give = [=] {
		std::string name = PropModule::GetPropName(ticket.type, ticket.id);
		DropModule::AddDropProp(ticket.type, ticket.id, count, DropPropWay::其他);
		Toast(Format("{0}{1}*{2}", Word(Bought), name, count));
		TalkingDataMoudle::GameEventMonitor(Format("购买抽卡道具：{0}", count));
		Report("购买抽卡道具", name);
		bought();
	};
	Purchase::PayDiamonds(int(price), "购买抽卡道具", give, ticket.type, ticket.id, count);
}

std::vector<SalvageDrop> SalvageDraw::DrawRarePet() {
	auto *pool = CSV::lucky_draw::Get(PetPool);
	if (!pool) return {};
	std::vector<int> &wishes = Record().WishList;
	// Wishes that no longer fit the table are removed from the record itself, so the list may
	// become too short to count.
	std::erase_if(wishes, [&](int index) { return index < 0 || index >= pool->group2_type().size(); });
	std::vector<SalvageDrop> drops;
	for (; Record().RarePetNum > 0; Record().RarePetNum--) {
		// Half of the pets come from the wishes, but only once all four are set; the other half,
		// or all without a full list, are picked by probably_max.
		bool isWished = RandomUtil::Range(0, AllChances) < AllChances / 2 && int(wishes.size()) >= Wishes;
		int index = isWished ? wishes[RandomUtil::Range(0, int(wishes.size()))] : Pick(pool->probably_max());
		if (index < 0) continue;
		drops.push_back({Rare, pool->group2_type()[index], pool->group2_id()[index], pool->group2_num()[index]});
		DropModule::AddDropProp(drops.back().type, drops.back().id, drops.back().num, DropPropWay::打捞);
	}
	PurchaseDropModule::SaveNow();
	return drops;
}

std::vector<SalvageDrop> SalvageDraw::OpenChests() {
	// The waiting chests are taken out of the record before the grant; three of them become one
	// entry of three tokens.
	int count = std::exchange(Record().GrandPrizeNum, 0);
	if (count < 1) return {};
	DropModule::AddDropProp(PetToken.type, PetToken.id, count, DropPropWay::其他);
	PurchaseDropModule::SaveNow();
	return {{Rare, PetToken.type, PetToken.id, count}};
}
