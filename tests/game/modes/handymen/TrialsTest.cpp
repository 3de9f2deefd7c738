/*
 * Checks the rules of the helpers' fights: trial stages, the giant, the boss of the day and the
 * strength of monsters. Many tests set fields of the shared Handymen() state and call the rule
 * functions directly, while the last three go through the panels. After Later has moved the clock,
 * a test calls the matching update function, which is where the passing of time takes effect.
 * After a restart the state is fetched through Handymen() again instead of through a reference
 * taken before.
 */
#include "game/fight/encounters/FightPreparation.h"
#include "game/fight/encounters/FightType.h"
#include "game/modes/handymen/trials/HandymanBigBossPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/monster_attribute.h"
#include "tables/partner_monster_def.h"
#include "tests/game/modes/handymen/Helpers.h"
#include "tests/game/net/Online.h"

namespace {

using Rules = HandyManModule;
class HelpersTrials : public HelpersTest {};

} // namespace

TEST_F(HelpersTrials, EachStageIsHarderTheLessTheFewerErrandsWereRun) {
	// Both edges of each band of points are covered, so 999 still gives 6 and 1000 already gives
	// 4. Measured against the 2 that is set below, the factors are 3, 2, 1.7 and 1.5 times as
	// much, and from 100000 points on there is no rise.
	std::pair<int, const char *> const cases[] = {{0, "6"},     {999, "6"},    {1000, "4"},
	                                              {2999, "4"},  {3000, "3.4"}, {9999, "3.4"},
	                                              {10000, "3"}, {99999, "3"},  {100000, "2"}};
	HandyManSystem &handymen = Handymen();
	for (auto [points, factor] : cases) {
		SCOPED_TRACE(points);
		// With 0 here InitTrial starts over, which frees each case from what the one before left
		// in the shared state.
		handymen.TrialLvTabID = 0;
		Rules::InitTrial();
		int first = handymen.TrialLvTabID;
		EXPECT_EQ(handymen.TrialPara, "1");
		handymen.TrialPara = "2";
		handymen.Integral = points;
		// Nine wins lead from level 1 to level 10 and further along the table.
		for (int level = 2; level <= 10; level++) {
			Rules::UpdateTrialInfoByFight();
			ASSERT_EQ(handymen.TrialLv, level);
		}
		EXPECT_GT(handymen.TrialLvTabID, first);
		// The win at level 10 closes the round: back to level 1 and the first row, with a higher
		// factor. From 100000 points on the player stays at level 10 instead.
		Rules::UpdateTrialInfoByFight();
		EXPECT_EQ(handymen.TrialPara, factor);
		EXPECT_EQ(handymen.TrialLv, points > 99999 ? 10 : 1);
		EXPECT_EQ(handymen.TrialLvTabID == first, points <= 99999);
	}
}

TEST_F(HelpersTrials, ADefeatHoldsThePlayerUpForSixHours) {
	double &lost = Handymen().TrialFailTime;
	lost = TimeFormat::GetNowSecondsTime();
	// The two steps add up to 6.01 hours, so the limit is tried just before and just after it. The
	// time of the defeat turns to 0 once it is over.
	Later(5.99);
	Rules::UpdateTrialByTime();
	EXPECT_NE(lost, 0);
	Later(0.02);
	Rules::UpdateTrialByTime();
	EXPECT_EQ(lost, 0);
}

