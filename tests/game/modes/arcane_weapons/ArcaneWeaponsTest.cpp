/*
 * Follows weapons from making to wearing, breaking down, combining, refining, fighting and loading
 * again. The fixture puts a few table rows with chosen numbers in place, so the expected sums can
 * be worked out from the rows above the tests. Have makes a weapon and hands it to the one shared
 * warehouse, and the manager then works on that same store. Several tests end by asking for
 * useless ability codes, since a step that destroys or replaces abilities has to clear their codes
 * as well.
 */
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"

#include "engine/base/Random.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/arcane_weapons/TotemFightData.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/Wuxing_def.h"
#include "tables/addition_attribute_effect_def.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/addition_attribute_synthesis_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/Online.h"

#include <gmock/gmock.h>

using namespace Entry;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Manager = ArcaneWeaponManager;

/// Weapons for fights: a common one of fire, and one each of the better grades, of water. Life: 11.
class ArcaneWeaponsTest : public testing::Test {
protected:
	Game game;
	// Effect 1 has equal lower and upper bounds, so an ability drawn from it is worth exactly 5
	// with a probability of 10000. Effect 2 may draw 1 to 9, so no test counts on its amount.
	OnlyRows effects{CSV::addition_attribute_effect_def::ms_table, R"([
		{"id": 1, "type": 2, "grade": 1, "effect_type": 2, "effect_para1": 1, "effect_num_min": 5, "effect_num_max": 5, "trigger_probability_min": 10000, "trigger_probability_max": 10000},
		{"id": 2, "type": 2, "grade": 1, "effect_type": 2, "effect_para1": 2, "effect_num_min": 1, "effect_num_max": 9, "trigger_probability_min": 10000, "trigger_probability_max": 10000}])"};
	// Kind 1 carries the prices: it breaks down into 3 dust, takes 4 to refine and may be worn
	// twice. Kind 11 is of another type, so its places are counted apart from those of the others.
	OnlyRows kinds{CSV::addition_attribute_equipment_def::ms_table, R"([
		{"id": 1, "type": 2, "grade": 1, "wuxing": 4, "equipment_quantity_limit": 2, "effect_id": [1], "effect_num_max": 2,
			"decompose_to_obtain_type": [1], "decompose_to_obtain_id": [10092], "decompose_to_obtain_num": [3],
			"refining_consume_type": [1], "refining_consume_id": [10092], "refining_consume_num": [4]},
		{"id": 2, "type": 2, "grade": 2, "wuxing": 3, "equipment_quantity_limit": 9, "effect_id": [2], "effect_num_max": 1},
		{"id": 5, "type": 2, "grade": 5, "wuxing": 3, "equipment_quantity_limit": 9, "effect_id": [1], "effect_num_max": 1},
		{"id": 11, "type": 1, "grade": 1, "equipment_quantity_limit": 9, "effect_id": [1], "effect_num_max": 1}])"};
	OnlyRows synthesis{CSV::addition_attribute_synthesis_def::ms_table, R"([
		{"id": 2, "synthetic_material_type": [1], "synthetic_material_id": [10092], "synthetic_material_num": [2]}])"};

	void SetUp() override {
		game.Begin("ashore");
		Random::Seed(3);
	}

	static ArcaneWeaponWarehouse &Store() { return *ArcaneWeaponWarehouse::Instance; }
	// The weapon is returned even when a full store did not keep it.
	static Manager::Weapon Have(int id) {
		auto weapon = ArcaneWeapon::Make(id);
		Store().AddWeapon(weapon);
		return weapon;
	}
	// A failed ASSERT leaves only this helper, so the test that called it runs on after the failed
	// line.
	static void Do(const std::string &line) { ASSERT_EQ(PlayHand().Do(line), std::nullopt); }
	static int Dust() { return BackpackModule::GetPropNum(1, 10092); }
	static void GiveDust(int count) { DropModule::AddDropProp(1, 10092, count, DropPropWay::其他); }
};

