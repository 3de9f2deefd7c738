/*
 * Leads the home invasion from a wait through a run to the next wait, all on the record that
 * Invasion() returns. Choose sets the map and level, BeginRun sets up buildings and monsters and
 * starts the run, UpdateHomeInvasion watches it, and EndRun scores it and begins the next wait
 * through InitInvasion. The wait is measured in real seconds, the run in world seconds. The result
 * stays Scored until it is settled, so it can be shown later if the player is busy. The other
 * functions tell which maps and levels are open and how far they have been passed.
 */
#include "game/home/invasion/HomeInvasionModule.h"

#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/guards/HomePetInfoPanel.h"
#include "game/home/invasion/results/TaskChallengePanel.h"
#include "game/home/invasion/rules/HomeBuildModule.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/LevelAssists.h"
#include "game/items/costs/UnlockTerms.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/GameEnd.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/Aids.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/units/Monster.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuideRange.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/animal_attack_device.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"

#include <algorithm>

using namespace InvasionRecords;
using WorldRecords::Has;

static constexpr int Hour = 3600;

/// The result of the last run waits until the player has nothing else before him.
static Global<bool> isResultWaiting;
// A flag left over from one game would keep RecallResult from showing a result in the next.
static const GameEnd forgetResult([] { *isResultWaiting = false; });

static int64_t WorldTime() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }

// The wait

void HomeInvasionModule::InitInvasion() {
	HomeInvasionInfo &invasion = Invasion();
	invasion.InvasionCDTime = GameCDManager::HomeInvationCD();
	invasion.InitTime = TimeFormat::GetNowSecondsTime();
	invasion.InvasionIsHappen = invasion.IsWarn = false;
	// Rises with every call, also when the cleaned tower starts a wait without a fight before it.
	invasion.InvasionTimes++;
	if (HomePetInfoPanel::Me) LoadPanel::ClosePanel("HomePetInfoPanel");
}

void HomeInvasionModule::ResetInvasionCDTime() {
	// Changes the length of the wait under way; InitTime stays, so the time already passed still
	// counts.
	if (MainPanel::Me) Invasion().InvasionCDTime = GameCDManager::HomeInvationCD();
}

double HomeInvasionModule::GetNextInvationTime() {
	HomeInvasionInfo &invasion = Invasion();
	// Seconds left, negative once the wait is over: 2 hours with 7500 seconds passed give 7200 -
	// 7500 = -300.
	return invasion.InvasionCDTime * Hour - TimeFormat::Since(invasion.InitTime);
}

// The aid gets access to the start of the wait itself, and moving that start back shortens the
// wait.
static const Aids::Of haste(AdvertisementType::入侵时间加速, {.start = [] { return &Invasion().InitTime; },
                                                              .left = HomeInvasionModule::GetNextInvationTime});

void HomeInvasionModule::HoldWaitForTutorial() {
	constexpr int LastUndisturbedStep = 37, FirstHomeStep = 100;
	int step = WorldRecords::Progress().GuideID;
	// Setting the start to now keeps the wait at its full length for as long as this is called
	// during these steps. From step 38 to 99 it runs on.
	if (step <= LastUndisturbedStep || (step >= FirstHomeStep && step < GuideRange::MaxHomeGuide))
		Invasion().InitTime = TimeFormat::GetNowSecondsTime();
}

float HomeInvasionModule::GetHomeTestWaitTime(int id) { return GameCDManager::GetHomeEggsCD(id); }

// A run

void HomeInvasionModule::InitMapUnit() {
	auto *map = CurrentMap();
	// Without a map the buildings and monsters from before stay as they are.
	if (!map) return;
	auto &builds = Invasion().HomeBuildDic;
	builds.Clear();
	// The id and position columns are read at the same index. Birth points do not become
	// buildings. The entries are keyed by device id, so a device listed twice would keep only its
	// last position.
	for (int i = 0; i < map->device_id().size(); i++)
		if (auto *device = CSV::animal_attack_device::Get(map->device_id()[i]);
		    device && device->device_type() != BirthPoint)
			builds[AsText(device->id())] =
			    HomeBuildModule::InitHomeBuild(device->id(), map->device_position_x()[i], map->device_position_y()[i]);
	CreateInvasionMonster(Invasion().Lv);
}

void HomeInvasionModule::CreateInvasionMonster(int InvasionLv) {
	auto *level = CSV::animal_attack_level::Find(InvasionLv);
	if (!level) return;
	Invasion().ContinueTime = level->monster_attack_defeat_time();
	Invaders().clear();
	// The second column tells how many of each kind come: numbers 2 and 3 make five monsters, kind
	// by kind.
	for (int kind = 0; kind < level->monster_seq().size(); kind++)
		for (int i = 0; i < level->monster_seq_num()[kind]; i++) {
			Invaders().push_back(Monster::CreateMonster(level->monster_seq()[kind], 0, 1, false, false, 1));
			Monster::AddTalent(*Invaders().back());
		}
}

