/*
 * Fights many simulated battles to check that each line-up of monsters suits the team it is meant
 * for. Field builds a team and leaves its fight data in data, and Wins lets that team meet a
 * line-up under a row of seeds and returns the percentage won. Field therefore has to come before
 * Wins, and its team stays until the next Field. Tests walk through the tables, so new rows are
 * checked as well. Where a line-up is meant for a stronger team, the weak one has to lose most of
 * its fights.
 */
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "tables/crack_def.h"
#include "tables/group_chapters_def.h"
#include "tables/group_layers_def.h"
#include "tables/group_monster_grow.h"
#include "tables/home_test.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"
#include "tests/game/fight/campaign/Campaigner.h"

#include <algorithm>
#include <gmock/gmock.h>

namespace {

constexpr int Snake = 11006, Mongoose = 11004, Owlet = 11034, Booby = 11031;

class CampaignBalance : public testing::Test, public Campaigner {
protected:
	/// So many pets of a usual collection at that level, arranged automatically. The hero has no weapon.
	void Field(int pets, int level, int chapter) {
		// The order matters: a team of two is Dog and Boarlet, and larger ones add to them. There
		// are eight entries, so pets must not be more than 8.
		constexpr int Collection[] = {Dog, Boarlet, Gull, Snake, Mongoose, Booby, Pangolin, Owlet};
		PlayerData::GetPetHouse().clear();
		for (int i = 0; i < pets; i++) AddPet(Collection[i], level);
		PlayerData::GetHero()->StrengthenLv = level / 2;
		NewFightTowerModule::Ladder().NowChapter = chapter;
		auto screen = Open<NewFightSquarePanel>();
		screen->Init(FirstLayer);
		screen->OnClickSquareBtn();
		// The data is shared, so it outlasts the panel that is closed next.
		data = screen->newFightData;
		LoadPanel::ClosePanel(screen->node);
	}
	/// In percent.
	int Wins(int gather, int fights = 16, float factor = 1) {
		int wins = 0;
		// The seeds are 1 to fights, so a repeated call meets the same ones.
		for (int seed = 1; seed <= fights; seed++) {
			// The monsters are set up anew for each fight. The third factor is held at 1 at most,
			// while the other two may grow.
			NewFightTypeModule::InitMonsterUnit_2(*data, gather, {factor, factor, std::min(factor, 1.0f)}, -1);
			FightSimulation fight(data, NewFightType::推塔, 0, 0, seed);
			fight.Run();
			wins += fight.FightResult == FightSimulation::Won;
		}
		// Whole percent, rounded down: of 16 fights, 14 won give 87 and 13 give 81, so a bound of
		// 85 asks for 14. With 4 fights, at most 25 allows a single win.
		return wins * 100 / fights;
	}
	/// The team that a layer, counted from 0, is made for.
	void FieldFor(int layer) {
		// Layer 0 has one pet and layers 1 to 5 have two, at level 0. Layer 6 gets 6 / 6 + 3 = 4
		// pets of level 8 in chapter 2, and layer 29 gets 7 of level 54 in chapter 5.
		layer < 6 ? Field(layer == 0 ? 1 : 2, 0, 1) : Field(layer / 6 + 3, 2 * layer - 4, layer / 6 + 1);
	}
	// Level 102 gets five pets of level 20, and each further one ten levels more.
	void FieldForCrack(int level) { level == 101 ? Field(2, 0, 5) : Field(5, (level - 100) * 10, 5); }

	std::shared_ptr<NewFightData> data;
};

} // namespace

TEST_F(CampaignBalance, EachLayerFallsToItsTeamAndTheLaterOnesNotToTheFirstTeam) {
	int number = 0, lastID = 0;
	for (const auto &chapter : CSV::group_chapters_def::ms_table)
		for (int id : chapter.layers()) {
			SCOPED_TRACE(id);
			// Compares with the id before and stores the new one in the same step; the ids have to
			// rise across chapters too.
			EXPECT_GT(id, std::exchange(lastID, id));
			EXPECT_FALSE(CSV::instance_event_def::Find(id));
			int gather = CSV::group_layers_def::Get(id)->monster_gather_id();
			FieldFor(number++);
			EXPECT_GE(Wins(gather), chapter.id() == 1 ? 85 : 50);
			Field(2, 0, chapter.id());
			// The first chapter is left out because a team of two is what most of its layers are
			// made for.
			if (chapter.id() > 1) EXPECT_LE(Wins(gather, 4), 25);
		}
	EXPECT_EQ(number, 30);
}

