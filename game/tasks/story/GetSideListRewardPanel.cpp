/*
 * Works out the reward for a finished list of side tasks, gives it at once and shows it. The
 * player already has the items while the panel is open, so closing it need not give anything.
 */
#include "game/tasks/story/GetSideListRewardPanel.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/RewardList.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/OpenMap.h"
#include "tables/sidetask_list.h"

COMPONENT_NAME(GetSideListRewardPanel)

void GetSideListRewardPanel::Created() {
	OnClick("Ret", &GetSideListRewardPanel::OnClose);
	OnClick("True", &GetSideListRewardPanel::OnClose);
	SetText("Desc", Word(1832));
	SetText("True/Text", Word(Words::Confirm));
}

void GetSideListRewardPanel::Init(MainTaskInfo &task) {
	Records<PropInfo> rewards;
	// Without a row the task is still closed, with an empty list.
	if (auto *list = CSV::sidetask_list::Get(task.TipsID)) {
		SetText("Title", DescFormat::GetDesc(list->big_sidetask_name()));
		// The drop is worked out once, so what is shown is also what is given. Entries that cannot
		// be read are left out.
		for (auto &text : DropModule::AnalysisDrop(list->drop_id(), 1, 0))
			if (auto drop = DropModule::ReadDrop(text)) rewards.push_back(std::make_shared<PropInfo>(*drop));
	}
	task.TipsState = MainTaskInfo::Closed;
	for (auto &prop : rewards) DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
	Find<RewardList>("List")->Show(rewards);
	OpenMap::Refresh();
}