TEST_F(HelpersTrials, TheGiantKeepsItsWoundsForAWeek) {
	HandyManSystem &handymen = Handymen();
	int first = handymen.BigBossTabID, health = handymen.BigBoss->MaxHp;
	ASSERT_GT(health, 0);
	// A value unlike full health, so that a giant set up anew by the restart would be noticed.
	handymen.BigBoss->Hp = 77;
	Game::Save();
	game.Restart();
	// An empty result of hand.Do means success, so this asserts that the game could be resumed.
	ASSERT_FALSE(hand.Do("resume"));
	EXPECT_EQ(Handymen().BigBoss->Hp, 77);
	Rules::BigBossDied();
	EXPECT_GT(Handymen().BigBossTabID, first);
	EXPECT_EQ(Handymen().BigBossLv, 2);
	EXPECT_GT(Handymen().BigBoss->Hp, health);
	// One hour short of a week the second giant is still there. The further 1.1 hours make 168.1,
	// and the first one is back with full health.
	Later(7 * 24 - 1);
	Rules::UpdateBigBoss();
	EXPECT_EQ(Handymen().BigBossLv, 2);
	Later(1.1);
	Rules::UpdateBigBoss();
	EXPECT_EQ(Handymen().BigBossTabID, first);
	EXPECT_EQ(Handymen().BigBoss->Hp, health);
	// Far more deaths than there are giants: the level has to stop at 5.
	for (int i = 0; i < 20; i++) Rules::BigBossDied();
	EXPECT_EQ(Handymen().BigBossLv, 5) << "behind the last one there is none";
	EXPECT_EQ(Handymen().BigBoss->Hp, 0) << "or it could be beaten again and again";
}

TEST_F(HelpersTrials, ASmallerGiantKeepsTheShareOfItsHealth) {
	auto &boss = *Handymen().BigBoss;
	int most = boss.MaxHp;
	// This plays a save whose giant has twice the health that the table gives now. With 1000 in
	// the table it would be 500 of 2000, a quarter, and must become 250 of 1000.
	boss.MaxHp = most * 2;
	boss.Hp = most / 2;
	Rules::CheckBigBoss();
	EXPECT_EQ(boss.MaxHp, most);
	EXPECT_EQ(boss.Hp, most / 4);
	// Health below zero is raised to 0.
	boss.Hp = -3;
	Rules::CheckBigBoss();
	EXPECT_EQ(boss.Hp, 0);
}

TEST_F(HelpersTrials, TheBossOfTheDayComesOnceADayUntilAllAreBeaten) {
	HandyManSystem &handymen = Handymen();
	Rules::UpdateHandyManSystem();
	// A negative DayBossTabID means that all are beaten. The limit of 100 ends the loop should
	// that never come about, and the check behind it then fails.
	for (int boss = 1; handymen.DayBossTabID > 0 && boss < 100; boss++) {
		Rules::DayBossIsShow();
		ASSERT_TRUE(IsOpen("HandymanDayBossPanel")) << boss;
		LoadPanel::ClosePanel("HandymanDayBossPanel");
		Rules::DayBossReturns();
		ASSERT_TRUE(IsOpen("HandymanDayBossPanel")) << "not fought yet";
		LoadPanel::ClosePanel("HandymanDayBossPanel");
		// Today's date marks the boss as fought, and from then on asking for it on the same day
		// must not open the panel. UpdateDayBoss then moves on before the next day begins.
		handymen.DayBossDay = TimeFormat::GetNowDay();
		Rules::DayBossIsShow();
		ASSERT_FALSE(IsOpen("HandymanDayBossPanel")) << boss;
		Rules::UpdateDayBoss();
		Later(24);
	}
	EXPECT_LT(handymen.DayBossTabID, 0);
	// None of the three calls may bring a boss back once the last one is beaten.
	Rules::UpdateHandyManSystem();
	Rules::UpdateDayBoss();
	Rules::DayBossIsShow();
	EXPECT_LT(handymen.DayBossTabID, 0);
	EXPECT_FALSE(IsOpen("HandymanDayBossPanel"));
}

TEST_F(HelpersTrials, MonstersAreAsStrongAsTheirFightHasIt) {
	// Both counts are kept under the id as text, here the 9 that is handed to SetMonsterAddon
	// below.
	PlayerData::Me->snaresSystem->PetExtraBossTimesDic["9"] = 45;
	PlayerData::Me->snaresSystem->PetChasesTimesDic["9"] = 2;
	Handymen().TrialPara = "2.5";
	Handymen().DayBossStage = 2;
	struct {
		FightType type;
		float hp, attack, defence;
	} const cases[] = {{FightType::帮工每日Boss, 2, 2, 1.5f},   {FightType::帮工试炼Boss, 2.5f, 2.5f, 2.5f},
	                   {FightType::帮工巨型Boss, 1, 1, 1},      {FightType::陷阱Boss, 10, 10, 3},
	                   {FightType::伙伴追捕, 1.4f, 1.4f, 1.2f}, {FightType::其他, 1, 1, 1}};
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	for (auto &[type, hp, attack, defence] : cases) {
		// The same world object is written to in every round. The rows that expect 1 come after
		// stronger ones and so show that no factor is left over from the fight before.
		Rules::SetMonsterAddon(type, 9);
		EXPECT_FLOAT_EQ(world.MonsterHpAddOn, hp) << int(type);
		EXPECT_FLOAT_EQ(world.MonsterAttAddOn, attack) << int(type);
		EXPECT_FLOAT_EQ(world.MonsterDefendAddOn, defence) << int(type);
	}
}

