/*
 * Checks single fights and series against numbers worked out by hand, on the ground that Arena
 * prepares. The first tests compare the noted actions, the health, the gear, the spoils and the
 * herd after a fight, and try out skills and pets. FightTypesTest then gives each kind of fight
 * its own source of timber, so that the amount gained shows which row has paid. It also checks
 * what each kind records, gives back or refuses. Several tests run more than one fight on the same
 * player, so health, bag and herd carry over unless they are set again.
 */
#include "game/app/media/ColorUtil.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/fight/FightDefeat.h"
#include "game/fight/encounters/fight/FightVictory.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/GameEventData.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/cave_content_def.h"
#include "tables/home_test.h"
#include "tables/instance_variation_def.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/lostland_monster_def.h"
#include "tables/maintask_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/partner_monster_def.h"
#include "tables/tar_pits_event.h"
#include "tests/game/fight/encounters/Arena.h"

using testing::Contains, testing::HasSubstr, testing::StartsWith;

using EventFightTest = Arena;

// The beast's 30 come down to 28, so three blows leave 916 at most and 910 at least. The piece in
// slot 1 loses 4, as many as the hero's blows, and the one in slot 3 loses 3, as many as the
// beast's.
TEST_F(EventFightTest, AWonFightCostsHealthAndGearAndPaysOnce) {
	Wear(4011, 50); // sandals: 1 less of each blow
	Wear(2011, 50);
	EventFight &fight = FightBeast();
	EXPECT_EQ(shown.actions, "1>3 1< 3>1 3< 1>3 1< 3>1 3< 1>3 1< 3>1 3< 1>3 1< ");
	EXPECT_THAT(TheHero().Hp, About(1000 - 3 * 28, -3));
	EXPECT_EQ(TheHero().outer_injury, 3);
	EXPECT_EQ(HeroInfo::EquipArray()[1].Durable, 46);
	EXPECT_EQ(HeroInfo::EquipArray()[3].Durable, 47);
	EXPECT_EQ(Owned(), 3);
	EXPECT_EQ(Left(Beast), 4);
	EXPECT_THAT(Explored().PassEventID, Contains(Beast));
	EXPECT_FALSE(Explored().PassEventIDForRound.Contains("9000")) << "four rounds are no quick win";
	EXPECT_FALSE(fight.IsFight || fight.IsLost);
}

// With 90 health a beast falls to the second blow. Five fights are asked for, but the herd has
// two, so the series ends after two wins.
TEST_F(EventFightTest, ASeriesEndsWithItsTeam) {
	ChangeBeast(R"("hp": 90)");
	Left(Beast) = 2;
	std::string told;
	EventFight::ended->Add([&](FightType type, bool isWon) { told += AsText(int(type)) + (isWon ? "+" : "-"); });
	EventFight &fight = FightBeast({}, 5);
	// Emptying the text here leaves only the next fight in it. 13 is the kind a request has unless
	// it names another.
	EXPECT_EQ(std::exchange(told, ""), "13+13+");
	ASSERT_EQ(fight.DropInfoList.items.size(), 1);
	EXPECT_EQ(fight.DropInfoList.items[0].Num, 6) << "what the whole series has brought is listed";
	// The beast's first blow of 30 ends this fight. It must leave the six timber as they are, and
	// the earlier fight can still be read.
	TheHero().Hp = 10;
	Fight({.monster = One(), .type = FightType::活动挑战});
	EXPECT_EQ(told, "11-");
	EXPECT_EQ(Owned(), 6);
	EXPECT_EQ(Left(Beast), 0);
	// Both wins took two rounds and count as quick, unlike the four rounds of the test above.
	EXPECT_EQ(Explored().PassEventIDForRound["9000"], 2);
	EXPECT_FALSE(fight.IsFight);
}

