/*
 * Decides from table conditions whether something is displayed or fulfilled. The public functions
 * pass a row's columns to ListHolds, which asks IsMeetCondition for one condition after another;
 * Holds picks the test by kind, and the fifth parameter may turn the answer round. A condition on
 * another widget leads back into WidgetIsDisp, so the evaluation is recursive; a shared list of
 * the widgets being asked about stops circles, and a shared cache can spare repeated work. The
 * place decides whether passed events and items are looked up in OutMapSystem or in the ordinary
 * records.
 */
#include "game/world/scenes/EventDispCondition.h"

#include "engine/base/Report.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/survive_instance_event.h"

#include <algorithm>

using namespace WorldRecords;

namespace {

// The values are the kind numbers passed in as ConditionID, so a new name in the middle would
// shift those after it. Talent is 13 and Stay is set to 15; 14 has no name and, like other unknown
// numbers, never holds.
enum Kind {
	Always = 1,
	HerdSize,
	HeroAttribute,
	Season,
	Weather,
	Hours,
	Temperature,
	Daytime,
	ScenePassed,
	EventPassed,
	MoonIsFull,
	Achievement,
	Talent,
	Stay = 15,
	TrackerRead,
	WidgetShown,
	MainTaskIs,
	MainTaskReached,
	HasSideTask,
	WeaponOrPet,
	WidgetAppeared,
	SceneEntries,
	WidgetUses,
	ScenePasses,
	ItemCount,
	EventWasPassed,
	UnitUses,
	ExplorationTask,
	UnlockedByItem,
	UnitRests,
	Procedure,
};

constexpr int AnyOf = 2;   ///< as the type of a list
constexpr int Negated = 2; ///< as the fifth parameter

// One condition with its surroundings. What a parameter means depends on the kind, and the helpers
// below read different ones: Wants the second, FitsValue the second and third, FitsCount the third
// and fourth. The fifth is missing because IsMeetCondition deals with it.
struct Condition {
	int kind;
	float para1, para2, para3, para4;
	OperationPlace place;
	bool useCache;

