/*
 * Checks how a tile challenge for an island is fought: which camps stand there, what a played
 * board is worth to each companion, whom he hits, and how companions are called and lined up. The
 * tests work on two shared objects, the fight and the companions' house, so each sets up the part
 * it relies on. InitElimimateIslanderData goes before Reset, because the monsters' health takes
 * the island's multiple. PlayRun joins board, strength and fight into whole runs, whose length the
 * last test holds to a range.
 */
#include "engine/base/Random.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/tiles/TileStrength.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/island_def.h"
#include "tables/island_triple_monster_camp_def.h"
#include "tables/island_triple_pet_def.h"
#include "tables/remove_card_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/modes/islands/SpecialWaters.h"
#include "tests/game/modes/minigames/TilePlayer.h"

#include <gmock/gmock.h>
#include <numeric>

using namespace IslandsPlunder;
using testing::ElementsAre;

namespace {

class TileChallenge : public testing::Test {
protected:
	Game game;
	static constexpr auto fight = ElimimateFightData::Instance;
	static constexpr auto pets = IslandEliminateData::Instance;

	void SetUp() override { game.Begin("ashore"); }
	void Stand(std::initializer_list<int> places) {
		fight->MonsterHps = {};
		for (int place : places) fight->MonsterHps[size_t(place)] = 100;
	}
};

// Places 0 and 2 form the first pair, 1 and 3 the next, and 4 stands last. Companions 0, 2 and 3
// prefer the first of a pair, 1 and 4 the second, but they turn to the partner when their own
// choice is dead. So {0, 1, 4} gives 0 five times: 2 is gone, yet nobody goes on to 1 while 0
// lives.
TEST_F(TileChallenge, TheFrontPairIsAttackedFirst) {
	struct Case {
		std::initializer_list<int> standing;
		std::vector<int> targets;
	};
	for (const Case &each :
	     {Case{{0, 1, 2, 3, 4}, {0, 2, 0, 0, 2}}, Case{{0, 1, 4}, {0, 0, 0, 0, 0}}, Case{{2, 3, 4}, {2, 2, 2, 2, 2}},
	      Case{{1, 3, 4}, {1, 3, 1, 1, 3}}, Case{{3, 4}, {3, 3, 3, 3, 3}}, Case{{4}, {4, 4, 4, 4, 4}}}) {
		Stand(each.standing);
		for (int pet = 0; pet < 5; pet++) EXPECT_EQ(fight->GetAttTarget(pet), each.targets[size_t(pet)]);
	}
}

TEST_F(TileChallenge, AttributesHitEachOtherDifferently) {
	struct Case {
		int attacker, defender;
		float factor;
	};
	// The factor depends on who attacks: 2 on 3 gives 1.2, but 3 on 2 gives 0.8. The floats are
	// compared exactly, so a result that merely comes close fails.
	for (auto [attacker, defender, factor] :
	     {Case{2, 3, 1.2f}, Case{3, 4, 1.2f}, Case{4, 2, 1.2f}, Case{3, 2, 0.8f}, Case{5, 1, 0.7f}, Case{1, 5, 1.3f},
	      Case{1, 2, 1}, Case{2, 1, 1.1f}, Case{4, 5, 0.9f}, Case{6, 1, 1}, Case{1, 0, 1}})
		EXPECT_EQ(ElimimateFightData::RestraintRelationship(attacker, defender), factor) << attacker << defender;
}

TEST_F(TileChallenge, TheServiceChoosesTheCampsAndWhatIsMissingIsDrawn) {
	ChangedRows monsters(CSV::island_triple_monster_camp_def::ms_table, R"([
		{"id": 9001, "round_number": 1, "monster_slot": [708503, 0, 708505], "monster_hp_multiple": 2.55,
			"monster_body_multiple": [1, 1, 1]}])");
	ChangedRows island(CSV::island_def::ms_table, R"([{"id": 999, "island_hp_multiple": 1.5}])");
	fight->InitElimimateIslanderData(FreeIsland(999));
	// The keys count rounds from 1 while MonsterCamps counts from 0, and a camp may come as a
	// number or as text. Rounds 3 to 5 are absent and get drawn, which still makes five camps.
	fight->Reset(
	    Json::Parse(R"({"1": {"camp": 9001, "monster_attribute": {"708503": 4}}, "2": {"camp": "708511"}})").value());
	ASSERT_EQ(fight->MonsterCamps.size(), 5u);
	EXPECT_EQ(fight->GetCampID(), 9001);
	EXPECT_EQ(fight->MonsterCamps[1][0].CampID, 708511);
	auto &camp = fight->GetCampMonsterData();
	ASSERT_EQ(camp.size(), 2u);
	EXPECT_EQ(camp[0].AttribType, 4);
	EXPECT_EQ(camp[1].Index, 2) << "places stay empty";
	EXPECT_EQ(camp[1].AttribType, 1) << "it has one of its own";
	// The products are 344.25 and 573.75; the fraction is dropped, not rounded.
	EXPECT_THAT(fight->MonsterHps, ElementsAre(344, 0, 573, 0, 0)) << "90 and 150, times 2.55, times 1.5";
	EXPECT_EQ(fight->MonsterResidueHp(), fight->MonsterMaxHp());

