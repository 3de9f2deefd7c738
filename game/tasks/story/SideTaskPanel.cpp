#include "game/tasks/story/SideTaskPanel.h"

#include "game/app/text/DescFormat.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/tasks/story/SideTaskList.h"

COMPONENT_NAME(SideTaskPanel)

void SideTaskPanel::Created() {
	OnClick("Ret", &SideTaskPanel::OnClose);
	SetText("Title", DescFormat::GetWorldStockDesc(1830));
}

/// Not before the panel has its place on the screen: the list scrolls to what is done.
void SideTaskPanel::FirstFrame() {
	Find<SideTaskList>("SideTaskList")->Show([self = Ref(this)](MainTaskInfo &task) {
		if (self) self->OnClose();
		if (auto panel = Open<MainTaskPanel>()) panel->Init(task, OpenPanelType::点击主界面图标);
	});
}
