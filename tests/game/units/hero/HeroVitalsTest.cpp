/*
 * Checks how the hero's values choose his buffs and how these buffs in turn wear him down hour by
 * hour. A change of vigour, food, injury or temperature picks the buff of the matching band in
 * BuffDic; BuffModule::BuffSetUp then takes each buff's price, at most once an hour, which can
 * move the values into another band. The tests drive this by setting TheWorldTimeLong and running
 * BuffSetUp to its end with Finish, since no clock runs by itself here. The later ones cover the
 * cases in which a price is lowered or not taken.
 */
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/hero/BuffModule.h"
#include "game/world/worldmap/FocusingAnimation.h"
#include "tests/game/units/hero/HeroWorld.h"

class HeroVitalsTest : public HeroWorld {
protected:
	// A band includes its minimum, a missing minimum counts as 0 and a maximum of -1 means no
	// upper end. Rows 1 to 3 are bands of vigour in per cent, 6 and 7 of food, 11 to 15 of heat,
	// 16 and 17 of cold, 21 and 22 of inner injury.
	static constexpr const char *Buffs = R"([
		{"id": 1, "atrri_iden_life_min": 60, "atrri_iden_life_max": 100},
		{"id": 2, "atrri_iden_life_min": 30, "atrri_iden_life_max": 60, "reduce_hp": 1, "reduce_food": 2},
		{"id": 3, "atrri_iden_life_max": 30, "reduce_hp": 10, "reduce_food": 20, "reduce_vigor": 30},
		{"id": 6, "atrri_iden_life_min": 50, "atrri_iden_life_max": 100},
		{"id": 7, "atrri_iden_life_max": 50, "reduce_hp": 100, "reduce_vigor": 200},
		{"id": 11, "atrri_iden_temp_max": 4}, {"id": 13, "atrri_iden_temp_min": 4, "atrri_iden_temp_max": 9,
			"reduce_hp": 5},
		{"id": 15, "atrri_iden_temp_min": 9, "atrri_iden_temp_max": -1, "reduce_hp": 50, "reduce_food": 50,
			"reduce_vigor": 30},
		{"id": 16, "atrri_iden_temp_max": 5}, {"id": 17, "atrri_iden_temp_min": 5, "atrri_iden_temp_max": -1},
		{"id": 21, "atrri_iden_injury_min": 10, "atrri_iden_injury_max": 30},
		{"id": 22, "atrri_iden_injury_min": 30, "atrri_iden_injury_max": -1}])";
	OnlyRows buffs{CSV::role_attribute_buff::ms_table, Buffs};
	// The same rows again for the survival maps, so that an expectation need not ask which table
	// was read.
	OnlyRows survivalBuffs{CSV::survive_role_attribute_buff::ms_table, Buffs};

	// Keeps the order of the dictionary, so an expected text also fixes the order in which buffs
	// were added.
	std::string Held() const {
		std::string held;
		for (auto &[id, buff] : hero->BuffDic) held += id + " ";
		return held;
	}
};

TEST_F(HeroVitalsTest, ValuesStayWithinTheirBounds) {
	// Hit points have no lower bound here, while vigour stops at 0.
	Hero::ChangeHeroHp(-1050);
	EXPECT_EQ(hero->Hp, -50); // death looks at it
	Hero::ChangeHeroHp(5000);
	EXPECT_EQ(hero->Hp, 1000);
	Hero::ChangeHeroVigor(-150.5);
	EXPECT_EQ(hero->Vigor, 249.5);
	EXPECT_EQ(Hero::GetHeroVigor(), 249);
	Hero::ChangeHeroVigor(-5000);
	// Food is full already, so the value stays, yet the call still chooses the food buff: 6
	// appears next to 3.
	Hero::ChangeHeroFood(1);
	EXPECT_EQ(hero->Vigor, 0);
	EXPECT_EQ(hero->Food, 500);
	EXPECT_EQ(Held(), "3 6 ");
}

