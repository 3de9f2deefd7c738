/*
 * Keeps the arena's record and translates between it and the game service. An opponent's answer
 * fills OpponentData, which the report of the fight later reads for his ID; the answer to that
 * report then updates rank, score, the loaded rank list and the coins. Line-ups are uploaded with
 * a flag that remembers an unfinished sending, and the last period's best are queued as a popup at
 * most once a day.
 */
#include "game/modes/arena/PVPModule.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/death/DeadPanel.h"
#include "game/home/yard/Homecoming.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/arena/PVPHonorPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/ui/PopupWindowManager.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/pvp_arena_def.h"

#include <algorithm>

using NetServices::Payload;

// The first call makes a record with 3 challenges, dated today, so callers need not check for one.
// The reference belongs to the entry in the dictionary; code that runs later should hold the
// shared pointer, as Upload does.
ChallengesSystemData &PVPModule::Arena() {
	constexpr int FreeChallenges = 3;
	auto &arena = GameInfoData::Me->ChallengesSystemDataDic["10"];
	if (!arena)
		arena = std::make_shared<ChallengesSystemData>(
		    ChallengesSystemData{.ChallengesTimes = FreeChallenges, .TimesUpdateDay = TimeFormat::GetNowDay()});
	return *arena;
}

Json PVPModule::GetScoreData(NewFightType, int result, int round) {
	// The ID comes from the record, so AnalysisSquareData must have taken in this opponent before
	// the fight is reported.
	std::string opponent = AsText(Arena().OpponentData.userID);
	Json report = Json::Object()
	                  .Set("result", result)
	                  .Set("opponentID", opponent)
	                  .Set("round", AsText(round))
	                  .Set("userID", FileSaveData::UserID())
	                  .Set("date", Payload::Date());
	return Json::Object().Set("opponentID", opponent).Set("data2", Payload::Encipher(report));
}

Json PVPModule::GetOtherUserData(int opponentID) {
	return Json::Object().Set("data", Json::Object().Set("opponentID", AsText(opponentID)));
}

void PVPModule::AnalysisSquareData(NewFightType, NewFightData &fightData, const Json &Data) {
	const Json &data = Data["data"], &user = data["userInfo"];
	UnitInfoData &opponent = Arena().OpponentData;
	if (user.IsObject()) {
		opponent.userID = user["userID"].Int();
		opponent.score = user["score"].Int();
		// An answer without a rank or nickname leaves the value already held.
		opponent.rank = user["rank"].Int(opponent.rank);
		if (user.Has("nickName")) opponent.nickName = SensitiveWords::BlockSensitiveWords(user["nickName"].AsText());
	}
	AnalysisSquareData_2(fightData, data["data"]);
}

/// A loss takes points: the list that was loaded before must not go on showing them.
static void MoveOwnEntry(LoadRankInfo &list) {
	// Works on a copy of the entries and rebuilds the list at the end. FightGrades must already
	// hold the new score. The player's entry is found by name, passed through the same word filter
	// as the others' names; if he is not listed, nothing changes.
	std::vector<Json> entries = list.NowRankList.Elements();
	auto own = std::ranges::find_if(entries, [&](const Json &entry) {
		return SensitiveWords::BlockSensitiveWords(entry["nickName"].AsText()) == list.MyName;
	});
	if (own == entries.end()) return;
	Json moved = *own;
	moved.Set("score", list.FightGrades);
	entries.erase(own);
	// The list is taken to run from high to low. With 90, 80, 70, 60 and the player falling from
	// 80 to 65, his entry is removed and goes before the 60, giving 90, 70, 65, 60. Among equal
	// scores he comes last, and with nobody behind him he goes to the end.
	auto isBehind = [&](const Json &entry) { return entry["score"].Int() < list.FightGrades; };
	entries.insert(std::ranges::find_if(entries, isBehind), std::move(moved));
	list.NowRankList = Json::Array();
	for (Json &entry : entries) list.NowRankList.Add(std::move(entry));
}

void PVPModule::AnalysisRankData(NewFightType type, const Json &data) {
	Arena().rank = data["rank"].Int();
	Arena().score = data["score"].Int();
	LoadRankInfo &list = Ranking::Of(RankLists::Arena); // may have been loaded before the fight
	list.MyRank = Arena().rank;
	list.FightGrades = Arena().score;
	MoveOwnEntry(list);
	auto *row = type == NewFightType::野王争霸赛_PVP挑战 ? CSV::pvp_arena_def::Get(1) : nullptr;
	// Here the items are really given; ArenaRewards::Of only lists them again for display. Without
	// a table row, or for another mode, the loop does not run.
	for (int i = 0; row && i < row->drop_item_type().size(); i++) {
		bool isCoin = row->drop_item_type()[i] == PropType::Token;
		DropModule::AddDropProp(row->drop_item_type()[i], row->drop_item_id()[i],
		                        isCoin ? data["reward"].Int() : row->drop_item_quantity()[i], DropPropWay::其他);
	}
	RankLists::TakeToldCoins(RankLists::Arena, data);
}

void PVPModule::Upload(const NewFightData &fightData, std::function<void()> arrived) {
	// Arena() is called first only to make sure that the entry exists. Holding the shared pointer
	// keeps this record alive until the answer comes, even if the dictionary has let go of it by
	// then.
	std::shared_ptr<ChallengesSystemData> arena = (Arena(), GameInfoData::Me->ChallengesSystemDataDic["10"]);
	// Set before sending, so the mark remains if no answer ever arrives; it is among the saved
	// fields.
	arena->IsLineUpUnsent = true;
	ServicesDataMethod::UploadSquare(GetOpponentList(fightData), [=](const Json &) {
		arena->IsLineUpUnsent = false;
		if (arrived) arrived();
	});
}

void PVPModule::ShowHonorRank(const LoadRankInfo &rankinfo) {
	// These checks come before the day is noted, so a call turned away here does not use up
	// today's showing.
	if (GuidePanel::Me || DeadPanel::Me) return;
	if (!HomeFunction::IsUnlocked(HomeFunction::Arena)) return; // an earlier hero of his has fought there
	// Newcomers would be greeted with the ten best of something they have never seen.
	if (Arena().AllHadFightTimes < 1 && rankinfo.FightGrades < 1 && rankinfo.LastMyRank < 1) return;
	// Despite its name, the field holds a day. The exchange writes today at once, so further calls
	// on the same day stop here.
	int &last = PlayerData::Me->timeUpdateInfo->LastShowHonorWeek, today = TimeFormat::GetNowDay();
	if (std::exchange(last, today) == today || rankinfo.LastRankList.Size() == 0) return;
	// The popup may run long after this call, so it keeps its own copy of the ranking. It counts
	// as finished once the panel is closed.
	Singleton<PopupWindowManager>::Instance->PopupWindow({{
	    .popup =
	        [rankinfo, today] {
		        if (PlayerData::Me->timeUpdateInfo->LastShowHonorWeek != today) return; // a newer one waits
		        if (auto roll = Open<PVPHonorPanel>()) roll->Init(rankinfo);
	        },
	    .finished = [] { return !PVPHonorPanel::Me; },
	    .awaitSeconds = 0.1f,
	}});
}
