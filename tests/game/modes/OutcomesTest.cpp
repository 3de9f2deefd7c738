// A fight, a find or a trip is over before a window tells of it. So it makes no difference whether the player reads the
// window to its end, taps it away, or ends the game.

#include "game/fight/death/Inheritance.h"
#include "game/items/Backpack.h"
#include "game/items/PropType.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/minigames/MazePanel.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/pets/snares/SnaresReapedPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "service/summit/Cup.h"
#include "tests/game/net/Online.h"

#include <gtest/gtest.h>

namespace {

using Lines = std::vector<std::string>;

// One thing that happens in a game, with the commands that lead to it and the different ways to
// leave it. After plays way and one of ends, then asks record for what its own list of belongings
// does not show.
struct Process {
	const char *name, *game;
	std::function<void()> begin; ///< what the prepared game has besides
	Lines way;                   ///< to its window, or into its fight
	std::vector<Lines> ends;     ///< the ways out of it that a player has
	// Called after the restart, so it tells what was kept and not what a window still held.
	std::function<std::string()> record;
};
// GoogleTest finds this through the type of its argument when it prints a parameter, so it has to
// stay in the namespace of Process.
void PrintTo(const Process &process, std::ostream *to) { *to << process.name; }

// Strength settles how a fight ends: the snare's boss and the day's boss are met strong and end at
// FightEventPanel/Ret, the giant is met weak and ends at FightEventPanel/Fail.
void BeStrong(bool isStrong) {
	// The attributes count from 1 and the list from 0, so 4 to 7 land in places 3 to 6. The values
	// are texts.
	for (int attack : {4, 5, 6, 7}) PlayerData::GetHero()->AttribList[attack - 1] = isStrong ? "20000" : "1";
}

// Echo Valley

void StandInTheValley() {
	auto &battle = *WheelBattle::WheelBattle::Instance;
	// The guide is marked as finished and its panel closed, so that the taps of the way meet the
	// battle's own windows.
	battle.isFinishGuide = true;
	LoadPanel::ClosePanel("GuidePanel");
	battle.maxLayer = battle.currentLayer = 1;
}
// The whole battle is compared as saved text, so a difference in any saved field fails the test.
std::string InTheValley() { return SavedText(*WheelBattle::WheelBattle::Instance); }

// A snare

constexpr int Slot = 10011, Boar = 11002;

void MeetTheBoarsBoss() {
	BeStrong(true);
	PlayerData::Me->explorationSchedule->SnaresCaptureTimes = 2;
	// The snare is put straight into its slot, keyed by the number as text, "10011", with the boar
	// in it and the boss called. No waiting for a catch is needed.
	PlayerData::Me->snaresSystem->PlaceSnaresDic[AsText(Slot)] = std::make_shared<Snares>(
	    Snares{.ID = 1, .IsCallBoss = true, .StateID = 3, .PetList = {PetData::CreatPet(Boar)}});
	Open<SnaresReapedPanel>()->Init(Slot);
}

// The helpers

void BeFollowed() {
	BeStrong(true);
	HandyManModule::UpdateHandyManSystem();
	HandyManModule::DayBossIsShow();
}
void MeetTheGiant() {
	// Two cases begin here: in one the fight is lost to its end, in the other it is broken off
	// after 3 seconds.
	BeStrong(false);
	PlayerData::GetHero()->Hp = 40;
	HandyManModule::UpdateHandyManSystem();
	LoadPanel::AddPanel("HandymanBigBossPanel");
}
std::string OfHelpers() {
	const HandyManSystem &handymen = *PlayerData::Me->handyManSystem;
	// The giant's health is part of the text, so damage that is kept on one way and lost on
	// another shows up.
	return Format("{0} {1} {2} {3} {4}", handymen.DayBossDay, handymen.DayBossStage, handymen.DayBossTabID,
	              handymen.BigBossTabID, handymen.BigBoss->Hp);
}

// The Lost Land

void ComeToTheEnd() {
	// The trip is made to look explored but not yet ended, so that the way can lead on to its
	// conclusion. This has to be done before Enter opens the panel.
	LostLandInfo &land = *PlayerData::Me->ThisLostLandInfo;
	land.IsEndExplore = false;
	land.IsFinishExplore = true;
	land.MapID = 10000;
	land.ResourceValue = 0;
	land.ExploreBoxNum = 20;
	land.NowBoxId = 10001;
	LostLandExplorePanel::Enter();
}
std::string OfTrips() {
	// The count is needed beside the flag: a trip ended twice would leave the flag as it is but
	// raise the count.
	return Format("{0} {1}", PlayerData::Me->ThisLostLandInfo->IsEndExplore,
	              PlayerData::Me->eventHappenTimes->LostlandEndTimes);
}

// A maze of the Cinder Path

void EnterTheRelic() {
	// The trip into the map is made first and the maze opened directly after it, since OfRelics
	// reads the trip's own bag.
	for (const char *line : {"tap WorldMapPanel/Fog/4", "tap OutMapListPanel/*/*/*/100002/GoBtn",
	                         "until OutMapMainPanel/RightUp 40", "wait 3", "listen"})
		PlayHand().Do(line);
	Open<Maze::MazePanel>()->Init(1, {});
}
/// What still lies about in the window is his when he comes back, too.
std::string OfRelics() {
	const auto &pack = OutMapSystem::Instance->outBackpack;
	std::string done = Join(NewMap_2::LavaMap::LavaRelicManager::Instance->GetLavaRelic(2)->FinishEvents, " ");
	// Items are written alike from both lists, such as 1/10001*2 for two of item 10001 of type 1.
	// So it makes no difference to the form whether one was taken or is still on offer.
	for (auto *list : {&pack.propList, &pack.offeredPropList})
		for (const auto &item : *list) done += Format(" {0}/{1}*{2}", item->Type, item->ID, item->Num);
	return done;
}

// A beast in the woods

void WalkWithANet() {
	constexpr int Woods = 100001, Net = 70042;
	OutMapUtil::GetOutMapData(Woods)->IsLoadPlot = true;
	MapEntry::Prepare(Woods);
	OutMapUtil::IntoMap(Woods);
	Game::Pass(3);
	// The net goes into the trip's own bag, and only once the map has been entered; the way then
	// taps Capture in the fight.
	OutMapSystem::Instance->outBackpack.DropProp_OutMap(PropType::Material, Net, 1);
}
std::string InTheWoods() {
	std::string pets;
	// These are the pets in the trip's bag. Those in the pet house are listed by After.
	for (const auto &pet : OutMapSystem::Instance->outBackpack.petList) pets += Format("{0} ", pet->ID);
	return pets;
}

// The Summit

std::string AtTheSummit() {
	namespace Summit = Service::Summit;
	int points = 0;
	// The state is at hand only inside this function, so the points leave it through the captured
	// variable.
	Service::Change([&](Service::State &state) {
		Summit::Cup cup = Summit::Load(state, 0, state.Week());
		const Summit::Entrant *player = cup.Find(ToInt(FileSaveData::UserID()));
		// What the cup's result is worth is added to the points the player holds; a result that is
		// neither won nor lost adds 0.
		int open = cup.result == Summit::Won    ? Summit::PointsForWin
		           : cup.result == Summit::Lost ? Summit::PointsForLoss
		                                        : 0;
		points = player ? player->points + open : 0;
	});
	return AsText(points);
}

// For cases that rely on what After lists for each of them: gold, items, pets, online holdings and
// the task.
std::string Nothing() { return ""; }

// With no commands to play, After goes straight on to the restart, as if the game were ended with
// the window open or in the middle of the fight.
const Lines Killed;
// The first way out of a row is the measure for the others, and Killed comes last. Where the way
// stops shortly after NewFightPanel comes up, Killed breaks off a running fight, which must bring
// the same as leaving it by Ret. GiantLeftAlone has an empty way because its begin opens the
// window: there a fight left after 3 seconds must equal one never begun. Catch and Raid set a seed
// before their fights, so that chance does not tell the ways apart.
const Process Processes[] = {
    {"EchoValley",
     "echo-valley",
     StandInTheValley,
     {"tap WorldMapPanel/StrengthenBuild/7", "tap WheelBattleChallengePanel/Content/Right/Challenge",
      "tap WheelBattleSquarePanel/SquareBtn", "tap WheelBattleSquarePanel/FightBtn", "until NewFightPanel", "wait 5"},
     {{"until WheelBattleSettlePanel 300"}, {"tap NewFightPanel/Ret", "until WheelBattleSettlePanel 1"}, Killed},
     InTheValley},
    {"SnareBoss",
     "trapper",
     MeetTheBoarsBoss,
     {"tap SnaresBossPanel/True", "tap SkillSetPanel/Fight", "until FightEventPanel/Ret 120"},
     {{"tap FightEventPanel/Ret", "gone SnaresBossPanel"}, Killed},
     [] { return SavedText(*PlayerData::Me->snaresSystem); }},
    {"DayBoss",
     "helpers",
     BeFollowed,
     {"until HandymanDayBossPanel/Info", "tap HandymanDayBossPanel/Info/True", "tap LostLandBossPanel/Fight",
      "until FightEventPanel/Ret 120"},
     {{"unbox", "tap FightEventPanel/Ret", "until HandymanDayBossPanel/Info"}, Killed},
     OfHelpers},
    {"Giant",
     "helpers",
     MeetTheGiant,
     {"tap HandymanBigBossPanel/Fight", "until FightEventPanel/Fail 120"},
     {{"tap FightEventPanel/Fail"}, Killed},
     OfHelpers},
    {"GiantLeftAlone", "helpers", MeetTheGiant, {}, {{"tap HandymanBigBossPanel/Fight", "wait 3"}, Killed}, OfHelpers},
    {"LostLand",
     "wayfarer",
     ComeToTheEnd,
     {"until LostLandConclusionPanel 20 tapping ShowHintInfoPanel/Ret SmallHintPanel/True "
      "LostLandExplorePanel/SettleBtn"},
     {{"tap LostLandConclusionPanel/True"}, {"tap LostLandConclusionPanel/Ret"}, Killed},
     OfTrips},
    {"Catch",
     "beyond-the-fog",
     WalkWithANet,
     {"walk 8 13", "walk 8 17", "walk 8 22", "until AutumnSquarePanel/FightBtn 10", "seed 1",
      "tap AutumnSquarePanel/FightBtn", "until OutMapCapturePanel 200 tapping NewFightPanel/Capture"},
     {{"tap OutMapCapturePanel/True"}, {"tap OutMapCapturePanel/Ret"}, Killed},
     InTheWoods},
    {"Refining",
     "collector",
     [] { PlayHand().Do("diamonds 500"); },
     {"wait 2", "tap MainPanel/RightDown/Hero", "tap PlayerInfoPanel/Content/BG/1/Left/1/Function/AecaneWeapon",
      "wait 0.5", "tap ArcaneWeaponPanel/Top/5", "tap ArcaneWeaponPanel/Refined/Refined", "wait 1"},
     {{"tap ArcaneWeaponPanel/Top/3"}, {"tap ArcaneWeaponPanel/Ret"}, Killed},
     [] { return SavedText(*Entry::ArcaneWeaponWarehouse::Instance); }},
    {"Keepsakes",
     "heir",
     [] {
	     // The diamonds come before the panel, as the way goes on to tap its Diamond button.
	     PlayHand().Do("diamonds 100");
	     LoadPanel::AddPanel("InheritancePanel");
     },
     {"tap [InheritancePanel/Content/Scroll View/Viewport/Content/1/Content/Button/Diamond]",
      "until InheritanceShowPanel"},
     {{"tap InheritanceShowPanel/Content/Ret"}, Killed},
     [] { return SavedText(*GameInfoData::Me->Inheritance); }},
    {"Arena",
     "boss-hunter",
     [] {},
     {"wait 3", "tap MainPanel/IconsIncluded/PVP", "until DailyBuffSelectPanel", "tap DailyBuffSelectPanel/Skip",
      "wait 1", "tap WildKingMainPanel/WildKing/Left/RewardExplain", "tap PVPSquarePanel/SquareBtn",
      "tap PVPSquarePanel/FightBtn", "until WildKingMainPanel/WildKing/Left/Square/Square/MyTeam/0_0_1",
      "tap WildKingMainPanel/WildKing/Right/Fight", "until NewFightPanel 20", "wait 5"},
     {{"until PVPSettlePanel/Win 300", "wait 1", "tap PVPSettlePanel/Win/TrueBtn"},
      {"tap NewFightPanel/Ret", "until PVPSettlePanel/Win 60"},
      Killed},
     Nothing},
    {"WorldBoss",
     "boss-hunter",
     [] {},
     {"until MainPanel/RightDown/BossOfWorld", "tap MainPanel/RightDown/BossOfWorld", "until BossOfWorldPanel",
      "wait 1", "tap BossOfWorldPanel/Right/Fight", "tap BossOfWorldPanel/FightHintUI/True",
      "until BossOfWorldRewardPanel 10 tapping BossOfWorldFightPanel/Button"},
     {{"unbox", "tap BossOfWorldRewardPanel/Button"}, Killed},
     Nothing},
    {"Summit",
     "boss-hunter",
     [] { Online::Do("score 102 0 60"); },
     {"later 25h",
      "wait 3",
      "bring HomeFunctionPanel/Image/PeakPVP",
      "tap HomeFunctionPanel/Image/PeakPVP",
      "until LongHintPanel",
      "wait 6",
      "tap LongHintPanel/Content/Ret",
      "wait 1",
      "tap PeakPVPPanel/Content/RightButton/MyMatch",
      "wait 1",
      "tap SmallHintPanel/True",
      "later 33h",
      "later 50m",
      "until \"准备\" 20",
      "tap DailyBuffSelectPanel/Skip",
      "wait 1",
      "tap PeakPVPPanel/Content/RightButton/MyMatch",
      "wait 1",
      "tap SmallHintPanel/True",
      "until PeakPVPSquarePanel 600",
      "wait 1",
      "tap PeakPVPSquarePanel/FightBtn",
      "until NewFightPanel 60",
      "wait 5"},
     {{"tap NewFightPanel/Ret", "until PeakPVPSettlePanel/Normal 60"}, Killed},
     AtTheSummit},
    {"Island",
     "islander",
     [] { Online::Do("islands open"); },
     {"until MainPanel/RightDown/IslandsPlunder 20", "tap MainPanel/RightDown/IslandsPlunder",
      "until DailyBuffSelectPanel", "tap DailyBuffSelectPanel/Skip",
      "until IslandsPlunderGuidePanel/True 30 tapping IslandsPlunderGuidePanel/Right",
      "tap IslandsPlunderGuidePanel/True", "until IslandsPlunderChannelPanel", "tap IslandsPlunderChannelPanel/Ret",
      "service island 1 leave", "tap IslandsPlunderMapPanel/Image/IslandList/1", "until IslandsInfoPanel",
      "tap IslandsInfoPanel/True", "until IslandsPlunderSquarePanel", "tap IslandsPlunderSquarePanel/SquareBtn",
      "tap IslandsPlunderSquarePanel/FightBtn", "until NewFightPanel", "wait 1"},
     {{"until IslandsPlunderSettlePanel/Win 300",
       "until ShowRewardPanel 20 tapping DailyBuffSelectPanel/Skip IslandsPlunderSettlePanel/Win/TrueBtn"},
      {"tap NewFightPanel/Ret", "until IslandsPlunderSettlePanel/Win 60"},
      Killed},
     Nothing},
    {"Raid",
     "raider",
     [] { Online::Do("calm"); },
     {"until MainPanel 20", "seed 4", "tap MainPanel/RightDown/Museum", "until MuseumPanel 20", "wait 1",
      "tap MuseumPanel/FunctionBtn/Right/Search", "wait 1",
      "tap [MuseumSearchPanel/SearchResult/Viewport/Content/*/ModifyButton]", "wait 1",
      "tap MuseumPanel/FunctionBtn/Right/Fight", "wait 1",
      "drag MuseumLaunchAttackPanel/Content/Bottom/Formation/1 MuseumLaunchAttackPanel/Content/Self/Formation/1",
      "tap MuseumLaunchAttackPanel/Content/StartButton", "until MuseumSquarePanel", "tap MuseumSquarePanel/FightBtn",
      "until MuseumSettlePanel 300"},
     {{"tap MuseumSettlePanel", "until MuseumIntrusionSettlePanel", "tap MuseumIntrusionSettlePanel/Button"}, Killed},
     Nothing},
    {"MazeFind",
     "beyond-the-fog",
     EnterTheRelic,
     {"maze MazePanel 5 3", "until OutMapEventSettlePanel/Pack"},
     {{"tap OutMapEventSettlePanel/Pack/TrueBtn"}, Killed},
     OfRelics},
};

class Outcomes : public testing::TestWithParam<Process> {
protected:
	static void Do(const std::string &line) {
		// A frame passes before each command, so the game can answer the one before.
		Game::Pass(1 / 60.0);
		auto problem = PlayHand().Do(line);
		// The message is built only when the check fails, so an empty problem is never read. A
		// failed command is noted and the rest still run, which makes the first failure the one to
		// look at.
		EXPECT_FALSE(problem) << line << ": " << *problem;
	}
	/// What he has when he comes back, whichever way he went.
	static std::string After(const Lines &end) {
		// Each way out gets a new Game begun from the same prepared save, so nothing carries over
		// between the runs that are compared.
		const Process &process = GetParam();
		Game game;
		game.GoOnline();
		game.Begin(process.game);
		Do("wait 1");
		process.begin();
		for (const std::string &line : process.way) Do(line);
		for (const std::string &line : end) Do(line);
		Do("later 1s");
		// From here on the text is made from what the restart brought back; what was only in
		// memory does not count.
		game.Restart();
		Do("resume");
		Do("wait 1");
		// All parts form one text, as in "500 1/10001*2 7, task 3:1 " for 500 gold, two of item
		// 10001, pet 7 and task 3 in state 1. Items and pets are written in their stored order, so
		// a different order counts as a difference too.
		std::string owned = AsText(PlayerData::GetHero()->Gold);
		for (const auto &prop : PlayerData::GetbackpackInfo()->PropList)
			owned += Format(" {0}/{1}*{2}", prop->Type, prop->ID, prop->Num);
		for (const auto &pet : PlayerData::GetPetHouse()) owned += Format(" {0}", pet->ID);
		for (auto &[name, count] : Online::Holdings()) owned += Format(", {0}: {1}", name, count);
		const MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
		return owned + Format(", task {0}:{1} ", task.TaskID, int(task.TaskState)) + process.record();
	}
};

TEST_P(Outcomes, AreTheSameHoweverTheirWindowIsLeft) {
	// Each way out is a whole run of its own. They are counted from 0, so "way out 2" is the third
	// entry of ends.
	const auto &ends = GetParam().ends;
	std::string first = After(ends[0]);
	for (size_t i = 1; i < ends.size(); i++) EXPECT_EQ(After(ends[i]), first) << "way out " << i;
}

// The names of the rows become names of tests, so they have to be unique and made of letters and
// digits.
INSTANTIATE_TEST_SUITE_P(All, Outcomes, testing::ValuesIn(Processes),
                         [](const auto &process) { return process.param.name; });

} // namespace
