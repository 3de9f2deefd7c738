/*
 * Answers questions about one task from its row of maintask_def and closes the task when the
 * reward is taken. The row is looked up by TaskID at each call, so a changed table shows at once
 * and only TaskID and TaskType are copied, in Init. Without a row the answers are empty or false.
 */
#include "game/tasks/MainTaskInfo.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "tables/maintask_def.h"

const CSV::maintask_def *MainTaskInfo::Row() const { return CSV::maintask_def::Find(TaskID); }

bool MainTaskInfo::IsStory() const {
	constexpr int Story = 61;
	return Row() && Row()->task_type() == Story;
}

bool MainTaskInfo::HasReward() const {
	// A list that begins with 0 counts as no reward, just like an empty one.
	return Row() && !Row()->reward_auxiliary_id().empty() && Row()->reward_auxiliary_id()[0] != 0;
}

std::string MainTaskInfo::Desc() const {
	auto task = Row();
	return task ? DescFormat::GetDesc(task->task_desc()) : "";
}

void MainTaskInfo::Init(int id) {
	auto task = CSV::maintask_def::Find(id);
	if (!task) return;
	TaskID = id;
	TaskType = task->task_type();
}

void MainTaskInfo::ReceiveReward(float para) {
	if (auto task = CSV::maintask_def::Find(TaskID))
		DropModule::AddDropProp(task->reward_auxiliary_type(), task->reward_auxiliary_id(),
		                        task->reward_auxiliary_num(), para, true, DropPropWay::其他);
	// Stands outside the condition, so a task whose row is gone is closed as well, without a
	// reward.
	TaskState = HandedIn;
}

Records<PropInfo> MainTaskInfo::GetRewards(float para) const {
	Records<PropInfo> rewards;
	auto task = Row();
	for (int i = 0; task && i < task->reward_auxiliary_type().size(); i++) {
		// The fraction is dropped: 3 pieces at a para of 1.5 make 4.5 and give 4.
		int num = Truncate(float(task->reward_auxiliary_num()[i]) * para);
		auto prop = PropModule::CreatProp(task->reward_auxiliary_type()[i], task->reward_auxiliary_id()[i], num);
		if (prop) rewards.push_back(std::move(prop));
	}
	return rewards;
}

std::vector<std::string> MainTaskInfo::RewardDesc(float para) const {
	std::vector<std::string> texts;
	for (const auto &item : GetRewards(para)) {
		int count = IslandAssassin::IslandAssassin::Arriving(item->Type, item->ID, item->Num);
		texts.push_back(PropModule::GetPropName(item->Type, item->ID) + Punctuation::Colon() + AsText(count));
	}
	return texts;
}
