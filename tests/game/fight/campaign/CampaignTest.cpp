/*
 * Plays stretches of the campaign through its modules and panels and checks what they leave in the
 * records: rewards, tutorial steps, the crack's tries and runs of fights against a herd. A test
 * writes the records directly, opens or taps a panel, lets frames pass until the result panel
 * appears and then reads the records again. Where an expected number depends on a table,
 * ChangedRows sets the row before the module reads it. Between two fights the old result panel has
 * to be closed or left by a tap, because PassUntilOpen returns at once if it is still active.
 */
#include "game/app/text/TimeFormat.h"
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/campaign/NewFightTowerPanel.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/campaign/crack/CrackModule.h"
#include "game/fight/campaign/outings/HerdFights.h"
#include "game/fight/campaign/outings/SceneFightSettlePanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropInfo.h"
#include "game/modes/arena/PVPSettlePanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/museum/raids/attack/MuseumSettlePanel.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/screens/PeakPVPSettlePanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Monster.h"
#include "game/units/Pet.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/drop_def.h"
#include "tables/game_para.h"
#include "tables/group_chapters_def.h"
#include "tables/group_layers_def.h"
#include "tables/group_monster_gather.h"
#include "tables/monster_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/fight/campaign/Campaigner.h"
#include "tests/game/fight/engine/Ring.h"

#include <gmock/gmock.h>

namespace {

using Tower = NewFightTowerModule;
// Biscuit and Bell are both props of type PetFood, which is why the reward rows below name item
// type 509.
constexpr int Biscuit = 10074, Bell = 10075, PetFood = 509;

class Campaign : public testing::Test, public Campaigner {
protected:
	static int Owned(int id) { return BackpackModule::GetPropNum(PetFood, id); }
	// Without saves the game restarts from whatever was on the disk before, so what happened since
	// is lost. With it, one more second passes first.
	void SaveAndKill(bool saves) {
		if (saves) Do("later 1s");
		game.Restart();
		Do("resume");
	}
};

} // namespace

// The two rewards come by different ways, bells from the chapter's row and biscuits from the
// drop's, and the layer's factor of 1.5 applies to both.
TEST_F(Campaign, IdleRewardsCountWholeMinutesUpToTwelveHours) {
	ChangedRows layer(CSV::group_layers_def::ms_table, R"([{"id": 7101, "layer_handup_para": 1.5}])");
	ChangedRows chapter(
	    CSV::group_chapters_def::ms_table,
	    R"([{"id": 1, "handup_reward_type": [509], "handup_reward_id": [10075], "handup_reward_num": [2]}])");
	// The least and the greatest number are both 1, so chance cannot change the count.
	ChangedRows drop(
	    CSV::drop_def::ms_table,
	    R"([{"id": 94110, "item_type": [509], "item_id": [10074], "min_item_num": [1], "max_item_num": [1], "min_rand_pos": [0], "max_rand_pos": [10000]}])");
	// 630 seconds are 10 whole minutes: 10 * 2 * 1.5 = 30 bells and 10 * 1 * 1.5 = 15 biscuits.
	// Twenty hours are cut to 12, or 720 minutes, which gives 2160 and 1080. 59 seconds are no
	// whole minute yet, and -600 is a start that lies in the future.
	for (auto [seconds, bells, biscuits] :
	     {std::tuple{59, 0, 0}, {-600, 0, 0}, {630, 30, 15}, {20 * 3600, 2160, 1080}}) {
		SCOPED_TRACE(seconds);
		// For a start in the future the minimum gives now: the claim is expected to pull such a
		// start back to the present. In the other cases it is the start itself.
		double now = TimeFormat::GetNowSecondsTime(), since = std::min(now - seconds, now);
		Tower::Ladder().HangUpTime = now - seconds;
		int hadBells = Owned(Bell), hadBiscuits = Owned(Biscuit);
		Tower::ClaimIdleRewards();
		// The second claim follows at once and must find nothing, so the differences below are
		// those of the first.
		EXPECT_TRUE(Tower::ClaimIdleRewards().empty());
		EXPECT_EQ(Owned(Bell) - hadBells, bells);
		EXPECT_EQ(Owned(Biscuit) - hadBiscuits, biscuits);
		// A claim that gives nothing leaves the start alone, so the 59 seconds still count towards
		// the next minute. One that pays has to move it.
		EXPECT_EQ(Tower::Ladder().HangUpTime == since, bells == 0);
	}
}

