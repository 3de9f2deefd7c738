// The facade's requests about rank lists. An answer that lacks something it needs is not applied at all.

#include "game/app/MainApp.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/login/accounts/ResetNamePanel.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/modes/ranks/RankRewardPanel.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/modes/worldboss/BossOfWorldModule.h"
#include "game/modes/worldboss/BossOfWorldRewardPanel.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Purposes.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameEnd.h"
#include "game/save/PlayerData.h"
#include "game/save/RecordModule.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "tables/rank_list_def.h"

#include <map>

using namespace NetServices;
using namespace RankLists;

// An empty result means that the list has no coin of its own, and callers then leave the backpack
// alone.
std::optional<ItemKind> RankLists::CoinOf(int list) {
	constexpr std::pair<int, int> Coins[] = {{WorldBoss, 16002}, {Arena, 16004}, {Islands, 16006}, {Tournament, 16014}};
	for (auto [of, coin] : Coins)
		if (of == list) return ItemKind{PropType::Token, coin};
	return {};
}

Records<PropInfo> RankLists::RewardOf(int list, int level) {
	auto &rows = CSV::rank_list_def::ms_table;
	auto row = std::ranges::find(rows, list, &CSV::rank_list_def::rank_list_id);
	// Levels count from 1 while the drops count from 0: with three drops, level 1 reads the first,
	// and levels 0 and 4 give an empty reward.
	if (row == rows.end() || level < 1 || level > row->drop().size()) return {};
	return DropModule::AnalysisDrop_6(row->drop()[level - 1], 1);
}

void RankLists::TakeToldCoins(int list, const Json &told) {
	// A missing currency says nothing about the holding, whereas TakeCoins takes a count of 0 as
	// an order to delete it.
	if (told.Has("currency")) TakeCoins(list, told["currency"].Int());
}

// The count is the whole holding as the service knows it, not a gain, so a count of 0 removes
// whatever is held.
void RankLists::TakeCoins(int list, int count) {
	auto coin = CoinOf(list);
	if (!coin) return;
	if (count > 0)
		BackpackModule::ResetPropNum(coin->type, coin->id, count);
	else if (int held = BackpackModule::GetPropNum(*coin))
		BackpackModule::DeleteProp(coin->type, coin->id, held);
}

