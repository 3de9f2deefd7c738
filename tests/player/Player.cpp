#include "tests/player/Player.h"

#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/Sleep.h"
#include "game/home/buildings/crafting/Recipe.h"
#include "game/items/Backpack.h"
#include "game/items/PropModule.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "tables/device_def.h"
#include "tables/equipment_def.h"
#include "tables/instance_event_def.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Screens.h"

#include <iostream>

using namespace Judgement;
using WorldRecords::IsPassed, WorldRecords::Progress;

namespace {

constexpr int Bed = 1000, Kitchen = 1002;
constexpr ItemKind RawMeat{PropType::Food, 3}, RawFish{PropType::Food, 4}, RoastMeat{PropType::Food, 5},
    GrilledFish{PropType::Food, 6};
constexpr int PlainTools[] = {1011, 5011, 6011, 7011}; ///< by the kind of event

/// Gear that he makes once a scene is passed, unless he has as good.
constexpr std::pair<int, int> Wishes[] = {{1001, 1021}, {1002, 3021}, {1002, 2021}, {1003, 1031}, {1005, 1051}};

enum TaskType : int {
	Building = 1,
	Scene = 2,
	Making = 3,
	FirstEvent = 4,
	Receiving = 5,
	StoryFight = 65,
	MakingGear = 67,
	Events = 200,
	Using = 205,
	Owning = 222,
	UsingWidget = 245,
};

HeroInfo &TheHero() { return *PlayerData::GetHero(); }
MainTaskInfo &StoryTask() { return *PlayerData::Me->mainTaskInfo; }

int FirstInBag(int type) {
	const auto &bag = PlayerData::GetbackpackInfo()->PropList;
	auto found = std::ranges::find_if(bag, [&](const auto &item) { return item->Type == type; });
	return found == bag.end() ? -1 : int(found - bag.begin());
}

bool HasAsGoodAs(int equipment) {
	int worn = HeroInfo::EquipArray()[PropModule::GetEquipType(equipment) - 1].ID;
	auto worth = [](int id) {
		return PropModule::GetEquipAttrib(id, Attributes::FirstAttack) +
		       PropModule::GetEquipAttrib(id, Attributes::FirstDefence);
	};
	return worn == GearWear::Smock || (worn != 0 && worth(worn) >= worth(equipment));
}

} // namespace

// His aims

void Player::FollowTutorial(int untilStep) {
	double until = Clock::Real() + 600;
	while (GuidePanel::Me && Progress().GuideID < untilStep) {
		if (Clock::Real() > until)
			throw std::runtime_error(Format("the tutorial stays at step {0}", Progress().GuideID));
		Screens::FollowHand();
	}
}

void Player::FollowStory(int untilTask) {
	Pursue([&] { return StoryTask().TaskID >= untilTask; },
	       [&] {
		       const CSV::maintask_def &task = *StoryTask().Row();
		       WorkOn(task, std::max(task.type_para4() - StoryTask().FinishNum, 1));
	       });
}

void Player::ClearScene(int scene) {
	Pursue([&] { return IsPassed(scene); }, [&] { WorkOnScene(scene); });
}

void Player::Pursue(const std::function<bool()> &isReached, const std::function<void()> &step) {
	constexpr int MostSteps = 20000, MostMishaps = 8;
	for (int steps = 0, mishaps = 0; !isReached(); steps++) {
		if (steps > MostSteps || mishaps > MostMishaps || std::ranges::count(diary, Screens::TopDialog()) > 30)
			throw std::runtime_error("he gets no further:\n" + Join({diary.begin(), diary.end()}, "\n"));
		try {
			depth = 0;
			if (ClearScreen()) continue;
			if (!LookAfterHimself() && !HandIn() && !StockUp()) step();
			mishaps = 0;
		} catch (const Interrupted &mishap) {
			Note(mishap.what());
			mishaps++;
			Finger::Pass(1);
		}
	}
}

void Player::Note(const std::string &what) {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	if (thinksAloud)
		std::cout << Format("day {0} {1}h at {2}, {3}/{4}/{5}: {6}\n", world.Day(), world.Hour(), Screens::Place(),
		                    Hero::GetHeroHp(), Hero::GetHeroVigor(), Hero::GetHeroFood(), what);
	diary.push_back(what);
	if (diary.size() > 40) diary.pop_front();
}

// What comes before any aim

bool Player::ClearScreen() {
	std::string dialog = Screens::TopDialog();
	if (GuidePanel::Me && Finger::See("GuidePanel/Pass") && dialog.empty()) {
		Finger::Tap("GuidePanel/Pass");
	} else if (dialog.empty()) {
		return false;
	} else if (dialog == "DeadPanel") {
		Note("dies");
		if (++deaths > 9) throw std::runtime_error("he has no reviving draught left");
		Finger::Tap("DeadPanel/ReliveButton/Prop");
		if (Finger::See("InheritancePanel")) {
			Finger::Tap("InheritancePanel/Content/Scroll View/Viewport/Content/1/Content/Replace");
			Finger::Tap("SmallHintPanel/True");
		}
	} else {
		if (!Finger::See(dialog + "/Finish")) diary.push_back(dialog);
		if (diary.size() > 40) diary.pop_front();
		Screens::Dismiss(dialog);
	}
	return true;
}

