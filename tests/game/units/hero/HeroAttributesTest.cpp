/*
 * Checks how a hero's attributes are put together from his role, own changes, equipment, talents,
 * looks, adverts and home, and what follows when the sum changes. Each source is tried alone
 * against a base of 100 attack, then a few together to fix the order of sharing, adding and
 * capping. A change of the highest hit points also moves the present ones, which are scaled from
 * the highest value noted last. Further tests cover lists owned twice, injuries, and two maps with
 * rules of their own.
 */
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "tables/advertisement_attribute_up_drop.h"
#include "tables/system_mall_home_skin_def.h"
#include "tables/system_mall_role_skin_def.h"
#include "tables/system_mall_talent_def.h"
#include "tests/game/units/hero/HeroWorld.h"

class HeroAttributesTest : public HeroWorld {
protected:
	// Attribute 4 occurs twice in this row, and both entries count: 6 + 4 = 10.
	OnlyRows talents{CSV::system_mall_talent_def::ms_table, R"([
		{"id": 1, "change_attribute_id": [4, 1, 4], "change_attribute_value": [6, 50, 4]}])"};
	// The same double entry as in the home skins, but for a role's skin the later one replaces the
	// earlier, so row 1 is worth 4 and not 10.
	OnlyRows skins{CSV::system_mall_role_skin_def::ms_table, R"([
		{"id": 1, "change_attribute_id": [4, 4], "change_attribute_value": [6, 4]},
		{"id": 2, "change_attribute_id": [4], "change_attribute_value": [30]}])"};
	OnlyRows homeSkins{CSV::system_mall_home_skin_def::ms_table, R"([
		{"id": 1, "change_attribute_id": [4, 4], "change_attribute_value": [6, 4]}])"};
	// There is no row 2, so a second advert adds nothing: two are worth 7 and three 7 + 9 = 16.
	OnlyRows adverts{CSV::advertisement_attribute_up_drop::ms_table, R"([
		{"id": 1, "attribute_reward_1": [4, 7]}, {"id": 3, "attribute_reward_1": [4, 9]}])"};
};

TEST_F(HeroAttributesTest, AreMadeOfAllThatTheHeroOwns) {
	struct {
		const char *what;
		int id;
		float value;
		std::function<void()> make;
	} cases[] = {
	    {"role", 4, 100, [] {}},
	    {"own changes", 4, 105.5f, [&] { Hero::ChangeAttrib(4, 5.5f); }},
	    {"own share", 4, 110, [&] { Hero::ChangeAttribPara(4, 0.1f); }},
	    {"equipment, but no broken piece", 4, 120, [&] { Wear(0, 11), Wear(1, 12, 0); }},
	    {"first entry of a scene", 5, 15, [&] { hero->MoveState.MapID = 1001; }},
	    {"last entry of a survival map", 5, 16, [&] { hero->MoveState.MapID = 100005; }},
	    {"achievements", 4, 102.5f, [&] { hero->AchievementAddAttrib["4"] = "2.5"; }},
	    {"a talent of the game and the account", 4, 120,
	     [&] {
		     // Talent 99 has no row and is passed over. Talent 1 is owned by both the account and
		     // the game and counts for each: 100 + 10 + 10.
		     FileSaveData::Me->GProperty.TalentList = {1, 99};
		     PlayerData::Me->ThisFileShopInfo->TalentList = {1};
	     }},
	    {"strengthen level", 4, 134, [&] { hero->StrengthenLv = 3; }}, // 2 × 9 + 5 × 3 + 1
	    {"advance", 4, 127, [&] { hero->AdvancedLv = 2; }},            // 4 + 10 × 2 + 3
	    {"the home", 4, 146,
	     [&] { // 3 × 2 + 40
		     StrengthenMoudle::GetStrengthenAttrib(3, 1)->StrengthenLv = 2;
		     StrengthenMoudle::GetStrengthenAttrib(3, 1)->AdvancedLv = 1;
	     }},
	    {"two adverts", 4, 107, [&] { PlayerData::Me->ThisAdvertisementInfo->AttribAdTimes = 2; }},
	    {"three adverts", 4, 116, [&] { PlayerData::Me->ThisAdvertisementInfo->AttribAdTimes = 3; }},
	    {"a share of all but the late ones", 4, 144.5f, // (100 + 20 + 5) × 1.1 + 7
	     [&] {
		     // Equipment and own changes come before the share of 0.1, the advert after it, so its
		     // 7 is not raised.
		     Wear(0, 11);
		     Hero::ChangeAttrib(4, 5);
		     Hero::ChangeAttribPara(4, 0.1f);
		     PlayerData::Me->ThisAdvertisementInfo->AttribAdTimes = 1;
	     }},
	    {"no more than there may be", 4, 1000, [&] { Hero::ChangeAttrib(4, 2000); }},
	    {"bought speed beyond that", 29, 115.5f,
	     [&] {
		     Hero::ChangeAttrib(29, 50);
		     // Added after the cap: speed stops at 100 and the bought 15.5 goes on top.
		     FileSaveData::Me->GProperty.functionAccess.MoveSpeed = 15.5;
	     }},
	    {"bought places for pets beyond that", 36, 15,
	     [&] {
		     Hero::ChangeAttrib(36, 5);
		     // As with speed, the highest applies first and the bought places follow: 12 + 3.
		     FileSaveData::Me->GProperty.functionAccess.PetHouseLimit = 3;
	     }},
	    {"what death took", 1, 700, [&] { hero->DeadInfo.DeleteHp = 300; }},
	    {"never less than 100 hit points", 1, 100, [&] { hero->DeadInfo.DeleteHp = 3000; }},
	    {"beyond the list", 37, 0, [&] { Hero::ChangeAttrib(37, 5); }},
	};
	for (auto &c : cases) {
		// Puts the hero back to the start, as the cases change the same global records and would
		// otherwise add up.
		Begin();
		c.make();
		EXPECT_FLOAT_EQ(Hero::GetHeroAttrib(c.id), c.value) << c.what;
	}
}