namespace {

enum { NameForbidden = 1339, NameLength = 1340, NameTaken = 1341, NameTooOften = 1342 };

// True from the start of reportAllScore until its answer comes or the game ends.
Global<bool> isReportingAll;

BossOfWorld &Boss() { return *FileSaveData::Me->ThisBossOfWorld; }

// Creates the entry on first use. The slot is held by reference, so the new object stays in the
// store and the returned reference points into it.
LoadRankInfo &InfoIn(OrderedMap<int, std::shared_ptr<LoadRankInfo>> &store, int id) {
	auto &info = store[id];
	if (!info) info = std::make_shared<LoadRankInfo>();
	return *info;
}
LoadRankInfo &ListInfo(int type) { return InfoIn(PlayerData::Me->LoadRankDic, type); }
bool IsInGame() { return MainApp::Me && MainApp::Me->isIntoGame; }

// Tells whether each named member can be read as an integer, so that a broken answer is turned
// away before any of its numbers are stored.
bool AreNumbers(const Json &object, std::initializer_list<const char *> members) {
	return std::ranges::all_of(members, [&](auto member) { return ReadInt(object[member].AsText()).has_value(); });
}

Json ListOrNull(const Json &list) { return list.IsArray() ? list : Json(); }
std::string NameIn(const Json &info) { return SensitiveWords::BlockSensitiveWords(info["nickName"].AsText()); }

/// What is missing stays as it was.
void TakeStanding(const Json &info, int &rank, std::string &rankDesc, int &score) {
	// The old value is handed over as the fallback. A negative score is stored as 0.
	rank = info["rank"].Int(rank);
	if (info.Has("rankDesc")) rankDesc = info["rankDesc"].AsText();
	score = std::max(info["score"].Int(score), 0);
}

// The currency is demanded only where the list has a coin, because TakeList then overwrites the
// holding with it.
bool IsWholeList(int type, const Json &info) {
	return info.Has("nickName") && info.Has("ranklist") && info.Has("rewards") && AreNumbers(info, {"maxlength"}) &&
	       (!CoinOf(type) || AreNumbers(info, {"currency"}));
}

// Call it only after IsWholeList: it replaces the lists, the limit and the coins without checking
// them again.
void TakeList(int type, const Json &info, LoadRankInfo &list) {
	TakeStanding(info, list.MyRank, list.MyRankString, list.FightGrades);
	Boss().MyName = list.MyName = NameIn(info);
	list.NowRankList = ListOrNull(info["ranklist"]);
	list.Rewards = ListOrNull(info["rewards"]);
	list.RankListLimit = info["maxlength"].Int();
	list.GetRankListTime = float(Clock::Real());
	list.GetRankListDay = TimeFormat::GetNowDay();
	list.language = FileSaveData::Me->GSystem.language;
	// The fresh list takes the place of the scores that TakeCounted added on its own, so the mark
	// is lifted.
	list.hasGrown = false;
	TakeCoins(type, info["currency"].Int());
}

bool TakeLastList(int type, const Json &info) {
	// For the world boss the rank and score must be numbers; other lists may lack them and then
	// keep their last values.
	if (!info.Has("nickName") || !info.Has("ranklist") || (type == WorldBoss && !AreNumbers(info, {"rank", "score"})))
		return false;
	LoadRankInfo &list = ListInfo(type);
	TakeStanding(info, list.LastMyRank, list.LastMyRankString, list.LastFightGrades);
	list.LastMyName = NameIn(info);
	list.LastRankList = ListOrNull(info["ranklist"]);
	if (type == MuseumMain) {
		Museum::Museum::Instance->highestRank_305 = info["highestRank_305"].Int(-1);
		Museum::Museum::Instance->maxRankReward = info["museumMaxRankReward"].Bool();
	}
	if (type == Arena && IsInGame()) PVPModule::ShowHonorRank(list);
	return true;
}

/// The loading of a list, in all its steps. A screen that waits for it has opened the loading panel; entering a game
/// has not, and then the panel of another request must stay, and the player is told of no failure.
class ListLoading {
public:
	// The panel is looked at when the list is asked for. A loading that waits in Reports keeps
	// that finding, even if the panel has changed by the time it is sent.
	explicit ListLoading(int type) : type(type), isAwaited(LoadPanel::PanelIsActive("LoadingPanel")) {}

	// First step of the chain: current list, last list, then the boss for the world boss only.
	// Each callback captures a copy of this object, since the one in GetRankList is a local that
	// is gone when the answer comes.
	void AskCurrent() const {
		Ask(Requests::getCurRank, [*this](const Json &answer) {
			const Json &info = answer["matchInfo"];
			if (CodeOf(answer) != Codes::Done || !IsWholeList(type, info)) return End(false);
			TakeList(type, info, ListInfo(type));
			AskLast();
		});
	}

	void AskLast() const {
		Ask(Requests::getLastRank, [*this](const Json &answer) {
			bool isTaken = CodeOf(answer) == Codes::Done && TakeLastList(type, answer["matchInfo"]);
			// Both a failure and the normal end of an ordinary list come through here; false only
			// means that there is no news of the boss.
			if (!isTaken || type != WorldBoss) return End(false);
			AskBoss();
		});
	}

	void AskBoss() const {
		Ask(Requests::getBossID, [*this](const Json &answer) {
			// All four numbers are checked before the first is stored, so the boss is never half
			// updated.
			bool isGood =
			    CodeOf(answer) == Codes::Done && AreNumbers(answer, {"times", "mBoughtTimes", "matchID", "bossID"});
			if (isGood) {
				Boss().toldOn = TimeFormat::GetNowDay();
				Boss().HaveFightTimes = answer["times"].Int();
				Boss().mBoughtTimes = answer["mBoughtTimes"].Int();
				BossOfWorldModule::UpdateBossOfWorld(answer["matchID"].Int(), answer["bossID"].Int());
			} else if (isAwaited && !answer.IsNull()) {
				HttpRequest::ShowRefusal(answer);
			}
			End(isGood);
		});
	}

private:
	// The row is taken by value, so its cover changes for this request alone.
	void Ask(Request row, Callback callback) const {
		if (isAwaited) row.cover = Request::Asked;
		HttpRequest{row, {type}, std::move(callback)}.Start();
	}