TEST_F(HeroVitalsTest, EachBandHasTheBuffOfItsStage) {
	// The argument is the highest vigour to measure against, and -1 takes the hero's own limit of
	// 400: 120 is exactly 30 per cent and stage 2, 119 is 29.75 per cent and stage 3. With 0 there
	// is no share to work out, so no buff is held.
	struct {
		int vigour, highest, state;
		const char *held;
	} shares[] = {
	    {100, 100, 1, "1 "}, {59, 100, 2, "2 "}, {60, 100, 1, "1 "},
	    {0, 400, 3, "3 "},   {5, 0, 3, ""}, // nothing is known of the highest
	    {119, -1, 3, "3 "},  {120, -1, 2, "2 "},
	};
	for (auto &c : shares) {
		hero->Vigor = c.vigour;
		Hero::GetVigorState(c.highest);
		EXPECT_EQ(Held(), c.held) << c.vigour;
		EXPECT_EQ(hero->lifeAttribState.VigorState, c.state);
	}

	// The vigour buff of the last case would otherwise show up among the injuries.
	hero->BuffDic.Clear();
	struct {
		double injury;
		bool tough;
		int state;
	} injuries[] = {{9, false, 0}, {10, false, 21}, {29.9, false, 21}, {30, false, 22}, {99, false, 22},
	                {29, true, 0}, {30, true, 21},  {49, true, 21},    {50, true, 22}};
	for (auto &c : injuries) {
		// The first argument is a count: true gives a list with talent 104 once, false an empty
		// one. The talent shifts both thresholds by 20, from 10 and 30 to 30 and 50.
		PlayerData::Me->ThisFileShopInfo->TalentList.assign(c.tough, 104);
		// Injuries add up, so each case must begin at 0.
		hero->inner_injury = 0;
		Hero::ChangeHeroInnerInjury(c.injury);
		EXPECT_EQ(hero->lifeAttribState.Inner_injuryState, c.state) << c.injury;
		EXPECT_EQ(Held(), c.state ? AsText(c.state) + " " : "") << c.injury;
	}
}

TEST_F(HeroVitalsTest, HeatAndColdBeyondWhatHeBears) {
	// Heat begins above 30 degrees and cold below 15; he bears 2 more of each.
	struct {
		const char *outdoors, *home;
		int map;
		bool safe;
		const char *held;
	} cases[] = {
	    {"15", "0", 1002, false, ""},      {"30", "0", 1002, false, ""},      {"32", "0", 1002, false, ""},
	    {"32.5", "0", 1002, false, "11 "}, {"36", "0", 1002, false, "13 "},   {"50", "0", 1002, false, "15 "},
	    {"50", "20", 1000, false, ""},     {"50", "0", 101, false, "17 "},    {"12", "0", 1002, false, "16 "},
	    {"-9", "0", 1002, false, "17 "},   {"50", "0", 100002, false, "15 "}, {"36", "0", 100002, true, "13 "},
	    {"50", "0", 100002, true, ""},
	};
	for (auto &c : cases) {
		world->Temperature_Out = c.outdoors;
		world->Temperature_Home = c.home;
		hero->MoveState.MapID = c.map;
		// In the safe zone GetTemState may write to the shared temperature: 50 is lowered to 31,
		// which he bears, but 36 still gives buff 13.
		hero->IsInSaftZone = c.safe;
		Hero::GetTemState();
		EXPECT_EQ(Held(), c.held) << c.outdoors << " on " << c.map;
		// Heat and cold exclude each other, so the sum is the one state that is set. It equals the
		// buff's id, the first two characters of the expected text.
		EXPECT_EQ(AsText(hero->lifeAttribState.HightTempState + hero->lifeAttribState.DownTempState),
		          *c.held ? std::string(c.held, 2) : "0");
	}
	EXPECT_EQ(world->Temperature_Out, "31"); // the safe zone is cooler
}

TEST_F(HeroVitalsTest, BuffsCostSomethingEveryHour) {
	world->TheWorldTimeLong = 10000;
	for (int id : {13, 15, 25}) BuffModule::AddBuff(id); // 25 has no row
	// 9000 + 1000 is exactly now, and that already counts as over.
	hero->BuffDic["9"] = {.ID = 9, .StartTime = "9000", .ContinueTime = "1000"};
	EXPECT_EQ(Finish(BuffModule::BuffSetUp()), 3);
	// 13 and 15 together take 5 + 50 hit points, and 15 alone takes 50 food and 30 vigour. These
	// losses choose bands themselves, 90 per cent of food and 92.5 of vigour, so 6 and 1 join the
	// list.
	EXPECT_EQ(hero->Hp, 945);
	EXPECT_EQ(hero->Food, 450);
	EXPECT_EQ(hero->Vigor, 370);
	EXPECT_EQ(Held(), "13 15 25 6 1 "); // 9 is over

	// A full hour is not enough; the next price is due one second after it.
	world->TheWorldTimeLong += 3600;
	Finish(BuffModule::BuffSetUp());
	EXPECT_EQ(hero->Hp, 945);
	world->TheWorldTimeLong += 1;
	Finish(BuffModule::BuffSetUp());
	EXPECT_EQ(hero->Hp, 890);
}

TEST_F(HeroVitalsTest, ADegreeLessOrANapCostsNoSecondHour) {
	world->TheWorldTimeLong = 10000;
	hero->MoveState.MapID = 1002;
	// 100 of 400 is 25 per cent, so he holds buff 3. With buff 15 the first round takes 10 + 50
	// hit points and leaves 40 vigour.
	hero->Vigor = 100;
	Hero::GetVigorState(-1);
	for (const char *outdoors : {"50", "36"}) {
		world->Temperature_Out = outdoors;
		Hero::GetTemState();
		Finish(BuffModule::BuffSetUp());
		EXPECT_EQ(hero->Hp, 940) << outdoors;
		// 140 of 400 is 35 per cent, which puts buff 2 in the place of 3, as the milder day puts
		// 13 in the place of 15. The clock has not moved, so the newcomers must count as paid.
		Hero::ChangeHeroVigor(100);
	}
}