// One fight costs 90 to 96. Three would leave 12 to 30 of his 300, so a fourth could not be
// survived. At least one has to be fought, and the herd must not be used up.
TEST_F(EventFightTest, ASeriesStopsBeforeItKills) {
	TheHero().Hp = 300;
	EventFight &fight = FightBeast({}, 5);
	EXPECT_FALSE(fight.IsFight || fight.IsLost);
	EXPECT_GT(TheHero().Hp, 0);
	EXPECT_GT(Left(Beast), 0);
	EXPECT_LT(Left(Beast), 5);
}

// With the coat a blow costs 5 to 7, so the first fight leaves him 79 to 85. The coat breaks on
// the third blow, and without it the next fight would cost 90 to 96. The series has to reckon with
// the gear he has left, not with what the last fight cost.
TEST_F(EventFightTest, ASeriesStopsWhereHisArmourBreaksIfTheNextCouldKill) {
	constexpr int Coat = 10001;
	Change(CSV::equipment_def::ms_table, R"([{"id": 10001, "harm_defend": 25, "increase_abrasion": 1}])");
	Wear(Coat, 3); // as many blows as one beast lands
	TheHero().Hp = 100;
	FightBeast({}, 5);
	EXPECT_EQ(HeroInfo::EquipArray()[2].ID, 0);
	EXPECT_GT(TheHero().Hp, 60) << "the coat took most of it";
	EXPECT_EQ(Left(Beast), 4);
}

// The worn weapon lasts for one blow and the packed one for two more. Both are gone before the
// beast is, so slot and bag end up empty.
TEST_F(EventFightTest, ABrokenWeaponIsReplacedAndDoesNotComeBack) {
	Wear(1011, 1);
	Pack(1011, 2);
	FightBeast();
	EXPECT_EQ(HeroInfo::EquipArray()[0].ID, 0);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Equipment, 1011), 0);

	// At 10000 Dexterity the weapon takes no wear, so its last point outlasts the whole fight.
	FileSaveData::Me->GProperty.functionAccess.Dexterity = 10000;
	Wear(1011, 1);
	FightBeast();
	EXPECT_EQ(HeroInfo::EquipArray()[0].Durable, 1);
}

// After two rounds the beast still has about 100 health, so the hero loses but lives, and no
// killer is noted.
TEST_F(EventFightTest, OnlyADefeatThatKillsHasAKiller) {
	LimitRounds(2);
	EventFight &outlasted = FightBeast();
	EXPECT_TRUE(outlasted.IsLost);
	EXPECT_EQ(shown.actions, "1>3 1< 3>1 3< 1>3 1< 3>1 3< ");
	EXPECT_THAT(shown.lines, Contains(HasSubstr("2回合到了")));
	EXPECT_EQ(TheHero().DeadInfo.MonsterID, 0);

	TheHero().Hp = 10;
	// He falls here, but this kind of fight gives him his health back, so again there is no
	// killer. That also puts him at 10 for the next fight, which does kill him.
	Fight({.monster = One(), .type = FightType::活动挑战});
	EXPECT_EQ(TheHero().DeadInfo.MonsterID, 0);
	FightBeast();
	EXPECT_EQ(TheHero().DeadInfo.MonsterID, Beast);
	EXPECT_EQ(Owned(), 0);
	EXPECT_EQ(Left(Beast), 5);
}

// An event_happen_type of 1 means a meeting on the way. Its level goes up by 10 with the win but
// stops at 200, so 195 gains only 5. The herd stays at five, and both wins count towards the three
// that the task asks for.
TEST_F(EventFightTest, WhatIsMetOnTheWayGrowsAndPaysMore) {
	Change(CSV::instance_event_def::ms_table, R"([{"id": 9000, "event_happen_type": 1, "drop_id": 9001}])");
	Change(CSV::maintask_def::ms_table, R"([{"id": 9, "task_type": 201, "type_para1": 1, "type_para4": 3}])");
	MainTaskInfo &winThree = *PlayerData::Me->mainTaskInfo;
	winThree.TaskID = 9, winThree.TaskState = MainTaskInfo::Runs;
	for (auto [before, after, timber] : {std::tuple{10, 20, 9}, {195, 200, 63}}) {
		GameInfoData::Me->gameEventData["9000"] = std::make_shared<GameEventData>(GameEventData{Beast, before});
		// The bag keeps the timber of the first pass, so only the difference is compared.
		int owned = Owned();
		FightBeast();
		EXPECT_EQ(GameInfoData::Me->gameEventData["9000"]->Lv, after);
		EXPECT_EQ(Owned() - owned, timber);
	}
	EXPECT_EQ(Left(Beast), 5);
	EXPECT_EQ(Explored().EventHappenTimesDic["6"], 2);
	EXPECT_EQ(winThree.FinishNum, 2);
}

