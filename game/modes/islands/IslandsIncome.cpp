// What finished stays have brought: it is given, noted, and left to be told.

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/DropModule.h"
#include "game/items/SameItem.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/islands/IslandYield.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/shop/TalkingDataMoudle.h"

#include <algorithm>

namespace IslandsPlunder {

namespace {

constexpr int Nobody = -1, Lost = 2;

/// What became of a place in the queue.
enum Role { None = -1, WentHome = 1, MovedIn, LostHisPlace, WaitsOn };

/// The name of whom an income names by his number only.
std::string NameOf(int userID, const std::vector<Json> &records) {
	auto found = std::ranges::find_if(records, [=](const Json &record) { return record["userID"].Int() == userID; });
	return found == records.end() ? "" : (*found)["nickName"].AsText();
}

std::string Message(int role, int userID, const std::string &island, const std::string &name, bool isOwn) {
	enum : int {
		TakenBy = 2822,
		Taken = 2823,
		StayOver = 2824,
		GivenUp = 2852,
		QueueTakenBy = 2947,
		QueueTaken = 2948,
		YourTurn = 2949,
		QueueOver = 2950,
		QueueGoesOn = 2951,
		IsYours = 9501,
	};
	auto tell = [&](int text) { return Format(Word(text), island, DescFormat::GetDesc(name)); };
	switch (role) {
	case None:
		if (userID == IslandsPlunderRecord::GivenUp) return tell(GivenUp);
		// What a won fight has brought comes this way when its answer was never heard.
		if (userID == Nobody) return tell(isOwn ? IsYours : StayOver);
		return tell(name.empty() ? Taken : TakenBy);
	case WentHome: return tell(name.empty() ? QueueTaken : QueueTakenBy);
	case MovedIn: return tell(YourTurn);
	case LostHisPlace: return tell(QueueOver);
	case WaitsOn: return tell(QueueGoesOn);
	default: return "";
	}
}

void Join(Records<PropInfo> &goods, const std::shared_ptr<PropInfo> &more) {
	for (const auto &item : goods)
		if (IsSameItem(*item, *more)) return void(item->Num += more->Num);
	goods.push_back(more);
}

} // namespace

void IslandsPlunder::GiveBounty() {
	using Bounties = IslandAssassin::IslandAssassin;
	if (!std::exchange(bountyIsland, 0)) return;
	Records<PropInfo> found = Bounties::GiveBounty(Bounties::BountyOrderDropType::群岛, bountyResult);
	if (!NewFightPanel::Shows(NewFightType::群岛掠夺)) return Bounties::ShowBounty(found);
	bounty = found;
}

void IslandsPlunder::SettleBounty() {
	constexpr int Won = 1;
	auto island = Find(bountyIsland);
	if (island && island->isAwaited) return;
	bool isHis = std::ranges::count(userIslandInfo.occupyed, bountyIsland) || userIslandInfo.WaitsFor(bountyIsland);
	if (bountyResult == Won && !isHis) bountyIsland = 0;
	GiveBounty();
}

void IslandsPlunder::TakeIncome() {
	SettleBounty();
	auto income = std::exchange(userIslandInfo.income, {}), records = std::exchange(userIslandInfo.record, {});
	if (income.empty() && records.empty()) return;
	for (const Json &entry : income) {
		Island island{.id = entry["islandID"].Int()};
		if (!island.Row()) continue;
		int role = entry["candidate"].Int(None), userID = entry["userID"].Int(Nobody);
		int loss = std::max(entry["loss"].Int(), 0), minutes = std::max(entry["occupyTime"].Int(), 0);
		// Who waited has one yield at the least.
		if (role != None) minutes = std::max(minutes, IslandYield::RateOf(island.id));
		std::string name = role == None || role == WentHome ? NameOf(userID, records) : "";

		bool isOwn = std::ranges::count(userIslandInfo.occupyed, island.id) > 0;
		IslandNews told{Message(role, userID, island.Name(), name, isOwn), IslandYield::Grant(island.id, minutes),
		                IslandYield::Goods(island.id, loss)};
		int extra = role < MovedIn ? IslandYield::RandomDrop(island.id, minutes) : -1;
		if (auto item = IslandYield::OtherDrop(island.id, extra)) {
			DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
			Join(told.gained, item);
		}
		news.push_back(std::move(told));
		if (role == MovedIn) occupyIslandTimes++;
		if (role < MovedIn)
			TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "占领结束",
			                                             GetReportOccupyInterval(minutes + loss));
		AddRecord({.date = int64_t(CalendarTime(entry["date"])),
		           .recordType = IslandsPlunderRecord::Stay,
		           .islandID = island.id,
		           .occupyTime = minutes,
		           .userID = userID,
		           .nickname = name,
		           .loss = loss,
		           .otherDrop = extra,
		           .candidate = role});
	}
	for (const Json &entry : records) {
		constexpr int LostEarly = 2825, LostEarlyToSomebody = 2920;
		Island island{.id = entry["islandID"].Int()};
		if (!island.Row() || entry["result"].Int() != Lost || entry.Has("f")) continue;
		std::string name = entry["nickName"].AsText();
		news.push_back({name.empty() ? Format(Word(LostEarlyToSomebody), island.Name())
		                             : Format(Word(LostEarly), DescFormat::GetDesc(name), island.Name())});
		AddRecord({.date = int64_t(CalendarTime(entry["date"])),
		           .recordType = IslandsPlunderRecord::Lost,
		           .islandID = island.id,
		           .userID = entry["userID"].Int(),
		           .nickname = name,
		           .result = Lost,
		           .otherDrop = -1,
		           .candidate = entry["candidate"].Int(None)});
	}
}

} // namespace IslandsPlunder
