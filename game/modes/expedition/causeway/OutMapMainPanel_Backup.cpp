#include "game/modes/expedition/causeway/OutMapMainPanel_Backup.h"

#include "game/home/buildings/crafting/DrugHousePanel.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/exploration/OutMapSleepPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/story/TaskPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/units/PetData.h"

#include <ranges>

COMPONENT_NAME(OutMapMainPanel_Backup)
SCREEN(OutMapMainPanel_Backup, .isMap = true, .stays = true, .under = "MainPanel")

static void OpenPets() {
	if (auto list = Open<BuddyCabinListPanel>()) list->Init(IntoBuddyCabinListPanelType::野外副本, 0);
}

void OutMapMainPanel_Backup::Created() {
	Me = this;
	PetData::OutPetUp();
	MapHud::Created();
	ShowTaskList();
	Uncovered::screens->Add(*this, [this] { ShowTaskList(); }); // he may have done one on the way, or handed it in
	OnClick("RightDown/Sleep", [] { Open<NewMap_2::OutMapSleepPanel>(); });
	OnClick("RightDown/Bonfire", [] {
		if (auto fire = Open<DrugHousePanel>()) fire->Init();
	});
	OnClick("RightDown/Bag", [] { Open<OutMapBagPanel>(); });
	OnClick("LeftDown/Pet", OpenPets);
	OnClick("LeftDown/PetArrow", [this] { Fold("LeftDown/PetList", "LeftDown/PetArrow", "Left", "Right"); });
}

/// The story's, and those side tasks that are still to be done or handed in. A tap leads to the task itself.
void OutMapMainPanel_Backup::ShowTaskList() {
	BeginTasks();
	const MainTaskInfo &main = *PlayerData::Me->mainTaskInfo;
	if (NodeRef item = main.TaskState <= MainTaskInfo::HandedIn ? AddTask(main, false) : NodeRef())
		item->Find<Button>("")->click.Add([] { Open<TaskPanel>(); });
	for (const auto &[id, task] : GameInfoData::Me->SideTaskDic) {
		if (task->TipsState != MainTaskInfo::Open) continue;
		if (NodeRef item = AddTask(*task, true))
			item->Find<Button>("")->click.Add([waiting = task->weak_from_this()] {
				auto task = waiting.lock();
				if (auto panel = task ? Open<TaskPanel>() : nullptr) panel->InitSideTask(*task);
			});
	}
}

void OutMapMainPanel_Backup::ShowPets() {
	constexpr int Most = 7; // what he has caught on the way fills more than a row
	for (const auto &pet : OutMapSystem::Instance->outBackpack.petList | std::views::take(Most)) AddPet(*pet, OpenPets);
}
