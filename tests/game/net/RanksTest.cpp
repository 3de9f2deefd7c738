#include "game/items/BackpackModule.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/SensitiveWords.h"
#include "game/units/HeroInfo.h"
#include "tests/game/net/InGame.h"

using Facade = ServicesDataMethod;

namespace {

class NetRanks : public LoggedInGame {
protected:
	LoadRankInfo Load(int list) {
		PlayerData::Me->LoadRankDic.Erase(list);
		LoadPanel::AddPanel("LoadingPanel");
		Facade::GetRankList(list);
		game.Pass(0.2);
		EXPECT_FALSE(IsOpen("LoadingPanel"));
		auto *info = PlayerData::Me->LoadRankDic.Find(list);
		return info ? **info : LoadRankInfo();
	}
	void Report(int list, int score) {
		Facade::reportScore(list, score);
		game.Pass(0.1);
	}
	static void Wait(int list, int score) {
		PlayerData::Me->RankInfoList.push_back(std::make_shared<RankInfo>(list, score));
	}
};

TEST_F(NetRanks, ListsAddUpOrKeepTheBest) {
	for (auto [list, total] : {std::pair{201, 770}, {104, 420}, {300, 420}}) {
		Report(list, 420);
		Report(list, 350);
		EXPECT_EQ(PlayerData::Me->LoadRankDic[list]->FightGrades, total) << list;
		EXPECT_EQ(Load(list).FightGrades, total) << list;
	}
}

TEST_F(NetRanks, PlayersStandUnderTheirNames) {
	Facade::updateNickName("Ann the bad");
	Report(201, 5);
	EXPECT_EQ(PlayerData::GetHero()->nickName, "Ann the bad");
	SensitiveWords::SetSentiWords({"bad"});
	EXPECT_EQ(Load(201).MyName, "Ann the ***");

	Online::LogIn(game, 0, "ben");
	Facade::updateNickName("Ann the bad");
	Report(201, 3);
	EXPECT_EQ(Read("ShowHintInfoPanel/Desc"), Word(1213) + Word(1341));
	LoadRankInfo list = Load(201);
	EXPECT_EQ(list.MyRank, 2);
	EXPECT_EQ(list.NowRankList[0]["nickName"].AsText(), "Ann the bad");
}

TEST_F(NetRanks, EnteringAGameLoadsBossAndArenaUnnoticed) {
	Online::Do("expire");
	Online::Do("spoil /pay/consumeGoods late 5");
	Facade::GetRankList(101);
	Facade::GetRankList(102);
	Pay(1, {});
	game.Pass(1);
	EXPECT_EQ(FileSaveData::Me->ThisBossOfWorld->HaveFightTimes, 3);
	EXPECT_EQ(PlayerData::Me->LoadRankDic[102]->LastMyName, "Castaway1");
	EXPECT_FALSE(BackpackModule::GetProp(505, 16004)) << "no empty stack of coins";
	EXPECT_TRUE(IsOpen("LoadingPanel")) << "it is the payment's";
}

TEST_F(NetRanks, AnAnswerWithoutItsListChangesNothing) {
	Online::Do("spoil /match/getCurRank code 10000");
	EXPECT_EQ(Load(102).GetRankListTime, 0);
	Online::Do("spoil /match/getLastRank code 500");
	EXPECT_GT(Load(102).GetRankListTime, 0);
}

TEST_F(NetRanks, ScoresThatComeDuringAReportKeepWaiting) {
	auto &waiting = PlayerData::Me->RankInfoList;
	waiting.clear();
	Wait(201, 5), Wait(202, 2);
	Online::Do("spoil /match/reportScoreList code 500");
	Facade::reportAllScore();
	game.Pass(0.1);
	ASSERT_EQ(waiting.size(), 2u);

	Facade::reportAllScore();
	Facade::reportAllScore();
	waiting[0]->score += 4;
	Wait(300, 9);
	game.Pass(0.1);
	ASSERT_EQ(waiting.size(), 2u);
	EXPECT_EQ(waiting[0]->score, 4);
	Facade::reportAllScore();
	game.Pass(0.1);
	EXPECT_TRUE(waiting.empty());
	EXPECT_EQ(Load(201).FightGrades, 9);
	EXPECT_EQ(Load(202).FightGrades, 2);
}

} // namespace