TEST_F(EventFightTest, ArmourTakesWhatItCan) {
	auto pet = TakePet();
	auto beast = One();
	Fighters units(beast);
	units.pet = pet;
	for (auto [armour, lost, left] : {std::tuple{50.0f, 0, 20.0f}, {30.0f, 0, 0.0f}, {20.5f, 10, 0.0f}}) {
		pet->Hp = 100;
		units.PetArmor = armour;
		units.ChangeUnitHp(EventUnit::Pet, 30);
		EXPECT_EQ(100 - pet->Hp, lost);
		EXPECT_EQ(units.PetArmor, left);
	}
	// Without a health limit to measure the blow against, the wound has to come out as 0.
	TheHero().OldHpLimit = 0;
	EXPECT_EQ(Encounter::WoundOf(30), 0);
}

// The beast is faster than the pet and fells it with one blow before its turn. The pet pays the 20
// food of food_reduce_die and not the 1 of food_reduce_each on top, so 180 are left. The chase of
// skill 104 then costs the hero exactly 17.
TEST_F(EventFightTest, AFallenPetPaysOnceAndTheMonsterMayGoOnToTheHero) {
	auto pet = TakePet();
	LetBeastGoForPet();
	ChangeBeast(R"("harm": 100)");
	LimitRounds(1);
	FightBeast({Skill(104, "17")});
	EXPECT_EQ(shown.actions, "1>3 1< 3>2 3» 3< ");
	EXPECT_EQ(pet->FoodValue, 180);
	EXPECT_EQ(TheHero().Hp, 983);
}

// The pet falls and has a skill to get up again, but the chase takes 17 from a hero with 10. The
// actions have to end there, without a blow from the pet.
TEST_F(EventFightTest, APetThatGetsUpAgainDoesNotKeepAFallenHeroFighting) {
	TakePet()->SkillList = {Skill(100, "10")};
	LetBeastGoForPet();
	ChangeBeast(R"("harm": 100)");
	TheHero().Hp = 10;
	EXPECT_TRUE(FightBeast({Skill(104, "17")}).IsLost);
	EXPECT_EQ(shown.actions, "1>3 1< 3>2 3» 3< ");
}