TEST_F(Campaign, AChapterIsRewardedOnceWheneverTheGameIsKilled) {
	Tower::Ladder().Lv = 6;
	EXPECT_EQ(Tower::GetNowLayerID(), 7106);
	SaveAndKill(true);
	// The first round is killed unsaved, so the reward and the note that it was given have to
	// vanish together; the second gives it anew and the third finds it given. If only one of the
	// two were lost, the count would be 0 or 2.
	for (bool saves : {false, true, true}) {
		Open<NewFightTowerPanel>();
		game.Pass(0.5);
		EXPECT_EQ(Owned(Bell), 1);
		SaveAndKill(saves);
	}
	// The next chapter stays shut until scene 1006 is passed and chapter 2 is in the plot list.
	// Then the fight button leads on to its first layer, 7201, with no second bell.
	EXPECT_FALSE(Tower::EnterNextChapter());
	WorldRecords::Progress().PassSceneID.push_back(1006);
	Tower::Ladder().PlayerPlotChapterList.push_back(2);
	Open<NewFightTowerPanel>();
	Do("wait 0.5");
	Do("tap NewFightTowerPanel/Content/Right/Fight");
	Do("wait 1");
	EXPECT_EQ(Tower::GetNowLayerID(), 7201);
	EXPECT_EQ(Owned(Bell), 1);
}

// An unknown chapter gives layer -1 and no fight button, but the way out of the panel has to work.
TEST_F(Campaign, AChapterThatHasNoRowGivesNothing) {
	Tower::Ladder().NowChapter = 99;
	Open<NewFightTowerPanel>();
	Do("wait 0.5");
	Do("gone NewFightTowerPanel/Content/Right/Fight");
	EXPECT_EQ(Tower::GetNowLayerID(), -1);
	EXPECT_FALSE(Tower::ClaimChapterReward());
	Do("tap NewFightTowerPanel/Content/Ret");
}

// The tutorial is cut off twice by a kill before it is passed. In between another guide is begun
// and passed, and neither may move the player's GuideID.
TEST_F(Campaign, ATutorialThatBeginsAgainKeepsThePlayersStep) {
	GameInfoData::Me->newFightTypeSystem->IsFinishSquareGuide = false;
	int step = WorldRecords::Progress().GuideID;
	Open<NewFightSquarePanel>()->Init(FirstLayer);
	SaveAndKill(true);
	constexpr int FirstPuzzle = 2001;
	GuidePanel::Begin(FirstPuzzle)->OnClickPass();
	EXPECT_EQ(WorldRecords::Progress().GuideID, step) << "another feature explained itself first";

	Open<NewFightSquarePanel>()->Init(FirstLayer);
	SaveAndKill(true);
	Open<NewFightSquarePanel>()->Init(FirstLayer);
	Do("wait 0.5");
	Do("tap GuidePanel/Pass");
	EXPECT_EQ(WorldRecords::Progress().GuideID, step);
	// The panel has been opened three times by now, and there is still just one pet in the house.
	EXPECT_EQ(PlayerData::GetPetHouse().size(), 1u);
}