	// Every path of the chain ends here once, failures included, so whoever listens to loaded is
	// told even when nothing new was stored.
	void End(bool withBoss) const {
		if (isAwaited) LoadPanel::ClosePanel("LoadingPanel");
		(*loaded)(type);
		if (withBoss) (*BossOfWorld::loaded)();
	}

	int type;
	bool isAwaited;
};

/// Scores that are on their way, and the lists that were asked for meanwhile: told at once, they would lack them.
struct Reports {
	int underWay = 0;
	std::vector<ListLoading> lists;

	void Answered() {
		// With two reports under way, the first answer lowers the count to 1 and returns, and the
		// second brings it to 0 and releases the lists. The count does not fall below 0.
		if (underWay > 0 && --underWay > 0) return;
		// The queue is emptied before sending, so a list that is queued during the loop cannot
		// disturb it.
		for (const ListLoading &list : std::exchange(lists, {})) list.AskCurrent();
	}
};
Global<Reports> reports;

/// Their answers are for nobody any more.
const GameEnd forgetReports([] {
	// If the flag stayed true, reportAllScore would return at once in the next game.
	isReportingAll = false;
	*reports = {};
});

bool KeepsBest(int type) { return type == WheelBattle || type >= FirstOfBests; }
// With 50 held and 40 new, a best stays 50 while a sum becomes 90.
void Count(int &held, int score, bool isBest) { held = isBest ? std::max(held, score) : NumFormat::Sum(held, score); }

void TakeScore(int type, int score, const Json &answer) {
	// Without a rank the answer is not taken as a confirmation, and the score is not counted
	// either.
	if (!AreNumbers(answer, {"rank"})) return;
	LoadRankInfo &list = ListInfo(type);
	Count(list.FightGrades, score, KeepsBest(type));
	list.MyRank = answer["rank"].Int();
	if (answer.Has("rankDesc")) list.MyRankString = answer["rankDesc"].AsText();
}

/// The fight has counted, and paid. Without an answer it can be reported once more, but not to a boss that sleeps.
void TakeBossScore(int score, const Json &answer) {
	constexpr int HasFallenAsleep = 6200;
	if (answer.IsNull()) return;
	// Comes before the other refusals, so a sleeping boss explains any of them. An answer that is
	// Done skips this and is paid even if the boss has fallen asleep meanwhile.
	if (CodeOf(answer) != Codes::Done && !BossOfWorldModule::BossOfWorldIsOpen()) {
		Toast(HasFallenAsleep);
		return LoadPanel::ClosePanel("BossOfWorldFightPanel");
	}
	if (CodeOf(answer) == Codes::Soft) { // the last try was used on another device
		Boss().HaveFightTimes = 0;
		Toast(Words::NoTriesLeft);
		return LoadPanel::ClosePanel("BossOfWorldFightPanel");
	}
	// The rank is checked here as well, because TakeScore would return silently without it and the
	// fight would still be paid.
	if (CodeOf(answer) != Codes::Done || !AreNumbers(answer, {"rank", "rewardCurr"}))
		return HttpRequest::ShowRefusal(answer);
	TakeScore(WorldBoss, score, answer);
	Records<PropInfo> items = BossOfWorldModule::TakeFight(answer["rewardCurr"].Int());
	// The reward is saved before the panel opens, so it does not depend on the panel, which may
	// fail to open.
	PurchaseDropModule::SaveNow();
	if (auto result = Open<BossOfWorldRewardPanel>()) result->Init(score, items);
}

/// A score may have grown while it was under way; what came to it still waits.
void ForgetSent(const std::shared_ptr<RankInfo> &waiting, int sent) {
	// If 100 was sent and 130 waits now, a sum keeps the remaining 30, while a best keeps the full
	// 130, which still has to be reported as it is. An unchanged score is removed.
	if (waiting->score == sent)
		std::erase(PlayerData::Me->RankInfoList, waiting);
	else if (waiting->type >= FirstOfSums && waiting->type <= LastOfSums)
		waiting->score -= sent;
}

/// The service has counted them, and does not say which places they bring.
void TakeCounted(const Records<RankInfo> &waiting, const Json &sent) {
	for (size_t i = 0; i < waiting.size(); i++) {
		int type = waiting[i]->type, score = sent[i]["score"].Int();
		LoadRankInfo &list = ListInfo(type);
		int before = list.FightGrades;
		Count(list.FightGrades, score, KeepsBest(type));
		// A best that was not beaten leaves the value as it was and sets no mark; a mark set
		// earlier stays.
		list.hasGrown |= list.FightGrades != before;
		ForgetSent(waiting[i], score);
	}
}

void Record(const std::string &line) { RecordModule::AddRecord(RecordModule::RecordGroupName::排行榜货币, line); }

/// It waits no longer. Gives what the list has told of it.
Json TakeOut(Json &rewards, int match) {
	// Stays null when no reward has this match. If several have it, all are removed and the last
	// one is returned.
	Json taken, others = Json::Array();
	for (const Json &reward : rewards.Elements())
		if (reward["matchID"].Int() == match)
			taken = reward;
		else
			others.Add(reward);
	rewards = others;
	return taken;
}

Records<PropInfo> PaidBy(int type, int level, int num) {
	// The boss pays the number that the service names, and other lists pay what the table holds
	// for the level.
	if (type == WorldBoss)
		return {std::make_shared<PropInfo>(PropInfo{.ID = 16002, .Type = PropType::Token, .Num = num})};
	return RewardOf(type, level);
}

void TakeReward(int type, int match, const Json &answer) {
	int num = answer["num"].Int(), level = answer["level"].Int();
	// Written before the reward is added, so the line shows the holding from before and the gain
	// beside it.
	if (auto coin = CoinOf(type)) Record(Format("获得#{0}#{1}#{2}", type, BackpackModule::GetPropNum(*coin), num));
	Records<PropInfo> items = PaidBy(type, level, num);
	DropModule::AddDropProp(items, false, 1);
	// Comes after the reward was added, so the service's total has the last word: 40 held and 10
	// added become 55 if it says 55.
	TakeToldCoins(type, answer["data"]);
	// Level 3 gives index 2; level 0 or below gives -1.
	ListInfo(type).RewardIndex = std::max(level, 0) - 1;
	Json told = TakeOut(ListInfo(type).Rewards, match);
	if (auto panel = items.empty() ? nullptr : Open<RankRewardPanel>()) panel->Init(type, told, items);
}

/// What was told before knows him by his old name, and would call him so until it is asked for anew.
void Rename(LoadRankInfo &list, const std::string &name) {
	auto rename = [&](Json &entries, std::string &own) {
		// Without a known own name there is nothing to look for, and entries without a name would
		// match.
		if (own.empty()) return;
		Json renamed = Json::Array();
		for (Json entry : entries.Elements()) {
			// The entry's name is passed through the word filter before comparing, because the own
			// name was stored filtered when the list was taken.
			if (NameIn(entry) == own) entry.Set("nickName", name);
			renamed.Add(std::move(entry));
		}
		entries = std::move(renamed);
		own = name;
	};
	rename(list.NowRankList, list.MyName);
	rename(list.LastRankList, list.LastMyName);
}

void TakeName(const std::string &name, const Json &answer) {
	constexpr int Done = 10000, NotNow = 11048, NotAgain = 11049;
	static const std::map<int, int> Reasons = {
	    {11040, NameForbidden}, {11042, NameLength}, {11043, NameTaken}, {11044, NameTooOften}};
	int code = answer["code"].Int();
	if (code == Done) {
		Boss().MyName = PlayerData::GetHero()->nickName = name;
		for (const auto *lists : {&PlayerData::Me->LoadRankDic, &PlayerData::Me->rankListByMatchIDDic})
			for (const auto &[id, list] : *lists)
				if (list) Rename(*list, name);
	}
	// These two refusals go to the name panel just as success does; other codes are shown as a
	// refusal and the panel is not told.
	if (code == Done || code == NotNow || code == NotAgain) {
		if (ResetNamePanel::Me) ResetNamePanel::Me->Finish(code);
	} else if (!answer.IsNull()) {
		HttpRequest::ShowRefusal(answer, Reasons.contains(code) ? Word(Reasons.at(code)) : "");
	}
}

} // namespace

