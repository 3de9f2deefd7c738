/*
 * Reports tile challenges to the test service and checks what its judgement leaves behind: the
 * verdict, the island's owner, the record, the counter and the bounty. Begin asks for an island,
 * passes the answer to the island and then to the fight; Report or DataReporting sends how long
 * that fight took. A fight stays open until the service has judged it, even over a restart, and is
 * closed afterwards, so another verdict needs another Begin.
 */
#include "game/items/BackpackModule.h"
#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/net/requests/Payload.h"
#include "game/save/TimeSystem.h"
#include "tables/drop_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/InGame.h"

#include <gmock/gmock.h>

using namespace IslandsPlunder;
using Verdict = ElimimateFightData::Verdict;
using Plunder = ::IslandsPlunder::IslandsPlunder;

namespace {

/// What the service says to a run, and what the player gets for it.
class TileReport : public LoggedInGame {
protected:
	// Row 3 of these waters is the island that the commands to the service call 1000003.
	static constexpr int Waters = Plunder::SpecialChannelID * 1000;

	void SetUp() override {
		LoggedInGame::SetUp();
		Move(0);
		Online::Await([](auto done) { Plunder::Instance->GetAllInfo(1, Plunder::SpecialChannelID, done); });
	}
	// Both clocks have to agree, and the service's counts in milliseconds. Move(0) merely sets the
	// one by the other.
	static void Move(double seconds) {
		Later(seconds);
		TimeSystem::Me().SetServerTime(Clock::Date() * 1000);
	}
	/// Begins a challenge. The code of the answer.
	std::string Begin(int row, ChallengeType type = ChallengeType::TileAttack) {
		Json pets = Json::Parse("[1, 2, 3, 4, 5]").value();
		auto occupy = [=](auto done) { Plunder::Instance->OccupyIsland(Waters + row, type, pets, done); };
		Json answer = Online::Await(occupy).value_or(Json());
		auto island = Plunder::Instance->Find(Waters + row);
		// The fight is set up from the island, so the island must have taken the answer before.
		Plunder::Instance->Take(*island, answer);
		ElimimateFightData::Instance->InitElimimateIslanderData(island);
		ElimimateFightData::Instance->Reset(NetServices::Payload::Unquoted(answer["monsterInfo"]));
		return NetServices::CodeOf(answer);
	}
	/// Reports that it took so long.
	std::pair<Verdict, std::string> Report(double seconds) {
		auto fight = ElimimateFightData::Instance;
		fight->StartTime = 100;
		fight->EndTime = 100 + seconds;
		Verdict verdict{};
		auto report = [&](auto done) {
			fight->DataReporting([&verdict, done](Verdict judged, const Json &answer) {
				verdict = judged;
				done(answer);
			});
		};
		// The braces are evaluated from left to right, but pair takes verdict by reference, so it
		// is read after Await has let the callback set it. A copy made here would still be the
		// empty verdict.
		return {verdict, NetServices::CodeOf(Online::Await(report, 140).value_or(Json()))};
	}
	/// It goes out twice.
	static void SpoilReport() {
		for (int i = 0; i < 2; i++) Online::Do("spoil /match/reportThreeConsumerIslandChallengeResult code 500");
	}
	static const IslandsPlunderRecord &LastRecord() { return *Plunder::Instance->islandsPlunderRecordList.back(); }
};

using Result = std::pair<Verdict, std::string>;

TEST_F(TileReport, AFreeIslandIsHisAndCountsOnce) {
	Online::Do("island 1000003 leave");
	ASSERT_EQ(Begin(3), "10000");
	EXPECT_EQ(ElimimateFightData::Instance->MonsterCamps.size(), 5u);
	EXPECT_FALSE(ElimimateFightData::Instance->elimimateIslanderData.IsHaveIslander) << "only he fights for it";
	Online::Lose("/match/reportThreeConsumerIslandChallengeResult");
	EXPECT_EQ(Report(300).first, Verdict::Unheard);
	SpoilReport();
	EXPECT_EQ(Report(300).first, Verdict::Unheard) << "the service could not judge it";
	// Neither the lost report nor the spoiled one closed the fight, so the same run can still be
	// won, and the counter rises once.
	EXPECT_EQ(Report(300), Result(Verdict::Won, "20000"));
	EXPECT_EQ(Plunder::Instance->occupyIslandTimes, 1);
	EXPECT_EQ(LastRecord().recordType, IslandsPlunderRecord::Attack);
	EXPECT_EQ(LastRecord().result, 1);
	EXPECT_TRUE(Plunder::Instance->Find(Waters + 3)->IsOwn());
	EXPECT_EQ(Report(301).first, Verdict::Refused) << "that fight is over";
	EXPECT_EQ(Plunder::Instance->occupyIslandTimes, 1);
}

TEST_F(TileReport, AKillBeforeTheAnswerCostsNoBounty) {
	// Least and most are both 7, so a gain of exactly 7 shows that the bounty came once, also
	// after the second visit.
	ChangedRows bounties(CSV::drop_def::ms_table, R"([{"id": 400161, "item_type": [1], "item_id": [10002],
		"min_item_num": [7], "max_item_num": [7], "min_rand_pos": [0], "max_rand_pos": [10000]}])");
	int before = BackpackModule::GetPropNum(1, 10002);
	Online::Do("island 1000003 leave");
	ASSERT_EQ(Begin(3), "10000");
	Online::Do("spoil /match/reportThreeConsumerIslandChallengeResult late 5");
	ElimimateFightData::Instance->StartTime = 100;
	ElimimateFightData::Instance->EndTime = 400;
	ElimimateFightData::Instance->DataReporting([](Verdict, const Json &) {});
	// The report is on its way while its answer is held back, so the kill falls between the two.
	game.Pass(0.1);
	SlotSave::End();
	Kill();
	for (int visit = 0; visit < 2; visit++) {
		Plunder::Instance->UpateIslands();
		Online::Await([](auto done) { Plunder::Instance->GetAllInfo(1, Plunder::SpecialChannelID, done); });
		EXPECT_TRUE(Plunder::Instance->Find(Waters + 3)->IsOwn());
		EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), before + 7);
	}
}