TEST_F(Campaign, TheCrackGivesItsFirstRewardOnceAndOneTryADay) {
	CrackChallenge &crack = CrackModule::Record();
	// This writes into the record itself, since crack is a reference. Level 105 lies above the
	// highest unlocked 103 and 3 tries are more than a day gives, so Enter has to bring both down,
	// to 103 and 1.
	crack = {.currentLevel = 105, .maxUnlockLvel = 103, .times = 3, .unlockIDList = {101, 102}};
	CrackModule::Enter();
	EXPECT_EQ(std::tuple(crack.currentLevel, crack.times, crack.lastAddTimesTime), std::tuple(103, 1, "2026/3/2"));
	crack.currentLevel = 101;
	EXPECT_EQ(CrackModule::DropID(), 94210);
	CrackModule::Win();
	// Entering again on the same day must not give back the try that the win has used.
	CrackModule::Enter();
	EXPECT_EQ(std::tuple(crack.currentLevel, crack.maxUnlockLvel, crack.times), std::tuple(102, 103, 0));

	// Day and month are both greater than in 2026/3/2, so only a comparison that heeds the year
	// sees an earlier date.
	crack.lastAddTimesTime = "2025/12/31";
	crack.currentLevel = crack.maxUnlockLvel = 105;
	CrackModule::Enter();
	EXPECT_EQ(crack.times, 1);
	// 105 is the last level: a win there raises neither number.
	CrackModule::Win();
	EXPECT_EQ(std::tuple(crack.currentLevel, crack.maxUnlockLvel), std::tuple(105, 105));
}

TEST_F(Campaign, AHeroWhoFallsInAFightThatIsWonGetsUpAndEndsTheRun) {
	constexpr int Crabs = 50102, Began = 40, ShareOfFallenHero = 53;
	ChangedRows share(CSV::game_para::ms_table, Format(R"([{"id": {0}, "para": 0.5}])", ShareOfFallenHero));
	Monster::AddRace(Crabs);
	GameInfoData::Me->goOutConfigurationData->EventTargetID = Crabs;
	HeroInfo &hero = *PlayerData::GetHero();
	// After a single fight the fallen hero gets up with 40 * 0.5 = 20, the share set above. The
	// run of three must stop after the first win, so in both cases the troop goes from 3 to 2.
	for (auto [fights, left] : {std::pair{3, 8}, {1, 20}}) {
		SCOPED_TRACE(fights);
		HerdFights::Troop(Crabs)->Num = 3;
		hero.Hp = Began;
		hero.IsCanSceneMapFight = true;
		Ring ring({{.hp = Began, .type = UnitTypes::Hero}, {.attack = 400, .hp = 90000, .speed = 1, .column = 1}},
		          {{.attack = 900, .speed = 20}});
		// This makes the first unit of the ring the real hero, whose Hp is read after the fight.
		ring[0].UnitID = hero.ID;
		Open<NewFightPanel>()->Init(Crabs, ring.data, NewFightType::外出, fights);
		ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
		EXPECT_TRUE(NewFightPanel::Me->IsWon());
		EXPECT_EQ(FileSaveData::Me->GAchievement.KillAnimal, 0) << "the hunters' list knows nothing of packs";
		EXPECT_EQ(HerdFights::Troop(Crabs)->Num, 2);
		EXPECT_NEAR(hero.Hp, left, 0.01);
		EXPECT_FALSE(hero.IsCanSceneMapFight);
		// If the result panel stayed open, the next round's PassUntilOpen would be true before its
		// fight had begun.
		for (const char *panel : {"SceneFightSettlePanel", "NewFightPanel"}) LoadPanel::ClosePanel(panel);
	}
}

