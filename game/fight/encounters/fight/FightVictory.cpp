/*
 * Settles a won fight: its level, spoils, herd, the feature it belongs to, story and reports.
 * FightWin takes the steps in a fixed order, since later ones use what earlier ones leave: the
 * reward factor comes from the level before it is raised, and the extra drop looks at FightTimes
 * before the series counts it down. A herd fight then goes to GoOnWithSeries, any other to
 * EndSingleFight. The steps share one EventFight and write lasting results into the player's
 * records. Leave is a separate call with what is shown on going away.
 */
#include "game/fight/encounters/fight/FightVictory.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/fight/FightRewards.h"
#include "game/fight/encounters/fight/SnareFight.h"
#include "game/fight/encounters/fight/StoryFight.h"
#include "game/fight/encounters/popups/KillBossHintInfoPanel.h"
#include "game/fight/encounters/popups/MutantsWinPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeTestPanel.h"
#include "game/items/costs/Costs.h"
#include "game/modes/festivals/holiday/FestivalChallenge.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/PutAside.h"
#include "game/ui/dialogs/ShowImageHintPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/GameEventData.h"
#include "game/world/OpenMap.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/mainscreen/PlayTipsPanel.h"
#include "game/world/places/bosses/BigMutantsWinPanel.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/worldmap/ResourceMapInfo.h"

namespace {

// Numbers of texts, looked up with Word.
enum VictoryText : int {
	LizardTitle = 272,
	LizardFell = 273,
	LizardLeft = 274,
	YouWon = 552,
	SnakeFell = 955,
	IslandsInSight = 956,
	LightBlinks = 957,
	TakeTheBoat = 959,
	OldManLeft = 979,
};
enum VictoryTaskEvent : int { TurtleBeaten = 107, GiantBossBeaten = 210, TrialWon = 212 };

constexpr int TortoisePlot = 110014;
constexpr int HighestEventLevel = 200;
constexpr int QuickWin = 3; ///< rounds; a herd that was beaten so fast can be hunted automatically

ExplorationSchedule &Explored() { return *PlayerData::Me->explorationSchedule; }

/// What an event on the way gains by losing: the more, the sooner it lost.
int LevelsFor(int rounds) {
	// One entry for each five rounds: 0 to 4 rounds give 10 levels, 12 rounds give 12 / 5 = 2 and
	// so 4 levels, and from 30 rounds on there are none. The cast to size_t also turns a negative
	// index into a huge one, which fails the test.
	constexpr int ByFiveRounds[] = {10, 7, 4, 3, 2, 1};
	return size_t(rounds / 5) < std::size(ByFiveRounds) ? ByFiveRounds[rounds / 5] : 0;
}

/// For the account's records and the hunters' rank list. Formation fights are none of them.
void CountWin() {
	constexpr int HuntersRanks = 2;
	// A reference, so the new total is stored in the records before it is submitted below. The
	// rank list is given the single win, the submission the whole total.
	int &wins = FileSaveData::Me->GAchievement.KillAnimal;
	wins = NumFormat::Sum(wins, 1);
	LeaderboardMoudle::RecordsScoreOfRow(HuntersRanks, 1);
	LeaderboardMoudle::SubmitKillAnimalScore(wins);
}

void NoticeCryptDepth() {
	constexpr int StoreyOfEnergy = 30;
	if (PlayerData::Me->monsterCryptInfo->Lv < StoreyOfEnergy) return;
	// The exchange sets the flag and gives its old value, so the report goes out only on the first
	// win at this depth.
	if (!std::exchange(Explored().IsStartEnergyDetectoin, true))
		TalkingDataMoudle::GameEventMonitor("能量检测玩法_开启");
}

/// What the first victory over a boss opens, as reports call it.
const char *OpenedBy(int boss) {
	// Null for the other bosses, and the caller then sends no second report.
	switch (boss) {
	case Bosses::Lizard: return "修复木桥_开启";
	case Bosses::Tortoise: return "阳关解谜_开启";
	case Bosses::TideCrab: return "光谱解谜_开启";
	case Bosses::OldMan: return "数独玩法_开启";
	default: return nullptr;
	}
}

} // namespace