bool Player::LookAfterHimself() {
	auto use = [&](const char *what, int place) {
		if (place < 0) return false;
		const PropInfo &item = *PlayerData::GetbackpackInfo()->PropList[place];
		Note(what + PropModule::GetPropName(item.Type, item.ID));
		Screens::UseFromBag(place);
		return true;
	};
	if (Share(Attributes::Food) < 0.7 && use("eats ", BestMeal())) return true;
	if (Share(Attributes::Food) < 0.2 && (use("eats ", PlaceInBag(RawFish)) || use("eats ", PlaceInBag(RawMeat))))
		return true;
	if (Share(Attributes::Hp) < 0.4 && use("takes ", BestMedicine())) return true;
	if (!needsSmock && use("puts on ", BetterGear())) return true;
	if (use("opens ", FirstInBag(PropType::Chest))) return true;
	if (Share(Attributes::Vigour) > 0.3 || Sleep::CoolDownLeft() > 0) return false;
	Rest();
	return true;
}

bool Player::HandIn() {
	if (int state = StoryTask().TaskState;
	    state == MainTaskInfo::Done || state == MainTaskInfo::Waits || state == MainTaskInfo::HandedIn) {
		Note(Format("reports on task {0}", StoryTask().TaskID));
		Screens::PressStoryTask();
		return true;
	}
	auto *tasks = Finger::See("SceneMapPanel/TaskData") ? SceneTasks::Of(Screens::Place()) : nullptr;
	for (const auto &task : tasks ? *tasks : Records<MainTaskInfo>()) {
		if (task->TaskState != MainTaskInfo::Done) continue;
		Note(Format("hands in {0}", task->TaskID));
		Screens::HandInSceneTask(task->TaskID);
		return true;
	}
	return false;
}

/// Food for a day, and the gear of his wishes.
bool Player::StockUp() {
	constexpr int ADaysFood = 200;
	bool canCook = Screens::Place() == MapIds::Home && BuildGenerate::IsHaveBuild(Kitchen);
	for (ItemKind meal : {RoastMeat, GrilledFish}) {
		Recipe recipe(*RecipeOf(meal));
		if (canCook && recipe.Materials().AreMet() && StoryTask().TaskID > 9)
			return Make(meal, recipe.GetMakeMaxCount(6));
	}
	if (FoodInBag() < ADaysFood && Gather(IsWholesome, 3)) return true;
	for (auto [scene, gear] : Wishes)
		if (IsPassed(scene) && !HasAsGoodAs(gear) && RecipeOf({PropType::Equipment, gear}) && StoryTask().TaskID > 9 &&
		    (Recipe(*RecipeOf({PropType::Equipment, gear})).Materials().AreMet() ||
		     PropModule::GetEquipType(gear) == 1))
			return Make({PropType::Equipment, gear}, 1);
	return false;
}

// Tasks

void Player::WorkOn(const CSV::maintask_def &task, int missing) {
	ItemKind item{task.type_para2(), task.type_para3()};
	switch (task.task_type()) {
	case Scene: return WorkOnScene(task.type_para1());
	case FirstEvent:
	case Events: return Meet(*CSV::instance_event_def::Get(task.type_para1()), missing);
	case Building: Build(task.type_para1()); return;
	case Making: Make(item, missing); return;
	case Receiving: Obtain(item, Owned(item) + missing); return;
	case Using:
		return Screens::UseFromBag(task.type_para1() == PropType::Food ? BestMeal() : FirstInBag(task.type_para1()));
	case Owning:
		if (task.type_para1() != PropType::Gold) break;
		Note("sells");
		return Screens::SellFromBag(BestToSell());
	case MakingGear:
		for (const auto &gear : CSV::equipment_def::ms_table)
			if (gear.name_id() == task.type_para1() && Make({PropType::Equipment, gear.id()}, 1)) return;
		break;
	case StoryFight:
	case UsingWidget:
		for (const auto &widget : CSV::part_respond_event_def::ms_table) {
			bool isIt = task.task_type() == StoryFight ? widget.type() == 9 && widget.type_para1() == task.type_para1()
			                                           : widget.id() == task.type_para1();
			if (!isIt) continue;
			Note(Format("goes for widget {0}", widget.id()));
			if (!GoTo(widget.instance_id())) Screens::Touch(widget.id());
			return;
		}
		break;
	}
	throw std::runtime_error(Format("he does not know how to do task {0}, of type {1}", task.id(), task.task_type()));
}

/// What is there now comes before what he would have to wait for.
void Player::WorkOnScene(int scene) {
	if (!SceneTasks::Of(scene) && GoTo(scene)) return;
	const MainTaskInfo *next = nullptr;
	for (const auto &task : *SceneTasks::Of(scene)) {
		if (task->TaskState > MainTaskInfo::Runs) continue;
		auto *event = CSV::instance_event_def::Find(task->Row()->type_para1());
		if (!next || (event && IsThere(*event))) next = task.get();
	}
	if (next) return WorkOn(*next->Row(), std::max(next->Row()->type_para4() - next->FinishNum, 1));
	if (!GoTo(scene)) Wait("the scene to be passed");
}