void HomeInvasionModule::SetBuildHp() {
	for (auto &[key, build] : Invasion().HomeBuildDic) HomeBuildModule::Refill(*build);
}

void HomeInvasionModule::BeginRun() {
	HomeInvasionInfo &invasion = Invasion();
	invasion.InvasionIsHappen = true;
	invasion.InvasionState = NothingPending;
	invasion.HappenTime = AsText(WorldTime());
	// Choose has set these up already, but a level may be fought again without it, so what the
	// last run left behind is replaced here.
	InitMapUnit();
	SetBuildHp();
	HomeGuards::Regroup();
	SaveSoon();
}

int64_t HomeInvasionModule::GetInvationHaveTime() {
	int64_t begin = ReadInt64(Invasion().HappenTime).value_or(0);
	// UpdateHomeInvasion takes any negative value as time run out, so -1 ends the run.
	if (begin < 0 || begin > WorldTime()) return -1; // a damaged save must not hold the player here for ever
	// A begin of 1000 with a length of 2 hours at world time 5000 leaves 1000 + 7200 - 5000 = 3200
	// seconds.
	return begin + int64_t(Invasion().ContinueTime) * Hour - WorldTime();
}

static bool IsTellingResult() { return LoadPanel::PanelIsActive(2, {"TaskChallengePanel", "InvasionSettlePanel"}); }

// The flag stays set from the queueing until the popup's turn comes. RecallResult is called on
// each update outside a run and would otherwise queue the same result again and again.
static void ShowResultWhenFree() {
	*isResultWaiting = true;
	PopupWindowManager::Instance->PopupWindow({{
	    .popup =
	        [] {
		        *isResultWaiting = false;
		        // The result may have been settled while it waited, for example by Choose; then
		        // nothing opens.
		        if (Invasion().InvasionState == Scored) Open<TaskChallengePanel>();
	        },
	    .finished = [] { return !IsTellingResult(); },
	}});
}

/// Who has gone on to something else, such as a fight or a purchase, finishes that first. The tutorial waits for it.
static void ShowResult() {
	if (!GuidePanel::Me && LoadPanel::ExistenceOtherPanel("HomePanel")) return ShowResultWhenFree();
	Open<TaskChallengePanel>();
}

/// A game that was killed over it goes on without it, and so does a hero who fell behind it and got up again; only the
/// map of the invasion shows it by itself.
static void RecallResult() {
	if (Invasion().InvasionState != Scored || *isResultWaiting || HomePanel::Me || IsTellingResult()) return;
	ShowResultWhenFree();
}

void HomeInvasionModule::UpdateHomeInvasion() {
	if (!IsRunning()) {
		RecallResult();
		return LeaveFestival();
	}
	Invasion().IsInitReductionState = false;
	// A monster counts as left until its Hp is used up and IsDead is set as well.
	bool isAnyLeft = std::ranges::any_of(Invaders(), [](auto &monster) { return monster->Hp > 0 || !monster->IsDead; });
	// The run ends with whichever comes first: the time is over, the breakage reaches 1, or no
	// monster is left.
	if (GetInvationHaveTime() < 0 || GetBuildBreakage() == 1 || !isAnyLeft) EndRun();
}

void HomeInvasionModule::InvasionSettle() {
	for (const auto &monster : Invaders()) {
		// Checked before Hp is cleared, since only those still alive drop something here, and only
		// those with SplitTimes 0.
		if (monster->Hp > 0 && monster->SplitTimes == 0) KillMonsterDrop(); // the result counts its find
		monster->Hp = 0;
		monster->IsDead = true;
	}
	EndRun();
}

void HomeInvasionModule::EndRun() {
	constexpr int InvasionRank = 205;
	HomeInvasionInfo &invasion = Invasion();
	int points = AddIntegral();
	invasion.Integral = NumFormat::Sum(invasion.Integral, points);
	LeaderboardMoudle::RecordsRankScore(InvasionRank, points);
	// Has to precede ShowResult, whose delayed popup opens the panel only in this state.
	invasion.InvasionState = Scored;
	invasion.IsInitReductionState = false;
	invasion.EndTime = AsText(WorldTime());
	TaskbarModule::UpdateTaskbarState_Type71(invasion.MapID, invasion.Lv, GetScoringStar());

	InitInvasion();
	HomeGuards::Regroup();
	// The buff is saved with the building, so without this it would last into the next run.
	for (const auto &build : Defences()) build->sustainedBuff = {};
	if (HomePanel::Me) HomePanel::Me->CloseInvasion();
	ShowResult();
	SaveSoon();
}

// Maps and levels

