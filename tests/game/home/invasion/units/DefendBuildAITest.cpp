/*
 * Lets each kind of defence meet monsters in a small arena and checks whom it hurts, how often,
 * and how much it wears itself. A test changes the table rows first, builds, calls Begin and only
 * then spawns, after which time is passed or waited for with UntilHurt. Able gives a building one
 * ability with its figures. The second fixture does the same for a building of the home base,
 * whose view it has to make by hand.
 */
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/invasion/units/buildings/FunctionBuildAI.h"
#include "game/home/invasion/units/bullets/BulletPool.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "tables/device_def.h"
#include "tables/role_def.h"
#include "tests/game/home/invasion/ProvingGround.h"

using namespace InvasionRecords;
using CSV::building_def;
using Lattice::CellOf;

namespace {

class InvasionDefences : public ProvingGround {
protected:
	enum Abilities { Detects = 1, Freezes, Snares };
	// Writes lists of one entry each, so this ability replaces those that the row had. What
	// strength, hold and rest do depends on the ability.
	void Able(int building, int ability, float strength, float hold = 0, float rest = 0) {
		Set<building_def>(
		    building,
		    Format(R"("effect_ids": [{0}], "effect_paras1": [{1}], "effect_paras2": [{2}], "effect_paras3": [{3}])",
		           ability, strength, hold, rest));
	}
};

TEST_F(InvasionDefences, ATowerShootsTheNearestInItsRangeOnceASecond) {
	auto tower = Build(Tower, {20, 15});
	Begin();
	auto beyond = Spawn(Dummy, {20, 22});
	EXPECT_FALSE(UntilHurt(beyond, 3));
	// Two stand five cells away and one six. Of the equally near ones the tower picks one and
	// stays with it.
	auto far = Spawn(Dummy, {14, 15}), near = Spawn(Dummy, {25, 15}), asNear = Spawn(Dummy, {20, 10});
	ASSERT_TRUE(UntilHurt(near));
	game.Pass(2.5);
	// The first blow and two more in the 2.5 seconds after it.
	EXPECT_THAT(Lost(near), Blows(3, 100));
	EXPECT_EQ(Lost(far) + Lost(asNear) + Lost(tower), 0);
	// Both nearer ones have to fall before the one at six cells gets its turn.
	near->Hp = asNear->Hp = 0;
	EXPECT_TRUE(UntilHurt(far, 2)); // at the very end of its range
}

TEST_F(InvasionDefences, ATowerThatDetectsPrefersThoseThatHideAndHitsThemHarder) {
	Talent(R"("effect_id": 201, "trigger_type": 2)");
	Able(Tower, Detects, 3);
	// Takes the hiding talent from the beast and keeps it almost in place, so it remains a visible
	// target at two cells while the hidden one is at four.
	Set<CSV::animal_attack_monster_else>(Beast, R"("talent_id": [0], "monster_move_speed_para": 100000)");
	Build(Tower, {20, 15});
	Begin();
	auto hidden = Spawn(Dummy, {24, 15}), seen = Spawn(Beast, {18, 15});
	ASSERT_TRUE(UntilHurt(hidden));
	EXPECT_THAT(Lost(hidden), Blows(3, 100));
	EXPECT_EQ(Lost(seen), 0);
}

TEST_F(InvasionDefences, SpikesHurtAllOnThemWearByTheirNumberAndBlockNobody) {
	auto spikes = Build(Spikes, {20, 15});
	Begin();
	EXPECT_FALSE(HomeObstacles::Me->StopsMonster({20, 15}));
	Records<MonsterInfo> three{Spawn(Dummy, {20, 15}), Spawn(Dummy, {21, 16}), Spawn(Dummy, {19, 15})};
	ASSERT_TRUE(UntilHurt(spikes));
	// A strike costs 10 and another 5 for each monster hit, here 25.
	EXPECT_EQ(Lost(spikes), 10 + 3 * 5);
	for (const auto &monster : three) EXPECT_THAT(Lost(monster), Blows(1, 100));

	// Less than the 25 of the next strike, so the life has to stop at 0 and not go below.
	spikes->Hp = 20;
	game.Pass(1.2);
	EXPECT_EQ(spikes->Hp, 0);
	EXPECT_FALSE(InvasionUnit::Of(spikes.get()));
}

TEST_F(InvasionDefences, ANetHoldsOneBeastWithoutHarmAndThenRests) {
	Able(Trap, Snares, 2, 3, 8);
	auto net = Build(Trap, {20, 15});
	Begin();
	auto first = Spawn(Beast, {23, 15});
	ASSERT_TRUE(UntilHurt(net));
	// Just short of the hold of 3 seconds, so the beast is still in the net.
	game.Pass(2.9);
	EXPECT_EQ(CellOf(*first), (Cell{21, 15}));
	// Comes while the net rests for its 8 seconds and walks over it unhindered.
	auto second = Spawn(Beast, {23, 15});
	game.Pass(4);
	EXPECT_LT(first->x, 17);
	EXPECT_LT(second->x, 18);
	EXPECT_EQ(Lost(first), 0);
	// Worn once for one catch: 10 + 5.
	EXPECT_EQ(Lost(net), 15);
}

TEST_F(InvasionDefences, ANetIsNotWornByABeastThatIsTooLargeForIt) {
	// Strength 1 instead of the 2 above no longer holds a beast, and a catch that fails must not
	// cost the net anything.
	Able(Trap, Snares, 1, 3, 8);
	auto net = Build(Trap, {20, 15});
	Begin();
	auto large = Spawn(Beast, {23, 15});
	game.Pass(4);
	EXPECT_LT(large->x, 17);
	EXPECT_EQ(Lost(net), 0);
}

TEST_F(InvasionDefences, FrostSlowsAllInRangeForAWhileAndWearsOnlyWhenItDoes) {
	Able(Trap, Freezes, 2, 2, 30);
	Set<building_def>(Trap, R"("home_attack_type": 3, "home_attack_vision": 8)");
	auto vent = Build(Trap, {20, 15});
	Begin();
	Records<MonsterInfo> both{Spawn(Beast, {23, 15}), Spawn(Beast, {23, 18})};
	game.Pass(1.9);
	// MoveSpeed is the seconds that one step takes, so a strength of 2 turns 0.5 into 1. It falls
	// back once the 2 seconds are over.
	for (const auto &beast : both) EXPECT_EQ(UnitOf(beast).MoveSpeed, 1);
	game.Pass(0.3);
	for (const auto &beast : both) EXPECT_EQ(UnitOf(beast).MoveSpeed, 0.5f);
	EXPECT_EQ(Lost(vent), 10 + 2 * 5);
}

TEST_F(InvasionDefences, AKegBlowsUpOnceOverFortyTimesItsRangeAndThaws) {
	auto keg = Build(Keg, {20, 15});
	Begin();
	auto within = Spawn(Dummy, {24, 15}), beyond = Spawn(Dummy, {25, 15});
	// Frozen for far longer than the test lasts, so only the blast can thaw it.
	UnitOf(within).AddDeBuff({DeBuffInfo::Frozen, 0, 100});
	// Neither of them is near enough to set the keg off, though one is near enough to be hurt.
	EXPECT_FALSE(UntilHurt(keg, 3));

	auto trigger = Spawn(Dummy, {21, 15});
	ASSERT_TRUE(UntilHurt(trigger));
	EXPECT_THAT(Hints(trigger.get()), testing::ElementsAre(testing::EndsWith("(" + Word(AIModule::Explosion) + ")")));
	// The keg's unit outlives its blow for a while and must not strike a second time before it
	// goes.
	EXPECT_TRUE(InvasionUnit::Of(keg.get()));
	game.Pass(3);
	EXPECT_FALSE(InvasionUnit::Of(keg.get()));
	EXPECT_THAT(Lost(trigger), Blows(1, 100));
	EXPECT_THAT(Lost(within), Blows(1, 100));
	// A frozen monster has a MoveSpeed of 0.
	EXPECT_GT(UnitOf(within).MoveSpeed, 0);
	EXPECT_EQ(Lost(beyond), 0);
}

/// No screen shows the buildings of the home base in a run, so the test makes their views.
class InvasionFunctionBuildings : public ProvingGround {
protected:
	void SetUp() override {
		ProvingGround::SetUp();
		Set<CSV::device_def>(Crystal,
		                     R"("device_type": 7, "res_id": 1, "device_position_x": 20, "device_position_y": 15)");
		crystal->AttribList.assign(Attributes::HomeVision, "0");
		// Attribute ids count from 1 and the list from 0, so id 1, the life of 400, goes to index
		// 0.
		for (auto [id, value] : {std::pair{1, "400"}, {4, "100"}, {14, "20"}, {15, "100"}, {34, "2"}, {35, "3"}})
			crystal->AttribList[size_t(id - 1)] = value;
		PlayerData::Me->FunctonBuildList = {crystal};
		Begin();
	}
	template<class Behaviour> static NodeRef View(const char *name) {
		NodeRef map = HomePanel::Me->node->At("Image"), view = map->At("BuildItem")->Clone(map);
		// The number after the underscore is the building's id. The name is set before the
		// behaviour is added.
		view->name = name;
		view->Add<Behaviour>();
		view->Show(true);
		return view;
	}
	void HeroAttacks(int type) {
		Set<CSV::role_def>(PlayerData::GetHero()->ID, "\"home_attack_type\": " + AsText(type));
	}