TEST_F(CampaignBalance, TheClueInTheCrackNeedsNoRaisedCompanions) {
	for (const auto &level : CSV::crack_def::ms_table) {
		SCOPED_TRACE(level.id());
		FieldForCrack(level.id());
		EXPECT_GE(Wins(level.monster_gather_id()), level.id() == 101 ? 85 : 50);
		Field(2, 0, 5);
		if (level.id() > 101) EXPECT_LE(Wins(level.monster_gather_id(), 4), 25);
	}
}

/// For whoever changes a line-up: by how much its factors could grow until its team wins only 85 fights of 100.
TEST_F(CampaignBalance, DISABLED_PrintsTheRoomOfEachLineUp) {
	// Runs only when disabled tests are asked for. The first 30 rounds are the layers, with
	// line-ups 1 to 30; rounds 30 to 34 are the levels of the crack, 71 + 30 = 101 up to 105.
	for (int i = 0; i < 35; i++) {
		int gather = i < 30 ? i + 1 : 71 + i;
		i < 30 ? FieldFor(i) : FieldForCrack(gather);
		// Halves the range by ratio and not by difference, the first try being the root of 0.15 *
		// 6, about 0.95. After eight steps the two ends lie about 1.5 percent apart, and low is
		// the highest factor found that still won.
		float low = 0.15f, high = 6;
		for (int step = 0; step < 8; step++)
			(Wins(gather, 20, std::sqrt(low * high)) >= 85 ? low : high) = std::sqrt(low * high);
		printf("line-up %d: %.2f\n", gather, low);
	}
}

TEST_F(CampaignBalance, ThePacksOfTheValleyFallToAHeroWithTwoCompanions) {
	Field(2, 0, 5);
	int packs = 0;
	for (const auto &monster : CSV::monster_def::ms_table) {
		if (monster.monster_gather_id() == 0) continue;
		packs++;
		EXPECT_GE(Wins(monster.monster_gather_id()), 85) << monster.id();
	}
	// Without the count, the loop would also pass if it had found no pack at all.
	EXPECT_EQ(packs, 5);
	EXPECT_GE(Wins(CSV::home_test::Get(3)->test_monster_id()), 85) << "the egg's last stage";
	for (const auto &boss : CSV::group_monster_grow::ms_table)
		EXPECT_GE(Wins(boss.monster_gather_id()), 70) << boss.id();
}

TEST_F(CampaignBalance, WhoLivesOnTheCausewayFallsToAHeroWithTwoCompanions) {
	constexpr int Causeway = 100050, Fight = 1;
	Field(2, 0, 5);
	int packs = 0;
	for (const auto &event : CSV::survive_instance_event::ms_table) {
		if (event.survive_instance_id() != Causeway || event.event_type() != Fight) continue;
		packs++;
		// The event names a monster row, and that row holds the line-up.
		EXPECT_GE(Wins(CSV::survive_monster_def::Get(event.event_target())->monster_type_para()), 85) << event.id();
	}
	EXPECT_EQ(packs, 2);
}

/// The snowman's stages ask for more companions, and better ones, each day.
TEST_F(CampaignBalance, TheWinterThatStayedSuitsWhoComesEarlyAndWhoWaits) {
	constexpr int Winter = 100000, Fight = 1, Boss = 9;
	// One team for each boss, in the order in which the bosses stand in the table.
	constexpr struct {
		int pets, level;
	} Teams[] = {{2, 0}, {3, 4}, {4, 10}, {5, 20}, {5, 30}};
	auto gather = [](const CSV::survive_instance_event &event) {
		return CSV::survive_monster_def::Get(event.event_target())->monster_type_para();
	};
	int packs = 0;
	size_t stage = 0;
	for (const auto &event : CSV::survive_instance_event::ms_table) {
		if (event.survive_instance_id() != Winter) continue;
		SCOPED_TRACE(event.id());
		if (event.event_type() == Fight) {
			packs++;
			Field(2, 0, 5);
			EXPECT_GE(Wins(gather(event)), 85);
		} else if (event.event_type() == Boss) {
			// Stops the test before a sixth boss would read past the teams.
			ASSERT_LT(stage, std::size(Teams));
			Field(Teams[stage].pets, Teams[stage].level, 5);
			EXPECT_GE(Wins(gather(event)), 70);
			// From the third stage on, a team of two may win at most 2 of 8 fights.
			if (stage > 1) {
				Field(2, 0, 5);
				EXPECT_LE(Wins(gather(event), 8), 25);
			}
			stage++;
		}
	}
	EXPECT_EQ(packs, 5);
	EXPECT_EQ(stage, std::size(Teams));
}
