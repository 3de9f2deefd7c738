/*
 * Works out what a rank list shows and whether its record is still good. Now() merges the player's
 * score, as the game knows it, into the service's entries, while Last() takes them as they came. A
 * record counts as known once GetRankListTime is set. The records belong to PlayerData, and Of()
 * creates one when a list is first asked for.
 */
#include "game/modes/ranks/Ranking.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/net/SensitiveWords.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"

#include <algorithm>

static std::string NoPlace(const LoadRankInfo &list) { return Ranking::IsKnown(list) ? Word(Words::NotRanked) : "–"; }

static std::string NameIn(const Json &entry) { return SensitiveWords::BlockSensitiveWords(entry["nickName"].AsText()); }

std::vector<RankRow> Ranking::Now(LoadRankInfo &list) {
	std::vector<RankRow> rows;
	bool isPlaced = false;
	auto add = [&](RankRow row, int score) {
		// Rows without a score are left out. Places are counted from the rows kept, so no gap
		// appears.
		if (score < 1) return;
		row.place = int(rows.size()) + 1;
		row.score = AsText(score);
		rows.push_back(std::move(row));
	};
	auto addOwn = [&] {
		add({.name = list.MyName, .isOwn = true}, list.FightGrades);
		isPlaced = true;
	};

	const auto &entries = list.NowRankList.Elements();
	// With entries of 90, 70 and 50 and an own score of 80, 90 stays first, 70 brings the player
	// in at place 2, and the others follow as 3 and 4. If the 50 is his own old entry, it is
	// skipped. On equal scores the other player stays ahead.
	for (const Json &entry : entries) {
		std::string name = NameIn(entry);
		int score = entry["score"].Int();
		bool isOwn = name == list.MyName;
		if (isOwn && isPlaced) continue; // he has moved up since
		if (isOwn) {
			score = std::max(score, list.FightGrades);
			isPlaced = true;
		} else if (!isPlaced && score < list.FightGrades) {
			addOwn();
		}
		add({.name = std::move(name), .isOwn = isOwn, .entry = entry}, score);
	}
	// A full list without him does not tell how far behind he is. With a limit of 10 and 7 ranked
	// entries he becomes the eighth, with 10 entries he is not added.
	bool hasRoom = entries.empty() || int(entries.size()) < list.RankListLimit;
	if (!isPlaced && hasRoom && list.FightGrades >= 1) {
		addOwn();
		// The score of at least 1 makes sure that his row was added, so back() is his. MyPlace()
		// reads this number, so Now() has to run before it.
		list.MyRank = rows.back().place;
	}
	return rows;
}

std::vector<RankRow> Ranking::Last(const LoadRankInfo &list) {
	std::vector<RankRow> rows;
	for (const Json &entry : list.LastRankList.Elements()) {
		int place = int(rows.size()) + 1;
		std::string name = NameIn(entry);
		rows.push_back({place, name, entry["score"].AsText(), name == list.LastMyName, entry});
	}
	return rows;
}

std::string Ranking::MyPlace(const LoadRankInfo &list) {
	std::string number = AsText(list.MyRank);
	if (list.MyRank < 1) return NoPlace(list);
	// The service's text counts only while it contains the number: when MyRank has become 8, a
	// text of 35 gives way to 8.
	return list.MyRankString.find(number) != std::string::npos ? list.MyRankString : number;
}

std::string Ranking::MyLastPlace(const LoadRankInfo &list) {
	return list.LastMyRank < 1 ? NoPlace(list) : AsText(list.LastMyRank);
}

bool Ranking::IsKnown(const LoadRankInfo &list) { return list.GetRankListTime != 0; }

bool Ranking::IsForeign(const LoadRankInfo &list) {
	return IsKnown(list) && list.language != FileSaveData::Me->GSystem.language;
}

bool Ranking::IsFresh(const LoadRankInfo &list, double seconds) {
	// Age alone is not enough: a list loaded 20 seconds before midnight is out of date once the
	// day has turned.
	return IsKnown(list) && !IsForeign(list) && !list.hasGrown && list.GetRankListDay == TimeFormat::GetNowDay() &&
	       Clock::Real() - list.GetRankListTime <= seconds;
}

bool Ranking::HasUntold(int list) {
	bool addsUp = list >= RankLists::FirstOfSums && list <= RankLists::LastOfSums;
	return std::ranges::any_of(PlayerData::Me->RankInfoList, [=](const auto &waiting) {
		// Where scores add up, anything above 0 is still to be sent. Elsewhere only a better one
		// counts: 40 against a known 50 is nothing new.
		return waiting->type == list && waiting->score > (addsUp ? 0 : Of(list).FightGrades);
	});
}

LoadRankInfo &Ranking::Of(int list) {
	auto &info = PlayerData::Me->LoadRankDic[list];
	// A new record has the time 0 and so counts as unknown until the service answers.
	if (!info) info = std::make_shared<LoadRankInfo>();
	return *info;
}