// The companion wins each fight with an attack of 90000, but the hero takes an attack of 500 with
// 800 health. Of five fights only the first may take place, so the troop goes from 5 to 4.
TEST_F(Campaign, ARunEndsBeforeItKillsTheHero) {
	constexpr int Crabs = 50102, Began = 800;
	Monster::AddRace(Crabs);
	GameInfoData::Me->goOutConfigurationData->EventTargetID = Crabs;
	HerdFights::Troop(Crabs)->Num = 5;
	HeroInfo &hero = *PlayerData::GetHero();
	hero.Hp = Began;
	Ring ring({{.hp = Began, .type = UnitTypes::Hero}, {.attack = 90000, .hp = 90000, .speed = 1, .column = 1}},
	          {{.attack = 500, .speed = 20}});
	ring[0].UnitID = hero.ID;
	Open<NewFightPanel>()->Init(Crabs, ring.data, NewFightType::外出, 5);
	ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
	EXPECT_TRUE(NewFightPanel::Me->IsWon());
	EXPECT_EQ(HerdFights::Troop(Crabs)->Num, 4);
	EXPECT_GT(hero.Hp, 0);
	// 800 * 0.6 = 480: he must have lost more than 320, or the run would have had no reason to
	// stop.
	EXPECT_LT(hero.Hp, Began * 0.6) << hero.Hp;
}

// Each win brings exactly 3, so after two fights the panel has to show 6. A list of the last fight
// alone would show 3.
TEST_F(Campaign, ARunOfFightsListsAllThatItHasBrought) {
	constexpr int Wolves = 701006;
	ChangedRows drop(
	    CSV::drop_def::ms_table,
	    Format(R"([{"id": {0}, "item_type": [1], "item_id": [10002], "min_item_num": [3], "max_item_num": [3],
		"min_rand_pos": [0], "max_rand_pos": [10000]}])",
	           Wolves));
	Monster::AddRace(Wolves);
	GameInfoData::Me->goOutConfigurationData->EventTargetID = Wolves;
	HerdFights::Troop(Wolves)->Num = 3;
	Ring ring({{.attack = 90000, .hp = 90000, .speed = 90}}, {{}});
	Open<NewFightPanel>()->Init(Wolves, ring.data, NewFightType::外出, 2);
	ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
	Do("see SceneFightSettlePanel/Win/Center/Rewards 6");
}

TEST_F(Campaign, ADefeatByTheClockSaysSo) {
	const std::vector<TestSkill> none, hangsOn{AtOnce(Effects::Brink, {5, 0, 0})};
	// With an attack of 1 against 500 health nobody falls before the 30 rounds are over, so the
	// clock decides. An attack of 900 ends it by a fall, and the text must stay that of a fall
	// when Brink delays it.
	for (const auto &[attack, skills, saying] :
	     {std::tuple{1, none, "30回合到了"}, {900, none, "先吃饱"}, {900, hangsOn, "先吃饱"}}) {
		Ring ring({{.attack = 1, .hp = 500, .skills = skills}}, {{.attack = attack, .hp = 500}});
		Open<NewFightPanel>()->Init(0, ring.data, NewFightType::外出);
		ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
		Do(Format("see SceneFightSettlePanel/Fail/Title/Desc {0}", saying));
		for (const char *panel : {"SceneFightSettlePanel", "NewFightPanel"}) LoadPanel::ClosePanel(panel);
	}
}

// The fight is played to its end first, and its panels stay open. MuseumSettlePanel is handed no
// fight data, so it has to learn the reason from what the fight has left behind.
TEST_F(Campaign, ContestsTellOfADefeatByTheClockToo) {
	Ring ring({{.attack = 1, .hp = 500}}, {{.attack = 1, .hp = 500}});
	Open<NewFightPanel>()->Init(0, ring.data, NewFightType::外出);
	ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
	Open<PVPSettlePanel>()->Init(ring.data, {Json()}, FightProgress::Lost);
	Open<Museum::MuseumSettlePanel>()->Init(false, 0);
	PeakPVP::PeakPVP::Instance->battleData.Init_BattleResult(
	    Json::Object().Set("battleResult", PeakPVP::PeakPVPBattleData::Lost).Set("roundResult", 1));
	Open<PeakPVP::PeakPVPSettlePanel>()->Init(ring.data);
	for (const char *text :
	     {"PVPSettlePanel/Fail/Title/Desc", "MuseumSettlePanel/Reason", "PeakPVPSettlePanel/Normal/Reason"})
		Do(Format("see {0} 30回合到了", text));
}

