/*
 * Gives monsters one talent at a time, or two together, and checks when it starts, how long it
 * lasts and what remains after it. Talent or Set writes the rows before Begin; then Hit and Fell
 * deal exact damage, so the figures do not depend on a defender's aim. Hiding, shields, splitting
 * and rising are read from the monster's record, countdowns from its view, and Finds counts what
 * has been dropped.
 */
#include "game/app/Words.h"
#include "tests/game/home/invasion/ProvingGround.h"

using namespace InvasionRecords;
using Lattice::CellOf;
using testing::ElementsAre;

namespace {

class InvasionTalents : public ProvingGround {
protected:
	static void Hit(const Invader &monster, int damage) { UnitOf(monster).Suffer({true, false, damage}); }
	// Deals just the life that is left, then lets a moment pass so that offspring, a rising or a
	// drop have happened when it returns.
	static void Fell(const Invader &monster) {
		Hit(monster, monster->Hp);
		Game::Pass(0.05);
	}
	static std::string Countdown(const Invader &monster) { return UnitOf(monster).node->Find<Text>("CD")->text; }
	static int Finds() { return BackpackModule::GetPropNum(HomeInvasionModule::SpecialItem, Tusk); }
	// A fuse of 3 seconds that a hit lights, with a blast of four times the attack.
	void Fuse() {
		Talent(R"("effect_id": 101, "trigger_type": 1, "max_cd_times": 1, "trigger_type_para1": 3,
			"trigger_type_para2": 3, "effect_para": [1, 4])");
	}
};

TEST_F(InvasionTalents, AnExplosionCountsDownFromTheFirstHitAndHurtsAllWithinItsRange) {
	Fuse();
	auto near = Build(Wall, {14, 15}), atTheEdge = Build(Wall, {15, 15});
	Begin();
	auto porter = Spawn(Dummy, {12, 15});
	game.Pass(2);
	EXPECT_EQ(Countdown(porter), "");

	Hit(porter, 1);
	// Half a second in, so each look falls in the middle of a second and not on its change.
	game.Pass(0.5);
	for (const char *left : {"3", "2", "1"}) {
		EXPECT_EQ(Countdown(porter), left);
		EXPECT_EQ(Lost(near), 0);
		game.Pass(1);
	}
	EXPECT_THAT(Lost(near), Blows(4, 50));
	EXPECT_THAT(Lost(House(Storehouse)), Blows(4, 50));
	EXPECT_EQ(Lost(atTheEdge), 0);
	EXPECT_THAT(Hints(near.get()), ElementsAre(AsText(Lost(near)) + "(" + Word(AIModule::Explosion) + ")"));
	EXPECT_TRUE(Until([&] { return porter->IsDead; }, 2));
	// The blast kills its own bearer, which still drops its find.
	EXPECT_EQ(Finds(), 1);
}

TEST_F(InvasionTalents, ACountdownWaitsWhileTheMonsterIsFrozen) {
	Fuse();
	Begin();
	auto porter = Spawn(Dummy, {12, 15});
	Hit(porter, 1);
	UnitOf(porter).AddDeBuff({DeBuffInfo::Frozen, 0, 5});
	// 5 seconds frozen and 3 of countdown make 8, so nothing may happen before 7.9.
	EXPECT_FALSE(UntilHurt(House(Storehouse), 7.9));
	EXPECT_TRUE(UntilHurt(House(Storehouse), 1));
}

TEST_F(InvasionTalents, RageMultipliesTheBlowsAfterTheFirstAndStays) {
	Talent(R"("effect_id": 102, "trigger_type": 1, "still_time": 1, "cd_time": 100, "effect_para": [0, 2])");
	Begin();
	Spawn(Beast, {12, 15});
	for (int factor : {1, 2, 2, 2}) {
		// Filled up again, so that each round measures a single blow.
		House(Storehouse).Hp = 1000;
		ASSERT_TRUE(UntilHurt(House(Storehouse)));
		// The first blow sets off the rage and is itself plain. The later ones stay doubled, past
		// the still_time of 1 second.
		EXPECT_THAT(Lost(House(Storehouse)), Blows(factor, 50));
	}
}

TEST_F(InvasionTalents, ABiteSetsADefenderBurningForItsSeconds) {
	Talent(R"("effect_id": 103, "trigger_type": 2, "effect_para": [3, 0, 4, 10000])");
	Ring(StorehouseCell, 2);
	auto wall = *std::ranges::find(Defences(), Cell{12, 15}, [](auto &one) { return CellOf(*one); });
	Begin();
	auto viper = Spawn(Beast, {13, 15});
	ASSERT_TRUE(UntilHurt(wall));
	// Gone after one bite, so what the wall loses from now on comes from the fire.
	Fell(viper);
	EXPECT_TRUE(InvasionUnit::Of(wall.get())->node->At("Buff/Burn")->Shown());
	game.Pass(6);
	EXPECT_FALSE(wall->sustainedBuff.IsBurning);
	// One bite and three or four burns, each with its own spread.
	EXPECT_GE(Lost(wall), 50 + 3 * 51);
	EXPECT_LE(Lost(wall), 52 + 4 * 55);
}

TEST_F(InvasionTalents, AShieldTakesItsShareAndSilencesTowersAndPetsWhenItBreaks) {
	Talent(R"("effect_id": 104, "trigger_type": 2, "effect_para": [0.2, 0.4])");
	auto tower = Build(Tower, {24, 15}), wall = Build(Wall, {21, 15}), farTower = Build(Tower, {20, 5});
	auto dog = Post(Dog, {20, 18});
	Begin();
	auto turtle = Spawn(Dummy, {20, 15});
	Hit(turtle, 100);
	// The shield starts at 0.2 of 1000 = 200 and takes 0.4 of a blow: of 100 it absorbs 40 and
	// lets 60 through.
	EXPECT_EQ(turtle->Shield, 160);
	EXPECT_EQ(Lost(turtle), 60);
	EXPECT_THAT(Hints(turtle.get()), ElementsAre("100(" + Word(AIModule::Absorbed) + ")", "60"));
	std::vector<float> heights;
	for (const NodeRef &child : InvasionUnit::Of(turtle.get())->node->Children())
		if (child->name == "DamageHint") heights.push_back(child->LocalPos().y);
	EXPECT_GT(heights.front() - heights.back(), 20); // one would hide the other

	// Its share would be 0.4 * 400 = 160, exactly what the shield has left, so it breaks.
	Hit(turtle, 400);
	game.Pass(1);
	EXPECT_TRUE(turtle->ShieldBreak);
	EXPECT_TRUE(tower->sustainedBuff.IsSilence && dog->sustainedBuff.IsSilence);
	// The wall is near but of a kind that is not silenced, and the far tower is ten cells away.
	EXPECT_FALSE(wall->sustainedBuff.IsSilence || farTower->sustainedBuff.IsSilence);
	EXPECT_FALSE(UntilHurt(turtle, 4));

	// The end of the run has to lift a silence that has not run out.
	HomeInvasionModule::InvasionSettle();
	EXPECT_FALSE(tower->sustainedBuff.IsSilence || dog->sustainedBuff.IsSilence);
}

TEST_F(InvasionTalents, HidingComesAndGoesAndKeepsPetsAndTowersOff) {
	Talent(R"("effect_id": 201, "trigger_type": 2, "still_time": 4, "cd_time": 3, "max_cd_times": 2)");
	Set<CSV::monster_attribute>(Beast, R"("hp": 100000)");
	Build(Tower, {23, 15});
	auto dog = Post(Dog, {20, 16});
	Begin();
	auto monkey = Spawn(Dummy, {20, 15});
	EXPECT_FALSE(UntilHurt(monkey, 3.9));
	EXPECT_EQ(UnitOf(monkey).node->Find<Image>("Image")->color.a, 0.5f);
	// Hidden until 4, in sight until 7, hidden again until 11. This looks at 7.4, after the gap in
	// which it can be hit.
	game.Pass(3.5);
	EXPECT_GT(Lost(monkey), 0);
	dog->Hp = 0; // it would keep a target that it has found
	EXPECT_FALSE(UntilHurt(monkey, 3.3));
	// At about 15.7 seconds a third hiding, due at 14, would still be going on.
	game.Pass(5);
	EXPECT_EQ(monkey->monsterTalentState.HidingID, 0); // both uses are spent
}

TEST_F(InvasionTalents, AChargeShortensTheStepsWhileItLasts) {
	Talent(R"("effect_id": 202, "trigger_type": 2, "still_time": 2, "max_cd_times": 1, "effect_para": [0, 2])");
	Begin();
	auto hound = Spawn(Beast, {40, 15});
	game.Pass(1.9);
	// At 0.25 seconds a step, 1.9 seconds hold seven steps and the start of an eighth: 40 - 8 =
	// 32.
	EXPECT_EQ(hound->x, 32);
	game.Pass(0.3);
	EXPECT_EQ(UnitOf(hound).MoveSpeed, 0.5f);
}

TEST_F(InvasionTalents, ASplitGoesToItsDepthAndCountsAsOneKillAtTheEnd) {
	Talent(R"("effect_id": 301, "trigger_type": 3, "effect_para": [2, 0.5])");
	Begin();
	Spawn(Beast, {30, 15});
	std::vector<int> lives;
	// Starts at 1, behind the invader that the run brought itself. The list grows as stones fall,
	// so its size is read each time and the stone is held by a copy.
	for (size_t i = 1; i < Invaders().size(); i++) {
		EXPECT_EQ(HomeInvasionModule::GetKillMonsterNum(), 0);
		Invader stone = Invaders()[i];
		lives.push_back(stone->Hp);
		Fell(stone);
	}
	// Two generations, each with half the life: 1000, twice 500, four times 250.
	EXPECT_THAT(lives, ElementsAre(1000, 500, 500, 250, 250, 250, 250));
	EXPECT_EQ(HomeInvasionModule::GetKillMonsterNum(), 1);
	EXPECT_EQ(Finds(), 1);
}

TEST_F(InvasionTalents, OffspringOutliveARestartAndGoOnToAttack) {
	Talent(R"("effect_id": 301, "trigger_type": 3, "effect_para": [1, 0.5])");
	Level(R"("monster_seq_num": [1])");
	ASSERT_TRUE(StartRun());
	Fell(Invaders()[0]);
	SaveAndKill();
	// The fallen one and its two offspring, all read back from the save.
	ASSERT_EQ(Invaders().size(), 3u);
	ASSERT_TRUE(UntilHurt(House(Storehouse)));
	EXPECT_THAT(Lost(House(Storehouse)), Blows(1, 25));
	// The first stone has dropped the find; its offspring bring none of their own.
	EXPECT_EQ(Finds(), 1);
}

TEST_F(InvasionTalents, OneThatRisesAgainDoesSoOnceAndDropsOnlyThen) {
	Talent(R"("effect_id": 302, "trigger_type": 3, "max_cd_times": 1, "effect_para": [0.5, 2])");
	Begin();
	auto giant = Spawn(Beast, {14, 15});
	Fell(giant);
	// Half the life of 1000, and no find yet, because this fall was not its last.
	EXPECT_EQ(giant->Hp, 500);
	EXPECT_EQ(Finds(), 0);
	ASSERT_TRUE(UntilHurt(House(Storehouse)));
	EXPECT_THAT(Lost(House(Storehouse)), Blows(1, 100)); // its attack had not been read before
	Fell(giant);
	EXPECT_LE(giant->Hp, 0);
	EXPECT_EQ(Finds(), 1);
}

TEST_F(InvasionTalents, OneThatRisesFromItsOwnExplosionExplodesAgain) {
	Fuse();
	// Lifts the limit of one use that Fuse sets, so the fuse can burn again in the second life.
	Set<CSV::animal_attack_monster_talent>(901, R"("max_cd_times": -1)");
	Set<CSV::animal_attack_monster_talent>(
	    902, R"("effect_id": 302, "trigger_type": 3, "max_cd_times": 1, "effect_para": [0.5, 2])");
	Set<CSV::animal_attack_monster_else>(Dummy, R"("talent_id": [901, 902])");
	Begin();
	auto porter = Spawn(Dummy, {20, 15});
	Hit(porter, 1);
	ASSERT_TRUE(Until([&] { return porter->MaxHp == 500; }, 5));
	EXPECT_TRUE(UnitOf(porter).HitBox());
	// Built after the first blast, so only the second can have harmed it.
	auto near = Build(Wall, {20, 16});
	Hit(porter, 1);
	EXPECT_TRUE(Until([&] { return porter->IsDead; }, 5));
	EXPECT_GT(Lost(near), 0);
}

TEST_F(InvasionTalents, OneThatAKegKillsNeitherSplitsNorRises) {
	Rows<CSV::animal_attack_monster_talent>(
	    R"([{"id": 901, "effect_id": 301, "trigger_type": 3, "effect_para": [2, 0.5]},
		{"id": 902, "effect_id": 302, "trigger_type": 3, "max_cd_times": 1, "effect_para": [0.5, 2]}])");
	Set<CSV::animal_attack_monster_else>(Dummy, R"("talent_id": [901, 902])");
	Build(Keg, {20, 15});
	Begin();
	auto killed = Spawn(Dummy, {20, 16}), singed = Spawn(Dummy, {20, 17});
	// Less than the keg's blow, so this one dies of it while the other survives.
	killed->Hp = 50;
	ASSERT_TRUE(Until([&] { return killed->IsDead; }));
	// The run's own invader and the two spawned here: no offspring were added.
	EXPECT_EQ(Invaders().size(), 3u);
	Fell(singed);
	EXPECT_LE(singed->Hp, 0);
	EXPECT_EQ(Invaders().size(), 5u); // a blast that it outlives only spoils its rising
}

} // namespace
