/*
 * Fights seven bosses ten times each with fixed gear and one companion, and expects at least half
 * of the fights to be won. Hero, pet and the list of killed bosses are shared by all fights, so
 * they are put back before each one.
 */
#include "game/world/WorldRecords.h"
#include "game/world/places/bosses/Bosses.h"
#include "tests/game/fight/encounters/Arena.h"

namespace {

/// With the game's own rows, not those of the arena.
class ChainBosses : public Arena {
protected:
	void SetUp() override {
		PlayingTest::SetUp();
		game.Begin("ashore");
	}
};

TEST_F(ChainBosses, FallToTheGearOfTheirTime) {
	constexpr int Cutlass = 1051, Jerkin = 3021, BestMaul = 1063, BestJerkin = 3023, Companion = 11001, Tries = 10;
	struct Case {
		int boss, weapon, armour;
	};
	auto pet = TakePet(Companion);
	for (auto [boss, weapon, armour] : {Case{1000, Cutlass, Jerkin},
	                                    {1001, Cutlass, Jerkin},
	                                    {1011, Cutlass, Jerkin},
	                                    {1013, BestMaul, BestJerkin},
	                                    {1014, BestMaul, BestJerkin},
	                                    {1015, BestMaul, BestJerkin},
	                                    {1016, BestMaul, BestJerkin}}) {
		int wins = 0;
		for (int i = 0; i < Tries; i++) {
			Wear(weapon, 100);
			Wear(armour, 100);
			// Wounds, health and the pet's state would otherwise carry over and make later tries
			// harder. The pet's health is taken from a newly made one of its kind.
			TheHero().inner_injury = TheHero().outer_injury = 0;
			TheHero().Hp = Hero::GetHeroAttrib(1, true);
			pet->Hp = PetData::CreatPet(Companion)->Hp;
			pet->FoodValue = 200;
			// A boss stays on this list once beaten. Left uncleared, one win would count again in
			// each later try.
			Explored().KillBossID.clear();
			Fight({.monster = Bosses::Create(boss)});
			wins += WorldRecords::IsKilled(boss);
			LoadPanel::ClearPanel();
		}
		EXPECT_GE(wins, Tries / 2) << boss;
	}
}

} // namespace