void FightVictory::FightWin() {
	// Kept until the spoils are given out: the event's stored level has already gone up by then.
	float RewardNumPara = RaiseEventLevel();
	fight.stage.Tell(InRed(Word(YouWon)));
	CountWin();
	fight.TakeFromHerd();
	// In a series the extra drop comes with its last planned fight only. GoOnWithSeries lowers
	// FightTimes further down, so this test has to stand before it.
	if (fight.FightTimes == 1) EventExtraDrop();
	if (fight.ThisFightType != FightType::地图元件 && fight.ThisFightType != FightType::活动挑战)
		FightRewards(fight).InitReward(RewardNumPara);
	// Runs before the fight is ended, so the feature has booked its victory when
	// FightFinishCallBack is called from EndSingleFight.
	ApplyToFeature();
	fight.IsOfHerd() ? GoOnWithSeries() : EndSingleFight();
	fight.stage.ShowState();

	// The panels and reports below still read the monster from fight.Minfo, after the series or
	// the single fight has been dealt with.
	if (fight.Minfo->IsBoss) ShowBossAftermath();
	if (fight.MonsterIsCryptMonster) NoticeCryptDepth();
	OpenMap::Refresh();
	Report();
	if (fight.IsBoss(Bosses::Tortoise)) HearTortoise();
}

/// Its clue and what else he has won are looked at first.
void FightVictory::HearTortoise() {
	// Captures nothing, so it can be kept and called after this method has returned.
	auto tell = [] {
		if (auto story = Open<HintPlotPanel>()) story->Init(TortoisePlot, 1, HintPlotType::击败象龟Boss);
	};
	// With no notice open there is nothing to wait for, and without a TimeSchedule nothing to wait
	// with: the story is told at once.
	if (!PutAside::IsNoticeOpen() || !TimeSchedule::Me) return tell();
	TimeSchedule::Me->DelayCallback([] { return !PutAside::IsNoticeOpen(); }, tell);
}

/// What is met on the way grows with each defeat, and pays by the level that it had.
float FightVictory::RaiseEventLevel() const {
	// Other events keep no level here, and a factor of 1 stands for them.
	if (!EventKind::IsOnTheWay(fight.Event())) return 1;
	// A reference to the entry itself, so that a record made for an event without one is stored
	// under its number. It starts at level 1.
	auto &event = GameInfoData::Me->gameEventData[AsText(fight.NowEventID)];
	if (!event) event = std::make_shared<GameEventData>(GameEventData{fight.NowEventID, 1});
	// Level 1 gives 1.0417, level 10 gives 1.417 and level 200 gives 9.34. The conversion to float
	// comes before the division, or levels 1 to 9 would all count as 0.
	float factor = float(event->Lv) / 10 * 0.417f + 1;
	// At level 195 a win in 3 rounds would make 205, and 200 is stored.
	event->Lv = std::min(NumFormat::Sum(event->Lv, LevelsFor(fight.RoundNum)), HighestEventLevel);
	return factor;
}

void FightVictory::EventExtraDrop() const {
	// A fight with an event number is finished here, whether it drops something or not. The types
	// below are looked at only for fights without one.
	if (fight.NowEventID != 0) {
		if (fight.IsOfHerd() && fight.Kind() == EventKind::Fight) BoxDropModule::EventHappen(GameEventType::战斗);
		return;
	}
	switch (fight.ThisFightType) {
	case FightType::迷失之地挑战: return BoxDropModule::EventHappen(GameEventType::迷失之地挑战boss);
	case FightType::迷失之地Boss: return BoxDropModule::EventHappen(GameEventType::迷失之地事件boss);
	case FightType::帮工巨型Boss: return BoxDropModule::EventHappen(GameEventType::帮工历练);
	case FightType::帮工试炼Boss: return BoxDropModule::EventHappen(GameEventType::帮工试炼);
	default: return;
	}
}

