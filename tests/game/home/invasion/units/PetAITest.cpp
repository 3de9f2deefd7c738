#include "game/home/invasion/units/PetAI.h"
#include "game/app/Words.h"
#include "game/fight/encounters/rules/InvasionRolls.h"
#include "game/home/invasion/units/InvasionActionAnimation.h"
#include "tests/game/home/invasion/ProvingGround.h"

using namespace InvasionRecords;
using Lattice::CellOf;

namespace {

constexpr Cell ThePost{20, 15};

class InvasionPets : public ProvingGround {
protected:
	/// Begins a run with a dog of that gift on its post.
	std::shared_ptr<Pet> OnPost(PetAI::Gift gift) {
		Set<CSV::pet_def>(Dog, "\"pet_ai_type\": " + AsText(int(gift)));
		auto dog = Post(Dog, ThePost);
		Begin();
		return dog;
	}
	static const Records<Pet> &Phantoms() { return Invasion().PhantomsPetList; }
	static bool HasPhantom() { return !Phantoms().empty() && Phantoms()[0]->Hp > 0; }
};

TEST_F(InvasionPets, WithoutAGiftStandAndHitTheNearestInReach) {
	auto dog = OnPost(PetAI::None);
	auto beyond = Spawn(Dummy, {23, 15}), far = Spawn(Dummy, {22, 15}), near = Spawn(Dummy, {20, 16});
	ASSERT_TRUE(UntilHurt(near));
	game.Pass(2.5);
	EXPECT_THAT(Lost(near), Blows(3, 100));
	EXPECT_EQ(Lost(far), 0);
	near->Hp = 0;
	EXPECT_TRUE(UntilHurt(far, 1));
	far->Hp = 0;
	EXPECT_FALSE(UntilHurt(beyond, 3.3));
	EXPECT_EQ(CellOf(*dog), ThePost);
	EXPECT_TRUE(UntilHurt(Spawn(Dummy, {19, 15}), 0.1)); // it has been on the lookout since
}

TEST_F(InvasionPets, ThatStrikeAllAroundHitEveryoneInSightAndLungeOnce) {
	Set<CSV::pet_def>(Dog, R"("home_attack_type": 3)");
	auto dog = OnPost(PetAI::None);
	NodeRef picture = InvasionUnit::Of(dog.get())->node->At("Image");
	Vec2 rest = picture->LocalPos();
	auto one = Spawn(Dummy, {22, 15}), other = Spawn(Dummy, {20, 16});
	ASSERT_TRUE(UntilHurt(one));
	EXPECT_THAT(Lost(other), Blows(1, 100));
	EXPECT_TRUE(Until([&] { return Vec2(picture->LocalPos()) == rest + Vec2{15, 15}; }, 0.15));
	game.Pass(0.15);
	EXPECT_EQ(Vec2(picture->LocalPos()), rest);
}

TEST_F(InvasionPets, FindAndHitFromFurtherAwayOnceAwakened) {
	Set<CSV::pet_def>(Dog, R"("type": 2, "home_attack_type": 3)");
	auto dog = OnPost(PetAI::None);
	auto victim = Spawn(Dummy, {23, 15});
	EXPECT_FALSE(UntilHurt(victim, 3.3));
	dog->awakenLv = 3;
	InvasionRolls::ClearCache();
	EXPECT_TRUE(UntilHurt(victim, 3.3));
}

TEST_F(InvasionPets, OnPatrolRoamAroundWallsWithinTheirRangeAndGoForWhatComes) {
	Set<CSV::pet_def>(Dog, R"("home_patrol_range": 5)");
	Build(Tower, {0, 0});
	Build(Wall, {21, 15});
	auto dog = OnPost(PetAI::Patrols);
	Cells visited;
	Until([&] { return visited.push_back(CellOf(*dog)), false; }, 25);
	for (Cell cell : visited) ASSERT_LT(Lattice::Distance(cell, ThePost), 5);
	EXPECT_TRUE(std::ranges::any_of(visited, [](Cell cell) { return Lattice::Distance(cell, ThePost) >= 2; }));
	EXPECT_THAT(HomeObstacles::Me->PetObstacles, testing::ElementsAre(CellOf(*dog)));

	ASSERT_TRUE(Until([&] { return CellOf(*dog) == ThePost; }));
	EXPECT_TRUE(UntilHurt(Spawn(Dummy, {24, 15}), 15));
	HomeInvasionModule::InvasionSettle();
	EXPECT_EQ(CellOf(*dog), ThePost);
}

TEST_F(InvasionPets, BlowUpOnceThreeSecondsAfterAMonsterHasComeNear) {
	Set<CSV::monster_attribute>(Beast, R"("hp": 3200)");
	auto dog = OnPost(PetAI::BlowsUp);
	auto countdown = InvasionUnit::Of(dog.get())->node->Find<Text>("SkillTime");
	auto beyond = Spawn(Dummy, {24, 15});
	EXPECT_FALSE(UntilHurt(dog, 5));

	dog->Hp = 101;
	auto near = Spawn(Dummy, {23, 15}), hidden = Spawn(Dummy, {17, 15});
	hidden->monsterTalentState.HidingID = 1;
	ASSERT_TRUE(Until([&] { return countdown->text == "3"; }, 1.1));
	EXPECT_FALSE(UntilHurt(near, 2.9));
	EXPECT_EQ(countdown->text, "1");
	game.Pass(8);
	EXPECT_EQ(Lost(near), 200); // a fifth of their joint life is the dog's; that share of ten times its attack
	EXPECT_EQ(Lost(hidden), 200);
	EXPECT_EQ(Lost(beyond), 0);
	EXPECT_EQ(dog->Hp, 11);
}

TEST_F(InvasionPets, WhosePatrolHasNoEndBlowUpOverTheWholeMap) {
	Set<CSV::pet_def>(Dog, R"("home_patrol_range": -1)");
	OnPost(PetAI::BlowsUp);
	EXPECT_TRUE(UntilHurt(Spawn(Dummy, {45, 25}), 5));
}

TEST_F(InvasionPets, PoisonNowAndThenForFiveSeconds) {
	Set<CSV::monster_attribute>(Beast, R"("hp": 100000, "harm_defend": 10, "fire": 25)");
	auto dog = OnPost(PetAI::Poisons);
	auto victim = Spawn(Dummy, {21, 15});
	NodeRef sign = UnitOf(victim).node->At("Buff/Burn");
	ASSERT_TRUE(Until([&] { return sign->Shown(); }, 60));
	dog->Hp = 0;
	EXPECT_THAT(Hints(victim.get()), testing::Contains("20(" + Word(AIModule::Burning) + ")"));
	int before = Lost(victim);
	game.Pass(8);
	EXPECT_EQ(Lost(victim) - before, 4 * 20);
	EXPECT_FALSE(sign->Shown());
}

TEST_F(InvasionPets, CallOnePhantomThatFightsAtHalfStrengthAndFallsWithThem) {
	Set<CSV::monster_attribute>(Beast, R"("hp": 100000)");
	auto dog = OnPost(PetAI::MakesPhantoms);
	auto victim = Spawn(Dummy, {22, 15});
	ASSERT_TRUE(UntilHurt(victim));
	EXPECT_FALSE(Until(HasPhantom, 2.9));
	game.Pass(8);
	ASSERT_EQ(Phantoms().size(), 1u);
	auto phantom = Phantoms()[0];
	EXPECT_EQ(phantom->Hp, 400);
	EXPECT_EQ(CellOf(*phantom), CellOf(*victim));

	auto behind = Spawn(Dummy, {24, 15});
	victim->Hp = 0;
	ASSERT_TRUE(UntilHurt(behind));
	EXPECT_THAT(Lost(behind), Blows(1, 50));

	dog->Hp = 0;
	game.Pass(0.1);
	EXPECT_FALSE(HasPhantom());
	EXPECT_FALSE(InvasionUnit::Of(phantom.get()));
}

TEST_F(InvasionPets, PhantomsAreFoundByMonstersAndComeAgainAfterTheirFall) {
	Set<CSV::monster_attribute>(Beast, R"("hp": 100000)");
	Set<CSV::animal_attack_monster_else>(Beast, R"("monster_attack_seq": [0])");
	OnPost(PetAI::MakesPhantoms);
	Spawn(Dummy, {22, 15});
	ASSERT_TRUE(Until(HasPhantom));
	auto wrecker = Spawn(Beast, {25, 15});
	ASSERT_TRUE(Until([] { return !HasPhantom(); }));
	wrecker->Hp = 0;
	ASSERT_TRUE(Until(HasPhantom, 5));
	EXPECT_EQ(Phantoms().size(), 1u);
	EXPECT_TRUE(InvasionUnit::Of(Phantoms()[0].get()));
}

TEST_F(InvasionPets, APhantomThatOutlivesARunBlocksNoneInTheNext) {
	auto dog = OnPost(PetAI::MakesPhantoms);
	Spawn(Dummy, {22, 15});
	ASSERT_TRUE(Until(HasPhantom));
	HomeInvasionModule::InvasionSettle();
	EXPECT_TRUE(Phantoms().empty());
	EXPECT_EQ(dog->Phantoms, -1);
	Settle();
	Begin();
	Spawn(Dummy, {22, 15});
	EXPECT_TRUE(Until(HasPhantom, 6));
}

TEST_F(InvasionPets, ShieldEachHurtAllyNearbyOnceForThreeSeconds) {
	auto hurt = Build(Wall, {26, 15}), half = Build(Wall, {21, 15}), far = Build(Wall, {27, 15});
	hurt->Hp = far->Hp = 400;
	half->Hp = 500;
	OnPost(PetAI::Shields);
	game.Pass(0.1);
	EXPECT_EQ(hurt->sustainedBuff.ShieldHp, 200);
	EXPECT_FALSE(half->sustainedBuff.IsHaveShield || far->sustainedBuff.IsHaveShield);
	EXPECT_TRUE(InvasionUnit::Of(hurt.get())->node->At("Buff/Shield")->Shown());

	half->Hp = 499;
	game.Pass(0.1);
	Victim{.defence = half}.Hurt(170);
	Victim{.defence = half}.Hurt(50);
	EXPECT_EQ(half->Hp, 479);
	game.Pass(4);
	EXPECT_EQ(hurt->sustainedBuff.ShieldHp + half->sustainedBuff.ShieldHp, 0);
}

TEST_F(InvasionPets, ThatHaveFallenShieldNobody) {
	auto wall = Build(Wall, {21, 15});
	auto dog = OnPost(PetAI::Shields);
	dog->Hp = 0;
	wall->Hp = 1;
	game.Pass(0.1);
	EXPECT_FALSE(wall->sustainedBuff.IsHaveShield);
}

TEST_F(InvasionPets, PlacedDuringARunFightAtOnceAndLeaveTheOthersTheirWounds) {
	OnPost(PetAI::None)->Hp = 200;
	Post(Dog, {30, 20})->Hp = 0;
	auto victim = Spawn(Dummy, {25, 5});
	Post(Dog, {25, 6});
	EXPECT_TRUE(UntilHurt(victim, 2));
	EXPECT_EQ(GuardAt(ThePost)->Hp, 200);
	EXPECT_EQ(GuardAt({30, 20})->Hp, 0);
}

} // namespace
