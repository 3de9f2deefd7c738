/*
 * Decides whether an event, or the present state of the game, moves a task or an achievement, and
 * whether its goal is then reached. Small functions of three sorts are combined in the lines of
 * two tables: one filters events, one gives a number, one says when that number is enough. Find or
 * FindAgain picks the line for a type and an owner, and Move runs its functions in that order. The
 * value functions read the game through PlayerData, GameInfoData and several modules, so a game
 * must be loaded by then. The progress belongs to the caller and is changed in Move alone.
 */
#include "game/tasks/TaskConditions.h"

#include "engine/base/Texts.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/BackpackModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/RaceInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/device_def.h"
#include "tables/equipment_def.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_instance_event.h"

#include <algorithm>

namespace {

using Goal = const TaskGoal &;
using Event = const TaskEvent &;
using enum TaskCondition::Whose;
using enum TaskCondition::Way;
using enum TaskCondition::Afterwards;
constexpr auto One = TaskCondition::One;
constexpr int None = TaskCondition::None;

// These are bit masks: All is 1 | 14 = 15 and NotCounting is 2 | 8 = 10. CountingTasks (4) and
// NotCounting together give Tasks (14), so a type split into these two has a line for each kind of
// task.
constexpr int All = Achievements | Tasks, NotCounting = LookingTasks | OtherTasks;

// Goes through PlayerData::Me at each call instead of keeping a reference, so the data is that of
// the present game. Me has to be set by then.
const PlayerData &Player() { return *PlayerData::Me; }
const ExplorationSchedule &Schedule() { return *Player().explorationSchedule; }
const EventHappenTimes &Times() { return *Player().eventHappenTimes; }
int PresentMap() { return PlayerData::GetHero()->MoveState.MapID; }
bool Contains(const std::vector<int> &ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

// Which events concern a goal.

constexpr bool (*Any)(Goal, Event) = nullptr;
bool SameId(Goal goal, Event event) { return goal.para1 == event.para1; }
bool SameIdOrAny(Goal goal, Event event) { return goal.para1 == 0 || SameId(goal, event); }
// A goal names its item in para2 and para3, an event in para1 and para2. A goal with para2 = 1,
// para3 = 50 and para4 = 10 takes the event (1, 50, 4), and Number3 then gives the 4 to add.
bool SameItem(Goal goal, Event event) { return goal.para2 == event.para1 && goal.para3 == event.para2; }
// A goal of 0 takes any result; a goal of 3 takes 3 and above.
bool AtLeastResult(Goal goal, Event event) { return goal.para1 == 0 || event.para1 >= goal.para1; }
// An event without a snare id never counts, not even for a goal that takes any snare (para3 = 0).
bool SameSnare(Goal goal, Event event) { return event.para1 > 0 && (!goal.para3 || goal.para3 == event.para1); }
// Both parameters are filters of their own, and 0 switches either off.
bool SameHandyman(Goal goal, Event event) {
	return SameIdOrAny(goal, event) && (!goal.para2 || goal.para2 == event.para2);
}
// The event brings the id of one piece and the goal a name_id, so different pieces with the same
// name_id all count. An id without a row is turned down here, which Stars relies on.
bool SamePiece(Goal goal, Event event) {
	auto *piece = CSV::equipment_def::Find(event.para1);
	return piece && piece->name_id() == goal.para1;
}
// The numbers are crossed: the goal's para3 belongs to the event's para1, and its para1 to the
// event's para2.
bool SameDefence(Goal goal, Event event) { return goal.para3 == event.para1 && goal.para1 == event.para2; }
bool SameLevel(Goal goal, Event event) { return SameId(goal, event) && goal.para2 == event.para2; }
bool SameEvent(Goal goal, Event event) {
	constexpr int AnyOfFiveEvents = 13300019;
	// For this one goal the range, with both ends, takes the place of para1.
	if (goal.id == AnyOfFiveEvents) return event.para1 >= 3000017 && event.para1 <= 3000021;
	return SameId(goal, event);
}
/// Exploration maps number some kinds in their own way: there 5 is what he opens, and the last fight is no other's.
bool SameKindOfEvent(Goal goal, Event event) {
	enum : int { Fight = 1, PickUp = 5, LastFight = 9, PickUpThere = 11 };
	// An id found in instance_event_def is judged by that table alone; the exploration table is
	// asked only for ids that are missing there.
	if (auto *row = CSV::instance_event_def::Find(event.para1)) return row->event_type() == goal.para1;
	auto *row = CSV::survive_instance_event::Find(event.para1);
	if (!row) return false;
	int kind = row->event_type();
	// On exploration maps a goal of 5 takes kind 11 and turns down kind 5. A goal of 1 takes the
	// kinds 1 and 9, while a goal of 9 takes only 9.
	if (goal.para1 == PickUp) return kind == PickUpThere;
	return kind == goal.para1 || (goal.para1 == Fight && kind == LastFight);
}
bool SameBuilding(Goal goal, Event event) { return goal.para2 == event.para1; }
// The map is that of the hero, not one named by the event, so the event has to be raised while he
// is still where he built.
bool BuiltHere(Goal goal, Event event) { return SameBuilding(goal, event) && PresentMap() == goal.para1; }
bool IsDone(Goal goal, Event) {
	return ChapterIIOptimizationData::Instance->IsFinishProcedure(ProcedureType(goal.para1));
}

// What is looked at, added or shown: a number, or 1 for what holds.

int Number2(Goal, Event event) { return event.para2; }
int Number3(Goal, Event event) { return event.para3; }

int HasBuilding(Goal goal, Event event) {
	// The event may name the very building. Otherwise the building that stands for the same device
	// type is looked at, and a higher ID also fulfils the goal: with 1005 standing, a goal of 1003
	// holds.
	if (SameId(goal, event)) return true;
	auto *device = CSV::device_def::Find(goal.para1);
	auto *building = device ? BuildGenerate::GetFunctionBuildByType(device->device_type()) : nullptr;
	return building && building->ID >= goal.para1;
}
int PassedScene(Goal goal, Event) { return Contains(Schedule().PassSceneID, goal.para1); }
int PassedEvent(Goal goal, Event) {
	auto &passed = Schedule().PassEventID;
	// para2 is an alternative to para1, and 0 there means that there is none.
	return Contains(passed, goal.para1) || (goal.para2 >= 1 && Contains(passed, goal.para2));
}
/// One of five events; or any at all when none is named.
int PassedOneOf(Goal goal, Event) {
	const int events[] = {goal.para1, goal.para2, goal.para3, goal.para4, goal.para5};
	return std::ranges::count(events, 0) == 5 ||
	       std::ranges::any_of(events, [](int id) { return id && Contains(Schedule().PassEventID, id); });
}
int KilledBoss(Goal goal, Event) { return Contains(Schedule().KillBossID, goal.para1); }
int ResourceMonsters(Goal, Event) { return Schedule().KillResourceMonsterNum; }
int ResourceMaps(Goal, Event) { return Schedule().PassResourceMapTimes; }

int InBag(Goal goal, Event) { return BackpackModule::GetPropNum(goal.para2, goal.para3); }
/// On an exploration map only what the player carries there counts.
int AtHand(Goal goal, Event event) {
	if (!HeroMoveState::IsSurvivalMap(PresentMap())) return InBag(goal, event);
	return OutMapSystem::Instance->outBackpack.GetPropCount(goal.para2, goal.para3);
}
int OwnedOfType(Goal goal, Event) { return BackpackModule::GetPropNum(goal.para1); }
// The row is used without a test, so this belongs only in lines that filter with SamePiece, which
// runs first in Move and lets no unknown id through.
int Stars(Goal, Event event) { return CSV::equipment_def::Find(event.para1)->equip_star(); }

int SnaresOfKind(Goal goal, Event) {
	auto &snares = Player().snaresSystem->PlaceSnaresDic;
	return int(
	    std::ranges::count_if(snares, [&](auto &placed) { return !goal.para3 || placed.second->ID == goal.para3; }));
}
/// How many of a scene's first three places for snares are taken.
template<class Scene> int TakenPlaces(const Scene *scene) {
	// A missing scene gives None and not 0, so that it cannot fulfil a goal of 0 places.
	if (!scene) return None;
	int taken = 0, number = 0;
	for (int place : scene->trap_id()) {
		// The left side counts up before the right side is read. A 0 as the very first place means
		// that the scene has none, and the loop ends with 0 taken; at the fourth place number is 3
		// and the loop ends as well.
		if (number++ == 3 || (number == 1 && place == 0)) break;
		taken += Player().snaresSystem->PlaceSnaresDic.Contains(AsText(place));
	}
	return taken;
}
int SnaresInScene(Goal goal, Event) {
	// The hero's present map, not the goal, decides in which of the two tables the scene is looked
	// up.
	return HeroMoveState::IsSurvivalMap(PresentMap()) ? TakenPlaces(CSV::survive_instance_def::Find(goal.para1))
	                                                  : TakenPlaces(CSV::instance_def::Find(goal.para1));
}

int HerdSize(Goal goal, Event) {
	auto *herd = Player().RaceDic.Find(AsText(goal.para1));
	// A race that the player does not have gives None. With 0 instead, a comparison that asks for
	// a small herd could hold without any herd.
	return herd ? (*herd)->Num : None;
}
int WorldDays(Goal, Event) { return PlayerData::GetWorldInfo()->Day(); }
int OpenChapter(Goal, Event) { return PlayerData::GetHero()->NowOpenChapterID; }
int HeroLevel(Goal, Event) { return PlayerData::GetHero()->StrengthenLv; }
int PetLevel(Goal goal, Event) { return PetData::GetPetMaxLv(goal.para1); }

int Defences(Goal goal, Event) { return DefendBuildModule::GetBuildNum(goal.para1, goal.para3); }
int InvasionStars(Goal goal, Event) { return HomeInvasionModule::LvMaxStar(goal.para2); }
// The state is one ahead of what counts: StateID 4 gives 3.
int HomeTrial(Goal, Event) { return Player().HomeEggsInfo->StateID - 1; }
int FuelTimes(Goal, Event) { return Player().progressInfo->AddPowerTimes; }

int LostLandTimes(Goal, Event) { return Player().ThisLostLandInfo->ExploreTimes; }
int LostLandBosses(Goal, Event) { return LostLandModule::GetLostLandChallengeLv(Player().ThisLostLandInfo->MapID); }
int WorldBossTimes(Goal, Event) { return FileSaveData::Me->ThisBossOfWorld->AllHadFightTimes; }
// Layer and level are joined into one number that can be compared: layer 2 with level 3 gives 23,
// and para1 has to be written in the same way.
int HandymanTrial(Goal, Event) { return Player().handyManSystem->TrialLv + 10 * Player().handyManSystem->Layers; }
int Research(Goal, Event) { return ScienceCityModule::GetProjectMinLv(); }
// Only whole units count, so a depth of 99.8 is still 99 and does not reach a goal of 100.
int MiningDepth(Goal, Event) { return Truncate(GameInfoData::Me->miningSystem->depth); }
int CampaignLayer(Goal, Event) { return NewFightTowerModule::GetNowLayerID(); }
int WheelLayers(Goal, Event) { return WheelBattle::WheelBattle::Instance->GetTaskPassLayerData(); }
int ArenaFights(Goal, Event) { return Times().PVPTimes; }
int IslandFights(Goal, Event) { return Times().IslandScrambleTimes; }
int TournamentFights(Goal, Event) { return Times().PeakDuelTimes; }
int MuseumRaids(Goal, Event) { return Times().MuseumLootingTimes; }

int Milestone(Goal goal, Event) { return TaskbarModule::GetExplorationScheduleState(goal.type); }
int CryptLevel(Goal, Event) { return Player().monsterCryptInfo->Lv; }
int Password(Goal goal, Event) { return Contains(Times().FinishCipherEvents, goal.para1); }
int DoneOnce(Goal goal, Event) { return Contains(Schedule().Task1000RecordsList, goal.para1); }
int Procedure(Goal goal, Event event) { return IsDone(goal, event); }

int TimesFinished(const MapWidgetNature *widget) { return widget ? widget->finishTimes : None; }
int WidgetHere(Goal goal, Event) { return TimesFinished(MapInfoModule::FindMapWidgetNature(goal.para1).get()); }
int Widget(Goal goal, Event event) {
	// Only goals with a map from 100000 to 100011 ask for the widget of that map. Others, also
	// those whose map was left at 0, look on the map where the hero is.
	bool isExploration = goal.map >= 100000 && goal.map <= 100011;
	if (!isExploration) return WidgetHere(goal, event);
	return TimesFinished(MapInfoModule::GetMapWidgetNature(2, goal.map, goal.para1));
}
int ExplorationBuildings(Goal goal, Event) { return OutMapSystem::Instance->GetBuildNum(goal.para1, goal.para2); }
int ExplorationVisits(Goal goal, Event) {
	// The search starts from None, so without a matching unit the goal does not move. With
	// several, the largest number counts and not the sum: 2 and 3 visits give 3.
	int most = None;
	for (auto &[place, unit] : OutMapSystem::Instance->EventDataDic)
		if (unit->ID == goal.para1) most = std::max(most, unit->UseTimes);
	return most;
}
/// The map's own list is empty while the hero is there.
int PassedThere(Goal goal, Event) {
	// While the hero is on the goal's map the running list of OutMapSystem is read, elsewhere the
	// one stored with the map. A map that has no entry gives None and leaves the progress alone.
	if (PresentMap() == goal.map) return Contains(OutMapSystem::Instance->PassEventID, goal.para1);
	auto *map = OutMapSystem::Instance->OutMapDic.Find(AsText(goal.map));
	return map ? Contains((*map)->PassEventID, goal.para1) : None;
}

/// A run is over as soon as the map's last fight has been won, and he may look around all the same.
int LastFightWon(Goal goal, Event) {
	constexpr int LastFight = 9;
	auto *map = OutMapSystem::Instance->OutMapDic.Find(AsText(goal.map));
	// Gives 1 only for a goal of kind 9 whose map is the present one and is finished. The test for
	// the map comes before isFinish because the entry can be missing.
	return goal.para1 == LastFight && map && PresentMap() == goal.map && (*map)->isFinish;
}

// When it is enough.

bool Para1(Goal goal, int value) { return value >= goal.para1; }
// These differ only in the column that holds the target, which varies from type to type. Reaching
// the target exactly is enough.
bool Para2(Goal goal, int value) { return value >= goal.para2; }
bool Para3(Goal goal, int value) { return value >= goal.para3; }
bool Para4(Goal goal, int value) { return value >= goal.para4; }
bool Compared(Goal goal, int value) {
	constexpr int TheOpposite = 2;
	// The inequality turns the answer round when para4 is 2: a comparison that holds gives false
	// and one that fails gives true. With any other para4 the answer stays as it is.
	return TaskbarModule::CompareData(float(value), float(goal.para3), goal.para2) != (goal.para4 == TheOpposite);
}
// para5 chooses the direction. With para4 = 3 and para5 = 1 a value of 3 is enough; with another
// para5 a value of 2 is enough and 3 is not.
bool Para4OrFewer(Goal goal, int value) { return goal.para5 == 1 ? value >= goal.para4 : value < goal.para4; }

/// The first line for a type and its goals' owner holds.
constexpr TaskCondition Conditions[] = {
    // type, whose goals, which events concern them, what becomes of the progress, which value, when it is enough
    {1, All, Any, Checks, HasBuilding},
    {2, All, Any, Checks, PassedScene},
    {3, Achievements | CountingTasks, SameItem, Adds, Number3, Para4},
    {3, NotCounting, SameItem, Shows, InBag, Para4},
    {4, Achievements | LookingTasks, Any, Checks, PassedEvent},
    {5, Achievements | CountingTasks, SameItem, Adds, Number3, Para4},
    {5, NotCounting, SameItem, Shows, AtHand, Para4},
    {6, Achievements | LookingTasks, Any, Checks, KilledBoss},
    {7, Achievements, Any, Checks, PassedOneOf},
    {8, Achievements, Any, Shows, ResourceMonsters, Para1},
    {9, Achievements, Any, Shows, ResourceMaps, Para1},

    {61, Tasks, Any, Checks},
    {62, Tasks, SameItem, Adds, Number3, Para4},
    {63, Tasks, Any, Checks},
    {64, Achievements | CountingTasks, SameSnare, Adds, One, Para4},
    {64, LookingTasks, Any, Shows, SnaresOfKind, Para4, GoesOn},
    {66, Tasks, SameHandyman, Checks},
    {67, All, SamePiece, Checks, Stars, Para2},
    {68, Tasks, Any, Checks, HerdSize, Compared},
    {69, Achievements, Any, Shows, WorldDays, Compared},
    {69, Tasks, Any, Checks, WorldDays, Compared},
    {70, CountingTasks, SameDefence, Adds, One, Para4OrFewer},
    {70, NotCounting, Any, Checks, Defences, Para4OrFewer},
    {71, CountingTasks, SameLevel, Checks, Number3, Para3},
    {71, NotCounting, Any, Checks, InvasionStars, Para3},
    {72, All, SameItem, Adds, Number3, Para4},
    {73, All, Any, Shows, FuelTimes, Para1},
    {74, All, Any, Shows, LostLandTimes, Para1},
    {75, All, Any, Shows, WorldBossTimes, Para1},
    {76, All, Any, Shows, OpenChapter, Para1},
    {77, All, Any, Shows, SnaresInScene, Para4, Rests},

    {116, All, Any, Checks, CryptLevel, Para1},
    {121, All, SameId, Checks},
    {{100, 124}, All, Any, Checks, Milestone},

    {200, All, SameEvent, Adds, One, Para4},
    {201, All, SameKindOfEvent, Adds, One, Para4},
    {205, All, SameId, Adds, One, Para4},
    {221, All, Any, Shows, HomeTrial, Para1},
    {222, All, Any, Shows, OwnedOfType, Para4},
    {223, All, SameId, Adds, Number2, Para4},
    {225, All, Any, Checks, HandymanTrial, Para1},
    {226, All, Any, Checks, LostLandBosses, Para1},
    {227, All, Any, Checks, InvasionStars, Para3},
    {228, All, Any, Checks, Research, Para1},
    {231, All, Any, Checks, MiningDepth, Para1},
    {233, All, Any, Checks, HeroLevel, Para1},
    {237, All, Any, Checks, PetLevel, Para2},
    {{202, 239}, All, Any, Adds, One, Para4}, // things that are only counted
    {240, All, Any, Checks, CampaignLayer, Para2},
    {242, Tasks, Any, Checks, ExplorationVisits, Para2},
    {243, Achievements, Any, Checks, ArenaFights, Para4},
    {243, Tasks, SameIdOrAny, Adds, One, Para4},
    {244, Achievements, Any, Checks, WheelLayers, Para4},
    {244, Tasks, Any, Shows, WheelLayers, Para4},
    {245, Achievements, SameId, Checks, WidgetHere, Para2},
    {245, Tasks, Any, Shows, Widget, Para2},
    {246, Achievements, SameBuilding, Checks, ExplorationBuildings, Para3},
    {246, CountingTasks, BuiltHere, Adds, One, Para3},
    {246, NotCounting, Any, Shows, ExplorationBuildings, Para3},
    {247, Achievements, Any, Checks, IslandFights, Para4},
    {247, Tasks, SameIdOrAny, Adds, One, Para4},
    {248, Achievements, Any, Checks, TournamentFights, Para4},
    {248, Tasks, SameIdOrAny, Adds, One, Para4},
    {249, Achievements, Any, Checks, MuseumRaids, Para4},
    {249, Tasks, AtLeastResult, Adds, One, Para4},
    {250, Achievements, SameId, Checks},
    {250, CountingTasks, SameId, Checks, Password},
    {250, NotCounting, SameId, Adds},
    {251, Achievements, Any, Checks, Procedure},
    {251, Tasks, IsDone, Adds},
    {1000, All, Any, Checks, DoneOnce},
};

/// Tasks that are looked at again, and those that count events and bosses by their ids.
constexpr TaskCondition WithoutEvent[] = {
    {3, LookingTasks, Any, Shows, InBag, Para4, GoesOn},   {4, CountingTasks, SameId, Adds, One, Para4},
    {5, LookingTasks, Any, Shows, AtHand, Para4, GoesOn},  {6, CountingTasks, SameId, Adds, One, Para4},
    {63, LookingTasks, Any, Checks, LostLandTimes},        {200, LookingTasks, Any, Raises, PassedThere, Para4},
    {201, LookingTasks, Any, Raises, LastFightWon, Para4},
};

// The order of the lines decides. Types 116 and 121 have to stand before the range 100 to 124, and
// types such as 205 and 221 before 202 to 239, or the range would catch them. Both ends belong to
// a range. One shared bit of whose is enough, so a question with Tasks (14) also finds a line
// meant for CountingTasks (4) alone.
const TaskCondition *FindIn(std::span<const TaskCondition> conditions, int type, int whose) {
	for (auto &condition : conditions)
		if (condition.types.first <= type && type <= condition.types.last && condition.whose & whose) return &condition;
	return nullptr;
}

} // namespace

const TaskCondition *TaskCondition::Find(int type, int whose) { return FindIn(Conditions, type, whose); }
// Has a table of its own because the same type can work differently here: type 200 counts events
// in Find's table, while here LookingTasks read whether the event was passed.
const TaskCondition *TaskCondition::FindAgain(int type, int whose) { return FindIn(WithoutEvent, type, whose); }

// Every flag other than 0 and 1 becomes OtherTasks, which some lines take in with NotCounting and
// others leave out.
TaskCondition::Whose TaskCondition::OfTask(int new_flag) {
	return new_flag == 0 ? LookingTasks : new_flag == 1 ? CountingTasks : OtherTasks;
}

// Turned down by the filter, or with None as its value, a goal gives false and the progress is
// untouched. For Adds, progress 3 and an event of 4 make 7, which reaches a para4 of 5.
bool TaskCondition::Move(const TaskGoal &goal, const TaskEvent &event, int &progress) const {
	if (concerns && !concerns(goal, event)) return false;
	int number = value(goal, event);
	if (number == None) return false;
	// The sum is made in double, so that adding two large ints does not overflow.
	if (way == Adds) number = Truncate(double(progress) + number);
	// The larger number is also what isEnough sees. Progress 1 with a value of 0 stays 1, so a
	// goal reached on a map still holds after the hero has left it.
	if (way == Raises) number = std::max(progress, number);
	if (way != Checks) progress = number;
	// For Checks this is the value just read, and the stored progress plays no part in the answer.
	return isEnough(goal, number);
}
