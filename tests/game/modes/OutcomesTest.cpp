// A fight, a find or a trip is over before a window tells of it. So it makes no difference whether the player reads the
// window to its end, taps it away, or ends the game.

#include "game/items/Backpack.h"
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
#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/game/ui/Playing.h"

namespace {

using Lines = std::vector<std::string>;

struct Process {
	const char *name, *game;
	std::function<void()> begin; ///< what the prepared game has besides
	Lines way;                   ///< to its window, or into its fight
	std::vector<Lines> ends;     ///< the ways out of it that a player has
	std::function<std::string()> record;
};
void PrintTo(const Process &process, std::ostream *to) { *to << process.name; }

void BeStrong(bool isStrong) {
	for (int attack : {4, 5, 6, 7}) PlayerData::GetHero()->AttribList[attack - 1] = isStrong ? "20000" : "1";
}

// Echo Valley

void StandInTheValley() {
	auto &battle = *WheelBattle::WheelBattle::Instance;
	battle.isFinishGuide = true;
	LoadPanel::ClosePanel("GuidePanel");
	battle.maxLayer = battle.currentLayer = 1;
}
std::string InTheValley() { return SavedText(*WheelBattle::WheelBattle::Instance); }

// A snare

constexpr int Slot = 10011, Boar = 11002;

void MeetTheBoarsBoss() {
	BeStrong(true);
	PlayerData::Me->explorationSchedule->SnaresCaptureTimes = 2;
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
	BeStrong(false);
	PlayerData::GetHero()->Hp = 40;
	HandyManModule::UpdateHandyManSystem();
	LoadPanel::AddPanel("HandymanBigBossPanel");
}
std::string OfHelpers() {
	const HandyManSystem &handymen = *PlayerData::Me->handyManSystem;
	return Format("{0} {1} {2} {3} {4}", handymen.DayBossDay, handymen.DayBossStage, handymen.DayBossTabID,
	              handymen.BigBossTabID, handymen.BigBoss->Hp);
}

// The Lost Land

void ComeToTheEnd() {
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
	return Format("{0} {1}", PlayerData::Me->ThisLostLandInfo->IsEndExplore,
	              PlayerData::Me->eventHappenTimes->LostlandEndTimes);
}

// A maze of the Cinder Path

void EnterTheRelic() {
	for (const char *line : {"tap WorldMapPanel/Fog/4", "tap OutMapListPanel/*/*/*/100002/GoBtn",
	                         "until OutMapMainPanel/RightUp 20", "wait 3", "listen"})
		PlayHand().Do(line);
	Open<Maze::MazePanel>()->Init(1, {});
}
/// What still lies about in the window is his when he comes back, too.
std::string OfRelics() {
	const auto &pack = OutMapSystem::Instance->outBackpack;
	std::string done = Join(NewMap_2::LavaMap::LavaRelicManager::Instance->GetLavaRelic(2)->FinishEvents, " ");
	for (auto *list : {&pack.propList, &pack.offeredPropList})
		for (const auto &item : *list) done += Format(" {0}/{1}*{2}", item->Type, item->ID, item->Num);
	return done;
}

const Lines Killed;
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
    {"MazeFind",
     "beyond-the-fog",
     EnterTheRelic,
     {"maze MazePanel 1 1", "until OutMapEventSettlePanel/Pack"},
     {{"tap OutMapEventSettlePanel/Pack/TrueBtn"}, Killed},
     OfRelics},
};

class Outcomes : public PlayingTest, public testing::WithParamInterface<Process> {
protected:
	void Follow(const Lines &lines) {
		for (const std::string &line : lines) Do(line);
	}
	/// What he has when he comes back, whichever way he went.
	std::string After(const Lines &end) {
		const Process &process = GetParam();
		Clock::SetDate(1772413200);
		game.Begin(process.game);
		Do("wait 1");
		process.begin();
		Follow(process.way);
		Follow(end);
		Do("later 1s");
		game.Restart();
		Do("resume");
		std::string owned = AsText(PlayerData::GetHero()->Gold);
		for (const auto &prop : PlayerData::GetbackpackInfo()->PropList)
			owned += Format(" {0}/{1}*{2}", prop->Type, prop->ID, prop->Num);
		for (const auto &pet : PlayerData::GetPetHouse()) owned += Format(" {0}", pet->ID);
		const MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
		return owned + Format(" {0}:{1} ", task.TaskID, int(task.TaskState)) + process.record();
	}
};

TEST_P(Outcomes, AreTheSameHoweverTheirWindowIsLeft) {
	const auto &ends = GetParam().ends;
	std::string first = After(ends[0]);
	for (size_t i = 1; i < ends.size(); i++) EXPECT_EQ(After(ends[i]), first) << "way out " << i;
}

INSTANTIATE_TEST_SUITE_P(All, Outcomes, testing::ValuesIn(Processes),
                         [](const auto &process) { return process.param.name; });

} // namespace