void ServicesDataMethod::GetRankList(int type) {
	ListLoading list(type);
	// While scores are under way the list waits, and Reports::Answered sends it after the last of
	// them is answered.
	if (reports->underWay > 0) return reports->lists.push_back(list);
	list.AskCurrent();
}

void ServicesDataMethod::GetRankListByMatchID(int matchType, int matchID, Callback callback) {
	Json data = Json::Object().Set("matchType", matchType).Set("matchID", matchID), filler = Payload::Filler();
	// The filler joins the data before enciphering, so it is enciphered together with the match.
	for (const auto &[name, value] : filler.Members()) data.Set(name, value);
	Asks{Rows::GetRankListByMatchID}(Payload::Encipher(data), [=](const Json &answer) {
		if (!IsWholeList(matchType, answer["matchInfo"])) return HttpRequest::ShowRefusal(answer);
		// Kept by match number, apart from the current lists, yet TakeList also sets the coins and
		// the boss record's name here.
		TakeList(matchType, answer["matchInfo"], InfoIn(PlayerData::Me->rankListByMatchIDDic, matchID));
		if (callback) callback(answer);
	});
}

void ServicesDataMethod::reportScore(int type, int score) {
	auto answered = [=](const Json &answer) {
		if (type == WorldBoss) return TakeBossScore(score, answer);
		TakeScore(type, score, answer);
		std::erase_if(PlayerData::Me->RankInfoList, [&](auto &waiting) {
			// After 120 was reported, a waiting best of 100 is pointless but one of 150 is not.
			// Sums are left alone, since each of them still has to be added.
			return KeepsBest(type) && waiting->type == type && waiting->score <= score;
		});
	};
	HttpRequest call{GameHttpService::ScoreRequest(type), {type, score}, answered};
	if (type == WorldBoss) {
		call.purpose = Purposes::BossFight(score); // a fight takes a try, and pays
		// TakeBossScore sorts the refusals itself, so they have to reach it.
		call.row.refusal = Request::Handed;
		call.isSentAgain = true;
	}
	std::move(call).Start();
}

