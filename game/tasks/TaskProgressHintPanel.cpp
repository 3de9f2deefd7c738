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

/// Once a day and a week have both counted the same deed, the day's task may be done and the week's still go on.
void TaskProgressHintPanel::Init(std::string desc, bool isWeekly, bool isDone) {
	Line line{std::move(desc), isWeekly, isDone};
	if (!tellsOfDone || shown >= Stay) return Tell(line);
	if (!waiting.empty() && !waiting.back().isDone) waiting.pop_back();
	waiting.push_back(std::move(line));
}

void TaskProgressHintPanel::Tell(const Line &line) {
	constexpr int Daily = 2715, Weekly = 2169;
	shown = 0;
	tellsOfDone = line.isDone;
	SetText("Image/Title", DescFormat::GetWorldStockDesc(line.isWeekly ? Weekly : Daily));
	SetText("Image/Progress", line.desc);
	group->alpha = 0;
}

/// It never lies on what the player wants to tap or read.
static bool HasRoom() {
	bool isAnnouncing = GameHintPanel::Me && GameHintPanel::Me->node->At("Marquee")->Shown();
	return !isAnnouncing && PopupWindowManager::ScreenIsFree();
}

/// Toasts rise to the middle of the upper edge, and long ones reach into the corner of a narrow screen.
static bool IsUnderToast(Node &note) {
	auto edge = [](Node &node, float side) {
		Rect box = node.Box();
		return node.ToWorld().Apply(Vec2{box.x + box.w * side, box.y}).x;
	};
	return GameHintPanel::Me &&
	       std::ranges::any_of(GameHintPanel::Me->node->At("SuspensionList")->Children(), [&](const NodeRef &toast) {
		       return edge(*toast, 1) > edge(note, 0) && edge(*toast, 0) < edge(note, 1);
	       });
}

void TaskProgressHintPanel::FixedFrame() {
	constexpr float Fades = 2;
	bool hasRoom = HasRoom() && !IsUnderToast(*At("Image"));
	if (hasRoom) shown += Clock::FixedStep;
	if (shown >= Stay && !waiting.empty()) {
		Line next = std::move(waiting.front());
		waiting.erase(waiting.begin());
		Tell(next);
	}
	float left = (Stay + Fades - shown) / Fades;
	group->alpha = hasRoom ? std::clamp(left, 0.0f, 1.0f) : 0;
	if (left <= 0) LoadPanel::ClosePanel(node);
}