void FightVictory::ApplyToFeature() const {
	std::string monster = AsText(fight.Minfo->ID);
	SnaresSystem &snares = *PlayerData::Me->snaresSystem;
	// Where the hero is restored, that comes first, before the feature hears of the victory. Types
	// that are not listed have nothing to book.
	switch (fight.ThisFightType) {
	case FightType::地图元件: return StoryFight::Won(fight.Minfo->ID);
	case FightType::家园试炼: PlayerData::Me->HomeEggsInfo->IsKillMonster = true; return;
	case FightType::陷阱Boss:
		snares.PetExtraBossTimesDic[monster]++;
		SnareFight::End(fight.Minfo->ID);
		return TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "抓捕额外挑战成功老战斗", monster);
	case FightType::伙伴追捕:
		snares.PetChasesTimesDic[monster]++;
		return TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "追捕成功", "*");
	case FightType::帮工每日Boss: fight.RestoreHero(); return HandyManModule::DayBossFought(true);
	case FightType::帮工巨型Boss:
		fight.RestoreHero();
		HandyManModule::BigBossDied();
		return TaskbarModule::UpdateTaskbarState_Type202_232(GiantBossBeaten);
	case FightType::帮工试炼Boss:
		fight.RestoreHero();
		HandyManModule::UpdateTrialInfoByFight();
		return TaskbarModule::UpdateTaskbarState_Type202_232(TrialWon);
	case FightType::科技迷城事件: {
		fight.RestoreHero();
		MiningSystem &mining = *GameInfoData::Me->miningSystem;
		// Moves the event to the finished ones and leaves 0 in its place in one step.
		return mining.FinishEventList.push_back(std::exchange(mining.EventID, 0));
	}
	case FightType::活动挑战: fight.RestoreHero(); return FestivalChallenge::Won();
	default: return;
	}
}

void FightVictory::GoOnWithSeries() const {
	// Only wins within QuickWin rounds are remembered, and 0 means that there is none yet. After a
	// win in 3 rounds one in 2 replaces it, and a later one in 3 changes nothing. Automatic
	// gathering reads this number to work out the wear of a fight.
	if (fight.RoundNum <= QuickWin) {
		int &fewest = Explored().PassEventIDForRound[AsText(fight.NowEventID)];
		if (fewest == 0 || fewest > fight.RoundNum) fewest = fight.RoundNum;
	}
	// The count goes down first, whatever the other conditions say: from 3 to 2 the series may go
	// on, from 1 to 0 it is over. After that the hero must stand, the team must have more, and the
	// next must not be too much for him.
	fight.IsFight = --fight.FightTimes > 0 && !fight.units.IsDown(EventUnit::Hero) && fight.HasMoreInTeam() &&
	                !fight.IsTooMuchForHim();
	// A series that was cut short leaves no fights over.
	if (!fight.IsFight) fight.FightTimes = 0;
}

void FightVictory::EndSingleFight() const {
	const MonsterInfo &monster = *fight.Minfo;
	// The list of killed bosses is what makes this happen once for each boss.
	if (monster.IsBoss && !Util::ArrayContain(Explored().KillBossID, monster.ID)) RecordFirstKillOfBoss();
	auto &turtles = Explored().TurtlesList;
	// As size_t a negative index becomes huge, so one comparison guards both ends of the list.
	if (monster.IsBoss && monster.IsTurtles && size_t(monster.TurtlesIndex) < turtles.size()) {
		TurtlesInfo &turtle = turtles[monster.TurtlesIndex];
		if (turtle.Turtles_ID == monster.ID) turtle.Turtles_IsDead = true; // not another that has come with a new day
	}
	fight.IsFight = false;
	// The callback is taken out before it is called. It can't run twice, and if it sets a new one
	// for another fight, that one is not wiped afterwards.
	if (auto callback = std::exchange(fight.FightFinishCallBack, {})) callback(1);
}

