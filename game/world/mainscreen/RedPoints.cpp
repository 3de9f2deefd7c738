#include "game/world/mainscreen/RedPoints.h"

#include "game/app/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/pets/growth/PetAwakening.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/salvage/Salvage.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/TimeSchedule.h"
#include "tables/box_def.h"
#include "tables/maintask_def.h"

#include <algorithm>

void RedPoints::Shown() { Run(Continuous()); }

void RedPoints::Dot(const char *path, bool on) { At(path)->Show(on); }

/// The first piece of equipment that lasts for ever is pointed out until its tutorial is done.
static bool HasNewEquipment() {
	return !PlayerData::Me->explorationSchedule->IsFinishForeverEquipGuide &&
	       !GameInfoData::Me->foreverEquipSystem->ForeverEquipBag.empty();
}

static bool CanAssembleChest() {
	auto &chests = CSV::box_def::ms_table;
	return std::any_of(chests.begin(), chests.end(), [](auto &row) {
		return row.frags() > 0 && BackpackModule::GetPropNum(PropType::ChestFragment, row.id()) >= row.frags();
	});
}

static bool HasSalvage() {
	return !GameInfoData::Me->salvage->IsLookSalvage && !BackpackModule::GetSalvageCanUseDraw().empty();
}

/// A task that waits to be begun, looked at or handed in.
static bool HasTask() {
	using enum MainTaskInfo::State;
	const MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	if (!PlayerData::Me->explorationSchedule->IsLookMainTask && task.TaskState != NoneLeft) return true;
	if (TaskbarModule::HasSideNews()) return true;
	auto *row = task.Row();
	if (!row) return false;
	if (task.TaskState == Waits) return row->plot_trigger() == 0 && row->obj_id() == 0 && !task.IsStory();
	return task.TaskState == Done || (task.TaskState == Runs && !task.IsLookNoFinishTask);
}

void RedPoints::SetRedHint() {
	hasSetRedHintAwait = true;
	if (!requested.Running()) requested = Run(Requested());
}

Task RedPoints::Requested() {
	while (hasSetRedHintAwait) {
		hasSetRedHintAwait = false;
		co_await NextFrame();
		Dot("RightDown/Bag/RedPoint", HasNewEquipment());
		co_await NextFrame();
	}
}

Task RedPoints::Continuous() {
	for (;;) {
		co_await NextFrame();
		if (TimeSchedule::Me->IsTimeOut) continue;
		Dot("RightDown/Task/Image", HasTask());
		co_await NextFrame();
		Dot("RightDown/Box/RedPoint", CanAssembleChest());
		co_await NextFrame();
		Dot("UpLeft/Shop/RedPoint", PlayerData::Me->ThisFileShopInfo->LookShopDay != TimeFormat::GetNowDay());
		co_await NextFrame();
		Dot("RightDown/Salvage/RedPoint", HasSalvage());
		co_await NextFrame();
		Dot("UpRight/Set/RedPoint", MailSystem::MailBoxSystem::IsShowRedPoint());
	}
}

void RedPoints::CheckPetAwakenRedPointHint() {
	bool can = PetAwakening::IsPetAwaken();
	if (can) PlayerData::Me->isHaveAbleAwakenPet = true;
	Dot("RightDown/Pet/Image", can);
	Dot("RightDown/List2/Awaken/Image", can);
}