int HomeInvasionModule::LvMaxStar(int lv) {
	// Counts down to the highest entry: with 12_1 and 12_3 in the list, level 12 has 3 stars.
	// Without an entry it has 0.
	int stars = 5;
	while (stars > 0 && !Util::ArrayContain(Invasion().ScoringStarList, Format("{0}_{1}", lv, stars))) stars--;
	return stars;
}

// Sums the exploration of those levels of the map that `counts` accepts; an unknown map gives 0.
template<class Counts> static int Exploration(int MapID, Counts counts) {
	int sum = 0;
	if (auto *map = CSV::animal_attack_map::Find(MapID))
		for (int id : map->level_id())
			if (auto *level = counts(id) ? CSV::animal_attack_level::Find(id) : nullptr)
				sum += level->level_exploration();
	return sum;
}

int HomeInvasionModule::GetHomeExploreVaule(int MapID) {
	return Exploration(MapID, [](int level) { return Has(Invasion().PassLvList, level); });
}

int HomeInvasionModule::GetMapMaxValue(int MapID) {
	return Exploration(MapID, [](int) { return true; });
}

template<class Row> static bool IsOpen(int id, const std::vector<int> &unlocked) {
	auto *row = Row::Find(id);
	// Without terms a row is open from the start. With terms only the saved list opens it, even if
	// the terms are already met.
	return row && (UnlockTerms(*row).AreNone() || Has(unlocked, id));
}

bool HomeInvasionModule::IsMapOpen(int MapID) {
	return IsOpen<CSV::animal_attack_map>(MapID, Invasion().UnLockMapList);
}
bool HomeInvasionModule::IsLevelOpen(int Lv) { return IsOpen<CSV::animal_attack_level>(Lv, Invasion().UnLockLvList); }

// Follows the levels of one show type in the order of the map and stops at the first that is
// closed or not yet passed. With 1, 2 and 3 open and only 1 passed, the answer is 2; if none is
// open, it is 0.
int HomeInvasionModule::NewLv(int MapID, int ShowType, int ShowPara) {
	int last = 0;
	if (auto *map = CSV::animal_attack_map::Find(MapID))
		for (int id : map->level_id()) {
			auto *level = CSV::animal_attack_level::Get(id);
			if (!level || level->show_type() != ShowType || level->show_type_para() != ShowPara) continue;
			if (!IsLevelOpen(id)) break;
			last = id;
			if (LvMaxStar(id) < StarsToPass) break;
		}
	return last;
}

int HomeInvasionModule::LevelToOffer() {
	auto *level = CurrentLevel();
	if (!level || LvMaxStar(level->id()) < StarsToPass) return 0;
	int id = NewLv(Invasion().MapID, level->show_type(), level->show_type_para());
	// When even the furthest open level is passed, the next id is tried. It is offered only if it
	// lies on the same map and is open or can be unlocked now.
	if (LvMaxStar(id) >= StarsToPass) id++;
	auto *next = CSV::animal_attack_level::Find(id);
	if (!next || next == level || next->map_id() != Invasion().MapID) return 0;
	return IsLevelOpen(id) || UnlockTerms(*next).IsCanUnLock() ? id : 0;
}

void HomeInvasionModule::Choose(int MapID, int Lv) {
	if (IsRunning()) return;
	Settle(); // a run whose result was never closed is paid before its monsters are forgotten
	if (MapID != Invasion().MapID) ForgetRecords(); // their cells are those of the other map
	Invasion().MapID = MapID;
	Invasion().Lv = Lv;
	// Works from the chosen map and level, so both have to be set before.
	InitMapUnit();
	if (HomePanel::Me) HomePanel::Me->ResetMapLv();
}

void HomeInvasionModule::LeaveFestival() {
	constexpr int Ordinary = 0; // `show_type`
	auto *level = CurrentLevel();
	if (!level || level->show_type() == Ordinary || level->show_type_para() == ActivitiesModule::GetHappenHolidy())
		return;
	if (IsRunning() || Invasion().InvasionState == Scored) return; // its result is still to be shown
	// A festival level that no longer fits the current holiday gives way to the furthest ordinary
	// level of the same map. If there is none, the choice stays.
	if (int usual = NewLv(Invasion().MapID, Ordinary, 0)) Choose(Invasion().MapID, usual);
}

std::string HomeInvasionModule::GetLvCheatDesc(int Lv) { return LevelAssists(Lv).Text(); }

// Returns the first device of that kind in the map's own order, or 0 if the level or its map is
// unknown or has none.
int HomeInvasionModule::GetBuildIDInTabByType(int buildType, int Lv) {
	auto *level = CSV::animal_attack_level::Find(Lv);
	if (auto *map = level ? CSV::animal_attack_map::Find(level->map_id()) : nullptr)
		for (int id : map->device_id())
			if (HomeBuildModule::KindOf(id) == buildType) return id;
	return 0;
}