TEST_F(EventFightTest, SkillsDoWhatTheySay) {
	// Pieces of JSON for the last argument of Skill, joined with a comma where a case needs both.
	const std::string atStart = R"("trigger_type": 2)", percent = R"("is_percent": 1)";
	struct Case {
		const char *what;
		std::vector<int> hero, beast;
		const char *actions;
		// Two rounds without skills cost the beast 2 * 50 and the hero 2 * 30. A skill shows as
		// the difference: 114 is 2 * (50 + 7), 78 is 2 * (30 + 9), and an opening blow of 10
		// percent adds 20 of the beast's 200.
		int beastLoses, heroLoses; ///< in the two rounds, before chance
	};
	const Case cases[] = {
	    {"nothing", {}, {}, "1>3 1< 3>1 3< 1>3 1< 3>1 3< ", 100, 60},
	    {"an opening blow", {Skill(113, "10", atStart + "," + percent)}, {Skill(113, "5")}, "1>3 1< 3>1", 120, 70},
	    {"healing", {}, {Skill(112, "20")}, "1>3", 80, 60},
	    {"a net for one round", {Skill(111, "0", atStart)}, {}, "1>3 1< 1>3 1< 3>1 3< ", 100, 30},
	    {"a net for two", {Skill(111, "0", atStart + R"(, "trigger_type_para": 1)")}, {}, "1>3 1< 1>3 1< ", 100, 0},
	    {"fog", {}, {Skill(102)}, "3>1 3< 3>1 3< ", 0, 60},
	    {"eyes for it", {Skill(103, "7")}, {Skill(102)}, "1>3", 114, 60},
	    {"fog on both sides", {Skill(102)}, {Skill(102)}, "", 0, 0},
	    {"first attack", {}, {Skill(109, "4")}, "3>1 3< 1>3 1< 3>1", 100, 68},
	    {"a grudge", {}, {Skill(105, "9")}, "1>3", 100, 78},
	    {"proof against pets", {}, {Skill(107, "11")}, "1>3", 122, 60},
	    {"proof against him", {}, {Skill(108, "11")}, "1>3 1< 3>1", 0, 60},
	    {"a quick kill, once",
	     {Skill(110, "0, 8, 2", R"("trigger_type": 4, "trigger_type_para": 1)")},
	     {},
	     "1>3",
	     116,
	     60},
	};
	// Two rounds do not fell the beast, so each case ends at the limit and both losses can be
	// read.
	LimitRounds(2);
	for (const Case &test : cases) {
		SCOPED_TRACE(test.what);
		TheHero().Hp = 1000;
		TheHero().outer_injury = 0;
		TheHero().SkillList = test.hero;
		EventFight &fight = FightBeast(test.beast);
		// The third round opens before it is found to be one too many.
		int lastOpening = test.what == std::string("healing") ? 20 : 0, lastBite = test.heroLoses == 70 ? 5 : 0;
		// Only the beginning of the actions is compared; the health covers the rest. Two blows may
		// add up to 4 by chance.
		EXPECT_THAT(shown.actions, StartsWith(test.actions));
		EXPECT_THAT(200 - fight.Minfo->Hp + lastOpening, About(test.beastLoses, 2));
		EXPECT_THAT(1000 - TheHero().Hp - lastBite, About(test.heroLoses, 2));
	}
}

// The pet is given the monster's name. The lines are compared from their start, because the
// monster's text is also contained in the pet's.
TEST_F(EventFightTest, TheLogTellsTwoOfTheSameNameApart) {
	Change(CSV::pet_def::ms_table, R"([{"id": 9002, "pet_name": "beast"}])");
	LetBeastGoForPet();
	TakePet();
	FightBeast();
	EXPECT_THAT(shown.lines, Contains(StartsWith("beast受到")));
	EXPECT_THAT(shown.lines, Contains(StartsWith("你的beast受到")));
}

/// Or the health that the log gives after each action would not follow from what it told before.
TEST_F(EventFightTest, TheLogTellsWhatOpeningSkillsTake) {
	TheHero().Hp = 999;
	// The skill acts before the first blow, so its line has to be the first of the log.
	FightBeast({Skill(113, "5", R"("is_percent": 1, "trigger_type": 2)")});
	EXPECT_THAT(shown.lines[0], HasSubstr(InRed("-50"))) << "49.95, of which no fraction is left";
}

// Each blow of 50 fells the beast, and each time it rises with 25 percent of its 40 health. After
// three rounds it stands at 10, and the hero has lost by the limit.
TEST_F(EventFightTest, WhoCanGetUpAgainDoesSoUnlessFinished) {
	ChangeBeast(R"("hp": 40)");
	LimitRounds(3);
	int revive = Skill(100, "25", R"("is_percent": 1)");
	EventFight &endless = FightBeast({revive});
	EXPECT_TRUE(endless.IsLost);
	EXPECT_EQ(endless.Minfo->Hp, 10);
	EXPECT_THAT(shown.lines, Contains(Format(Word(12980), endless.units.GetFightName(EventUnit::Monster),
	                                         PassiveSkill(revive).Name())));

	// With skill 101 his blow finishes the beast, so the same revival does not take place and he
	// wins.
	TheHero().SkillList = {Skill(101, "5")};
	EXPECT_FALSE(FightBeast({revive}).IsLost);
	EXPECT_THAT(shown.lines, Contains(HasSubstr("(skill101+5)")));
}