// The steps towards them

bool Player::GoTo(int place) {
	if (Screens::Place() == place) return false;
	Note(Format("heads for {0}", place));
	Screens::HeadFor(place);
	return true;
}

bool Player::Obtain(ItemKind item, int count) {
	int missing = count - Owned(item);
	if (missing <= 0) return false;
	if (++depth > 8) throw std::runtime_error("he needs " + PropModule::GetPropName(item.type, item.id) + " to get it");
	if (!Make(item, missing) && !Gather([&](ItemKind found) { return found == item; }, (missing + 1) / 2))
		Wait(PropModule::GetPropName(item.type, item.id));
	return true;
}

bool Player::Gather(const std::function<bool(ItemKind)> &isWanted, int count) {
	auto *source = SourceOf(isWanted);
	if (source) Meet(*source, count);
	return source;
}

bool Player::Make(ItemKind item, int count) {
	auto *row = RecipeOf(item);
	if (!row) return false;
	Recipe recipe(*row);
	for (const Cost &cost : recipe.Materials(count))
		if (Obtain({cost.type, cost.id}, cost.count)) return true;
	if (Build(row->make_device()) || GoTo(MapIds::Home)) return true;
	Note(Format("makes {0} {1}", count, PropModule::GetPropName(item.type, item.id)));
	recipe.LacksVigour(count) ? Rest() : Screens::Craft(row->id(), count);
	return true;
}

bool Player::Build(int device) {
	if (BuildGenerate::IsHaveBuild(device)) return false;
	FunctionBuild *site = nullptr;
	for (int level = device; !site && CSV::device_def::Find(level); level -= BuildGenerate::IdsOfLevel)
		site = BuildGenerate::GetFunctionBuild(level);
	if (!site) throw std::runtime_error(Format("the home has no site for device {0}", device));
	for (const Cost &cost : BuildingWork::StepCosts(*site))
		if (Obtain({cost.type, cost.id}, cost.count)) return true;
	if (GoTo(MapIds::Home)) return true;
	Note(Format("builds {0}", device));
	Screens::Build(device);
	return true;
}

bool Player::Wear(int equipment) {
	if (HeroInfo::Wears(PropModule::GetEquipType(equipment), equipment)) return false;
	if (int place = PlaceInBag({PropType::Equipment, equipment}); place >= 0) return Screens::UseFromBag(place), true;
	return Obtain({PropType::Equipment, equipment}, 1);
}

bool Player::GetReadyFor(const CSV::instance_event_def &event) {
	int kind = event.event_type();
	if (kind != EventKind::PickUp && !HeroInfo::EquipArray()[EventKind::ToolSlot(kind)].ID)
		return Wear(PlainTools[kind - 1]);
	needsSmock = event.event_target() == KnownMonster::Beehive;
	if (needsSmock && Wear(GearWear::Smock)) return true;

	// Dice may fall badly, and the way home takes its toll.
	double needed = std::min<double>(CostOf(event) * 1.3 + 80, Hero::GetHeroAttrib(Attributes::Hp) * 0.9);
	if (CostOf(event) < 20 || TheHero().Hp >= needed) return false;
	Rest();
	return true;
}

void Player::Meet(const CSV::instance_event_def &event, int count) {
	if (GetReadyFor(event)) return;
	if (!IsThere(event)) return Wait(Format("event {0}", event.id()));
	if (GoTo(event.instance_id())) return;
	if (!Finger::WaitFor([&] { return Screens::CanMeet(event.id()); }, 5))
		throw Interrupted(Format("event {0} is not to be seen", event.id()));
	Note(Format("meets {0}, for about {1} health", event.id(), Truncate(CostOf(event))));
	fights += event.event_type() == EventKind::Fight;
	waited = 0;
	Screens::Meet(event.id(), count);
}

void Player::Rest() {
	if (Build(Bed) || GoTo(MapIds::Home)) return;
	if (Sleep::CoolDownLeft() > 0) return Finger::Pass(10);
	double missing = 1 - std::min(Share(Attributes::Hp), Share(Attributes::Vigour));
	int hours = missing > 0.5 ? 12 : missing > 0.25 ? 8 : 4;
	Note(Format("sleeps for {0} hours", hours));
	nights += Screens::Sleep(hours);
}

/// In bed, if he is tired: time goes faster there.
void Player::Wait(const std::string &what) {
	constexpr double GivesUp = 3600;
	double since = Clock::Real();
	Note("waits for " + what);
	if (Sleep::CoolDownLeft() <= 0 && BuildGenerate::IsHaveBuild(Bed))
		Rest();
	else
		Finger::Pass(10);
	waited += Clock::Real() - since;
	longestWait = std::max(longestWait, waited);
	if (waited > GivesUp) throw std::runtime_error("he waits in vain for " + what);
}