TEST_F(HeroVitalsTest, StartingTheGameCostsNoHour) {
	world->TheWorldTimeLong = 10000;
	BuffModule::AddBuff(13); // as it comes from a save
	// Without this call the first round would take the 5 hit points of buff 13 at once.
	BuffModule::GoOnAfterStart();
	Finish(BuffModule::BuffSetUp());
	EXPECT_EQ(hero->Hp, 1000);
	world->TheWorldTimeLong += 3601;
	Finish(BuffModule::BuffSetUp());
	EXPECT_LT(hero->Hp, 1000);
}

TEST_F(HeroVitalsTest, NobodyDiesByTheHourWhereThePlayerCannotHelp) {
	world->TheWorldTimeLong = 10000;
	for (int id : {13, 15}) BuffModule::AddBuff(id); // 55 together
	auto anHourLater = [&] {
		world->TheWorldTimeLong += 3601;
		Finish(BuffModule::BuffSetUp());
		return hero->Hp;
	};
	hero->heroState.IsSleep = true;
	// The first hour leaves 100 - 55 = 45. The second would end at -10, so it takes nothing and
	// wakes him instead.
	hero->Hp = 100;
	EXPECT_EQ(anHourLater(), 45);
	EXPECT_TRUE(hero->heroState.IsSleep);
	EXPECT_EQ(anHourLater(), 45);
	EXPECT_FALSE(hero->heroState.IsSleep); // pain has woken him

	NodeRef museum = LoadPanel::GetCanvasTrans()->AddChild("MuseumPanel"); // where nobody sees how he is
	Screen::Opened(museum);
	hero->Hp = 60;
	EXPECT_EQ(anHourLater(), 5);
	EXPECT_EQ(anHourLater(), 5);
	hero->MoveState.MapID = 1001; // this place takes 4 more each hour
	// 4 - 4 would leave exactly 0, and that counts as dying too.
	hero->Hp = 4;
	Finish(Hero::UpdateMapEffect());
	EXPECT_EQ(hero->Hp, 4);
	// The museum's protection has to go first, or the zoom on the map would prove nothing.
	museum->Show(false);
	NodeRef map = LoadPanel::GetCanvasTrans()->AddChild("WorldMapPanel");
	map->AddChild("Map");
	auto zoom = map->Add<FocusingAnimation>(); // keeps him from eating, as a story or a tutorial does
	zoom->ing = true;
	EXPECT_EQ(anHourLater(), 4);
	zoom->ing = false;
	EXPECT_EQ(anHourLater(), -51);
}

TEST_F(HeroVitalsTest, WhoeverHasFallenDoesNotGetUpByBeingWellFed) {
	constexpr int WellFed = 6;
	// A negative price heals. Just this row is altered; the others stay as they are.
	ChangedRows healing(CSV::role_attribute_buff::ms_table, R"([{"id": 6, "reduce_hp": -2}])");
	world->TheWorldTimeLong = 10000;
	auto afterAnHourWith = [&](double hp) {
		hero->Hp = hp;
		world->TheWorldTimeLong += 3601;
		Finish(BuffModule::BuffSetUp());
		return hero->Hp;
	};
	BuffModule::AddBuff(WellFed);
	EXPECT_EQ(afterAnHourWith(10), 12);
	EXPECT_EQ(afterAnHourWith(0), 0);
}

TEST_F(HeroVitalsTest, OnTheLavaMapHeatTakesHitPointsAlone) {
	world->TheWorldTimeLong = 10000;
	hero->MoveState.MapID = 100002;
	// Buff 15 takes its 50 hit points, but only 5, the price of buff 13, in the safe zone or with
	// item 21001 worn. Its food and vigour are not taken, and neither is anything of buff 7.
	struct {
		bool safe;
		int worn;
		double hp;
	} cases[] = {{false, 0, 950}, {true, 0, 995}, {false, 21001, 995}, {false, 0, 950}};
	for (auto &c : cases) {
		hero->IsInSaftZone = c.safe;
		Wear(1, c.worn);
		// New entries have not paid yet, so each case costs an hour although the clock stands
		// still.
		hero->BuffDic["15"] = {.ID = 15};
		hero->BuffDic["7"] = {.ID = 7};
		hero->Hp = 1000;
		Finish(BuffModule::BuffSetUp());
		EXPECT_EQ(hero->Hp, c.hp);
		EXPECT_EQ(hero->BuffDic["15"].ID, 15); // back outside the heat is as bad as before
		EXPECT_EQ(hero->Food, 500);
		EXPECT_EQ(hero->Vigor, 400);
	}
}
