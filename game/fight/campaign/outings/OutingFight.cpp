/*
 * Sets the rules for fights on outings and for those of the type 其他, both of which can be runs of
 * several fights. After a won fight with more to come, Settle gives the spoils, plays the reward
 * animation and starts the next session. Otherwise it ends the run and opens
 * SceneFightSettlePanel, which gives the spoils of the final win itself. Each won fight must be
 * paid on only one of these two ways.
 */
#include "game/fight/campaign/outings/HerdFights.h"
#include "game/fight/campaign/outings/SceneFightSettlePanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/RewardAnimation.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/hero/Mercy.h"
#include "game/world/WorldRecords.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"

#include <optional>

namespace {

enum Events : int {
	FirstOfForest = 20010,
	LastOfForest = 20016,
	CrabInTheCrack = 20021,
	GiantRabbit = 20022,
	ThunderBird = 20025
};
constexpr int FoxRiddle = 3;

const CSV::monster_def *Attacked() {
	return CSV::monster_def::Get(GameInfoData::Me->goOutConfigurationData->EventTargetID);
}

// The two groups do not overlap, so at most one report is sent, and none for other events.
void ReportEvent(int event, const char *ofForest, const char *ofBeasts) {
	if (event >= FirstOfForest && event <= LastOfForest)
		TalkingDataMoudle::GameEventMonitorNullPara(ofForest + AsText(event));
	if (event == GiantRabbit || event == ThunderBird)
		TalkingDataMoudle::GameEventMonitorNullPara(
		    Format("{0}【{1}战斗】", ofBeasts, event == GiantRabbit ? "巨兔" : "雷电鸟"));
}

void NoteWin(int event) {
	ReportEvent(event, "焦枯森林事件链_战斗胜利", "完成事件");
	if (event == CrabInTheCrack) WorldRecords::AddOnce(WorldRecords::Happened().PuzzelEventEnd, FoxRiddle);
}

/// For the screen that tells of his death.
void NoteKiller(int event) {
	HeroInfo &hero = *PlayerData::GetHero();
	auto *row = CSV::instance_event_def::Find(event);
	// A fight can be lost with the hero still alive; then the note of his death stays untouched.
	if (!row || hero.Hp > 0) return;
	hero.DeadInfo.MonsterID = row->event_target();
	hero.DeadInfo.IsBoss = false;
}

void NextEnemy(NewFightPanel &screen) {
	auto *event = CSV::instance_event_def::Get(screen.fight->FightLayerID);
	// Without a row for the event or its monster, the next session repeats the group of monsters
	// already in the fight data.
	auto *monster = event ? CSV::monster_def::Get(event->event_target()) : nullptr;
	NewFightTypeModule::InitMonsterUnit(*screen.Data(),
	                                    monster ? monster->monster_gather_id() : screen.Data()->MonsterGatherID);
}

/// A run goes on for as long as it is won and the hero stands firmly.
void Settle(NewFightPanel &screen) {
	constexpr float LeftAfterRun = 0.2f;
	int event = screen.fight->FightLayerID;
	// In a run of 5, the fights 1 to 4 have more to come and the fifth does not. Read here because
	// both counters are cleared further down.
	bool hasMore = screen.FightNowSession < screen.FightMaxSession;
	// Compares with the health at the start of the session. It matters only between fights, so a
	// final win never triggers the toast.
	bool isTooMuch = screen.IsWon() && hasMore && Mercy::IsTooMuch(screen.sessionStartHp);
	if (isTooMuch) Toast(Mercy::StopsInTime);
	// If the hero is dead or has lost too much, the run ends here even though this fight was won.
	if (screen.IsWon() && hasMore && !isTooMuch && PlayerData::GetHero()->Hp > 0) {
		auto [drops, given] = HerdFights::Win(event);
		// Kept on the screen so that the settlement can list the whole run; the items themselves
		// have already been given by Win.
		for (const auto &item : given) DropModule::Merge(screen.runSpoils, *item);
		// The next session waits for the animation. The screen may be closed meanwhile, so it is
		// held through a Ref and checked before use.
		if (auto animation = Open<AnimationEffect::RewardAnimation>())
			animation->Init(drops, [open = Ref(&screen)] {
				if (open && open->Active()) open->NextSession();
			});
		return;
	}
	if (screen.IsWon())
		screen.RaiseFallenHero(hasMore ? std::optional(LeftAfterRun) : std::nullopt);
	else
		NoteKiller(event);
	// Ends the run before the settlement opens, from which a new one with its own number of fights
	// can start.
	screen.FightMaxSession = screen.FightNowSession = 0;
	if (auto panel = Open<SceneFightSettlePanel>()) panel->Init(event, screen.fight->FightResult, screen.Data());
	NewFightPanel::ShowHeroHp();
}

void SettleOuting(NewFightPanel &screen) {
	// Runs for every won fight of a run, not only the last. The riddle is entered through AddOnce,
	// so repeats do not add it twice.
	if (screen.IsWon()) NoteWin(screen.fight->FightLayerID);
	Settle(screen);
	// Comes after Settle, which may have raised the hero.
	PetData::UpdateOutProjectionHpData();
}

// Escape chance and wait come from the attacked monster's row; without one the chance is Certain
// and the wait 0.
const FightMode::Of
    outing(NewFightType::外出,
           {
               .passesEvent = true,
               .notesRounds = true,
               .opened =
                   [](NewFightPanel &screen) {
	                   ReportEvent(screen.fight->FightLayerID, "焦枯森林事件链_进入战斗", "点击事件");
                   },
               .escapeChance = [] { return Attacked() ? Attacked()->escape_rand() : FightMode::Certain; },
               .escapeWait = [] { return Attacked() ? Attacked()->escape_before_time() : 0; },
               .nextEnemy = NextEnemy,
               .settle = SettleOuting,
           });

// Shares the run and the settlement with outings, but sends none of their reports and sets no
// escape rules of its own.
const FightMode::Of other(NewFightType::其他,
                          {.passesEvent = true, .notesRounds = true, .nextEnemy = NextEnemy, .settle = Settle});

} // namespace
