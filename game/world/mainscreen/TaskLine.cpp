/*
 * Keeps the card of the main task up to date by rebuilding its place, text and colour each frame,
 * so nothing has to announce a change. Frame hides the card away from home or without a task;
 * otherwise Place fits it in, and the shortened description and the progress make up the line.
 */
#include "game/world/mainscreen/TaskLine.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/Punctuation.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "tables/maintask_def.h"

#include <algorithm>

static MainTaskInfo &MainTask() { return *PlayerData::Me->mainTaskInfo; }

void TaskLine::Created() { Bind("RightDown/TaskData", Plain, &TaskLine::OnClickTaskData); }

/// The first line without its full stop, for a count follows, and as far as there is room. Latin letters are slimmer,
/// and their words stay whole.
static std::string Shortened(const std::string &desc) {
	constexpr int Longest = 11, LongestInLatin = 34;
	std::string line = Split(desc, "\n")[0];
	for (std::string_view stop : {"。", "."})
		if (line.ends_with(stop)) line.resize(line.size() - stop.size());
	// Length counts characters and size counts bytes, so they differ as soon as one character
	// takes several bytes; such lines get the limit of 11.
	if (Length(line) != line.size()) return Util::LimitCharacterLength(line, Longest);
	if (line.size() <= LongestInLatin) return line;
	// Cuts at the last blank up to index 34 and drops blanks and punctuation before it, so that
	// "..." follows a letter and not a comma.
	return line.substr(0, line.find_last_not_of(" ,;:.", line.rfind(' ', LongestInLatin)) + 1) + "...";
}

void TaskLine::Place() {
	constexpr float HalfButton = 37, Edge = 18, Narrowest = 250, Widest = 330, Above = 70;
	NodeRef card = At("RightDown/TaskData");
	// The space between the screen's left edge and the task button, less half the button and a
	// margin on both sides. On a canvas 1280 wide with the button at -330 it is 640 - 330 - 37 -
	// 36 = 237, below 250, so the card becomes 330 wide and moves up by 70. With the button at
	// -300 it is 267, and the card takes just that width beside the row.
	float room = Canvas::Size().x / 2 + At("RightDown/Task")->LocalPos().x - HalfButton - 2 * Edge;
	card->size.x = room < Narrowest ? Widest : std::min(room, Widest);
	card->offset = {Edge + card->size.x * card->pivot.x, room < Narrowest ? Above : 0};
}

void TaskLine::Frame() {
	const MainTaskInfo &task = MainTask();
	bool isShown = HomeFunctionPanel::Me && task.Row() && task.TaskState != MainTaskInfo::NoneLeft;
	At("RightDown/TaskData")->Show(isShown);
	if (!isShown) return;
	Place();
	std::string progress = GetTaskProgressString(task);
	std::string line = Shortened(task.Desc()) + (progress.empty() ? "" : Punctuation::Bracketed(progress));
	SetText("RightDown/TaskData/Text", task.TaskState >= MainTaskInfo::Done ? InRed(line) : line);
}

std::string TaskLine::GetTaskProgressString(const MainTaskInfo &task) {
	auto *row = task.Row();
	if (!row || task.TaskState == MainTaskInfo::Waits) return "";
	bool isDone = task.TaskState >= MainTaskInfo::Done;
	int type = row->task_type(), goal = row->type_para4();
	// These types, and tasks without a goal, have no count worth showing and read as a single
	// step.
	if (type == 65 || type == 68 || type == 69 || goal == 0) return isDone ? "1/1" : "0/1";
	// A finished task shows its goal twice, whatever the counter says: with a goal of 5 it reads
	// "5/5" even if FinishNum is 7.
	return Format("{0}/{1}", isDone ? goal : task.FinishNum, goal);
}

void TaskLine::OnClickTaskData() {
	if (auto panel = Open<MainTaskPanel>()) panel->Init(MainTask(), OpenPanelType::点击主界面图标);
}