	// The blow is larger than the 344 that are left, so health stops at 0 and MonsterResidueHp
	// falls by 344, while the statistics keep the full 1000.
	fight->DeleteMonsterHp(0, 1000);
	EXPECT_EQ(fight->MonsterHps[0], 0);
	EXPECT_EQ(fight->DamageStatistics, 1000) << "all of it counts";
	EXPECT_EQ(fight->MonsterResidueHp(), fight->MonsterMaxHp() - 344);
	EXPECT_FALSE(fight->CampIsDead());
	fight->DeleteMonsterHp(2, 573);
	EXPECT_TRUE(fight->CampIsDead());
	for (int next = 1; next < 5; next++) EXPECT_TRUE(fight->AddCampIndexNum());
	EXPECT_FALSE(fight->AddCampIndexNum());
	EXPECT_EQ(fight->MonsterResidueHp(), 0);

	fight->Reset({});
	EXPECT_EQ(fight->MonsterCamps.size(), 5u) << "an answer without camps";
}

TEST_F(TileChallenge, AHolderWithoutARunShowsNobodyElsesCompanions) {
	auto held = HeldIsland();
	fight->InitElimimateIslanderData(held);
	EXPECT_EQ(fight->elimimateIslanderData.LineUpPets.size(), 5u);
	EXPECT_THAT(fight->elimimateIslanderData.elimimateRoundDatas, ElementsAre(0.75f, 0.25f));
	// The same object is filled a second time, so companions and rounds from the first call must
	// be cleared when the island brings none.
	held->stageData = {};
	fight->InitElimimateIslanderData(held);
	EXPECT_TRUE(fight->elimimateIslanderData.IsHaveIslander);
	EXPECT_TRUE(fight->elimimateIslanderData.LineUpPets.empty());
	EXPECT_TRUE(fight->elimimateIslanderData.elimimateRoundDatas.empty());
	held->plunderUserID = Island::Nobody;
	held->occupyingUserID = 8;
	fight->InitElimimateIslanderData(held);
	EXPECT_TRUE(fight->elimimateIslanderData.IsHaveIslander) << "somebody fights for it";
}

TEST_F(TileChallenge, BoardsAndTimesBelongToTheCamps) {
	// island_round_time runs through the first list and then the second: 40 and 45 belong to
	// 708511 and 708513, and 55 to 708519. Nothing is left for 708521, and 1 is in neither list,
	// so both get 30 seconds.
	ChangedRows island(CSV::island_def::ms_table, R"([{"id": 999, "island_triple_level1": [708511, 708513],
		"island_triple_level2": [708519, 708521], "island_round_time": [40, 45, 55]}])");
	fight->InitElimimateIslanderData(FreeIsland(999));
	fight->CampIndex = 3;
	EXPECT_THAT(fight->GetElimimateLevelID(), testing::AnyOf(708511, 708513));
	fight->CampIndex = 4;
	EXPECT_THAT(fight->GetElimimateLevelID(), testing::AnyOf(708519, 708521));
	for (auto [level, seconds] : {std::pair(708511, 40), {708513, 45}, {708519, 55}, {708521, 30}, {1, 30}})
		EXPECT_EQ(fight->GetElimimateLimitTime(level), seconds) << level;
}

