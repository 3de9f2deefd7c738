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
	OnClick("RightDown/Sleep", [] { Open<NewMap_2::OutMapSleepPanel>(); });
	OnClick("RightDown/Bonfire", [] {
		if (auto fire = Open<DrugHousePanel>()) fire->Init();
	});
	OnClick("RightDown/Bag", [] { Open<OutMapBagPanel>(); });
	OnClick("LeftDown/Pet", OpenPets);
	OnClick("LeftDown/PetArrow", [this] { Fold("LeftDown/PetList", "LeftDown/PetArrow", "Left", "Right"); });
}

void OutMapMainPanel_Backup::ShowTaskList() {
	auto add = [this](const MainTaskInfo &task, bool isSide) {
		if (NodeRef item = AddTask(task, isSide)) item->Find<Button>("")->click.Add([] { Open<TaskPanel>(); });
	};
	BeginTasks();
	if (const MainTaskInfo &main = *PlayerData::Me->mainTaskInfo; main.TaskState <= MainTaskInfo::HandedIn)
		add(main, false);
	for (const auto &[id, task] : GameInfoData::Me->SideTaskDic)
		if (task->TipsState >= 1) add(*task, true);
}

void OutMapMainPanel_Backup::ShowPets() {
	constexpr int Most = 7; // what he has caught on the way fills more than a row
	for (const auto &pet : OutMapSystem::Instance->outBackpack.petList | std::views::take(Most)) AddPet(*pet, OpenPets);
}