	int Id() const { return Truncate(para1); }
	std::string Key() const { return AsText(Id()); }
	/// The second parameter says whether the answer has to be yes (1) or no (2).
	bool Wants(bool answer) const { return para2 == (answer ? 1 : 2); }
	/// The second parameter says how a value has to compare with the third.
	bool FitsValue(float value) const { return EventDispCondition::ComparisonDate(value, para3, para2); }
	/// The fourth parameter says how the third has to compare with a count.
	bool FitsCount(int count) const {
		// The parameter stands on the left and the count on the right. With a third parameter of 5
		// and a fourth of 3, the test is 5 < count, so it holds from 6 on.
		return EventDispCondition::compare(Truncate(para4), float(Truncate(para3)), float(count));
	}
};

// Answers by widget id, written and read only for calls with useCache.
Global<OrderedMap<int, bool>> mapWidgetIsShowCache;
Global<std::vector<int>> askedWidgets; ///< whose conditions are being looked at, the outermost first

int CountOf(const Counts &counts, const std::string &key, int otherwise = 0) {
	const int *count = counts.Find(key);
	return count ? *count : otherwise;
}

bool IsEventPassed(const Condition &c) {
	return Has(c.place == OperationPlace::NewMap ? OutMapSystem::Instance->PassEventID : Progress().PassEventID,
	           c.Id());
}

// Without a record the task counts as running: a wanted no (2) holds and a wanted yes (1) does
// not. A state below Runs fits neither.
bool IsAchieved(const Condition &c) {
	auto *record = PlayerData::Me->TaskbarDic.Find(c.Key());
	int state = record ? (*record)->FinishState : TaskbarNature::Runs;
	return state >= TaskbarNature::Runs && c.Wants(state > TaskbarNature::Runs);
}

// A widget is shown when its own conditions hold and it is not gone for good, that is, used with a
// negative renew_disp.
bool IsWidgetShown(const Condition &c) {
	int id = c.Id();
	auto *row = CSV::part_respond_event_def::Find(id);
	if (!row) return false;
	if (bool *known = c.useCache ? mapWidgetIsShowCache->Find(id) : nullptr) return *known;
	// If 5 depends on 8 and 8 on 5, the list is 5, 8 when 5 is asked about again, and the answer
	// is no instead of endless recursion. The report names the smallest id in the circle, so its
	// text is the same whichever member was asked first.
	if (auto circle = std::ranges::find(*askedWidgets, id); circle != askedWidgets->end()) {
		ReportOnce(Format("widget {0} is shown only if it is shown", *std::min_element(circle, askedWidgets->end())));
		return false;
	}
	// Creates the stored state if there is none yet, so StateOf on the next line cannot give null.
	// Asking about a widget can thus add a record to the player's data.
	MapInfoModule::AddMapWidgetNature(id);
	bool isGone = MapInfoModule::StateOf(*row)->IsUse() && row->renew_disp() < 0;
	// Has to be matched by the pop_back after the evaluation, or a later question about this
	// widget would be taken for a circle.
	askedWidgets->push_back(id);
	bool isShown = EventDispCondition::WidgetIsDisp(*row, c.place, c.useCache) && !isGone;
	askedWidgets->pop_back();
	if (c.useCache) (*mapWidgetIsShowCache)[id] = isShown;
	return isShown;
}

bool WeaponOrPetHas(const Condition &c) {
	int weapon = HeroInfo::EquipArray()[0].ID;
	auto pet = PetData::GetFightPet(c.place);
	bool byWeapon = weapon > 0 && PropModule::GetEquipBaseAttribNum(weapon, c.Id()) > 0;
	bool byPet = pet && pet->ID >= 1 && PetData::GetTabAttrib(pet->ID, c.Id()) > 0;
	// A second parameter of 0 accepts the weapon or the pet, 1 asks for the weapon, 2 for the pet;
	// other values never hold.
	return c.para2 == 0 ? byWeapon || byPet : c.para2 == 1 ? byWeapon : c.para2 == 2 && byPet;
}

// Unlike IsWidgetShown, this creates no state: a widget without a row or a state counts as 0.
int UsesOfWidget(int id) {
	auto *row = CSV::part_respond_event_def::Find(id);
	auto state = row ? MapInfoModule::StateOf(*row) : nullptr;
	return state ? NumFormat::Sum(state->UseTimes, state->IsUse()) - 1 : 0;
}

// The first two parameters name the item, which leaves the third and fourth free for FitsCount.
int ItemsOwned(const Condition &c) {
	int id = Truncate(c.para2);
	return c.place == OperationPlace::NewMap ? OutMapSystem::Instance->outBackpack.GetPropCount(c.Id(), id)
	                                         : BackpackModule::GetPropNum(c.Id(), id);
}

// Several entries may carry the same unit ID under different keys, so their uses are added up.
int UsesOfUnit(int id) {
	int uses = 0;
	for (auto &[key, unit] : OutMapSystem::Instance->EventDataDic)
		if (unit->ID == id) uses = NumFormat::Sum(uses, unit->UseTimes);
	return uses;
}

// The first task with this id decides. If there is none, or its state lies outside Runs to
// HandedIn, the answer is no even where the second parameter asks for no.
bool IsExplorationTaskSo(const Condition &c) {
	for (auto &task : OutMapSystem::Instance->sceneTaskList)
		if (task->TaskID == c.Id())
			return task->TaskState >= MainTaskInfo::Runs && task->TaskState <= MainTaskInfo::HandedIn &&
			       c.Wants(task->TaskState == MainTaskInfo::HandedIn);
	return false;
}

bool Holds(const Condition &c) {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	// Both ends belong to the range: 6 to 9 holds at 6 and at 9. If the first is greater than the
	// second, no value fits.
	auto within = [&](float value) { return c.para1 <= value && value <= c.para2; };
	switch (c.kind) {
	case Always:
	case UnlockedByItem: return true;
	case HerdSize: return c.FitsValue(float(Monster::GetRaceNum(Monster::GetStrengthenMonsterID(c.Id()))));
	case HeroAttribute: return c.FitsValue(Hero::GetHeroAttrib(c.Id(), true));
	case Season: return world.SeasonID == c.Id();
	case Weather: return world.WeatherID == c.Id();
	case Hours: return within(float(world.Hour()));
	case Temperature: return within(world.Temerature());
	case Daytime: return world.TimeInterval == c.Id();
	case ScenePassed: return c.Wants(IsPassed(c.Id()));
	case EventPassed: return c.Wants(IsEventPassed(c));
	case MoonIsFull: return PlayerData::Me->fullMoon->state;
	case Achievement: return IsAchieved(c);
	case Talent: return c.Wants(Has(PlayerData::Me->TalentSkillList, c.Id()));
	case Stay: return c.FitsValue(float(PlayerData::Me->StayTime));
	case TrackerRead: return Progress().IsViewTrackerResult;
	case WidgetShown: return IsWidgetShown(c);
	case MainTaskIs: return PlayerData::Me->mainTaskInfo->TaskID == c.Id();
	case MainTaskReached: return PlayerData::Me->mainTaskInfo->TaskID >= c.Id();
	case HasSideTask: return TaskbarModule::SideIsHaveTask(c.Id());
	case WeaponOrPet: return WeaponOrPetHas(c);
	case WidgetAppeared: return Has(Progress().AppearedWidgetList, c.Id());
	case SceneEntries: return c.FitsCount(CountOf(Progress().IntoSceneNumDic, c.Key()));
	case WidgetUses: return c.FitsCount(UsesOfWidget(c.Id()));
	// A scene without a counter falls back on whether it was passed, which counts as 1 or 0.
	case ScenePasses: return c.FitsCount(CountOf(Progress().PassSceneNumDic, c.Key(), IsPassed(c.Id())));
	case ItemCount: return c.FitsCount(ItemsOwned(c));
	// Asks the same as EventPassed, but takes no notice of the second parameter.
	case EventWasPassed: return IsEventPassed(c);
	case UnitUses: return float(UsesOfUnit(c.Id())) >= c.para2;
	case ExplorationTask: return IsExplorationTaskSo(c);
	case UnitRests: {
		// Looks up a single entry by its key, whereas UsesOfUnit compares the ID of the units.
		auto *unit = OutMapSystem::Instance->EventDataDic.Find(c.Key());
		return unit && (*unit)->IsCDState;
	}
	case Procedure: return ChapterIIOptimizationData::Instance->IsFinishProcedure(ProcedureType(c.Id()));
	default: return false;
	}
}

// Stops at the first condition that settles the result: one that holds when any is enough, one
// that fails when all are needed. An empty list therefore holds for all and fails for any. The
// parameter columns must be at least as long as kinds, since they are read at the same index.
bool ListHolds(CSV::Ints kinds, CSV::Ints para1, CSV::Ints para2, CSV::Ints para3, CSV::Ints para4, CSV::Ints para5,
               int type, OperationPlace place, bool useCache) {
	bool anyIsEnough = type == AnyOf;
	for (int i = 0; i < kinds.size(); i++) {
		bool holds = EventDispCondition::IsMeetCondition(kinds[i], float(para1[i]), float(para2[i]), float(para3[i]),
		                                                 float(para4[i]), float(para5[i]), place, useCache);
		if (holds == anyIsEnough) return holds;
	}
	return !anyIsEnough;
}

// A template because the tables have separate row classes that share these column names.
template<class Row> bool IsDisplayed(const Row &row, OperationPlace place, bool useCache = false) {
	return ListHolds(row.disp_condition(), row.disp_condition_para1(), row.disp_condition_para2(),
	                 row.disp_condition_para3(), row.disp_condition_para4(), row.disp_condition_para5(),
	                 row.disp_condition_type(), place, useCache);
}

} // namespace