void ServicesDataMethod::reportAllScore() {
	// The same scores would be sent, and added up, twice.
	if (std::exchange(*isReportingAll, true)) return;
	// Copies the list but shares its records, so scores that are added meanwhile show up in
	// ForgetSent. The Json made next keeps the numbers as they were sent.
	Records<RankInfo> waiting = PlayerData::Me->RankInfoList;
	Json sent = GameHttpService::ScoreList(waiting);
	reports->underWay++;
	auto answered = [=](const Json &answer) {
		// Cleared before the code is looked at, so a failed report can be tried again.
		isReportingAll = false;
		reports->Answered();
		if (CodeOf(answer) != Codes::Done) return;
		TakeCounted(waiting, sent);
		PurchaseDropModule::SaveNow();
		Museum::Museum::ReportData();
	};
	// Of another game other scores wait.
	HttpRequest{.row = Rows::reportScoreList,
	            .arguments = {sent},
	            .callback = answered,
	            .purpose = Format("scores {0}", GameEnd::Ended()),
	            .isSentAgain = true}
	    .Start();
}

void ServicesDataMethod::ReportAllScoreByRankInfo(const Records<RankInfo> &rankInfos) {
	if (rankInfos.empty()) return;
	Json sent = GameHttpService::ScoreList(rankInfos);
	// Counted like reportAllScore, so that lists asked for now wait for these scores too.
	reports->underWay++;
	Asks{Rows::reportScoreList}(sent, [=](const Json &answer) {
		reports->Answered();
		if (CodeOf(answer) == Codes::Done) TakeCounted(rankInfos, sent);
	});
}