TEST_F(ArcaneWeaponsTest, AreWornInFivePlacesAndSoManyOfAKind) {
	auto first = Have(1), second = Have(1), third = Have(1);
	// Place 3 is asked for here. The second weapon names no place and lands in place 0.
	EXPECT_TRUE(Store().Wear(*first, 3));
	EXPECT_FALSE(Store().Wear(*first, 0)) << "it is worn already";
	EXPECT_TRUE(Store().Wear(*second));
	EXPECT_FALSE(Store().Wear(*third)) << "two of the kind";
	EXPECT_EQ(Store().GetWearedWeapon(2)[0], second);
	for (int i = 0; i < 3; i++) EXPECT_TRUE(Store().Wear(*Have(2)));
	// Kind 2 may be worn nine times, so it is the lack of a sixth place that refuses this one.
	EXPECT_FALSE(Store().Wear(*Have(2))) << "five in all";
	EXPECT_TRUE(Store().Wear(*Have(11))) << "the other totem is free";
	// Both totems are summed: two weapons of kind 1 with two abilities each and kind 11 with one
	// make five abilities of 5, which is 25. The weapons of kind 2 add nothing, as their effect
	// has another parameter.
	EXPECT_FLOAT_EQ(Store().GetWearEffectValue(2, 1, 0), 5 * 5);

	Store().UnWear(*second);
	EXPECT_EQ(Store().GetWearedCount(2), 4);
	Store().DeleteWeapon(first->code);
	EXPECT_EQ(Store().GetWearedCount(2), 3);
	EXPECT_THAT(Manager::GetUseLessEntryCodes(), IsEmpty()) << "its abilities went with it";

	ArcaneWeapon::Make(1); // and is lost
	EXPECT_FALSE(Manager::GetUseLessEntryCodes().empty());
	TimeSchedule::Me->ClearObsoleteWords();
	game.Pass(0.1);
	EXPECT_THAT(Manager::GetUseLessEntryCodes(), IsEmpty());
}

TEST_F(ArcaneWeaponsTest, AFullStoreGivesWhatTheyWouldYield) {
	for (int i = 0; i < ArcaneWeaponWarehouse::Limit; i++) Have(2);
	// Kind 2 has no yield in its row, so the 3 dust can only come from this weapon.
	Have(1);
	EXPECT_EQ(Store().Count(), ArcaneWeaponWarehouse::Limit);
	EXPECT_EQ(Dust(), 3);
	EXPECT_THAT(Manager::GetUseLessEntryCodes(), IsEmpty());
}

TEST_F(ArcaneWeaponsTest, BreakingDownLeavesLockedAndWornOnes) {
	auto plain = Have(1), locked = Have(1), worn = Have(1);
	locked->IsLock = true;
	Store().Wear(*worn);
	// The weapon that is named twice counts once and yields 3 dust, not 6.
	EXPECT_EQ(Manager::Salvage({plain, plain, locked, worn}).size(), 1u);
	EXPECT_EQ(Dust(), 3);
	EXPECT_EQ(Store().Count(), 2);
	EXPECT_THAT(Manager::Salvage({plain}), IsEmpty()) << "it is gone";
}

TEST_F(ArcaneWeaponsTest, CombiningTakesAllOrNothing) {
	auto one = Have(1), other = Have(1);
	EXPECT_FALSE(Manager::Synthesis(2, 2, 0, {one, other})) << "no dust";
	GiveDust(5);
	// Each call breaks a condition: one weapon given twice, a single weapon, two different grades,
	// another first argument. Dust and weapons are counted after all of them, so a refusal that
	// had taken something would show.
	EXPECT_FALSE(Manager::Synthesis(2, 2, 0, {one, one}));
	EXPECT_FALSE(Manager::Synthesis(2, 2, 0, {one}));
	EXPECT_FALSE(Manager::Synthesis(2, 2, 0, {one, Have(2)}));
	EXPECT_FALSE(Manager::Synthesis(1, 2, 0, {one, other}));
	EXPECT_EQ(Dust(), 5);
	EXPECT_EQ(Store().Count(), 3);

	auto made = Manager::Synthesis(2, 2, 0, {one, other});
	ASSERT_TRUE(made);
	// The synthesis row takes 2 of the 5 dust. Of three weapons two are used up and one is made,
	// which leaves two.
	EXPECT_EQ(Dust(), 3);
	EXPECT_EQ(Store().Count(), 2);
	EXPECT_EQ(Store().GetWeapon(made->code), made);
	EXPECT_THAT(Manager::GetUseLessEntryCodes(), IsEmpty());
}

