// The tasks of the story and of scenes, and handing in any task.
#include "game/items/Backpack.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/chapters/ChapterOpening.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "tables/equipment_def.h"
#include "tables/instance_chapter_def.h"
#include "tables/instance_event_def.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Judgement;
using Island = VolcanicIsland::VolcanicIsland;
using WorldRecords::IsPassed;

namespace {

enum TaskType : int {
	Building = 1,
	Scene = 2,
	Making = 3,
	FirstEvent = 4,
	Receiving = 5,
	UsingThat = 62,
	Snaring = 64,
	StoryFight = 65,
	MakingGear = 67,
	Chapter = 76,
	Events = 200,
	EventsOfKind = 201,
	Sleeping = 202,
	Using = 205,
	Owning = 222,
	ReceivingSome = 223,
	UsingWidget = 245,
};

constexpr int PlainSnare = 1;

void OpenChapter(Player &player, int chapter) {
	if (ChapterOpening::TimeLeft(*CSV::instance_chapter_def::Get(chapter)) > 0) return player.Wait("the fog to lift");
	if (!WorldMap::Enter(player)) return;
	player.Note(Format("opens chapter {0}", chapter));
	Finger::Tap(Format("WorldMapPanel/Fog/{0}", chapter));
	Finger::Tap("ChapterOpenPanel/Open");
	Finger::Tap("ChapterOpenPanel/ConfirmedPanel/True");
}

} // namespace

void Player::FollowStory(int untilTask) {
	Pursue([&] { return IsStoryPast(untilTask - 1); }, [&] { WorkOnStory(); });
}

void Player::WorkOnStory() { WorkOn(StoryTask()); }

void Player::WorkOn(const MainTaskInfo &task) {
	WorkOn(*task.Row(), std::max(task.Row()->type_para4() - task.FinishNum, 1));
}

void Player::ClearScene(int scene) {
	Pursue([&] { return IsPassed(scene); }, [&] { WorkOnScene(scene); });
}

bool Player::HandIn() {
	if (int state = StoryTask().TaskState;
	    state == MainTaskInfo::Done || state == MainTaskInfo::Waits || state == MainTaskInfo::HandedIn) {
		Note(Format("reports on task {0}", StoryTask().TaskID));
		Screens::PressStoryTask();
		return true;
	}
	int scene = Screens::Place();
	while (Island::IsScene(scene) && Island::Instance->IsOpen(scene + 1) && !SceneTasks::HasRewards(scene))
		scene++; // nine scenes lie on that map
	auto *tasks = Finger::See("SceneMapPanel/TaskData") || Island::IsScene(scene) ? SceneTasks::Of(scene) : nullptr;
	for (const auto &task : tasks ? *tasks : Records<MainTaskInfo>()) {
		if (task->TaskState != MainTaskInfo::Done) continue;
		Note(Format("hands in {0}", task->TaskID));
		Screens::HandInSceneTask(task->TaskID);
		return true;
	}
	for (const auto &[list, task] : GameInfoData::Me->SideTaskDic) {
		if (task->TaskState != MainTaskInfo::Done || task->TipsState != MainTaskInfo::Open || task->Row()->obj_id())
			continue;
		Note(Format("reports on side task {0}", task->TaskID));
		Screens::PressSideTask(task->TipsID);
		return true;
	}
	return false;
}

void Player::WorkOn(const CSV::maintask_def &task, int missing) {
	ItemKind item{task.type_para2(), task.type_para3()};
	switch (task.task_type()) {
	case Scene: return WorkOnScene(task.type_para1());
	case FirstEvent:
	case Events: return Meet(*CSV::instance_event_def::Get(task.type_para1()), missing);
	case Building: Build(task.type_para1()); return;
	case Making: Make(item, missing); return;
	case Receiving: Obtain(item, Owned(item) + missing); return;
	case EventsOfKind: return Meet(*EasiestOf(task.type_para1()), missing);
	case Sleeping: return Rest();
	case UsingThat:
		if (!Obtain(item, 1)) Screens::UseFromBag(PlaceInBag(item));
		return;
	case Using: return Use(task.type_para1());
	case ReceivingSome:
		Gather([type = task.type_para1()](ItemKind found) { return found.type == type; }, missing);
		return;
	case Chapter: return OpenChapter(*this, task.type_para1());
	case Snaring: return Companion::SetSnare(*this, std::max(task.type_para3(), PlainSnare));
	case Owning:
		if (task.type_para1() == PropType::Pet) return Companion::AwaitCatch(*this);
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
	if (next) return WorkOn(*next);
	if (!GoTo(scene)) Wait("the scene to be passed");
}