TEST_F(TileChallenge, ClearedSetsAndTimeMakeTheirCompanionsStronger) {
	ThreeConsumerGames::ThreeConsumerBase board(708511);
	board.CreateLevel();
	TileStrength strength;
	std::vector<int> faces(13);
	std::iota(faces.begin(), faces.end(), 1);
	strength.InitCardColor(faces);
	std::vector<int> shares(5);
	for (int face : faces) shares[size_t(strength.PetOf(face))]++;
	EXPECT_THAT(shares, ElementsAre(3, 3, 3, 2, 2));
	EXPECT_EQ(strength.PetOf(99), -1);

	strength.InitCardColor(board.AllCardIDs);
	int face = board.AllCardIDs[0], pet = strength.PetOf(face), other = (pet + 1) % 5;
	// Each pass takes one unused card of the face, so the third completes a set that Expunged can
	// clear. The companion who owns the face rises to 1.3, and his neighbour stays at 1.
	for (int taken = 0; taken < 3; taken++)
		for (auto &card : board.PileOfCards.All())
			if (!card->IsUse && card->CardID == face) {
				board.PutInSlot(card);
				board.Expunged(face);
				break;
			}
	EXPECT_EQ(strength.GetExpungedColorIntegration(pet, board), 1.3f);
	EXPECT_EQ(strength.GetExpungedColorIntegration(other, board), 1);
	// 18 seconds over five companions are 3 each with 3 left over, so three of them get 4. The
	// test counts the shares because it does not fix who gets more. A share is added to the
	// factor: 1 + 4 = 5 without a set.
	strength.AddTime(18);
	auto time = strength.TimeAddIntegration();
	EXPECT_EQ(std::ranges::count(time, 4), 3);
	EXPECT_EQ(std::ranges::count(time, 3), 2);
	EXPECT_EQ(strength.GetExpungedColorIntegration(other, board), 1 + float(time[size_t(other)]));
}

// Companions

TEST_F(TileChallenge, ThreeApplyADayAndOneCanBeCalled) {
	auto &hero = *PlayerData::GetHero();
	EXPECT_THAT(pets->PetHouse, ElementsAre(1, 2, 3, 4, 5));
	pets->ResetCallPetByTime();
	ASSERT_EQ(pets->GetCallPetCount(), 3);
	for (int id : pets->CallList) EXPECT_FALSE(pets->PetIsInHouse(id));
	EXPECT_EQ(pets->GetCallPetIDByIndex(3), 0);

	hero.Gold = 999;
	int wanted = pets->GetCallPetIDByIndex(1);
	EXPECT_FALSE(pets->CallPet(1) || pets->BuyOtherCards());
	EXPECT_EQ(hero.Gold, 999);
	// One redraw and one call together use up the 2000. A redraw needs an opened card and closes
	// it again, and the id at index 1 is read anew afterwards because the cards may have changed.
	hero.Gold = 2000;
	EXPECT_FALSE(pets->BuyOtherCards()) << "no card lies open";
	pets->AddUnLockCallCards(1);
	EXPECT_TRUE(pets->BuyOtherCards());
	EXPECT_FALSE(pets->CardIsUnLock(1));
	wanted = pets->GetCallPetIDByIndex(1);
	EXPECT_TRUE(pets->CallPet(1));
	EXPECT_EQ(hero.Gold, 0);
	EXPECT_TRUE(pets->PetIsInHouse(wanted) && pets->IsDraw);
	hero.Gold = 1000;
	EXPECT_FALSE(pets->CallPet(1)) << "he is here already";
	EXPECT_EQ(hero.Gold, 1000);

	pets->ResetCallPetByTime();
	EXPECT_TRUE(pets->IsDraw) << "the day is the same";
	pets->CallUpdateDay--;
	pets->ResetCallPetByTime();
	EXPECT_FALSE(pets->IsDraw);
	for (auto &pet : CSV::island_triple_pet_def::ms_table)
		if (pet.id() != 9) pets->AddPetToHouse(pet.id());
	pets->ResetCallList();
	// Everybody but 9 now lives in the house. If 9 was the one called above, nobody is left to
	// apply.
	EXPECT_EQ(pets->GetCallPetCount(), pets->PetIsInHouse(9) ? 0 : 1);
	EXPECT_FALSE(pets->BuyOtherCards()) << "there are none";
	EXPECT_EQ(hero.Gold, 1000);
}

TEST_F(TileChallenge, FivePlay) {
	EXPECT_FALSE(pets->LineUpIsEnough());
	for (int id : {3, 1, 4, 2, 5}) EXPECT_TRUE(pets->AddLineup(id));
	EXPECT_FALSE(pets->AddLineup(6));
	EXPECT_TRUE(pets->LineUpIsEnough());
	// The gap stays where it was and the next companion fills it. Later ones must not move up,
	// because the place decides whom a companion attacks.
	pets->DeleteLineUpByIndex(2);
	EXPECT_FALSE(pets->PetIsLineUp(4) || pets->LineUpIsEnough());
	EXPECT_TRUE(pets->AddLineup(6));
	EXPECT_THAT(pets->Lineup, ElementsAre(3, 1, 6, 2, 5));
}