TEST_F(ArcaneWeaponsTest, CombiningSucceedsAsOftenAsItSays) {
	constexpr int Times = 2000;
	int better = 0;
	GiveDust(2 * Times);
	for (int i = 0; i < Times; i++) {
		// A try that misses the better grade still returns a weapon, so made is expected to be set
		// each time. Deleting it keeps the store from filling up over the 2000 rounds.
		auto made = Manager::Synthesis(2, 2, 0, {Have(1), Have(1)});
		better += made->Grade() == 2;
		Store().DeleteWeapon(made->code);
	}
	EXPECT_NEAR(better * 100 / Times, Manager::Chance(2), 4);
}

TEST_F(ArcaneWeaponsTest, RefiningKeepsWhatIsLocked) {
	auto weapon = Have(1);
	Manager::Refine(weapon, [] { ADD_FAILURE() << "no dust"; });

	GiveDust(4);
	auto before = weapon->Entries();
	Manager::Refine(weapon, [] {});
	EXPECT_EQ(Dust(), 0);
	EXPECT_EQ(weapon->Entries(), before) << "until they are taken over";
	// The new abilities wait in refined beside the old ones, and are saved with the weapon, until
	// ReplaceEntry puts them in their place.
	auto drawn = weapon->refined;
	ArcaneWeapon later;
	ReadSaved(later, Json::Parse(SavedText(*weapon)).value());
	ASSERT_EQ(later.refined.size(), 2u) << "they wait for his decision";
	EXPECT_EQ(later.refined[1]->EffectDesc(), drawn[1]->EffectDesc());
	ASSERT_EQ(drawn.size(), 2u);
	weapon->ReplaceEntry(drawn);
	EXPECT_EQ(weapon->Entries(), drawn);
	EXPECT_THAT(Manager::GetUseLessEntryCodes(), IsEmpty());

	// One locked ability costs 20 diamonds and comes first in the next draw, though it stood
	// second.
	drawn[1]->isLock = true;
	EXPECT_EQ(Manager::RefiningDiamonds(*weapon), 20);
	EXPECT_EQ(weapon->preReBuildEntry()[0], drawn[1]);
}

TEST_F(ArcaneWeaponsTest, LockedAbilitiesArePaidForOnceWhenTheAnswerIsLost) {
	auto weapon = Have(1);
	auto locked = weapon->Entries()[0];
	locked->isLock = true;
	Online::LogIn(game, 50);
	GiveDust(8);
	int refined = 0;
	auto refine = [&] {
		Manager::Refine(weapon, [&] {
			refined++;
			EXPECT_EQ(weapon->refined[0], locked);
		});
		game.Pass(0.2);
	};
	Online::Lose("/pay/consumeGoods");
	refine();
	// While the lost request is waited out, neither dust nor diamonds may go and no refining may
	// be reported.
	for (int i = 0; i < 2; i++) Do("later 61s"), game.Pass(0.2);
	EXPECT_THAT(std::tuple(refined, Dust(), Online::Diamonds()), std::tuple(0, 8, 50));
	// From here each refining costs 4 dust and 20 diamonds: 8 and 50 become 4 and 30, then 0 and
	// 10. A second charge for the lost request would break these sums.
	refine();
	EXPECT_THAT(std::tuple(refined, Dust(), Online::Diamonds()), std::tuple(1, 4, 30));
	refine();
	EXPECT_THAT(std::tuple(refined, Dust(), Online::Diamonds()), std::tuple(2, 0, 10));
}

TEST_F(ArcaneWeaponsTest, ElementsRestrainEachOther) {
	auto side = [](const char *totems) {
		TotemFightData data;
		data.Init(totems);
		return data;
	};
	auto water = side("2,0,|2,0,|2,0,"), fire = side("1,0,|1,0,");
	// The second round shows that the additions are set anew for a fight and do not pile up.
	for (int i : {1, 2}) {
		Manager::CheckRestraintRelationship(water, fire);
		EXPECT_EQ(water.AtkAdd, 3) << i;
		EXPECT_EQ(fire.AtkAdd, 0) << i;
		EXPECT_EQ(fire.DefAdd, -1) << i;
	}
	TotemFightData nothing;
	Manager::CheckRestraintRelationship(nothing, fire);
	EXPECT_EQ(nothing.AtkAdd, 0);
	EXPECT_EQ(fire.DefAdd, 0) << "nothing is left of the fight before";
}