TEST_F(TileReport, AKillCostsNoRunThatTheServiceCouldNotJudge) {
	Online::Do("island 1000003 leave");
	ASSERT_EQ(Begin(3), "10000");
	SpoilReport();
	EXPECT_EQ(Report(300).first, Verdict::Unheard);
	SlotSave::End();
	Kill();
	// The report is spoiled once more after the restart, which is why there are two visits: the
	// run must still come to its verdict, and to a single record.
	SpoilReport();
	for (int visit = 0; visit < 2; visit++) {
		Plunder::Instance->UpateIslands();
		Online::Await([](auto done) { Plunder::Instance->GetAllInfo(1, Plunder::SpecialChannelID, done); });
	}
	ASSERT_TRUE(Plunder::Instance->Find(Waters + 3));
	EXPECT_TRUE(Plunder::Instance->Find(Waters + 3)->IsOwn());
	ASSERT_EQ(Plunder::Instance->islandsPlunderRecordList.size(), 1u);
	EXPECT_EQ(LastRecord().result, 1);
}

TEST_F(TileReport, OnlyWhoIsFasterTakesAnIsland) {
	Online::Do("island 1000003 raid");
	EXPECT_EQ(Begin(3), "17707") << "it is protected";
	ASSERT_EQ(Begin(3, ChallengeType::TileCandidate), "10000");
	EXPECT_EQ(Report(1), Result(Verdict::Won, "40000"));
	EXPECT_FALSE(ElimimateFightData::Instance->elimimateIslanderData.IsHaveIslander)
	    << "a place in a queue beats nobody";
	EXPECT_EQ(LastRecord().recordType, IslandsPlunderRecord::Queue);

	Online::Do("island 1000004 raid");
	// Straight after a raid the attack on island 3 was refused with 17707; 45 minutes after
	// another raid, the attack on island 4 is let through.
	Move(45 * 60);
	ASSERT_EQ(Begin(4), "10000");
	// A reference into the shared fight, so after the next Begin and Report it shows what they
	// have left there.
	auto &holder = ElimimateFightData::Instance->elimimateIslanderData;
	EXPECT_TRUE(holder.IsHaveIslander);
	EXPECT_EQ(holder.LineUpPets.size(), 5u);
	EXPECT_GT(holder.Time, 1000) << "which the settlement names";
	EXPECT_FALSE(holder.elimimateRoundDatas.empty());
	EXPECT_EQ(Report(3000), Result(Verdict::Lost, "17746"));
	EXPECT_EQ(LastRecord().result, 2);
	ASSERT_EQ(Begin(4), "10000");
	EXPECT_EQ(Report(1), Result(Verdict::Won, "30000"));
	EXPECT_GT(LastRecord().loss, 0) << "half of what he had";
	EXPECT_FALSE(LastRecord().nickname.empty());
	EXPECT_EQ(holder.IslanderName, LastRecord().nickname) << "whom he has beaten";
}

} // namespace