// Skin 1 is in both lists but counts once, giving 30 + 4. Asking for the effect also strikes it
// from the game's list, because the account has it already; the lists have to be looked at after
// the two calls.
TEST_F(HeroAttributesTest, LooksCountOnceWhoeverOwnsThem) {
	auto &account = FileSaveData::Me->GProperty;
	auto &game = *PlayerData::Me->ThisFileShopInfo;
	account.SkinList = account.HomeSkinList = {1};
	game.SkinList = {2, 1};
	game.HomeSkinList = {1};
	EXPECT_EQ(Hero::GetHeroSkinEffect(4), 34); // the last entry of a row for an attribute
	EXPECT_EQ(Hero::GetHomeSkinIEffect(4), 10);
	EXPECT_EQ(game.SkinList, std::vector{2});
	EXPECT_TRUE(game.HomeSkinList.empty());

	// An entry for an attribute that does not exist is skipped without harm to the next one, so 4
	// remains of the 10.
	ChangedRows odd(CSV::system_mall_home_skin_def::ms_table, R"([
		{"id": 1, "change_attribute_id": [2147483647, 4], "change_attribute_value": [6, 4]}])");
	EXPECT_EQ(Hero::GetHomeSkinIEffect(4), 4); // there is no such other attribute
}

// New hit points are the old ones times the new highest over the old, rounded when the highest
// changes: 333 × 1000 / 1100 = 302.7 becomes 303. An unchanged highest leaves 333.3 alone. With an
// old highest of 0 there is no share to keep, so the value stays and is only cut to the new
// highest.
TEST_F(HeroAttributesTest, PresentValuesKeepTheirShareOfTheHighest) {
	struct {
		int before, after;
		double hp, then;
	} cases[] = {
	    {1000, 1100, 500, 550}, {1000, 1000, 333.3, 333.3}, {1100, 1000, 333, 303}, // 302.7
	    {1000, 900, 1, 1},                                                          // it does not kill him
	    {1000, 900, 0, 0},      {1000, 500, -50, -25},      {0, 1000, 70, 70},      {0, 1000, 2000, 1000},
	};
	for (auto &c : cases) {
		hero->OldHpLimit = c.before;
		hero->Hp = c.hp;
		// The difference is taken from the present value, so the highest lands on the wanted one.
		// OldHpLimit and Hp have to be set before, because this call does the scaling.
		Hero::ChangeAttrib(1, float(c.after) - Hero::GetHeroAttrib(1, false));
		EXPECT_EQ(hero->Hp, c.then) << c.before << " " << c.hp;
		EXPECT_EQ(hero->OldHpLimit, c.after);
	}
	// Who changes his coat again and again is as well as before.
	hero->Hp = 333;
	// Rounding to the nearest number keeps this from drifting: 333 becomes 358 at 1075 and 333
	// again at 1000.
	for (float change : {75, -75, 75, -75, 40, -40}) Hero::ChangeAttrib(1, change);
	EXPECT_EQ(hero->Hp, 333);
	// With hardly any hit points left to have, the floor of 100 is the highest, not what lies under it.
	hero->OldHpLimit = 1000, hero->Hp = 500;
	// The floor makes the highest 100, so half of the old 1000 becomes half of 100. Scaling by the
	// value below the floor would give a negative number.
	hero->DeadInfo.DeleteHp = 100000;
	Hero::InitLiftAttrrib();
	EXPECT_EQ(hero->Hp, 50);
	EXPECT_EQ(hero->OldVigorLimit, 400);
}

TEST_F(HeroAttributesTest, SumsAndChangesOfInjuries) {
	Hero::ChangeAttrib(4, 0.9f);
	EXPECT_EQ(Hero::GetHeroAtt(true), 107); // 100.9 + 7, cut
	EXPECT_EQ(Hero::GetHeroDefend(true), 20);
	// Attributes 32 and 33 go straight into the injury fields and not into the list of changes.
	// 5.9 is cut to 5, and 200 stops at 80.
	Hero::ChangeAttrib(32, 5.9f);
	Hero::ChangeAttrib(33, 200);
	EXPECT_EQ(hero->inner_injury, 5);
	EXPECT_EQ(hero->outer_injury, 80);
	EXPECT_EQ(hero->AttribList[31], "0");
	Hero::ChangeAttrib(1, 500);
	// This is a share, not a number of points: the present hit points have risen along with the
	// highest, so he is still at full health.
	EXPECT_EQ(Hero::GetHpVaule(0), 1);
	EXPECT_EQ(Hero::GetHeroMaxHp(), 1500);
}

// On 100001 and 100002 neither the change of 50 nor the piece worn elsewhere counts. Each of the
// two has its own set, so what is put on in the first is missing in the second.
TEST_F(HeroAttributesTest, TwoMapsCountOnlyWhatIsWornThere) {
	Hero::ChangeAttrib(4, 50);
	Wear(0, 11);
	hero->MoveState.MapID = 100001;
	EXPECT_EQ(Hero::GetHeroAttrib(4), 100);
	Wear(0, 11, 0); // counts there even when broken, and at once
	EXPECT_EQ(Hero::GetHeroAttrib(4), 120);
	hero->MoveState.MapID = 100002;
	EXPECT_EQ(Hero::GetHeroAttrib(4), 100);
	EXPECT_EQ(hero->Hp, 1000);
}
