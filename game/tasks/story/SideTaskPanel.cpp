#include "game/tasks/story/SideTaskPanel.h"

#include "game/app/text/DescFormat.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/tasks/story/SideTaskList.h"

COMPONENT_NAME(SideTaskPanel)

void SideTaskPanel::Created() {
	OnClick("Ret", &SideTaskPanel::OnClose);
	SetText("Title", DescFormat::GetWorldStockDesc(1830));
	Find<SideTaskList>("SideTaskList")->Show([self = Ref(this)](MainTaskInfo &task) {
		if (self) self->OnClose();
		if (auto panel = Open<MainTaskPanel>()) panel->Init(task, OpenPanelType::点击主界面图标);
	});
}