// The game's own rows

/// One of each attribute is there from the start, and each camp has a choice.
TEST_F(TileChallenge, TheTablesHaveWhatTheRulesNeed) {
	std::vector<int> attributes, camps(6);
	for (int id : pets->PetHouse) attributes.push_back(CSV::island_triple_pet_def::Get(id)->pet_attribute());
	EXPECT_THAT(attributes, testing::UnorderedElementsAre(1, 2, 3, 4, 5));
	for (auto &camp : CSV::island_triple_monster_camp_def::ms_table) {
		camps[size_t(camp.round_number())]++;
		EXPECT_LE(camp.monster_slot().size(), 5);
	}
	for (size_t round = 1; round <= 5; round++) EXPECT_GE(camps[round], 2);
	int islands = 0;
	for (auto &row : CSV::island_def::ms_table) {
		SCOPED_TRACE(row.id());
		islands++;
		int first = row.island_triple_level1().size(), last = row.island_triple_level2().size();
		EXPECT_TRUE(first > 0 && last > 0 && row.island_hp_multiple() > 0);
		EXPECT_EQ(row.island_round_time().size(), first + last);
	}
	EXPECT_EQ(islands, 12);
}

/// A plain player with the first companions needs four to six minutes, when he takes a card in a little more than a
/// second. Returns seconds.
double PlayRun(double secondsForACard) {
	auto fight = ElimimateFightData::Instance;
	auto pets = IslandEliminateData::Instance;
	constexpr double Banners = 5.3, Blow = 0.7, NextCamp = 2;
	double seconds = 0;
	// The bound ends a run whose companions are too weak. It lies far above the limits of the
	// test, so such a run counts as a very slow one.
	while (seconds < 1800) {
		int level = fight->GetElimimateLevelID(), limit = fight->GetElimimateLimitTime(level);
		ThreeConsumerGames::ThreeConsumerBase board(level);
		board.CreateLevel();
		TileStrength strength;
		strength.InitCardColor(board.AllCardIDs);
		double passed = 0;
		for (; !board.IsWin() && !board.IsFail() && passed < limit; passed += secondsForACard) {
			auto card = ChooseCard(board);
			board.PutInSlot(card);
			board.Expunged(card->CardID);
			board.CheckCardIsLook();
		}
		// Leaving the loop without a failure and before the limit means that the board was
		// cleared, and spare time is a gain only then. With 40 allowed and 20.4 passed it is 40 -
		// 20 = 20.
		if (!board.IsFail() && passed < limit) strength.AddTime(limit - int(passed));
		seconds += passed + Banners;
		// The companions strike after every board, cleared or not. The target is asked for before
		// each blow, since the blow before may have killed it or brought up the next camp, which
		// the remaining places then strike.
		for (int place = 0; place < 5; place++, seconds += Blow) {
			auto *pet = pets->LineUpPet(place);
			int target = fight->GetAttTarget(place);
			float factor =
			    fight->RestraintRelationship(pet->pet_attribute(), fight->GetMonsterData(target)->AttribType);
			float power = strength.GetExpungedColorIntegration(place, board) * float(pet->pet_damage());
			fight->DeleteMonsterHp(target, int(factor * power));
			if (!fight->CampIsDead()) continue;
			if (!fight->AddCampIndexNum()) return seconds;
			seconds += NextCamp;
		}
	}
	return seconds;
}

TEST_F(TileChallenge, ARunTakesFourToSixMinutes) {
	pets->Lineup = {1, 2, 3, 4, 5};
	for (auto &row : CSV::island_def::ms_table) {
		std::vector<double> runs;
		// The seeds 0 to 40 make the runs repeatable and are set before Reset draws the camps.
		// Once sorted, runs[20] is the median with 20 on each side, and runs[38] leaves out the
		// two slowest.
		for (int run = 0; run < 41; run++) {
			Random::Seed(uint64_t(run));
			fight->InitElimimateIslanderData(FreeIsland(row.id()));
			fight->Reset({});
			runs.push_back(PlayRun(1.2));
		}
		std::ranges::sort(runs);
		RecordProperty("island " + AsText(row.id()), Fixed(runs[20], 0));
		EXPECT_GE(runs[20], 4 * 60) << row.id();
		EXPECT_LE(runs[20], 6 * 60) << row.id();
		EXPECT_LE(runs[38], 12 * 60) << "with bad luck, on " << row.id();
	}
}

} // namespace