void FightVictory::RecordFirstKillOfBoss() const {
	int boss = fight.Minfo->ID;
	// Entered before anything is told, so the test in EndSingleFight already finds it from here
	// on.
	Explored().KillBossID.push_back(boss);
	TaskbarModule::UpdateTaskbarState_Type6();
	TaskbarModule::UpdateTaskbarState_Type6(boss);
	// The turtles share one task event and return here, without the reports below.
	if (boss >= Bosses::FirstTurtle && boss <= Bosses::LastTurtle)
		return TaskbarModule::UpdateTaskbarState_Type100_120(TurtleBeaten);
	TalkingDataMoudle::GameEventMonitor(fight.units.GetFightName(EventUnit::Monster) + "_完成");
	if (const char *opened = OpenedBy(boss)) TalkingDataMoudle::GameEventMonitor(opened);
}

void FightVictory::ShowBossAftermath() const {
	// The bosses that break go on to the announcement of the spoils and the closing of the fight
	// panel. TideCrab and all others return and leave both alone.
	switch (fight.Minfo->ID) {
	case Bosses::TideCrab: Open<MutantsWinPanel>(); return;
	case Bosses::SeaSnake:
		if (auto hint = Open<KillBossHintInfoPanel>())
			hint->Init(
			    fight.units.GetFightName(EventUnit::Monster),
			    Join({Word(SnakeFell), Word(IslandsInSight), Word(LightBlinks), "", "", InRed(Word(TakeTheBoat))},
			         "\n"),
			    true);
		break;
	case Bosses::OldMan:
		if (auto hint = Open<ShowImageHintPanel>())
			hint->Init(LoadSprite::GetMapElement(Bosses::OldMan), Word(OldManLeft));
		break;
	case Bosses::FogBeast: Open<BigMutantsWinPanel>(); break;
	default: return;
	}
	fight.DropInfoList.Announce(EventStage::ListedSpoils);
	LoadPanel::ClosePanel("FightEventPanel");
}

void FightVictory::Report() const {
	constexpr int FirstOfVolcano = 20027, LastOfVolcano = 20046;
	const MonsterInfo &monster = *fight.Minfo;
	std::string name = fight.units.GetFightName(EventUnit::Monster);
	// A boss is reported by name whatever its number, so the little fox is considered only if it
	// is neither a boss nor the monster named here. The two reports below are independent of this
	// choice.
	if (monster.IsBoss || monster.ID == KnownMonster::Reported)
		TalkingDataMoudle::GameEventWin(name);
	else if (monster.ID == KnownMonster::LittleFox)
		TalkingDataMoudle::GameEventMonitorNullPara("小狐狸战斗胜利");
	if (fight.NowEventID >= FirstOfVolcano && fight.NowEventID <= LastOfVolcano)
		TalkingDataMoudle::GameMonitorByKeyValuePair("火山岛", "战斗胜利_" + name, "*");
	if (fight.IsOfHerd()) fight.ReportEvent("_胜利");
}

void FightVictory::Leave() const {
	// Depends on the monster alone, so it can come in addition to what the type of fight opens
	// below.
	if (auto tip = fight.IsBoss(Bosses::Lizard) ? Open<PlayTipsPanel>() : nullptr)
		tip->Init(Word(LizardTitle), Word(LizardFell) + "\n" + Word(LizardLeft));
	switch (fight.ThisFightType) {
	case FightType::帮工每日Boss: return HandyManModule::DayBossReturns();
	case FightType::家园试炼: Open<HomeTestPanel>(); return;
	case FightType::陷阱Boss: return SnareFight::Leave(false);
	default: return;
	}
}
