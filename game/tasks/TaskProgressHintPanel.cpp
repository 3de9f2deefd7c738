#include "game/tasks/TaskProgressHintPanel.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Arrangement.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(TaskProgressHintPanel)
static const Screen::Of<TaskProgressHintPanel> screen({.stays = true}); // a note in the corner holds nobody up

void TaskProgressHintPanel::Created() {
	group = Find<Group>("");
	SetText("Image/Title", DescFormat::GetWorldStockDesc(2715));
}

void TaskProgressHintPanel::Init(std::string desc) {
	IntoTime = Clock::Real();
	SetText("Image/Progress", std::move(desc));
	group->alpha = 1;
}

void TaskProgressHintPanel::FixedFrame() {
	constexpr double Stay = 5;
	constexpr float FadeSpeed = 0.5f;
	if (Clock::Real() - IntoTime <= Stay) return;
	group->alpha -= FadeSpeed * Clock::FixedStep;
	if (group->alpha <= 0) LoadPanel::ClosePanel(node);
}
