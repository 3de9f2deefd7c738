/*
 * Drives the fight and work screens the way a player would, by scripted taps, typing and passing
 * time, and checks what they show and what they leave behind in the hero, his herds and the
 * clocks. A test first sets up the shared tables and player data, then opens a panel, because a
 * panel takes its starting values from them. Short helpers open the preparation and fight screens
 * and sum up which buttons can be seen and whether time runs again. The gallery at the end opens
 * the same screens once more for each language value, takes pictures of them and looks for
 * blemishes.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/AutomaticBattlePanel.h"
#include "game/fight/encounters/FightAnimationPanel.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/fight/encounters/OtherEventPanel.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/encounters/gathering/AutomaticAcquisitionPanel.h"
#include "game/fight/encounters/popups/EndFightPanel.h"
#include "game/fight/encounters/popups/IntoEventHintPanel.h"
#include "game/fight/encounters/popups/KillBossHintInfoPanel.h"
#include "game/fight/encounters/popups/MonsterInfoPanel.h"
#include "game/fight/encounters/popups/MoveEventPanel_Fall.h"
#include "game/fight/encounters/popups/MoveEventPanel_Fight.h"
#include "game/fight/encounters/rules/SkillCards.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/Screen.h"
#include "game/world/GameEventData.h"
#include "tables/maintask_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/partner_monster_def.h"
#include "tests/game/fight/encounters/Arena.h"
#include "tests/game/ui/Looks.h"

using testing::Contains, testing::ElementsAre, testing::HasSubstr;

class EventScreensTest : public Arena {
protected:
	// Opens the preparation screen without starting a fight. The default monster is made by a call
	// of One() each time, so a test that wants to look at the monster later has to make it and
	// pass it in.
	static void Prepare(std::shared_ptr<MonsterInfo> monster = One(), int event = Beast) {
		Open<SkillSetPanel>()->Init(monster, event, false, false, FightType::其他);
	}
	// Skips the preparation and goes straight into a single fight. The monster comes first here
	// but second in the panel's Init, so mind the order when adding arguments.
	static void BeginFight(std::shared_ptr<MonsterInfo> monster = One(), int event = Beast,
	                       FightType type = FightType::其他) {
		Open<FightEventPanel>()->Init(event, monster, false, false, 1, type);
	}
	/// Those of a screen's buttons that are there.
	static std::string Buttons(const std::string &panel) {
		// The answer follows the order of the list below, not the places on the screen, so an
		// expected text must read "AutomaticBattle Fight Ret" and never the other way round. An
		// empty text means that no button is visible.
		std::vector<std::string> there;
		for (const char *name : {"Finish", "AutomaticBattle", "Fight", "Ret", "Fail"})
			if (Canvas::Node()->At(panel + "/" + name)->Visible()) there.push_back(name);
		return Join(there, " ");
	}
	// Asking has effects: it closes a hint and lets 0.02 seconds pass. Ask only where neither
	// disturbs what is checked next.
	static bool AllClocksRun() {
		LoadPanel::ClosePanel("SmallHintPanel"); // that there is mail waits for a free screen, and holds the world
		Game::Pass(0.02);                        // what was closed is gone after a frame
		return Clock::Scale() == 1 && Screen::WorldSpeed() == 1;
	}
};

TEST_F(EventScreensTest, ABrokenWeaponIsNoLongerInHisHand) {
	// One point of durability is left, so the weapon gives out early in the fight.
	Wear(1011, 1);
	BeginFight();
	NodeRef weapon = Canvas::Node()->At("FightEventPanel/FightScene/Hero/Weapon");
	EXPECT_TRUE(weapon->Shown());
	Do("wait 5");
	EXPECT_FALSE(weapon->Shown());
	// Finish alone means that the fight still runs. The weapon went out of his hand in the middle
	// of it, not because the scene had ended.
	EXPECT_EQ(Buttons("FightEventPanel"), "Finish");
}

TEST_F(EventScreensTest, AFourthCardWaitsForRoom) {
	// Three cards fill the hand. Choosing card 1 must bring the toast and leave the list exactly
	// as it was, with nothing pushed out to make room.
	TheHero().AssembleSkillCardList = {2, 3, 4};
	Prepare();
	Do("tap [SkillSetPanel/HeroSkill/Scroll View/Viewport/Content/1/Button]");
	Do("tap SkillSetPanel/SkillInfo/Choose/Click");
	EXPECT_EQ(Toast(), Word(12241));
	EXPECT_EQ(TheHero().AssembleSkillCardList, std::vector({2, 3, 4}));
}

TEST_F(EventScreensTest, AFightIsPreparedFoughtAndRepeated) {
	// A beast has 200 health otherwise. With 40 the many fights of this test stay short.
	ChangeBeast(R"("hp": 40)");
	Prepare();
	Do("tap [SkillSetPanel/HeroSkill/Scroll View/Viewport/Content/2/Button]");
	EXPECT_EQ(Toast(), Word(813));
	Do("tap [SkillSetPanel/HeroSkill/Scroll View/Viewport/Content/1/Button]");
	Do("tap SkillSetPanel/SkillInfo/Choose/Click");
	// The choice counts at once: one of three places is taken, the same limit that turns a fourth
	// card away.
	Do("see SkillSetPanel/SkillInfo/Choose/Num 1/3");
	Do("tap SkillSetPanel/SkillInfo/Button");
	// A look into the bag and back must leave the preparation as it was, with the world still
	// standing.
	Do("tap SkillSetPanel/Bag");
	Do("tap PlayerInfoPanel/Content/Property/Ret");
	// The number starts at one, so one tap on Add makes two fights, which the fight screen then
	// counts as 2/2.
	Do("tap SkillSetPanel/AutomaticFight/ChooseNum/Add");
	EXPECT_TRUE(Screen::WorldStands());
	Do("tap SkillSetPanel/Fight");
	EXPECT_EQ(Buttons("FightEventPanel"), "Finish");
	Do("see FightEventPanel/FightState/Text 2/2");
	Do("until FightEventPanel/Ret");
	EXPECT_EQ(Buttons("FightEventPanel"), "AutomaticBattle Fight Ret");
	// Five of at most eight beasts stood there. Two have fallen, so 3/8 is left.
	Do("see FightEventPanel/EquipInfo/5 3/8");

	Do("tap FightEventPanel/Reward/1");
	Do("tap PropInfoPanel/Ret");
	Do("tap FightEventPanel/Fight");
	Do("until FightEventPanel/AutomaticBattle");
	Do("tap FightEventPanel/AutomaticBattle");
	// Nine is more than there are: after two fights and the single one before, two beasts remain,
	// and the run is cut down to them.
	Do("type AutomaticBattlePanel/ChooseNum/InputField 9");
	Do("tap AutomaticBattlePanel/True");
	Do("until FightEventPanel/Ret");
	EXPECT_EQ(Buttons("FightEventPanel"), "AutomaticBattle Ret");
	// Each of the five beasts brought three pieces, 5 * 3 = 15. None is left, which is why Fight
	// has gone from the buttons and AutomaticBattle answers with a toast only.
	EXPECT_EQ(Owned(), 15);
	Do("tap FightEventPanel/AutomaticBattle");
	EXPECT_EQ(Toast(), Word(667));
	Do("tap FightEventPanel/Ret");
	EXPECT_TRUE(AllClocksRun());
}

TEST_F(EventScreensTest, CarefulHandsAreToldOf) {
	ChangeBeast(R"("hp": 40)");
	FileSaveData::Me->GProperty.functionAccess.Dexterity = 10000;
	BeginFight();
	Do("until FightEventPanel/EquipInfo/Hint");
	Do("is FightEventPanel/EquipInfo/Hint " + Word(591));
	Do("until FightEventPanel/Ret");
	// The hint may outlast the fight for a moment, so it gets a second to go before it is looked
	// for.
	Do("wait 1");
	Do("gone FightEventPanel/EquipInfo/Hint");
}

TEST_F(EventScreensTest, NoBlowLandsBehindTheQuestion) {
	BeginFight();
	NodeRef hero = Canvas::Node()->At("FightEventPanel/FightScene/Hero");
	// Steps frame by frame until the hero has left his place, so that the question opens in the
	// middle of his attack. The first 0.1 seconds let the scene take its place before the start is
	// read.
	for (Vec3 start = (game.Pass(0.1), hero->LocalPos()); hero->LocalPos() == start;) game.Pass(1 / 60.0);
	Open<EndFightPanel>()->Init(Beast);
	Vec3 place = hero->LocalPos();
	// Two seconds pass in which neither his place nor the beast's health may change. That the
	// health falls after Cancel shows that the blow was held back and not lost.
	game.Pass(2);
	EXPECT_EQ(hero->LocalPos(), place);
	EXPECT_EQ(FightEventPanel::Me->GetMonster()->Hp, 200);

	Do("tap EndFightPanel/Cancel");
	EXPECT_LT(FightEventPanel::Me->GetMonster()->Hp, 200);
	Do("tap FightEventPanel/Finish");
	Do("tap EndFightPanel/True");
	EXPECT_FALSE(IsOpen("FightEventPanel"));
	// Who runs away has felled nothing, so all five beasts are still there.
	EXPECT_EQ(Left(Beast), 5);
	EXPECT_TRUE(AllClocksRun());
}

TEST_F(EventScreensTest, RunningCostsNoHealthWhereLosingCostsNothing) {
	Change(CSV::maintask_def::ms_table, R"([{"id": 9000, "task_type": 65, "type_para1": 9000, "type_para2": 1}])");
	PlayerData::Me->mainTaskInfo->TaskID = 9000;
	for (auto type : {FightType::其他, FightType::地图元件, FightType::活动挑战}) {
		// Has to be read in each round, since the first kind of fight does cost health and the
		// next one starts with what is left.
		double before = TheHero().Hp;
		BeginFight(One(), 0, type);
		TheHero().Hp -= 50;
		Do("tap FightEventPanel/Finish");
		Do("tap EndFightPanel/True");
		EXPECT_FALSE(IsOpen("FightEventPanel"));
		// Only the first kind keeps the 50 points lost. For the others "at least as much as
		// before" is asked, so health gained on the way does not break the test.
		EXPECT_EQ(TheHero().Hp >= before, type != FightType::其他);
	}
}

TEST_F(EventScreensTest, HoweverTheyCloseTimeGoesOn) {
	Prepare();
	// Closes the screen from outside, without any of its buttons. Whatever a panel stopped on
	// opening must start again on this way too.
	LoadPanel::ClearPanel();
	EXPECT_TRUE(AllClocksRun());
	BeginFight();
	// Lies on top of a fight, so two panels close together, and the clocks must come back to
	// exactly 1 rather than be released once too often or too seldom.
	Open<EndFightPanel>();
	LoadPanel::ClearPanel();
	EXPECT_TRUE(AllClocksRun());

	// A monster that the tables do not know. Screens opened for it must not stay, and must not
	// leave the world standing either. OtherEventPanel gets a known monster but an unknown event.
	auto unknown = std::make_shared<MonsterInfo>(MonsterInfo{.ID = 9999});
	Prepare(unknown);
	BeginFight(unknown);
	Open<OtherEventPanel>()->Init(9999, One(), 1);
	EXPECT_FALSE(LoadPanel::PanelIsActive(2, {"SkillSetPanel", "FightEventPanel", "OtherEventPanel"}));
	EXPECT_TRUE(AllClocksRun());
}

TEST_F(EventScreensTest, TheDeathScreenNamesWhoWon) {
	TheHero().Hp = 10;
	BeginFight();
	Do("until FightEventPanel/Fail");
	EXPECT_EQ(Buttons("FightEventPanel"), "Fail");
	// Going back is as good as tapping Fail, the only button left, and leads to the death screen.
	Do("back");
	Do("see DeadPanel/State/1 beast");
}

TEST_F(EventScreensTest, ARevivalIsSeenAndTheFightGoesOn) {
	TheHero().Hp = 10;
	// Skill 100 brings him back with 500 health.
	TheHero().SkillList = {Skill(100, "500")};
	BeginFight();
	Do("until \"skill100\"");
	// Compared as soon as the skill's name shows, because further blows would lower the number.
	// The fight then has to come to its end with a victory.
	EXPECT_EQ(TheHero().Hp, 500);
	Do("until FightEventPanel/Ret 20");
}

TEST_F(EventScreensTest, SomeFightsAllowNoRunning) {
	Change(CSV::partner_monster_def::ms_table, R"([{"id": 9000}])");
	// The boss of the day is looked up by this ID, so it must match the row put into the table
	// above.
	PlayerData::Me->handyManSystem->DayBossTabID = 9000;
	TheHero().Hp = 10;
	BeginFight(One(), 0, FightType::帮工每日Boss);
	// Not even Finish is offered while this fight runs.
	EXPECT_EQ(Buttons("FightEventPanel"), "");
	Do("until FightEventPanel/Fail");
	Do("see FightEventPanel/EquipInfo/5 1/1"); // it has won
	Do("tap FightEventPanel/Fail");
	// Losing this kind of fight just closes it. The death screen that follows other defeats stays
	// away.
	EXPECT_FALSE(IsOpen("DeadPanel"));
}

TEST_F(EventScreensTest, SpeedsGoRoundAndBearADamagedSave) {
	// Takes the beast's herd out of the save. The fight itself must bear that, and only the
	// repeated battle at the end is refused.
	PlayerData::Me->RaceDic.Erase("9000");
	BeginFight();
	// No speed-up has been bought yet, so a tap changes nothing.
	Do("tap FightEventPanel/Speed");
	Do("is FightEventPanel/Speed/Text x1");
	// 77 is none of the known speeds. The first tap must fall back to x1, and from there the round
	// goes x1.5, x2 and x1 again.
	GameInfoData::Me->eventSpeedUpInfoDic["1"] = std::make_shared<EventSpeedUpInfo>(EventSpeedUpInfo{1, 2, 77});
	game.Pass(2);
	for (const char *speed : {"x1", "x1.5", "x2", "x1"}) {
		Do("tap FightEventPanel/Speed");
		Do(Format("is FightEventPanel/Speed/Text {0}", speed));
	}
	Do("until FightEventPanel/Ret 20");
	Do("tap FightEventPanel/AutomaticBattle");
	EXPECT_FALSE(IsOpen("AutomaticBattlePanel")) << "its herd is missing";
}

TEST_F(EventScreensTest, AHungryPetEatsFirst) {
	auto pet = TakePet();
	// With an empty stomach and food in the bag, the first tap on Fight feeds the pet instead of
	// starting, so the preparation screen stays open.
	pet->FoodValue = 0;
	DropModule::AddDropProp(PropType::Material, 10080, 1, DropPropWay::其他);
	Prepare();
	Do("tap SkillSetPanel/Fight");
	EXPECT_TRUE(pet->FoodValue > 0 && IsOpen("SkillSetPanel"));

	// Hungry again, but the only food is eaten. The player is asked first, and when he declines,
	// the fight starts without the pet.
	pet->FoodValue = 0;
	Do("tap SkillSetPanel/Fight");
	Do("tap AdFunctionPanel/Ret");
	Do("gone FightEventPanel/FightScene/Pet");
	Do("until FightEventPanel/Ret 20");
}

TEST_F(EventScreensTest, TheHintBeforeAFightHandsOver) {
	SkillCards::Toggle(1);
	auto pet = TakePet();
	Open<IntoEventHintPanel>()->Init(Beast, One(), 3, false, false, FightType::其他);
	Do("tap IntoEventHintPanel/True");
	// The number given to the hint, three, must arrive in the fight unchanged.
	Do("see FightEventPanel/FightState/Text 3/3");
	// Card 1 reaches the companion as skill 2. The card was chosen before there was a pet, so the
	// list is filled on the way into the fight.
	EXPECT_THAT(pet->SkillList, ElementsAre(2));
}

TEST_F(EventScreensTest, ANewCompanionUsesTheCarriedCardsFromItsFirstRoundOn) {
	constexpr int Hunter = 4; // the hero takes 8% at the start, his companion 6% of what is left
	SkillCards::Toggle(Hunter);
	TakePet();
	auto beast = One();
	Open<FightEventPanel>()->Init(Beast, beast, false, false, 1, FightType::其他);
	// 200 less 8% is 184, and 184 less 6% is 172.96, of which 172 remains. No time passes before
	// the check, so both cards must have worked while the fight was being opened.
	EXPECT_EQ(beast->Hp, 172);
}

TEST_F(EventScreensTest, ATasksFightCallsBackOnce) {
	int calls = 0;
	// Adds up the results instead of counting calls: 1 proves one call that reported a victory,
	// since a second would make it 2 and a defeat would add nothing.
	Open<FightEventPanel>()->Init(One(), 9001, FightType::任务串, [&](int result) { calls += result; });
	Do("until FightEventPanel/Ret 20");
	// A fight that belongs to a task cannot be repeated, so only the way out is offered.
	EXPECT_EQ(Buttons("FightEventPanel"), "Ret");
	EXPECT_EQ(calls, 1);
	EXPECT_EQ(Owned(), 7);
}

TEST_F(EventScreensTest, BossesHaveTheirAftermath) {
	struct Case {
		int boss;
		const char *button, *thenOpen;
	};
	// Each boss is beaten in turn, the button that ends the encounter is tapped, and the named
	// panel has to follow.
	for (auto [boss, button, thenOpen] : {Case{1000, "FightEventPanel/Ret", "PlayTipsPanel"},
	                                      {1013, "MutantsWinPanel/True", "MagneticTapePanel"},
	                                      {1014, "KillBossHintInfoPanel/Button", "MainPanel"}}) {
		// With one point of health and of harm the boss falls quickly. The row must be in the
		// table before One() makes the monster from it.
		Change(CSV::monster_riddle_def::ms_table,
		       "[{\"id\": " + AsText(boss) + R"(, "hp": 1, "harm": 1, "harm_defend": 0, "shield": 0}])");
		BeginFight(One(boss, true), 0);
		Do(Format("until {0}", button));
		// This panel could lie over the button that is tapped next.
		LoadPanel::ClosePanel("SolvingPuzzlesInfoPanel");
		game.Pass(1);
		Do(Format("tap {0}", button));
		EXPECT_TRUE(IsOpen(thenOpen)) << boss;
		EXPECT_THAT(Explored().KillBossID, Contains(boss));
		LoadPanel::ClearPanel();
	}

	// Boss 1012 is not weakened, and the hero comes with 10 health, because this time he has to
	// lose.
	auto shape = One(1012, true);
	TheHero().Hp = 10;
	TheHero().SkillList = {Skill(113, "500")};
	BeginFight(shape, 0);
	Do("until MutantsFailPanel/True");
	Do("tap MutantsFailPanel/True");
	// The defeat is forgiven: the boss is whole again, the hero has nearly all of his 1000 health,
	// and no killer is noted.
	EXPECT_EQ(shape->Hp, shape->MaxHp);
	EXPECT_GT(TheHero().Hp, 900);
	EXPECT_EQ(TheHero().DeadInfo.MonsterID, 0);
}

TEST_F(EventScreensTest, WorkIsChosenStoppedAndRepeated) {
	Wear(Axe, 12);
	Open<AutomaticBattlePanel>()->Init(Tree, {8, 5}, One(Tree));
	// Five of eight trees stand and five are proposed, so Add has nothing to add.
	Do("tap AutomaticBattlePanel/ChooseNum/Add");
	Do("is AutomaticBattlePanel/ChooseNum/InputField/Text 5");
	Do("tap AutomaticBattlePanel/True");
	// The third tree of five is being felled when he stops. Two are done, and 2 * 3 = 6 pieces are
	// shown.
	Do("until \"伐木中（3/5）\" 20");
	Do("tap OtherEventPanel/Finish");
	Do("is EndFightPanel/Desc " + Word(174));
	Do("tap EndFightPanel/True");
	Do("see ShowRewardPanel 6");
	LoadPanel::ClearPanel();

	Open<OtherEventPanel>()->Init(Tree, One(Tree), 1);
	Do("until OtherEventPanel/Fight");
	// The picture of the tree is exchanged when it falls, while the screen stays open for another
	// round.
	auto felled = Canvas::Node()->Find<Image>("OtherEventPanel/OtherEventScene/Monster");
	EXPECT_EQ(felled->sprite, LoadSprite::GetCommen("DeadImage"));
	// Takes the axe out of his hand, so repeating must be refused with a toast. One more tree
	// brought the total from 6 to 9.
	HeroInfo::EquipArray()[AxeSlot].ID = 0;
	Do("tap OtherEventPanel/Fight");
	EXPECT_EQ(Toast(), Word(626));
	Do("tap OtherEventPanel/Ret");
	EXPECT_EQ(Owned(), 9);
	EXPECT_TRUE(AllClocksRun());
}

TEST_F(EventScreensTest, AllOfAPatchIsProposedAndWhatThatLeavesIsTold) {
	constexpr int Palm = 51101, Boar = 50101;
	// The second number is what stands in the herd's other place. The warning is due only for
	// palms while some still stand there; with none elsewhere, or for boars and common trees, the
	// hint stays empty.
	struct {
		int event, elsewhere;
		bool staysBare;
	} cases[] = {{Palm, 3, true}, {Palm, 0, false}, {Boar, 3, false}, {Tree, 3, false}};
	for (auto [event, elsewhere, staysBare] : cases) {
		auto herd = std::make_shared<RaceInfo>();
		herd->ID = event;
		herd->RaceModelList = {{.MaxNum = 5, .Num = 5}, {.MaxNum = 5, .Num = elsewhere}};
		PlayerData::Me->RaceDic[AsText(event)] = herd;
		Open<AutomaticBattlePanel>()->Init(event, herd->RaceModelList[0], One(event));
		Do("is AutomaticBattlePanel/ChooseNum/InputField/Text 5");
		EXPECT_EQ(Canvas::Node()->Find<Text>("AutomaticBattlePanel/Hint")->text, staysBare ? Word(8450) : "");
		// The panel must follow the herd while it is open: the number shown drops to 4 without
		// another Init.
		herd->RaceModelList[0].Num = 4;
		Do("see AutomaticBattlePanel/Num 4");
		LoadPanel::ClosePanel("AutomaticBattlePanel");
	}
}

TEST_F(EventScreensTest, BeforeAHiveIsOpenedWhoWearsNoSmockIsWarned) {
	constexpr int Beehive = 20001, Smock = 10001, ClothesSlot = 2;
	for (bool wears : {false, true}) {
		// Written straight into the slot, since the loop also needs him without clothes.
		HeroInfo::EquipArray()[ClothesSlot].ID = wears ? Smock : 0;
		Open<AutomaticBattlePanel>()->Init(Beehive, {8, 5}, One(Beehive));
		std::string hint = Canvas::Node()->Find<Text>("AutomaticBattlePanel/Hint")->text;
		// The hint has to name the smock exactly when he does not wear one.
		EXPECT_EQ(hint.find(PropModule::GetPropName(102, Smock)) != std::string::npos, !wears) << hint;
		Do(wears ? "is AutomaticBattlePanel/ChooseNum/InputField/Text 5"
		         : "is AutomaticBattlePanel/ChooseNum/InputField/Text 1"); // each of them hurts
		LoadPanel::ClosePanel("AutomaticBattlePanel");
	}
}

TEST_F(EventScreensTest, WhatTheScreenListsNeedsNoToast) {
	Change(CSV::box_drop::ms_table,
	       R"([{"id": 5, "rand_pos": 10000, "item_type": [2], "item_id": [11001], "max_rand_pos": [10000]}])");
	Change(CSV::instance_event_def::ms_table, R"([{"id": 9001, "event_type": 5}])");
	Open<OtherEventPanel>()->Init(Tree, One(Tree), 1);
	Do("tap BoxDropPanel/TrueBtn");
	Do("is OtherEventPanel/Reward/1/Text 3");
	// The three pieces are already listed on the work screen behind the box, so the last toast
	// must not announce them again.
	EXPECT_NE(Toast(), PropModule::GetPropName(1, Timber) + "*3");
	EXPECT_EQ(Owned(), 3);
}

TEST_F(EventScreensTest, OnTheWayHeFallsFindsAndFights) {
	Open<MoveEventPanel_Fall>()->Init(105);
	// The loss is taken from the hero and then looked for on the screen, so the test does not
	// depend on how much this event costs.
	int lost = 1000 - Truncate(TheHero().Hp);
	EXPECT_GT(lost, 0);
	EXPECT_EQ(Hero::GetHeroAttrib(1), 1000) << "his highest health stays";
	Do(Format("see MoveEventPanel_Fall/Loss -{0}", lost));
	Do("tap MoveEventPanel_Fall/True");
	// With 5 health the same fall would take more than he has. It stops at 1.
	TheHero().Hp = 5;
	Open<MoveEventPanel_Fall>()->Init(105);
	EXPECT_EQ(TheHero().Hp, 1) << "a slip kills nobody";
	Do("tap MoveEventPanel_Fall/True");

	// Event 104 is set to level 11, which must reach the monster's sheet by way of the preparation
	// screen.
	GameInfoData::Me->gameEventData["104"] = std::make_shared<GameEventData>(GameEventData{104, 11});
	Open<MoveEventPanel_Fight>()->Init(104);
	Do("tap MoveEventPanel_Fight/True");
	Do("tap SkillSetPanel/MonsterInfo/MonsterInfoBtn");
	Do("see MonsterInfoPanel/Attrib/Lv 11");
	Do("tap MonsterInfoPanel/Ret");
	HeroMoveState &move = TheHero().MoveState;
	// Gives him a journey that has been interrupted, so that IsMoving can only become true because
	// he declined the fight.
	move.DestinationID = move.StartPlaceID + 1;
	move.IsMoving = false;
	Do("tap SkillSetPanel/False");
	EXPECT_TRUE(move.IsMoving) << "he goes on without a fight";
	LoadPanel::ClearPanel();

	Open<MoveEventPanel_Fight>()->Init(101);
	Do("see MoveEventPanel_Fight/Title 路边的木箱");
	Do("tap MoveEventPanel_Fight/True");
	EXPECT_EQ(Buttons("OtherEventPanel"), "Ret");
}

TEST_F(EventScreensTest, TheAnnouncementOfAFightGoesByItself) {
	LoadPanel::AddPanel("FightAnimationPanel");
	// Looks 0.2 seconds before the end and 0.2 seconds after it, which leaves room for the length
	// of a frame.
	game.Pass(FightAnimationPanel::Duration - 0.2);
	EXPECT_TRUE(IsOpen("FightAnimationPanel"));
	game.Pass(0.4);
	EXPECT_FALSE(IsOpen("FightAnimationPanel"));
}

TEST_F(EventScreensTest, TheIdleFightFellsItsMonsterAgainAndAgain) {
	// A bare panel with just the figures that the idle fight moves, so it can be watched without
	// the screen around it.
	Layouts::Define("UIPanel/Idle", R"(<panel><HangUpFightAnimatoin/><node name="FightUnit">
		<image name="Hero" x="-281" width="50" height="50"/><image name="Pet" x="-127" width="50" height="50"/>
		<image name="Monster" x="237" width="50" height="50"/><damage name="Damage"/></node></panel>)");
	ChangeHero(R"("harm": 300)");
	LoadPanel::AddPanel("Idle");
	NodeRef monster = Canvas::Node()->At("Idle/FightUnit/Monster");
	Do("until Idle/FightUnit/Pet/Damage");
	int falls = 0;
	for (int tenth = 0; tenth < 300; tenth++) {
		// Counts only the change from shown to hidden. A monster that stays down for several steps
		// is one fall. 300 steps of 0.1 seconds make 30 seconds.
		bool stood = monster->Shown();
		game.Pass(0.1);
		falls += stood && !monster->Shown();
	}
	EXPECT_GE(falls, 2);
	EXPECT_EQ(TheHero().DeadInfo.MonsterID, 0);
}

// Runs the gallery once for each value listed at the very end, with the helpers of the tests
// above.
class EventGalleryTest : public EventScreensTest, public testing::WithParamInterface<int> {};

TEST_P(EventGalleryTest, AllScreensAreTidy) {
	UseScreen(1024, 768, GetParam());
	for (int piece : {1011, 3021, Axe, 7011, 10001}) Wear(piece, 87);
	Pack(Axe, 20);
	TakePet(11005);
	TheHero().UnLockSkillCardList = {5, 6};
	for (int card : {5, 6}) SkillCards::Toggle(card);
	Explored().PassEventID = {9, 51101, 51103};
	Explored().PassEventIDForRound["10"] = 3;
	// Entries that call Init through Me need their panel to be open before the function runs, and
	// those with an empty function need nothing more than that.
	const Exhibit exhibits[] = {
	    {"SkillSetPanel", "before", [] { Prepare(One(51001), 51001); }},
	    {"MonsterInfoPanel", "sheet", [] { MonsterInfoPanel::Me->Init(One(50601)); }},
	    {"FightEventPanel", "fight", [] { BeginFight(One(50101), 10); }, 1.3},
	    {"FightEventPanel", "won", [] { BeginFight(One(50102), 50102); }, 14},
	    {"FightEventPanel", "boss", [] { BeginFight(One(1000, true), 0); }, 8},
	    {"AutomaticBattlePanel", "count",
	     [] {
		     AutomaticBattlePanel::Me->Init(51101, {3, 2}, One(51101));
	     }},
	    {"OtherEventPanel", "felling", [] { OtherEventPanel::Me->Init(51101, One(51101), 2); }, 3.2},
	    {"OtherEventPanel", "hive", [] { OtherEventPanel::Me->Init(20001, One(20001), 1); }, 10},
	    {"EndFightPanel", "run", [] { EndFightPanel::Me->Init(0); }},
	    {"MoveEventPanel_Fight", "met", [] { MoveEventPanel_Fight::Me->Init(103); }},
	    {"MoveEventPanel_Fall", "fall", [] { MoveEventPanel_Fall::Me->Init(106); }},
	    {"MutantsFailPanel", "spared", [] {}},
	    {"AutomaticAcquisitionPanel", "gathering", [] { AutomaticAcquisitionPanel::Me->Init(1001); }},
	    {"FightAnimationPanel", "announced", [] {}, 0.6},
	};
	// The language value is part of the name, so the second run does not overwrite the pictures of
	// the first.
	for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("encounter-{0}-{1}", GetParam(), exhibit.name));

	// These two views open only by a tap within the preparation screen, so they cannot stand in
	// the table above. Just the opened view is searched for blemishes, not the whole screen.
	for (auto [button, view] :
	     {std::pair{"HeroSkill/Scroll View/Viewport/Content/5/Button", "SkillInfo"}, {"TraitRaise", "TraitRaiseUI"}}) {
		Prepare();
		Do(Format("tap [SkillSetPanel/{0}]", button));
		TakePicture(Format("encounter-{0}-{1}", GetParam(), view));
		EXPECT_THAT(Blemishes(SkillSetPanel::Me->node->At(view)), testing::IsEmpty());
		LoadPanel::ClearPanel();
	}
}
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, EventGalleryTest, testing::Values(0, 2));
