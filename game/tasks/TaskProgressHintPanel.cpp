#include "game/tasks/TaskProgressHintPanel.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Arrangement.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Screen.h"

#include <algorithm>

COMPONENT_NAME(TaskProgressHintPanel)
SCREEN(TaskProgressHintPanel, .stays = true) // a note in the corner holds nobody up

void TaskProgressHintPanel::Created() { group = Find<Group>(""); }

void TaskProgressHintPanel::Init(std::string desc, bool isWeekly) {
	constexpr int Daily = 2715, Weekly = 2169;
	shown = 0;
	SetText("Image/Title", DescFormat::GetWorldStockDesc(isWeekly ? Weekly : Daily));
	SetText("Image/Progress", std::move(desc));
	group->alpha = 0;
}

/// It never lies on what the player wants to tap or read.
static bool HasRoom() {
	bool isAnnouncing = GameHintPanel::Me && GameHintPanel::Me->node->At("Marquee")->Shown();
	return !isAnnouncing && PopupWindowManager::ScreenIsFree();
}

void TaskProgressHintPanel::FixedFrame() {
	constexpr float Stay = 5, Fades = 2;
	bool hasRoom = HasRoom();
	if (hasRoom) shown += Clock::FixedStep;
	float left = (Stay + Fades - shown) / Fades;
	group->alpha = hasRoom ? std::clamp(left, 0.0f, 1.0f) : 0;
	if (left <= 0) LoadPanel::ClosePanel(node);
}