// Throws random mixtures of all skills at hero, pet and beast to show that no mixture keeps a
// fight going. The herd and the timber are checked as well: a win takes one beast and pays three
// timber, a defeat changes neither.
TEST_F(EventFightTest, EveryFightEnds) {
	auto pet = TakePet();
	Change(CSV::monster_def::ms_table, R"([{"id": 9000, "attack_player_rand": 5000}])");
	ChangeBeast(
	    R"("hp": 400, "harm": 90, "shield": 30, "double_hit_rand": 4000, "strike_back_rand": 4000, "crit_rand": 3000)");
	ChangeHero(R"("double_hit_rand": 4000, "strike_back_rand": 4000)");
	std::vector<int> skills;
	// Each effect from 100 to 113 comes in two forms, which makes 28 skills. Effects that 3
	// divides get one number, the others three, as 110 reads three.
	for (int effect = 100; effect <= 113; effect++)
		for (const char *more : {R"("is_percent": 1, "trigger_type": 2)", R"("trigger_type": 1)"})
			skills.push_back(Skill(effect, effect % 3 ? "30, 5, 1" : "30", more));
	auto some = [&] {
		std::vector<int> chosen;
		std::ranges::copy_if(skills, std::back_inserter(chosen), [](int) { return Random::Range(0, 7) == 0; });
		return chosen;
	};
	int won = 0;
	for (int i = 0; i < 150; i++) {
		TheHero().Hp = 300;
		TheHero().SkillList = some();
		pet->SkillList = some();
		// Food and herd are filled up for each fight, since the fights before have used them.
		pet->FoodValue = 200;
		Left(Beast) = 5;
		EventFight &fight = FightBeast(some());
		ASSERT_FALSE(fight.IsFight);
		ASSERT_LE(fight.RoundNum, 31);
		ASSERT_EQ(Left(Beast), fight.IsLost ? 5 : 4);
		won += !fight.IsLost;
	}
	EXPECT_EQ(Owned(), 3 * won);
	// Both outcomes have to turn up often enough, or the checks above would have covered just one
	// of them.
	EXPECT_TRUE(won > 10 && won < 140) << won;
}

