#include "game/tasks/story/GetMainTaskRewardPanel.h"

#include "game/app/Words.h"
#include "game/items/rewards/GainToast.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/PopupWindowManager.h"
#include "game/units/HeroInfo.h"
#include "game/world/clock/TimeSchedule.h"

COMPONENT_NAME(GetMainTaskRewardPanel)

void GetMainTaskRewardPanel::Created() {
	OnClick("Ret", &GetMainTaskRewardPanel::OnClose);
	OnClick("True", &GetMainTaskRewardPanel::OnClose);
	SetText("Title", Word(Words::TaskReward));
	SetText("Desc", Word(1386));
	SetText("True/Text", Word(Words::Confirm));
}

void GetMainTaskRewardPanel::Init(MainTaskInfo &task) {
	if (ThisTaskInfo.lock().get() != &task) Take(); // that of another task which is shown already
	ThisTaskInfo = task.weak_from_this();
	Find<RewardList>("List")->Show(task.GetRewards(1));
}

void GetMainTaskRewardPanel::Take() {
	auto task = ThisTaskInfo.lock();
	if (!task || task->IsGetReward) return;
	task->IsGetReward = true;
	task->ReceiveReward(1);
	GainToast::Forget(); // the list has just shown it
	TimeSchedule::OpenFunctionRightNow(*task);
}

/// Whoever wants something in this scene waits until a page or a note that came of the reward has been read.
static void LetOthersAsk() {
	auto ask = [] { TaskbarModule::SideTaskTigger(MainTaskInfo::OnScene, PlayerData::GetHero()->MoveState.MapID); };
	if (LoadPanel::PanelIsActive("PlotPanel") || PopupWindowManager::ScreenIsFree()) return ask();
	auto finished = [] { return !LoadPanel::PanelIsActive(2, {"PlotPanel", "MainTaskPanel"}); };
	Singleton<PopupWindowManager>::Instance->PopupWindow({{.popup = ask, .finished = finished}});
}

void GetMainTaskRewardPanel::OnClose() {
	LoadPanel::ClosePanel(node); // what follows may tell a story, or show the next reward
	Take();
	if (LoadPanel::PanelIsActive("SceneMapPanel")) LetOthersAsk();
}
