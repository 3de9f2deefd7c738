/*
 * Checks how the bullets of towers find what they hit, first as bare geometry and then in a
 * running invasion. The fixture's tower sees nobody, so a bullet flies only when FireAt asks
 * BulletPool for one, and the harm is read from the life that the targets lost. The last test puts
 * a widening ring in the place of the flying bullet.
 */
#include "game/home/invasion/units/bullets/BulletCollision.h"
#include "game/home/invasion/units/bullets/BulletPool.h"
#include "tables/effect_def.h"
#include "tests/game/home/invasion/ProvingGround.h"

namespace {

TEST(InvasionBulletContact, IsFoundAlongTheWholeStepWithTheTurnedBox) {
	constexpr float Slant = 0.70710678f;
	// Spans 90 to 110 across and -10 to 10 upwards. A bullet 20 long reaches 10 ahead of its
	// middle, so from 0 it touches at 80, which is 80 / 400 = 0.2 of its step. Being 4 wide, it
	// grazes at height 11 (11 - 2 = 9) and misses at 13.
	const Rect box{90, -10, 20, 20};
	const struct {
		const char *what;
		BulletCollision flight;
		std::optional<float> share;
	} cases[] = {
	    {"right through it", {{0, 0}, {400, 0}, {1, 0}, {20, 4}}, 0.2f},
	    {"short of it", {{0, 0}, {79, 0}, {1, 0}, {20, 4}}, {}},
	    {"away from it", {{0, 0}, {-400, 0}, {-1, 0}, {20, 4}}, {}},
	    {"grazing it", {{0, 11}, {400, 0}, {1, 0}, {20, 4}}, 0.2f},
	    {"past it", {{0, 13}, {400, 0}, {1, 0}, {20, 4}}, {}},
	    {"from within", {{100, 0}, {400, 0}, {1, 0}, {20, 4}}, 0},
	    {"upwards, point first", {{100, -100}, {0, 100}, {0, 1}, {40, 4}}, 0.7f},
	    {"slanting past its corner, which an upright box would touch",
	     {{0, -75}, {200, 200}, {Slant, Slant}, {40, 4}},
	     {}},
	};
	for (auto &[what, flight, share] : cases) {
		auto found = flight.Touches(box);
		ASSERT_EQ(found.has_value(), share.has_value()) << what;
		EXPECT_NEAR(found.value_or(0), share.value_or(0), 1e-4) << what;
	}
}

/// A tower that sees nobody, so that only the test fires it.
class InvasionBullets : public ProvingGround {
protected:
	void SetUp() override {
		ProvingGround::SetUp();
		// The row is changed before the tower is built and the run begins.
		Set<CSV::building_def>(Tower, R"("home_attack_vision": 0)");
		tower = Build(Tower, {20, 15});
		Begin();
	}
	Shooter TheTower() const { return {tower, InvasionUnit::Of(tower.get())->node}; }
	void FireAt(const Invader &monster) { BulletPool::Fire(TheTower(), *UnitOf(monster).node); }
	static NodeRef Bullets() { return HomePanel::Me->node->At("Image/BulletList"); }

	std::shared_ptr<DefenseBuild> tower;
};

TEST_F(InvasionBullets, HitTheNearestOnTheirLineEvenInOneSlowFrame) {
	auto aimedAt = Spawn(Dummy, {26, 15}), between = Spawn(Dummy, {24, 15});
	FireAt(aimedAt);
	Engine::Step(1 / 60.0f);
	// One frame carries the bullet far along its line. Testing only the place where it ends could
	// miss the target in between.
	Engine::Step(0.33f);
	EXPECT_THAT(Lost(between), Blows(1, 100));
	EXPECT_FALSE(UntilHurt(aimedAt, 2));
}

TEST_F(InvasionBullets, FlyThroughThoseThatHideAndThoseThatHaveFallen) {
	auto aimedAt = Spawn(Dummy, {26, 15}), hidden = Spawn(Dummy, {24, 15}), fallen = Spawn(Dummy, {22, 15});
	hidden->monsterTalentState.HidingID = 1;
	fallen->Hp = 0;
	FireAt(aimedAt);
	EXPECT_TRUE(UntilHurt(aimedAt, 1));
	EXPECT_EQ(Lost(hidden), 0);
	EXPECT_EQ(fallen->Hp, 0);
}

TEST_F(InvasionBullets, AreUsedAgainAfterAHitAndAfterLeavingTheMap) {
	auto target = Spawn(Dummy, {24, 15});
	// Hit, miss, hit: the hidden target lets the second bullet fly off the map. A single hidden
	// child after each round shows that the same bullet came back.
	for (int hiding : {0, 1, 0}) {
		target->monsterTalentState.HidingID = hiding;
		FireAt(target);
		game.Pass(2.5);
		ASSERT_EQ(Bullets()->Children().size(), 1u);
		EXPECT_FALSE(Bullets()->Child(0)->Shown());
	}
	EXPECT_THAT(Lost(target), Blows(2, 100));
}

TEST_F(InvasionBullets, OfAFallenTowerDoNoHarm) {
	auto target = Spawn(Dummy, {26, 15});
	FireAt(target);
	tower->Hp = 0;
	EXPECT_FALSE(UntilHurt(target, 0.6));
	EXPECT_TRUE(BulletPool::GetBullet());
}

TEST_F(InvasionBullets, AreNotMadeWithoutAPicture) {
	Set<CSV::building_def>(Tower, R"("fly_effect_id": 0)");
	// The target stands in the tower's own cell, so no distance could excuse a missing hit.
	auto target = Spawn(Dummy, {20, 15});
	FireAt(target);
	EXPECT_FALSE(UntilHurt(target, 1));
	EXPECT_TRUE(Bullets()->Children().empty());
}

TEST_F(InvasionBullets, ARingWidensForASecondAndHurtsEachOncePastItsShield) {
	Talent(R"("effect_id": 104, "trigger_type": 2, "effect_para": [0.2, 0.5])");
	Set<CSV::effect_def>(1, R"("scaling_x": 400, "scaling_y": 400)");
	auto near = Spawn(Dummy, {21, 15}), far = Spawn(Dummy, {16, 15}), beyond = Spawn(Dummy, {27, 15});
	// Hiding does not help against the ring, which still hurts this one once it is wide enough.
	far->monsterTalentState.HidingID = 1;
	NodeRef ring = HomePanel::Me->node->At("Image/BulletItem")->Clone(Bullets());
	// Stops the clone from flying, so that it widens where it is put.
	ring->Get<BulletMove>()->Enable(false);
	ring->Show(true);
	ring->SetLocalPos(Lattice::MiddleOf({20, 15}));
	ring->Add<BulletDiffused>()->Init(TheTower());
	game.Pass(0.4);
	EXPECT_THAT(Lost(near), Blows(1, 100));
	EXPECT_EQ(Lost(far), 0);
	game.Pass(0.7);
	EXPECT_FALSE(ring);
	// Still one blow, though the ring went on widening over it.
	EXPECT_THAT(Lost(near), Blows(1, 100));
	EXPECT_THAT(Lost(far), Blows(1, 100));
	EXPECT_EQ(Lost(beyond), 0);
}

} // namespace