/// Each kind of fight has something else to pay from.
class FightTypesTest : public Arena {
protected:
	// The drops 9011 to 9019 pay 11 to 19 timber, and 20 and 21 come straight from their rows. A
	// sum thus tells its sources. Arena::SetUp has to come first, as it makes the player whose
	// records are set here.
	void SetUp() override {
		Arena::SetUp();
		for (int count = 11; count <= 19; count++)
			Change(CSV::drop_def::ms_table, "[" + Drop(9000 + count, Timber, count) + "]");
		Change(CSV::lostland_monster_def::ms_table, R"([{"id": 9000, "drop_id": 9011, "drop_extra_id": 9012}])");
		Change(CSV::lostland_event_def::ms_table,
		       R"([{"id": 9000, "drop_id": 9013, "event_paras2": [10000], "event_paras3": [9014]}])");
		Change(CSV::lostland_grid_def::ms_table, R"([{"id": 9000, "unlock_term_paras2": [9015]}])");
		Change(CSV::home_test::ms_table, R"([{"id": 1, "drop_id": 9016}])");
		Change(CSV::pet_def::ms_table,
		       R"([{"id": 9002, "extra_challenge_id": 9000, "extra_challenge_drop_id": 9017}])");
		Change(CSV::partner_monster_def::ms_table,
		       R"([{"id": 9000, "item_types": [1], "item_ids": [10002], "item_nums": [20]}])");
		Change(CSV::tar_pits_event::ms_table,
		       R"([{"id": 9000, "event_drop_type": [1], "event_drop_id": [10002], "event_drop_num": [21]}])");

		PlayerData &player = *PlayerData::Me;
		player.ThisLostLandInfo->FightMonsterID = player.ThisLostLandInfo->NowClickGridID = 9000;
		HandyManSystem &handymen = *player.handyManSystem;
		handymen.DayBossTabID = handymen.BigBossTabID = handymen.TrialLvTabID = 9000;
		handymen.TrialPara = "2.5";
	}
	// Sets up what a fight may use up, such as the snare or the event of the Lost Land, so that
	// one kind can be fought twice in a row. The caller chooses the outcome by the health: 500 is
	// enough to win, 10 falls to the first blow.
	EventFight &FightOfType(int type, double health) {
		TheHero().Hp = health;
		SnaresSystem &snares = *PlayerData::Me->snaresSystem;
		snares.NowClickTrapID = 7;
		snares.PlaceSnaresDic["7"] =
		    std::make_shared<Snares>(Snares{.ID = 1, .PetList = {PetData::CreatPet(Dog)}});
		GameInfoData::Me->miningSystem->EventID = 9000;
		PlayerData::Me->ThisLostLandInfo->EventList = {std::make_shared<EventInfo>(EventInfo{.ID = 9000})};
		return Fight({.monster = One(), .type = FightType(type), .dropID = 9018});
	}
};

TEST_F(FightTypesTest, PayRestoreAndHoldAsTheirKindHasIt) {
	struct Case {
		int timber;
		bool healsWinner, healsLoser, canRun = true;
	};
	// The place in the list is the number of the FightType. Kind 0 pays 11 + 12 = 23 and kind 1
	// pays 13 + 14 = 27. Kind 12 pays the dropID of the request, and kind 13, which has no event
	// here, the seven timber of the beast's own row.
	const Case types[] = {{23, false, false}, {27, false, false}, {20, true, true, false}, {20, true, true, false},
	                      {30, true, true},   {0, false, false},  {16, false, false},      {17, false, true},
	                      {0, false, false},  {15, false, false}, {21, true, true},        {0, true, true},
	                      {18, false, false}, {7, false, false}};
	for (int type = 0; type < 14; type++) {
		SCOPED_TRACE(type);
		int before = Owned();
		EXPECT_EQ(FightOfType(type, 500).CanRunAway(), types[type].canRun);
		// A win costs health, so he has exactly 500 afterwards only if the kind gives it back. The
		// check with 10 works the same way for a defeat.
		EXPECT_EQ(TheHero().Hp == 500, types[type].healsWinner);
		EXPECT_TRUE(FightOfType(type, 10).IsLost);
		EXPECT_EQ(TheHero().Hp == 10, types[type].healsLoser);
		// Each kind was won once and lost once, so the timber covers both fights.
		EXPECT_EQ(Owned() - before, types[type].timber);
	}
	PlayerData &player = *PlayerData::Me;
	// Two fights were fought, but only the win is counted.
	EXPECT_EQ(player.ThisLostLandInfo->WinBossTimes["9000"], 1);
	EXPECT_EQ(player.ThisLostLandInfo->ChallengeBossWinTimes, 1);
	EXPECT_EQ(player.handyManSystem->DayBossDay, TimeFormat::GetNowDay()) << "won or lost, it comes once a day";
	EXPECT_EQ(player.handyManSystem->DayBossStage, 1);
	EXPECT_GT(player.handyManSystem->TrialFailTime, 0);
	EXPECT_TRUE(player.HomeEggsInfo->IsKillMonster);
	EXPECT_EQ(player.snaresSystem->PetExtraBossTimesDic["9000"], 1);
	EXPECT_EQ(player.snaresSystem->PetChasesTimesDic["9000"], 1);
	EXPECT_THAT(GameInfoData::Me->miningSystem->FinishEventList, testing::ElementsAre(9000));
	EXPECT_EQ(GameInfoData::Me->festival->FightChallengeDic["0"], 1);
}