TEST_F(HelpersTrials, AStrongerStageHasHealthierMonstersFromTheFirstFightOn) {
	Handymen().TrialPara = "3";
	LoadPanel::AddPanel("HandymanTrialPanel");
	Do("tap HandymanTrialPanel/List/3"); // not their turn
	EXPECT_FALSE(IsOpen("LostLandBossPanel"));
	Do("tap HandymanTrialPanel/List/0");
	ASSERT_TRUE(IsOpen("LostLandBossPanel"));
	auto *boss = HandyManModule::GetBoss(HandymanTrials::Trial);
	// The reward grows by eight fifths, rounded down after multiplying: 5 would become 8 and 3
	// would become 4. The panel must show the same number as GetRewards returns.
	EXPECT_EQ(HandyManModule::GetRewards(HandymanTrials::Trial)[0]->Num, boss->item_nums()[0] * 8 / 5);
	Do("see LostLandBossPanel/Reward " + AsText(boss->item_nums()[0] * 8 / 5));
	Do("tap LostLandBossPanel/MonsterInfo/MonsterInfoBtn");
	auto *first = CSV::monster_attribute::Get(HandyManModule::GetBoss(HandymanTrials::Trial)->monster_id());
	bool isSeen = false;
	// The health can stand inside a longer text, so it is searched for in all texts of the panel.
	for (auto &text : LoadPanel::GetPanelTrans("MonsterInfoPanel")->All<Text>())
		isSeen |= text->text.find(AsText(first->hp() * 3)) != std::string::npos;
	EXPECT_TRUE(isSeen);
}

TEST_F(HelpersTrials, AChallengeIsBoughtOnlyWhenItIsPaid) {
	// The balance pays for one ticket at 20 and leaves 19. The second attempt fails for want of
	// diamonds, which is why the loop expects 1 ticket both times.
	Online::LogIn(game, 39);
	auto ticket = HandymanTrials::GiantBossTicket;
	BackpackModule::ResetPropNum(ticket.type, ticket.id, 0);
	LoadPanel::AddPanel("HandymanBigBossPanel");
	Do("tap HandymanBigBossPanel/Fight");
	EXPECT_FALSE(IsOpen("FightEventPanel"));
	Do("tap HandymanBigBossPanel/AddProp");
	for (int tickets : {1, 1}) {
		Do("tap HandymanBigBossPanel/Buy/Diamonds");
		Do("wait 2");
		EXPECT_EQ(BackpackModule::GetPropNum(ticket), tickets);
	}
	EXPECT_EQ(BackpackModule::GetPropNum(Items::Diamond), 19);
}

TEST_F(HelpersTrials, AFightThatIsCutShortCostsNoHealth) {
	double health = PlayerData::GetHero()->Hp;
	LoadPanel::AddPanel("HandymanTrialPanel");
	Do("tap HandymanTrialPanel/List/0");
	Do("tap LostLandBossPanel/Fight");
	game.Pass(3);
	// The save that follows holds this negative health. After the restart the hero must have what
	// he had before the fight, and must not be taken for dead.
	PlayerData::GetHero()->Hp = -5; // between the last blow and the end
	Game::Save();
	game.Restart();
	ASSERT_FALSE(hand.Do("resume"));
	EXPECT_EQ(PlayerData::GetHero()->Hp, health);
	EXPECT_FALSE(IsOpen("DeadPanel"));
	EXPECT_EQ(Handymen().HeroHp, 0);
}