TEST_F(Campaign, WhoHasFallenIsNotSentToHisBag) {
	constexpr int Lost = 2;
	// The same defeat twice: the third link is missing at 0 health and offered at 5.
	for (auto [health, offer] : {std::pair{0, "gone"}, {5, "see"}}) {
		PlayerData::GetHero()->Hp = health;
		Open<SceneFightSettlePanel>()->Init(0, Lost, HeroAgainst(1));
		Do(Format("{0} SceneFightSettlePanel/Fail/Center/Links/3", offer));
		LoadPanel::ClosePanel("SceneFightSettlePanel");
	}
}

// The troop is followed from 4 down to 0: one fight, one more by the button, then an automatic run
// over the last two.
TEST_F(Campaign, ARunOfFightsTakesOneFromTheHerdForEachWinAndEndsWithTheTroop) {
	constexpr int Crabs = 50102;
	ChangedRows crab(CSV::monster_def::ms_table, R"([{"id": 50102, "monster_gather_id": 1}])");
	ChangedRows weak(CSV::group_monster_gather::ms_table, R"([{"id": 1, "group_attack_para": [0.1, 0.3, 0, 1]}])");
	Monster::AddRace(Crabs);
	GameInfoData::Me->goOutConfigurationData->EventTargetID = Crabs;
	HerdFights::Troop(Crabs)->Num = 4;
	RaceInfo &herd = *PlayerData::Me->RaceDic[AsText(Crabs)];
	// With the other troop empty, the last crab of this one is the last of the herd, and DeadTime
	// has to change with it.
	herd.RaceModelList[1].Num = 0; // the other troop
	herd.DeadTime = "-1";

	// Event 0 belongs to no herd. Although EventTargetID names the crabs, the win must neither
	// take one nor offer the automatic run.
	Open<SceneFightSettlePanel>()->Init(0, FightProgress::Won, HeroAgainst(1));
	Do("wait 0.2");
	Do("gone SceneFightSettlePanel/Win/AutomsticBtn");
	Do("tap SceneFightSettlePanel/Win/TrueBtn");
	EXPECT_EQ(HerdFights::Troop(Crabs)->Num, 4) << "a fight without an event";

	Open<NewFightPanel>()->Init(Crabs, HeroAgainst(1), NewFightType::外出);
	ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
	EXPECT_EQ(HerdFights::Troop(Crabs)->Num, 3);
	Do("tap SceneFightSettlePanel/Win/TrueBtn"); // just one more
	ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
	EXPECT_EQ(HerdFights::Troop(Crabs)->Num, 2);
	Do("tap SceneFightSettlePanel/Win/AutomsticBtn");
	Do("tap AutomaticBattlePanel/True");
	Do("see NewFightPanel/FightHint 0/2");
	ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
	EXPECT_EQ(HerdFights::Troop(Crabs)->Num, 0);
	EXPECT_NE(herd.DeadTime, "-1") << "it stays away from now on";
	EXPECT_EQ(NewFightPanel::Me->node->At("Square/MonsterTeam")->Count(), 2);
	Do("wait 0.2");
	Do("gone SceneFightSettlePanel/Win/AutomsticBtn");

	LoadPanel::ClosePanel("SceneFightSettlePanel");
	Do("wait 0.2");
	// The troop is filled again, so that the missing button can only be due to the hero's state
	// and not to an empty troop.
	HerdFights::Troop(Crabs)->Num = 4;
	PlayerData::GetHero()->IsCanSceneMapFight = false;
	Open<SceneFightSettlePanel>()->Init(Crabs, FightProgress::Won, HeroAgainst(1));
	Do("wait 0.2");
	Do("gone SceneFightSettlePanel/Win/AutomsticBtn"); // he fell in it and has to rest
}