// The fights are prepared but never run. His health has to be put by at that point already, so
// that it can be given back if the game ends before the fight does.
TEST_F(FightTypesTest, WhatHealsHimDoesSoAlsoIfTheGameEndsMeanwhile) {
	double &kept = PlayerData::Me->handyManSystem->HeroHp;
	GameInfoData::Me->miningSystem->EventID = 9000;
	TheHero().Hp = 500;
	Change(CSV::maintask_def::ms_table, R"([{"id": 9000, "task_type": 65, "type_para1": 9000, "type_para2": 1}])");
	PlayerData::Me->mainTaskInfo->TaskID = 9000; // which is not lost with the fight
	// These are the kinds that give health back to the winner, the loser or both, and 5, which is
	// on the list because of the task set above.
	for (int type : {2, 3, 4, 5, 7, 10, 11}) {
		// Cleared each time, or the value from the kind before would pass the check.
		kept = 0;
		Minutes stage;
		ASSERT_TRUE(EventFight(stage).Prepare({.monster = One(), .type = FightType(type)})) << type;
		EXPECT_EQ(kept, 500) << type;
	}
}

// With type_para2 at 1 the task is done whether he wins or loses; with 0 only a win does it, and a
// defeat leaves it running.
TEST_F(FightTypesTest, AFightOfTheStoryCountsAlsoIfTheGameEndsWhileItsStoryIsTold) {
	struct Case {
		int para2;
		double health;
		MainTaskInfo::State after;
	};
	for (auto [para2, health, after] : {Case{1, 500, MainTaskInfo::Done},
	                                    {1, 10, MainTaskInfo::Done},
	                                    {0, 500, MainTaskInfo::Done},
	                                    {0, 10, MainTaskInfo::Runs}}) {
		SCOPED_TRACE(Format("{0} {1}", para2, health));
		Change(CSV::maintask_def::ms_table,
		       Format(R"([{"id": 9000, "task_type": 65, "type_para1": 9000, "type_para2": {0}, "type_para3": 1411,
			"type_para4": 1412}])",
		              para2));
		PlayerData::Me->mainTaskInfo->TaskID = 9000;
		// The pass before may have left the task done, so it is set running again.
		PlayerData::Me->mainTaskInfo->TaskState = MainTaskInfo::Runs;
		FightOfType(5, health);
		EXPECT_EQ(PlayerData::Me->mainTaskInfo->TaskState, after);
	}
}

// The snare has to be gone after a win and after a defeat alike.
TEST_F(FightTypesTest, ASnareIsUsedUpWhenItsFightIsDecided) {
	for (double health : {500, 10}) {
		FightOfType(7, health);
		EXPECT_TRUE(PlayerData::Me->snaresSystem->PlaceSnaresDic.empty()) << health;
	}
}

// Unit 2 is the pet, and the notes hold no other numbers than units, so a missing 2 means that it
// neither struck nor was struck. The second fight shows that the same pet does take part
// elsewhere.
TEST_F(FightTypesTest, ThePetStaysOutOfTheMine) {
	TakePet();
	FightOfType(10, 500);
	EXPECT_EQ(shown.actions.find('2'), std::string::npos);
	FightOfType(13, 500);
	EXPECT_THAT(shown.actions, HasSubstr("2>3"));
}