TEST_F(ArcaneWeaponsTest, AreCountedByElementWhereTheyAreWorn) {
	for (int id : {1, 2, 5, 11}) Store().Wear(*Have(id));
	Have(2);
	// Type 2 with element 3 matches kinds 2 and 5, while the spare weapon of kind 2 is not worn
	// and does not count. The third argument narrows this to grade 5.
	EXPECT_EQ(Manager::CheckHasFivePhases(2, 3), 2);
	EXPECT_EQ(Manager::CheckHasFivePhases(2, 3, 5), 1);
	EXPECT_EQ(Manager::CheckHasFivePhases(1, 0), 1);
	EXPECT_EQ(Manager::CheckHasRestraint(3), 1) << "water and the weapon of fire";
	EXPECT_EQ(Manager::CheckHasRestraint(4), 0);
}

TEST_F(ArcaneWeaponsTest, TravelAsText) {
	OnlyRows combinations(CSV::Wuxing_def::ms_table, R"([{"id": 7, "group": [3], "effect_type": 2}])");
	Store().Wear(*Have(1));
	Store().Wear(*Have(5));
	TotemFightData own, read;
	own.Init(Store().GetWearedWeapon(2));
	// Weapons are parted by |, and their three fields by commas. The third field lists abilities
	// parted by #, each as effect, probability and value joined by underscores.
	EXPECT_EQ(own.GetSaveData(), "1,0,1_10000_5#1_10000_5|5,0,1_10000_5");
	EXPECT_THAT(own.TriggerAiois, ElementsAre(7));
	EXPECT_EQ(own.AioisEffectIsTrigger(2), 7);
	// The argument is an element: 3 is worn, and 5 is not, although a weapon of kind and grade 5
	// is. No worn weapon has element 0, so 0 asks for any weapon at all.
	EXPECT_THAT(std::tuple(own.IsHaveTotem(0), own.IsHaveTotem(3), own.IsHaveTotem(5)), std::tuple(true, true, false));
	EXPECT_THAT(std::tuple(own.GetAddAttrib(1, 0), own.GetAddAttrib(1, 1), own.GetAddAttrib(2, 0)),
	            std::tuple(15, 0, 0));
	read.Init(own.GetSaveData());
	EXPECT_EQ(read.GetSaveData(), own.GetSaveData());

	read.Init("");
	EXPECT_EQ(read.wearFightTotems.size(), 2u) << "an empty text changes nothing";
	// What cannot be read is dropped piece by piece, and the rest is kept. Kind 99 and effect 99
	// have no row, x and the last 1,0 are short of fields, 1_2 is short of a value and ,, names no
	// kind. The trailing comma matters: the earlier 2,0, is a weapon without abilities.
	read.Init("99,0,1_1_1|x|1,0,99_1_1#1_2#1_10000_4|,,|1,0");
	EXPECT_EQ(read.GetSaveData(), "1,0,1_10000_4");
}

TEST_F(ArcaneWeaponsTest, KeepThroughARestart) {
	auto weapon = Have(1);
	Store().Wear(*weapon, 2);
	Do("later 5s");
	game.Restart();
	Do("resume");
	auto worn = Store().GetWearedWeapon(2)[2];
	ASSERT_TRUE(worn);
	EXPECT_EQ(worn->code, weapon->code);
	EXPECT_EQ(worn->Entries().size(), 2u);
}

TEST(ArcaneAbilities, OfEarlierGamesBecomeAChanceOfTheWholeAmount) {
	constexpr int MoreTimber = 705511, LessWear = 705575;
	// The old amount is folded into the probability: 10000 * 8 / 100 = 800. For the second one
	// this would give 160, yet 300 is expected, so the product alone is not the rule. The last
	// already has a value of 100 and has to stay as it is.
	struct {
		int id;
		float chance, value, becomes;
	} const saved[] = {{LessWear, 10000, 8, 800}, {MoreTimber, 4000, 4, 300}, {LessWear, 600, 100, 600}};
	Game game;
	for (auto [id, chance, value, becomes] : saved) {
		EntryData ability{.id = id, .probability = chance, .value = value};
		ability.Loaded();
		EXPECT_FLOAT_EQ(ability.probability, becomes);
		EXPECT_EQ(ability.value, 100);
	}
}

} // namespace