	static constexpr int Crystal = 9007;
	std::shared_ptr<FunctionBuild> crystal = [] {
		auto build = std::make_shared<FunctionBuild>();
		build->ID = Crystal;
		build->IsBuild = true;
		build->Durable = 100;
		return build;
	}();
};

TEST_F(InvasionFunctionBuildings, TheCrystalAttacksAsTheHeroWouldPastShields) {
	Talent(R"("effect_id": 104, "trigger_type": 2, "effect_para": [0.2, 0.5])");
	HeroAttacks(AIModule::OneTarget);
	auto far = Spawn(Dummy, {23, 15}), near = Spawn(Dummy, {21, 15}), beyond = Spawn(Dummy, {24, 15});
	far->monsterTalentState.HidingID = 1;
	View<FunctionBuildAI>("0_9007");
	ASSERT_TRUE(UntilHurt(near));
	EXPECT_THAT(Lost(near), Blows(2, 100));
	EXPECT_EQ(Lost(far), 0);

	HeroAttacks(AIModule::AllInRange);
	ASSERT_TRUE(UntilHurt(far, 1.1));
	// Two blows from the first attack and two from the second, which also reaches the hidden one.
	EXPECT_THAT(Lost(near), Blows(4, 100));
	EXPECT_EQ(Lost(beyond), 0);

	HomePanel::Me->IsOpenRoundModule = true;
	EXPECT_FALSE(UntilHurt(near, 2));
}

TEST_F(InvasionFunctionBuildings, TheCrystalsBulletsLookLikeTheHerosAndFindWhoHides) {
	auto hidden = Spawn(Dummy, {23, 15});
	hidden->monsterTalentState.HidingID = 1;
	crystal->Type = DeviceType::Crystal;
	NodeRef view = View<FunctionBuildState>("0_9007");
	view->SetLocalPos(Lattice::MiddleOf({20, 15}));
	// No defence record stands behind this shot; the bullet has only the view to go by.
	BulletPool::Fire({nullptr, view}, *UnitOf(hidden).node);
	EXPECT_TRUE(UntilHurt(hidden, 1));
	EXPECT_THAT(Lost(hidden), Blows(2, 100));
}

TEST_F(InvasionFunctionBuildings, ShowTheirWearTheirRuinsAndThemselvesAgain) {
	NodeRef view = View<FunctionBuildAI>("0_9007");
	// Its name holds no id, and it must not disturb the view beside it.
	View<FunctionBuildAI>("7_nothing");
	auto picture = view->Find<Image>("Image");
	game.Pass(0.1);
	// Durable is 100 of a life of 400.
	EXPECT_EQ(view->Find<Image>("Hp/Image")->fill.amount, 0.25f);

	crystal->Durable = -3;
	game.Pass(0.1);
	EXPECT_EQ(crystal->Durable, 0);
	EXPECT_EQ(picture->sprite, LoadSprite::GetDevice("BuildRuins"));
	crystal->Durable = 1;
	game.Pass(0.1);
	EXPECT_EQ(picture->sprite, LoadSprite::GetDevice(1));
}

TEST_F(InvasionFunctionBuildings, ARepairedOneGetsItsPictureBackOnlyOnce) {
	auto picture = View<FunctionBuildState>("0_9007")->Find<Image>("Image");
	const Sprite *ruins = LoadSprite::GetDevice("BuildRuins");
	// The last pair leaves the life at 1, so the ruins put there by hand stay: the picture returns
	// only when the life rises from 0.
	for (auto [durable, expected] : {std::pair{0, ruins}, {1, LoadSprite::GetDevice(1)}, {1, ruins}}) {
		picture->sprite = ruins;
		crystal->Durable = durable;
		game.Pass(0.1);
		EXPECT_EQ(picture->sprite, expected);
	}
}

} // namespace