// Prepare has to answer false when the trial, the clicked event, the resource or the monster has
// no row to go by. Arena::Fight would throw here, so Prepare is called directly.
TEST_F(FightTypesTest, AFightWithoutItsRowsIsRefused) {
	PlayerData::Me->handyManSystem->TrialLvTabID = 0;
	PlayerData::Me->ThisLostLandInfo->ClickEventID = 4;
	EventFight fight(shown);
	EXPECT_FALSE(fight.Prepare({.monster = One(), .type = FightType::帮工试炼Boss}));
	EXPECT_FALSE(fight.Prepare({.monster = One(), .type = FightType::迷失之地Boss}));
	EXPECT_FALSE(fight.Prepare({.monster = One(), .isResource = true}));
	EXPECT_FALSE(fight.Prepare({.monster = std::make_shared<MonsterInfo>(MonsterInfo{.ID = 9999})}));
}

TEST_F(FightTypesTest, CryptAndResourceMonstersRecordHowFarHeCame) {
	Change(CSV::cave_content_def::ms_table, R"([{"id": 1, "drop_id": 9011}])");
	Fight({.monster = One(), .isOfCrypt = true});
	EXPECT_EQ(PlayerData::Me->monsterCryptInfo->Lv, 1);
	EXPECT_EQ(Owned(), 11);
	// The spoils of the crypt go to a panel of their own and not to the stage.
	EXPECT_TRUE(IsOpen("ShowRewardPanel") && shown.spoils.empty());

	Change(CSV::instance_variation_def::ms_table,
	       R"([{"id": 1, "monster_id": 9000, "first_drop": 9019, "normal_drop": 9012}])");
	Change(CSV::game_para::ms_table, R"([{"id": 55, "para": 0.5}])");
	PlayerData::Me->ResourceMonsterInfoList = {
	    std::make_shared<ResourceMonsterInfo>(ResourceMonsterInfo{.VariationID = 1})};
	// Gives the timber that one fight at this health and level brings; 500 wins and 10 loses.
	auto gain = [&](double health, int level) {
		int before = Owned();
		TheHero().Hp = health;
		Fight({.monster = Monster::CreateMonster(Beast, 0, level, false, false, 1), .isResource = true});
		return Owned() - before;
	};
	EXPECT_EQ(gain(10, 2), 0) << "never beaten";
	// The first win pays first_drop. Later the normal drop counts, multiplied by the level: a win
	// at level 2 brings 2 * 12 = 24.
	EXPECT_EQ(gain(500, 1), 19);
	// A defeat pays only at a level he has not beaten yet, and only once he has beaten some level.
	EXPECT_EQ(gain(10, 1), 0);
	// 0.6 * 24 is 14.4, of which 14 are paid.
	EXPECT_EQ(gain(10, 2), 14) << "0.6 of 12 at twice the count";
	EXPECT_EQ(gain(500, 2), 24);

	// With a drop of one timber the share of a defeat comes to less than one. The list then has to
	// stay empty instead of holding an entry with the count 0.
	Change(CSV::drop_def::ms_table, Format("[{0}]", Drop(9012, Timber, 1)));
	Change(CSV::game_para::ms_table, R"([{"id": 55, "para": 0}])");
	TheHero().Hp = 10;
	auto tooStrong = Monster::CreateMonster(Beast, 0, 2, false, false, 1);
	EXPECT_TRUE(Fight({.monster = tooStrong, .isResource = true}).DropInfoList.items.empty()) << "no line says 0";
}

// The beaten turtle is always Red, but the place it points to holds White at first. Only if the
// ids agree may the turtle there be marked dead. White has to be tried first, since the mark is
// not taken back between the passes.
TEST_F(FightTypesTest, OnlyTheTurtleThatWasBeatenLeaves) {
	constexpr int Red = 1001, White = 1005;
	Change(CSV::monster_riddle_def::ms_table, R"([{"id": 1001, "hp": 1}])");
	TurtlesInfo &turtle = Explored().TurtlesList[1];
	for (int there : {White, Red}) {
		turtle.Turtles_ID = there;
		auto beaten = Monster::CreateMonster(Red, 0, 1, true, false);
		beaten->IsTurtles = true;
		beaten->TurtlesIndex = 1;
		Fight({.monster = beaten});
		EXPECT_EQ(turtle.Turtles_IsDead, there == Red);
	}
}