/// Several screens ask for the reward that they see waiting, but it comes once.
void ServicesDataMethod::getReward(int type, int matchid) {
	// Holds weak pointers: the callback owns the claim, so it lapses by itself when the request is
	// gone, whatever the outcome, and the reward can be asked for again.
	static Global<std::map<std::pair<int, int>, std::weak_ptr<int>>> underWay;
	auto &claim = (*underWay)[{type, matchid}];
	if (!claim.expired()) return;
	auto held = std::make_shared<int>(matchid); // as long as the request
	claim = held;
	auto echoes = [](const Json &answer) {
		const Json &data = answer["data"];
		// The number and level stand twice in a good answer, and both places must agree as text.
		return AreNumbers(answer, {"num", "level"}) && data["num"].AsText() == answer["num"].AsText() &&
		       data["level"].AsText() == answer["level"].AsText();
	};
	auto answered = [type, held](const Json &answer) {
		constexpr std::string_view NoneLeft = "10001"; // it was taken on another device
		if (CodeOf(answer) == Codes::Done) {
			TakeReward(type, *held, answer);
			PurchaseDropModule::SaveNow();
		} else if (CodeOf(answer) == NoneLeft) {
			// There is nothing to pay, but the reward must stop waiting in the list or it would be
			// offered again.
			TakeOut(ListInfo(type).Rewards, *held);
		} else if (!answer.IsNull()) {
			HttpRequest::ShowRefusal(answer);
		}
	};
	HttpRequest call{Rows::getReward, {type, matchid}, answered, echoes, Format("rank reward {0} {1}", type, matchid)};
	call.row.refusal = Request::Handed;
	std::move(call).Start();
}

void ServicesDataMethod::GetRewardList(const Json &matchList, Callback callback) {
	auto answered = [callback = std::move(callback)](Json answer) {
		// Lifts the list out of data to the top level, where the callback finds it. The answer is
		// taken by value because it is changed here.
		callback(answer.Set("rewardList", answer["data"]["rewardList"]));
		PurchaseDropModule::SaveNow();
	};
	// A refusal carries no reward list and still passes the check; only a Done answer has to have
	// one.
	auto echoes = [](const Json &answer) { return CodeOf(answer) != Codes::Done || answer["data"].Has("rewardList"); };
	HttpRequest{Rows::GetRewardList, {matchList}, answered, echoes, "rank rewards " + matchList.Write()}.Start();
}

void ServicesDataMethod::MatchConsume(int type, int num, int exchangeID, std::function<void()> callback) {
	// Museum lists are paid in diamonds, the others in their own coin if they have one.
	auto coin = type >= MuseumMain && type <= LastOfMuseum ? Items::Diamond : CoinOf(type);
	// Read before the request goes out, so the record shows the holding from before the payment.
	// It is -1 without a coin, and then no line is written.
	int held = coin ? BackpackModule::GetPropNum(*coin) : -1;
	auto answered = [=](const Json &answer) {
		constexpr std::string_view TooFewCoins = "10602";
		if (CodeOf(answer) == Codes::Done) {
			if (callback) callback();
			// Comes after the callback, so the service's total overrides what the callback changed
			// in the same coin.
			TakeToldCoins(type, answer["data"]);
			if (held >= 0) Record(Format("消耗#{0}#{1}#{2}#{3}", type, held, num, exchangeID));
			PurchaseDropModule::SaveNow();
		} else if (CodeOf(answer) == TooFewCoins) { // some were spent on another device
			TakeToldCoins(type, answer["data"]);
			Toast(Words::NotEnough);
		} else if (!answer.IsNull()) {
			HttpRequest::ShowRefusalAsQuestion(answer);
		}
	};
	auto echoes = [num](const Json &answer) { return answer["data"]["num"].AsText() == AsText(num); };
	HttpRequest{Rows::consume, {type, num}, answered, echoes, Format("consume {0} {1} {2}", type, num, exchangeID)}
	    .Start();
}

/// Whoever has tired of waiting may have chosen another name since, which is the later one for the service, too.
void ServicesDataMethod::updateNickName(const std::string &Name) {
	static Global<int> asked, renamed;
	Asks{Rows::updateNickName}(Name, [Name, number = ++*asked](const Json &answer) {
		// If A is asked first and B second, and B succeeds first, renamed is 2 and the late answer
		// to A, number 1, is dropped. A refusal does not raise renamed, so an earlier request can
		// still succeed.
		if (number < *renamed) return;
		if (CodeOf(answer) == Codes::Done) renamed = number;
		TakeName(Name, answer);
	});
}
