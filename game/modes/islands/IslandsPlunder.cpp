/*
 * Keeps the player's state on the islands in step with the service's answers and applies what
 * fights and stays change. Map requests go through GetAllInfo, which settles an unheard report,
 * then tries the closed state and the cache, and only then asks the service; Init takes the answer
 * into the shared island list. Answers about one island go through Take, which also pays income
 * and tells open screens. The per-channel cache links these paths: Init fills it, GetAllInfo
 * serves from it and UpateIslands empties it.
 */
#include "game/modes/islands/IslandsPlunder.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/RandomUtil.h"
#include "game/items/BackpackModule.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/modes/islands/IslandYield.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Purposes.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

#include <algorithm>

namespace IslandsPlunder {

Global<Signal<>> IslandsPlunder::changed;

using NetServices::CodeOf;
using NetServices::Payload;
namespace Codes = NetServices::Codes;

static const IslandsPlunder::Key raidsKey("islandsPlunder");

// What the service tells

void IslandsPlunder::Init(const Json &answer) {
	// Set before the cache check, so that going back to a channel whose answer is unchanged still
	// switches the shown one.
	channelID = answer["channelID"].Int();
	// An answer equal to the cached one stops here. Taking it again would put older island and
	// player data over what Take has stored since, and would renew the cache time without news.
	if (auto cached = cacheDic.find(channelID); cached != cacheDic.end() && cached->second == answer) return;
	// Each value falls back to the one already held, so a config that leaves a field out doesn't
	// reset that rule. The price list is different: it is emptied and refilled whenever a config
	// comes.
	if (const Json config = Payload::Unquoted(answer["islandConfig"]); config.IsObject()) {
		occupyOnceMax = config["occupyOnceMax"].Int(occupyOnceMax);
		VIPIncrease = config["VIPIncrease"].Int(VIPIncrease);
		increasePay = config["increasePay"].Int(increasePay);
		occupyLimit = config["occupyLimit"].Int(occupyLimit);
		diamondsIncreaseLimit = config["diamondsIncreaseLimit"].Int(diamondsIncreaseLimit);
		dayResidueTimes = config["dayResidueTimes"].Int(dayResidueTimes);
		monthCardIncrease = config["monthCardIncrease"].Int(monthCardIncrease);
		openCandidate = config["openCandidate"].Bool(openCandidate);
		candidateMaxCount = config["candidateMaxCount"].Int(candidateMaxCount);
		candidateNeedRound = config["candidateNeedRound"].Int(candidateNeedRound);
		timesPay.clear();
		for (const Json &price : Payload::ListIn(config["timesPay"])) timesPay.push_back(price.Int());
	}
	if (answer.Has("userIslandInfo")) userIslandInfo.Init(Payload::Unquoted(answer["userIslandInfo"]));
	for (const Json &island : Payload::ListIn(answer["islandsInfo"])) Add(island);
	if (answer.Has("openChannel")) {
		channelList.clear();
		for (const Json &channel : Payload::ListIn(answer["openChannel"])) channelList.push_back(channel.Int());
	}
	// Must follow the reading of userIslandInfo, which brings the week. The count of islands taken
	// is saved, so it starts at zero again only when the week differs from the saved one.
	if (week != userIslandInfo.week) {
		week = userIslandInfo.week;
		occupyIslandTimes = 0;
	}
	cacheDic[channelID] = answer;
	cacheTiemDic[channelID] = Clock::Real();
}

void IslandsPlunder::Take(Island &island, const Json &answer) {
	// An "island" with another id is ignored, so this one is never overwritten with a different
	// island's data. The player's info is taken before the income, and the signal comes last, when
	// screens can read the finished state.
	if (Json told = Payload::Unquoted(answer["island"]); told["id"].Int() == island.id) island.Init(told);
	if (answer.Has("userIslandInfo")) userIslandInfo.Init(Payload::Unquoted(answer["userIslandInfo"]));
	TakeIncome();
	(*changed)();
}

std::shared_ptr<Island> IslandsPlunder::Find(int islandID) const {
	auto found = std::ranges::find(islandList, islandID, [](const auto &island) { return island->id; });
	return found == islandList.end() ? nullptr : *found;
}

/// A run with tiles keeps its screen until it has been judged.
bool IslandsPlunder::AwaitsResult() const {
	// An island counts only while its report is under way, somebody is occupying it and it lies
	// outside the special channel. While one does, GetAllInfo serves the cached answer however old
	// it is.
	return std::ranges::any_of(islandList, [](const auto &island) {
		return island->isAwaited && island->occupyingUserID != Island::Nobody && island->channel != SpecialChannelID;
	});
}

// A known island is updated in place, so pointers held elsewhere, such as currentFightIsland, go
// on seeing the current data. A new one joins the list only if its Init accepts the data;
// otherwise the result is null.
std::shared_ptr<Island> IslandsPlunder::Add(const Json &json) {
	if (auto known = Find(json["id"].Int())) {
		known->Init(json);
		return known;
	}
	auto island = std::make_shared<Island>();
	if (!island->Init(json)) return nullptr;
	islandList.push_back(island);
	return island;
}

// Requests

void IslandsPlunder::GetAllInfo(int changeChannel, int channel, Callback callback) {
	constexpr double GoodFor = 30, ClosedFor = 300; // seconds
	constexpr int Closed = 100000;
	// An unheard report goes out before the map is asked for, and this call then starts over. If
	// some island is still awaited, its report is already being sent, and sending it from here too
	// would double it. When it can't be judged, the callback gets that answer and the map isn't
	// requested.
	if (!unheardReport.empty() && std::ranges::none_of(islandList, [](auto &island) { return island->isAwaited; }))
		return SendUnheard([=] { Instance->GetAllInfo(changeChannel, channel, callback); }, callback);
	// With a closed answer at second 1000, a call at 1299 is answered here without a request, and
	// one at 1300 goes out again.
	if (maintenance && Clock::Real() - maintenanceTime < ClosedFor) return callback(Json::Object().Set("code", Closed));
	if (auto cached = cacheDic.find(channel);
	    cached != cacheDic.end() && (AwaitsResult() || Clock::Real() - cacheTiemDic[channel] < GoodFor)) {
		// A copy, because the callback may empty the cache, as UpateIslands does. Init finds it
		// equal to the cached entry and changes only the channel.
		Json answer = cached->second;
		Init(answer);
		return callback(answer);
	}
	auto answered = [callback = std::move(callback)](const Json &answer) {
		Instance->maintenance = answer["code"].Int() == Closed;
		Instance->maintenanceTime = Clock::Real();
		if (CodeOf(answer) == Codes::Done) {
			Instance->Init(answer);
			Instance->TakeIncome();
		}
		callback(answer);
	};
	ServicesDataMethod::GetIslandsPlunderAllInfo(changeChannel, channel, answered);
}

void IslandsPlunder::GetIslandInfo(int islandID, int type, int getIncome, int getBattleFormation, Callback callback,
                                   bool isLoading) {
	// Add finds or creates the island, and Take then brings in the player's info and income. The
	// callback runs last and for failures too, so it sees the updated state whenever the answer
	// was accepted.
	auto answered = [callback = std::move(callback)](const Json &answer) {
		auto island = CodeOf(answer) == Codes::Done ? Instance->Add(Payload::Unquoted(answer["island"])) : nullptr;
		if (island) Instance->Take(*island, answer);
		callback(answer);
	};
	ServicesDataMethod::GetIslandInfo(islandID, type, getIncome, getBattleFormation, answered, isLoading);
}

void IslandsPlunder::OccupyIsland(int islandID, ChallengeType type, const Json &petList, Callback callback) {
	ServicesDataMethod::OccupyIsland(islandID, int(type), petList, std::move(callback));
}

void IslandsPlunder::CancelIslandOccupy(int islandID, Callback callback) {
	auto answered = [islandID, callback = std::move(callback)](const Json &answer) {
		auto island = Refusals::MayFight(answer) ? Instance->Find(islandID) : nullptr;
		if (island) {
			const Json info = Payload::Unquoted(answer["userIslandInfo"]);
			// If the answer carries income or records, the history is left to TakeIncome, which
			// Take runs below. Only an answer with neither gets its entry here, before Take
			// signals the screens.
			if (Payload::ListIn(info["income"]).empty() && Payload::ListIn(info["record"]).empty())
				Instance->AddRecord({.date = int64_t(CalendarTime(answer["date"])),
				                     .recordType = IslandsPlunderRecord::Stay,
				                     .islandID = islandID,
				                     .occupyTime = answer["time"].Int(),
				                     .userID = IslandsPlunderRecord::GivenUp,
				                     .otherDrop = -1});
			Instance->Take(*island, answer);
		}
		callback(answer);
	};
	ServicesDataMethod::CancelIslandOccupy(islandID, answered);
}

void IslandsPlunder::AddDayFightTimes(TimesType type, Callback callback) {
	ServicesDataMethod::IslandBuyTimes(type, std::move(callback));
}

void IslandsPlunder::GetCandidateInfo(int islandID, Callback callback) {
	ServicesDataMethod::GetCandidateInfo(islandID, std::move(callback));
}

void IslandsPlunder::CancelCandidateInfo(int islandID, Callback callback) {
	ServicesDataMethod::CancelCandidateInfo(islandID, std::move(callback));
}

void IslandsPlunder::ReportThreeConsumerIslandChallengeResult(int islandID, int totalTime, const Json &stageData,
                                                              Callback callback) {
	ServicesDataMethod::ReportThreeConsumerIslandChallengeResult(islandID, totalTime, stageData, std::move(callback));
}

void IslandsPlunder::GiveUpTiles(int islandID, int totalTime) {
	NetServices::HttpRequest::GiveUp(Purposes::IslandTiles(islandID, totalTime), {});
}

void IslandsPlunder::ExitThreeConsumerIslandChallenge(int islandID, Callback callback) {
	ServicesDataMethod::ExitThreeConsumerIslandChallenge(islandID, std::move(callback));
}

// Builds 32 characters: four random ones, eight groups of held digit, wanted digit and random
// character, then four random ones. Each count is lowercase hex, filled up on the left to eight
// places with letters from g to z, which can't be mistaken for digits. So 255 becomes six such
// letters and "ff", while 0 or a negative count becomes eight letters. An int needs at most eight
// hex digits, so the loop over Digits covers them all.
std::string IslandsPlunder::EncryptionMessage(int count) {
	constexpr std::string_view Letters = "ghijklmnopqrstuvwxyz", Any = "0123456789abcdefghijklmnopqrstuvwxyz";
	constexpr int Digits = 8, Fillers = 4;
	auto draw = [](std::string_view from) { return from[size_t(RequstToken::Draw(0, int(from.size())))]; };
	auto hex = [&](int number) {
		std::string digits;
		for (uint32_t left = uint32_t(std::max(number, 0)); left; left /= 16)
			digits.insert(digits.begin(), Any[left % 16]);
		while (digits.size() < Digits) digits.insert(digits.begin(), draw(Letters));
		return digits;
	};
	std::string held = hex(BackpackModule::GetPropNum(NauticalCoin)), wanted = hex(count), text;
	for (int i = 0; i < Fillers; i++) text += draw(Any);
	for (size_t i = 0; i < Digits; i++) text += {held[i], wanted[i], draw(Any)};
	for (int i = 0; i < Fillers; i++) text += draw(Any);
	return text;
}

void IslandsPlunder::ExchangeNauticalCoin(int count, std::function<void()> callback) {
	ServicesDataMethod::ExchangeNauticalCoin(
	    count, EncryptionMessage(count), [callback = std::move(callback)](const Json &answer) {
		    constexpr int CountedAnew = 19260;
		    // Without an answer, or with a code that isn't a number, nothing is known about the
		    // coins: the balance stays, nothing is saved and the callback doesn't run.
		    if (answer.IsNull() || !ReadInt(CodeOf(answer))) return;
		    if (CodeOf(answer) != Codes::Done)
			    answer.Has("count") ? Toast(CountedAnew) : NetServices::HttpRequest::ShowRefusal(answer);
		    else if (callback)
			    callback();
		    // The service's count replaces the held one instead of being added to it, so a
		    // repeated answer can't credit twice.
		    if (answer.Has("count")) // also when the service had others in mind than the game
			    BackpackModule::ResetPropNum(NauticalCoin.type, NauticalCoin.id, answer["count"].Int());
		    PurchaseDropModule::SaveNow();
	    });
}

// Rules

int IslandsPlunder::GetAddCountDiamond() const {
	// Past the end of the list the last price holds: with prices 10, 20 and 50, two added tries
	// give 50, and so do five. The empty list must be caught first, since clamp needs an upper
	// bound not below the lower one.
	if (timesPay.empty()) return 0;
	return timesPay[size_t(std::clamp(userIslandInfo.dayAddTimes, 0, int(timesPay.size()) - 1))];
}

int IslandsPlunder::GetDayResidueTimes() const {
	return dayResidueTimes + (*MonthCardManager::IsBuyMonthCard ? monthCardIncrease : 0);
}

void IslandsPlunder::AddRecord(IslandsPlunderRecord record) {
	constexpr size_t Most = 101;
	auto &all = islandsPlunderRecordList;
	// Entries may arrive out of date order, so the list is sorted before the oldest is dropped.
	// That happens only when it is full, which keeps it at 101 entries at most.
	if (all.size() >= Most) {
		std::ranges::stable_sort(all, {}, &IslandsPlunderRecord::date);
		all.erase(all.begin());
	}
	all.push_back(std::make_shared<IslandsPlunderRecord>(std::move(record)));
}

// Only a won fight for the island itself raises the week's count and yields goods; a place in the
// queue leaves just a history entry. A negative harvest counts as 0. Read nothing but the id from
// the island here: ConcludeUnheard passes one that has only that filled in, which is why holder
// and name come with the outcome.
Records<PropInfo> IslandsPlunder::Conclude(const Island &island, const FightOutcome &outcome) {
	Records<PropInfo> goods;
	int harvest = outcome.isWon && !outcome.isForQueue ? std::max(outcome.harvest, 0) : 0;
	if (outcome.isWon && !outcome.isForQueue) {
		occupyIslandTimes++;
		goods = IslandYield::Grant(island.id, harvest);
	}
	AddRecord({
	    .date = int64_t(CalendarTime(outcome.date)),
	    .recordType = outcome.isForQueue ? IslandsPlunderRecord::Queue : IslandsPlunderRecord::Attack,
	    .islandID = island.id,
	    .userID = outcome.holder,
	    .nickname = outcome.holderName,
	    .result = outcome.isWon ? 1 : 2,
	    .loss = harvest,
	    .otherDrop = -1,
	});
	return goods;
}

void IslandsPlunder::UpateIslands() {
	LoadPanel::ClosePanel("IslandsInfoPanel");
	LoadPanel::ClosePanel("IslandsPlunderMapPanel");
	// Clearing the answers is enough, as their times are looked up only after an answer was found.
	// It also makes Init take the next answer in full, even if it is the same as before.
	cacheDic.clear();
}

const char *IslandsPlunder::GetReportOccupyInterval(int minute) {
	constexpr std::pair<int, const char *> Intervals[] = {
	    {10, "小于10分钟"}, {15, "10到15分钟"}, {30, "15到30分钟"}, {60, "30到60分钟"}, {90, "60到90分钟"}};
	// The bounds are inclusive and must stay ascending, because the first match wins: 10 minutes
	// gets the first text, 11 the second, and everything above 90 the last one.
	for (auto [last, name] : Intervals)
		if (minute <= last) return name;
	return "90到180分钟";
}

} // namespace IslandsPlunder