bool EventDispCondition::IsMeetCondition(int ConditionID, float Para1, float Para2, float Para3, float Para4,
                                         float Para5, OperationPlace operationPlace, bool useCache) {
	bool holds = Holds({ConditionID, Para1, Para2, Para3, Para4, operationPlace, useCache});
	// Only exactly 2 turns the answer round; any other value leaves it as it is.
	if (Para5 != Negated) return holds;
	// These four are not turned round when they hold, so with the mark they always do.
	return !holds || ConditionID == MainTaskIs || ConditionID == MainTaskReached || ConditionID == UnlockedByItem ||
	       ConditionID == UnitRests;
}

bool EventDispCondition::SceneIsDisp(const CSV::instance_def &row) { return IsDisplayed(row, OperationPlace::Normal); }

bool EventDispCondition::EventIsDisp(const CSV::instance_event_def &row, OperationPlace operationPlace, bool useCache) {
	return IsDisplayed(row, operationPlace, useCache);
}

bool EventDispCondition::EventIsDisp(const CSV::survive_instance_event &row) {
	// Rows of this table are judged in the new map, so passed events and items come from
	// OutMapSystem.
	return IsDisplayed(row, OperationPlace::NewMap);
}

bool EventDispCondition::WidgetIsDisp(const CSV::part_respond_event_def &row, OperationPlace operationPlace,
                                      bool useCache) {
	return IsDisplayed(row, operationPlace, useCache);
}

bool EventDispCondition::ConditionIsFinish(CSV::Ints ConditionID, CSV::Ints Para1, CSV::Ints Para2, CSV::Ints Para3,
                                           CSV::Ints Para4, CSV::Ints Para5, int condition_type) {
	return ListHolds(ConditionID, Para1, Para2, Para3, Para4, Para5, condition_type, OperationPlace::Normal, false);
}

bool EventDispCondition::ConditionIsFinish(const std::vector<RemakeMap::TypeParaStructure> &conditions) {
	// There is no type to choose here: all conditions must hold, and an empty list is fulfilled.
	return std::ranges::all_of(
	    conditions, [](auto &c) { return IsMeetCondition(c.type, c.para1, c.para2, c.para3, c.para4, c.para5); });
}

bool EventDispCondition::compare(int Types, float para1, float para2) {
	switch (Types) {
	case 1: return para1 == para2;
	case 2: return para1 > para2;
	case 3: return para1 < para2;
	case 4: return para1 <= para2;
	case 5: return para1 >= para2;
	default: return false;
	}
}

// Not interchangeable with compare: the type comes last, and 2 and 3 have the opposite sense. Type
// 2 is less than here but greater than there.
bool EventDispCondition::ComparisonDate(float para1, float para2, float type) {
	return type == 1 ? para1 == para2 : type == 2 ? para1 < para2 : type == 3 && para1 > para2;
}

// Cached answers do not follow changes in the player's progress, so they last until this is
// called.
void EventDispCondition::ClearCache() { mapWidgetIsShowCache->Clear(); }
